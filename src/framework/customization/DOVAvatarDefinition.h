#pragma once

#include "platform/draw/Texture.h"
#include "platform/scene/Describe.h"

namespace vorpex
{

/// A picture that may stand for the player.
struct DOVAvatarDefinition {
    std::shared_ptr<Sprite> avatar;
    int uniqueId = 0;

    const std::shared_ptr<Sprite>& GetAvatarSprite() const { return avatar; }
    int GetUniqueID() const { return uniqueId; }
    void Describe(FieldVisitor& fields) { VORPEX_FIELDS(fields, avatar, uniqueId); }
};

} // namespace vorpex

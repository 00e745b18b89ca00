#pragma once

#include "game/economy/PreLevelBoosters.h"
#include "platform/draw/Texture.h"

#include <memory>

namespace vorpex
{

/// The picture that a popup shows for one booster.
struct BoosterTypeImageMapping {
    BubblePreLevelBoosterType type = BubblePreLevelBoosterType::Invalid;
    std::shared_ptr<Sprite> boosterImage;

    void Describe(FieldVisitor& fields) { VORPEX_REQUIRED_FIELDS(fields, type, boosterImage); }
};

} // namespace vorpex

#pragma once

#include "platform/draw/Forward.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// A participant's picture in its frame.
class DOVLeaguesHubAvatarView : public Component
{
public:
    /// Null leaves the frame empty.
    void SetAvatarSprite(std::shared_ptr<Sprite> sprite);
    void Describe(FieldVisitor& fields) override;

private:
    Ref<Image> avatarIcon;
};

} // namespace vorpex

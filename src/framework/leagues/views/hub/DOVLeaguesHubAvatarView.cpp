/*
 * Shows a participant's picture in its frame, or switches the picture off when there is no sprite.
 */
#include "framework/leagues/views/hub/DOVLeaguesHubAvatarView.h"

#include "platform/scene/Describe.h"
#include "platform/ui/Image.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVLeaguesHubAvatarView);

void DOVLeaguesHubAvatarView::SetAvatarSprite(std::shared_ptr<Sprite> sprite)
{
    // Tested before the move, which leaves the pointer null.
    avatarIcon->SetEnabled(sprite != nullptr);
    avatarIcon->SetSprite(std::move(sprite));
}

void DOVLeaguesHubAvatarView::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, avatarIcon);
}

} // namespace vorpex

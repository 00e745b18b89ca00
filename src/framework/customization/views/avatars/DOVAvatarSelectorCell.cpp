#include "framework/customization/views/avatars/DOVAvatarSelectorCell.h"

#include "platform/scene/Describe.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVAvatarSelectorCell);

void DOVAvatarSelectorCell::SetImage(const std::shared_ptr<Sprite>& argSprite)
{
    avatarImage->SetSprite(argSprite);
}

void DOVAvatarSelectorCell::SetScale(float argScale)
{
    cellBgImage->GetTransform().SetLocalScale(argScale);
}

void DOVAvatarSelectorCell::SetAlpha(float argAlpha)
{
    canvasGroup->alpha = Clamp01(argAlpha);
}

void DOVAvatarSelectorCell::Describe(FieldVisitor& fields)
{
    RecyclingCell::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, avatarImage, cellBgImage, canvasGroup);
}

} // namespace vorpex

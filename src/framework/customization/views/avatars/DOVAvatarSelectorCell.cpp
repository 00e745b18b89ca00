/*
 * Passes a picture, a scale and an opacity on to the parts of one carousel cell. A recycled cell
 * keeps its last look until it is told otherwise.
 */
#include "framework/customization/views/avatars/DOVAvatarSelectorCell.h"

#include "platform/scene/Describe.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVAvatarSelectorCell);

void DOVAvatarSelectorCell::SetImage(const std::shared_ptr<Sprite>& sprite)
{
    avatarImage->SetSprite(sprite);
}

void DOVAvatarSelectorCell::SetScale(float scale)
{
    // Only this image's transform is scaled; the carousel takes its cell widths from the prefab's
    // rect.
    cellBgImage->GetTransform().SetLocalScale(scale);
}

void DOVAvatarSelectorCell::SetAlpha(float alpha)
{
    canvasGroup->alpha = Clamp01(alpha);
}

void DOVAvatarSelectorCell::Describe(FieldVisitor& fields)
{
    RecyclingCell::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, avatarImage, cellBgImage, canvasGroup);
}

} // namespace vorpex

/*
 * Applies pictures, ornaments and the close callback to one layout of the message box. The picture
 * is optional and is checked before use; the button and the ornaments are required and used
 * directly.
 */
#include "game/popups/messages/BubbleMessageBoxElements.h"

#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleMessageBoxElements);

void BubbleMessageBoxElements::Init()
{
    DOVMessageBoxElements::Init();
    // Hidden until SetSpriteImage brings a picture, so a box without one shows no empty image.
    if (spriteImage)
        spriteImage->Object().SetActive(false);
}

void BubbleMessageBoxElements::SetCloseButtonCallback(const Listener<>& callback)
{
    closeButton->onClick += callback;
}

void BubbleMessageBoxElements::SetSpriteImage(const std::shared_ptr<Sprite>& sprite)
{
    // Either one missing leaves the image as it is, hidden or not.
    if (!spriteImage || !sprite)
        return;
    spriteImage->Object().SetActive(true);
    spriteImage->SetSprite(sprite);
}

void BubbleMessageBoxElements::SetMainTextSprites(const std::shared_ptr<SpriteSet>& sprites)
{
    GetMainTextObject().GetComponent<TextLabel>()->ChangeStyle().sprites = sprites;
    // Pictures within the text can change its extent, so the layout is worked out again after the
    // new set is in place.
    PerformTextLayout();
}

void BubbleMessageBoxElements::SetBackgroundDetailsActive(bool isActive)
{
    backgroundDetails->SetActive(isActive);
}

void BubbleMessageBoxElements::SetGodRaysActive(bool isActive)
{
    godRaysEffect->SetActive(isActive);
}

void BubbleMessageBoxElements::Describe(FieldVisitor& fields)
{
    DOVMessageBoxElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, closeButton, backgroundDetails, godRaysEffect);
    VORPEX_FIELDS(fields, spriteImage);
}

} // namespace vorpex

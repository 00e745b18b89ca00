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
    if (spriteImage)
        spriteImage->Object().SetActive(false);
}

void BubbleMessageBoxElements::SetCloseButtonCallback(const Listener<>& argCallback)
{
    closeButton->onClick += argCallback;
}

void BubbleMessageBoxElements::SetSpriteImage(const std::shared_ptr<Sprite>& argSprite)
{
    if (!spriteImage || !argSprite)
        return;
    spriteImage->Object().SetActive(true);
    spriteImage->SetSprite(argSprite);
}

void BubbleMessageBoxElements::SetMainTextSprites(const std::shared_ptr<SpriteSet>& argSprites)
{
    GetMainTextObject().GetComponent<TextLabel>()->ChangeStyle().sprites = argSprites;
    PerformTextLayout();
}

void BubbleMessageBoxElements::SetBackgroundDetailsActive(bool argIsActive)
{
    backgroundDetails->SetActive(argIsActive);
}

void BubbleMessageBoxElements::SetGodRaysActive(bool argIsActive)
{
    godRaysEffect->SetActive(argIsActive);
}

void BubbleMessageBoxElements::Describe(FieldVisitor& fields)
{
    DOVMessageBoxElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, closeButton, backgroundDetails, godRaysEffect);
    VORPEX_FIELDS(fields, spriteImage);
}

} // namespace vorpex

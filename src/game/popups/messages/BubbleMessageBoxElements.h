// What the game's message box shows beyond the framework's.
#pragma once

#include "framework/ui/DOVMessageBoxElements.h"

namespace vorpex
{
class SpriteSet;

class BubbleMessageBoxElements : public DOVMessageBoxElements
{
public:
    void Init() override;

    void SetCloseButtonCallback(const Listener<>& argCallback);
    /// Null keeps the current picture.
    void SetSpriteImage(const std::shared_ptr<Sprite>& argSprite);
    void SetMainTextSprites(const std::shared_ptr<SpriteSet>& argSprites);
    void SetBackgroundDetailsActive(bool argIsActive);
    void SetGodRaysActive(bool argIsActive);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<Button> closeButton;
    Ref<Image> spriteImage; // optional; it may be the main image
    Ref<SceneObject> backgroundDetails;
    Ref<SceneObject> godRaysEffect;
};

} // namespace vorpex

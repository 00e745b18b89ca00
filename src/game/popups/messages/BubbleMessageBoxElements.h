#pragma once

#include "framework/ui/DOVMessageBoxElements.h"

namespace vorpex
{

class SpriteSet;

/// What the game's message box shows beyond the framework's.
class BubbleMessageBoxElements : public DOVMessageBoxElements
{
public:
    void Init() override;

    void SetCloseButtonCallback(const Listener<>& callback);
    /// Null keeps the current picture.
    void SetSpriteImage(const std::shared_ptr<Sprite>& sprite);
    void SetMainTextSprites(const std::shared_ptr<SpriteSet>& sprites);
    void SetBackgroundDetailsActive(bool isActive);
    void SetGodRaysActive(bool isActive);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<Button> closeButton;
    Ref<Image> spriteImage; // optional; it may be the main image
    Ref<SceneObject> backgroundDetails;
    Ref<SceneObject> godRaysEffect;
};

} // namespace vorpex

// Small helpers that designers put on view templates.
#pragma once

#include "platform/draw/Texture.h"
#include "platform/scene/DataAsset.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Selectable.h"

#include <memory>

namespace vorpex
{

/// Catches touches, draws nothing.
using KESNonDrawableGraphic = TouchCatcher;
/// A text that may be touched, as all are.
using KESTouchable = TextLabel;

/// Colours for controls, shared by many of them.
class KESStateColors : public DataAsset
{
public:
    Color normalColor = Color::White();
    Color highlightedColor = Color::White();
    Color disabledColor = Color::White();

    operator ColorBlock() const;
    void Describe(FieldVisitor& fields) override;
};

/// Draws the borders of its image's sprite at another scale: 2 halves them.
class KESUISpriteScale : public Component
{
public:
    /// To be told after the image got another sprite.
    void ImageChanged();
    void SetScale(float argScale); // 0.01 to 100
    static void ClearSpriteCache();
    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override { ImageChanged(); }

private:
    void SwitchSprite();

    float scaleAmt = 2;
    Ref<Image> targetImage; // the one on its object when the template names none
    std::shared_ptr<Sprite> originalSprite;
};

/// Scales an object of the world with its interface rectangle.
class KESRectScaledWorldSpaceObject : public Component
{
public:
    void Describe(FieldVisitor& fields) override;

protected:
    void OnRectChanged() override;

private:
    Vector2 referenceSize{100, 100}; // at which the scale is 1
    bool forceUniformScale = false;
};

/// Lies above its siblings and swallows their touches while it blocks.
class KESInputBlocker : public Component
{
public:
    void BlockInput();
    void UnblockInput();
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override { UnblockInput(); }

private:
    Ref<KESNonDrawableGraphic> inputBlocker;
};

} // namespace vorpex

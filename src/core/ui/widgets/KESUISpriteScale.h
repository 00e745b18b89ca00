#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

#include <memory>

namespace vorpex
{

/// Draws the borders of its image's sprite at another scale: 2 halves them.
class KESUISpriteScale : public Component
{
public:
    /// Call after changing the image's sprite.
    void ImageChanged();
    void SetScale(float scale); // 0.01 to 100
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

} // namespace vorpex

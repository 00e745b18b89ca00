#pragma once

#include "platform/base/Geometry.h"
#include "platform/draw/Forward.h"
#include "platform/scene/Component.h"

#include <memory>

namespace vorpex
{

/// The sky behind the event map. It drifts a little as the map scrolls.
class DOVSagaMapBackground : public Component
{
public:
    Camera& backgroundCamera() const { return *_backgroundCamera; }

    /// Safe to call twice.
    virtual void InitBackground();
    /// A picture with a texture of its own, which repeats. Null keeps the present one.
    virtual void SetBackgroundTexture(const std::shared_ptr<Sprite>& background);
    virtual void ResizeWithRect(const Rect& rectToFill);
    /// Call it when the map has moved up by `offset` world units.
    void UpdateMaterialOffset(float offset);

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override { InitBackground(); }

private:
    Ref<Camera> _backgroundCamera;
    Ref<SpriteRenderer> backgroundSpriteRenderer;
    Ref<SpriteRenderer> backgroundVignette;
    float scrollSpeed = 0.1f; // picture heights for each world unit

    std::shared_ptr<Material> backgroundMaterial; // its own; from InitBackground on
};

} // namespace vorpex

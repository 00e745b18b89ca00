#pragma once

#include "platform/draw/Material.h"
#include "platform/draw/Renderer.h"
#include "platform/scene/Transform.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// Base of everything visible in the interface: images, texts, touch catchers. Draws in the rectangle of its
/// object, in hierarchy order, when its canvas is drawn.
class Graphic : public Renderer
{
public:
    Color color = Color::White();
    /// Touches stop here: they go to the nearest handler from this object upwards, never to what lies behind.
    bool takesTouches = true;

    /// Null means the default one.
    const std::shared_ptr<Material>& GetMaterial() const { return material; }
    void SetMaterial(std::shared_ptr<Material> argMaterial);
    /// A copy that only this graphic uses, made at the first call: for a flash through "_ColorAdd".
    Material& OwnMaterial();

    /// A second colour over `color`, which buttons fade with their state. Runs in unscaled time.
    void FadeTint(Color target, float seconds);
    Color Tint() const;
    /// The colour to draw with.
    Color VisibleColor() const { return color * Tint(); }

    /// Touches so far beside the rectangle count too, unless they lie on another control. Local units.
    virtual Vector2 TouchMargin() const { return {}; }

    Rect WorldBounds() const override;
    void Describe(FieldVisitor& fields) override;

protected:
    /// Overrides must call these, because they mark the surrounding layout as changed.
    void OnEnabled() override;
    void OnDisabled() override;
    void MarkLayout();

private:
    std::shared_ptr<Material> material;
    bool ownsMaterial = false;
    Color tintStart = Color::White();
    Color tintTarget = Color::White();
    double tintStartTime = 0;
    float tintSeconds = 0;
};

} // namespace vorpex

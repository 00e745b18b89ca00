/*
 * Keeps a graphic's material, which is copied when first needed for itself alone, and its tint,
 * which is computed from the clock on request and needs no update per frame.
 */
#include "platform/ui/Graphic.h"

#include "platform/scene/Describe.h"
#include "platform/scene/World.h"
#include "platform/ui/Layout.h"
#include "platform/ui/ScreenPoints.h"

namespace vorpex
{

void Graphic::SetMaterial(std::shared_ptr<Material> argMaterial)
{
    material = std::move(argMaterial);
    // The new material may be shared, so the next OwnMaterial must copy again.
    ownsMaterial = false;
}

Material& Graphic::OwnMaterial()
{
    if (!ownsMaterial) {
        material = (material ? material : Material::Default())->Copy();
        ownsMaterial = true;
    }
    return *material;
}

void Graphic::FadeTint(Color target, float seconds)
{
    // Read before the other fields change, because Tint uses them. A fade interrupted halfway goes
    // on from the colour it had reached.
    tintStart = Tint();
    tintTarget = target;
    tintSeconds = seconds;
    tintStartTime = World::Current().Time().sinceStart;
}

Color Graphic::Tint() const
{
    // A fade of 0 seconds applies at once and never reaches the division below.
    if (tintSeconds <= 0)
        return tintTarget;
    const double elapsed = World::Current().Time().sinceStart - tintStartTime;
    return elapsed >= tintSeconds ? tintTarget
                                  : Lerp(tintStart, tintTarget, static_cast<float>(elapsed) / tintSeconds);
}

Rect Graphic::WorldBounds() const
{
    return WorldRectOf(GetRectTransform());
}

void Graphic::MarkLayout()
{
    Layout::MarkForRebuild(GetRectTransform());
}

void Graphic::OnEnabled()
{
    MarkLayout();
}

void Graphic::OnDisabled()
{
    MarkLayout();
}

void Graphic::Describe(FieldVisitor& fields)
{
    Renderer::Describe(fields);
    VORPEX_FIELDS(fields, color, material, takesTouches);
}

} // namespace vorpex

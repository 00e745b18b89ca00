/*
 * Lays a row of sprites along a curve once, on creation, and draws them from the stored
 * rectangles. OnCreated fills stones and bounds in local space; Draw and WorldBounds put them
 * through the object's present matrix, so the row moves with it.
 */
#include "framework/map/SteppingStones.h"

#include "framework/map/SplinePath.h"
#include "platform/base/Numbers.h"
#include "platform/scene/Describe.h"
#include "platform/scene/Transform.h"

namespace vorpex
{

VORPEX_COMPONENT(SteppingStones);

void SteppingStones::OnCreated()
{
    const std::optional<KESBezierPath> curve = path->GetBezierSplinePath();
    if (!curve || spacing <= 0)
        return;
    const float length = curve->totalCurveLength() - 2 * freeEnds;
    // A curve of 10 with free ends of 1 and spacing 1.5 gives 5 stones, 1.6 apart, the first at
    // 1.8. Free ends that use up the curve give none.
    const int count = RoundToInt(length / spacing);
    const Rect stone = LocalRect();
    for (int i = 0; i < count; ++i) {
        const float distance = freeEnds + length * (static_cast<float>(i) + 0.5f) / static_cast<float>(count);
        const Vector3 place =
            GetTransform().WorldToLocal(curve->GetPointOnPath(distance / curve->totalCurveLength()));
        stones.push_back({place.x + stone.x, place.y + stone.y, stone.width, stone.height});
        bounds = i == 0 ? stones.back() : bounds.Joined(stones.back());
    }
}

void SteppingStones::Draw(DrawList& list)
{
    if (!sprite)
        return;
    // A pushed mask needs its pop below, or later sprites would be masked too.
    if (masking != Masking::None)
        list.PushMasked(masking == Masking::VisibleInside ? DrawList::MaskSide::Inside
                                                          : DrawList::MaskSide::Outside);
    for (const Rect& stone : stones)
        list.DrawSprite(*sprite, GetTransform().WorldMatrix(), stone, color);
    if (masking != Masking::None)
        list.PopMasked();
}

Rect SteppingStones::WorldBounds() const
{
    return BoundsOf(GetTransform().WorldMatrix(), bounds);
}

void SteppingStones::Describe(FieldVisitor& fields)
{
    SpriteRenderer::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, path);
    VORPEX_FIELDS(fields, spacing, freeEnds);
}

} // namespace vorpex

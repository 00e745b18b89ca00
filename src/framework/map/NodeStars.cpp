/*
 * Shows earned stars by switching three scene objects on and off. Show settles the layout first,
 * asks StarAt which object stands at each position, then moves the outer pair apart.
 */
#include "framework/map/NodeStars.h"

#include "platform/scene/SceneObject.h"

#include <algorithm>

namespace vorpex
{

SceneObject* NodeStars::StarAt(int index, int earned) const
{
    if (index < 0 || index >= earned || earned > MOST)
        return nullptr;
    // Two earned stars are left and right without the centre; a single one is the centre.
    if (earned > 1 && index == 0)
        return &left;
    return earned > 1 && index == earned - 1 ? &right : &center;
}

void NodeStars::Show(int count, int earned) const
{
    constexpr float TWO_STAR_DISTANCE = 0.75f;
    constexpr float THREE_STAR_DISTANCE = 1.5f;
    const int visible = std::min(count, MOST);
    // Count 2 with 1 earned gives layout 1 and returns before anything is switched off.
    const int layout = visible == MOST ? MOST : std::clamp(earned, 0, MOST);
    if (visible < 0 || visible > layout)
        return;
    for (SceneObject* star : {&left, &center, &right})
        star->SetActive(false);
    for (int star = 0; star < visible; ++star)
        StarAt(star, layout)->SetActive(true);
    if (visible == 0 || layout < 2)
        return;
    const auto moveTo = [](Transform& star, float x) {
        const Vector3 place = star.LocalPosition();
        star.SetLocalPosition({x, place.y, place.z});
    };
    const float distance = layout == 2 ? TWO_STAR_DISTANCE : THREE_STAR_DISTANCE;
    moveTo(left.GetTransform(), -distance);
    moveTo(right.GetTransform(), distance);
}

} // namespace vorpex

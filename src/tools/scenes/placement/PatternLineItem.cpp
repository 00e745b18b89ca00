#include "tools/scenes/placement/PatternLineItem.h"

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/ScrollView.h"
#include "tools/scenes/widgets/ControlTint.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(PatternLineItem);

void PatternLineItem::SetHighlighted(bool isHighlighted)
{
    SetRestingTint(*this, isHighlighted ? Color{0.427451f, 0.7f, 1, 1} : Color::White());
}

void PatternLineItem::ScrollIntoView() const
{
    const ScrollView& list = *Object().GetComponentInParents<ScrollView>();
    const Rect view = WorldRectOf(list.Viewport());
    const Rect row = WorldRectOf(GetRectTransform());
    const float hiddenBelow = std::max(view.y - row.y, 0.0f);
    const float hiddenAbove = std::max(row.Max().y - view.Max().y, 0.0f);
    list.content->SetPosition(list.content->Position() + Vector3{0, hiddenBelow - hiddenAbove, 0});
}

void PatternLineItem::Describe(FieldVisitor& fields)
{
    Selectable::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, label);
}

} // namespace vorpex

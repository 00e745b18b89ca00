/*
 * Folds and opens one section of a list by driving a single openness from 0 to 1, from which the
 * alpha, the arrow's angle and the layout height all follow. Collapse and Expand set the flag and
 * hand over to MoveTo, which either jumps to the end or starts a tweener. That tweener is also the
 * sign that the section is moving, until FinishMoving clears it.
 */
#include "framework/lists/entries/DOVListViewCollapsibleContainer.h"

#include "core/scene/extensions/RectTransformExtensions.h"
#include "core/tween/ValueTweeners.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/RectMask.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/controls/ScrollView.h"
#include "platform/ui/layout/LayoutElement.h"
#include "platform/ui/layout/LayoutGroup.h"

#include <algorithm>
#include <utility>

namespace vorpex
{

DOVListViewCollapsibleContainer&
DOVListViewCollapsibleContainer::Create(std::string name, ScrollView& argList, Transform& argArrow)
{
    SceneObject& object =
        SceneObject::Create(std::move(name), &argList.content->Object(), SceneObject::Space::Interface);
    auto& container = object.AddComponent<DOVListViewCollapsibleContainer>();
    container.layoutElement = object.AddComponent<LayoutElement>();
    container.canvasGroup = object.AddComponent<CanvasGroup>();
    container.arrow = argArrow;
    container.list = argList;
    object.AddComponent<VerticalLayoutGroup>(); // rows fill it by their flexible width
    // Cuts off the rows that stick out while the container is lower than their sum.
    object.AddComponent<RectMask>();
    return container;
}

void DOVListViewCollapsibleContainer::Collapse(Animate animate)
{
    isCollapsed = true;
    MoveTo(0, animate);
}

void DOVListViewCollapsibleContainer::Expand(Animate animate)
{
    isCollapsed = false;
    MoveTo(1, animate);
    if (animate == Animate::Yes)
        KeepInViewWhileGrowing();
}

// A folded section needs nothing, as Expand measures the rows anew. An opening still under way is
// cut short: MoveTo removes its tweener and the section stands fully open.
void DOVListViewCollapsibleContainer::RecalculateContainerHeight()
{
    if (!isCollapsed)
        Expand(Animate::No);
}

void DOVListViewCollapsibleContainer::MoveTo(float openness, Animate animate)
{
    // The local copy keeps the old tweener alive during the call, because its completion,
    // FinishMoving, clears the member.
    if (const auto running = tweener)
        running->Remove(TweenedValue::StaysAsItIs, OnComplete::IsCalled);
    // Reads the flag, so callers must set it before MoveTo. A folding section stops taking touches
    // at once, not when it has closed.
    canvasGroup->takesTouches = !isCollapsed;
    if (animate == Animate::No) {
        ShowOpenness(openness);
        return;
    }
    // Starts from the opposite end, whatever is shown now: an animated Expand runs from 0 to 1
    // even if the section was open.
    tweener = KESFloatValueTweener::Create(
        1 - openness, openness, Bind<&DOVListViewCollapsibleContainer::ShowOpenness>(*this),
        {.duration = COLLAPSE_TWEEN_DURATION,
         .easing = TweenEasing::IOSEaseInOut,
         .onComplete = Bind<&DOVListViewCollapsibleContainer::FinishMoving>(*this)});
    tweener->Start();
}

// With rows of 100 and 60, an openness of 0.25 gives a height of 40 and an arrow at 135 degrees.
void DOVListViewCollapsibleContainer::ShowOpenness(float openness)
{
    canvasGroup->alpha = openness;
    arrow->SetLocalRotation(Lerp(ARROW_COLLAPSED, ARROW_EXPANDED, openness));
    const float height = openness * HeightOfEntries();
    layoutElement->SetMinHeight(height);
    layoutElement->SetPreferredHeight(height);
}

// Puts the content's pivot back at the top, in case KeepInViewWhileGrowing moved it to the bottom.
void DOVListViewCollapsibleContainer::FinishMoving()
{
    tweener = nullptr;
    RectTransformExtensions::SetPivotAndKeepPosition(*list->content, {0.5f, 1});
}

// Hidden rows and rows without a LayoutElement add nothing, and a negative minimum counts as 0.
float DOVListViewCollapsibleContainer::HeightOfEntries() const
{
    float height = 0;
    for (const Ref<SceneObject>& entry : Object().Children())
        if (const auto* size = entry->GetComponent<LayoutElement>(); size && entry->IsSwitchedOn())
            height += std::max(0.0f, size->MinHeight());
    return height;
}

void DOVListViewCollapsibleContainer::KeepInViewWhileGrowing()
{
    const RectTransform& viewport = list->Viewport();
    // Content that fits the window keeps its pivot, since there is nothing to scroll.
    const bool scrolls = list->content->Size().y > viewport.Size().y;
    const bool isInLowerHalf = WorldRectOf(GetRectTransform()).Center().y < WorldRectOf(viewport).Center().y;
    // The content then grows upwards.
    if (scrolls && isInLowerHalf)
        RectTransformExtensions::SetPivotAndKeepPosition(*list->content, {0.5f, 0});
}

} // namespace vorpex

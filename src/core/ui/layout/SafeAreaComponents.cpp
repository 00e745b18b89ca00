/*
 * Measures the margins between the canvas and its safe area and applies them to a rectangle's
 * offsets or a layout group's padding. The base class subscribes to the interface manager's layout
 * event while enabled and calls UpdateSafeArea, which the two components implement. Both record
 * the designed values in OnCreated, which has to run before the first enabling. Every update
 * starts from those values, so repeated layout changes don't add up.
 */
#include "core/ui/layout/SafeAreaComponents.h"

#include "core/containers/KESLogger.h"
#include "core/ui/KESUIManager.h"
#include "platform/base/Numbers.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(KESSafeAreaOffset);
VORPEX_COMPONENT(KESSafeAreaPadding);

void SafeAreaSides::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, top, bottom, left, right);
}

SafeAreaMargins SafeAreaMargins::OfScreen()
{
    // On a canvas 2000 high with a safe area from y 60 to 1900, the top margin is 100 and the
    // bottom one 60.
    const Vector2 canvas = KESUIManager::instance->GetCanvasSize();
    const Rect safe = KESUIManager::instance->GetSafeAreaInUISpace();
    return {canvas.y - safe.Max().y, safe.y, safe.x, canvas.x - safe.Max().x};
}

SafeAreaMargins SafeAreaMargins::Chosen(const SafeAreaSides& chosen, const SafeAreaSides& inverted) const
{
    // A margin of 100 gives 100 when chosen, -100 when also inverted, and 0 when not chosen,
    // whatever the inverted flag says.
    const auto amount = [](float margin, bool isChosen, bool isInverted) {
        return !isChosen ? 0 : isInverted ? -margin : margin;
    };
    return {amount(top, chosen.top, inverted.top), amount(bottom, chosen.bottom, inverted.bottom),
            amount(left, chosen.left, inverted.left), amount(right, chosen.right, inverted.right)};
}

// Without a manager there is neither a subscription nor an update. The direct call is needed
// because the event only tells of later changes.
void SafeAreaFollower::OnEnabled()
{
    if (!KESUIManager::instance)
        return;
    KESUIManager::instance->onLayoutChanged += Bind<&SafeAreaFollower::UpdateSafeArea>(*this);
    UpdateSafeArea(KESUIManager::currentLayout);
}

// The manager may be gone by now, but the design is restored either way.
void SafeAreaFollower::OnDisabled()
{
    if (KESUIManager::instance)
        KESUIManager::instance->onLayoutChanged -= Bind<&SafeAreaFollower::UpdateSafeArea>(*this);
    RestoreDesign();
}

void KESSafeAreaOffset::OnCreated()
{
    startOffsetMin = GetRectTransform().OffsetMin();
    startOffsetMax = GetRectTransform().OffsetMax();
}

void KESSafeAreaOffset::UpdateSafeArea(const KESLayout& /*layout*/)
{
    RectTransform& rect = GetRectTransform();
    // Clearing the offsets first makes Overlap measure the same rectangle each time, not one
    // shifted by the previous update.
    rect.SetOffsetMin({});
    rect.SetOffsetMax({});
    const SafeAreaMargins reach = useOverlapMode ? Overlap() : SafeAreaMargins::OfScreen();
    const SafeAreaMargins moved = reach.Chosen(offsetOptions, invertOffset);
    // Inwards is up and right for the minimum corner but down and left for the maximum one, hence
    // the plus here and the minus below.
    rect.SetOffsetMin(startOffsetMin + Vector2{moved.left, moved.bottom});
    rect.SetOffsetMax(startOffsetMax - Vector2{moved.right, moved.top});
}

SafeAreaMargins KESSafeAreaOffset::Overlap() const
{
    const KESUIManager& manager = *KESUIManager::instance;
    const Rect rect = manager.CalculateViewBounds(GetRectTransform()); // from the canvas's centre
    const Rect safe = manager.GetSafeAreaInUISpace();
    // Moves the safe area's origin from the canvas corner to its centre, to match the view bounds.
    // On a canvas 2000 high, a safe y of 60 becomes -940: a rectangle starting at -1000 overlaps
    // by 60, one starting at -900 by 0.
    const Vector2 lower = safe.Min() - manager.GetCanvasSize() / 2;
    const Vector2 upper = lower + safe.Size();
    return {std::max(rect.Max().y - upper.y, 0.0f), std::max(lower.y - rect.y, 0.0f),
            std::max(lower.x - rect.x, 0.0f), std::max(rect.Max().x - upper.x, 0.0f)};
}

void KESSafeAreaOffset::RestoreDesign()
{
    GetRectTransform().SetOffsetMin(startOffsetMin);
    GetRectTransform().SetOffsetMax(startOffsetMax);
}

void KESSafeAreaOffset::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, offsetOptions, invertOffset, useOverlapMode);
}

void KESSafeAreaPadding::OnCreated()
{
    layoutGroup = Object().GetComponent<LayoutGroup>();
    if (layoutGroup)
        initialPadding = layoutGroup->Padding();
    else
        KESLogger::LogErrorFormat("No layout group attached to object {0}, unable to adjust padding",
                                  Object().Name());
}

void KESSafeAreaPadding::UpdateSafeArea(const KESLayout& /*layout*/)
{
    // OnCreated has already logged the absence of a layout group.
    if (!layoutGroup)
        return;
    const SafeAreaMargins added = SafeAreaMargins::OfScreen().Chosen(paddingOptions, invertPadding);
    // Padding is in whole units, so each margin is rounded: a designed left padding of 10 and a
    // margin of 44.4 give 54, or -34 when inverted.
    layoutGroup->SetPadding(
        {initialPadding.left + RoundToInt(added.left), initialPadding.right + RoundToInt(added.right),
         initialPadding.top + RoundToInt(added.top), initialPadding.bottom + RoundToInt(added.bottom)});
}

void KESSafeAreaPadding::RestoreDesign()
{
    if (layoutGroup)
        layoutGroup->SetPadding(initialPadding);
}

void KESSafeAreaPadding::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, paddingOptions, invertPadding);
}

} // namespace vorpex

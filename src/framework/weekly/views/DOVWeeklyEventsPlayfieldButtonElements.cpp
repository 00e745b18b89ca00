/*
 * Drives the weekly event's button on the playfield: its badge, its visibility and presses, and
 * its place above the toolbar. Badge calls pass straight on to badgeWidget. UpdateLayout places
 * the button at once from the toolbar's present state, while AnimateToolbarToggled slides the
 * group container to the height for a new state. Both take that height from
 * GetTargetHeightWithToolbar and share toggleAnimation, so each ends a running slide before it
 * goes on.
 */
#include "framework/weekly/views/DOVWeeklyEventsPlayfieldButtonElements.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/tween/TransformTweeners.h"
#include "framework/app/DOVStandardAppManager.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "framework/ui/toolbar/DOVToolbarController.h"
#include "framework/weekly/DOVWeeklyEventsManager.h"
#include "framework/weekly/views/badges/DOVEventBadgeWidget.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVWeeklyEventsPlayfieldButtonElements);

void DOVWeeklyEventsPlayfieldButtonElements::SetEvent(const DOVWeeklyEventDefinition* definition)
{
    badgeWidget->SetEvent(definition);
}

void DOVWeeklyEventsPlayfieldButtonElements::SetBadgeTimerText(const std::string& text)
{
    badgeWidget->SetTimerText(text);
    // The comparison is with the localized text itself, so the timer hides only if the caller
    // passes exactly that string.
    badgeWidget->DisplayTimerContainer(text != LocStringExtentions::Get(LocKey::DOV_EVENT_TIMER_OUT_OF_TIME));
}

void DOVWeeklyEventsPlayfieldButtonElements::SetButtonVisible(bool isVisible)
{
    buttonRoot->Object().SetActive(isVisible);
    // Showing the button places it anew, so changes of layout or toolbar that came while it was
    // hidden are caught up here.
    if (isVisible)
        UpdateLayout();
}

void DOVWeeklyEventsPlayfieldButtonElements::SetButtonInteractable(bool interactable)
{
    playfieldButton->SetInteractable(interactable);
}

void DOVWeeklyEventsPlayfieldButtonElements::SetOnEventButtonPressedCallback(const Listener<>& action)
{
    playfieldButton->onClick += action;
}

bool DOVWeeklyEventsPlayfieldButtonElements::IsPortrait() const
{
    return layoutType().IsOrientationMatch(KESLayout::LayoutOrientations::Portrait);
}

void DOVWeeklyEventsPlayfieldButtonElements::UpdateLayout()
{
    if (toggleAnimation) // it would end at the height for the old layout
        toggleAnimation->EndTween();
    if (IsPortrait()) {
        const Ref<DOVToolbarController>& toolbar = DOVStandardUIManager::dovInstance()->Toolbar();
        groupContainer->SetAnchoredPosition(
            {0, GetTargetHeightWithToolbar(toolbar && toolbar->IsToolbarShowing())});
    }
    const bool isLeft = DOVWeeklyEventsManager::instance->ShouldShowPlayfieldButtonOnRight(
        layoutType(), DOVStandardAppManager::dovInstance()->IsRightHandedMode());
    const RectTransform& corner = isLeft ? *leftButtonContainer : *rightButtonContainer;
    // KeepLocal carries the old local pose over to the new corner; zeroing the anchored position
    // then drops any offset left in it.
    buttonRoot->Object().SetParent(&corner.Object(), SceneObject::Pose::KeepLocal);
    buttonRoot->SetAnchoredPosition({});
}

float DOVWeeklyEventsPlayfieldButtonElements::GetTargetHeightWithToolbar(bool isToolbarShowing)
{
    const Ref<DOVToolbarController>& toolbar = DOVStandardUIManager::dovInstance()->Toolbar();
    if (!isToolbarShowing || !toolbar)
        return 0;
    // With the toolbar's top at 180 and a bottom safe area of 34, the group rises by 146. Without
    // a visible toolbar it rests at 0.
    return toolbar->GetTopPositionForLayout(KESUIManager::currentLayout) - KESUIManager::safeAreaBottomOffset;
}

void DOVWeeklyEventsPlayfieldButtonElements::AnimateToolbarToggled(bool isToolbarShowing)
{
    // Ending the old slide puts the container at that slide's target, so the new one starts from
    // there and the two don't pull at it together.
    if (toggleAnimation)
        toggleAnimation->EndTween();
    toggleAnimation = KESAnchoredPositionTweener::Create(
        groupContainer->AnchoredPosition(), {0, GetTargetHeightWithToolbar(isToolbarShowing)}, groupContainer,
        {.duration = 0.25f, .easing = TweenEasing::IOSEaseInOut});
    toggleAnimation->Start();
}

float DOVWeeklyEventsPlayfieldButtonElements::GetHeightAboveToolbar() const
{
    // A reference 200 high at scale 0.8 gives 160. In landscape nothing is added.
    return IsPortrait() ? heightReference->Size().y * heightReference->LocalScale().y : 0;
}

void DOVWeeklyEventsPlayfieldButtonElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, buttonRoot, groupContainer, leftButtonContainer, rightButtonContainer,
                           heightReference, badgeWidget, playfieldButton);
}

} // namespace vorpex

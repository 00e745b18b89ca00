/*
 * Runs the tray's layouts in step: opening, closing and placing go to all of them, while questions
 * about visibility and position go to the displayed one. Reports from the layouts come back
 * through the two callbacks bound in Init, and DoUpdate closes the tray on a touch that begins and
 * ends outside it.
 */
#include "framework/promotion/views/DOVCrossPromoTrayController.h"

#include "framework/promotion/views/ScrollingPromoTray.h"
#include "platform/device/Input.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVCrossPromoTrayController);

void DOVCrossPromoTrayController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    using Self = DOVCrossPromoTrayController;
    KESMultiLayoutUI::Init(currentLayout, supportedLayouts);
    ForEachLayout(&Elements::Init, Bind<&Self::HandleTrayElementChanged>(*this),
                  Bind<&Self::HandleTrayElementClosed>(*this));
}

void DOVCrossPromoTrayController::HandleTrayElementChanged()
{
    const bool isReady = std::ranges::all_of(
        GetInstancedLayouts(), [](const Ref<Elements>& layout) { return layout->IsCrossPromoTrayReady(); });
    // Stores the new state before telling listeners, so IsTrayReady is current inside them, and
    // tells them only on a change. One layout that is not ready holds back the others.
    if (std::exchange(isTrayReady, isReady) != isReady)
        trayReadyChanged();
}

void DOVCrossPromoTrayController::RegisterCallbackForWhenTrayIsReady(const Listener<>& callback)
{
    trayReadyChanged += callback;
    if (isTrayReady)
        callback();
}

void DOVCrossPromoTrayController::ToggleTrayVisible()
{
    // Read first, since the toggle changes it.
    const bool wasVisible = IsTrayVisible();
    DisplayedLayout().Object().SetActive(true);
    ForEachLayout(&Elements::ToggleCrossPromoTray, Elements::TOGGLE_SECONDS);
    onCrossPromoTrayToggled.Trigger(wasVisible);
}

bool DOVCrossPromoTrayController::IsTrayBlockingInput(Vector2 screenPoint) const
{
    return DisplayedLayout().IsTrayInteractable() && DisplayedLayout().IsScreenPointOnTray(screenPoint);
}

void DOVCrossPromoTrayController::HandleLayoutChanged(const KESLayout& layout)
{
    ShowLayout(layout); // the base would also put the layout at position zero
    if (auto* scrolling = dynamic_cast<ScrollingPromoTray*>(currentlyDisplayedElement()))
        scrolling->UpdatePipAmount();
}

void DOVCrossPromoTrayController::DoUpdate(const KESTimeVals&)
{
    if (!closeIfTouchedOutsideTray || !DisplayedLayout().IsTrayInteractable() || Input::Touches().empty())
        return;
    const Touch& touch = Input::Touches().front();
    const bool isOnTray = DisplayedLayout().IsScreenPointOnTray(touch.position);
    if (touch.phase == TouchPhase::Began)
        startedTouchInTray = isOnTray;
    // A drag from the tray to the outside leaves it open, as does one from outside onto it; a
    // touch with both ends outside closes it. The exchange clears the flag for the next touch.
    if (touch.phase == TouchPhase::Ended && !std::exchange(startedTouchInTray, false) && !isOnTray) {
        ForceCloseTray();
        onCrossPromoTrayToggled.Trigger(true);
    }
}

} // namespace vorpex

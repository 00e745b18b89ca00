/*
 * Stretches an undrawn graphic over the canvas so that taps land on it for a short time. Both ways
 * of raising it go through Show and set a countdown; DoUpdate has to run each frame to count down
 * and switch the graphic off. The graphic is created once and then reused.
 */
#include "framework/ui/TouchShield.h"

#include "core/ui/KESUIManager.h"
#include "core/ui/widgets/TouchTargets.h"
#include "platform/device/Input.h"
#include "platform/ui/EventSystem.h"

namespace vorpex
{

static constexpr float DOUBLE_TAP_SECONDS = 0.3f;

void TouchShield::RaiseOver(KESIPresentableUIView& argView, SceneObject& argCanvas)
{
    constexpr float SECONDS_OF_REST = 0.5f;
    Show(argCanvas);
    view = argView;
    const bool isOpenedByPlayer = EventSystem::IsTellingHandlers() || Input::WentDown("Escape");
    // For a view that opens by itself, DoUpdate first waits until its animation ends, then counts:
    // a slide of 0.4 s makes about 0.9 s in all.
    isViewAtRest = isOpenedByPlayer;
    secondsLeft = isOpenedByPlayer ? DOUBLE_TAP_SECONDS : SECONDS_OF_REST;
}

void TouchShield::RaiseOverUncovered(const KESIPresentableUIView& argLeaving, SceneObject& argCanvas)
{
    if (IsUp() && view && view != &argLeaving)
        return; // a new view stays shielded, whatever leaves beneath
    Show(argCanvas);
    // Without a view to watch, DoUpdate just counts down.
    view = nullptr;
    isViewAtRest = true;
    secondsLeft = DOUBLE_TAP_SECONDS;
}

void TouchShield::Show(SceneObject& argCanvas)
{
    if (!shield) {
        shield = SceneObject::Create("TouchShield", &argCanvas, SceneObject::Space::Interface);
        shield->GetRectTransform()->Stretch();
        shield->AddComponent<KESNonDrawableGraphic>();
    }
    shield->SetActive(true);
    shield->MoveInFrontOfSiblings();
}

void TouchShield::DoUpdate(const KESUIManager& argViews, const KESTimeVals& timeVals)
{
    if (!IsUp())
        return;
    if (view && argViews.GetTopDisplayedView() != view.Get())
        secondsLeft = 0; // it has left already
    else if (isViewAtRest)
        secondsLeft -= timeVals.deltaRealTime;
    else // this frame, which may be a long one, doesn't count yet
        isViewAtRest = !argViews.IsViewAnimating(*view);
    shield->SetActive(IsUp());
}

} // namespace vorpex

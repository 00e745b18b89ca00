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
    waitsForRest = !EventSystem::IsTellingHandlers() && !Input::WentDown("Escape");
    secondsLeft = waitsForRest ? SECONDS_OF_REST : DOUBLE_TAP_SECONDS;
}

void TouchShield::RaiseOverUncovered(const KESIPresentableUIView& argLeaving, SceneObject& argCanvas)
{
    if (IsUp() && view && view != &argLeaving)
        return; // a new view stays shielded, whatever leaves beneath
    Show(argCanvas);
    view = nullptr;
    waitsForRest = false;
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
    else if (!waitsForRest || !argViews.IsViewAnimating(*view))
        secondsLeft -= timeVals.deltaRealTime;
    shield->SetActive(IsUp());
}

} // namespace vorpex

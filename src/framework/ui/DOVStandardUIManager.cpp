/*
 * Keeps the view stack of a game together with its HUD, toasts, loading indicator and banner.
 * OnCreated finds parts in the scene, DoFirstUpdate makes others from templates, and DoUpdate then
 * drives toasts, progression and the weekly event button. The handlers of pushed and dismissed
 * views raise touch shields, which IsViewAnimating counts as animation, and choose the banner
 * again. The time since the last tap, counted in DoUpdate, helps decide how long a new view stays
 * shielded.
 */
#include "framework/ui/DOVStandardUIManager.h"

#include "core/app/KESAppManager.h"
#include "core/ui/KESBackgroundDimmer.h"
#include "core/ui/KESLoadingIndicator.h"
#include "core/ui/widgets/TouchShield.h"
#include "framework/audio/DOVAudioManager.h"
#include "framework/promotion/views/DOVCrossPromoResultScreenTray.h"
#include "framework/ui/DOVStandardLazyLoadingDefinitions.h"
#include "framework/ui/loading/DOVLoadingScreenController.h"
#include "framework/weekly/views/DOVWeeklyEventsPlayfieldButtonController.h"
#include "platform/device/Input.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/EventSystem.h"
#include "services/ads/KESAdManager.h"
#include "services/ads/views/KESIBannerAdDisplayer.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(DOVStandardUIManager);

bool DOVStandardUIManager::IsAnAdShowing()
{
    return KESAdManager::instance && KESAdManager::instance->isShowingAd;
}

void DOVStandardUIManager::OnCreated()
{
    KESUIManager::OnCreated();
    // Searches only for a part that is still unset, and takes inactive objects too, since a part
    // that is switched off would be missed otherwise.
    const auto findBelow = [this]<class Part>(Ref<Part>& part) {
        if (!part)
            part = Object().GetComponentInChildren<Part>(SceneObject::Inactive::Include);
    };
    findBelow(uiRootCanvas.canvas);
    findBelow(uiRootCanvas.scaler);
    // Root and camera come from the canvas, so it has to be found first; values that are set
    // already stay.
    if (const auto& canvas = uiRootCanvas.canvas) {
        uiRoot = uiRoot ? uiRoot : canvas->Object().GetRectTransform();
        uiCamera = uiCamera ? uiCamera : canvas->camera;
    }
    findBelow(eventSystem);
    findBelow(sharedBackgroundDimmer);
    findBelow(toastSystem);
    findBelow(loadingIndicator);
}

void DOVStandardUIManager::DoFirstUpdate()
{
    KESUIManager::DoFirstUpdate();
    CreateToolbar();
    SetUpToolbar();
    CreateHeader();
    SetUpHeader();
    CreatePlayMenu();
    SetUpPlayMenu();
    CreateToastSystem();
    if (toastSystem)
        SetupToastSystem();
    CreateResultsScreen();
    InitializeResultsScreen();
    CreateSettingsMenu();
    SetUpSettingsMenu();
    CreateBasicVictoryUI();
    InitializeBasicVictoryAnimation();
    CreateExperienceAnimationUI();
    CreateHintTextBanner();
    InitializeHintTextBanner();
    PrecacheProgressionUI();
    badgePrefab = PrefabDefs().badgePath.LoadFromResources<Template>();
    // The indicator asks for its own showing and hiding through this delegate, which pushes or
    // dismisses it as a view.
    loadingIndicator->setVisibilityDelegate =
        Bind<&DOVStandardUIManager::SetLoadingIndicatorVisibility>(*this);
}

void DOVStandardUIManager::DoUpdate(const KESTimeVals& timeVals)
{
    KESUIManager::DoUpdate(timeVals);
    const bool isTapping = std::ranges::any_of(Input::Touches(), [](const Touch& touch) {
        return touch.phase == TouchPhase::Began || touch.phase == TouchPhase::Ended; // a thumb may rest there
    });
    // Counts from the last frame in which a finger went down or up: frames of 0.02 s give 0, 0.02,
    // 0.04. It starts at 0, so a view that comes right at the start is treated as if a tap had
    // just ended.
    secondsSinceTap = isTapping ? 0 : secondsSinceTap + timeVals.deltaRealTime;
    UpdateProgressionUI(timeVals);
    if (toastSystem)
        toastSystem->DoUpdate(timeVals);
    if (auto* eventButton = WeeklyEventsPlayfieldButton())
        eventButton->DoUpdate(timeVals);
}

// Views that come and go.

void DOVStandardUIManager::HandlePushedView(KESIPresentableUIView& view, AnswersTaps answersTaps)
{
    KESUIManager::HandlePushedView(view, answersTaps);
    // Views that answer soon get a shield of fixed length, enough to swallow the second half of a
    // double tap; for the others the length depends on the player and the animation.
    if (answersTaps == AnswersTaps::Soon)
        TouchShield::Raise(*ObjectOf(view)).DestroyAfter(TouchShield::SECONDS_OF_A_DOUBLE_TAP);
    else
        ShieldUntilSeen(view);
    CheckIfNeedToShowBannerAd(&view);
    if (!WillAnyViewBeShowing())
        HandleFirstViewPushed();
}

void DOVStandardUIManager::ShieldUntilSeen(const KESIPresentableUIView& view)
{
    // Who shoots by quick taps taps on past the last shot. That must neither buy anything nor give up.
    const auto isTappingOn = [this] { return secondsSinceTap < TouchShield::SECONDS_BETWEEN_TAPS; };
    SceneObject& shield = TouchShield::Raise(*ObjectOf(view));
    // Goes on until it returns false. Only the row of taps under way when the view came prolongs
    // the shield: after one pause isInRow stays false, and later taps no longer count. If that row
    // ends at 0.6 s, the shield goes then or once the view has rested long enough, whichever is
    // later.
    shield.StartRoutine([=, this, &view, &shield, isInRow = isTappingOn(), secondsAtRest = 0.0f]() mutable {
        isInRow = isInRow && isTappingOn();
        // A frame of animation sets the rest back to 0, so the player gets the full time with a
        // view that stands still.
        secondsAtRest = IsViewAnimating(view) ? 0 : secondsAtRest + World::Current().Time().seconds;
        if (isInRow || secondsAtRest < TouchShield::SECONDS_TO_SEE_IT)
            return true;
        shield.Destroy();
        return false;
    });
}

void DOVStandardUIManager::HandleViewThatWillBeDismissed(KESIPresentableUIView& view)
{
    KESUIManager::HandleViewThatWillBeDismissed(view);
    // Lies on the whole canvas and not on the view, which is leaving, so that a late tap doesn't
    // hit what appears beneath.
    TouchShield::Raise(uiRootCanvas.canvas->Object()).DestroyAfter(TouchShield::SECONDS_TO_SEE_IT);
    CheckIfNeedToShowBannerAd(GetTopDisplayedView());
    if (const auto app = KESAppManager::instance)
        app->SaveAfterThisFrame();
}

void DOVStandardUIManager::HandlePoppedView(KESIPresentableUIView& view)
{
    KESUIManager::HandlePoppedView(view);
    if (!WillAnyViewBeShowing())
        onLastViewPopped.Trigger();
}

void DOVStandardUIManager::HandleViewPushAnimationStarted(bool playDefaultSound)
{
    if (playDefaultSound)
        DOVAudioManager::Sounds().windowInSound.Play();
}

void DOVStandardUIManager::HandleViewPopAnimationStarted(bool playDefaultSound)
{
    if (playDefaultSound)
        DOVAudioManager::Sounds().windowOutSound.Play();
}

void DOVStandardUIManager::UpdateDisplayedUILayout(const KESLayout& layout)
{
    KESUIManager::UpdateDisplayedUILayout(layout);
    if (IsViewDisplayed())
        CheckIfNeedToShowBannerAd(GetTopmostUI());
}

bool DOVStandardUIManager::IsViewAnimating() const
{
    const KESIPresentableUIView* top = GetTopmostUI();
    // A dismissal puts its shield on the canvas and a push puts one on the view itself, so both
    // places are searched.
    return KESUIManager::IsViewAnimating() || TouchShield::Find(uiRootCanvas.canvas->Object()) ||
           (top && TouchShield::Find(*ObjectOf(*top)));
}

bool DOVStandardUIManager::OnAndroidBackButtonPressed()
{
    if (IsAnAdShowing()) {
        KESAdManager::instance->CheckCancelAdShowing(); // a real ad would have taken the key
        return true;
    }
    // While the loading screen is visible the base isn't asked, so the key dismisses no view, and
    // the result is false.
    return !DOVLoadingScreenController::isLoadingScreenVisible && KESUIManager::OnAndroidBackButtonPressed();
}

// The banner of views.

void DOVStandardUIManager::CheckIfNeedToShowBannerAd(KESIPresentableUIView* view)
{
    const Ref<KESAdManager> ads = KESAdManager::instance;
    if (!ads || !DoesGameSupportBannerAdsForDevicePlatform())
        return;
    auto* displayer = dynamic_cast<KESIBannerAdDisplayer*>(view);
    if (displayer && ads->AreAdsEnabled() && displayer->ShouldShowBannerAd()) {
        ads->ShowBannerAd(displayer->GetBannerAdPosition());
        displayer->ShowBannerAd(ads->internalBannerAdDefinition());
        return;
    }
    // Also reached with a null view, since the cast then gives null: when no view is left, the
    // banner goes.
    ads->DismissBannerAd();
    if (displayer)
        displayer->HideBannerAd();
}

void DOVStandardUIManager::CheckIfNeedToShowBannerAd()
{
    if (IsViewDisplayed())
        CheckIfNeedToShowBannerAd(GetTopDisplayedView());
}

bool DOVStandardUIManager::ShouldBannerAdBeShowing() const
{
    const auto* displayer = dynamic_cast<KESIBannerAdDisplayer*>(GetTopmostUI());
    return displayer && displayer->ShouldShowBannerAd();
}

// Waiting.

std::uint32_t DOVStandardUIManager::ShowLoadingIndicator(Listener<> onCancel, float visualDelaySeconds,
                                                         bool allowCancel)
{
    return loadingIndicator->StartLoading(std::move(onCancel), visualDelaySeconds, allowCancel);
}

void DOVStandardUIManager::DismissLoadingIndicator(std::uint32_t operationId)
{
    loadingIndicator->StopLoading(operationId);
}

void DOVStandardUIManager::SetLoadingIndicatorVisibility(bool isVisible)
{
    if (isVisible)
        ShowView(*loadingIndicator, {.answersTaps = AnswersTaps::Soon});
    else
        DismissView(*loadingIndicator);
}

void DOVStandardUIManager::DisableInput()
{
    // Not counted: one EnableInput ends any number of DisableInput calls.
    eventSystem->Object().SetActive(false);
}

void DOVStandardUIManager::EnableInput()
{
    eventSystem->Object().SetActive(true);
}

// Toasts.

void DOVStandardUIManager::CreateToastSystem()
{
    CreateOnce(toastSystem, PrefabDefs().toastSystem, Template::Start::Active);
}

void DOVStandardUIManager::SetupToastSystem()
{
    toastSystem->Init(*this);
}

void DOVStandardUIManager::DequeueNextToast()
{
    if (toastSystem)
        toastSystem->DequeueNextToast();
}

bool DOVStandardUIManager::CanEnqueueToast(const DOVToastBaseConfig&)
{
    // Accepts no toast; a game that wants them overrides this.
    return false;
}

bool DOVStandardUIManager::CanDisplayToast()
{
    // Stricter than PerUpdateCanDismissToast: an open view or loading screen holds a new toast
    // back, but doesn't keep a shown one from leaving.
    return !IsViewDisplayed() && !DOVLoadingScreenController::isLoadingScreenVisible && !IsAnAdShowing();
}

bool DOVStandardUIManager::PerUpdateCanDismissToast()
{
    return !IsAnAdShowing();
}

void DOVStandardUIManager::Describe(FieldVisitor& fields)
{
    KESUIManager::Describe(fields);
    // Required, because PrefabDefs returns a reference to it.
    VORPEX_REQUIRED_FIELDS(fields, prefabDefs);
    VORPEX_FIELDS(fields, header, toastSystem, loadingIndicator, headerBannerAdConfig,
                  resultsScreenCrossPromoTray);
}

} // namespace vorpex

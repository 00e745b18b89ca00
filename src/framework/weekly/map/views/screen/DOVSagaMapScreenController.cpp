/*
 * Runs the event map's screen: it passes button presses and view events on to the UI manager, the
 * ad manager and the map's world, and passes state to the layouts. Configure has to come first,
 * since it stores the world and the dismiss callback that later calls use. On showing, the game's
 * cameras are blanked and the map's own are switched on; on dismissal this is undone, and the
 * object destroys itself once the view is gone. State that the layouts display is sent to each of
 * them, while safe area and mask follow the displayed one.
 */
#include "framework/weekly/map/views/screen/DOVSagaMapScreenController.h"

#include "core/ui/badges/KESBadge.h"
#include "core/ui/widgets/Buttons.h"
#include "framework/audio/DOVAudioManager.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "framework/weekly/DOVWeeklyEventsAnalyticsEvents.h"
#include "framework/weekly/map/views/DOVSagaMapWorldSpaceController.h"
#include "framework/weekly/map/views/DOVSagaMapWorldSpaceScrollView.h"
#include "framework/weekly/map/views/nodes/DOVSagaMapLevelNode.h"
#include "services/ads/KESAdManager.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVSagaMapScreenController);

using namespace DOVWeeklyEventsAnalyticsEvents;

void DOVSagaMapScreenController::Configure(DOVSagaMapWorldSpaceController& worldSpaceController,
                                           const Listener<>& onViewDismiss)
{
    sagaMapWorldSpaceController = worldSpaceController;
    viewDismissCallback = onViewDismiss;
    // A world without a theme is only logged: the layouts keep their old title and colours, but
    // buttons and insets are still set up below.
    if (const DOVEventMapTheme* theme = worldSpaceController.GetSagaMapTheme())
        ForEachLayout(&Elements::Configure, worldSpaceController.GetSagaMapTitle(), *theme,
                      progressionDataSource);
    else
        KESLogger::LogException(
            std::runtime_error("Unable to configure DOVSagaMapScreenController - DOVEventMapTheme is null."));
    // The flag flips on the first call, so a second Configure doesn't add the click handlers again
    // and one press doesn't act twice.
    if (!std::exchange(buttonsConfigured, true))
        ForEachLayout([this](Elements& layout) { ConfigureButtons(layout); });
    HandleLayoutChanged(KESUIManager::currentLayout);
}

void DOVSagaMapScreenController::SetPlayButtonEnabled(bool isEnabled, bool shouldGleam)
{
    // Sent to each layout and not just the displayed one, so that a change of layout finds the
    // button in the same state.
    ForEachLayout(&Elements::SetPlayButtonEnabled, isEnabled, shouldGleam);
}

void DOVSagaMapScreenController::UpdatePlayButtonText(const std::string& buttonText, bool isLevelBlocked)
{
    ForEachLayout(&Elements::SetPlayButtonText, buttonText, isLevelBlocked);
}

void DOVSagaMapScreenController::UpdateTimeLeftLabel(int secondsLeftToRefreshTime,
                                                     const std::string& formattedTimeLeftString)
{
    // The new value is stored even as the old one is compared. With 61 stored, a call with 61 sets
    // no text and a call with 60 does, so calling this each frame is cheap.
    if (std::exchange(prevTimeLeftSeconds, secondsLeftToRefreshTime) != secondsLeftToRefreshTime)
        ForEachLayout(&Elements::SetTimeLeft, formattedTimeLeftString);
}

void DOVSagaMapScreenController::SetSagaMapToLevel(int level, bool sagaMapShown, bool updateElementPositions)
{
    sagaMapWorldSpaceController->SetSagaMapToLevel(level, sagaMapShown, updateElementPositions);
}

void DOVSagaMapScreenController::SetSagaMapLevelMarkerToLevel(int markerLevel)
{
    sagaMapWorldSpaceController->SetSagaMapLevelMarkerToLevel(markerLevel, false);
}

void DOVSagaMapScreenController::AttemptShowBadgeEarnedAnimation(int levelWon, const EarnedBadge& badge,
                                                                 const Listener<bool>& onAnimationCompleted)
{
    const DOVSagaMapWorldSpaceController& map = *sagaMapWorldSpaceController;
    const DOVSagaMapLevelNode* node = map.sagaMapWorldSpaceScrollView().GetNodeForLevel(levelWon);
    // Without any layout the loop below would run zero times and the caller would wait forever,
    // hence the check on instancedElements beside those on the level and its node.
    if (map.currentLevel() < 2 || !node || node->GetButton().type() != DOVSagaMapLevelNode::NodeType::Badge ||
        instancedElements.empty())
        return onAnimationCompleted(false);
    // Each layout plays the animation and reports its end, but the caller expects one answer. The
    // copies of this listener share one pointer: the first report takes the callback out and
    // leaves an empty one for the rest. With two layouts, the caller hears from the first to
    // finish.
    const Listener<bool> callOnce([waiting = std::make_shared<Listener<bool>>(onAnimationCompleted)](
                                      bool wasPlayed) { std::exchange(*waiting, {})(wasPlayed); });
    ForEachLayout(&Elements::PlayWeeklyEventsBadgeEarnedAnimation, badge, callOnce);
}

// Buttons.

void DOVSagaMapScreenController::ConfigureButtons(Elements& layout)
{
    using Screen = DOVSagaMapScreenController;
    // The handlers are bound to virtual methods, so a derived screen changes what a button does by
    // overriding and needs no wiring of its own.
    layout.buttonPlay->onClick += Bind<&Screen::OnPlayButtonClicked>(*this);
    layout.buttonPlay->onLongPress += Bind<&Screen::OnPlayButtonLongPress>(*this);
    layout.buttonHome->onClick += Bind<&Screen::HomeButtonPressed>(*this);
    layout.settingsButton->onClick += Bind<&Screen::ShowSettings>(*this);
    layout.goalsButton->onClick += Bind<&Screen::ShowGoals>(*this);
    // The lambda holds this layout's own button, so the badge is taken off the button that was
    // pressed before the badge screen opens.
    layout.badgeButton->onClick += {*this, [this, button = layout.badgeButton] {
                                        KESBadge::Remove(button.Get());
                                        ShowBadgesScreen();
                                    }};
}

void DOVSagaMapScreenController::OnPlayButtonClicked()
{
    DOVStandardUIManager::dovInstance()->OnWeeklyEventSagaMapPlayButtonClicked();
}

void DOVSagaMapScreenController::HomeButtonPressed()
{
    // The dismissal can be refused, and then neither sound nor analytics may follow. The default
    // sound is turned off because the home button's own is played instead.
    if (!KESUIManager::instance->DismissView(*this, {.playDefaultSound = false}))
        return;
    DOVAudioManager::Sounds().sagaMapHomeButton.Play();
    LogAnalyticsEvent(DOVWeeklyEventsSagaMapButtonClicked(WEEKLY_EVENT_MAP_HOME_CLICK));
}

bool DOVSagaMapScreenController::HandleBackButtonPressed()
{
    HomeButtonPressed();
    // True even if the dismissal was refused, so the answer doesn't depend on whether the screen
    // really closes.
    return true;
}

void DOVSagaMapScreenController::ShowSettings()
{
    DOVStandardUIManager::dovInstance()->ShowSettingsMenu();
}

void DOVSagaMapScreenController::ShowGoals()
{
    DOVStandardUIManager::dovInstance()->HandleGoalsButtonPressed();
}

void DOVSagaMapScreenController::ShowBadgesScreen()
{
    DOVStandardUIManager::dovInstance()->ShowWeeklyEventsBadgeScreen();
    LogAnalyticsEvent(DOVWeeklyEventsSagaMapButtonClicked(WEEKLY_EVENT_MAP_BADGES_BUTTON_CLICK));
}

// Coming and going.

void DOVSagaMapScreenController::ViewWillBeShown()
{
    if (!sagaMapWorldSpaceController)
        return;
    DOVSagaMapWorldSpaceController& map = *sagaMapWorldSpaceController;
    // The mask is fitted before the map's cameras are switched on, so it already matches the
    // scroll area when they start to draw.
    FitScrollAreaMask();
    map.EnableFrameRateLimiter(true);
    SetSagaCamerasActive(true);
    HideGameCameras();
    map.ShowSagaMapElements(true);
    _isShowing = true;
    if (map.ShouldActivateRewardedVideo())
        KESAdManager::instance->ActivateRewardedAds();
}

void DOVSagaMapScreenController::ViewWasShown()
{
    DOVStandardUIManager& ui = *DOVStandardUIManager::dovInstance();
    // There may be no header, so it is checked; the HUD is hidden either way.
    if (const Ref<DOVHeaderController> header = ui.Header())
        header->SetVisibility(false, Animate::No);
    ui.SetHUDVisible(false);
    LogAnalyticsEvent(DOVWeeklyEventsSagaMapShown());
}

void DOVSagaMapScreenController::ViewWillBeDismissed()
{
    _isShowing = false; // first: whoever waits for an animation asks whether to go on
    // Cancelling runs the callbacks of waiting callers, which is why it comes after the flag is
    // cleared and while the world still exists.
    ForEachLayout(&Elements::CancelBadgeEarnedAnimation);
    DOVStandardUIManager::dovInstance()->EnableInput();
    if (!sagaMapWorldSpaceController)
        return;
    SetSagaCamerasActive(false);
    RestoreGameCameras();
    sagaMapWorldSpaceController->ShowSagaMapElements(false);
}

void DOVSagaMapScreenController::ViewWasDismissed()
{
    if (sagaMapWorldSpaceController)
        sagaMapWorldSpaceController->EnableFrameRateLimiter(false);
    // The owner hears of the dismissal before the object is destroyed. After Destroy only the UI
    // manager is used, and no member of this screen.
    viewDismissCallback();
    Object().Destroy();
    DOVStandardUIManager& ui = *DOVStandardUIManager::dovInstance();
    ui.SetHUDVisible(true);
    ui.SetHUDButtonsInteractable(true);
    ui.ReloadGameBackground();
}

// Cameras.

void DOVSagaMapScreenController::SetSagaCamerasActive(bool isActive)
{
    for (const Ref<Camera>& camera : sagaMapWorldSpaceController->GetSagaCameras())
        camera->Object().SetActive(isActive);
}

void DOVSagaMapScreenController::HideGameCameras()
{
    // Settings are saved only while the list is empty. A second call without a restore in between
    // would otherwise read the blanked values, a mask of 0 and no clearing, and save those as the
    // defaults. The list is kept after a restore, so hiding and restoring can alternate any number
    // of times.
    const bool isFirstTime = gameCamerasDefaultSettings.empty();
    for (const Ref<Camera>& camera : GetGameCameras()) {
        if (isFirstTime)
            gameCamerasDefaultSettings.push_back({camera, camera->layerMask, camera->clearMode});
        camera->layerMask = 0;
        camera->clearMode = Camera::ClearMode::Nothing;
    }
}

void DOVSagaMapScreenController::RestoreGameCameras()
{
    for (const CameraDefaultSettings& settings : gameCamerasDefaultSettings) {
        // A camera can have been destroyed while the map was up, so each reference is checked
        // before it is written to.
        if (settings.camera) {
            settings.camera->layerMask = settings.layerMask;
            settings.camera->clearMode = settings.clearMode;
        }
    }
}

void DOVSagaMapScreenController::ShowWorldInPlaceOfGame(bool isShown)
{
    // Ignored before the screen is shown and once its dismissal has begun. Otherwise a late call
    // could blank the game's cameras after they were restored.
    if (!_isShowing || !sagaMapWorldSpaceController)
        return;
    SetSagaCamerasActive(isShown);
    sagaMapWorldSpaceController->Object().SetActive(isShown);
    if (isShown)
        HideGameCameras();
    else
        RestoreGameCameras();
}

// Layout.

void DOVSagaMapScreenController::HandleLayoutChanged(const KESLayout& layout)
{
    KESMultiLayoutUI::HandleLayoutChanged(layout);
    if (sagaMapWorldSpaceController)
        sagaMapWorldSpaceController->UpdateLayout();
    const Rect safeArea = KESUIManager::instance->GetSafeAreaInUISpace();
    // Insets are distances from the canvas edges. On a canvas 2000 high with a safe area from y =
    // 60 to y = 1900, the bottom inset is 60 and the top one 2000 - 1900 = 100.
    const Vector2 beyond = KESUIManager::instance->GetCanvasSize() - safeArea.Max();
    DisplayedLayout().UpdateSafeAreaInsets(
        {.left = safeArea.x, .top = beyond.y, .right = beyond.x, .bottom = safeArea.y});
    // Comes last because it copies the size and place of the scroll area, which the new insets
    // have just changed.
    FitScrollAreaMask();
}

void DOVSagaMapScreenController::FitScrollAreaMask()
{
    if (!scrollAreaMask)
        return;
    const RectTransform& area = *DisplayedLayout().scrollArea;
    scrollAreaMask->SetSizeAlong(RectTransform::Axis::Horizontal, area.Size().x);
    scrollAreaMask->SetSizeAlong(RectTransform::Axis::Vertical, area.Size().y);
    const auto middleOf = [](const RectTransform& rect) {
        return rect.LocalToWorld({rect.GetRect().Center(), 0});
    };
    // Moves the mask by the distance between the two centres in world space, so the rectangles may
    // have different pivots and parents. The size is set first, since resizing around an
    // off-centre pivot would shift the centre again.
    scrollAreaMask->SetPosition(scrollAreaMask->Position() + middleOf(area) - middleOf(*scrollAreaMask));
}

void DOVSagaMapScreenController::Describe(FieldVisitor& fields)
{
    KESMultiLayoutUI::Describe(fields);
    VORPEX_FIELDS(fields, scrollAreaMask);
}

} // namespace vorpex

// The popups and toasts of the daily goals, and the headers' goals buttons.
#include "game/ui/BubbleUIManager.h"

#include "core/localization/LocKeys.h"
#include "framework/goals/views/DOVGoalsTutorialController.h"
#include "framework/goals/views/toasts/GoalToastConfigs.h"
#include "game/analytics/events/GoalEvents.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/data/BubbleLazyLoadingDefinitions.h"
#include "game/goals/BubbleGoalsManager.h"
#include "game/goals/views/BubbleGoalsMenuController.h"
#include "game/hud/BubbleGameScreenHeaderController.h"
#include "game/map/hud/BubbleSagaMapHeaderController.h"
#include "game/popups/PopupAnalytics.h"
#include "game/popups/messages/BubbleMessageBoxController.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"

namespace vorpex
{

// Opens the goals menu, its tutorial and the notice that goals are still locked, and passes the
// goals' state on to the header buttons. Taps on a header button or a goals toast go through
// MakeRoomForMenu first and do nothing if it refuses. The toast then leads straight to the menu,
// while the button chooses between menu and notice. The menu last created stays in
// goalsController, which the methods for its icons and its visibility read.
void BubbleUIManager::SetupToastSystem()
{
    DOVStandardUIManager::SetupToastSystem();
    toastSystem->AddToastSupport<DOVNewGoalsToastConfig>(
        bubblePrefabDefs().newGoalsToast.LoadFromResources<Template>());
    toastSystem->AddToastSupport<DOVGoalsProgressToastConfig>(
        bubblePrefabDefs().goalsProgressToast.LoadFromResources<Template>());
    DOVGoalsManager& goals = *DOVGoalsManager::instance;
    // The checkmark is looked up on each call, because the header it belongs to changes with the
    // current screen.
    goals.uiCheckmarkCallback = [] { return gameInstance()->GetGoalsCheckmark(); };
    goals.onToastTapped += Listener<>(*this, [this] {
        if (MakeRoomForMenu())
            ShowGoalsUI({}, AnswersTaps::Soon);
    });
}

// Popups.

DOVGoalsController* BubbleUIManager::ShowGoalsUI(const Listener<>& onDone, AnswersTaps answersTaps)
{
    // Static, so that the listeners below can use it without a capture after this method has
    // returned.
    static constexpr std::string_view POPUP_NAME = BubbleGoalsMenuController::POPUP_NAME;
    // Goals are evaluated and completed ones processed before the menu is created, so that it
    // starts from their current state.
    DOVGoalsManager::instance->EvaluateGoals(nullptr);
    DOVGoalsManager::instance->ProcessCompletedGoals();
    goalsController = InstantiateMultiLayoutUI<DOVGoalsController>(bubblePrefabDefs().goalsPrefab);
    // The caller gets null, and onDone isn't called.
    if (!goalsController)
        return nullptr;
    // Works on goalsController, so it has to follow the assignment above.
    UpdateBubbleSpriteTextIcons();
    // The menu's onClosed is handed on to the tutorial, which calls it once closed, or at once if
    // the tutorial can't be created.
    goalsController->onTutorialRequested +=
        Listener<const Listener<>&>(*this, [this](const Listener<>& onClosed) {
            ShowGoalsTutorialPopup(onClosed);
            LogPopupClicked(POPUP_NAME, "Info");
        });
    goalsController->delOnDoneButtonPressed = [onDone] {
        onDone();
        LogPopupClicked(POPUP_NAME, "Close");
    };
    goalsController->shouldAwardGoalsIfNeeded = true;
    ShowView(*goalsController, POPUP_NAME, {.answersTaps = answersTaps});
    return goalsController.Get();
}

bool BubbleUIManager::IsGoalsUIShowing() const
{
    // Having a menu isn't enough, it must also be in the stack. Index 0 counts as displayed; a
    // negative one doesn't.
    return goalsController && GetDisplayedViewIndex(*goalsController) >= 0;
}

void BubbleUIManager::UpdateBubbleSpriteTextIcons()
{
    // Without a menu there is nothing to update, and nothing is lost: ShowGoalsUI calls this again
    // for each new menu.
    if (goalsController)
        goalsController->SetTMPSpriteAssetForDescText(CurrentBubbleIconSpriteAsset());
}

void BubbleUIManager::ShowGoalsLockedPopup()
{
    static constexpr std::string_view POPUP_NAME = "Goals Locked";
    BubbleMessageBoxController* box = CreateGameMessageBox();
    if (!box)
        return;
    box->SetSpriteImage("BUBBLE_messagebox_goals_check_green_icon")
        .SetOnCloseAction([] { LogPopupClicked(POPUP_NAME, "Close"); })
        .SetTitle(LocStringExtentions::Get(LocKey::BUBBLE_GOALS_LOCKED_POPUP_TITLE))
        .SetMainText(LocStringExtentions::Format(LocKey::BUBBLE_GOALS_LOCKED_POPUP_BODY,
                                                 BubbleGoalsManager::GOALS_FEATURE_UNLOCK_LEVEL_REQUIREMENT));
    // The notice offers no choice, so both buttons go and closing is the one action it has been
    // given.
    box->SetButton1Active(false);
    box->SetButton2Active(false);
    goalsLockedPopup = box;
    ShowView(*box, POPUP_NAME, {.answersTaps = AnswersTaps::Soon});
}

void BubbleUIManager::ShowGoalsTutorialPopup(const Listener<>& onDone)
{
    static constexpr std::string_view POPUP_NAME = "Goals Info";
    auto* tutorial =
        InstantiateMultiLayoutUI<DOVGoalsTutorialController>(bubblePrefabDefs().goalsTutorialPrefab);
    if (!tutorial)
        return onDone();
    const auto close = [tutorial, onDone] {
        // If Dismiss refuses, the tap has closed nothing, so there is no log entry, no sound and
        // no call to onDone.
        if (!tutorial->Dismiss())
            return;
        LogPopupClicked(POPUP_NAME, "Close");
        BubbleAudioHooks::instance().windowOutSound.Play();
        onDone();
    };
    tutorial->SetOnCloseButtonPressed({*tutorial, close});
    BubbleAudioHooks::instance().windowInSound.Play();
    ShowView(*tutorial, POPUP_NAME);
}

// The headers.

void BubbleUIManager::ConnectGoalsButton()
{
    const Listener<> open(*this, [this] {
        if (MakeRoomForMenu())
            HandleGoalsButtonPressed();
    });
    header->SetButtonCallback(HeaderButton::MidLeft, open);
}

void BubbleUIManager::HandleGoalsButtonPressed()
{
    BubbleGoalsManager::gameInstance()->UnlockGoalsIfDue(); // on the map, before their first level is dealt
    // Tested after the unlocking above, so that goals unlocked by this very tap open the menu and
    // not the notice.
    if (DOVGoalsManager::IsGoalsEnabled())
        ShowGoalsUI({}, AnswersTaps::Soon);
    else
        ShowGoalsLockedPopup();
    LogAnalyticsEvent(BubbleAnalyticEvents::GoalsButtonTapped());
}

RectTransform* BubbleUIManager::GetGoalsCheckmark() const
{
    // Gameplay has a header of its own. On every other screen the map's header is used.
    return BubbleScreenController::instance()->IsGameplayCurrent()
               ? GameScreenHeader()->GoalsButtonCheckmarkRectTransform()
               : sagaMapHeader->GoalsButtonCheckmarkRectTransform();
}

void BubbleUIManager::SetGoalsButtonBadged(bool show)
{
    SetHeaderButtonBadged(HeaderButton::MidLeft, show);
}

void BubbleUIManager::SetGoalsCheckMarkCompleteStatus(bool isComplete)
{
    // Both headers are set, whichever is on screen, so that the status is already right after a
    // change between map and level.
    GameScreenHeader()->SetGoalsCheckMarkCompleteStatus(isComplete);
    sagaMapHeader->SetGoalsCheckMarkCompleteStatus(isComplete);
}

} // namespace vorpex

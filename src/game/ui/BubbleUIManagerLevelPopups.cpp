// The part of the game's view stack that opens the popups before and after a level.
#include "game/ui/BubbleUIManager.h"

#include "core/containers/KESLogger.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/managers/KESIStorage.h"
#include "game/data/BubbleLazyLoadingDefinitions.h"
#include "game/popups/intros/BubbleInstructionPopupController.h"
#include "game/popups/level/BubbleContinueScreenController.h"
#include "game/popups/level/BubbleResultsScreenController.h"
#include "game/popups/level/LevelFailedScreenController.h"
#include "game/popups/level/LevelStartController.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"

namespace vorpex
{
namespace
{

// Creates the level start, instruction, continue, failed and results popups, wires their buttons
// and stacks them. All but the instruction popup go through ReplaceLevelPopup, which keeps one
// popup of each kind in a member and picks its template by whether the board is a challenge level.
// From the failed and results screens the buttons lead to the map, to a replay or to the next
// transition. An open level start popup is also saved, so that it can return at the next startup.
constexpr const char* LEVEL_START_SCREEN_SHOWING_KEY = "LevelStartScreenShowing";
// The texts of both keys are part of the saved data. If one is changed, older saves no longer
// match it and LoadMyData falls back to false or 0.
constexpr const char* LEVEL_START_SCREEN_CURR_LEVEL_KEY = "LevelStartScreenCurrLevel";

/// Puts a new popup, in the looks that suit the board, in the place of the last one of its kind. False when
/// its template is missing.
template <class Popup>
bool ReplaceLevelPopup(Ref<Popup>& popup, const BubbleBoard& board, const KESStringBackedAsset& standard,
                       const KESStringBackedAsset& challenge)
{
    // The old popup goes before the new one is created, so if the template is missing neither is
    // left.
    if (popup)
        popup->Object().Destroy();
    popup = KESUIManager::instance->InstantiateMultiLayoutUI<Popup>(board.isChallengeLevel ? challenge
                                                                                           : standard);
    if (!popup)
        return false;
    popup->SetIsChallengeLevel(board.isChallengeLevel);
    return true;
}

} // namespace

// Before a level.

void BubbleUIManager::ShowLevelSelectPopup(int levelIndex, Listener<bool> onDismiss, Listener<> onShown,
                                           bool isInGameReplay, AnswersTaps answersTaps)
{
    if (isInGameReplay) // the level behind the popup is over: only the map leads on
        onDismiss = [](bool isExit) {
            if (isExit)
                BubbleScreenController::instance()->PerformGameLostTransition();
        };
    BubbleGameLogic& session = *BubbleGameLogic::instance;
    session.LoadRemoteConfigDataForLevelSelectShown();
    const std::shared_ptr<const BubbleBoard> board = session.GetGameLevel(levelIndex);
    // The board is tested first because the replacement dereferences it. If the level has no data,
    // the previous start popup isn't touched.
    if (!board || !ReplaceLevelPopup(levelStartScreenController, *board,
                                     bubblePrefabDefs().levelStartMenuControllerPath,
                                     bubblePrefabDefs().levelStartMenuChallengeControllerPath)) {
        // Indices count from 0 and level numbers from 1, so index 4 is reported as level 5.
        KESLogger::LogErrorFormat("Level {0} can't be offered: its data is missing or damaged.",
                                  levelIndex + 1);
        onShown(); // whoever waits for the popup goes on, as if it had been closed
        // True stands for leaving. In a replay this starts the way to the map, the place where the
        // message asked for below may open.
        onDismiss(true);
        // The name is fetched now and kept in the listener, since the message may open much later.
        const auto tell = [this, name = session.GetLevelName(levelIndex)] {
            ShowMessageBox({.headerText = LocStringExtentions::Get(LocKey::DOV_GDPR_ERROR_HEADER),
                            .bodyText = name,
                            .button1Text = LocStringExtentions::Get(LocKey::DOV_OK)});
        };
        // Asked for instead of shown directly: IsPlaceFor lets LevelStart open on the map only.
        Ask(Asking::LevelStart, {*this, tell});
        return;
    }
    LevelStartController& popup = *levelStartScreenController;
    popup.SetIsInGameReplay(isInGameReplay);
    popup.SetLevel(board, levelIndex);
    popup.AddOnDismissListener(onDismiss);
    // Stars are looked up by level number, not by index: index 4 asks for level 5.
    popup.SetNumStarsEarned(session.LevelSagaData().GetStarCountForLevel(levelIndex + 1));
    // The listener onShown waits for the opening tween to end, while the failure path above calls
    // it directly.
    ShowView(popup, popup.PopupName(),
             {.onViewTweenComplete = std::move(onShown), .answersTaps = answersTaps});
}

bool BubbleUIManager::AttemptToShowLevelStartPopups(Listener<> onDismiss)
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    const InstructionPopupType type = session.ActiveBoardModel()->instructionPopupType;
    // A replay skips the instructions, even if the board has some.
    const bool isDue = type != InstructionPopupType::None && !session.IsReplayingGame();
    // Here onDismiss is left to the popup. If there is none to show, it is called below instead,
    // so the caller's next step follows either way. The result tells which: true means it is still
    // to come.
    if (isDue && ShowInstructionPopup(type, onDismiss))
        return true;
    onDismiss();
    return false;
}

bool BubbleUIManager::ShowInstructionPopup(InstructionPopupType type, const Listener<>& onDismiss)
{
    auto* popup =
        InstantiateMultiLayoutUI<BubbleInstructionPopupController>(bubblePrefabDefs().instructionPopupPath);
    // Nothing has been done with onDismiss yet, so on false the caller has to call it.
    if (!popup)
        return false;
    popup->SetupForInstructionType(type);
    popup->AddOnDismissListener(onDismiss);
    ShowView(*popup, popup->GetPopupNameForAnalytics());
    return true;
}

void BubbleUIManager::SaveMyData(KESIStorageWriter& writer)
{
    DOVStandardUIManager::SaveMyData(writer);
    const auto* popup = GetShowingUI<LevelStartController>();
    // The popup of the last run may still be waiting for its turn to reopen. It counts as showing,
    // or quitting before it appears would lose it.
    const bool isStillToCome = asking.IsWaiting(Asking::Reopening);
    writer.SetBool(LEVEL_START_SCREEN_SHOWING_KEY, popup || isStillToCome);
    // An open popup goes first, then the level still waiting, then 0. With no popup open and level
    // index 7 waiting, true and 7 are saved.
    writer.SetInt(LEVEL_START_SCREEN_CURR_LEVEL_KEY, popup           ? popup->LevelIndex()
                                                     : isStillToCome ? levelStartScreenOnStartupLevelIndex
                                                                     : 0);
}

void BubbleUIManager::LoadMyData(KESIStorageReader& reader)
{
    DOVStandardUIManager::LoadMyData(reader);
    // The values are only remembered here; no popup is opened while loading.
    levelStartScreenShouldShowOnStartup = reader.GetBool(LEVEL_START_SCREEN_SHOWING_KEY, false);
    levelStartScreenOnStartupLevelIndex = reader.GetCount(LEVEL_START_SCREEN_CURR_LEVEL_KEY, 0);
}

// After a level.

void BubbleUIManager::ShowContinueLevelScreen(const BubbleBoard& board, bool showRVButton)
{
    if (!ReplaceLevelPopup(continueLevelScreenController, board,
                           bubblePrefabDefs().continueScreenControllerPath,
                           bubblePrefabDefs().continueScreenChallengeControllerPath))
        return;
    continueLevelScreenController->SetShowRVButton(showRVButton);
    ShowView(*continueLevelScreenController); // it reports itself, by an event of its own
}

void BubbleUIManager::ShowLevelFailedScreen(const BubbleBoard& board)
{
    BubbleGameLogic::instance->LoadRemoteConfigDataForLevelSelectShown();
    if (!ReplaceLevelPopup(levelFailedScreenController, board, bubblePrefabDefs().levelFailedControllerPath,
                           bubblePrefabDefs().levelFailedChallengeControllerPath))
        return;
    // Two of the three actions lead to the map, and only the last one plays the level again.
    const auto toMap =
        Bind<&BubbleScreenController::PerformGameLostTransition>(*BubbleScreenController::instance());
    levelFailedScreenController->SetupButtonActions(
        toMap, toMap, Bind<&BubbleGameLogic::ReplayGame>(*BubbleGameLogic::instance));
    ShowView(*levelFailedScreenController, LevelFailedScreenController::POPUP_NAME);
}

void BubbleUIManager::ShowResultsScreen(const BubbleBoard& board, Listener<> onAnimationComplete)
{
    if (!ReplaceLevelPopup(bubbleResultsScreenController, board,
                           bubblePrefabDefs().resultsScreenControllerPath,
                           bubblePrefabDefs().resultsScreenControllerChallengePath))
        return;
    // The level index is read when the button is pressed. The empty onDismiss is no loss, as the
    // replay flag makes ShowLevelSelectPopup put its own in place, which leads to the map.
    const Listener<> offerReplay(
        *this, [this] { ShowLevelSelectPopup(BubbleGameLogic::instance->LevelIndex(), {}, {}, true); });
    bubbleResultsScreenController->SetupButtonActions(
        offerReplay,
        Bind<&BubbleScreenController::PerformGameWonTransition>(*BubbleScreenController::instance()));
    bubbleResultsScreenController->SetOnResultsAnimationComplete(
        {*this, [this, onAnimationComplete] {
             // Goes first, so that whatever it asks for is asked before NextLevel. The buttons
             // light up only when that request is answered.
             onAnimationComplete();
             Ask(Asking::NextLevel,
                 Bind<&BubbleResultsScreenController::LightUpButtons>(*bubbleResultsScreenController));
         }});
    ShowView(*bubbleResultsScreenController, BubbleResultsScreenController::POPUP_NAME);
}

bool BubbleUIManager::IsResultsScreenInputBlocked() const
{
    const BubbleResultsScreenController* results = bubbleResultsScreenController.Get();
    // The null test must stay first, since later ones dereference results. Without a results
    // screen the input counts as blocked, and HasRoomToAsk relies on this to see any other
    // displayed view as an occupied stack.
    return !results || GetTopDisplayedView() != results || IsViewAnimating(*results) ||
           results->IsResultsAnimationRunning() || BubbleScreenController::instance()->IsBetweenStates();
}

} // namespace vorpex

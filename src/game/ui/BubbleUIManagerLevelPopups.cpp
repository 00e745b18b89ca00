// The part of the game's view stack that opens the popups before and after a level.
#include "game/ui/BubbleUIManager.h"

#include "core/containers/KESLogger.h"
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
constexpr const char* LEVEL_START_SCREEN_SHOWING_KEY = "LevelStartScreenShowing";
constexpr const char* LEVEL_START_SCREEN_CURR_LEVEL_KEY = "LevelStartScreenCurrLevel";

/// Puts a new popup, in the looks that suit the board, in the place of the last one of its kind. False when
/// its template is missing.
template <class Popup>
bool ReplaceLevelPopup(Ref<Popup>& popup, const BubbleBoard& board, const KESStringBackedAsset& standard,
                       const KESStringBackedAsset& challenge)
{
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

void BubbleUIManager::ShowLevelSelectPopup(int argLevelIndex, Listener<bool> argOnDismiss,
                                           Listener<> argOnShown, bool argIsInGameReplay,
                                           OpenedBy argOpenedBy)
{
    if (argIsInGameReplay) // the level behind the popup is over: only the map leads on
        argOnDismiss = [](bool isExit) {
            if (isExit)
                BubbleScreenController::Instance()->PerformGameLostTransition();
        };
    BubbleGameLogic& session = *BubbleGameLogic::instance;
    session.LoadRemoteConfigDataForLevelSelectShown();
    const std::shared_ptr<const BubbleBoard> board = session.GetGameLevel(argLevelIndex);
    if (!board ||
        !ReplaceLevelPopup(levelStartScreenController, *board, prefabDefs->levelStartMenuControllerPath,
                           prefabDefs->levelStartMenuChallengeControllerPath)) {
        KESLogger::LogErrorFormat("Level {0} can't be offered: its data is missing or damaged.",
                                  argLevelIndex + 1);
        argOnShown(); // whoever waits for the popup goes on, as if it had been closed
        argOnDismiss(true);
        return;
    }
    LevelStartController& popup = *levelStartScreenController;
    popup.SetIsInGameReplay(argIsInGameReplay);
    popup.SetLevel(board, argLevelIndex);
    popup.AddOnDismissListener(argOnDismiss);
    popup.SetNumStarsEarned(session.LevelSagaData().GetStarCountForLevel(argLevelIndex + 1));
    ShowView(popup, popup.PopupName(),
             {.onViewTweenComplete = std::move(argOnShown), .openedBy = argOpenedBy});
}

bool BubbleUIManager::AttemptToShowLevelStartPopups(Listener<> argOnDismiss)
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    const InstructionPopupType type = session.ActiveBoardModel()->instructionPopupType;
    const bool isDue = type != InstructionPopupType::None && !session.IsReplayingGame();
    if (isDue && ShowInstructionPopup(type, argOnDismiss))
        return true;
    argOnDismiss();
    return false;
}

bool BubbleUIManager::ShowInstructionPopup(InstructionPopupType argType, const Listener<>& argOnDismiss)
{
    auto* popup =
        InstantiateMultiLayoutUI<BubbleInstructionPopupController>(prefabDefs->instructionPopupPath);
    if (!popup)
        return false;
    popup->SetupForInstructionType(argType);
    popup->AddOnDismissListener(argOnDismiss);
    ShowView(*popup, popup->GetPopupNameForAnalytics());
    return true;
}

void BubbleUIManager::SaveMyData(KESIStorageWriter& argWriter)
{
    DOVStandardUIManager::SaveMyData(argWriter);
    const auto* popup = GetShowingUI<LevelStartController>();
    const bool isStillToCome = levelStartScreenShouldShowOnStartup && asking.IsWaiting(Asking::LevelStart);
    argWriter.SetBool(LEVEL_START_SCREEN_SHOWING_KEY, popup || isStillToCome);
    argWriter.SetInt(LEVEL_START_SCREEN_CURR_LEVEL_KEY, popup           ? popup->LevelIndex()
                                                        : isStillToCome ? levelStartScreenOnStartupLevelIndex
                                                                        : 0);
}

void BubbleUIManager::LoadMyData(KESIStorageReader& argReader)
{
    DOVStandardUIManager::LoadMyData(argReader);
    levelStartScreenShouldShowOnStartup = argReader.GetBool(LEVEL_START_SCREEN_SHOWING_KEY, false);
    levelStartScreenOnStartupLevelIndex = argReader.GetCount(LEVEL_START_SCREEN_CURR_LEVEL_KEY, 0);
}

// After a level.

void BubbleUIManager::ShowContinueLevelScreen(const BubbleBoard& argBoard, bool argShowRVButton)
{
    if (!ReplaceLevelPopup(continueLevelScreenController, argBoard, prefabDefs->continueScreenControllerPath,
                           prefabDefs->continueScreenChallengeControllerPath))
        return;
    continueLevelScreenController->SetShowRVButton(argShowRVButton);
    ShowView(*continueLevelScreenController); // it reports itself, by an event of its own
}

void BubbleUIManager::ShowLevelFailedScreen(const BubbleBoard& argBoard)
{
    BubbleGameLogic::instance->LoadRemoteConfigDataForLevelSelectShown();
    if (!ReplaceLevelPopup(levelFailedScreenController, argBoard, prefabDefs->levelFailedControllerPath,
                           prefabDefs->levelFailedChallengeControllerPath))
        return;
    const auto toMap =
        Bind<&BubbleScreenController::PerformGameLostTransition>(*BubbleScreenController::Instance());
    levelFailedScreenController->SetupButtonActions(
        toMap, toMap, Bind<&BubbleGameLogic::ReplayGame>(*BubbleGameLogic::instance));
    ShowView(*levelFailedScreenController, LevelFailedScreenController::POPUP_NAME);
}

void BubbleUIManager::ShowResultsScreen(const BubbleBoard& argBoard, Listener<> argOnAnimationComplete)
{
    if (!ReplaceLevelPopup(bubbleResultsScreenController, argBoard, prefabDefs->resultsScreenControllerPath,
                           prefabDefs->resultsScreenControllerChallengePath))
        return;
    const Listener<> offerReplay(
        *this, [this] { ShowLevelSelectPopup(BubbleGameLogic::instance->LevelIndex(), {}, {}, true); });
    bubbleResultsScreenController->SetupButtonActions(
        offerReplay,
        Bind<&BubbleScreenController::PerformGameWonTransition>(*BubbleScreenController::Instance()));
    bubbleResultsScreenController->SetOnResultsAnimationComplete(
        {*this, [this, argOnAnimationComplete] {
             argOnAnimationComplete();
             Ask(Asking::NextLevel,
                 Bind<&BubbleResultsScreenController::LightUpButtons>(*bubbleResultsScreenController));
         }});
    ShowView(*bubbleResultsScreenController, BubbleResultsScreenController::POPUP_NAME);
}

bool BubbleUIManager::IsResultsScreenInputBlocked() const
{
    const BubbleResultsScreenController* results = bubbleResultsScreenController.Get();
    return !results || GetTopDisplayedView() != results || IsViewAnimating(*results) ||
           results->IsResultsAnimationRunning() || BubbleScreenController::Instance()->IsBetweenStates();
}

} // namespace vorpex

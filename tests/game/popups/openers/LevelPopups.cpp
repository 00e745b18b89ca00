/*
 * Registers the popups around a level with the popup walk: start, continue, failure and results,
 * in a standard and a challenge variant, and the instruction on its own. For the paired ones,
 * LevelPopupOpeners wraps the given opening in the same preparation: it finds a level of the right
 * kind, deals it, clears the views and stocks the boosters. Only then does it call the opening
 * with the UI, the level and its board.
 */
#include "engine/level/InstructionPopupType.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/session/BubbleGameLogic.h"
#include "game/ui/BubbleUIManager.h"
#include "support/PopupWalk.h"

namespace vorpex
{
namespace
{

/// One booster of each state: unlimited, in stock, none left, locked.
void StockBoosters()
{
    using Type = BubblePreLevelBoosterType;
    BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    // Marks the boosters' tutorials as seen, so that none of them covers the popup to be opened.
    inventory.ForEachPreLevelBoosterType([&](Type type) { inventory.OnPreLevelBoosterFTUEShown(type); });
    // Only this type and ExtraShots are given something; the others keep what the inventory holds
    // for them.
    inventory.SetLimitedTimeForInfiniteItem(inventory.GetItemIDForPreLevelBoosterType(Type::ThirdBubbleSwap),
                                            90);
    inventory.SetPreLevelBoosterAmount(Type::ExtraShots, 999);
}

using LevelPopupOpening = std::function<void(BubbleUIManager&, int levelIndex, const BubbleBoard&)>;

/// Adds the standard popup and its challenge variant.
struct LevelPopupOpeners {
    LevelPopupOpeners(const std::string& name, const std::string& listedAs,
                      const std::string& challengeListedAs, const LevelPopupOpening& open,
                      float settleSeconds = 0.3f)
    {
        // The name "Continue", for instance, yields "Continue" and "ContinueChallenge". The
        // PopupOpener is a temporary, so its constructor has to do the registering. The lambda
        // captures by value, because the parameters here are gone when it runs.
        for (const bool isChallenge : {false, true})
            PopupOpener({.name = name + (isChallenge ? "Challenge" : ""),
                         .listedAs = isChallenge ? challengeListedAs : listedAs,
                         .open =
                             [open, isChallenge](WatchableScene&) {
                                 BubbleGameLogic& session = *BubbleGameLogic::instance;
                                 int level = 19;
                                 // Takes the first level of the wanted kind from 19 on: if 19 is a
                                 // challenge and 20 is not, the standard popup uses 20. The loop
                                 // ends only because such a level exists.
                                 while (session.IsChallengeLevel(level) != isChallenge)
                                     ++level;
                                 session.DealGame(level, true); // at once, without asking for an ad
                                 BubbleUIManager& ui = *BubbleUIManager::gameInstance();
                                 // Clears what dealing may have opened, so that the popup stands
                                 // alone.
                                 ui.DismissAllViewsImmediately();
                                 // The stock must be in place before the popup opens and displays
                                 // it.
                                 StockBoosters();
                                 open(ui, level, *session.ActiveBoardModel());
                             },
                         .settleSeconds = settleSeconds});
    }
};

const LevelPopupOpeners levelStart("LevelStart", "levelStartMenuControllerPath",
                                   "levelStartMenuChallengeControllerPath",
                                   [](auto& ui, int level, auto&) { ui.ShowLevelSelectPopup(level); });

const LevelPopupOpeners
    levelContinue("Continue", "continueScreenControllerPath", "continueScreenChallengeControllerPath",
                  [](auto& ui, int, auto& board) { ui.ShowContinueLevelScreen(board, true); });

const LevelPopupOpeners levelFailed("LevelFailed", "levelFailedControllerPath",
                                    "levelFailedChallengeControllerPath",
                                    [](auto& ui, int, auto& board) { ui.ShowLevelFailedScreen(board); });

const LevelPopupOpeners levelResults("Results", "resultsScreenControllerPath",
                                     "resultsScreenControllerChallengePath",
                                     [](auto& ui, int, auto& board) { ui.ShowResultsScreen(board, {}); });

// Marked as moving on by itself, so the walk cannot count on it coming to rest.
const PopupOpener instruction({
    .name = "Instruction",
    .listedAs = "instructionPopupPath",
    .open =
        [](WatchableScene&) {
            BubbleUIManager::gameInstance()->ShowInstructionPopup(InstructionPopupType::Firefly, {});
        },
    .keepsMoving = true,
});

} // namespace
} // namespace vorpex

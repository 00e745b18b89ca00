/*
 * Gives the game's popups, message boxes, goals views and promotion tray their named entries in a
 * data asset. Describe hands each member to the visitor under a fixed name, after the framework's
 * own entries. BubbleUIManager reads the result through bubblePrefabDefs().
 */
#include "game/ui/BubbleLazyLoadingDefinitions.h"

namespace vorpex
{
namespace
{
// The string is the name under which the asset type is registered, so it has to stay in step with
// the data.
const RegisterDataAsset<BubbleLazyLoadingDefinitions> registration("BubbleLazyLoadingDefinitions");
}

void BubbleLazyLoadingDefinitions::Describe(FieldVisitor& fields)
{
    DOVStandardLazyLoadingDefinitions::Describe(fields);
    fields("settingsMenuControllerPath", settingsMenuControllerPath);
    fields("dailyBonusMenuControllerPath", dailyBonusMenuControllerPath);
    fields("levelStartMenuControllerPath", levelStartMenuControllerPath);
    fields("levelStartMenuChallengeControllerPath", levelStartMenuChallengeControllerPath);
    fields("resultsScreenControllerPath", resultsScreenControllerPath);
    // "Challenge" follows "Controller" in this name, but precedes it in the names for level start,
    // level failed and continue.
    fields("resultsScreenControllerChallengePath", resultsScreenControllerChallengePath);
    fields("levelFailedControllerPath", levelFailedControllerPath);
    fields("levelFailedChallengeControllerPath", levelFailedChallengeControllerPath);
    fields("continueScreenControllerPath", continueScreenControllerPath);
    fields("continueScreenChallengeControllerPath", continueScreenChallengeControllerPath);
    fields("instructionPopupPath", instructionPopupPath);
    fields("powerUpPopupPath", powerUpPopupPath);
    fields("boosterBuyPopupPath", boosterBuyPopupPath);
    fields("boosterFTUEPopupPath", boosterFTUEPopupPath);
    fields("prizeBoxPopup", prizeBoxPopup);
    fields("lightMessageBoxPath", lightMessageBoxPath);
    fields("darkMessageBoxPath", darkMessageBoxPath);
    fields("goalsPrefab", goalsPrefab);
    fields("goalsTutorialPrefab", goalsTutorialPrefab);
    fields("goalsProgressToast", goalsProgressToast);
    fields("newGoalsToast", newGoalsToast);
    fields("crossPromoTrayPrefab", crossPromoTrayPrefab);
}

} // namespace vorpex

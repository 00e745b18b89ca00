/*
 * Adds the game's own popup and toast templates to the fields that the standard definitions
 * describe.
 */
#include "game/data/BubbleLazyLoadingDefinitions.h"

namespace vorpex
{

VORPEX_DATA_ASSET(BubbleLazyLoadingDefinitions);

void BubbleLazyLoadingDefinitions::Describe(FieldVisitor& fields)
{
    // The base class describes its own fields first; without this call they would be missing from
    // the data.
    DOVStandardLazyLoadingDefinitions::Describe(fields);
    // A member added to the class must be listed here too, or it isn't described.
    VORPEX_FIELDS(fields, settingsMenuControllerPath, dailyBonusMenuControllerPath,
                  levelStartMenuControllerPath, levelStartMenuChallengeControllerPath,
                  resultsScreenControllerPath, resultsScreenControllerChallengePath,
                  levelFailedControllerPath, levelFailedChallengeControllerPath, continueScreenControllerPath,
                  continueScreenChallengeControllerPath, instructionPopupPath, powerUpPopupPath,
                  boosterBuyPopupPath, boosterFTUEPopupPath, prizeBoxPopup, lightMessageBoxPath,
                  darkMessageBoxPath, goalsPrefab, goalsTutorialPrefab, goalsProgressToast, newGoalsToast,
                  crossPromoTrayPrefab);
}

} // namespace vorpex

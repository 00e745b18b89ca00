/*
 * Adds the game's own popups, message boxes, goal displays and promotion tray to the references of
 * the standard definitions. The members hold string-backed references instead of the templates
 * themselves, and Describe connects them with the data file.
 */
#pragma once

#include "framework/ui/DOVStandardLazyLoadingDefinitions.h"

namespace vorpex
{

/// Where the templates of the game's popups are. "Challenge" are the looks on hard levels.
class BubbleLazyLoadingDefinitions : public DOVStandardLazyLoadingDefinitions
{
public:
    KESStringBackedAsset settingsMenuControllerPath;
    KESStringBackedAsset dailyBonusMenuControllerPath;
    KESStringBackedAsset levelStartMenuControllerPath;
    KESStringBackedAsset levelStartMenuChallengeControllerPath;
    KESStringBackedAsset resultsScreenControllerPath;
    // Belongs to resultsScreenControllerPath, though "Challenge" stands after "Controller" here
    // and before it in the other pairs.
    KESStringBackedAsset resultsScreenControllerChallengePath;
    KESStringBackedAsset levelFailedControllerPath;
    KESStringBackedAsset levelFailedChallengeControllerPath;
    KESStringBackedAsset continueScreenControllerPath;
    KESStringBackedAsset continueScreenChallengeControllerPath;
    KESStringBackedAsset instructionPopupPath;
    KESStringBackedAsset powerUpPopupPath;
    KESStringBackedAsset boosterBuyPopupPath;
    KESStringBackedAsset boosterFTUEPopupPath;
    // Holds the same kind of reference as the members whose names end in Path.
    KESStringBackedAsset prizeBoxPopup;
    // From here on the references are of the game object type, not the plain asset type used
    // above.
    KESStringBackedGameObjectAsset lightMessageBoxPath;
    KESStringBackedGameObjectAsset darkMessageBoxPath;
    KESStringBackedGameObjectAsset goalsPrefab;
    KESStringBackedGameObjectAsset goalsTutorialPrefab;
    KESStringBackedGameObjectAsset goalsProgressToast;
    KESStringBackedGameObjectAsset newGoalsToast;
    KESStringBackedGameObjectAsset crossPromoTrayPrefab;

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex

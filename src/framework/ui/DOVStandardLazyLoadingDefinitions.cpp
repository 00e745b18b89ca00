/*
 * Ties the template paths of the framework's views to one data asset, so that a game can name them
 * as data.
 */
#include "framework/ui/DOVStandardLazyLoadingDefinitions.h"

namespace vorpex
{

VORPEX_DATA_ASSET(DOVStandardLazyLoadingDefinitions);

void DOVStandardLazyLoadingDefinitions::Describe(FieldVisitor& fields)
{
    // A path added to the class must be added here too, or the visitor never meets it.
    VORPEX_FIELDS(fields, headerPath, defaultToolbarPath, defaultPlayMenuPath, messageBoxPath, badgePath,
                  resultsScreenPath, progressionBarPath, levelUpPath, genderPickerPath, avatarSelectorPath,
                  listViewPath, youWinVictoryAnim, experienceVictoryAnim, hintBannerPath, debugLogViewPath,
                  toastSystem, basicToastUi, weeklyEventPlayfieldButtonPath, weeklyEventNewEventPromptPath,
                  weeklyEventsBadgeWidget, weeklyEventsBadgeScreenPath, eventsSagaMapPath);
}

} // namespace vorpex

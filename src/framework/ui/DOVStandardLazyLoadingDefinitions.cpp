#include "framework/ui/DOVStandardLazyLoadingDefinitions.h"

namespace vorpex
{

void DOVStandardLazyLoadingDefinitions::Describe(FieldVisitor& fields)
{
    fields("headerPath", headerPath);
    fields("defaultToolbarPath", defaultToolbarPath);
    fields("defaultPlayMenuPath", defaultPlayMenuPath);
    fields("messageBoxPath", messageBoxPath);
    fields("badgePath", badgePath);
    fields("resultsScreenPath", resultsScreenPath);
    fields("progressionBarPath", progressionBarPath);
    fields("levelUpPath", levelUpPath);
    fields("genderPickerPath", genderPickerPath);
    fields("avatarSelectorPath", avatarSelectorPath);
    fields("listViewPath", listViewPath);
    fields("youWinVictoryAnim", youWinVictoryAnim);
    fields("experienceVictoryAnim", experienceVictoryAnim);
    fields("hintBannerPath", hintBannerPath);
    fields("debugLogViewPath", debugLogViewPath);
    fields("toastSystem", toastSystem);
    fields("basicToastUi", basicToastUi);
    fields("weeklyEventPlayfieldButtonPath", weeklyEventPlayfieldButtonPath);
    fields("weeklyEventNewEventPromptPath", weeklyEventNewEventPromptPath);
    fields("weeklyEventsBadgeWidget", weeklyEventsBadgeWidget);
    fields("weeklyEventsBadgeScreenPath", weeklyEventsBadgeScreenPath);
    fields("eventsSagaMapPath", eventsSagaMapPath);
}

} // namespace vorpex

/*
 * Runs the level-up step: shows the popup, opens the bar to the player, and at the end hides the
 * bar and, if needed, asks for the gender. Completion is passed along as a callback, through the
 * popup and then the picker, and the step is over when the last of them calls it.
 */
#include "framework/progression/views/levelup/DOVLevelUpAnimationSequence.h"

#include "framework/progression/DOVProgressionManager.h"
#include "framework/progression/views/bar/DOVProgressionController.h"
#include "framework/progression/views/levelup/DOVLevelUpController.h"
#include "framework/ui/DOVStandardUIManager.h"

namespace vorpex
{

static void HandleLevelUpDonePressed(std::uint32_t newLevel, const Listener<>& onComplete)
{
    const DOVProgressionManager& player = *DOVProgressionManager::instance;
    DOVStandardUIManager& ui = *DOVStandardUIManager::dovInstance();
    ui.HideProgressionUI();
    if (player.titleGender == KESGender::Unknown && player.TitlesForLevelAreGenderNeutral(newLevel) == false)
        ui.ShowGenderPickerDialog(onComplete);
    else
        onComplete();
}

DOVLevelUpAnimationSequence::~DOVLevelUpAnimationSequence()
{
    // After a start, the popup's callback hides the bar. The check of the manager covers a step
    // destroyed when the manager is already gone.
    if (const auto ui = DOVStandardUIManager::dovInstance(); ui && !hasStarted)
        ui->HideProgressionUI();
}

void DOVLevelUpAnimationSequence::StartSequence(Listener<> onComplete)
{
    hasStarted = true;
    const DOVProgressionManager& player = *DOVProgressionManager::instance;
    DOVStandardUIManager& ui = *DOVStandardUIManager::dovInstance();
    // The popup outlives a step that is cancelled, and must still take the bar with it.
    const Listener<> done = [level = newLevel, onComplete] { HandleLevelUpDonePressed(level, onComplete); };
    DOVLevelUpController* popup =
        ui.ShowLevelUpDialog(newLevel, player.GetRewardImageForPlayerLevel(newLevel),
                             player.GetRewardTextForPlayerLevel(newLevel), done);
    // Without a popup nobody could press done, and the step would never complete.
    if (!popup)
        return done();
    ui.SetProgressUIInteractable(true);
    if (const auto& bar = ui.ProgressionBar())
        bar->SetOnTitleListShown(Bind<&DOVLevelUpController::TitleListShown>(*popup));
}

} // namespace vorpex

// The standard view stack's front for the views of experience.
#include "framework/ui/DOVStandardUIManager.h"

#include "framework/progression/DOVProgressionManager.h"
#include "framework/progression/views/DOVExperienceAnimationSequence.h"
#include "framework/progression/views/GenderSound.h"
#include "framework/progression/views/bar/DOVProgressionController.h"
#include "framework/progression/views/levelup/DOVGenderPickerController.h"
#include "framework/progression/views/levelup/DOVLevelUpController.h"
#include "framework/ui/DOVStandardLazyLoadingDefinitions.h"

namespace vorpex
{

// Passes calls about experience on to the progression bar, the victory animation, the level-up
// popup and the gender picker. The bar exists only after PrecacheProgressionUI has run with a
// progression manager present, so each method checks for it. Where a caller waits for the bar to
// show, hide or animate, the callback runs at once if there is no bar, and the game's flow carries
// on without it.
void DOVStandardUIManager::CreateExperienceAnimationUI()
{
    CreateOnce(experienceAnimationUI, PrefabDefs().experienceVictoryAnim, Template::Start::Inactive);
}

void DOVStandardUIManager::PrecacheProgressionUI()
{
    // Without a manager the bar is never made here, and the methods below take their way without a
    // bar.
    if (!DOVProgressionManager::instance)
        return;
    CreateOnce(progressionBarController, PrefabDefs().progressionBarPath, Template::Start::Active);
    InitOnce(progressionBarController);
}

void DOVStandardUIManager::UpdateProgressionUI(const KESTimeVals& timeVals)
{
    // The bar may exist while progression is switched off; it then gets no updates.
    if (progressionBarController && DOVProgressionManager::IsProgressionEnabled())
        progressionBarController->DoUpdate(timeVals);
}

// The bar.

void DOVStandardUIManager::ShowProgressionUI(bool isInteractable, Listener<> onShown)
{
    if (progressionBarController)
        progressionBarController->ShowProgressionUI(currentLayout, isInteractable, std::move(onShown));
    else
        onShown();
}

void DOVStandardUIManager::HideProgressionUI(Listener<> onHidden)
{
    if (progressionBarController)
        progressionBarController->HideProgressionUI(std::move(onHidden));
    else
        onHidden();
}

void DOVStandardUIManager::SetProgressUIInteractable(bool isInteractable)
{
    if (!progressionBarController)
        return;
    progressionBarController->SetInteractable(isInteractable);
    // The bar comes to the front whichever value is passed, even when it is being made
    // non-interactable.
    progressionBarController->BringToFront();
}

void DOVStandardUIManager::ShowProgressionAutomaticTitle()
{
    if (progressionBarController)
        progressionBarController->ShowTitlesUnlocked();
}

void DOVStandardUIManager::StartProgressionAnimation(const Transform& origin, std::uint32_t xp,
                                                     Listener<> onComplete)
{
    if (progressionBarController)
        progressionBarController->StartProgressionAnimation(origin, xp, std::move(onComplete));
    else
        onComplete();
}

void DOVStandardUIManager::CancelProgressionAnimations(bool performCallback)
{
    // The bar decides about the waiting callback by performCallback. Without a bar there is
    // nothing to cancel, since StartProgressionAnimation has already run its callback.
    if (progressionBarController)
        progressionBarController->CancelAnimation(performCallback);
}

// Steps and popups.

std::shared_ptr<KESISequence>
DOVStandardUIManager::CreateExperienceAnimationSequence(const ShownExperience& shown)
{
    // The sequence works on both views, so null is returned if either is absent, and the caller
    // has to be ready for that.
    if (!experienceAnimationUI || !progressionBarController)
        return nullptr;
    return std::make_shared<DOVExperienceAnimationSequence>(*experienceAnimationUI, *progressionBarController,
                                                            shown, youWinStandardFontSize);
}

DOVLevelUpController* DOVStandardUIManager::ShowLevelUpDialog(std::uint32_t newLevel,
                                                              const std::shared_ptr<Sprite>& rewardImage,
                                                              const std::string& rewardText,
                                                              Listener<> onDone)
{
    auto* popup = InstantiateMultiLayoutUI<DOVLevelUpController>(PrefabDefs().levelUpPath);
    // On null no popup was shown and onDone isn't called, so the caller must look at the result.
    if (!popup)
        return nullptr;
    // onDone runs only if Dismiss reports success, so a close that the popup refuses doesn't move
    // the game on.
    const Listener<> close(*popup, [popup, onDone] {
        if (popup->Dismiss())
            onDone();
    });
    popup->SetData(newLevel, rewardImage, rewardText, close);
    ShowView(*popup);
    return popup;
}

void DOVStandardUIManager::ShowGenderPickerDialog(Listener<> onDone)
{
    auto* picker = InstantiateMultiLayoutUI<DOVGenderPickerController>(PrefabDefs().genderPickerPath);
    // Unlike the level-up popup, this has no result to check, so onDone runs at once when there is
    // no picker.
    if (!picker)
        return onDone();
    // The title's gender is set before onDone, so whatever follows already finds the choice made.
    // The progression manager must still exist when the player picks.
    picker->SetGenderPickedCallback([onDone](KESGender gender) {
        PlayGenderSound(gender);
        DOVProgressionManager::instance->SetTitleGender(gender);
        onDone();
    });
    ShowView(*picker);
}

} // namespace vorpex

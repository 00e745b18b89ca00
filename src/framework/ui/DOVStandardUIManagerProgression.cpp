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

void DOVStandardUIManager::CreateExperienceAnimationUI()
{
    CreateOnce(experienceAnimationUI, PrefabDefs().experienceVictoryAnim, Template::Start::Inactive);
}

void DOVStandardUIManager::PrecacheProgressionUI()
{
    if (!DOVProgressionManager::instance)
        return;
    CreateOnce(progressionBarController, PrefabDefs().progressionBarPath, Template::Start::Active);
    InitOnce(progressionBarController);
}

void DOVStandardUIManager::UpdateProgressionUI(const KESTimeVals& timeVals)
{
    if (progressionBarController && DOVProgressionManager::IsProgressionEnabled())
        progressionBarController->DoUpdate(timeVals);
}

// The bar.

void DOVStandardUIManager::ShowProgressionUI(bool argIsInteractable, Listener<> argOnShown)
{
    if (progressionBarController)
        progressionBarController->ShowProgressionUI(currentLayout, argIsInteractable, std::move(argOnShown));
    else
        argOnShown();
}

void DOVStandardUIManager::HideProgressionUI(Listener<> argOnHidden)
{
    if (progressionBarController)
        progressionBarController->HideProgressionUI(std::move(argOnHidden));
    else
        argOnHidden();
}

void DOVStandardUIManager::SetProgressUIInteractable(bool argIsInteractable)
{
    if (!progressionBarController)
        return;
    progressionBarController->SetInteractable(argIsInteractable);
    progressionBarController->BringToFront();
}

void DOVStandardUIManager::ShowProgressionAutomaticTitle()
{
    if (progressionBarController)
        progressionBarController->ShowTitlesUnlocked();
}

void DOVStandardUIManager::StartProgressionAnimation(const Transform& argOrigin, std::uint32_t argXp,
                                                     Listener<> argOnComplete)
{
    if (progressionBarController)
        progressionBarController->StartProgressionAnimation(argOrigin, argXp, std::move(argOnComplete));
    else
        argOnComplete();
}

void DOVStandardUIManager::CancelProgressionAnimations(bool argPerformCallback)
{
    if (progressionBarController)
        progressionBarController->CancelAnimation(argPerformCallback);
}

// Steps and popups.

std::shared_ptr<KESISequence>
DOVStandardUIManager::CreateExperienceAnimationSequence(const ShownExperience& argShown)
{
    if (!experienceAnimationUI || !progressionBarController)
        return nullptr;
    return std::make_shared<DOVExperienceAnimationSequence>(*experienceAnimationUI, *progressionBarController,
                                                            argShown, youWinStandardFontSize);
}

DOVLevelUpController* DOVStandardUIManager::ShowLevelUpDialog(std::uint32_t argNewLevel,
                                                              const std::shared_ptr<Sprite>& argRewardImage,
                                                              const std::string& argRewardText,
                                                              Listener<> argOnDone)
{
    auto* popup = InstantiateMultiLayoutUI<DOVLevelUpController>(PrefabDefs().levelUpPath);
    if (!popup)
        return nullptr;
    const Listener<> close(*popup, [popup, argOnDone] {
        if (popup->Dismiss())
            argOnDone();
    });
    popup->SetData(argNewLevel, argRewardImage, argRewardText, close);
    ShowView(*popup);
    return popup;
}

void DOVStandardUIManager::ShowGenderPickerDialog(Listener<> argOnDone)
{
    auto* picker = InstantiateMultiLayoutUI<DOVGenderPickerController>(PrefabDefs().genderPickerPath);
    if (!picker)
        return argOnDone();
    picker->SetGenderPickedCallback([argOnDone](KESGender gender) {
        PlayGenderSound(gender);
        DOVProgressionManager::instance->SetTitleGender(gender);
        argOnDone();
    });
    ShowView(*picker);
}

} // namespace vorpex

// The title list below the bar.
#include "framework/progression/views/bar/DOVProgressionElements.h"

#include "core/app/KESAppManager.h"
#include "core/tween/ValueTweeners.h"
#include "framework/audio/DOVAudioManager.h"
#include "framework/progression/DOVProgressionManager.h"
#include "framework/progression/views/GenderSound.h"
#include "framework/progression/views/bar/DOVTitleScrollList.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

void DOVProgressionElements::ConnectTitleList()
{
    titleList->titleSelected = Bind<&DOVProgressionElements::HandleTitleViewItemSelected>(*this);
    titleList->genderSelected = Bind<&DOVProgressionElements::HandleTitleGenderSelected>(*this);
    titleList->scrollPercentChanged = {
        *this, [this](float percent) { dataSource->SetTitlesScrollPercent(percent); }};
    barButton->onClick.Set(Bind<&DOVProgressionElements::ToggleShowHideTitlesList>(*this));
    if (auto* closer = titlesDarkeningBG ? titlesDarkeningBG->Object().GetComponent<Button>() : nullptr)
        closer->onClick.Set({*this, [this] { HideTitlesView(true); }});
}

void DOVProgressionElements::ToggleShowHideTitlesList()
{
    if (dataSource->IsTitlePopupVisible())
        HideTitlesView(true);
    else
        ShowTitlesView(true);
}

void DOVProgressionElements::ShowTitlesView(bool argAnimated)
{
    if (!DOVProgressionManager::IsInitialized())
        return;
    const float rememberedPlace = dataSource->GetTitlesScrollPercent(); // reloading scrolls to the top
    titlesCanvasGroup->Object().SetActive(true); // first, or the list wouldn't know its width
    if (!std::exchange(hasInitializedList, true))
        titleList->Init();
    titleList->GenerateListData();
    titleList->ReloadListData();
    if (rememberedPlace >= 0)
        titleList->ScrollToPercent(rememberedPlace);
    else
        titleList->ScrollToSelectedItem();

    hasShownTitlesList = true;
    dataSource->SetTitlePopupVisible(true);
    if (argAnimated)
        DOVAudioManager::Sounds().progressionTitlePickerShow.Play();
    FadeTitlesTo(1, argAnimated ? Fade::Slowly : Fade::AtOnce);
    SetDarkeningTouchable(true);
    if (const auto app = KESAppManager::instance)
        app->frameRateLimiter().AddFrameRateLimiterBlocker<&DOVTitleScrollList::TitlesListFrameRateBlocker>(
            *titleList);
}

void DOVProgressionElements::HideTitlesView(bool argAnimated)
{
    if (std::exchange(hasShownTitlesList, false)) {
        DOVProgressionManager::instance->MarkAllTitlesAsSeen();
        HideNewTitlesBadge();
    }
    SetDarkeningTouchable(false);
    if (argAnimated) {
        dataSource->SetTitlesScrollPercent(-1);
        DOVAudioManager::Sounds().progressionTitlePickerHide.Play();
        FadeTitlesTo(0, Fade::Slowly, {*this, [this] { HideTitlesView(false); }});
        return;
    }
    titleList->StopScrolling();
    FadeTitlesTo(0, Fade::AtOnce);
    dataSource->SetTitlePopupVisible(false);
    titlesCanvasGroup->Object().SetActive(false);
    if (const auto app = KESAppManager::instance)
        app->frameRateLimiter()
            .RemoveFrameRateLimiterBlocker<&DOVTitleScrollList::TitlesListFrameRateBlocker>(*titleList);
}

void DOVProgressionElements::FadeTitlesTo(float argAlpha, Fade argFade, const Listener<>& argOnFaded)
{
    for (const auto& fade : std::exchange(titleFades, {}))
        fade->Remove(false, false);
    for (const Ref<CanvasGroup>& group : {titlesDarkeningBG, titlesCanvasGroup}) {
        if (!group)
            continue;
        if (argFade == Fade::AtOnce) {
            group->alpha = argAlpha;
            continue;
        }
        titleFades.push_back(KESCanvasGroupAlphaTweener::Create(
            group->alpha, argAlpha, group,
            {.duration = titlesShowHideDuration,
             .easing = titlesShowHideAlphaTween,
             .onComplete = group == titlesCanvasGroup ? argOnFaded : nullptr}));
        titleFades.back()->Start();
    }
}

void DOVProgressionElements::SetDarkeningTouchable(bool argIsTouchable)
{
    if (!titlesDarkeningBG)
        return;
    titlesDarkeningBG->SetInteractable(argIsTouchable);
    titlesDarkeningBG->takesTouches = argIsTouchable;
}

void DOVProgressionElements::SetGenderSelectionAvailable(bool argIsAvailable)
{
    titleList->SetTabAreaVisible(argIsAvailable);
}

void DOVProgressionElements::HandleTitleViewItemSelected(const DOVTitleData& argTitle)
{
    DOVProgressionManager& player = *DOVProgressionManager::instance;
    if (argTitle.titleId == player.titleId)
        return HideTitlesView(true);
    player.SetSelectedTitleID(argTitle.titleId);
    TriggerNewTitlesAwarded();
    DOVAudioManager::Sounds().progressionTitlePickerPick.Play();
}

void DOVProgressionElements::HandleTitleGenderSelected(KESGender argGender)
{
    if (titlesCanvasGroup->alpha > 0.99f)
        PlayGenderSound(argGender);
    DOVProgressionManager::instance->SetTitleGender(argGender);
    TriggerNewTitlesAwarded();
}

} // namespace vorpex

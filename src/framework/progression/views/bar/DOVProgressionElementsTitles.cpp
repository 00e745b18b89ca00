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

// Opens, fills, fades and closes the title list, and hands the player's choices to the progression
// manager. Whether the list is open and how far it is scrolled are kept in the data source, so
// another layout can reopen it at the same place. The listeners set here lead from the bar's
// button to ShowTitlesView or HideTitlesView. An animated hide is just a fade that finishes by
// calling the immediate one, which does the actual closing.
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

void DOVProgressionElements::ShowTitlesView(bool animated)
{
    // The list is about the player's titles, so without the progression manager it stays closed.
    if (!DOVProgressionManager::IsInitialized())
        return;
    const float rememberedPlace = dataSource->GetTitlesScrollPercent(); // reloading scrolls to the top
    titlesCanvasGroup->Object().SetActive(true); // first, or the list wouldn't know its width
    if (!std::exchange(hasInitializedList, true))
        titleList->Init();
    titleList->GenerateListData();
    titleList->ReloadListData();
    // A remembered 0.4 brings the list back to that place, as after a change of layout. A negative
    // value means a fresh opening, which goes to the selected title.
    if (rememberedPlace >= 0)
        titleList->ScrollToPercent(rememberedPlace);
    else
        titleList->ScrollToSelectedItem();

    hasShownTitlesList = true;
    // The data source calls its opened listener on a change from closed to open, so reloading an
    // open list doesn't announce it again.
    dataSource->SetTitlePopupVisible(true);
    if (animated)
        DOVAudioManager::Sounds().progressionTitlePickerShow.Play();
    FadeTitlesTo(1, animated ? Fade::Slowly : Fade::AtOnce);
    SetDarkeningTouchable(true);
    if (const auto app = KESAppManager::instance)
        app->frameRateLimiter().AddFrameRateLimiterBlocker<&DOVTitleScrollList::TitlesListFrameRateBlocker>(
            *titleList);
}

void DOVProgressionElements::HideTitlesView(bool animated)
{
    // ReloadViewData also calls this method for a list that was never opened. The flag keeps new
    // titles from being marked as seen, and the badge from vanishing, in that case.
    if (std::exchange(hasShownTitlesList, false)) {
        DOVProgressionManager::instance->MarkAllTitlesAsSeen();
        HideNewTitlesBadge();
    }
    // Before the fade, so that further taps on the darkening can't start the closing again.
    SetDarkeningTouchable(false);
    if (animated) {
        dataSource->SetTitlesScrollPercent(-1);
        DOVAudioManager::Sounds().progressionTitlePickerHide.Play();
        // The data source still says that the list is open until the fade ends and the immediate
        // hide runs.
        FadeTitlesTo(0, Fade::Slowly, {*this, [this] { HideTitlesView(false); }});
        return;
    }
    titleList->StopScrolling();
    // Besides setting the alpha, this removes fades that are still running, which would otherwise
    // go on changing it.
    FadeTitlesTo(0, Fade::AtOnce);
    dataSource->SetTitlePopupVisible(false);
    titlesCanvasGroup->Object().SetActive(false);
    if (const auto app = KESAppManager::instance)
        app->frameRateLimiter()
            .RemoveFrameRateLimiterBlocker<&DOVTitleScrollList::TitlesListFrameRateBlocker>(*titleList);
}

void DOVProgressionElements::FadeTitlesTo(float alpha, Fade fade, const Listener<>& onFaded)
{
    // Earlier fades go first, or two tweens would write the same alpha. The member is emptied
    // before the loop and then filled with the new ones.
    for (const auto& running : std::exchange(titleFades, {}))
        running->Remove();
    for (const Ref<CanvasGroup>& group : {titlesDarkeningBG, titlesCanvasGroup}) {
        if (!group)
            continue;
        if (fade == Fade::AtOnce) {
            group->alpha = alpha;
            continue;
        }
        // Starts from the present alpha, so a fade that replaces another at 0.6 goes on from there
        // without a jump. The listener is tied to the list's group because the darkening is
        // optional, and so that it is called once.
        titleFades.push_back(KESCanvasGroupAlphaTweener::Create(
            group->alpha, alpha, group,
            {.duration = titlesShowHideDuration,
             .easing = titlesShowHideAlphaTween,
             .onComplete = group == titlesCanvasGroup ? onFaded : nullptr}));
        titleFades.back()->Start();
    }
}

void DOVProgressionElements::SetDarkeningTouchable(bool isTouchable)
{
    if (!titlesDarkeningBG)
        return;
    titlesDarkeningBG->SetInteractable(isTouchable);
    // Lets touches through to what lies behind while the darkening fades out.
    titlesDarkeningBG->takesTouches = isTouchable;
}

void DOVProgressionElements::SetGenderSelectionAvailable(bool isAvailable)
{
    titleList->SetTabAreaVisible(isAvailable);
}

void DOVProgressionElements::HandleTitleViewItemSelected(const DOVTitleData& title)
{
    DOVProgressionManager& player = *DOVProgressionManager::instance;
    // Picking the current title again closes the list, whereas a new pick leaves it open.
    if (title.titleId == player.titleId)
        return HideTitlesView(true);
    player.SetSelectedTitleID(title.titleId);
    TriggerNewTitlesAwarded();
    DOVAudioManager::Sounds().progressionTitlePickerPick.Play();
}

void DOVProgressionElements::HandleTitleGenderSelected(KESGender gender)
{
    // Silent unless the list is practically fully shown. ShowTitlesView fills the list before
    // raising its alpha, so a gender reported while a hidden list is being filled makes no sound
    // but is still passed on.
    if (titlesCanvasGroup->alpha > 0.99f)
        PlayGenderSound(gender);
    DOVProgressionManager::instance->SetTitleGender(gender);
    // The wording of the current title can depend on the gender, so the bar's text is fetched
    // again.
    TriggerNewTitlesAwarded();
}

} // namespace vorpex

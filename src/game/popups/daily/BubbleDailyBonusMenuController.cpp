/*
 * Runs the daily bonus popup from showing the day to claiming and leaving. A press on the claim
 * button or the back key grants the bonus, locks the popup and plays the reward animation of the
 * displayed layout, whose end dismisses it. A layout change during that animation cuts it short,
 * which leads to the same dismissal.
 */
#include "game/popups/daily/BubbleDailyBonusMenuController.h"

#include "game/audio/BubbleAudioHooks.h"
#include "game/economy/BubbleDailyBonusManager.h"
#include "game/popups/PopupAnalytics.h"
#include "game/ui/BubbleUIManager.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleDailyBonusMenuController);

void BubbleDailyBonusMenuController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    KESPopup::Init(currentLayout, supportedLayouts);
    ForEachLayout(&Elements::Init);
    ForEachLayout(&Elements::SetCloseButtonCallback,
                  Bind<&BubbleDailyBonusMenuController::OnCloseButtonPressed>(*this));
}

void BubbleDailyBonusMenuController::SetNumConsecutivePlayedDays(int dayIndex)
{
    awardedNumConsecutiveDaysPlayed = dayIndex;
    ForEachLayout(&Elements::SetNumConsecutivePlayedDays, dayIndex);
}

void BubbleDailyBonusMenuController::ViewWillBeShown()
{
    BubbleAudioHooks::instance().windowInSound.Play();
    BubbleUIManager::gameInstance()->ShowInventoryHeaderForPopup();
}

void BubbleDailyBonusMenuController::OnCloseButtonPressed()
{
    // The popup stays up while the reward animates, so later presses do reach this point.
    if (bonusClaimed)
        return;
    BubbleAudioHooks::instance().buttonShortTapSound.Play();
    LogPopupClicked(POPUP_NAME_FOR_ANALYTICS, "Claim");
    ClaimBonusAndDismiss();
}

bool BubbleDailyBonusMenuController::HandleBackButtonPressed()
{
    OnCloseButtonPressed();
    return true;
}

void BubbleDailyBonusMenuController::ClaimBonusAndDismiss()
{
    // Set before anything else, so that no further press can claim twice. The day is then settled
    // before the grant, so that the cells, the bonus and the animation all use the same one.
    bonusClaimed = true;
    BubbleDailyBonusManager& bonus = *BubbleDailyBonusManager::instance;
    // The clock may have been set right since the menu opened.
    SetNumConsecutivePlayedDays(bonus.NextDayOfStreak(awardedNumConsecutiveDaysPlayed));
    bonus.ClaimDailyBonusForDaysPlayed(awardedNumConsecutiveDaysPlayed);
    SetCanvasGroupInteractable(false);
    DisplayedLayout().PerformRewardAnimationForDay(awardedNumConsecutiveDaysPlayed,
                                                   Bind<&BubbleDailyBonusMenuController::Dismiss>(*this));
}

void BubbleDailyBonusMenuController::HandleLayoutChanged(const KESLayout& layout)
{
    KESPopup::HandleLayoutChanged(layout);
    // Cells that aren't animating ignore this, so a layout change before the claim leaves the
    // popup open.
    ForEachLayout(&Elements::CancelCurrentRewardAnimation); // which dismisses the menu
}

void BubbleDailyBonusMenuController::Dismiss()
{
    // The sound depends on the result, so a dismissal that is turned down stays silent.
    if (KESPopup::Dismiss())
        BubbleAudioHooks::instance().windowOutSound.Play();
}

void BubbleDailyBonusMenuController::ViewWillBeDismissed()
{
    BubbleUIManager::gameInstance()->DismissInventoryHeaderForPopup();
}

void BubbleDailyBonusMenuController::ViewWasDismissed()
{
    onDismissedAction();
    KESPopup::ViewWasDismissed();
}

} // namespace vorpex

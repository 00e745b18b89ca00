/*
 * Presents a won level and leads on to a replay or the next level. Init writes the final values
 * into all layouts, ViewWillBeShown winds them back to the animation's first frame, and
 * ViewWasShown plays it on the displayed layout. A change of layout after that jumps to the end
 * instead of restarting. The buttons stay without effect while the UI manager blocks input, and
 * then call the listeners given to SetupButtonActions.
 */
#include "game/popups/level/BubbleResultsScreenController.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "framework/promotion/views/DOVCrossPromoResultScreenTray.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/audio/BubbleMusicManager.h"
#include "game/popups/PopupAnalytics.h"
#include "game/popups/coins/BubbleInventoryHeaderController.h"
#include "game/session/BubbleGameLogic.h"
#include "game/ui/BubbleUIManager.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleResultsScreenController);

void BubbleResultsScreenController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    using Self = BubbleResultsScreenController;
    BubbleLevelPopup::Init(currentLayout, supportedLayouts);
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    // Stars and coins are read once and kept, so the animation and a later cancel show the same
    // result even if the session moves on.
    numStarsEarned = session.Score().GetCurrentStarCount();
    numCoinsEarned = session.CoinsEarned();

    ForEachLayout(&Elements::Init);
    ForEachLayout(&Elements::SetFilledStarAmount, numStarsEarned);
    ForEachLayout(&Elements::SetHeaderText, session.GetLevelName());
    ForEachLayout(&Elements::SetSubHeaderText, LocStringExtentions::Get(LocKey::DOV_YOU_WON));
    ForEachLayout(&Elements::SetScore, session.Score().currentTotalScore());
    ForEachLayout(&Elements::SetCoinsEarned, numCoinsEarned);
    ForEachLayout(&Elements::SetReplayButtonCallback, Bind<&Self::OnReplayButtonPressed>(*this));
    ForEachLayout(&Elements::SetNextButtonCallback, Bind<&Self::OnNextButtonPressed>(*this));
    if (const auto tray = BubbleUIManager::gameInstance()->resultsScreenCrossPromoTray)
        tray->SetAutoScrolling(true);
}

void BubbleResultsScreenController::SetupButtonActions(Listener<> onReplay, Listener<> onNext)
{
    delOnReplayButtonPressed = std::move(onReplay);
    delOnNextButtonPressed = std::move(onNext);
}

// The animation.

void BubbleResultsScreenController::ViewWillBeShown()
{
    BubbleAudioHooks::instance().PlayResultsScreenAppearSound(IsChallengeLevel());
    BubbleLevelPopup::ViewWillBeShown();
    // Init left the earned stars visible; this takes them away again before the popup can be seen.
    ForEachLayout(&Elements::PrepareForResultsAnimation, numStarsEarned);
    BubbleUIManager::gameInstance()->ShowInventoryHeaderForPopup();
}

void BubbleResultsScreenController::ViewWasShown()
{
    BubbleLevelPopup::ViewWasShown();
    DisplayedLayout<Elements>().PlayResultsAnimation(
        numStarsEarned, numCoinsEarned,
        Bind<&BubbleResultsScreenController::OnResultsAnimationComplete>(*this));
}

bool BubbleResultsScreenController::IsResultsAnimationRunning() const
{
    return DisplayedLayout<Elements>().IsResultsAnimationRunning();
}

// Cancelling covers every layout, because after a layout change the running animation may belong
// to one that is no longer displayed. The stars are then set to their final number, and the header
// catches up on coins whose flight was cut short.
void BubbleResultsScreenController::CancelResultsAnimation()
{
    ForEachLayout(&Elements::CancelResultsAnimation);
    ForEachLayout(&Elements::SetFilledStarAmount, numStarsEarned);
    BubbleUIManager::gameInstance()->SyncInventoryHeaderCoinCount();
    // Needed if no animation was running, since then no sequence reports its end. If one was, its
    // callback has already taken the action out of the field, so the action doesn't run twice.
    OnResultsAnimationComplete();
}

void BubbleResultsScreenController::HandleLayoutChanged(const KESLayout& layout)
{
    BubbleLevelPopup::HandleLayoutChanged(layout);
    if (!KESUIManager::instance->IsViewAnimating(*this)) // else its animation hasn't begun
        CancelResultsAnimation();
}

void BubbleResultsScreenController::LightUpButtons()
{
    ForEachLayout(&Elements::LightUpButtons);
}

// Leaving.

void BubbleResultsScreenController::OnReplayButtonPressed()
{
    if (BubbleUIManager::gameInstance()->IsResultsScreenInputBlocked())
        return;
    // Here the popup is dismissed before the listener runs, whereas Next calls its listener first.
    // Keep this in mind when a listener opens another popup.
    Dismiss();
    delOnReplayButtonPressed();
    BubbleMusicManager::gameInstance()->ResumeMusic();
    LogPopupClicked(POPUP_NAME, "Replay");
}

void BubbleResultsScreenController::OnNextButtonPressed()
{
    if (BubbleUIManager::gameInstance()->IsResultsScreenInputBlocked())
        return;
    delOnNextButtonPressed();
    LogPopupClicked(POPUP_NAME, "Next");
    Dismiss();
}

// Back means Next on this popup. It returns true even while input is blocked and nothing happens.
bool BubbleResultsScreenController::HandleBackButtonPressed()
{
    OnNextButtonPressed();
    return true;
}

// Used by both buttons. The coin animation runs in the inventory header, outside this popup, so it
// has to be cancelled separately.
void BubbleResultsScreenController::Dismiss()
{
    BubbleAudioHooks::instance().PlayResultsScreenDismissSound(IsChallengeLevel());
    BubbleLevelPopup::Dismiss();
    BubbleInventoryHeaderController::instance()->CancelCurrentCollectCoinsAnimation();
}

void BubbleResultsScreenController::ViewWillBeDismissed()
{
    BubbleLevelPopup::ViewWillBeDismissed();
    BubbleUIManager::gameInstance()->DismissInventoryHeaderForPopup();
}

} // namespace vorpex

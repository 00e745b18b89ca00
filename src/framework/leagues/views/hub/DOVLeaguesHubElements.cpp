/*
 * Runs the hub's contents for one layout. Init wires the buttons and makes the footer, so it comes
 * before any refresh; Refresh then fills the tier, the table and the footer. Without a fitting
 * template the footer stays null, which each use of it here tests for. The end-of-game steps share
 * these members and the button helpers.
 */
#include "framework/leagues/views/hub/DOVLeaguesHubElements.h"

#include "framework/leagues/DOVLeaguesManager.h"
#include "framework/leagues/views/DOVLeaguesUIManager.h"
#include "framework/leagues/views/hub/DOVLeaguesHubLeaderboardListView.h"
#include "framework/leagues/views/hub/DOVLeaguesHubNextGameView.h"
#include "framework/leagues/views/hub/DOVLeaguesHubPlayerTierView.h"
#include "platform/scene/Template.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVLeaguesHubElements);

void DOVLeaguesHubElements::Init()
{
    DOVLeaguesUIManager& screens = *DOVLeaguesManager::instance->uiManager;
    // The footer closes the hub through the same handler as the close button, so both forget the
    // movement.
    const Listener<> close = Bind<&DOVLeaguesHubElements::HandleCloseButtonClicked>(*this);
    buttonClose->onClick.Set(close);
    buttonHelp->onClick.Set(Bind<&DOVLeaguesUIManager::ShowLeaguesInfoPopup>(screens));

    if (const auto footer = screens.GetLeaguesHubNextGameFooter(layoutType()))
        nextGame = footer->Instantiate<DOVLeaguesHubNextGameView>(nextGameFooterContainer.Get());
    if (nextGame)
        nextGame->dismissRootViewAction = close;
    else
        KESLogger::LogError("No matching next-game footer template was found for the leagues hub.");
}

void DOVLeaguesHubElements::Refresh(HubRefresh refresh)
{
    playerTier->Populate();
    leaderboard->Populate();
    // Follows Populate, so that it works on rows already filled for this refresh.
    if (refresh.needsToPlayRankAnimation)
        leaderboard->PositionLeaderboardParticipantsBeforeAnimation();
    if (nextGame)
        nextGame->Populate();
    // Comes last, once the rows stand where this refresh wants them.
    if (refresh.shouldScrollToPlayer)
        ScrollToPlayer();
}

void DOVLeaguesHubElements::ScrollToPlayer()
{
    leaderboard->ScrollToPlayer();
}

DOVLeaguesHubLeaderboardListView& DOVLeaguesHubElements::Leaderboard() const
{
    return *leaderboard;
}

void DOVLeaguesHubElements::OnViewShown()
{
    if (nextGame)
        nextGame->OnViewShown();
}

void DOVLeaguesHubElements::OnViewDismissed()
{
    if (nextGame)
        nextGame->OnViewDismissed();
}

void DOVLeaguesHubElements::HandleCloseButtonClicked()
{
    // Forgotten before the trigger, because the controller answers that by dismissing the hub.
    DOVLeaguesManager::instance->ForgetMovement();
    onButtonCloseClicked.Trigger();
}

void DOVLeaguesHubElements::SetAllButtonsInteractable(bool isInteractable)
{
    buttonClose->SetInteractable(isInteractable);
    buttonHelp->SetInteractable(isInteractable);
    leaderboard->SetAllButtonsInteractable(isInteractable);
    if (nextGame)
        nextGame->SetAllButtonsInteractable(isInteractable);
}

void DOVLeaguesHubElements::GiveButtonsBack()
{
    // The animation hides this button as well as disabling it, so both have to be undone.
    buttonClose->Object().SetActive(true);
    SetAllButtonsInteractable(true);
}

void DOVLeaguesHubElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, buttonClose, buttonHelp, playerTier, nextGameFooterContainer, leaderboard);
    VORPEX_FIELDS(fields, nextGameAnimationComponent, nextGameInAnimation, nextGameOutHoldAnimation);
}

} // namespace vorpex

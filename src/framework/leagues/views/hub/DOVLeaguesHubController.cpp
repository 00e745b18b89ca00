/*
 * Passes the hub's events on to its layouts. Init prepares each layout and hides the hub; the
 * nickname, shown and dismissed events also go to every layout, so the one displayed after a
 * switch is up to date. A layout change while the hub is on ends the running animation and fills
 * the hub again with its outcome.
 */
#include "framework/leagues/views/hub/DOVLeaguesHubController.h"

#include "framework/leagues/DOVLeaguesManager.h"
#include "framework/leagues/views/DOVLeaguesPointsTallyBadge.h"
#include "framework/leagues/views/DOVLeaguesUIManager.h"
#include "framework/leagues/views/hub/DOVLeaguesHubLeaderboardListView.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVLeaguesHubController);

void DOVLeaguesHubController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    KESPopup::Init(currentLayout, supportedLayouts);
    ForEachLayout([this](Elements& layout) {
        layout.Init();
        layout.onButtonCloseClicked += Bind<&DOVLeaguesHubController::HandleCloseButtonClicked>(*this);
    });
    Object().SetActive(false);
}

void DOVLeaguesHubController::HandleLayoutChanged(const KESLayout& layout)
{
    KESPopup::HandleLayoutChanged(layout);
    if (!Object().IsSwitchedOn())
        return;
    // All of them, since the animation runs in the layout that has just gone.
    ForEachLayout(&Elements::CancelAllLeaderboardHubAnimations);
    // The default flags neither scroll nor set the rows back to before the climb, so the outcome
    // shows at once.
    RefreshHub({});
}

void DOVLeaguesHubController::UpdatePlayersNicknameInHubs(const std::string& nickname)
{
    ForEachLayout(
        [&](Elements& layout) { layout.Leaderboard().GetLeaderboardPlayer().SetNickname(nickname); });
}

void DOVLeaguesHubController::ViewWillBeShown()
{
    ForEachLayout([this](Elements& layout) {
        // The displayed layout isn't forced, but it is scrolled like the others.
        if (&layout != currentlyDisplayedElement())
            layout.ForceElementsToPresented();
        layout.ScrollToPlayer();
    });
}

void DOVLeaguesHubController::ViewWasShown()
{
    ForEachLayout(&Elements::OnViewShown);
}

void DOVLeaguesHubController::ViewWillBeDismissed()
{
    // The badge may still be flying towards a row of this hub.
    if (const auto& badge = DOVLeaguesManager::instance->uiManager->TallyBadge())
        badge->CancelTransitionAnimation();
}

void DOVLeaguesHubController::ViewWasDismissed()
{
    ForEachLayout(&Elements::OnViewDismissed);
}

void DOVLeaguesHubController::Describe(FieldVisitor& fields)
{
    KESPopup::Describe(fields);
    fields("onlyDimTablet", _onlyDimTablet);
    fields("clickingDimmerDismissesView", _clickingDimmerDismissesView);
}

} // namespace vorpex

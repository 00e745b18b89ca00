/*
 * Copies the current tier's badge, name and formatted progress from the leagues manager into its
 * widgets. Nothing here listens for changes, so Populate has to run again whenever the manager's
 * values move, and the manager must exist by then.
 */
#include "framework/leagues/views/hub/DOVLeaguesHubPlayerTierView.h"

#include "framework/leagues/DOVLeaguesManager.h"
#include "framework/leagues/views/DOVLeaguesBadge.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVLeaguesHubPlayerTierView);

void DOVLeaguesHubPlayerTierView::Populate()
{
    const DOVLeaguesManager& leagues = *DOVLeaguesManager::instance;
    leaguesBadge->SetUpLeagueBadgeIcon(leagues);
    leagueTierLabel->SetText(leagues.GetCurrentLeagueTierName());
    leagueTierProgressLabel->SetText(leagues.GetProgressForNextTierFormattedText());
}

void DOVLeaguesHubPlayerTierView::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, leagueTierLabel, leaguesBadge, leagueTierProgressLabel);
}

} // namespace vorpex

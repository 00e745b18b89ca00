/*
 * Fills each layout of a popup with the outcome of a finished league game, then hands over to the
 * leagues hub. Headline, avatars, scores and points come from the caller's outcome, while badge
 * and progress are read from the leagues manager at that moment, so the game has to be settled
 * before the screen is shown. The next button and the back button share one way out, which passes
 * the points to the hub's tally before it calls the caller's listener.
 */
#include "samples/features/SampleLeagueResults.h"

#include "core/localization/GroupedNumber.h"
#include "framework/leagues/DOVLeaguesManager.h"
#include "framework/leagues/data/DOVLeaguesAudioHooks.h"
#include "framework/leagues/views/DOVLeaguesPointsTallyBadge.h"
#include "framework/leagues/views/DOVLeaguesUIManager.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(SampleLeagueResultsElements);
VORPEX_COMPONENT(SampleLeagueResults);

void SampleLeagueResultsElements::Show(const SampleLeagueOutcome& outcome)
{
    const DOVLeaguesManager& leagues = *DOVLeaguesManager::instance;
    header->Populate(Bind<&SampleLeagueResultsElements::TurnPage>(*this));
    header->SetHeaderLabel(outcome.headline);
    // Stops at the shorter list: four avatar views and three avatars fill indices 0 to 2 and leave
    // the fourth view as it was. The outcome needs a score for each avatar, as that index is not
    // checked, and a layout with too few score labels throws at at().
    for (std::size_t i = 0; i < std::min(avatars.size(), outcome.avatars.size()); ++i) {
        avatars[i]->SetAvatarSprite(outcome.avatars[i]);
        scores.at(i)->SetText(GroupedNumber(outcome.scores[i]));
    }
    pointsBadge->SetSprite(leagues.GetCurrentLeagueTier().GetPointsBadgeSprite());
    points->SetText(SignedPointsText(outcome.points));
    progressFill->fillAmount = leagues.GetPercentageProgressForNextTier();
    progressNumber->SetText(GroupedNumber(leagues.GetPlayerCurrentPoints()));
    goal->SetText(leagues.GetProgressForNextTierFormattedText());
}

void SampleLeagueResultsElements::TurnPage(bool toLeft)
{
    // Left is the progress page and right the scores page, so exactly one of the two is active
    // after a turn.
    header->SetArrowButtonInteraction(toLeft);
    progressPage->SetActive(toLeft);
    scoresPage->SetActive(!toLeft);
}

void SampleLeagueResultsElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, header, scoresPage, progressPage, avatars, scores, progressFill,
                           progressNumber, goal, pointsBadge, points, next);
}

void SampleLeagueResults::Show(const SampleLeagueOutcome& outcome, Listener<> argOnLeft)
{
    // Kept as a member because Leave needs the points later, when the caller's outcome may be
    // gone.
    points = outcome.points;
    onLeft = std::move(argOnLeft);
    ForEachLayout([&](Elements& layout) {
        layout.Show(outcome);
        layout.next->onClick += Bind<&SampleLeagueResults::Leave>(*this);
    });
    KESUIManager::instance->ShowView(*this);
    DOVLeaguesManager::instance->PlayAudio(LeaguesAudioType::ResultsScreenPointsSound);
}

bool SampleLeagueResults::HandleBackButtonPressed()
{
    Leave();
    return true;
}

void SampleLeagueResults::Leave()
{
    // A refused dismissal ends here, so that the points are not handed over and onLeft is not
    // called for it.
    if (!Dismiss())
        return;
    DOVLeaguesManager& leagues = *DOVLeaguesManager::instance;
    DOVLeaguesPointsTallyBadge& tally = *leagues.uiManager->TallyBadge();
    tally.SetPointsTallyBadgePoints(points);
    tally.InitiateBadgeTransitionWithOriginImage(DisplayedLayout().pointsBadge.Get());
    // The hub first: features show their prompts when a deal begins with no view in front of it.
    leagues.OnEndGameFlowFinishedForLeaguesDeal();
    onLeft();
}

} // namespace vorpex

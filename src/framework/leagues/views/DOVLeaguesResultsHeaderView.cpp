/*
 * Puts one of two headers at the top of a results screen, the league one or the default one.
 * Populate makes the choice, and the switch on the league content then serves as the record of it:
 * the label method reads it to know which label to write. Populate must therefore come before the
 * label is set. It also hands over the listener that the arrow buttons report to.
 */
#include "framework/leagues/views/DOVLeaguesResultsHeaderView.h"

#include "core/ui/widgets/Buttons.h"
#include "framework/leagues/DOVLeaguesManager.h"
#include "framework/leagues/views/DOVLeaguesBadge.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVLeaguesResultsHeaderContentView);
VORPEX_COMPONENT(DOVLeaguesResultsHeaderView);

void DOVLeaguesResultsHeaderContentView::Populate()
{
    const DOVLeaguesManager& leagues = *DOVLeaguesManager::instance;
    // Switches the parts on each time, whatever state they were left in.
    for (SceneObject* part :
         {&leaguesBadge->Object(), &leaguesHeaderLabel->Object(), &leaguesSubHeaderLabel->Object()})
        part->SetActive(true);
    leaguesBadge->SetUpLeagueBadgeIcon(leagues);
    leaguesHeaderLabel->SetText(LocStringExtentions::Get(leagues.GetLastSeenLeagueTier().tierTitle));
}

void DOVLeaguesResultsHeaderContentView::SetHeaderLabel(const std::string& text)
{
    leaguesSubHeaderLabel->SetText(text);
}

void DOVLeaguesResultsHeaderContentView::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    fields("layoutType", _layoutType);
    VORPEX_REQUIRED_FIELDS(fields, leaguesHeaderLabel, leaguesSubHeaderLabel, leaguesBadge);
}

void DOVLeaguesResultsHeaderView::OnCreated()
{
    // The arrows work as a pair: with one of them unset, the other gets no listener either.
    if (!HasArrowButtons())
        return;
    // The lambdas read onArrowDownAction at the click, not here, so the buttons can be wired
    // before Populate supplies it.
    leftArrowButton->onClick += {*this, [this] { ControllerSwitchPage(true); }};
    rightArrowButton->onClick += {*this, [this] { ControllerSwitchPage(false); }};
}

void DOVLeaguesResultsHeaderView::Populate(Listener<bool> argOnArrowDownAction)
{
    onArrowDownAction = std::move(argOnArrowDownAction);
    // The order matters: the manager's instance is asked about the deal only when leagues are
    // enabled.
    const bool isLeagueGame =
        DOVLeaguesManager::IsLeaguesEnabled() && DOVLeaguesManager::instance->IsCurrentDealLeaguesGame();
    // The opposite flags keep the two headers from showing together.
    defaultHeaderContent->SetActive(!isLeagueGame);
    leaguesHeaderContent->Object().SetActive(isLeagueGame);
    if (isLeagueGame)
        leaguesHeaderContent->Populate();
    SetArrowButtonInteraction(false); // the screen opens on the page that the right arrow leads to
}

void DOVLeaguesResultsHeaderView::SetHeaderLabel(const std::string& text)
{
    // After a league game the text goes below the tier's name; otherwise it goes into the default
    // header.
    if (leaguesHeaderContent->Object().IsSwitchedOn())
        leaguesHeaderContent->SetHeaderLabel(text);
    else
        headerLabel->SetText(text);
}

// A click doesn't come here by itself. It only reports to the listener, so whoever turns the page
// must also call this to swap the arrows.
void DOVLeaguesResultsHeaderView::SetArrowButtonInteraction(bool isLeftButtonPressed)
{
    if (!HasArrowButtons())
        return;
    // False, as Populate passes it, leaves the left arrow on and the right one off.
    leftArrowButton->Object().SetActive(!isLeftButtonPressed);
    rightArrowButton->Object().SetActive(isLeftButtonPressed);
}

void DOVLeaguesResultsHeaderView::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, defaultHeaderContent, headerLabel, leaguesHeaderContent);
    // Kept apart from the required fields, since a screen may do without arrows.
    VORPEX_FIELDS(fields, leftArrowButton, rightArrowButton);
}

} // namespace vorpex

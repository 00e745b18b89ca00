/*
 * Puts the sample on a fixed day and drives its daily challenge calendar for the tests. Prepare
 * also marks the calendar as viewed, so that the help doesn't open by itself. The constructor runs
 * it once the base stage is built, since it works on the manager's instance. The static helpers
 * also serve callers that hold a plain SampleStage.
 */
#pragma once

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/daily/views/calendar/DOVDailyChallengeController.h"
#include "framework/daily/views/calendar/DOVDailyChallengeDayIcon.h"
#include "framework/daily/views/victory/DOVDailyChallengeVictoryAnimation.h"
#include "samples/SampleStage.h"

namespace vorpex
{

/// The sample at noon on Friday, 15 March 2024, for a player who knows the calendar.
class DailyStage : public SampleStage
{
public:
    explicit DailyStage(std::string argName, const Screen::Facts& screen = PHONE)
        : SampleStage(std::move(argName), screen)
    {
        Prepare();
    }
    static void Prepare()
    {
        Clock::Set(DateTime(2024, 3, 15, 12).ToUniversalTime());
        daily().hasViewedDailyChallengeMenu = true;
    }

    static DOVDailyChallengeManager& daily() { return *DOVDailyChallengeManager::instance; }
    static void Crown(DateTime firstDay, int days)
    {
        // Both ends count: 9 days from March 4 end on March 12.
        daily().RestoreCrownsBetweenDates(daily().archives(), firstDay, firstDay.AddDays(days - 1));
    }
    /// By the play menu.
    static void OpenCalendar(SampleStage& game)
    {
        game.TapOn("Center");
        game.UntilViewsRest();
        game.TapOnText(LocStringExtentions::Get(LocKey::DOV_DAILY_CHALLENGE));
        game.UntilViewsRest();
    }
    DOVDailyChallengeController& OpenCalendar()
    {
        OpenCalendar(*this);
        return *ui().GetShowingUI<DOVDailyChallengeController>();
    }
    void TapAndRest(std::string_view argName)
    {
        TapOn(argName);
        UntilViewsRest();
    }
    /// Of the calendar that shows below this object.
    static DOVDailyChallengeDayIcon& Day(const SceneObject& root, int day)
    {
        // Relies on the icons coming in day order; at() throws for a day beyond the last icon.
        return *root.GetComponentsInChildren<DOVDailyChallengeDayIcon>().at(day - 1);
    }
};

} // namespace vorpex

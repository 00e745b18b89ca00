// A start with a wrong clock, as after an empty battery, costs nothing of the running event.
#include "samples/weekly/WeeklyEventsStage.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(WeekWithAWrongClock, KeepsItsWonDeals)
{
    WeeklyEventsStage stage("wrong clock");
    stage.BeginDeal();
    stage.UntilObjectiveRests();
    stage.TapOn("Win");
    stage.UntilMapIsUp();
    ASSERT_EQ(stage.weekly().dealsCompleted, 1);
    for (const int year : {2023, 2022, 2010}) {
        SCOPED_TRACE(year);
        const DateTime end = stage.weekly().nextEventRefreshTime;
        stage.Restart([year] { Clock::Set(DateTime(year, 1, 1, 10).ToUniversalTime()); });
        stage.Pass(1);
        stage.Restart([] { Clock::Set(DateTime(2024, 5, 7, 10).ToUniversalTime()); });
        stage.Pass(1);
        EXPECT_EQ(stage.weekly().dealsCompleted, 1);
        EXPECT_EQ(stage.weekly().nextEventRefreshTime, end);
    }
}

TEST(WeekWithAWrongClock, EndsWhenThePlayerWasTold)
{
    WeeklyEventsStage stage("wrong clock twice");
    const auto endOn = [&stage](DateTime day) {
        stage.Restart([day] { Clock::Set(day.ToUniversalTime()); });
        stage.Pass(1);
        return stage.weekly().EndOfCurrentEvent();
    };
    endOn({2031, 1, 1, 10}); // the event begins here
    const DateTime end = endOn({2024, 5, 7, 10});
    for (const int day : {12, 11, 13}) // at first a day ahead
        EXPECT_EQ(endOn({2024, 5, day, 10}), end) << day;
}

} // namespace
} // namespace vorpex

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

} // namespace
} // namespace vorpex

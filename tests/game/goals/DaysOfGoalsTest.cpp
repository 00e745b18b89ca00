// The short form of bench/NinetyDays.cpp.
#include "game/goals/DaysOfGoals.h"

namespace vorpex
{

TEST(DaysOfGoals, EveryGoalIsReachedAndAwardedOnce)
{
    using enum DaysOfGoals::Morning;
    DaysOfGoals days(DateTime(2024, 3, 29), 1); // summer time begins on the 31st
    for (const DaysOfGoals::Morning morning : {StayAway, StillOn, SkipGoals, ClockBack})
        ASSERT_NO_FATAL_FAILURE(days.Live(morning));
}

} // namespace vorpex

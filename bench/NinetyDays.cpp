// A new player reaches every daily goal for ninety days: with restarts, days left out, the change to summer
// time, skips, and a clock that is set back.
//     NinetyDays [SEED]
#include "game/goals/DaysOfGoals.h"
#include "support/ExpectedErrors.h"

#include <cstdio>

namespace vorpex
{
namespace
{

int seed = 1;

DaysOfGoals::Morning MorningOf(int day)
{
    using enum DaysOfGoals::Morning;
    constexpr DaysOfGoals::Morning USUAL[] = {Start, StillOn,   Start,   Resume, StayAway,
                                              Start, SkipGoals, StillOn, Start};
    if (day >= 60 && day < 66)
        return StayAway;
    return day == 40 || day == 75 ? ClockBack : USUAL[day % std::size(USUAL)];
}

TEST(NinetyDays, EveryGoalIsReachedAndAwardedOnce)
{
    DaysOfGoals days(DateTime(2024, 3, 3), seed);
    for (int day = 1; day < 90; ++day)
        ASSERT_NO_FATAL_FAILURE(days.Live(MorningOf(day)));
    std::printf("%d days played, %.1f levels a day, at most %d\n", days.daysPlayed,
                double(days.levelsPlayed) / days.daysPlayed, days.mostLevelsInADay);
}

} // namespace
} // namespace vorpex

int main(int numArguments, char** arguments)
{
    testing::InitGoogleTest(&numArguments, arguments);
    vorpex::FailTestsOnUnexpectedErrors();
    if (numArguments > 1)
        vorpex::seed = std::atoi(arguments[1]);
    return RUN_ALL_TESTS();
}

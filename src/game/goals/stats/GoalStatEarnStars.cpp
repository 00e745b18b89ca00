/*
 * Counts the stars by which a won level beats its earlier best, and saves the star total taken at
 * the draw.
 */
#include "game/goals/stats/GoalStatEarnStars.h"

#include "game/session/BubbleGameLogic.h"
#include "game/session/GoalTriggers.h"

namespace vorpex
{

VORPEX_DATA_ASSET(GoalStatEarnStars);

constexpr std::string_view STARTING_STAR_COUNT_KEY = "startingStarCount";

void GoalStatEarnStars::DrawRequirements()
{
    startingStarCount = BubbleGameLogic::instance->LevelSagaData().GetTotalStarCountForAllLevels();
}

int GoalStatEarnStars::AmountFor(const DOVGoalTrigger& trigger)
{
    const auto* win = TriggerAs<BubbleGameWonTrigger>(&trigger);
    // Three stars over a best of 1 add 2; a win below the best adds 0, not a negative amount.
    return win ? std::max(win->playedResults.starsEarned - win->levelPlayData.bestPlayResults.starsEarned, 0)
               : 0;
}

void GoalStatEarnStars::ListSaved(Saved& save)
{
    BubbleGoalStat::ListSaved(save);
    save(STARTING_STAR_COUNT_KEY, startingStarCount);
}

} // namespace vorpex

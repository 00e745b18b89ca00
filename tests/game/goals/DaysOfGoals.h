#pragma once

#include "game/goals/GoalPlayer.h"
#include "support/CentralEuropeanTime.h"
#include "support/Restored.h"

namespace vorpex
{

/// A new player's days with the daily goals, on a test clock. On each day that the player comes, all three
/// goals are played for until they are reached. Whatever goes wrong fails the running test.
class DaysOfGoals : ChangeableDevice
{
public:
    /// How the day begins.
    enum class Morning {
        Start,     // the program is started
        StillOn,   // it has run through the night
        Resume,    // it comes back from the background
        StayAway,  // the player doesn't come
        ClockBack, // it follows an evening on which the clock was set back by three days
        SkipGoals, // it is started, and the player skips each goal
    };
    static constexpr int MAX_LEVELS_A_DAY = 60;

    int daysPlayed = 0;
    int levelsPlayed = 0;
    int mostLevelsInADay = 0;

    DaysOfGoals(DateTime firstDay, int seed) : today(firstDay)
    {
        Random::Shared().Seed(seed);
        EngineHost::Current().random.Seed(seed);
        SetClock(today);
        game.emplace();
        while (!DOVGoalsManager::IsGoalsEnabled())
            GoalPlayer(*game).PlayLevel(1);
        ReachAllGoals();
    }

    void Live(Morning morning)
    {
        const std::string yesterday = game->goals().GetActiveGoalAtIndex(0)->name();
        if (morning == Morning::ClockBack) {
            today = today.AddDays(-3);
            SetClock(today);
            Restart();
            EXPECT_EQ(game->goals().GetActiveGoalAtIndex(0)->name(), yesterday);
        }
        today = today.AddDays(1);
        SCOPED_TRACE(Format("{0:yyyy-MM-dd}", today));
        if (morning == Morning::StayAway)
            return;
        SetClock(today);
        if (morning == Morning::StillOn)
            game->Step(101);
        else if (morning == Morning::Resume)
            game->goals().OnAppResume();
        else
            Restart();
        EXPECT_EQ(game->goals().nextGoalRefreshTime(), today.AddDays(1));
        EXPECT_EQ(game->goals().GetOldGoalAtIndex(0)->name(), yesterday);
        EXPECT_EQ(GoalPlayer(*game).OpenGoals().size(), 3u);
        for (int slot = 0; slot < 3 && morning == Morning::SkipGoals; ++slot)
            game->goals().SkipGoalAtIndex(slot);
        ReachAllGoals();
    }

private:
    static void SetClock(DateTime day) { Clock::Set((day + TimeSpan::FromSeconds(600)).ToUniversalTime()); }

    void Restart()
    {
        const auto save = game->Save();
        game.emplace(save.get());
    }

    /// As the goals screen would show them.
    std::string Goals()
    {
        std::string text;
        for (int slot = 0; slot < 3; ++slot) {
            const DOVGoal& goal = *game->goals().GetActiveGoalAtIndex(slot);
            text +=
                Format("{0}: {1}/{2}, {3}\n", goal.GetGoalDisplayDescription(), goal.GetProgressCurValue(),
                       goal.GetProgressMaxValue(), goal.WasAwarded() ? "awarded" : "open");
        }
        return text;
    }

    void ReachAllGoals()
    {
        // A restart in the middle of the day's first level.
        GoalPlayer(*game).PlayLevel(4);
        const std::string before = Goals();
        Restart();
        EXPECT_EQ(Goals(), before);

        int levels = 0;
        do
            GoalPlayer(*game).PlayLevel();
        while (++levels < MAX_LEVELS_A_DAY && !GoalPlayer(*game).OpenGoals().empty());
        ASSERT_LT(levels, MAX_LEVELS_A_DAY)
            << "at level " << game->session().HighestUnlockedLevelIndex() + 1 << "\n"
            << Goals();

        ++daysPlayed;
        levelsPlayed += levels;
        mostLevelsInADay = std::max(mostLevelsInADay, levels);
        EXPECT_EQ(game->goals().numTotalGoalsWon(), 3 * daysPlayed);
        EXPECT_EQ(game->goals().numTimesBonusEarned, daysPlayed);
    }

    CentralEuropeanTime zone;
    DateTime today;
    std::optional<SessionFixture> game;
};

} // namespace vorpex

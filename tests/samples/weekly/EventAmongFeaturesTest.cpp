// How the event's prompts and map take turns with the other features.
#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/leagues/DOVLeaguesManager.h"
#include "framework/leagues/views/hub/DOVLeaguesHubController.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "framework/weekly/views/prompts/DOVWeeklyEventsPromptController.h"
#include "samples/features/SampleLeagueResults.h"
#include "samples/weekly/WeeklyEventsStage.h"

namespace vorpex
{
namespace
{

/// The new event is due to be announced when the player next returns.
struct EventAmongFeatures : testing::Test {
    WeeklyEventsStage stage{"event among features"};

    EventAmongFeatures()
    {
        // Without this the event would still be waiting for its delayed start. The stage is a
        // member declared above, so its manager already exists here.
        stage.weekly().ForceDelayedStartHasPassed();
        Settings::Shared().Set("sample.announcesEvents", true);
    }
    static bool IsAnnouncing() { return SampleStage::ui().IsShowingUI<DOVWeeklyEventsPromptController>(); }
};

TEST_F(EventAmongFeatures, ItsPromptWaitsForTheEndOfAWin)
{
    stage.TapOn("Win");
    SampleAppManager::Get().GoToNextDay();
    // Stops at whichever comes first, the new deal or the prompt. Both must hold at that moment: a
    // prompt that cut into the win's ending would stop the wait with no deal in progress.
    stage.SkipUntil([&] { return stage.deal().IsInProgress() || IsAnnouncing(); });
    EXPECT_TRUE(stage.deal().IsInProgress());
    EXPECT_TRUE(IsAnnouncing());
}

TEST_F(EventAmongFeatures, ItsPromptWaitsForTheLeaguesResultsAndHub)
{
    DOVLeaguesManager::instance->DealNextLeaguesGame();
    stage.TapOn("Win");
    SampleAppManager::Get().GoToNextDay();
    // The wait also ends if the prompt comes too early, and the assertion below then tells the two
    // cases apart.
    stage.SkipUntil([&] { return stage.ui().IsShowingUI<SampleLeagueResults>() || IsAnnouncing(); });
    ASSERT_FALSE(IsAnnouncing());
    stage.Key("Escape");
    stage.Pass(1);
    EXPECT_TRUE(stage.ui().IsShowingUI<DOVLeaguesHubController>());
    EXPECT_FALSE(IsAnnouncing());
    // With the hub gone nothing holds the prompt back, so it has one second to appear.
    stage.ui().DismissAllViewsImmediately();
    stage.Until(&IsAnnouncing, 1);
}

TEST_F(EventAmongFeatures, TheWeekEndsAfterTheDailyReminderAndLeavesItsChallengeAlone)
{
    DOVDailyChallengeManager& daily = *DOVDailyChallengeManager::instance;
    stage.BeginDeal();
    stage.UntilObjectiveRests();
    // Half past midnight on Saturday, the last day of the week. The next day is therefore Sunday
    // the 12th, when both the daily reminder and the end of the event are due.
    Clock::Set(DateTime(2024, 5, 11, 0, 30).ToUniversalTime());
    daily.EnableNotifications({}, "", false);
    SampleAppManager::Get().GoToNextDay();
    stage.UntilShown<DOVMessageBoxController>();
    EXPECT_FALSE(IsAnnouncing());
    stage.TapOn("Button2");
    stage.Until(&IsAnnouncing, 1);
    EXPECT_TRUE(stage.ShowsText("Bird week: the end"));
    EXPECT_TRUE(daily.IsDailyChallengeInProgress({2024, 5, 12}));
}

TEST_F(EventAmongFeatures, AWinWhileTheMapLeavesKeepsTheHudLocked)
{
    stage.TapOn("Event");
    stage.UntilViewsRest();
    stage.ui().DismissSagaMap();
    // The deal is won while the map is still on its way out. The later tap on the event's button
    // must then do nothing, as the HUD is locked for the win.
    stage.deal().Win();
    stage.UntilViewsRest();
    stage.TapOn("Event");
    EXPECT_FALSE(stage.IsMapUp());
}

} // namespace
} // namespace vorpex

/*
 * Follows a weekly event from its announcement to its badges, on the sample's interface.
 * EventJourney plays a whole week on phone and tablet, and the single tests after it take up time
 * limits, the objective's intro and displays, the button, the badge screen, restore links and the
 * event data. They start from WeeklyEventsStage, which sets the clock to Monday 6 May 2024 at
 * 10:00, so the dates, countdowns and event names expected here are counted from that moment. The
 * openers at the top describe the event's popups for a walk through them.
 */
#include "core/localization/LocKeys.h"
#include "core/time/KESUtilCalendar.h"
#include "core/util/KESUtilData.h"
#include "framework/goals/stats/DOVGoalStatInt.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "framework/ui/toolbar/DOVToolbarController.h"
#include "framework/weekly/data/DOVObjectiveGoal.h"
#include "framework/weekly/data/DOVWeeklyEventResources.h"
#include "framework/weekly/data/DOVWeeklyEventsData.h"
#include "framework/weekly/views/badges/DOVEventBadgeTile.h"
#include "framework/weekly/views/badges/DOVWeeklyEventsBadgesScreenController.h"
#include "framework/weekly/views/header/DOVObjectiveHeaderDisplayBaseSO.h"
#include "framework/weekly/views/prompts/DOVWeeklyEventsNewEventPromptController.h"
#include "framework/weekly/views/prompts/DOVWeeklyEventsPromptController.h"
#include "platform/ui/controls/Button.h"
#include "samples/weekly/WeeklyEventsStage.h"
#include "support/ExpectedErrors.h"
#include "support/LoggedEvents.h"
#include "support/PopupWalk.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::ElementsAre;
using testing::IsSupersetOf;
using Prompt = DOVWeeklyEventsPromptController;
using BadgesScreen = DOVWeeklyEventsBadgesScreenController;
using EventStage = WeeklyEventsStage;

// Files a past week with the given badges. The week ends one second before the next one starts, so
// neighbouring weeks do not overlap. Two badges are stored with 3 * 2 = 6 and false, three with 9
// and true. Without a definitionId the event is the one that belongs to the date; a given id of 0
// or more replaces it, even one that the data lacks.
void ArchiveWeek(DateTime start, int badges, bool wasViewed, int definitionId = -1)
{
    EventStage::weekly().archives.SetDataForWeek(
        start, start.AddDays(7) - TimeSpan::FromSeconds(1),
        definitionId >= 0 ? definitionId : DOVWeeklyEventsManager::GetWeekIndexForDate(start),
        DOVWeeklyEventBadgeStatus(badges), wasViewed, 3 * badges, badges == 3, DOVWeeklyEventType::HOLIDAY);
}

// The three prompts share one listed path and differ in their name and in how they are shown. The
// function is captured by value because open runs long after this call has returned.
WalkedPopup PromptPopup(const char* name, std::function<void(SampleUIManager&)> show)
{
    return {.name = name,
            .listedAs = "weeklyEventNewEventPromptPath",
            .open = [show](WatchableScene&) { show(SampleStage::ui()); },
            .backKey = WalkedPopup::BackKey::IsIgnored};
}
// This array is built before a test has started a stage, so the manager and the interface may be
// touched only inside the open functions, which run later.
const PopupOpener weeklyOpeners[] = {
    PopupOpener(PromptPopup("NewEvent", &SampleUIManager::ShowWeeklyEventsNewEventPrompt)),
    PopupOpener(PromptPopup("EventEndingSoon", &SampleUIManager::ShowWeeklyEventsEndingSoonPopup)),
    PopupOpener(PromptPopup("EventLevelBlocked",
                            [](SampleUIManager& ui) { ui.ShowWeeklyEventSagaMapBlockerPopup(4); })),
    PopupOpener({.name = "EventBadges",
                 .listedAs = "weeklyEventsBadgeScreenPath",
                 .open =
                     [](WatchableScene&) {
                         const DateTime sunday = KESUtil::FindNextDayAfterDate(
                             {EventStage::weekly().currentEventStartDate().Year(), 1, 1},
                             DateTime::Weekday::Sunday);
                         // The weeks lie 28 days apart. In 2024 they run from 7 January to 15
                         // September, so all ten fall in one year. The badges go 1, 2, 3 and round
                         // again, and the last two weeks are still new.
                         for (int week = 0; week < 10; ++week)
                             ArchiveWeek(sunday.AddDays(28 * week), 1 + week % 3, week < 8);
                         SampleStage::ui().ShowWeeklyEventsBadgeScreen();
                     }}),
};

/// "Name" for each tile in its order, "Name!" for a new one.
std::vector<std::string> TilesOf(const BadgesScreen& screen)
{
    std::vector<std::string> tiles;
    for (const DOVEventBadgeTile* tile : screen.Object().GetComponentsInChildren<DOVEventBadgeTile>())
        tiles.push_back(ShownText(tile->Object(), "Name") + (FindShown(tile->Object(), "Mark") ? "!" : ""));
    return tiles;
}

class EventJourney : public testing::TestWithParam<bool>
{
protected:
    // Declared before the stage, so it is there when the sample starts and outlives it.
    LoggedEvents log;
    EventStage stage{GetParam() ? "event on a tablet" : "event on a phone",
                     GetParam() ? SampleStage::TABLET : SampleStage::PHONE};

    void Look(const char* step)
    {
        stage.Do(step, [] {}, 0);
    }
    void PlayLevel(int level)
    {
        stage.TapOnText(Format("Play level {0}", level));
        stage.UntilObjectiveRests();
    }
    void Win()
    {
        stage.TapOn("Win");
        stage.UntilMapRests();
    }
    // Waits on both sides: before the tap, since a view that is still moving may miss it, and
    // after it, so that the caller finds the interface at rest.
    void Answer(const char* button)
    {
        stage.UntilViewsRest();
        stage.TapOnText(button);
        stage.UntilViewsRest();
    }
    void NextDay()
    {
        stage.TapOn("NextDay");
        stage.Pass(0.2f);
    }
};

TEST_P(EventJourney, FromItsAnnouncementToThePastBadges)
{
    Settings::Shared().Set("sample.announcesEvents", true);
    Look("the button");
    stage.TapOn("Event");
    stage.UntilShown<Prompt>();
    // The stage starts on 6 May and the event opens on the 8th, which is why two days have to pass
    // before its first prompt.
    EXPECT_TRUE(stage.ShowsText("Bird week opens on 5/8/24. See you there!"));
    Look("coming soon");
    Answer("See you soon");
    NextDay();
    NextDay();
    stage.UntilShown<Prompt>();
    Answer("Play now");
    ASSERT_TRUE(stage.IsMapUp());
    // The log names buttons by fixed words and not by their captions: "See you soon" is logged as
    // Awesome. Take is called after each stretch of the journey, so every check covers the events
    // of its own part.
    EXPECT_THAT(log.Take(), IsSupersetOf({"ObjectiveEventButtonInGameClick",
                                          "PopupClicked: ObjectiveEventComingSoonPrompt, Awesome",
                                          "PopupShown: ObjectiveEventFirstPrompt",
                                          "PopupClicked: ObjectiveEventFirstPrompt, PlayNow"}));

    // Level 1 is simply won.
    stage.TapOnText("Play level 1");
    stage.Do("the objective comes", [] {}, 1);
    stage.UntilObjectiveRests();
    stage.Do("the objective is met", [&] { stage.TapOn("Win"); }, 1.7f);
    stage.UntilMapRests();

    // Level 2 allows three moves. One too many is taken back; then it is failed twice, and eased.
    PlayLevel(2);
    // The fourth move is the one too many and brings up the message. Undo takes it back, so the
    // header has to read 3/3 again.
    for (int move = 0; move < 4; ++move)
        stage.TapOn("Score");
    stage.UntilShown<DOVMessageBoxController>();
    Look("out of reach");
    Answer("Undo");
    EXPECT_TRUE(stage.ShowsText("3/3"));
    Look("three moves");
    // The first failure replays the same deal and the second asks for a new one. The easing is
    // then seen in the number of the deal, which lies above 900.
    for (const char* button : {"Try again", "New game"}) {
        stage.TapOn("Lose");
        stage.UntilShown<DOVMessageBoxController>();
        Look("failed");
        Answer(button);
        stage.UntilObjectiveRests();
    }
    EXPECT_GT(stage.weekly().GetCurrentDealNumber(), 900);
    Win();
    EXPECT_THAT(log.Take(),
                IsSupersetOf({"PopupClicked: EventObjectiveTryAgain_NoMoreMove, GoBack",
                              "PopupClicked: EventObjectiveFailed, Retry",
                              "PopupClicked: EventObjectiveFailed, NewDeal", "ObjectiveEventProgress"}));

    // Level 3 has the first badge, and the blocker stands behind it until tomorrow.
    PlayLevel(3);
    // Win() is not used here because it would wait until the map rests. The badge has to be looked
    // at half a second after the map comes up, while it is still being awarded.
    stage.TapOn("Win");
    stage.UntilMapIsUp();
    stage.Do("the first badge", [] {}, 0.5f);
    stage.UntilMapRests();
    EXPECT_EQ(stage.weekly().GetCurrentBadgeStatus(), DOVWeeklyEventBadgeStatus::FirstBadge);
    stage.UntilShown<Prompt>();
    Answer("Close");
    Look("blocked");
    // The blocker has to outlast a restart: the map offers Unlock until the next day makes level 4
    // playable.
    stage.Restart();
    stage.TapOn("Event");
    stage.UntilViewsRest();
    EXPECT_TRUE(stage.ShowsText("Unlock"));
    stage.Key("Escape");
    stage.UntilViewsRest();
    NextDay();
    stage.TapOn("Event");
    stage.Until([&] { return stage.ShowsText("Play level 4"); });
    stage.UntilViewsRest();
    PlayLevel(4);

    // The week ends in the middle of that deal.
    NextDay();
    NextDay();
    // This is Saturday 11 May, the last day of the week: two days passed before the start, one at
    // the blocker and two since. One more day ends the event.
    EXPECT_TRUE(stage.ShowsText("Last days!"));
    Answer("Not now");
    NextDay();
    EXPECT_TRUE(stage.ShowsText("Bird week: the end"));
    stage.UntilViewsRest();
    Look("ended");
    // The unfinished deal no longer belongs to an event, so its header must have changed from the
    // objective back to the usual figures.
    EXPECT_EQ(stage.header().CurrentHeaderContentMode(), HeaderContentMode::Stats);
    Answer("Play now");
    EXPECT_TRUE(stage.ShowsText("Play level 1"));
    stage.TapOn("Badges");
    EXPECT_THAT(TilesOf(stage.UntilShown<BadgesScreen>()), ElementsAre("Bird week!"));
    Look("the badges");
}
INSTANTIATE_TEST_SUITE_P(On, EventJourney, testing::Bool(),
                         [](const auto& test) { return test.param ? "Tablet" : "Phone"; });

TEST(SampleWeeklyEvents, AVideoOpensTheBlockerAndTheLastDealEndsAmongTheBadges)
{
    EventStage stage("event to its end");
    LoggedEvents log;
    // Completes a level through the manager alone, without table or map. The objective is assigned
    // first, since OnDealComplete settles the deal that it belongs to.
    const auto winWithoutMap = [&] {
        stage.weekly().AssignNextDealObjective();
        stage.weekly().OnDealComplete();
    };
    winWithoutMap();
    winWithoutMap();
    // The third level is won at the table, so that the map comes up and runs into the blocker
    // behind the first badge.
    stage.BeginDeal();
    stage.deal().Win();
    stage.UntilMapRests();
    stage.UntilShown<Prompt>();
    stage.TapOnText("Watch a video");
    stage.Until([&] { return stage.weekly().IsWeeklyEventsDealInProgress(); });
    EXPECT_THAT(log.Take(), testing::Contains(testing::HasSubstr(
                                "object_event_more_deals_prompt, free_object_event_deals_3")));
    stage.UntilObjectiveRests();

    // Stops as soon as the last level is unlocked and leaves it unplayed. That one is won at the
    // table, because its ending has to lead through the map to the badges.
    while (stage.weekly().highestUnlockedLevel() < stage.weekly().dealsInCurrentEvent)
        winWithoutMap();
    stage.BeginDeal();
    stage.deal().Win();
    stage.UntilMapRests();
    EXPECT_THAT(TilesOf(stage.UntilShown<BadgesScreen>()), ElementsAre("Bird week!"));
    stage.TapOn("CloseButton");
    stage.UntilViewsRest();
    stage.TapOnText("All done!");
    stage.UntilViewsRest();
    EXPECT_FALSE(stage.ui().IsViewDisplayed());
    // With every level done there is nothing left to play this week, and the button leaves the
    // table.
    EXPECT_FALSE(FindShown(stage.Interface(), "Event"));
}

TEST(SampleWeeklyEvents, ADealIsLostWhenItsTimeIsUp)
{
    EventStage stage("event against the clock");
    // Replaces the objective before the deal begins, so that the header starts from it. The
    // countdown must still show its full 0:02 when the intro is over: the flight of the objective
    // does not use up the player's time.
    stage.weekly().currentDealObjective = DOVDealObjective(1, 3, 2);
    stage.weekly().currentDealObjective->RetrieveBackingGoal(true);
    stage.BeginDeal();
    stage.UntilObjectiveRests();
    EXPECT_TRUE(stage.ShowsText("0:02"));
    stage.UntilShown<DOVMessageBoxController>();
    EXPECT_EQ(stage.deal().gamesLost, 1);
    stage.Key("Escape");
    stage.UntilNextDeal();
    EXPECT_EQ(stage.header().CurrentHeaderContentMode(), HeaderContentMode::Stats);
}

TEST(SampleWeeklyEvents, HoweverTheIntroEndsItLeavesTheObjectiveInTheHeaderAndTheTableFree)
{
    EventStage stage("objective's intro", SampleStage::TABLET);
    // Each way of ending the intro is tried on a fresh deal, with the count of moves back at 0.
    const std::pair<const char*, std::function<void()>> interruptions[] = {
        {"hurried",
         [&] {
             stage.TapOn("Score");
             stage.Pass(1);
         }},
        {"cancelled", [&] { stage.header().CleanUpObjectiveCompleteAnimation(); }},
        {"turned", [&] { Screen::Resize(Screen::Height(), Screen::Width()); }},
    };
    for (const auto& [how, interrupt] : interruptions) {
        SCOPED_TRACE(how);
        stage.BeginDeal();
        stage.BeginDeal(); // the second intro dims although the first is cancelled
        stage.Pass(0.4f);
        interrupt();
        stage.Pass(0.4f);
        EXPECT_FALSE(stage.header().IsObjectiveHeaderAnimationPlaying());
        EXPECT_EQ(ShownPart(stage.header().Object(), "Container").GetRectTransform()->AnchoredPosition(),
                  Vector2());
        stage.TapOn("Score");
        // One move shows that the table takes touches again. It also shows that the tap in
        // "hurried" merely sped up the intro, for a tap that had reached the table would make it
        // 2.
        EXPECT_EQ(stage.deal().moves(), 1);
    }
}

TEST(SampleWeeklyEvents, EachDisplayShowsItsPartsOfAnAchievedObjective)
{
    struct PictureStat : DOVGoalStatInt {
        bool HasImage() const override { return true; }
        std::shared_ptr<Texture> GetImage() const override
        {
            return AssetLibrary::Shared().Load<Texture>("badges/heart");
        }
    };
    const auto stat = std::make_shared<PictureStat>();
    stat->useStatProgress = true;
    // The target is 5 and the pending value 7. The plain count shows the overshoot as 7/5, while
    // the display with picture and count stops at 5/5.
    stat->ImportStatValueFromDealObjective(5);
    stat->SetPendingValue(7);
    DOVObjectiveGoal goal;
    goal.displayFormatString = LocString(LocKey::SAMPLE_GOAL_WIN_X);
    goal.stats = {stat};
    goal.SetCurrentGoalState(DOVGoal::GoalState::Achieved);

    EventStage stage("objective's displays");
    DOVHeaderController& header = stage.header();
    header.SetHeaderContentMode(HeaderContentMode::Objective);
    const std::pair<std::string, const char*> displays[] = {{"Description", ""},
                                                            {"Stat", "7/5"},
                                                            {"Time", "0:00"},
                                                            {"Image", "picture "},
                                                            {"ImageTime", "picture 0:00"},
                                                            {"ImageStat", "picture 5/5"}};
    for (const auto& [name, parts] : displays) {
        SCOPED_TRACE(name);
        goal.objectiveHeaderDisplaySO =
            AssetLibrary::Shared().Load<DOVObjectiveHeaderDisplayBaseSO>("ui/weekly/" + name);
        header.ConfigureObjectiveDisplay(goal, true);
        header.UpdateObjectiveProgressDisplay(goal);
        const SceneObject& shown = ShownPart(header.Object(), "Displays");
        EXPECT_EQ(ShownText(shown, "Text"), "Games to win: 5");
        // Joins what is visible into one string, so a part that is there but should not be fails
        // the test just like a missing one. A display with neither picture nor progress gives an
        // empty string.
        EXPECT_EQ((FindShown(shown, "Picture") ? "picture " : "") +
                      (FindShown(shown, "Progress") ? ShownText(shown, "Progress") : ""),
                  parts);
    }
    stage.Do("picture and count", [] {}, 0);

    // The base class brings no display of its own. This has to be reported as an error, and the
    // text of the display before it must not stay behind.
    ExpectError("not found for");
    goal.objectiveHeaderDisplaySO = std::make_shared<DOVObjectiveHeaderDisplayBaseSO>();
    header.ConfigureObjectiveDisplay(goal, true);
    EXPECT_FALSE(stage.ShowsText("Games to win: 5"));
}

TEST(SampleWeeklyEvents, TheEndOfTheWeekClosesTheMap)
{
    EventStage stage("map over the week's end");
    stage.BeginDeal();
    stage.deal().Win();
    stage.UntilMapIsUp(); // input is off, since the next level is still to be unlocked
    Clock::Advance(TimeSpan::FromDays(7));
    stage.UntilShown<Prompt>();
    EXPECT_FALSE(stage.IsMapUp());
    stage.TapOnText("Play now");
    stage.UntilViewsRest();
    EXPECT_TRUE(stage.ShowsText("Mother's Day") && stage.ShowsText("Play level 1"));
}

TEST(SampleWeeklyEvents, AfterMonthsAwayTheEventThatWasPlayedIsSaidToHaveEnded)
{
    EventStage stage("event left long ago");
    stage.BeginDeal();
    Settings::Shared().Set("sample.announcesEvents", true);
    // 245 days lead from 6 May 2024 to 6 January 2025. The prompt must still speak of the event
    // that was played, and its badge must carry the year of that event and not the current one.
    stage.Restart([] { Clock::Advance(TimeSpan::FromDays(35 * 7)); });
    stage.UntilShown<Prompt>();
    EXPECT_TRUE(stage.ShowsText("Bird week: the end"));
    EXPECT_TRUE(stage.ShowsText("2024")) << "on its badge";
}

TEST(SampleWeeklyEvents, TheButtonFollowsHandAndToolbar)
{
    EventStage stage("event button");
    const auto place = [&] { return stage.MiddleOf(ShownPart(stage.Interface(), "Event")); };
    const Vector2 first = place();
    EXPECT_LT(first.x, Screen::Width() / 2);
    EXPECT_GT(stage.ui().GetToolbarTop(), stage.ui().Toolbar()->GetTopPosition());
    SampleAppManager::Get().SetRightHandedMode(false);
    // For the left hand the button is mirrored about the middle of the screen: one at x = 100 on a
    // screen 1000 wide would go to 900.
    EXPECT_NEAR(place().x, Screen::Width() - first.x, 1);
    stage.ui().ToggleToolbar();
    stage.Pass(0.3f);
    // The button moves with the toolbar, by more than 50 down the y axis, and the second toggle
    // brings it back to within 1. Each toggle is given 0.3 seconds for the movement.
    EXPECT_LT(place().y, first.y - 50);
    stage.ui().ToggleToolbar();
    stage.Pass(0.3f);
    EXPECT_NEAR(place().y, first.y, 1);

    stage.Do("in the play menu", [&] { stage.ui().ShowPlayMenu(); });
    EXPECT_EQ(
        stage.ui().GetShowingUI<Component>()->Object().GetComponentsInChildren<DOVEventBadgeWidget>().size(),
        1u);
    stage.ui().SetHUDVisible(false);
    EXPECT_FALSE(FindShown(stage.Interface(), "Event"));
}

TEST(SampleWeeklyEvents, BadgesStandByYearNewestFirstAndAreNewOnce)
{
    EventStage stage("badges");
    // The weeks are filed out of order, yet 2024 must read April, February, January. The week
    // without a badge and the one with an unknown event get no tile, and the week already viewed
    // gets no mark.
    ArchiveWeek({2024, 1, 14}, 1, false);
    ArchiveWeek({2024, 4, 7}, 2, false);
    ArchiveWeek({2024, 2, 11}, 3, true);
    ArchiveWeek({2024, 2, 18}, 0, false);
    ArchiveWeek({2024, 2, 25}, 1, false, 99); // an event that the data lacks
    ArchiveWeek({2022, 10, 23}, 3, false);
    stage.ui().ShowWeeklyEventsBadgeScreen();
    const BadgesScreen& screen = stage.UntilShown<BadgesScreen>();
    EXPECT_THAT(TilesOf(screen), ElementsAre("Easter!", "Valentine's Day", "Skiing!"));
    // Later has nowhere to go from the newest year, so a single Earlier leads to 2023. The next
    // one reaches 2022 and the last one has to stay there.
    stage.TapOn("Later");
    stage.Do("an empty year", [&] { stage.TapOn("Earlier"); });
    EXPECT_TRUE(stage.ShowsText("2023") && stage.ShowsText("There are no badges from this year."));
    stage.TapOn("Earlier");
    stage.TapOn("Earlier");
    EXPECT_THAT(TilesOf(screen), ElementsAre("Halloween!"));
    stage.Key("Escape");
    stage.UntilViewsRest();
    stage.ui().ShowWeeklyEventsBadgeScreen();
    // Opening the screen once has marked its badges as seen. The same screen object serves again
    // here, and it starts at the newest year, not at the year it was left on.
    EXPECT_THAT(TilesOf(screen), ElementsAre("Easter", "Valentine's Day", "Skiing"));
}

TEST(SampleWeeklyEvents, ALinkRestoresBadgesAlsoBeforeTheFirstUpdate)
{
    EventStage stage("restored badges");
    Settings::Shared().Set("restore.badgeSalt", "0123456789abcd");
    // The link carries the count and the MD5 of count and salt joined in that order. The salt must
    // equal the one in the settings, or the two sides compute different sums.
    const auto open = [](const std::string& count) {
        SampleAppManager::Get().LaunchUrl(
            Format("vorpex://launch?brst={0}&brsth={1}", count, KESUtil::CalcMD5(count + "0123456789abcd")));
    };
    open("2");
    EXPECT_EQ(stage.weekly().archives.GetNumBadgesEarned(), 2);

    stage.world.UnloadScene("Sample");
    stage.Frames();
    ASSERT_TRUE(stage.world.LoadScene("Sample"));
    // The link arrives before the reloaded scene has had a frame, so it has to be kept until the
    // manager can act on it. The total must be 3, not 2 + 3.
    open("3");
    stage.Frames(3);
    EXPECT_EQ(stage.weekly().archives.GetNumBadgesEarned(), 3);
}

TEST(SampleWeeklyEvents, AnOpenPromptFollowsTheClockAndANewEvent)
{
    EventStage stage("prompt over the week's end");
    stage.weekly().ForceDelayedStartHasPassed();
    stage.ui().ShowEndEventPopup();
    stage.UntilShown<Prompt>();
    EXPECT_FALSE(FindShown(stage.Interface(), "Countdown"));
    // Forces a refresh while the end prompt is open, which then has to show the event that is
    // running.
    stage.weekly().RefreshEventIfNeeded(true);
    EXPECT_TRUE(stage.ShowsText("Bird week"));
    stage.ui().DismissAllViewsImmediately();

    auto& prompt = *stage.ui().InstantiateMultiLayoutUI<DOVWeeklyEventsNewEventPromptController>(
        AssetLibrary::Shared().Load<Template>("ui/weekly/NewEventPrompt"));
    int plays = 0;
    // Set once for both showings. The count must be 1 and then 2, so showing the prompt again may
    // neither lose the handler nor call it twice.
    prompt.SetOnPlayButtonPressed([&plays] { ++plays; });
    for (const int showing : {1, 2}) {
        LoggedEvents log;
        stage.ui().ShowView(prompt);
        Clock::Advance(TimeSpan::FromSeconds(1));
        stage.UntilViewsRest();
        // From Monday 10:00 to midnight after Saturday are 5 days and 14 hours. One second later 5
        // d 13 h 59 min 59 s remain, and 58 s at the second showing. The clock moves by Advance
        // and not by the time the views take.
        EXPECT_TRUE(stage.ShowsText(Format("Time left 5 d 13 h 59 min {0} s", 60 - showing)));
        stage.TapOnText("Play now");
        stage.TapOn("Close");
        stage.UntilViewsRest();
        EXPECT_EQ(plays, showing);
        // The log is new for each showing and must match exactly: one event for the prompt and one
        // for each button. Play now alone does not close it, so Close can still be tapped.
        EXPECT_THAT(log.Take(), ElementsAre("PopupShown: ObjectiveEventFirstPrompt",
                                            "PopupClicked: ObjectiveEventFirstPrompt, PlayNow",
                                            "PopupClicked: ObjectiveEventFirstPrompt, TryLater"));
    }
}

TEST(SampleWeeklyEvents, EveryWeekHasItsPicturesAndAWholeBlockOfObjectives)
{
    EventStage stage("all events");
    const DOVWeeklyEventsData& data = *stage.weekly().weeklyEventsData;
    for (const DOVWeeklyEventDefinition& event : data.eventDefinitions) {
        SCOPED_TRACE(event.GetEventLocationName());
        EXPECT_TRUE(event.mapTheme && BadgeTextureOf(&event) && event.travelEventMigratedBadgeTexture() &&
                    event.eventResources->markerSprite());
        EXPECT_THAT(event.eventResources->GetDecorationRevealedTextures(),
                    testing::AllOf(testing::SizeIs(3), testing::Each(testing::NotNull())));
    }
    std::string lastWeek;
    // Goes through the weeks from January 2024 to the end of 2052 and compares each with the one
    // before. An event may return later, but not in the very next week.
    for (DateTime week(2024, 1, 3); week.Year() < 2053; week = week.AddDays(7)) {
        const std::string event = stage.weekly().GetEventDefinitionByDate(week)->GetEventLocationName();
        EXPECT_NE(event, lastWeek) << week.Year() << ": it would look like lost progress";
        lastWeek = event;
    }
    // A remainder would leave the last block of objectives shorter than a full week.
    EXPECT_EQ(data.GetAllDealObjectives(0)->size() % stage.weekly().GetMaximumNumberDealObjectivesPerWeek(),
              0u);
}

} // namespace
} // namespace vorpex

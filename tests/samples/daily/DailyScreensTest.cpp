// The calendar and the trophy room.
#include "core/localization/LocKeys.h"
#include "framework/daily/art/DOVDailyChallengeImagesConfig.h"
#include "framework/daily/art/DOVDailyChallengeThemeConfig.h"
#include "framework/daily/art/DOVTrophyMonthConfig.h"
#include "framework/daily/views/DOVDailyChallengeFTUEController.h"
#include "framework/daily/views/calendar/DOVDailyChallengeSolvedIcon.h"
#include "framework/daily/views/room/DOVTrophyRoomController.h"
#include "framework/daily/views/room/DOVTrophyRoomMonthButton.h"
#include "framework/daily/views/trophies/DOVTrophyMonthView.h"
#include "framework/daily/views/trophies/DOVTrophyViewProxy.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "platform/ui/Image.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/controls/Button.h"
#include "samples/daily/DailyStage.h"
#include "support/Languages.h"
#include "support/PopupWalk.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::ElementsAre;

// Leaves a calendar with days of different kinds: January full, 22 days of February, and in March
// the 4th to the 12th crowned, with the 1st, 2nd and 14th completed late. The 3rd, the 13th and
// today, the 15th, stay unsolved.
void OpenPlayedCalendar(WatchableScene& scene)
{
    DailyStage::Prepare();
    DailyStage::Crown({2024, 1, 1}, 31);
    DailyStage::Crown({2024, 2, 1}, 22);
    DailyStage::Crown({2024, 3, 4}, 9);
    for (const int day : {1, 2, 14})
        DailyStage::daily().archives().SetStatusForDay({2024, 3, day},
                                                       DOVDailyChallengeDayStatus::CompletedLate);
    // The cast to a reference throws std::bad_cast if the scene isn't a SampleStage.
    DailyStage::OpenCalendar(dynamic_cast<SampleStage&>(scene));
}
auto OpenFromCalendar(const char* button)
{
    // Keeps only the pointer, so the name must outlive the opener; the string literals passed
    // below do.
    return [button](WatchableScene& scene) {
        OpenPlayedCalendar(scene);
        dynamic_cast<SampleStage&>(scene).TapOn(button);
    };
}
const PopupOpener
    dailyCalendarOpener({.name = "SampleDailyCalendar", .open = OpenPlayedCalendar, .keepsMoving = true});
const PopupOpener trophyRoomOpener({.name = "SampleTrophyRoom",
                                    .open = OpenFromCalendar("TrophyRoom"),
                                    .keepsMoving = true});
const PopupOpener
    dailyHelpOpener({.name = "SampleDailyHelp", .open = OpenFromCalendar("Help"), .keepsMoving = true});

// Each test gets its own stage, so crowns and clock changes start from the same state. The static
// helpers read whichever view is on top, and the tablet test uses them without the fixture.
struct DailyScreens : testing::Test {
    DailyStage game{"daily screens"};

    static std::string Text(std::string_view name) { return ShownText(TopView(), name); }
    // Joins what the calendar says of the selected day. "When" is left out if it isn't shown, so
    // today gives "Today, Mar 15, Not solved yet, Play" and another day just "Mar 3, Solved, Play
    // again".
    static std::string Details()
    {
        return (FindShown(TopView(), "When") ? Text("When") + ", " : "") + Text("Date") + ", " +
               Text("State") + ", " + Text("Play");
    }
    // Works only for a part with a RawImage; a part drawn by an Image has no such component to
    // read.
    static std::string Picture(const SceneObject& root, std::string_view name)
    {
        return ShownPart(root, name).GetComponent<RawImage>()->texture->AssetName();
    }
    void TapDay(int day) { game.Tap(game.Day(TopView(), day).Object()); }
    bool IsTicked() { return ShownPart(TopView(), "Remind").GetComponent<Toggle>()->IsOn(); }
    /// From the top; the selected one has a star.
    static std::vector<std::string> Tiles()
    {
        std::vector<std::string> tiles;
        for (const auto* tile : TopView().GetComponentsInChildren<DOVTrophyRoomMonthButton>())
            tiles.push_back(ShownText(tile->Object(), "MonthName") + " " +
                            ShownText(tile->Object(), "Count") + (tile->selected() ? "*" : ""));
        return tiles;
    }
};

TEST_F(DailyScreens, OnlyTheFirstVisitOpensTheHelp)
{
    // The stage marks the calendar as viewed, so a first visit has to be asked for.
    game.daily().hasViewedDailyChallengeMenu = false;
    game.OpenCalendar();
    game.UntilShown<DOVDailyChallengeFTUEController>();
    game.TapOn("Next");
    game.Do("second page of the help", [] {}, 0.6f);
    EXPECT_EQ(Picture(TopView(), "Cup"), "cup_3");
    game.TapAndRest("CloseButton");
    game.TapAndRest("Back");
    game.Restart();
    game.OpenCalendar();
    // Only the calendar itself is displayed; a help that opened again would make it two.
    EXPECT_EQ(game.ui().DisplayedViews().size(), 1u);
}

TEST_F(DailyScreens, AHastyTapOnHelpAtTheFirstVisitOpensItOnce)
{
    game.daily().hasViewedDailyChallengeMenu = false;
    // The same way as OpenCalendar takes, but without its last wait, since by the end of that wait
    // the help could have opened by itself.
    game.TapAndRest("Center");
    game.TapOnText(LocStringExtentions::Get(LocKey::DOV_DAILY_CHALLENGE));
    game.Pass(0.2f);
    // Guards the case under test: if the visit were already noted, the click below would come
    // after the automatic opening instead of before it.
    ASSERT_FALSE(game.daily().hasViewedDailyChallengeMenu) << "it must still be coming in";
    ShownPart(TopView(), "Help")
        .GetComponent<Button>()
        ->Click(); // a scripted tap would miss the moving button
    game.UntilViewsRest();
    // The calendar and one help. A third view would mean that the click and the first visit had
    // each opened one.
    EXPECT_EQ(game.ui().DisplayedViews().size(), 2u);
}

TEST_F(DailyScreens, DaysStandUnderTheirWeekdaysAndCanBePickedUpToToday)
{
    game.Crown({2024, 3, 3}, 1);
    // A started but unsolved day offers "Play again" while its state stays "Not solved yet".
    game.daily().PlayDailyChallengeGame({2024, 3, 5});
    game.OpenCalendar();
    // Rounds the middle to steps of 8, so that a day and its weekday heading match even if their
    // centres differ slightly.
    const auto column = [&](const SceneObject& object) { return std::lround(game.MiddleOf(object).x / 8); };
    // March 1, 2024 is a Friday and March 31 a Sunday, so both the first, partly filled week and
    // the last one are checked.
    EXPECT_EQ(column(game.Day(TopView(), 1).Object()), column(ShownPart(TopView(), "Friday")));
    EXPECT_EQ(column(game.Day(TopView(), 31).Object()), column(ShownPart(TopView(), "Sunday")));
    EXPECT_TRUE(game.Day(TopView(), 15).IsCurrentDay());

    // The 16th comes first because it lies ahead: the tap must be ignored, and the details still
    // show today, the 15th.
    const std::pair<int, const char*> examples[] = {
        {16, "Today, Mar 15, Not solved yet, Play"},
        {3, "Mar 3, Solved, Play again"},
        {4, "Mar 4, Not solved yet, Play"},
        {5, "Mar 5, Not solved yet, Play again"},
    };
    for (const auto& [day, details] : examples) {
        TapDay(day);
        EXPECT_EQ(Details(), details);
    }
    // Today loses its selection once other days have been picked, though it stays the current day.
    EXPECT_FALSE(game.Day(TopView(), 15).IsOn());

    game.TapAndRest("Back");
    game.TapOn("NextDay");
    game.OpenCalendar();
    // A calendar opened the next day selects the new day instead of the 5th, which was picked
    // last.
    EXPECT_EQ(Details(), "Today, Mar 16, Not solved yet, Play");
    EXPECT_FALSE(game.Day(TopView(), 15).IsCurrentDay());
}

TEST_F(DailyScreens, ACalendarThatStaysOpenFollowsTheDay)
{
    // A picked day survives midnight if it wasn't today and can still be played, as March 5 does.
    // The selection moves to the new day if the old today was picked, if the picked month has
    // closed, or if the picked day now lies ahead, as March 14 does once the clock says March 9.
    const struct {
        const char* why;
        DateTime opened, picked, later, expected;
        const char* details;
    } examples[] = {
        {"midnight", {2024, 3, 15}, {2024, 3, 15}, {2024, 3, 16}, {2024, 3, 16}, "Today, Mar 16"},
        {"another day was picked", {2024, 3, 15}, {2024, 3, 5}, {2024, 3, 16}, {2024, 3, 5}, "Mar 5"},
        {"a new month", {2024, 3, 31}, {2024, 3, 31}, {2024, 4, 1}, {2024, 4, 1}, "Today, Apr 1"},
        {"February has closed", {2024, 3, 31}, {2024, 2, 7}, {2024, 4, 1}, {2024, 4, 1}, "Today, Apr 1"},
        {"the clock is set back", {2024, 3, 15}, {2024, 3, 14}, {2024, 3, 9}, {2024, 3, 9}, "Today, Mar 9"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        // 86,390 seconds after midnight is 23:59:50, ten seconds before the day ends.
        Clock::Set((example.opened + TimeSpan::FromSeconds(86'390)).ToUniversalTime());
        DOVDailyChallengeController& calendar = game.OpenCalendar();
        // The only picked month that differs is the one just before, so a single step back is
        // enough.
        if (example.picked.Month() != example.opened.Month())
            game.TapOn("Previous");
        TapDay(example.picked.Day());
        ASSERT_EQ(calendar.selectedDay(), example.picked);

        // Ten seconds past midnight of the later day. In the first example just 20 seconds go by
        // while the calendar stays open.
        Clock::Set((example.later + TimeSpan::FromSeconds(10)).ToUniversalTime());
        // Gives the open calendar some frames to notice the new date; nothing else tells it.
        game.Pass(0.1f);
        EXPECT_EQ(Details(), std::string(example.details) + ", Not solved yet, Play");
        EXPECT_TRUE(game.Day(TopView(), example.later.Day()).IsCurrentDay());
        EXPECT_TRUE(game.Day(TopView(), example.later.Day()).IsInteractable());
        game.TapAndRest("Play");
        // Checks the day that really starts, as the details could be refreshed while the
        // controller still held the old selection.
        EXPECT_TRUE(game.daily().IsDailyChallengeInProgress(example.expected));
        game.deal().Deal();
    }
}

TEST_F(DailyScreens, DaysAheadAreTintedAndPlayableWhereTheGameAllowsThem)
{
    game.daily().doesSupportFutureDays = true;
    // Two days after the 15th make the 17th the last that can be picked. The tap on the 18th is
    // therefore ignored and the details stay at the 17th.
    game.daily().numFutureDays = 2;
    game.OpenCalendar();
    TapDay(17);
    TapDay(18);
    EXPECT_EQ(Details(), "Coming up, Mar 17, Not solved yet, Play");
    const auto tint = [&](int day) { return game.Day(TopView(), day).targetGraphic->color; };
    EXPECT_NE(tint(16), tint(14));
    game.TapOn("Previous");
    // February lies wholly in the past, so an icon that kept the tint of a day ahead would differ
    // from that of the 1st.
    for (int day = 2; day < 29; ++day)
        EXPECT_EQ(tint(day), tint(1)) << "the icons of days ahead are used again";
}

TEST_F(DailyScreens, ArrowsAndSwipesTurnToTheMonthsThatCanBeViewed)
{
    // Covers February 20 to 29. Ten crowns reach bronze but not silver, and leave the 19th as the
    // latest unsolved day, which is what the calendar selects after the turn.
    game.Crown({2024, 2, 20}, 10);
    std::vector<int> turns;
    // Records the turns that really happen. The refused tap on "Next" and the two failed drags
    // must add nothing, hence just 2 and 3 at the end.
    game.OpenCalendar().onMonthSelected += [&](DateTime month) { turns.push_back(month.Month()); };
    game.TapAndRest("Next");
    EXPECT_TRUE(game.ShowsText("The next month isn't open yet. Come back soon!"));
    game.TapAndRest("Button1");

    const Vector2 start = game.MiddleOf(game.Day(TopView(), 18).Object());
    game.Drag(start, start + Vector2(300, 0), 30); // too slow
    // Quick enough, but it goes 180 up or down against 150 sideways, so it doesn't count as a
    // swipe to the side.
    game.Drag(start, start + Vector2(150, 180), 3);
    EXPECT_EQ(Text("MonthName"), "March");
    // The same way as the slow drag, in 4 steps instead of 30. A swipe to the right turns back a
    // month.
    game.Drag(start, start + Vector2(300, 0), 4);
    game.Do("February", [] {});
    EXPECT_EQ(Text("MonthName"), "February");
    EXPECT_EQ(Text("Count"), "10/29");
    EXPECT_EQ(Text("Date"), "Feb 19");
    EXPECT_EQ(Picture(TopView(), "Landscape"), "landscape_2");
    EXPECT_EQ(TopView().GetComponentsInChildren<DOVDailyChallengeDayIcon>().size(), 29u);
    EXPECT_TRUE(FindShown(ShownPart(TopView(), "Bronze"), "Glory"));
    EXPECT_FALSE(FindShown(ShownPart(TopView(), "Silver"), "Glory"));
    game.TapOn("Next");
    EXPECT_THAT(turns, ElementsAre(2, 3));
}

TEST_F(DailyScreens, AMonthHasACapitalLetterInHeadingsButInADateOnlyWhereItsLanguageWritesOne)
{
    // Russian also changes the word itself: the heading has the nominative "Март", the date the
    // genitive "15 марта".
    const struct {
        const char* language;
        const char* heading;
        const char* date;
    } examples[] = {{"EN", "March", "Mar 15"}, {"DE", "März", "15. März"}, {"RU", "Март", "15 марта"}};
    for (const auto& example : examples) {
        // Needs a name: an unnamed object would be destroyed at the end of this statement, before
        // the calendar opens.
        const ChosenLanguage language(example.language);
        game.Restart();
        game.OpenCalendar();
        EXPECT_EQ(Text("MonthName"), example.heading);
        EXPECT_EQ(Text("Date"), example.date);
        game.TapAndRest("Back");
    }
}

TEST_F(DailyScreens, TheCheckBoxFollowsTheDevicesPermission)
{
    game.OpenCalendar();
    // While the device allows notifications, a tap switches the setting at once, without a
    // message.
    game.TapAndRest("Remind");
    EXPECT_TRUE(game.daily().notificationsEnabled);
    game.TapAndRest("Remind");
    EXPECT_FALSE(game.daily().notificationsEnabled);

    Settings::Shared().Set("services.notifications.areAllowed", false);
    // Without permission a tap asks first. The first answer leaves the box unticked, so the second
    // round starts from the same state; the second answer ticks it before the permission is known.
    for (const bool opensSettings : {false, true}) {
        game.TapOn("Remind");
        game.UntilShown<DOVMessageBoxController>();
        game.TapAndRest(opensSettings ? "Button2" : "Button1");
        EXPECT_EQ(IsTicked(), opensSettings);
        EXPECT_EQ(game.daily().notificationsEnabled, opensSettings);
    }
    // On the return to the game the permission is looked at again. It is still refused, so the
    // tick has to go.
    game.daily().OnAppResume();
    EXPECT_FALSE(IsTicked()) << "the player allowed nothing there";
}

TEST_F(DailyScreens, TheWarningOfAnExpiringMonthComesOverTheCalendar)
{
    game.Restart(); // never in the first run
    // Brings the date to March 25, shortly before February closes with the start of April.
    Clock::Advance(TimeSpan::FromDays(10));
    game.Crown({2024, 3, 1}, 5);
    game.OpenCalendar();
    game.UntilViewsRest();
    game.TapOnText("Play now");
    game.UntilViewsRest();
    EXPECT_FALSE(game.ui().IsViewDisplayed());
    // None of February is solved, so the warning leads to its last day, the 29th, and not to a day
    // of the current month.
    EXPECT_TRUE(game.daily().IsDailyChallengeInProgress({2024, 2, 29}));
}

TEST_F(DailyScreens, TheTrophyRoomPagesThroughThePlayersYears)
{
    // 35 days fill October and run on to November 4. With the 15 of February the total is 50.
    game.Crown({2023, 10, 1}, 31 + 4);
    game.Crown({2024, 2, 1}, 15);
    game.OpenCalendar();
    EXPECT_EQ(Text("Total"), ": 50");
    game.TapAndRest("Meter");
    const auto canTap = [&](const char* name) {
        return ShownPart(TopView(), name).GetComponent<Button>()->IsInteractable();
    };
    EXPECT_THAT(Tiles(), ElementsAre("March 0/31*", "February 15/29", "January 0/31"));
    // Bronze takes 10 crowns and silver 20: March with none lacks 10, and February with 15 lacks
    // 5.
    EXPECT_EQ(Text("Outlook"), "Crowns to go for bronze: 10");
    EXPECT_FALSE(canTap("Next"));
    game.Do("a month without a trophy", [] {}, 0);
    game.TapOnText("February");
    EXPECT_EQ(Text("Outlook"), "Crowns to go for silver: 5");
    EXPECT_EQ(Picture(ShownPart(TopView(), "Overview"), "Cup"), "cup_2");

    game.TapOn("Previous");
    // The list of 2023 ends at October, the first month with a crown, so there is no earlier year
    // to turn to either.
    EXPECT_THAT(Tiles(), ElementsAre("December 0/31", "November 4/30", "October 31/31*"));
    EXPECT_EQ(Text("Date"), "October 2023");
    // A full month has nothing left to earn, so the line is hidden.
    EXPECT_FALSE(FindShown(TopView(), "Outlook"));
    EXPECT_FALSE(canTap("Previous"));
    game.TapOnText("November");
    // November has closed with 4 crowns, fewer than bronze needs, so no count to go is given.
    EXPECT_EQ(Text("Outlook"), "No trophy this month");
    game.TapOn("Next");
    // Turning back to 2024 selects the current month, not February, which was chosen there before.
    EXPECT_EQ(Text("Date"), "March 2024");

    Clock::Set(DateTime(2024, 4, 1).ToUniversalTime()); // while the room is open
    game.Pass(0.1f);
    // The open room adds the new month at the top and selects it.
    EXPECT_THAT(Tiles(), ElementsAre("April 0/30*", "March 0/31", "February 15/29", "January 0/31"));
}

TEST_F(DailyScreens, EveryMonthHasItsTrophyInThreeMetalsAndItsLandscape)
{
    SceneObject& shelf = game.Make(R"({ "anchors": "stretch", "margins": 0, "Image": { "color": "#2C1650" },
        "GridLayoutGroup": { "cellSize": [450, 450], "childAlignment": "MiddleCenter" } })");
    shelf.SetParent(&game.Interface(), SceneObject::Pose::KeepLocal);
    // Twelve months in each of three metals. For example, 13 gives month 13 % 12 + 1 = 2 and metal
    // 13 / 12 + 1 = 2.
    for (int i = 0; i < 36; ++i) {
        const int month = i % 12 + 1;
        auto& proxy = game.AddBox("Place", {}, &shelf).AddComponent<DOVTrophyViewProxy>();
        // A first load in bronze, so that the second changes only the metal and the flag and can
        // be seen to reuse the view.
        proxy.LoadTrophy(month, DOVDailyChallengeTrophyType::Bronze, false);
        const Ref<DOVTrophyMonthView> first = proxy.Object().GetComponentInChildren<DOVTrophyMonthView>();
        proxy.LoadTrophy(month, static_cast<DOVDailyChallengeTrophyType>(i / 12 + 1), true);
        ASSERT_TRUE(first) << "the same month keeps its view";
        EXPECT_EQ(Picture(first->Object(), "LeftWreath"), Format("wreath_{0}", month));
        EXPECT_TRUE(game.daily().themes->LoadBackgroundForMonth(month));
    }
    game.Do("all trophies", [] {}, 0);
}

TEST_F(DailyScreens, AGameMayShowBundledStatusPicturesAndOneTrophyForAllMonths)
{
    game.Crown({2024, 2, 1}, 10);
    game.daily().uiImages = AssetLibrary::Shared().Load<DOVDailyChallengeImagesConfig>("DailyStatusImages");
    // Holds just the parts that the two components refer to. One text serves as the header, the
    // count and both placeholders.
    SceneObject& object =
        game.Make(R"({ "RawImage": {}, "DOVDailyChallengeSolvedIconRawImage": { "image": "." },
        "children": [{ "name": "Tile", "Image": {}, "Button": {}, "DOVTrophyRoomImageButton": {
            "button": ".", "bgImage": ".", "bgSelected": "popup/inset", "bgNotSelected": "popup/inset",
            "headerLabel": "Text", "countLabel": "Text", "trophyImage": "Cup",
            "noTrophySelected": "Text", "noTrophyNotSelected": "Text" },
            "children": [{ "template": "ui/BodyText" }, { "name": "Cup", "Image": {} }] }] })");

    using enum DOVDailyChallengeDayStatus;
    // The first entry is written out as a pair so that the type of the list can be deduced; the
    // braces of the others then convert to it.
    for (const auto& [status, picture] :
         {std::pair(Attempted, "cup_1"), {CompletedLate, "cup_2"}, {CompletedOnTime, "cup_3"}}) {
        object.GetComponent<DOVDailyChallengeSolvedIcon>()->SetStatus({{}, status});
        EXPECT_EQ(object.GetComponent<RawImage>()->texture->AssetName(), picture);
    }

    auto& tile = *object.FindChild("Tile")->GetComponent<DOVTrophyRoomMonthButton>();
    const SceneObject& cup = *object.FindChild("Tile/Cup");
    // The 10 crowns of February earn bronze, while March below has none and shows the placeholder
    // instead of the cup.
    tile.Init(2, {2024, 3, 15});
    EXPECT_TRUE(cup.IsSwitchedOn());
    EXPECT_EQ(cup.GetComponent<Image>()->GetMaterial(),
              game.daily().trophies->GetMaterialForTrophyType(DOVDailyChallengeTrophyType::Bronze));
    tile.Init(3, {2024, 3, 15});
    EXPECT_FALSE(cup.IsSwitchedOn());
    // Both fields name the same object, so switching off the unused placeholder last would hide
    // the needed one too.
    EXPECT_TRUE(object.FindChild("Tile/Text")->IsSwitchedOn()) << "one placeholder serves both states";
}

TEST(DailyScreensInHalfADesk, LetEachDayBeHitOnItsWholeFace)
{
    // At 373 dots per inch, 960 pixels are about 2.6 inches, which makes the day icons small to
    // the finger.
    DailyStage game("small days", {.width = 960, .height = 1058, .dotsPerInch = 373});
    game.OpenCalendar();
    for (const int day : {5, 13, 20})
        EXPECT_TRUE(TakesTouchesOnItsFace(game.Day(TopView(), day).Object())) << day;
}

TEST(DailyScreensOnATablet, KeepTheirStateWhenItIsTurned)
{
    DailyStage game("daily turned", SampleStage::TABLET);
    // Both sizes are read before Resize runs, so they swap cleanly and a second call turns the
    // tablet back.
    const auto turn = [&] {
        Screen::Resize(Screen::Height(), Screen::Width());
        game.Pass(0.5f);
    };
    const auto shownPart = [](const SceneObject& root) {
        return ShownPart(root, "Landscape").GetComponent<RawImage>()->shownPart;
    };
    DOVDailyChallengeController& calendar = game.OpenCalendar();
    EXPECT_FALSE(calendar.ShouldShowBannerAd());
    // The tablet starts sideways, where three quarters of the picture's height are shown. Upright,
    // it starts at x = (1 - 0.75) / 2 = 0.125, so the sides are cut equally.
    EXPECT_NEAR(shownPart(calendar.Object()).height, 0.75f, 0.01f);
    game.TapOn("Previous");
    game.Tap(game.Day(calendar.Object(), 7).Object());
    turn();
    EXPECT_EQ(ShownText(calendar.Object(), "Date"), "Feb 7");
    EXPECT_TRUE(game.Day(calendar.Object(), 7).IsOn());
    // The 29th is February's latest unsolved day, on which a calendar that had lost its state
    // could fall back.
    EXPECT_FALSE(game.Day(calendar.Object(), 29).IsOn());
    EXPECT_NEAR(shownPart(calendar.Object()).x, 0.125f, 0.01f);

    // A banner is wanted only upright; sideways the same question was answered with no.
    EXPECT_TRUE(calendar.ShouldShowBannerAd());
    const float top = game.MiddleOf(ShownPart(calendar.Object(), "Back")).y;
    calendar.ShowBannerAd(nullptr);
    EXPECT_LT(game.MiddleOf(ShownPart(calendar.Object(), "Back")).y, top - 20);
    calendar.HideBannerAd();
    // Compared exactly, as hiding the ad must restore the layout and not merely come near it.
    EXPECT_EQ(game.MiddleOf(ShownPart(calendar.Object(), "Back")).y, top);

    game.TapAndRest("TrophyRoom");
    game.TapOnText("February");
    turn();
    // With no crowns won, the room lists just the current month and the one before it.
    EXPECT_THAT(DailyScreens::Tiles(), ElementsAre("March 0/31", "February 0/29*"));
    EXPECT_EQ(DailyScreens::Text("Date"), "February 2024");
}

} // namespace
} // namespace vorpex

// What follows a won challenge.
#include "core/ui/badges/KESBadge.h"
#include "framework/daily/views/room/DOVTrophyRoomController.h"
#include "framework/daily/views/victory/DOVCrownVictoryAnimationSequence.h"
#include "framework/daily/views/victory/DOVTrophyVictoryAnimationSequence.h"
#include "platform/ui/Image.h"
#include "platform/ui/controls/Slider.h"
#include "samples/daily/DailyStage.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

// Looks for a crown that is shown; one that exists but is hidden doesn't count.
bool HasCrown(const DOVDailyChallengeDayIcon& day)
{
    return FindShown(day.Object(), "Crown");
}

using DailyJourney = testing::TestWithParam<bool>;

TEST_P(DailyJourney, LeadsFromAPickedDayToTheTrophyRoom)
{
    const bool isTablet = GetParam();
    DailyStage game(isTablet ? "daily tablet" : "daily phone",
                    isTablet ? SampleStage::TABLET : SampleStage::PHONE);
    // The 1st to the 9th. The win on the 12th is then the tenth crown, which earns bronze, so that
    // one journey passes through the crown, the meter and the trophy.
    game.Crown({2024, 3, 1}, 9);
    const SceneObject& calendar = game.OpenCalendar().Object();
    EXPECT_FALSE(calendar.GetComponentInChildren<KESBadge>());
    game.Tap(game.Day(calendar, 12).Object());
    game.TapAndRest("Play");
    game.Until([&] { return game.ShowsText("Challenge of 3/12/24"); });
    game.Do("dealt", [] {});
    game.TapOn("Win");

    auto& banner = *game.Interface().GetComponentInChildren<DOVDailyChallengeVictoryAnimation>();
    const SceneObject& shown = banner.Object();
    // The flying crown has arrived when its middle is less than one unit from the middle of the
    // place.
    const auto crownIsOn = [&](const SceneObject& place) {
        return (game.MiddleOf(banner.iconRoot->Object()) - game.MiddleOf(place)).Length() < 1;
    };
    game.Do("crown", [] {}, 0.8f);
    EXPECT_TRUE(game.ui().OnAndroidBackButtonPressed()) << "else the game leaves for the background";
    EXPECT_EQ(banner.CrownImage().GetSprite()->AssetName(), "crown");
    game.Until([&] { return FindShown(shown, "Grid"); });
    // The grid must come in as it was before the win, with 9 crowns, or the drop would have
    // nothing left to show.
    EXPECT_FALSE(HasCrown(game.Day(shown, 12)));
    EXPECT_EQ(ShownText(shown, "Count"), "9/31");
    game.Do("dropping", [] {}, 0.85f);
    game.Until([&] { return HasCrown(game.Day(shown, 12)); });
    EXPECT_TRUE(crownIsOn(game.Day(shown, 12).Object()));
    // Includes the world scale, since the layout size alone misses any scaling of the crown or its
    // parents.
    const auto height = [](const SceneObject& object) {
        return object.GetRectTransform()->Size().y * object.GetTransform().WorldScale().y;
    };
    // The crown must land at the size of the day's own, within 2 percent, so that the change from
    // one to the other can't be seen.
    EXPECT_NEAR(height(banner.CrownImage().Object()) /
                    height(ShownPart(game.Day(shown, 12).Object(), "Crown")),
                1, 0.02);
    game.Until([&] { return ShownText(shown, "Count") == "10/31"; });
    EXPECT_TRUE(crownIsOn(ShownPart(shown, "MeterCrown")));
    game.Do("along the bar", [] {}, 1.1f);
    game.Until([&] { return ShownPart(shown, "Bronze").GetComponent<ClipPlayer>()->IsPlaying(); });
    game.Do("mark reached", [] {}, 0.3f);
    game.Until([&] { return game.ShowsText("The bronze trophy is yours!"); });
    game.Do("trophy", [] {}, 1.1f);
    game.Until([&] { return !shown.IsActiveInScene(); });
    game.UntilNextDeal();

    game.Restart();
    const SceneObject& again = game.OpenCalendar().Object();
    // The new trophy puts a badge on the calendar. There was none before the win, and it goes once
    // the trophy room has been visited.
    EXPECT_TRUE(again.GetComponentInChildren<KESBadge>());
    game.TapAndRest("TrophyRoom");
    const SceneObject& overview = ShownPart(game.UntilShown<DOVTrophyRoomController>().Object(), "Overview");
    EXPECT_TRUE(FindShown(overview, "Cup"));
    EXPECT_EQ(ShownText(overview, "Solved"), "10 of 31 days solved");
    game.TapAndRest("Back");
    // The calendar stayed below the room, so the reference taken before is still good.
    EXPECT_FALSE(again.GetComponentInChildren<KESBadge>());
}
INSTANTIATE_TEST_SUITE_P(On, DailyJourney, testing::Bool(),
                         [](const auto& run) { return run.param ? "Tablet" : "Phone"; });

// Plays the sequences on a banner of its own, without a game being won. The stage is declared
// first because the banner is made from its interface.
struct DailyVictory : testing::Test {
    DailyStage game{"daily victory"};
    DOVDailyChallengeVictoryAnimation& banner =
        *game.ui().InstantiateMultiLayoutUI<DOVDailyChallengeVictoryAnimation>(
            AssetLibrary::Shared().Load<Template>("ui/daily/Victory"));
    // Counts finished sequences, so a test can tell "not yet", "once" and "cancelled" apart.
    int completions = 0;

    // The caller has to keep the result: dropping it would destroy the sequence right after its
    // start.
    template <class Sequence> std::unique_ptr<Sequence> Start(DateTime day)
    {
        auto sequence = std::make_unique<Sequence>(banner, day);
        sequence->StartSequence([this] { ++completions; });
        return sequence;
    }
    // Runs frames of 0.1 seconds. Rounding keeps the count right where the product falls just
    // short, so 2.3 gives 23 frames and not 22.
    void Step(float seconds) { game.Frames(static_cast<int>(std::lround(seconds * 10)), 0.1f); }
    // Hidden parts are included, as the banner may be switched off when the bar is read. The value
    // is a share of the month: 15 crowns of 31 days give 15 / 31.
    float Bar() const
    {
        return banner.Object().GetComponentInChildren<Slider>(SceneObject::Inactive::Include)->Value();
    }
};

TEST_F(DailyVictory, ACancelledCrownGoesNoFurtherAndLeavesTheBannerFitForTheNext)
{
    const DateTime day(2024, 3, 15);
    game.Crown({2024, 3, 1}, 15);
    // Each row cancels in a different step. The bar keeps the 14 crowns from before the win until
    // it has grown, and 15 from then on.
    const struct {
        const char* step;
        float seconds;
        int crownsOnBar;
    } examples[] = {
        {"appearing", 0.5f, 14}, {"calendar comes", 1.6f, 14}, {"dropping", 2.3f, 14},
        {"pulsing", 2.9f, 14},   {"to the meter", 4.0f, 14},   {"along the bar", 5.4f, 14},
        {"bar grows", 6.3f, 15}, {"pause", 7.4f, 15},          {"leaving", 8.5f, 15},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.step);
        const auto sequence = Start<DOVCrownVictoryAnimationSequence>(day);
        Step(example.seconds);
        ASSERT_TRUE(banner.Object().IsSwitchedOn());
        sequence->CancelSequence(true, false);
        EXPECT_FALSE(banner.Object().IsSwitchedOn());
        banner.Object().SetActive(true); // a step that went on would hide it again
        // Long enough for a leftover step to show itself by hiding the banner or bringing back the
        // grid.
        Step(4);
        EXPECT_TRUE(banner.Object().IsSwitchedOn());
        EXPECT_FALSE(FindShown(banner.Object(), "Grid"));
        EXPECT_FALSE(FindShown(banner.Object(), "Ghost"));
        EXPECT_FLOAT_EQ(Bar() * 31, example.crownsOnBar);
    }
    // A cancelled sequence must not report that it has finished.
    EXPECT_EQ(completions, 0);

    // After nine broken runs the banner must play a whole one, with its colour restored and the 31
    // day icons reused rather than added again. The 15th was won on the day itself and gets the
    // jewelled crown; the journey above won an earlier day and got the plain one.
    const auto whole = Start<DOVCrownVictoryAnimationSequence>(day);
    EXPECT_EQ(banner.CrownImage().GetSprite()->AssetName(), "crown_jewelled");
    EXPECT_EQ(banner.CrownImage().color, Color::White());
    Step(12);
    EXPECT_EQ(completions, 1);
    EXPECT_FALSE(banner.Object().IsSwitchedOn());
    EXPECT_EQ(banner.Object()
                  .GetComponentsInChildren<DOVDailyChallengeDayIcon>(SceneObject::Inactive::Include)
                  .size(),
              31u);
}

TEST_F(DailyVictory, OnlyTheCrownThatEarnsATrophyMakesItsMarkCelebrate)
{
    game.Crown({2024, 2, 1}, 18);
    std::string diary;
    // Silver takes 20 crowns, so the days run from one below the mark to one above it.
    for (const int day : {19, 20, 21}) {
        game.Crown({2024, 2, day}, 1);
        const auto sequence = Start<DOVCrownVictoryAnimationSequence>({2024, 2, day});
        // After the bar has grown and before the banner leaves, which is when a reached mark plays
        // its clip.
        Step(7.2f);
        for (const char* mark : {"Bronze", "Silver", "Gold"})
            if (ShownPart(banner.Object(), mark).GetComponent<ClipPlayer>()->IsPlaying())
                diary += Format("{0} at {1}", mark, day);
        Step(3);
    }
    EXPECT_EQ(diary, "Silver at 20");
}

TEST_F(DailyVictory, EachStepOfCrownAndTrophyHasItsSound)
{
    // The tenth crown reaches bronze, without which "markReached" would not be heard.
    game.Crown({2024, 3, 1}, 10);
    const auto crown = Start<DOVCrownVictoryAnimationSequence>({2024, 3, 10});
    EXPECT_THAT(
        game.SoundsUntil("daily/", [&] { return completions == 1; }),
        testing::ElementsAre("crownAppears", "crownDrops", "crownCounts", "crownSlides", "markReached"));
    const auto trophy = Start<DOVTrophyVictoryAnimationSequence>({2024, 3, 10});
    // The count goes on from the crown's sequence, so the trophy's end makes it 2.
    EXPECT_THAT(game.SoundsUntil("daily/", [&] { return completions == 2; }), testing::ElementsAre("trophy"));
}

TEST_F(DailyVictory, TheTrophyIsThatOfTheWonDaysMonth)
{
    // Fills January for gold and gives February 20 days for silver. March has no crown, yet its
    // sequence still names bronze.
    game.Crown({2024, 1, 1}, 31 + 20);
    const struct {
        int month;
        const char* words;
        float seconds;
    } examples[] = {{1, "The gold trophy is yours!", 4.6f},
                    {2, "The silver trophy is yours!", 3.2f},
                    {3, "The bronze trophy is yours!", 3.2f}};
    for (const auto& example : examples) {
        SCOPED_TRACE(example.words);
        completions = 0;
        const auto sequence = Start<DOVTrophyVictoryAnimationSequence>({2024, example.month, 5});
        EXPECT_EQ(ShownText(banner.Object(), "Subheader"), example.words);
        Step(2);
        if (example.month == 1)
            game.Do("gold", [] {}, 0);
        // Together with the 2 seconds above this stops 0.2 before the expected end; the next step
        // goes 0.3 past it. Gold plays longer: it is checked at 4.4 and 4.9 seconds, the others at
        // 3.0 and 3.5.
        Step(example.seconds - 2.2f);
        EXPECT_EQ(completions, 0);
        Step(0.5f);
        EXPECT_EQ(completions, 1);
    }
}

} // namespace
} // namespace vorpex

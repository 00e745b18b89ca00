/*
 * Plays the sample game to check how experience is earned, shown on the progression bar and turned
 * into levels and titles. A won deal changes the player's numbers at once and queues the award;
 * the bar then catches up with flying particles and a count, and a level-up popup may lead on to
 * the choice of a title's wording. The tests interrupt this path with taps, new deals, restarts
 * and screen turns, and check that no points are lost and that callbacks come once. Three popup
 * openers at the top bring the same views up directly.
 */
#include "core/ui/widgets/KESHorizontalFill.h"
#include "framework/audio/DOVAudioManager.h"
#include "framework/goals/DOVGoalsManager.h"
#include "framework/progression/DOVProgressionManager.h"
#include "framework/progression/views/bar/DOVProgressionController.h"
#include "framework/progression/views/bar/DOVProgressionParticles.h"
#include "framework/progression/views/bar/DOVTitleScrollList.h"
#include "framework/progression/views/levelup/DOVGenderPickerController.h"
#include "framework/progression/views/levelup/DOVLevelUpAnimationSequence.h"
#include "framework/progression/views/levelup/DOVLevelUpController.h"
#include "platform/ui/ScreenPoints.h"
#include "samples/SampleStage.h"
#include "samples/TimesSounding.h"
#include "support/PopupWalk.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

DOVProgressionManager& Player()
{
    return *DOVProgressionManager::instance;
}

// Adds just the points still missing instead of setting the level, so that what a level brings,
// such as titles marked as new, comes with it. It can only raise the player, so tests that call it
// repeatedly go through rising levels.
void RaisePlayerTo(std::uint32_t level)
{
    Player().AddExpToPlayer(Player().GetRemainingExpThresholdForPlayerLevel(level), false);
}

// Level 5 brings both a reward and a celebration, so the popup is seen with all its parts.
const PopupOpener levelUpOpener({.name = "LevelUp",
                                 .listedAs = "levelUpPath",
                                 .open =
                                     [](WatchableScene&) {
                                         RaisePlayerTo(5);
                                         SampleStage::ui().ShowProgressionUI(false);
                                         DOVLevelUpAnimationSequence(5).StartSequence({});
                                     },
                                 .keepsMoving = true});
const PopupOpener genderPickerOpener({.name = "GenderPicker",
                                      .listedAs = "genderPickerPath",
                                      .open =
                                          [](WatchableScene&) {
                                              RaisePlayerTo(12);
                                              SampleStage::ui().ShowGenderPickerDialog();
                                          },
                                      .backKey = WalkedPopup::BackKey::IsIgnored});
// The titles are part of the bar and not a view of their own, so the bar itself is shown as the
// view. It is shown as interactable, without which a tap on it opens no titles.
const PopupOpener titlesOpener({.name = "Titles",
                                .listedAs = "progressionBarPath",
                                .open =
                                    [](WatchableScene&) {
                                        RaisePlayerTo(7);
                                        DOVProgressionController& bar = *SampleStage::ui().ProgressionBar();
                                        SampleStage::ui().ShowView(bar);
                                        SampleStage::ui().ShowProgressionUI(true);
                                        bar.DisplayedLayout().ShowTitlesView(true);
                                    },
                                .backKey = WalkedPopup::BackKey::IsIgnored,
                                .settleSeconds = 0.5f});

struct ExperienceOfTheSample : testing::Test {
    explicit ExperienceOfTheSample(const Screen::Facts& screen = SampleStage::PHONE)
        : game("experience", screen)
    {
    }

    SampleStage game;
    // Must stay below game, whose UI its initializer uses, since members are initialized in the
    // order of their declaration. It is bound once, so after a Restart a test has to fetch the bar
    // from the UI again.
    DOVProgressionController& bar = *game.ui().ProgressionBar();

    // For parts that have to be there. Where absence is a valid answer, the tests use FindShown,
    // whose result can be null.
    SceneObject& BarPart(const char* name) const { return ShownPart(bar.Object(), name); }
    std::string BarText(const char* name) const { return ShownText(bar.Object(), name); }
    bool IsCounting() const { return bar.DisplayedLayout().isAnimating(); }
    /// Skips what comes before the experience.
    void WinUntilBarShows()
    {
        game.TapOn("Win");
        game.Until([&] {
            // Skips only while the bar is hidden. Once it shows, a further skip could cut short
            // the award that the caller wants to watch.
            if (!bar.visible())
                game.deal().SkipEnding();
            return bar.visible();
        });
    }
    void OpenTitles()
    {
        // Opens the titles only if the bar was shown as interactable; some tests tap here to see
        // that nothing opens, or to end a celebration.
        game.Tap(BarPart("Meter"));
        game.Pass(0.3f);
    }
    /// From the top: "name", with "*" for the selected one, "!" for a new one, and a locked one's level.
    std::vector<std::string> Rows() const
    {
        std::vector<std::string> rows;
        // Covers just the rows that have a cell at the moment, so for a long list it is the part
        // around the scroll position rather than every title.
        for (const RecyclingCell* cell :
             bar.Object().GetComponentInChildren<RecyclingList>()->ActiveCells()) {
            const SceneObject& row = cell->Object();
            rows.push_back(ShownText(row, "Name") + (FindShown(row, "Check") ? "*" : "") +
                           (FindShown(row, "New") ? "!" : "") +
                           (FindShown(row, "Unlocks") ? " " + ShownText(row, "Unlocks") : ""));
        }
        return rows;
    }
    // The index counts active cells from 0 at the top, not titles, and at() throws when there is
    // no such cell.
    void TapRow(int index)
    {
        game.Tap(bar.Object().GetComponentInChildren<RecyclingList>()->ActiveCells().at(index)->Object());
        game.Pass(0.3f);
    }
};

TEST_F(ExperienceOfTheSample, AWonDealEarnsExperienceRaisesTheLevelAndOffersATitle)
{
    for (int move = 0; move < 5; ++move)
        game.TapOn("Score");
    WinUntilBarShows();
    EXPECT_EQ(Player().playerLevel, 2u) << "it counts before it is shown";
    // The award of 185 is already booked, but the bar still starts from nothing. Level 1 takes 150
    // of it, which leaves the 35 of 300 expected below.
    EXPECT_EQ(BarText("Xp"), "0/150 XP");
    EXPECT_EQ(BarText("PlayerTitle"), "Sprout");
    game.Do("coins fly", [] {}, 1.15f);
    EXPECT_TRUE(game.ShowsText("+185 XP"));
    EXPECT_TRUE(game.ShowsText("First win today\nPerfect game\n"));
    game.Until([&] { return BarText("Level") == "Level 2"; });
    // Gives the full bar a moment to be seen before the count goes on into level 2.
    game.Do("the bar is full", [] {}, 0.12f);
    game.Until([&] { return !IsCounting(); });
    EXPECT_EQ(BarText("Xp"), "35/300 XP");
    EXPECT_FALSE(game.ui().IsViewDisplayed()) << "the count ends within its step";

    game.UntilShown<DOVLevelUpController>();
    game.Do("level up", [] {}, 0.3f);
    EXPECT_TRUE(game.ShowsText("You've reached level 2!"));
    EXPECT_EQ(BarText("PlayerTitle"), "Garden Boy");
    EXPECT_TRUE(FindShown(bar.Object(), "NewTitles"));
    game.TapOn("Done");
    // The title of level 2 has two wordings and none has been chosen yet, so the picker follows
    // the level-up.
    game.UntilShown<DOVGenderPickerController>();
    EXPECT_FALSE(bar.visible());
    game.TapOnText("Garden Girl");
    game.UntilNextDeal();
    // The restart shows that the chosen wording was saved and did not just live in the running
    // game.
    game.Restart();
    EXPECT_EQ(Player().GetPlayerTitleWithLevel(true), "Garden Girl");
}

TEST_F(ExperienceOfTheSample, ATapSkipsTheAwardAtAnyMomentAndLosesNothing)
{
    RaisePlayerTo(5);
    for (const float seconds : {0.0f, 0.5f, 1.2f}) {
        SCOPED_TRACE(seconds);
        // Starts each round from 0, so that the awards do not add up to a level-up and the queued
        // endingExp is exactly what this win earned.
        Player().exp = 0;
        WinUntilBarShows();
        // Read before the tap, because the queue is empty once the award is through. Peeking
        // leaves the entry for the bar.
        const std::uint32_t earned = Player().PeekProgressionDeltaQueue()->endingExp;
        game.Pass(seconds);
        game.Tap({270, 540});
        EXPECT_FALSE(bar.visible());
        EXPECT_EQ(BarText("Xp"), Format("{0}/500 XP", earned));
        // A count or particle that outlived the tap would show itself in these frames.
        game.Frames(2);
        EXPECT_FALSE(IsCounting());
        EXPECT_FALSE(FindShown(bar.Object(), "Particle"));
        game.UntilNextDeal();
        EXPECT_FALSE(Player().PeekProgressionDeltaQueue());
    }
}

TEST_F(ExperienceOfTheSample, ANewDealTakesTheAwardOfTheEndingThatItCutsShort)
{
    const std::pair<const char*, std::function<void()>> moments[] = {
        {"before the award", [&] { game.TapOn("Win"); }},
        {"during the award, with a level-up to come", [&] { WinUntilBarShows(); }},
    };
    for (const auto& [when, winUntil] : moments) {
        SCOPED_TRACE(when);
        winUntil();
        game.Pass(0.5f);
        // Deals while the ending, or its award, is still running; the new deal has to settle the
        // award itself.
        game.deal().Deal();
        game.Pass(0.5f);
        // Those of goals wait for the goals screen.
        const auto& goalAwards = DOVGoalsManager::instance->goalsProgressionDeltas;
        // With no goal awards waiting, everything up to the player's present points is settled.
        // Otherwise the settled part ends where the first waiting award begins.
        EXPECT_EQ(Player().GetDeltaExpSinceLevel(),
                  goalAwards.empty() ? Player().exp : goalAwards.front().startingExp);
        EXPECT_FALSE(FindShown(bar.Object(), "Meter"));
        RaisePlayerTo(Player().playerLevel + 1);
        // Leaves the player one point short of the next level, so that the win of the second round
        // is sure to bring the level-up its name promises.
        Player().exp = Player().GetExpThresholdForNextPlayerLevel() - 1;
    }
}

TEST_F(ExperienceOfTheSample, QuittingInMidFlightKeepsTheAward)
{
    WinUntilBarShows();
    game.Pass(1);
    // Without a count in progress the restart would prove nothing, so the test stops here.
    ASSERT_TRUE(IsCounting());
    game.Restart();
    // Asks the UI for its bar again, as the fixture's reference dates from before the restart.
    EXPECT_EQ(game.ui().ProgressionBar()->GetCurrentLevel(), 2u);
    EXPECT_EQ(game.ui().ProgressionBar()->GetCurrentTitle(), "Garden Boy");
}

TEST_F(ExperienceOfTheSample, AFlightSoundsSevenTimesAtMostOrLoopsUntilItIsCancelled)
{
    DOVAudioHooks& sounds = DOVAudioManager::Sounds();
    const Restored loops(sounds.shouldProgressionBarXpAddedLoop);
    const auto coinsHeard = [&] { return TimesSounding(sounds.progressionBarXpAdded); };
    game.ui().ShowProgressionUI(false);
    // 24 points make three particles and three sounds. 1000 points reach the limit of 24
    // particles, yet only seven of them may sound.
    for (const auto& [xp, count] : {std::pair(24u, 3), {1000u, 7}}) {
        bar.StartProgressionAnimation(game.Interface().GetTransform(), xp);
        game.Pass(1.45f); // all have arrived, and the first still rings
        EXPECT_EQ(coinsHeard(), count);
        // Lets the sounds die away, so that the next round does not count them too.
        game.Pass(3);
    }
    sounds.shouldProgressionBarXpAddedLoop = true;
    bar.StartProgressionAnimation(game.Interface().GetTransform(), 1000);
    game.Pass(1);
    EXPECT_EQ(coinsHeard(), 1);
    // A looping sound has no end of its own, so cancelling the animation has to stop it.
    bar.CancelAnimation(false);
    EXPECT_EQ(coinsHeard(), 0);
}

struct SampleExperienceOnTablet : ExperienceOfTheSample {
    SampleExperienceOnTablet() : ExperienceOfTheSample(SampleStage::TABLET) {}
};

TEST_F(SampleExperienceOnTablet, AnAwardCallsBackOnceThoughTheScreenTurnsOrTheBarGoes)
{
    // The turn is not undone, so the two later rounds run on the turned screen.
    const std::function<void()> disturbances[] = {[] { Screen::Resize(Screen::Height(), Screen::Width()); },
                                                  [&] { bar.HideProgressionUI(); },
                                                  [&] { bar.CancelAnimation(true); }};
    for (const auto& disturb : disturbances) {
        int calls = 0;
        game.ui().ShowProgressionUI(false);
        bar.StartProgressionAnimation(game.Interface().GetTransform(), 400, [&] { ++calls; });
        // Disturbs the award on its way; the following 3 seconds leave time for a late second call
        // to be counted.
        game.Pass(0.7f);
        disturb();
        game.Pass(3);
        EXPECT_EQ(calls, 1);
        EXPECT_FALSE(IsCounting());
    }
}

TEST_F(ExperienceOfTheSample, TheBarKeepsClearOfTheNotchAndAShowWinsOverARunningHide)
{
    int hidden = 0;
    // Two hides are each followed by a show, the second after a tenth of a second. Only one of the
    // two may report that it is done, and the meter has to end up fully visible.
    bar.HideProgressionUI([&] { ++hidden; });
    game.ui().ShowProgressionUI(false);
    game.Pass(0.5f);
    bar.HideProgressionUI([&] { ++hidden; });
    game.Pass(0.1f);
    game.ui().ShowProgressionUI(false);
    game.Pass(0.5f);
    EXPECT_EQ(hidden, 1);
    EXPECT_EQ(CanvasGroup::AlphaAt(BarPart("Meter")), 1);
    const Rect inside = ScreenRectOf(*BarPart("Inside").GetRectTransform(), *game.ui().GetUiCamera());
    // The upper edge of the bar's inner part meets that of the safe area to within a pixel.
    EXPECT_NEAR(inside.Max().y, Screen::SafeArea().Max().y, 1);
    OpenTitles();
    EXPECT_FALSE(bar.IsTitlePopupVisible()) << "it wasn't shown as interactable";
}

TEST_F(ExperienceOfTheSample, ALevelThatCostsNothingShowsAnEmptyBar)
{
    // The level data is changed below, so its thresholds are kept to be put back for later tests.
    const Restored thresholds(Player().levelData->experiencePointThresholds);
    Player().levelData->ClearLevelData(1);
    // 40 points of a level that asks for 0 give no usable fraction; the fill has to come out as 0.
    Player().exp = 40;
    game.ui().ShowProgressionUI(false);
    EXPECT_EQ(BarPart("Fill").GetComponent<KESHorizontalFill>()->FillAmount(), 0);
}

TEST_F(ExperienceOfTheSample, TitlesArePickedFromTheBar)
{
    using testing::ElementsAre;
    RaisePlayerTo(3);
    game.ui().ShowProgressionUI(true);
    game.Pass(0.4f);
    OpenTitles();
    // The newest title is selected by itself and still counts as new; only the title of level 5 is
    // out of reach.
    EXPECT_THAT(Rows(), ElementsAre("Sprout", "Garden Boy!", "Night Owl*!", "??????? ???? Level 5"));
    // Tapping the locked row must change nothing. The tap on row 1 then selects that title and
    // takes its new mark away, while Night Owl keeps its own.
    TapRow(3);
    TapRow(1);
    game.TapOnText("Female");
    EXPECT_THAT(Rows(), ElementsAre("Sprout", "Garden Girl*", "Night Owl!", "??????? ???? Level 5"));
    EXPECT_EQ(BarText("PlayerTitle"), "Garden Girl");

    TapRow(1); // the selected one
    EXPECT_FALSE(bar.IsTitlePopupVisible());
    // Closing the list counts as having seen every title, including Night Owl, which was never
    // tapped after it came.
    EXPECT_EQ(Player().GetNumNewTitles(), 0);
    EXPECT_FALSE(FindShown(bar.Object(), "NewTitles"));
    OpenTitles();
    game.Tap({270, 100});
    game.Pass(0.3f);
    EXPECT_FALSE(bar.IsTitlePopupVisible());
    // One mark stands for one character, not one byte: in UTF-8 the ä takes two bytes and the
    // crown four. The no-break space remains a gap between the words.
    EXPECT_EQ(DOVTitleScrollList::ObfuscateLockedTitleName("Gärtner\u00A0\U0001F451", "?"), "??????? ?");
}

TEST_F(ExperienceOfTheSample, ALongTitleListOpensAtTheSelectedTitleAndKeepsItsPlaceOverAReload)
{
    RaisePlayerTo(12);
    game.ui().ShowProgressionUI(true);
    game.Pass(0.4f);
    OpenTitles();
    // The selected title is the last one the player has reached, so finding it among the active
    // cells means that the list opened scrolled down.
    EXPECT_EQ(Rows().back(), "Garden King*!");
    RecyclingList& list = *bar.Object().GetComponentInChildren<RecyclingList>();
    list.SetScrollPosition(300);
    game.Frames(2);
    bar.ReloadView();
    EXPECT_NEAR(list.ScrollPosition(), 300, 1);

    const float rowsHeight = list.VisibleSize();
    bar.SetGenderSelectionAvailable(false);
    EXPECT_FALSE(game.ShowsText("Female"));
    // Taking the choice of wording away must not change the height of the rows' area.
    EXPECT_NEAR(list.VisibleSize(), rowsHeight, 1);
}

TEST_F(ExperienceOfTheSample, ALevelUpCelebratesRoundLevelsAndAsksForAWordingOnlyWhenItMatters)
{
    // Levels rise from row to row because RaisePlayerTo only adds points. Each row sets its own
    // gender, so the choice made for level 5 does not decide the case of level 7.
    const struct {
        const char* why;
        std::uint32_t level;
        KESGender gender;
        bool hasReward, celebrates, asks;
    } examples[] = {
        {"one wording", 3, KESGender::Unknown, true, false, false},
        {"no title", 4, KESGender::Unknown, false, false, false},
        {"two wordings", 5, KESGender::Unknown, true, true, true},
        {"chosen before", 7, KESGender::Female, true, false, false},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        RaisePlayerTo(example.level);
        Player().SetTitleGender(example.gender);
        int completions = 0;
        game.ui().ShowProgressionUI(false);
        DOVLevelUpAnimationSequence(example.level).StartSequence([&] { ++completions; });
        const SceneObject& popup = game.UntilShown<DOVLevelUpController>().Object();
        EXPECT_EQ(FindShown(popup, "Reward") != nullptr, example.hasReward);
        EXPECT_EQ(FindShown(popup, "Celebration") != nullptr, example.celebrates);
        // The bar was not shown as interactable, so this tap opens no titles and ends the
        // celebration instead.
        OpenTitles();
        EXPECT_FALSE(FindShown(popup, "Celebration"));

        game.Key("Escape");
        // A second press right after the first must neither complete the sequence twice nor take
        // away the picker that is to follow.
        game.Key("Escape");
        game.UntilViewsRest();
        ASSERT_EQ(game.ui().IsShowingUI<DOVGenderPickerController>(), example.asks);
        if (example.asks) {
            // While the picker is open, the sequence is not complete; its callback waits for the
            // choice.
            EXPECT_EQ(completions, 0);
            game.TapOn("MalePicture");
            EXPECT_EQ(Player().titleGender, KESGender::Male);
            game.UntilViewsRest();
        }
        EXPECT_EQ(completions, 1);
    }
}

TEST_F(ExperienceOfTheSample, ParticlesFollowTheAmountAndReportTheirFirstArrivalOnce)
{
    game.ui().ShowProgressionUI(false);
    auto& particles = *bar.Object().GetComponentInChildren<DOVProgressionParticles>();
    // One for 8 points, at most 24; halves go to the even number.
    for (const auto& [xp, count] : {std::pair(3u, 1), {20u, 2}, {28u, 4}, {4'000'000'000u, 24}}) {
        SCOPED_TRACE(xp);
        int hits = 0;
        int flying = 0;
        int started = 0;
        particles.StartUp(game.Interface().GetTransform(), xp, [&] { ++hits; });
        while (particles.isAlive()) {
            // The steps are tiny because starts are seen only as a rise in the number flying. If
            // one particle landed and another started within the same step, the number would stay
            // equal and the start would be missed.
            particles.ParticleUpdate({0.0002f, 0.0002f});
            // Stores the present number in flying and answers the one from the step before.
            const int before = std::exchange(
                flying, std::ranges::count_if(particles.Object().Children(),
                                              [](const auto& child) { return child->IsSwitchedOn(); }));
            started += std::max(0, flying - before);
        }
        EXPECT_EQ(started, count);
        EXPECT_EQ(hits, 1);
    }
    int hits = 0;
    particles.StartUp(game.Interface().GetTransform(), 100, [&] { ++hits; });
    // One step longer than the whole flight: all particles start and arrive in a single update,
    // which still has to report once and finish.
    particles.ParticleUpdate({5, 5});
    EXPECT_EQ(hits, 1);
    EXPECT_FALSE(particles.isAlive());
}

} // namespace
} // namespace vorpex

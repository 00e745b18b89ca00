/*
 * Plays what follows a won deal, first as a player meets it and then piece by piece. Two tests tap
 * Win on a SampleStage and follow the banner, the fireworks and the experience, one of them on to
 * the results. The others drive a banner sequence, a particle step and the selector of animations
 * directly, and count completions or turns. Shows and MaterialOfBanner look into the stage's
 * static interface, so they need a stage that is alive.
 */
#include "core/save/KESDictionaryStorage.h"
#include "framework/progression/DOVProgressionManager.h"
#include "framework/progression/views/levelup/DOVGenderPickerController.h"
#include "framework/progression/views/levelup/DOVLevelUpController.h"
#include "framework/ui/results/DOVResultsController.h"
#include "framework/victory/DOVWinningAnimationSelector.h"
#include "framework/victory/DOVWinningSequenceParticles.h"
#include "framework/victory/views/DOVVictoryAnimationSequence.h"
#include "platform/draw/Material.h"
#include "samples/SampleStage.h"
#include "samples/TimesSounding.h"
#include "support/ExpectedErrors.h"
#include "support/PopupFaults.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

bool Shows(std::string_view name)
{
    return FindShown(SampleStage::Interface(), name) != nullptr;
}

std::string MaterialOfBanner()
{
    const SceneObject& header = ShownPart(ShownPart(SampleStage::Interface(), "VictoryBanner"), "Header");
    return ShownPart(header, "Front").GetComponent<TextLabel>()->GetMaterial()->AssetName();
}

std::shared_ptr<DOVWinningSequenceParticles> ParticlesOf(const std::string& path)
{
    KESStringBackedGameObjectAsset prefab;
    prefab.SetAssetPath(path);
    return std::make_shared<DOVWinningSequenceParticles>(prefab);
}

TEST(SampleVictory, AWinShowsBannerFireworksExperienceLevelAndResultsByThemselves)
{
    SampleStage game("victory");
    DOVProgressionManager& player = *DOVProgressionManager::instance;
    // Leaves the player one point short of the threshold for level 2, so that the experience of
    // this one win must bring the level-up screen awaited below.
    player.AddExpToPlayer(player.GetRemainingExpThresholdForPlayerLevel(2) - 1, false);
    game.TapOn("Score");
    game.Do("banner", [&] { game.TapOn("Win"); }, 1.1f);
    EXPECT_TRUE(game.ShowsText("You won!"));
    EXPECT_EQ(MaterialOfBanner(), "VictoryGolden");

    game.Until([] { return Shows("Fireworks"); }, 2);
    EXPECT_FALSE(Shows("VictoryBanner"));
    DOVAudioHooks& sounds = DOVAudioManager::Sounds();
    // Small and big bangs are awaited one after the other, each for up to 3 seconds. One sounding
    // hook out of an array is enough.
    for (const KESAudioHookArray* bangs :
         {&sounds.winningAnimationFireworksSounds, &sounds.winningAnimationBigFireworksSounds}) {
        game.Until([&] { return std::ranges::any_of(bangs->hooks, &TimesSounding); }, 3);
        game.Do("fireworks", [] {}, 0.4f);
    }
    game.Until([] { return Shows("ExperienceEarned"); }, 2); // long before the fail-safe
    EXPECT_FALSE(Shows("Fireworks"));

    game.UntilShown<DOVLevelUpController>();
    game.TapOn("Done");
    game.UntilShown<DOVGenderPickerController>(); // for the title of the new level
    game.TapOn("Female");
    game.UntilShown<DOVResultsController>();
    game.TapOn("Two");
    game.UntilViewsRest();
    EXPECT_TRUE(game.deal().IsInProgress());
    EXPECT_FALSE(game.ui().IsViewDisplayed());
}

TEST(SampleVictory, ARecordIsBlueSurvivesATurnAndOneTapSkipsBannerAndCelebration)
{
    // The first win is made without scoring. The second deal scores before it is won, which makes
    // it the new best and turns the banner from golden to blue.
    SampleStage game("victory record", SampleStage::TABLET);
    game.TapOn("Win");
    game.UntilNextDeal();
    game.TapOn("Score");
    game.Do("sideways", [&] { game.TapOn("Win"); }, 1.1f);
    // Swapping width and height turns the screen while the banner is up, so its layout has to be
    // free of faults in the new shape too.
    game.Do("upright", [] { Screen::Resize(Screen::Height(), Screen::Width()); }, 0.1f);
    EXPECT_TRUE(game.ShowsText("New best!"));
    EXPECT_EQ(MaterialOfBanner(), "VictoryBlue");
    EXPECT_THAT(FindPopupFaults(ShownPart(game.Interface(), "VictoryBanner")), testing::IsEmpty());

    game.Tap(Vector2{384, 560});
    EXPECT_FALSE(Shows("VictoryBanner"));
    EXPECT_TRUE(Shows("ExperienceEarned"));
}

TEST(SampleVictory, AStillBannerLastsAsLongAndACancelledOneNeverCompletes)
{
    SampleStage game("victory still");
    for (const bool isStill : {false, true}) { // the moving one leaves its lines at no size
        int completions = 0;
        const ShownVictory shown{
            .headerText = "Won", .subheaderText = "Well done", .useReducedAnimMode = isStill};
        // Both sequences raise the same counter. Were the cancelled one to complete late, the
        // check for 0 just before the second one's end would catch it.
        const auto cancelled = game.ui().CreateVictoryAnimationSequence(shown);
        cancelled->StartSequence([&] { ++completions; });
        game.Pass(0.5f);
        cancelled->CancelSequence(true, true);
        EXPECT_FALSE(Shows("VictoryBanner"));

        const auto step = game.ui().CreateVictoryAnimationSequence(shown);
        step->StartSequence([&] { ++completions; });
        const SceneObject& banner = ShownPart(game.Interface(), "VictoryBanner");
        EXPECT_EQ(Shows("Shine"), !isStill);
        EXPECT_EQ(ShownPart(banner, "Subheader").GetTransform().LocalScale().x, isStill ? 1 : 0);
        // The two steps enclose the end: nothing may have completed 0.2 seconds before the stated
        // duration, and one completion is due by 0.2 seconds after it.
        game.Pass(step->GetDuration() - 0.2f);
        EXPECT_EQ(completions, 0);
        game.Pass(0.4f);
        EXPECT_EQ(completions, 1);
        EXPECT_FALSE(banner.IsActiveInScene());
    }
}

TEST(WinningAnimation, EndsOnceWithItsParticlesOrItsFailSafeOrAtOnceWithoutATemplate)
{
    ExpectError("ui/victory/Missing");
    SampleStage game("celebration");
    const struct {
        const char* path;
        float earliest, latest;
    } examples[] = {{"ui/victory/Confetti", 2, 5},
                    {"ui/victory/Bubbles", 2, 5},
                    {"effects/Sparkles", 11, 12.5f},
                    {"ui/victory/Missing", 0, 0}};
    for (const auto& example : examples) {
        SCOPED_TRACE(example.path);
        const std::size_t objects = game.Interface().ChildCount();
        const auto step = ParticlesOf(example.path);
        int completions = 0;
        step->StartSequence([&] { ++completions; });
        // A second start must leave the first callback in charge. The missing template has already
        // completed by now, so it is kept out of this check.
        if (step->isRunning())
            step->StartSequence([] { ADD_FAILURE() << "started twice"; });
        float seconds = 0;
        if (example.latest == 5)
            game.Do(Path(example.path).filename(), [] {}, seconds = 1.5f);
        // Counts the time in steps of 0.2 seconds and gives up at 13. Confetti starts at 1.5
        // because of the picture, so its earliest valid end is after three steps, at about 2.1.
        // The missing template completes within StartSequence, skips the loop and stays at 0.
        for (; completions == 0 && seconds < 13; seconds += 0.2f) {
            game.Frames(1, 0.2f);
            step->DoUpdate({});
        }
        // Cancelling a step that has already ended must not complete it again, and the interface
        // must be back to the children it had before.
        step->CancelSequence(true, true);
        EXPECT_EQ(completions, 1);
        EXPECT_THAT(seconds, testing::AllOf(testing::Ge(example.earliest), testing::Le(example.latest)));
        EXPECT_EQ(game.Interface().ChildCount(), objects);
    }
}

TEST(WinningAnimation, TakesTurnsFromTheSavedPlaceOrIsDrawnByWeight)
{
    WinningAnimations three(3);
    std::ranges::generate(three, [] { return std::make_shared<DOVWinningAnimationBaseSO>(); });
    const auto next = [&](DOVWinningAnimationSelector& selector) {
        selector.CreateRandomAnimation();
        return std::ranges::find(three, selector.cachedAnimationSO()) - three.begin();
    };
    // A saved place outside the three animations, such as 7 or -3, starts again at 0. From 1 the
    // turns are 1, 2, 0, 1, and the place saved next is 2, which is first + 1.
    for (const auto& [saved, first] : {std::pair(1, 1), {7, 0}, {-3, 0}}) {
        DOVWinningAnimationSelector selector(three, true);
        KESDictionaryStorage save;
        save.SetInt("WinAnimIndex", saved);
        selector.LoadMyData(save);
        for (int turn = 0; turn < 4; ++turn)
            EXPECT_EQ(next(selector), (first + turn) % 3);
        selector.SaveMyData(save);
        EXPECT_EQ(save.GetInt("WinAnimIndex", 0), first + 1);
    }
    // With the outer weights at 0 the draw has one possible result, so a random choice can be
    // tested exactly.
    three[0]->SetWeight(0);
    three[2]->SetWeight(0);
    DOVWinningAnimationSelector weighted(three, false);
    for (int turn = 0; turn < 4; ++turn)
        EXPECT_EQ(next(weighted), 1);
    EXPECT_EQ(DOVWinningAnimationSelector({}, true).CreateRandomAnimation(), nullptr);
}

} // namespace
} // namespace vorpex

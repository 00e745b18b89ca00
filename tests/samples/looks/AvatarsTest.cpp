/*
 * Plays the avatar selector through taps, drags and typing on a running sample, and judges it by
 * the pictures shown and the name saved. OpenAvatars brings the selector up, PointAt turns a share
 * of the carousel's width into a screen point to touch, and Middle tells which avatar has come to
 * rest. Middle accepts only a picture at full size, so time has to pass between a touch and the
 * question.
 */
#include "framework/customization/views/avatars/DOVAvatarSelectorController.h"
#include "framework/ui/DOVStandardLazyLoadingDefinitions.h"
#include "platform/ui/Image.h"
#include "platform/ui/ScreenPoints.h"
#include "samples/SampleStage.h"
#include "samples/TimesSounding.h"
#include "samples/features/SampleAvatars.h"
#include "support/ExpectedErrors.h"
#include "support/PopupWalk.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

DOVAvatarSelectorController& OpenAvatars(SampleStage& game)
{
    game.TapOn("Left");
    return game.UntilShown<DOVAvatarSelectorController>();
}

const PopupOpener
    avatarsOpener({.name = "Avatars", .listedAs = "avatarSelectorPath", .open = [](WatchableScene& game) {
                       OpenAvatars(static_cast<SampleStage&>(game));
                   }});

struct AvatarsOfTheSample : testing::Test {
    SampleStage game{"avatars"};

    /// The one that rests in the middle, at its full size.
    std::string Middle() const
    {
        // Pictures away from the middle are smaller, so a scale above 0.999 singles out the
        // resting one. In mid-slide none may qualify.
        for (const Image* picture : ShownPart(game.Interface(), "Carousel").GetComponentsInChildren<Image>())
            if (picture->GetTransform().LocalScale().x > 0.999f)
                return picture->GetSprite()->AssetName();
        return "none";
    }
    /// From 0 at the carousel's left end to 1.
    Vector2 PointAt(float place) const
    {
        const Rect area =
            ScreenRectOf(*ShownPart(game.Interface(), "Carousel").GetRectTransform(), *game.interfaceCamera);
        return {area.x + area.width * place, area.Center().y};
    }
};

TEST_F(AvatarsOfTheSample, TapsAtTheEndsStepAroundAndDoneKeepsTheChoice)
{
    const DOVAudioHooks& sounds = DOVAudioManager::Sounds();
    OpenAvatars(game);
    // Each row starts where the one before ended, so their order matters. The avatars stand as
    // owl, fox, cat, chick: 0.35 still hits the middle and leaves the fox there, 0.25 goes back to
    // the owl, 0.75 returns to the fox and 0.9 goes on to the cat.
    const std::pair<float, const char*> taps[] = {
        {0.35f, "avatar_fox"}, {0.25f, "avatar_owl"}, {0.75f, "avatar_fox"}, {0.9f, "avatar_cat"}};
    for (const auto& [place, avatar] : taps) {
        game.Tap(PointAt(place));
        game.Pass(0.3f);
        EXPECT_EQ(Middle(), avatar);
        EXPECT_EQ(TimesSounding(sounds.carouselScrollTick), 0);
    }
    // From the cat this leads to the chick. Done comes before the slide ends, so the avatar being
    // headed for must be saved, not the one passing the middle.
    game.Tap(PointAt(0.9f));
    game.TapOn("Done"); // while it still slides
    game.UntilViewsRest();

    game.Restart();
    OpenAvatars(game);
    EXPECT_EQ(Middle(), "avatar_chick");
    game.Tap(PointAt(0.9f));
    game.TapOn("CloseButton");
    game.UntilViewsRest();
    OpenAvatars(game);
    EXPECT_EQ(Middle(), "avatar_chick");
}

TEST_F(AvatarsOfTheSample, ANameIsSavedWhenAllItsLettersCanBeShown)
{
    const struct {
        const char* name;
        bool isShowable;
    } examples[] = {{"Zoë", true},  {"さくら", true}, {"佐藤 愛", true}, {"刘伟", true},
                    {"민준", true}, {"Юлия", true},   {"محمد", false},   {"Anna 🎉", false}};
    OpenAvatars(game);
    for (const auto& example : examples) {
        SCOPED_TRACE(example.name);
        for (const char* part : {"Edit", "InputField"}) {
            game.TapOn(part);
            game.UntilViewsRest();
        }
        game.Do("name", [&] { game.Type(example.name); });
        EXPECT_EQ(FindShown(TopView(), "InputError") == nullptr, example.isShowable);
        game.TapOnText("Save");
        game.UntilViewsRest();
        // Checks both directions: a showable name must be stored, and any other must not be,
        // although Save was tapped.
        EXPECT_EQ(SampleAvatars::Get().Name() == example.name, example.isShowable);
        // A refused name leaves the editor open, and the next round needs it closed to reach Edit.
        if (!example.isShowable)
            game.TapOnText("Cancel");
        game.UntilViewsRest();
    }
}

TEST_F(AvatarsOfTheSample, ADragTicksAndSnapsWithoutCountingAsATap)
{
    const DOVAvatarSelectorController& selector = OpenAvatars(game);
    bool hasTicked = false;
    game.Press(PointAt(0.85f));
    for (float place = 0.8f; place > 0.12f; place -= 0.05f) { // a little more than two cells
        game.Move(PointAt(place));
        hasTicked |= TimesSounding(DOVAudioManager::Sounds().carouselScrollTick) > 0;
    }
    // Counted as a tap, this release near the left end would step back by one. The drag alone must
    // lead two avatars on, from fox to chick.
    game.Release(PointAt(0.15f));
    EXPECT_TRUE(hasTicked);
    EXPECT_TRUE(selector.ShouldBlockFrameRateLimiter());
    game.Pass(0.6f);
    EXPECT_EQ(Middle(), "avatar_chick");
    EXPECT_FALSE(selector.ShouldBlockFrameRateLimiter());
}

TEST_F(AvatarsOfTheSample, AHiddenLayoutComesBackOnTheChoice)
{
    DOVAvatarSelectorElements& layout = OpenAvatars(game).DisplayedLayout();
    layout.Object().SetActive(false);
    // Set while the layout is inactive, so the carousel has to take up the index when it is shown
    // again.
    layout.SetLastKnownDataIndex(12, DOVAvatarSelectorElements::Ticks::Silent);
    layout.Object().SetActive(true);
    game.Frames(3);
    EXPECT_EQ(Middle(), "avatar_frog");
}

TEST_F(AvatarsOfTheSample, WithoutAvatarsDoneReportsNothing)
{
    ExpectError("was shown before SetData() was called");
    auto& selector = *game.ui().InstantiateMultiLayoutUI<DOVAvatarSelectorController>(
        game.ui().PrefabDefs().avatarSelectorPath);
    selector.SetOnDoneButtonPressed([](int) { ADD_FAILURE() << "there is no avatar"; });
    selector.DisablePlayerNameEditBox();
    game.ui().ShowView(selector);
    game.UntilViewsRest();
    // Without data there is nothing to step to, and the touch must do no harm.
    game.Tap(PointAt(0.9f));
    game.TapOn("Done");
    EXPECT_FALSE(FindShown(selector.Object(), "Edit"));
}

} // namespace
} // namespace vorpex

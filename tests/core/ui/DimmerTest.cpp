/*
 * Fades a shared dimmer in and out and checks its two images, the coloured shade and the blur.
 * Requests may interrupt each other at any point, and the last one decides the final state. The
 * fixture takes the dimmer from the view stage and finds both images below it, and time passes
 * through Seconds.
 */
#include "platform/ui/Image.h"
#include "support/ViewStage.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

struct Dimmers : testing::Test, ViewStage<Stage> {
    // Has to be declared before the two images, which are looked up below it.
    KESBackgroundDimmerShared& dimmer = AddDimmer();
    Image& shade = *dimmer.Object().FindChild("Shade")->GetComponent<Image>();
    Image& blur = *dimmer.Object().FindChild("Blur")->GetComponent<Image>();
    float BlurFactor() { return blur.OwnMaterial().GetFloat("_BlurFactor"); }
};

TEST_F(Dimmers, FadeAndSwitchOff)
{
    std::string diary;
    const auto write = [&diary](const char* event) {
        return Listener<>([&diary, event] { diary += event + std::string(" "); });
    };
    dimmer.Dim(Animate::Yes, write("dimmed"));
    Seconds(0.2f);
    EXPECT_GT(shade.color.a, 0);
    EXPECT_LT(shade.color.a, 0.6f);
    // Interrupts the dimming after 0.2 s. The callback of the interrupted request is never called,
    // as "dimmed" stays out of the diary.
    dimmer.Clear(Animate::Yes, write("cleared"));
    EXPECT_NEAR(shade.color.a, 0.62f, 0.01f) << "the way back starts at the full colour";
    // Adds a callback to the running fade and doesn't replace the one given to Clear: both are
    // called, in this order.
    dimmer.SetOnTweenCompleteCallback(write("also"));
    Seconds(0.4f);
    EXPECT_EQ(diary, "cleared also ");
    EXPECT_FALSE(shade.IsEnabled());

    // Nothing is shown any more, so the callback has to come from within the call; a caller that
    // waits for it would otherwise wait for ever.
    dimmer.Clear(Animate::Yes, write("at once"));
    EXPECT_EQ(diary, "cleared also at once ") << "there was nothing to clear";
    dimmer.Dim(Animate::No);
    EXPECT_NEAR(shade.color.a, 0.62f, 0.01f);
}

TEST_F(Dimmers, CanBeClearedBeforeTheyWereEverSeen)
{
    SceneObject& hidden = SceneObject::Create("Hidden", &canvas->Object(), SceneObject::Space::Interface);
    hidden.SetActive(false);
    // The clone hangs below an inactive parent and so isn't active itself when Clear reaches it.
    auto& unseen = *dimmer.Object().Clone(&hidden).GetComponent<KESBackgroundDimmerShared>();
    unseen.Clear(Animate::No);
    EXPECT_FALSE(unseen.isVisible());
}

TEST_F(Dimmers, BlurAsLastAsked)
{
    dimmer.Dim();
    Seconds(0.1f);
    dimmer.Clear();
    Seconds(0.05f);
    EXPECT_TRUE(blur.IsEnabled()) << "it fades from where it was";
    EXPECT_GT(BlurFactor(), 0);
    // Long enough for the fade to end, so the examples begin with a clear picture.
    Seconds(0.5f);
    // The examples run one after the other on the same dimmer, so each begins in the state the one
    // before has left: the second starts blurred, the last one clear. A pause of 0 puts all the
    // requests into one frame.
    const struct {
        const char* why;
        std::vector<std::pair<bool, Animate>> requests; // whether to dim
        float pause;                                    // seconds between them
        bool isBlurred;
    } examples[] = {
        {"a clear that is half done turns back",
         {{true, Animate::Yes}, {false, Animate::Yes}, {true, Animate::Yes}},
         0.1f,
         true},
        {"within one frame", {{true, Animate::Yes}, {false, Animate::Yes}, {true, Animate::Yes}}, 0, true},
        {"at once both ways", {{true, Animate::No}, {false, Animate::No}}, 0, false},
        {"a clear ends a dim", {{true, Animate::Yes}, {false, Animate::Yes}}, 0.05f, false},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        for (const auto& [isDim, animate] : example.requests) {
            if (isDim)
                dimmer.Dim(animate);
            else
                dimmer.Clear(animate);
            Seconds(example.pause);
        }
        // Lets the last fade run out. The factor must then be exactly 0 or 1, not merely close to
        // it.
        Seconds(0.5f);
        EXPECT_EQ(blur.IsEnabled(), example.isBlurred);
        EXPECT_EQ(BlurFactor(), example.isBlurred ? 1 : 0);
    }
}

} // namespace
} // namespace vorpex

// The ready effects of assets/templates/effects, as strips of frames 50 ms apart for people to look at.
#include "platform/draw/ParticleSystem.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Template.h"

#include "support/DrawnWorld.h"
#include "support/FilmStrip.h"

namespace vorpex
{
namespace
{

constexpr int FRAMES = 12;
constexpr int SIDE = 200; // on a phone, three world units are half again as large

/// Pixels that differ clearly from the frame without the effect.
int CountChanged(const PixelImage& image, const PixelImage& before)
{
    int changed = 0;
    // Both pictures must have the same size, since one index walks through both; each comparison
    // adds 0 or 1.
    for (std::size_t i = 0; i < image.pixels.size(); ++i)
        changed += !IsNear(image.pixels[i], before.pixels[i], 24);
    return changed;
}

TEST(Effects, AreSeenAtOnceAndEndByThemselves)
{
    const struct {
        const char* name;
        Vector2 place;
        float endsAfter; // seconds; 0: never
        // One pixel in a hundred, 400 of 40000, unless an example gives its own number: Sparkles
        // asks for 40.
        int leastPixels = SIDE * SIDE / 100;
    } examples[] = {
        {"SparkleBurst", {}, 1.1f},  {"Sparkles", {}, 0, SIDE * SIDE / 1000}, // a few small ones, at random
        {"ConfettiBurst", {}, 1.9f}, {"ConfettiRain", {0, 3}, 4.5f},          {"Smoke", {}, 0.9f},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.name);
        DrawnWorld scene(SIDE, SIDE, 3);
        scene.camera->background = {0.24f, 0.16f, 0.42f, 1};
        // A bubble behind the effect, at the greater depth 1, gives it something to cover. It is
        // in the frame before as well, so it doesn't count as a change.
        auto& bubble = SceneObject::Create("Bubble").AddComponent<SpriteRenderer>();
        bubble.sprite = AssetLibrary::Shared().Load<Sprite>("bubbles/bubble_blue");
        bubble.GetTransform().SetPosition({-1.5f, -1, 1});
        const PixelImage before = scene.Draw();

        const auto effect = AssetLibrary::Shared().Load<Template>(std::string("effects/") + example.name);
        ASSERT_TRUE(effect);
        SceneObject& made = effect->Instantiate();
        made.GetTransform().SetPosition(example.place);
        FilmStrip strip(FRAMES);
        // Stays at 12 for an effect that is not seen at all, which then fails the check for one of
        // the first three frames.
        int seenAfter = FRAMES;
        for (int i = 0; i < FRAMES; ++i) {
            for (int step = 0; step < 5; ++step)
                scene.world.Step(0.01f);
            const PixelImage frame = scene.Draw();
            strip.Add(frame);
            if (CountChanged(frame, before) > example.leastPixels)
                seenAfter = std::min(seenAfter, i);
        }
        DrawnWorld::Keep(strip.Join(), std::string("effect-") + example.name);
        EXPECT_LE(seenAfter, 2);

        // The strip has used up 0.6 s. From here the age grows in tenths until no particle system
        // is alive; none_of is also true when no system is left. At 5 s the loop gives up, which
        // is what an effect without an end must reach.
        float age = 0.05f * FRAMES;
        for (; age < 5; age += 0.1f) {
            const auto systems = made.GetComponentsInChildren<ParticleSystem>();
            if (std::none_of(systems.begin(), systems.end(),
                             [](const auto* system) { return system->IsAlive(); }))
                break;
            scene.world.Step(0.1f);
        }
        if (example.endsAfter > 0)
            EXPECT_LE(age, example.endsAfter);
        else
            EXPECT_GE(age, 5);
    }
}

} // namespace
} // namespace vorpex

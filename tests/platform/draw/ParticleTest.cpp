/*
 * Checks particle systems by counting and locating their particles, and bands, which are lines and
 * trails, by reading single pixels of drawn frames. The particle tests share a fixture with a
 * world and one system: they set its fields, start it or emit directly, let time pass and look at
 * the result. Lifetimes have equal bounds, so the counts can be worked out exactly.
 */
#include "platform/draw/LineRenderer.h"
#include "platform/draw/ParticleSystem.h"
#include "platform/draw/SpriteRenderer.h"

#include "support/DrawnWorld.h"

namespace vorpex
{
namespace
{

struct Particles : testing::Test {
    Particles() : system(SceneObject::Create("Sparks").AddComponent<ParticleSystem>()) {}
    void Step(float seconds)
    {
        // Rounded, as a product just below a whole number would otherwise lose a step; 1.4 s are
        // 70 steps.
        for (int i = 0; i < static_cast<int>(std::lround(seconds * 50)); ++i)
            world.Step(0.02f);
    }

    // Declared before system, as members are initialised in this order and the constructor creates
    // the object for system.
    World world;
    ParticleSystem& system;
};

TEST_F(Particles, ComeInBurstsAndAStreamForAsLongAsTheSystemLasts)
{
    system.duration = 1;
    system.rate = 20;
    system.lifetime = {5, 5};
    system.bursts = {{0, {10, 10}}, {0.5f, {5, 5}}};
    system.Play();
    Step(0.1f);
    // The first burst gives 10 and the stream 20 x 0.1 = 2.
    EXPECT_EQ(system.LiveCount(), 12);
    Step(1.4f);
    // At 1.5 s the round of 1 s is over: 10 + 5 + 20 x 1 = 35, and none has reached its age of 5.
    EXPECT_EQ(system.LiveCount(), 35);
    EXPECT_FALSE(system.IsPlaying());
    EXPECT_TRUE(system.IsAlive());
    Step(5);
    EXPECT_EQ(system.LiveCount(), 0);
    EXPECT_FALSE(system.IsAlive());

    system.isLooping = true;
    system.prewarm = true;
    system.Play();
    EXPECT_EQ(system.LiveCount(), 35) << "as after one round";
    Step(0.02f);
    EXPECT_EQ(system.LiveCount(), 45) << "each round begins with its burst";
    system.Stop();
    Step(1);
    EXPECT_EQ(system.LiveCount(), 45) << "stopping leaves living particles alone";
}

TEST_F(Particles, AreAsManyAsAllowedAfterTheirObjectHasJumpedFarAway)
{
    system.ratePerUnit = 10;
    system.maxParticles = 50;
    system.lifetime = {5, 5};
    system.Play();
    // 10 a unit over 1e12 units would be 1e13 particles, more than a 32-bit int holds; the limit
    // has to apply all the same.
    system.GetTransform().SetLocalPosition({1e12f, 0});
    Step(0.02f);
    EXPECT_EQ(system.LiveCount(), 50);
}

TEST_F(Particles, FlyFallAndStayWhereTheyWereInTheWorld)
{
    system.direction = 0;
    system.spread = 0;
    system.speed = {2, 2};
    system.gravity = {0, -10};
    system.lifetime = {3, 3};
    system.GetTransform().SetLocalRotation(90); // flies up then, but falls down all the same
    system.Emit(1);
    system.Simulate(1);
    const Vector2 local = system.Particles()[0].position;
    // After one second, 2 up by speed and 10 / 2 = 5 down by gravity make -3. The leeway allows
    // for moving in steps.
    EXPECT_NEAR(system.GetTransform().LocalToWorld({local}).y, 2 - 5, 0.3f);
    EXPECT_NEAR(system.GetTransform().LocalToWorld({local}).x, 0, 0.01f);

    system.Clear();
    system.space = ParticleSystem::Space::World;
    system.speed = {0, 0};
    system.gravity = {};
    system.GetTransform().SetPosition({7, 0});
    system.Simulate(0.01f);
    system.Emit(1);
    system.GetTransform().SetPosition({100, 0});
    EXPECT_NEAR(system.Particles()[0].position.x, 7, 1e-4f);
}

TEST_F(Particles, StayAliveAfterAStopUntilThoseBelowThemHaveDied)
{
    system.rate = 50;
    system.isLooping = true;
    system.lifetime = {0.5f, 0.5f};
    auto& smoke = SceneObject::Create("Smoke", &system.Object()).AddComponent<ParticleSystem>();
    smoke.isLooping = true;
    smoke.rate = 10;
    smoke.lifetime = {1, 1};
    system.Play();
    Step(0.2f);

    // Only the upper system is told to stop, yet its looping smoke must stop too, or it would go
    // on for ever. After 0.7 s the sparks of 0.5 s are gone and smoke of 1 s remains; after 1.2 s
    // both are gone.
    system.Stop();
    Step(0.7f);
    EXPECT_EQ(system.LiveCount(), 0);
    EXPECT_TRUE(system.IsAlive()) << "its smoke still stands";
    Step(0.5f);
    EXPECT_FALSE(system.IsAlive());
}

TEST_F(Particles, PlayAgainEachTimeTheirObjectIsActivated)
{
    system.bursts = {{0, {4, 4}}};
    system.lifetime = {9, 9};
    for (int round = 0; round < 2; ++round) {
        system.Object().SetActive(false);
        EXPECT_EQ(system.LiveCount(), 0);
        system.Object().SetActive(true);
        Step(0.1f);
        // Four and not eight in the second round, as deactivating has cleared the first, whose
        // particles would live 9 s.
        EXPECT_EQ(system.LiveCount(), 4);
    }
}

TEST(Bands, FollowTheirPointsWithWidthAndColours)
{
    DrawnWorld scene;
    auto& line = SceneObject::Create("Line").AddComponent<LineRenderer>();
    line.positions = {{-4, 0}, {0, 0}, {0, 4}};
    line.widthScale = 2;
    line.widthCurve = Curve::Linear(0, 1, 1, 0);
    line.gradient = Gradient{{1, 0, 0, 1}, {0, 0, 1, 1}};
    const PixelImage image = scene.Draw("draw-line");
    // The band is 8 units long. At 0.1 along it, blue has 1/80 of 255, about 3; at {0, 3}, 7/8
    // along, it has 223. There the width is 2 / 8 = 0.25, so half a unit aside lies outside.
    EXPECT_TRUE(IsNear(scene.At(image, {-3.9f, 0.8f}), {252, 0, 3, 255}, 6));
    EXPECT_TRUE(IsNear(scene.At(image, {0, 0}), {128, 0, 128, 255}, 10));
    EXPECT_TRUE(IsNear(scene.At(image, {0, 3}), {32, 0, 223, 255}, 6));
    EXPECT_TRUE(IsNear(scene.At(image, {0.5f, 3}), {0, 0, 0, 255})) << "it becomes thinner";
}

TEST(Bands, DontFoldRoundHairpinBends)
{
    DrawnWorld scene;
    auto& line = SceneObject::Create("Line").AddComponent<LineRenderer>();
    line.positions = {{-4, -1}, {4, 0}, {-4, 1}};
    line.color = {1, 0, 0, 1};
    const PixelImage image = scene.Draw("draw-hairpin");
    // The middle of each arm is 0.5 - x / 8 above or below zero; the points lie 0.4 to either side
    // of it.
    for (const float x : {-3.0f, 0.0f, 3.0f})
        for (const float edge : {-0.4f, 0.4f})
            for (const float side : {-1.0f, 1.0f})
                EXPECT_TRUE(IsNear(scene.At(image, {x, (0.5f - x / 8) * side + edge}), {255, 0, 0, 255}))
                    << x << ", " << edge << ", " << side;
}

TEST(Bands, TrailsEndWhereTheirObjectWas)
{
    DrawnWorld scene;
    auto& trail = SceneObject::Create("Trail").AddComponent<TrailRenderer>();
    trail.time = 0.5f;
    trail.isMask = true;
    auto& road = SceneObject::Create("Road").AddComponent<SpriteRenderer>();
    road.sprite = Sprite::FromTexture(Texture::White(), 0.1f); // ten units wide
    road.masking = Masking::VisibleInside;
    for (int i = 0; i <= 50; ++i) { // four units a second
        trail.GetTransform().SetPosition({-2 + 0.08f * static_cast<float>(i), 0});
        scene.world.Step(0.02f);
    }
    const PixelImage image = scene.Draw("draw-trail-mask");
    // The object stops at x = 2, and 0.5 s at four units a second leave a trail back to about 0.
    // The white road shows only within it: at 0.2, but not at -0.2, nor at 2.2 ahead of the
    // object.
    EXPECT_TRUE(IsNear(scene.At(image, {1.9f, 0.4f}), {}));
    EXPECT_TRUE(IsNear(scene.At(image, {0.2f, 0.4f}), {}));
    EXPECT_TRUE(IsNear(scene.At(image, {-0.2f, 0.4f}), {0, 0, 0, 255}));
    EXPECT_TRUE(IsNear(scene.At(image, {2.2f, 0}), {0, 0, 0, 255}));

    trail.Clear();
    EXPECT_TRUE(IsNear(scene.At(scene.Draw(), {1.5f, 0}), {0, 0, 0, 255}));
}

} // namespace
} // namespace vorpex

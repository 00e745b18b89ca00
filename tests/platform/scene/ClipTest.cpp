/*
 * Loads clips from JSON, plays them on small object trees, and checks curves on their own. A
 * ClipPlayer is driven in two ways: SampleAt sets a pose directly, while Play together with
 * World::Step moves time on and reports events through onClipEvent. The clips are written to an
 * AssetFolder first, as the shared AssetLibrary reads them from there.
 */
#include "platform/scene/Clip.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include "platform/base/Log.h"
#include "support/AssetFolder.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

class Lamp : public Component
{
public:
    Color color;
    void Describe(FieldVisitor& fields) override { VORPEX_FIELDS(fields, color); }
};

TEST(Clips, MoveObjectsAlongTheirKeys)
{
    World world;
    AssetFolder assets;
    LogCapture log;
    assets.Write("clips/open.json", R"({ "length": 2, "tracks": [
        { "property": "position", "curve": "Linear", "keys": [[0, [0, 0]], [1, [10, 20]]] },
        { "property": "scale", "keys": [[0, 1], [1, 3]] },
        { "path": "Bulb", "property": "color.g", "curve": "Linear", "keys": [[0, 1], [1, 0]] },
        { "path": "Bulb", "property": "alpha", "curve": "Step", "keys": [[0, 1], [1, 0.5]] },
        { "path": "Bulb", "property": "active", "keys": [[0, true], [1.5, false]] },
        { "path": "Nobody", "property": "rotation", "keys": [[0, 1]] } ],
        "events": [{ "time": 0.5, "name": "Ping" }, { "time": 0, "name": "Start" }] })");
    SceneObject& door = SceneObject::Create("door");
    // The position keys hold only x and y, so this z of 7 must survive the clip.
    door.GetTransform().SetLocalPosition({0, 0, 7});
    SceneObject& bulb = SceneObject::Create("Bulb", &door);
    Lamp& lamp = bulb.AddComponent<Lamp>();
    ClipPlayer& player = door.AddComponent<ClipPlayer>();
    player.AddClip("open", AssetLibrary::Shared().Load<Clip>("open"));
    EXPECT_EQ(player.Length("open"), 2);
    std::string events;
    player.onClipEvent = [&](const std::string& name) { events += name + " "; };

    // The time is a fraction of the length: 0.25 of 2 seconds is 0.5 s, halfway between the keys
    // at 0 and 1, which gives x = 5 and y = 10.
    player.SampleAt(0.25f, "open");
    EXPECT_EQ(door.GetTransform().LocalPosition(), (Vector3{5, 10, 7}));
    EXPECT_EQ(door.GetTransform().LocalScale(), (Vector3{2, 2, 1}));
    EXPECT_EQ(lamp.color, (Color{1, 0.5f, 1, 1}));
    player.SampleAt(1, "open");
    EXPECT_EQ(lamp.color, (Color{1, 0, 1, 0.5f}));
    EXPECT_FALSE(bulb.IsSwitchedOn());
    // Sampling passes both event times, yet must not report them.
    EXPECT_EQ(events, "");

    player.Play("open", ClipPlayer::Wrap::Loop);
    // Play applies the pose at time 0 at once, before a step, which switches the bulb on again.
    EXPECT_TRUE(bulb.IsSwitchedOn());
    for (int frame = 0; frame < 9; ++frame)
        world.Step(0.25f);
    // Nine steps make 2.25 s, which is 0.25 s into the second round: 10 * 0.25 = 2.5. "Start" is
    // therefore heard twice and "Ping" once.
    EXPECT_FLOAT_EQ(door.GetTransform().LocalPosition().x, 2.5f);
    EXPECT_EQ(events, "Start Ping Start ");
    player.Play("no such clip");
    EXPECT_FALSE(player.IsPlaying());
    // Neither the track for the absent "Nobody" nor the unknown clip name may log anything.
    EXPECT_EQ(log.Text(), "");
}

TEST(Clips, MayBeDroppedByTheirOwnEvents)
{
    World world;
    AssetFolder assets;
    assets.Write("clips/flash.json", R"({ "loop": true,
        "events": [{ "time": 0, "name": "first" }, { "time": 0, "name": "second" }] })");
    ClipPlayer& player = SceneObject::Create("lamp").AddComponent<ClipPlayer>();
    player.SetDefaultClip(AssetLibrary::Shared().Load<Clip>("flash"));
    std::string events;
    player.onClipEvent = [&](const std::string& name) {
        events += name + " ";
        player.Stop();
        player.SetDefaultClip(nullptr);
        // Nothing in this test holds the clip any more at this point, but "second" is still to
        // come. The player has to keep the clip alive until its events are delivered.
        AssetLibrary::Shared().DropUnused();
    };
    player.Play();
    EXPECT_EQ(events, "first second ");
}

TEST(Curves, EaseBetweenKeysAndRestOutside)
{
    const Curve line = Curve::Linear(1, 10, 3, 20);
    EXPECT_FLOAT_EQ(line.Evaluate(0), 10);
    // A quarter of the way from 1 to 3, so 10 + 0.25 * 10 = 12.5.
    EXPECT_FLOAT_EQ(line.Evaluate(1.5f), 12.5f);
    EXPECT_FLOAT_EQ(line.Evaluate(9), 20);
    const Curve soft{{{0, 0, 0, 0}, {1, 1, 0, 0}}};
    // Flat tangents give 3t² - 2t³: 0.1875 - 0.03125 = 0.15625 at t = 0.25.
    EXPECT_FLOAT_EQ(soft.Evaluate(0.25f), 0.15625f);
    EXPECT_FLOAT_EQ(Curve().Evaluate(1), 0);
}

} // namespace
} // namespace vorpex

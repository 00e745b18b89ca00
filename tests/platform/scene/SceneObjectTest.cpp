/*
 * Checks the life of scene objects: callbacks, destruction, references, cloning, parents,
 * routines, fixed steps and rectangles. Diarist components write their callbacks to one shared
 * diary, which the tests read and empty between steps. A Diarist can also run an action or throw
 * within a chosen callback, which lets the tests change the tree while the world is walking
 * through it. Objects from Make start inactive, so a test has to activate them before their
 * callbacks arrive.
 */
#include "platform/scene/SceneObject.h"
#include "platform/scene/Describe.h"
#include "platform/scene/World.h"

#include "platform/base/Log.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

// Shared by all Diarists, so that the order between different objects shows. It has to be emptied
// before a test relies on it.
std::string diary;

/// Writes down every callback that it gets.
class Diarist : public Component
{
public:
    std::string letter = "a";
    std::vector<Ref<Diarist>> friends;
    Ref<SceneObject> place;
    // Names of events, such as "frame". A callback whose event equals failsIn throws, and one that
    // equals actsIn runs the action, which must be set by then.
    std::string failsIn;
    std::string actsIn;
    std::function<void()> action;

    void Describe(FieldVisitor& fields) override { VORPEX_FIELDS(fields, letter, friends, place); }

protected:
    void OnCreated() override
    {
        RequestFrames();
        Write("created");
    }
    void OnStarted() override { Write("started"); }
    void OnEnabled() override { Write("enabled"); }
    void OnDisabled() override { Write("disabled"); }
    void OnFrame(float) override { Write("frame"); }
    void OnRectChanged() override { Write("rect"); }
    void OnChildrenChanged() override { Write("children"); }
    void OnDestroyed() override { Write("destroyed"); }

private:
    void Write(const std::string& event)
    {
        // The entry comes first, so the diary shows a callback even if its action destroys things
        // or it throws.
        diary += letter + ":" + event + " ";
        if (event == actsIn)
            action();
        if (event == failsIn)
            throw std::runtime_error("no ink");
    }
};

struct SceneObjects : testing::Test {
    SceneObjects() { diary.clear(); }
    static Diarist& Make(const char* letter, SceneObject* parent = nullptr)
    {
        SceneObject& object = SceneObject::Create(letter, parent);
        // Switched off before the component is added, so that OnCreated waits and the letter is
        // set before the first entry.
        object.SetActive(false);
        Diarist& made = object.AddComponent<Diarist>();
        made.letter = letter;
        return made;
    }
    // Returns the entries and leaves the diary empty, so each check sees what happened since the
    // last one.
    static std::string ReadDiary() { return std::exchange(diary, {}); }
    World world;
};

TEST_F(SceneObjects, GetTheirCallbacksInOrder)
{
    Diarist& a = Make("a");
    Diarist& b = Make("b", &a.Object());
    b.Object().SetActive(true);
    // Active itself, but under an inactive parent: nothing happens yet.
    EXPECT_EQ(ReadDiary(), "");

    a.Object().SetActive(true);
    // The whole tree is created before any of it is enabled, so OnEnabled can count on the others'
    // OnCreated.
    EXPECT_EQ(ReadDiary(), "a:created b:created a:enabled b:enabled ");
    world.Step(0.1f);
    // OnStarted waits for the next step and comes to both before the first frame.
    EXPECT_EQ(ReadDiary(), "a:started b:started a:frame b:frame ");
    b.SetEnabled(false);
    world.Step(0.1f);
    EXPECT_EQ(ReadDiary(), "b:disabled a:frame ");
    b.SetEnabled(true);
    world.Step(0.1f);
    // Enabling again repeats neither "created" nor "started".
    EXPECT_EQ(ReadDiary(), "b:enabled a:frame b:frame ");

    const Ref<Diarist> reference(b);
    a.Object().Destroy();
    // The second call must change nothing, or the diary below would hold entries twice.
    a.Object().Destroy();
    // References are empty right after Destroy, without waiting for a step, and using one throws
    // instead of reaching a dead object.
    EXPECT_FALSE(reference);
    EXPECT_THROW(reference->IsActive(), MissingReference);
    EXPECT_EQ(ReadDiary(), "a:disabled b:disabled a:destroyed b:destroyed ");
    world.Step(0.1f);
    EXPECT_EQ(ReadDiary(), "");
    EXPECT_TRUE(world.Roots().empty());
}

TEST_F(SceneObjects, HearOfTheirEndWhateverCallbacksDoMeanwhile)
{
    SceneObject& parent = SceneObject::Create("parent");
    Diarist& a = Make("a", &parent);
    Diarist& b = Make("b", &parent);
    a.Object().SetActive(true);
    b.Object().SetActive(true);
    world.Step(0.1f);
    ReadDiary();

    // All of them are being switched off when the first destroys the second.
    a.actsIn = "disabled";
    a.action = [&b] { b.Object().Destroy(); };
    parent.SetActive(false);
    // b hears "disabled" once, although both its parent's switch and its own destruction ask for
    // it, and always before "destroyed".
    EXPECT_EQ(ReadDiary(), "a:disabled b:disabled b:destroyed ");
    world.Step(0.1f);

    // A component that removes itself while it is being removed.
    a.actsIn = "destroyed";
    a.action = [&a] { a.Object().RemoveComponent(a); };
    a.Object().RemoveComponent(a);
    // The inner removal must not start a second round. There is no "disabled" either, since the
    // parent is already switched off.
    EXPECT_EQ(ReadDiary(), "a:destroyed ");
}

TEST_F(SceneObjects, MayBeDestroyedByTheParentThatTheyLeave)
{
    Diarist& home = Make("a");
    home.Object().SetActive(true);
    Diarist& child = Make("b", &home.Object());
    child.Object().SetActive(true);
    ReadDiary();
    home.actsIn = "children";
    home.action = [&child] { child.Object().Destroy(); };
    // The old parent hears of its lost child during this call and destroys it while the move is
    // still under way.
    child.Object().SetParent(nullptr);
    EXPECT_EQ(ReadDiary(), "a:children b:disabled b:destroyed ");
    world.Step(0.1f);
    // The moved child was on its way to becoming a root; once destroyed it must not stay in the
    // list.
    EXPECT_EQ(world.Roots(), (std::vector<SceneObject*>{&home.Object()}));
}

TEST_F(SceneObjects, GoOnAfterAFailingCallback)
{
    Diarist& a = Make("a");
    Diarist& b = Make("b");
    a.failsIn = "frame";
    a.Object().SetActive(true);
    b.Object().SetActive(true);
    ReadDiary();
    LogCapture log;
    world.Step(0.1f);
    // The exception from a must stop neither the step nor b's frame; it ends up in the log.
    EXPECT_EQ(ReadDiary(), "a:started b:started a:frame b:frame ");
    EXPECT_TRUE(log.Contains("no ink")) << log.Text();
}

TEST_F(SceneObjects, CopyWithTheirInnerReferences)
{
    Diarist& a = Make("a");
    Diarist& b = Make("b", &a.Object());
    Diarist& outside = Make("c");
    a.friends = {b, outside, nullptr};
    a.place = b.Object();
    b.friends = {a};

    SceneObject& copy = a.Object().Clone();
    Diarist& copyOfA = *copy.GetComponent<Diarist>();
    Diarist& copyOfB = *copy.Child(0).GetComponent<Diarist>();
    EXPECT_NE(&copyOfA, &a);
    // References into the copied tree lead to the copies, those to objects outside keep their
    // target, and null stays null.
    EXPECT_EQ(copyOfA.friends, (std::vector<Ref<Diarist>>{copyOfB, outside, nullptr}));
    EXPECT_EQ(copyOfA.place, &copy.Child(0));
    EXPECT_EQ(copyOfB.friends, (std::vector<Ref<Diarist>>{copyOfA}));
    EXPECT_EQ(copyOfB.letter, "b");
}

TEST_F(SceneObjects, KeepTheirPlaceInTheWorldUnderANewParent)
{
    SceneObject& parent = SceneObject::Create("parent");
    parent.GetTransform().SetLocalPosition({3, 4, 1});
    parent.GetTransform().SetLocalRotation(90);
    parent.GetTransform().SetLocalScale(2);
    SceneObject& child = SceneObject::Create("child");
    child.GetTransform().SetPosition({5, 6, 2});
    child.GetTransform().SetRotation(30);

    // The local values are recomputed so that the world ones stay. The offset (2, 2), turned back
    // by 90 degrees and halved, becomes (1, -1), and the local rotation becomes 30 - 90 = -60.
    child.SetParent(&parent);
    const Vector3 place = child.GetTransform().Position();
    EXPECT_NEAR(place.x, 5, 1e-5);
    EXPECT_NEAR(place.y, 6, 1e-5);
    EXPECT_FLOAT_EQ(place.z, 2);
    EXPECT_FLOAT_EQ(child.GetTransform().Rotation(), 30);
    EXPECT_FLOAT_EQ(child.GetTransform().WorldScale().x, 1);

    parent.GetTransform().SetLocalPosition({4, 4, 1});
    EXPECT_NEAR(child.GetTransform().Position().x, 6, 1e-5);
    // A parent can't go below its own child, as that would close a ring.
    EXPECT_THROW(parent.SetParent(&child), std::logic_error);

    child.SetParent(nullptr);
    parent.GetTransform().SetLocalScale(0); // a popup that is about to open
    child.SetParent(&parent);
    parent.GetTransform().SetLocalScale(2);
    // Under a scale of 0 no local scale can keep the world scale of 1. The child keeps its local 1
    // instead of dividing by zero, so it shows at 1 * 2 once the parent has opened.
    EXPECT_FLOAT_EQ(child.GetTransform().WorldScale().x, 2);
}

TEST_F(SceneObjects, StepRoutinesFromTheNextFrameUntilTheirHostIsGone)
{
    SceneObject& host = SceneObject::Create("host");
    int steps = 0;
    // A routine runs once per frame while it returns true. This one ends in the second frame,
    // where steps is already 12.
    host.StartRoutine([&] { return ++steps < 2; });
    host.StartRoutine([&] {
        steps += 10;
        // The comma adds 100 and then returns false, so this routine runs a single time.
        host.StartRoutine([&] { return steps += 100, false; });
        return true;
    });
    world.Step(0.1f);
    // 1 + 10: the routine started during this frame waits for the next.
    EXPECT_EQ(steps, 11);
    world.Step(0.1f);
    // 11 + 1 + 10 + 100: the inner routine of the first frame has run, that of the second is still
    // waiting.
    EXPECT_EQ(steps, 122);
    host.Destroy();
    world.Step(0.1f);
    // Neither the endless routine nor the waiting one outlives the host.
    EXPECT_EQ(steps, 122);
}

TEST_F(SceneObjects, RunFixedStepsByGameTime)
{
    struct Counter : Component {
        int steps = 0;
        Counter() { RequestFixedSteps(); }
        void OnFixedStep() override { ++steps; }
    };
    Counter& counter = SceneObject::Create("counter").AddComponent<Counter>();
    world.Step(0.05f);
    // The counts fit fixed steps of 0.02 s: 0.05 s holds two, and the rest of 0.01 s is kept.
    EXPECT_EQ(counter.steps, 2);
    world.SetTimeScale(2);
    world.Step(0.05f);
    // At double speed 0.1 s of game time are added, 0.15 s in all, which holds seven steps.
    EXPECT_EQ(counter.steps, 7);
    world.Step(60); // a long sleep counts as a third of a second
    // A third of a second at double speed is 0.667 s, about 33 steps; the kept rest may add one.
    EXPECT_LE(counter.steps, 7 + 34);
}

TEST_F(SceneObjects, StretchWithTheirParentEvenWhenASiblingVanishes)
{
    RectTransform& parent =
        *SceneObject::Create("parent", nullptr, SceneObject::Space::Interface).GetRectTransform();
    Diarist& listener = parent.Object().AddComponent<Diarist>();
    std::vector<RectTransform*> children;
    for (const char* letter : {"b", "c"}) {
        SceneObject& child = SceneObject::Create(letter, &parent.Object(), SceneObject::Space::Interface);
        children.push_back(child.GetRectTransform());
        children.back()->Stretch();
    }
    Diarist& first = children[0]->Object().AddComponent<Diarist>();
    first.actsIn = listener.actsIn = "rect";
    // Destroys the first child while the parent's change is still being announced.
    first.action = [&first] { first.Object().Destroy(); };
    float seen = 0;
    listener.action = [&] { seen = children[1]->Size().x; };

    parent.SetSizeDelta({300, 200});
    // The listener on the parent reads the second child's size, so the sizes of the children must
    // be settled before any callback runs.
    EXPECT_EQ(seen, 300); // known before the first callback
    EXPECT_EQ(children[1]->Size(), (Vector2{300, 200}));
}

TEST(Rectangles, FollowAnchorsPivotsAndParents)
{
    World world;
    // This test doesn't use the SceneObjects fixture, so it empties the diary itself.
    diary.clear();
    SceneObject& canvas = SceneObject::Create("canvas", nullptr, SceneObject::Space::Interface);
    RectTransform& parent = *canvas.GetRectTransform();
    parent.SetSizeDelta({1000, 500});
    SceneObject& panel = SceneObject::Create("panel", &canvas, SceneObject::Space::Interface);
    RectTransform& rect = *panel.GetRectTransform();
    panel.AddComponent<Diarist>();
    diary.clear();

    rect.SetAnchors({0, 0}, {1, 0});
    rect.SetPivot({0, 0});
    rect.SetOffsetMin({10, 20});
    rect.SetOffsetMax({-10, 70});
    // The anchors span the lower edge: the width is 1000 - 10 - 10 = 980 and the height 70 - 20 =
    // 50. With the pivot in the lower left corner, the rectangle starts at 0, 0.
    EXPECT_EQ(rect.GetRect(), (Rect{0, 0, 980, 50}));
    // The canvas is centred on the origin, so its lower left corner is (-500, -250); adding the
    // offset (10, 20) gives this point.
    EXPECT_EQ(rect.WorldCorners()[0], (Vector2{-490, -230}));
    EXPECT_EQ(rect.WorldCorners()[2], (Vector2{490, -180}));

    diary.clear();
    parent.SetSizeDelta({800, 500});
    // One change of the parent brings one callback. The offsets stay, and the width follows: 800 -
    // 20 = 780.
    EXPECT_EQ(diary, "a:rect ");
    EXPECT_EQ(rect.Size(), (Vector2{780, 50}));
    EXPECT_EQ(rect.OffsetMax(), (Vector2{-10, 70}));

    rect.SetLocalPosition({1, 2, 0});
    EXPECT_EQ(rect.LocalPosition(), (Vector3{1, 2, 0}));
    panel.SetParent(nullptr); // keeps what is seen
    // Without a parent there is nothing to stretch over, so the size seen so far has to be taken
    // over as the panel's own.
    EXPECT_EQ(rect.Size(), (Vector2{780, 50}));
    EXPECT_EQ(rect.Position(), (Vector3{1, 2, 0}));
}

} // namespace
} // namespace vorpex

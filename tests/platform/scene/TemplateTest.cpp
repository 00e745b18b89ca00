/*
 * Checks how JSON files become objects, components, data assets and scenes, and how records are
 * written and read as text. The tests write files to an AssetFolder, load them through the shared
 * AssetLibrary, and inspect the Probe components that result. Probe has a field of nearly every
 * kind that Describe can hand to a reader, including references and assets. Mistakes are collected
 * in a LogCapture, so an empty log is part of what success means here.
 */
#include "platform/scene/Template.h"
#include "platform/scene/DataAsset.h"
#include "platform/scene/RecordText.h"
#include "platform/scene/World.h"

#include "platform/base/Log.h"
#include "support/AssetFolder.h"

#include <gtest/gtest.h>

namespace vorpex
{

enum class ProbeMood { Calm, Wild };
VORPEX_ENUM_NAMES(ProbeMood, Calm, Wild);

namespace
{

// A plain record needs no base class to be used as a field or list entry; its Describe is enough.
struct Spot {
    Vector2 place;
    float size = 1;
    void Describe(FieldVisitor& fields) { VORPEX_FIELDS(fields, place, size); }
};

class Recipe : public DataAsset
{
public:
    int minutes = 0;
    std::shared_ptr<Recipe> next;
    void Describe(FieldVisitor& fields) override { VORPEX_FIELDS(fields, minutes, next); }
};
class Soup : public Recipe
{
public:
    std::string broth;
    void Describe(FieldVisitor& fields) override
    {
        // Without the call to the base, "minutes" and "next" would be unknown fields in a
        // TestSoup.
        Recipe::Describe(fields);
        VORPEX_FIELDS(fields, broth);
    }
};
// The name is what "type" in a data file refers to; it need not match the class.
const RegisterDataAsset<Soup> soupRegistration("TestSoup");

class Probe : public Component
{
public:
    int count = 3;
    Color color;
    ProbeMood mood = ProbeMood::Calm;
    std::vector<Spot> spots;
    Ref<SceneObject> object;
    Ref<Probe> other;
    std::shared_ptr<Template> bullet;
    std::shared_ptr<Recipe> recipe;
    std::vector<std::shared_ptr<Recipe>> menu;
    // Counted in OnCreated, so it tells how much of the tree stood when the component came alive.
    std::size_t childrenAtCreation = 0;

    void Describe(FieldVisitor& fields) override
    {
        VORPEX_FIELDS(fields, count, color, mood, spots, object, other, bullet, recipe, menu);
    }

protected:
    void OnCreated() override { childrenAtCreation = Object().ChildCount(); }
};
// Templates use this name as the member that adds the component.
const RegisterComponent<Probe> probeRegistration("TestProbe");

struct Templates : testing::Test {
    SceneObject& Make(const char* path, Template::Start start = Template::Start::Active)
    {
        const auto found = AssetLibrary::Shared().Load<Template>(path);
        // Returns a reference, so it can't report failure with null. The exception carries the
        // log, which makes the reason appear in the test's output.
        if (!found)
            throw std::runtime_error(log.Text());
        return found->Instantiate(nullptr, start);
    }
    AssetFolder assets;
    World world;
    LogCapture log;
};

TEST_F(Templates, FillObjectsComponentsAndReferences)
{
    // No name is given, so the object is called "Bullet" after its file.
    assets.Write("templates/Bullet.json", R"({ "position": [1, 2, 3], "scale": 2, "layer": 9 })");
    assets.Write("data/soups/leek.json", R"({ "type": "TestSoup", "minutes": 20, "broth": "leek" })");
    assets.Write("templates/Shop.json", R"({
        // Comments are welcome.
        "name": "Shop",
        "TestProbe": {
            "color": "#FF000080", "mood": "Wild", "spots": [{ "place": [1, 2] }, { "size": 5, "place": 3 }],
            "object": "Inner", "other": "Panel/Button", "bullet": "Bullet", "recipe": "soups/leek"
        },
        "children": [
            { "name": "Panel", "children": [
                { "name": "Button", "TestProbe": { "other": "/Shop", "object": "..", "count": 7,
                    "recipe": { "type": "TestSoup", "next": "soups/leek" } } } ] },
            { "name": "Inner", "active": false }
        ]
    })");
    SceneObject& shop = Make("Shop");
    EXPECT_EQ(log.Text(), "");
    Probe& probe = *shop.GetComponent<Probe>();
    Probe& button = *shop.FindChild("Panel/Button")->GetComponent<Probe>();
    // Fields that the JSON leaves out keep the initial value of the class.
    EXPECT_EQ(probe.count, 3);
    // The digits are red, green, blue and alpha: hexadecimal 80 is 128.
    EXPECT_EQ(ToColor32(probe.color), (Color32{255, 0, 0, 128}));
    EXPECT_EQ(probe.mood, ProbeMood::Wild);
    ASSERT_EQ(probe.spots.size(), 2u);
    // A single number fills both parts of a vector.
    EXPECT_EQ(probe.spots[1].place, (Vector2{3, 3}));
    EXPECT_EQ(probe.object, shop.FindChild("Inner"));
    EXPECT_EQ(probe.other, &button);
    // The component sees both children although "children" comes after it in the file: the tree is
    // complete before OnCreated runs.
    EXPECT_EQ(probe.childrenAtCreation, 2u);
    // "/Shop" begins at the root, while ".." in the next check is the parent. A path to an object
    // also serves for a reference to its component.
    EXPECT_EQ(button.other, &probe);
    EXPECT_EQ(button.object, shop.FindChild("Panel"));
    EXPECT_EQ(dynamic_cast<Soup&>(*probe.recipe).broth, "leek");
    EXPECT_EQ(button.recipe->next, probe.recipe); // one file is one object

    SceneObject& bullet = probe.bullet->Instantiate(&button.Object());
    EXPECT_EQ(bullet.Name(), "Bullet");
    EXPECT_EQ(bullet.Layer(), 9);
    EXPECT_EQ(bullet.GetTransform().LocalPosition(), (Vector3{1, 2, 3}));
}

TEST_F(Templates, NestAndChangeOthers)
{
    // The label refers to its parent by the name it has in this file, which Menu.json changes.
    assets.Write("templates/Button.json",
                 R"({ "name": "Button", "size": [200, 80], "TestProbe": { "count": 1 },
        "children": [{ "name": "Label", "anchors": "stretch", "TestProbe": { "other": "Button" } }] })");
    assets.Write("templates/Menu.json", R"({ "name": "Menu", "size": [1000, 500], "children": [
        { "template": "Button", "name": "Close", "anchors": "top stretch", "size": [-10, 60],
          "TestProbe": { "color": "white" }, "changes": { "Label": { "TestProbe": { "count": 5 } } } } ] })");
    SceneObject& menu = Make("Menu");
    EXPECT_EQ(log.Text(), "");
    SceneObject& close = *menu.FindChild("Close");
    SceneObject& label = *close.FindChild("Label");
    // The menu sets only the colour of this component; the count from Button.json has to remain.
    EXPECT_EQ(close.GetComponent<Probe>()->count, 1);
    // "changes" reaches a child inside the nested template by its path.
    EXPECT_EQ(label.GetComponent<Probe>()->count, 5);
    // The reference still finds the button, though it is now called "Close".
    EXPECT_EQ(label.GetComponent<Probe>()->other, close.GetComponent<Probe>());
    // "top stretch" takes the menu's width plus the size, 1000 - 10 = 990, at a height of 60; the
    // label then fills that.
    EXPECT_EQ(label.GetRectTransform()->Size(), (Vector2{990, 60}));
}

TEST_F(Templates, PlaceRectangles)
{
    // Margins run left, top, right, bottom: [10, 20, 30, 40] leaves 1000 - 10 - 30 = 960 by 500 -
    // 20 - 40 = 440, starting at (10, 40). In the "bottom stretch" example the margin of 5 acts on
    // the stretched width, while the height comes from the size.
    const struct {
        const char* members;
        Rect inParent; // of 1000 x 500, counted from its lower left corner
    } examples[] = {
        {R"("size": [100, 50])", {450, 225, 100, 50}},
        {R"("anchors": "top left", "pivot": "top left", "position": [10, -20], "size": [100, 50])",
         {10, 430, 100, 50}},
        {R"("anchors": "stretch")", {0, 0, 1000, 500}},
        {R"("anchors": "stretch", "margins": [10, 20, 30, 40])", {10, 40, 960, 440}},
        {R"("anchors": "bottom stretch", "pivot": "bottom", "margins": 5, "size": [0, 50])", {5, 0, 990, 50}},
        {R"("anchors": [0.5, 0, 1, 1])", {500, 0, 500, 500}},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.members);
        assets.Write("templates/Rect.json",
                     std::string(R"({"size": [1000, 500], "children": [{)") + example.members + "}]}");
        SceneObject& parent = Make("Rect");
        const auto corners = parent.Child(0).GetRectTransform()->WorldCorners();
        // World corners count from the parent's centre at the origin; adding half its size moves
        // them to its lower left corner.
        const Vector2 corner = corners[0] + Vector2{500, 250};
        EXPECT_EQ(Rect::FromMinMax(corner, corners[2] + Vector2{500, 250}), example.inParent);
        parent.Destroy();
        // Rect.json gets new text in the next round, so the loaded template mustn't be found
        // again.
        AssetLibrary::Shared().DropUnused();
    }
    EXPECT_EQ(log.Text(), "");
}

TEST_F(Templates, ReportEachMistakeAndLoadTheRest)
{
    assets.Write("templates/Loop.json", R"({ "children": [{ "template": "Loop" }, { "name": "Other" }] })");
    // Each mistake must be logged with its file, object and field, and must cost no more than the
    // part it is in.
    assets.Write("templates/Bad.json", R"({ "name": "Bad", "colour": 1, "Prope": {}, "size": "big",
        "TestProbe": { "count": "many", "mood": "Mild", "spots": [{ "plaice": 1 }], "other": "Nobody",
                       "object": "Twin", "bullet": "Missing", "color": "#12345", "kount": 1 },
        "children": [{ "name": "Twin" }, { "name": "Box", "children": [{ "name": "Twin",
            "space": "wold", "TestProbe": { "count": 5000000000, "menu": [{ "type": "TestSoup", "minutes": "ten" }] } }] }] })");
    assets.Write("templates/Broken.json", "{\n \"name\": oops }");
    SceneObject& bad = Make("Bad");
    // "many" isn't a number, so the field keeps its initial value.
    EXPECT_EQ(bad.GetComponent<Probe>()->count, 3);
    // The objects below are built in spite of the mistakes above them.
    EXPECT_TRUE(bad.FindChild("Box/Twin"));
    for (const char* part : {
             "templates/Bad.json: Bad: there is no member \"colour\"",
             "Bad: there is no component \"Prope\"",
             "Bad.size: must be [x, y]",
             "Bad, TestProbe.count: must be a whole number",
             "TestProbe.mood: must be one of Calm, Wild, not \"Mild\"",
             "TestProbe.spots[0]: has no field \"plaice\"",
             "TestProbe.other: there is no object \"Nobody\"",
             "TestProbe.bullet: Can't load template \"Missing\"",
             "TestProbe.color: must be a colour",
             "TestProbe: has no field \"kount\"",
             "Bad/Box: \"space\" must be",
             "Twin, TestProbe.count: is too large",
             "Twin, TestProbe.menu[0]: TestSoup.minutes: must be a whole number",
         })
        EXPECT_TRUE(log.Contains(part)) << part << "\nis missing in\n" << log.Text();

    log.Clear();
    // The template that contains itself is left out, while its sibling is still made.
    EXPECT_TRUE(Make("Loop").FindChild("Other"));
    EXPECT_TRUE(log.Contains("\"Loop\" contains itself")) << log.Text();
    EXPECT_FALSE(AssetLibrary::Shared().Load<Template>("Broken"));
    EXPECT_TRUE(log.Contains("templates/Broken.json")) << log.Text();
    EXPECT_TRUE(log.Contains("line 2")) << log.Text();
}

TEST(Records, AreWrittenAndReadAsCompactText)
{
    struct Event {
        int id = 0;
        std::string name;
        ProbeMood mood = ProbeMood::Wild;
        std::vector<Spot> spots;
        bool isOver = false;
        void Describe(FieldVisitor& fields) { VORPEX_FIELDS(fields, id, name, mood, spots, isOver); }
    };
    Event event{3, "Spring", ProbeMood::Wild, {{{1, 2.5f}, 3}, {}}};
    const std::string text = FieldWriter::Write(event).Write();
    // Records hold an enum by its number, so Wild becomes 1, where templates use names. Default
    // values are written too, as the second spot shows.
    EXPECT_EQ(text, R"({"id":3,"name":"Spring","mood":1,"spots":[{"place":[1,2.5],"size":3},)"
                    R"({"place":[0,0],"size":1}],"isOver":false})");
    Event read;
    ASSERT_TRUE(ReadRecord(text, read));
    // Event has no comparison of its own, so both are compared by their text.
    EXPECT_EQ(FieldWriter::Write(read).Write(), text);
    // A field of the wrong type or an unknown one doesn't make the record fail: id keeps its 3 and
    // isOver is still taken.
    EXPECT_TRUE(ReadRecord(R"({"id":"many","isOver":true,"unheard":1})", read));
    EXPECT_EQ(read.id, 3);
    EXPECT_TRUE(read.isOver);
    // The outermost value must be an object.
    EXPECT_FALSE(ReadRecord("[]", read));
}

TEST_F(Templates, BecomeAliveOnlyWhenActivated)
{
    assets.Write("templates/Sleeper.json", R"({ "TestProbe": {}, "children": [{}] })");
    SceneObject& sleeper = Make("Sleeper", Template::Start::Inactive);
    // OnCreated hasn't run, so the count is still its initial 0; activation below runs it with the
    // child in place.
    EXPECT_EQ(sleeper.GetComponent<Probe>()->childrenAtCreation, 0u);
    sleeper.SetActive(true);
    EXPECT_EQ(sleeper.GetComponent<Probe>()->childrenAtCreation, 1u);
}

TEST_F(Templates, ScenesComeAndGoTogether)
{
    // A refers to an object below B, which comes later in the file, so references can be resolved
    // only when the whole scene has been made.
    assets.Write("scenes/Main.json", R"({ "objects": [
        { "name": "A", "TestProbe": { "other": "B/C" } }, { "name": "B", "children": [{ "name": "C", "TestProbe": {} }] } ] })");
    SceneObject::Create("Stays");
    EXPECT_TRUE(world.LoadScene("Main"));
    // "Stays" was made first, then A and B follow in the order of the file.
    ASSERT_EQ(world.Roots().size(), 3u);
    EXPECT_EQ(world.Roots()[1]->GetComponent<Probe>()->other,
              world.Roots()[2]->Child(0).GetComponent<Probe>());
    EXPECT_EQ(log.Text(), "");
    world.UnloadScene("Main");
    // The scene's objects leave the list at once, without a step; the one made outside the scene
    // remains.
    EXPECT_EQ(world.Roots().size(), 1u);
    EXPECT_FALSE(world.LoadScene("Nowhere"));
    EXPECT_TRUE(log.Contains("scenes/Nowhere.json"));
}

} // namespace
} // namespace vorpex

/*
 * Checks that fields described as required are reported when a template, scene or data asset
 * leaves them empty. Signpost and SignpostLooks declare such fields in Describe, the tests write
 * JSON that omits some, and ExpectReports compares the log with the expected places. The kinds of
 * file differ in what follows: a template still loads, but a scene refuses to start.
 */
#include "platform/base/Log.h"
#include "platform/scene/DataAsset.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "support/AssetFolder.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

struct Signpost : Component {
    Ref<SceneObject> arm;
    Ref<SceneObject> lamp;
    std::vector<Ref<Transform>> feet;
    void Describe(FieldVisitor& fields) override
    {
        // A required list must have entries, and none of them may be empty: the examples expect
        // "feet" for a missing list and "feet[1]" for an empty second entry.
        VORPEX_REQUIRED_FIELDS(fields, arm, feet);
        VORPEX_FIELDS(fields, lamp);
    }
};
VORPEX_COMPONENT(Signpost);

struct SignpostLooks : DataAsset {
    std::string caption;
    std::shared_ptr<Template> post;
    void Describe(FieldVisitor& fields) override { VORPEX_REQUIRED_FIELDS(fields, caption, post); }
};
VORPEX_DATA_ASSET(SignpostLooks);

struct RequiredFields : testing::Test {
    World world;
    AssetFolder assets;
    LogCapture log;

    void ExpectReports(const std::vector<std::string>& places)
    {
        std::string wanted;
        for (const std::string& place : places)
            wanted += "error: " + place + ": is required, but not set.\n";
        // The whole text is compared, so an extra report or another order fails too. Clearing it
        // afterwards lets the next example start with an empty log.
        EXPECT_EQ(log.Text(), wanted);
        log.Clear();
    }
};

TEST_F(RequiredFields, LeftEmptyByATemplateAreReportedWithTheirPlace)
{
    // The part lacks its arm. Marked as incomplete, it isn't reported itself; the template that
    // uses it must fill the gap or be reported in its place.
    assets.Write("templates/Part.json", R"({ "incomplete": true, "Signpost": { "feet": ["."] } })");
    const struct {
        const char* why;
        const char* child;
        std::vector<std::string> fields;
    } examples[] = {
        {"the lamp is optional", R"("Signpost": { "arm": ".", "feet": ["."] })", {}},
        {"not named", R"("Signpost": {})", {"arm", "feet"}},
        {"named, but empty", R"("Signpost": { "arm": null, "feet": [".", ""] })", {"arm", "feet[1]"}},
        {"a part that is completed", R"("template": "Part", "Signpost": { "arm": "." })", {}},
        {"a part that isn't", R"("template": "Part")", {"arm"}},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        // Road.json is rewritten for every example, so the template loaded from the previous text
        // has to leave the library first.
        AssetLibrary::Shared().DropUnused();
        assets.Write("templates/Road.json",
                     std::string(R"({ "children": [{ "name": "Post", )") + example.child + " }] }");
        EXPECT_TRUE(AssetLibrary::Shared().Load<Template>("Road")) << "the rest still loads";
        std::vector<std::string> places;
        for (const std::string& field : example.fields)
            places.push_back("templates/Road.json: Road/Post, Signpost." + field);
        ExpectReports(places);
    }
}

TEST_F(RequiredFields, AreCheckedInScenesAndRecordsToo)
{
    assets.Write("scenes/Road.json", R"({ "objects": [{ "name": "Post", "Signpost": { "arm": "." } }] })");
    EXPECT_FALSE(world.LoadScene("Road"));
    // A scene has no single root, so the path begins with a slash. The usual "error: " and ending
    // are added around this longer text.
    ExpectReports({"The scene \"Road\" can't start: scenes/Road.json: /Post, Signpost.feet"});

    assets.Write("data/Looks.json", R"({ "type": "SignpostLooks", "caption": "" })");
    AssetLibrary::Shared().Load<DataAsset>("Looks");
    // Reports follow the order in which Describe names the fields.
    ExpectReports({"data/Looks.json: SignpostLooks.caption", "data/Looks.json: SignpostLooks.post"});
}

} // namespace
} // namespace vorpex

/*
 * Plays an A/B test manager through whole runs of a game and compares the buckets it reports to
 * analytics with the expected letters. Play builds a new world and manager for each run, so a
 * player's bucket passes to the next run only through the save. The cases change the shared config
 * or a run's ad params and links, then read one text per run. Install puts config and save back
 * between table rows, but leaves the collected events alone.
 */
#include "services/abtests/KESABTestManager.h"

#include "core/save/KESDictionaryStorage.h"
#include "platform/base/Random.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "support/AdParams.h"
#include "support/ExpectedErrors.h"
#include "support/LoggedEvents.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::ElementsAre;

/// One run after the other on one save. The player is always drawn into "Old".
struct ABTests : testing::Test {
    ABTests() { Install(); }

    void Install()
    {
        save = {};
        prices = std::make_shared<KESABTestScriptableObject>();
        prices->testName = "Prices";
        // The second number is the weight and the last text is the name analytics gets. Weights 1
        // and 0 leave the draw no choice but Old, reported as A.
        prices->buckets = {{{0, 1, "Old"}, "A"}, {{1, 0, "New"}, "B"}};
        // An entry holds the param value, the index of the bucket it leads to, whether it is for
        // new players only and whether it works at once. Value 2 has neither flag, so it moves a
        // player to New, but only at the next start.
        prices->testCollapseConfig = {{1, 0, false, true}, {2, 1}, {3, 1, true}, {4, 1, false, true}};
        assets = {prices};
    }

    struct Run {
        int earlyAdParam = 0; // there before the tests are initialized
        int adParam = 0;
        std::pair<std::string, std::string> earlyLink;
        std::pair<std::string, std::string> link;
    };
    /// Answers the buckets as analytics gets them at the run's end.
    std::string Play(const Run& run)
    {
        World world;
        auto& manager = SceneObject::Create("Tests").AddComponent<KESABTestManager>();
        manager.scriptableObjectConfigs = assets;
        // Given at one of two moments: a nonzero earlyAdParam before the manager loads, otherwise
        // adParam after the tests are initialized. A run that names neither gives 0, which no
        // collapse entry lists.
        std::optional<GivenAdParams> adParams;
        if (run.earlyAdParam != 0)
            adParams.emplace(JsonObject{{"ABTestState", run.earlyAdParam}});
        manager.HandleLaunchUrl(run.earlyLink.first, run.earlyLink.second);
        // Must be asked before the save is rewritten below: only a run on an empty save counts as
        // a new player's.
        const bool isNewUser = !save.HasKey("Installed");
        manager.LoadMyData(save);
        manager.DoFirstUpdate();
        manager.InitializeTests(isNewUser);
        if (!adParams)
            adParams.emplace(JsonObject{{"ABTestState", run.adParam}});
        manager.HandleLaunchUrl(run.link.first, run.link.second);

        save = {};
        save.SetBool("Installed", true);
        manager.SaveMyData(save);
        JsonObject parameters;
        manager.PopulateTreasureDataParameters(parameters);
        return parameters["abtest_bucket"].TextOr("-");
    }

    std::shared_ptr<KESABTestScriptableObject> prices;
    std::vector<std::shared_ptr<KESABTestScriptableObject>> assets;
    KESDictionaryStorage save;
    LoggedEvents events;
};

TEST_F(ABTests, PlacePlayersByWeightAndForGood)
{
    // Weights 1 and 3 send 3 of 4 players to the second bucket, so about 300 of 400.
    prices->buckets[1].weight = 3;
    Random::Shared().Seed(5);
    int inSecond = 0;
    for (int player = 0; player < 400; ++player) {
        save = {};
        const std::string bucket = Play({});
        ASSERT_EQ(Play({}), bucket);
        ASSERT_THAT(events.Take(), ElementsAre("ab_TestName"));
        inSecond += bucket == "B";
    }
    EXPECT_NEAR(inSecond, 300, 30);
}

TEST_F(ABTests, TakeOnlyTheirTargets)
{
    using Test = KESABTest;
    const struct {
        const char* why;
        Test::UserTypes users;
        Test::UserPlatforms platforms;
        Test::UserDevices devices;
        const char* bucket;
    } examples[] = {
        {"a new player on an Android phone", Test::UserTypes::New, Test::UserPlatforms::Android,
         Test::UserDevices::Phone, "A"},
        {"not even in the second run", Test::UserTypes::Existing, Test::UserPlatforms::All,
         Test::UserDevices::All, "-"},
        {"another platform", Test::UserTypes::All, Test::UserPlatforms::iOS, Test::UserDevices::All, "-"},
        {"another device", Test::UserTypes::All, Test::UserPlatforms::All, Test::UserDevices::Tablet, "-"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        Install();
        prices->targetedUserTypes = example.users;
        prices->targetedUserPlatforms = example.platforms;
        prices->targetedUserDevices = example.devices;
        EXPECT_EQ(Play({}), example.bucket);
        // The save now has Installed in it, so this also shows that a player left out as new does
        // not slip in once he counts as existing.
        EXPECT_EQ(Play({}), example.bucket);
    }
}

TEST_F(ABTests, CollapseByAdParamsAndLinks)
{
    const struct {
        const char* why;
        std::vector<Run> runs;
        const char* buckets; // one for each run
        // Of all runs of a row together. The rows that stay in A lack the collapse event, and a
        // new player placed by an early param logs neither.
        std::vector<std::string> events = {"ab_TestName", "ab_TestNameCollapse"};
    } examples[] = {
        {"at the next start", {{.adParam = 2}, {}, {}}, "ABB"},
        {"at once", {{.adParam = 4}, {}}, "BB"},
        {"an unknown value", {{.adParam = 9}, {}}, "AA", {"ab_TestName"}},
        {"into the own bucket", {{.adParam = 1}}, "A", {"ab_TestName"}},
        {"for future players only", {{.adParam = 3}, {}}, "AA", {"ab_TestName"}},
        {"and this is one", {{.earlyAdParam = 3}, {}}, "BB", {}},
        {"a link in any letter case", {{.link = {"abteststate", "NEW"}}, {}}, "AB"},
        {"a link that starts the game", {{}, {.earlyLink = {"ab_TestNameCollapse", "b"}}}, "AB"},
        {"a link to another test", {{.link = {"Prices", "New"}}, {}}, "AA", {"ab_TestName"}},
        {"the ad params win", {{.adParam = 4, .link = {"ABTestState", "Old"}}, {}}, "BB"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        Install();
        std::string buckets;
        for (const Run& run : example.runs)
            buckets += Play(run);
        EXPECT_EQ(buckets, example.buckets);
        EXPECT_EQ(events.Take(), example.events);
    }

    Install();
    prices->shouldCollapseViaAdParams = prices->shouldCollapseViaLaunchUrl = false;
    // Value 4 would collapse at once and the link names New, yet with both switches off neither
    // has an effect, not even at the next start.
    Play({.adParam = 4, .link = {"ABTestState", "New"}});
    EXPECT_EQ(Play({}), "A");
}

TEST_F(ABTests, FaultyOnesAreReportedAndLeaveTheOthersRunning)
{
    const auto add = [this](const char* name) {
        assets.push_back(std::make_shared<KESABTestScriptableObject>(*prices));
        assets.back()->testName = name;
        return assets.back();
    };
    add("");
    add("Prices");
    add("Lonely")->buckets.pop_back();
    add("Nobody")->targetedUserDevices = KESABTest::UserDevices::Invalid;
    // The one sound addition: its Calm must still show up beside the A of Prices, after four
    // faulty ones were turned down.
    add("Music")->buckets[0].nameForAnalytics = "Calm";
    for (const char* error : {"invalid test name", "override existing A/B test: Prices",
                              "invalid number of buckets", "invalid targeted users"})
        ExpectError(error);
    EXPECT_EQ(Play({}), "A,Calm");

    // Value 5 points at index 2, while the two buckets have the indices 0 and 1.
    prices->testCollapseConfig.push_back({5, 2});
    EXPECT_THAT(prices->FindMistakes(), ElementsAre(testing::HasSubstr("bucket 2")));
}

} // namespace
} // namespace vorpex

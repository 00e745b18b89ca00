/*
 * Drives the two standalone managers as components in the scene, with frames from world.Step and
 * posted work from MainThread::RunPosted. Both managers keep what is logged too early: Flurry
 * until its session has started, Treasure Data until Initialize is called. The Treasure Data test
 * then follows the storing callbacks and the rhythm of the uploads.
 */
#include "services/analytics/AnalyticsFixture.h"
#include "services/analytics/standalone/FlurryManager.h"
#include "services/analytics/standalone/TreasureDataManager.h"

namespace vorpex
{
namespace
{

using StandaloneAnalytics = AnalyticsFixture;

TEST_F(StandaloneAnalytics, FlurryEventsWaitForASessionWithoutLocation)
{
    auto& flurry = SceneObject::Create("Flurry").AddComponent<FlurryManager>();
    // False means that the event wasn't sent yet, not that it is lost: it arrives after the
    // session has started.
    EXPECT_FALSE(flurry.LogEvent("Early", "key", "value"));
    world.Step(0.1f);
    MainThread::RunPosted();
    world.Step(0.1f);
    EXPECT_THAT(received.TakeCalls(Flurry),
                ElementsAre("start session, without location", R"(Early {"key":"value"})"));
    EXPECT_TRUE(flurry.LogEvent("Late"));
}

TEST_F(StandaloneAnalytics, RecordsWaitForTheInitializationAndAreUploadedAtAnInterval)
{
    auto& manager = SceneObject::Create("Treasure Data").AddComponent<TreasureDataManager>();
    std::string answers;
    // The null value is left out of the record, and the "player" that is added to it comes from
    // the function given to Initialize.
    const TreasureDataManager::TDEvent event{"games",
                                             "events",
                                             {{"own", 1}, {"unknown", nullptr}},
                                             [&] { answers += "stored "; },
                                             [&](const std::string& error) { answers += error; }};
    manager.LogEvent(event);
    world.Step(0.25f);
    EXPECT_THAT(received.TakeCalls(TreasureData), IsEmpty());

    manager.Initialize("games", "events", [](JsonObject& record) { record["player"] = "Ann"; }, false, true);
    EXPECT_THAT(
        received.TakeCalls(TreasureData),
        testing::IsSupersetOf({"append locale", R"(games.events {"own":1,"player":"Ann"})", "upload"}));
    Settings::Shared().Set("services.eventData.behaviour", "fails");
    manager.LogEvent(event);
    MainThread::RunPosted();
    EXPECT_EQ(answers, "") << "on the library's thread";
    // The answers take two rounds: the first runs the library's part and posts the callbacks, and
    // the second runs them for the game.
    MainThread::RunPosted();
    EXPECT_EQ(answers, "stored The record was refused.");

    std::vector<int> uploadSeconds;
    for (int second = 1; second <= 40; ++second) {
        for (int frame = 0; frame < 4; ++frame)
            world.Step(0.25f);
        if (!received.TakeCalls(TreasureData).empty())
            uploadSeconds.push_back(second);
        // The upload at 18 is followed by one at 33, 15 seconds later as before. A timer shortened
        // to 2 would have uploaded at about 21.
        if (second == 19)
            manager.ResetFlushTimeTo(2); // never sooner
    }
    EXPECT_THAT(uploadSeconds, ElementsAre(3, 18, 33));
}

} // namespace
} // namespace vorpex

/*
 * Checks how server time is fetched, kept and handed out, against a peer that plays the server.
 * One test lets the device's clock disagree with the answer, one sends damaged answers after a
 * good one, and one counts how often an action causes a request. All share a fixture with a fixed
 * time zone and a fixed noon.
 */
#include "services/web/KESServerTimeManager.h"

#include "WebStage.h"
#include "support/CentralEuropeanTime.h"

#include <thread>

namespace vorpex
{
namespace
{

struct ServerTime : WebStage {
    // The callback writes to a local variable by reference, so this must not return before the
    // callback has run.
    bool Fetch()
    {
        std::optional<bool> result;
        server.FetchLatestTime([&](DateTime, bool hasSucceeded) { result = hasSucceeded; });
        WebPeer::WaitUntil([&] { return result.has_value(); });
        return *result;
    }

    // Declared first, so the zone holds while the members below are made and until they are gone.
    // Noon in it is 10:00 UTC, which is 1719828000 in Unix seconds.
    const CentralEuropeanTime zone;
    const DateTime noon{2024, 7, 1, 12, 0, 0, DateTime::Kind::Local};
    KESServerTimeManager& server = Add<KESServerTimeManager>();
};

TEST_F(ServerTime, RunsOnFromTheAnswerWithoutFramesAndWhateverTheDevicesClockSays)
{
    Clock::Set(DateTime(2030, 1, 1));
    EXPECT_EQ(server.currentTime(), Clock::LocalNow());
    peer.Set("unixTime", noon.ToUnixSeconds());
    world.Step(0);
    WebPeer::WaitUntil([this] { return server.hasEverReceivedServerTime(); });

    // The device's clock jumps by 259200 seconds while only some 50 real milliseconds pass; a
    // server time that followed the device would break the upper limit of 60.
    Clock::Advance(TimeSpan::FromDays(3));
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    EXPECT_THAT((server.currentTime() - noon).TotalSeconds(),
                testing::AllOf(testing::Ge(0.05), testing::Lt(60)));
}

TEST_F(ServerTime, ABadAnswerLeavesTheLastGoodOneInUse)
{
    // Space, plus sign and line break around the number are accepted, and only the first element
    // counts.
    peer.Answer("/time/now", WebPeer::Reply{.body = "x<string> +1719828000\n</string><string>5</string>"});
    ASSERT_TRUE(Fetch());
    // In order: an error status, a cut connection, swapped tags, no end tag, no start tag, no
    // digits, and a number too large for 64 bits.
    const WebPeer::Reply replies[] = {{.status = 500, .body = "<string>5</string>"},
                                      {.body = "<string>5</string>", .isCutOff = true},
                                      {.body = "</string>5<string>"},
                                      {.body = "<string>5"},
                                      {.body = "5</string>"},
                                      {.body = "<string>five</string>"},
                                      {.body = "<string>99999999999999999999</string>"}};
    for (const WebPeer::Reply& reply : replies) {
        peer.Answer("/time/now", reply);
        EXPECT_FALSE(Fetch()) << reply.body;
        // Had a 5 been accepted, the date would be in January 1970. Only dates are compared, since
        // the time runs on between replies.
        EXPECT_EQ(server.currentTime().Date(), noon.Date()) << reply.body;
    }
}

TEST_F(ServerTime, AnActionThatNeedsItAsksUntilThereIsAnAnswer)
{
    std::vector<std::pair<DateTime, bool>> told;
    const auto act = [&] {
        server.PerformTimeDependentAction([&](DateTime at, bool is) { told.emplace_back(at, is); });
    };
    peer.Set("unixTime", noon.ToUnixSeconds());
    peer.Answer("/time/now", WebPeer::Reply{.status = 503});
    act();
    WebPeer::WaitUntil([&] { return told.size() == 1; });
    peer.Answer("/time/now", std::nullopt);
    act();
    WebPeer::WaitUntil([&] { return told.size() == 2; });
    // Nothing waits after this call, so with a known time the action must run inside it. The two
    // requests are the failed one and the good one.
    act();
    EXPECT_EQ(told, (decltype(told){{DateTime(), false}, {noon, true}, {noon, true}}));
    EXPECT_EQ(peer.Requests().size(), 2u);
}

} // namespace
} // namespace vorpex

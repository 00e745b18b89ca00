/*
 * Checks how requests get the token that a guarded address demands. The server hands out tokens at
 * one address and refuses guarded requests that lack one, so a good answer proves that a token was
 * sent, and the number of token requests shows whether it was reused or renewed. Tests set the
 * clock, the settings and the replies before they add the networking manager. The last test covers
 * the parser for times such as a token's expiry.
 */
#include "services/web/KESNetworkAppToken.h"

#include "WebStage.h"
#include "services/web/IsoTime.h"
#include "services/web/KESServerTimeManager.h"
#include "support/CentralEuropeanTime.h"

namespace vorpex
{
namespace
{

struct AppToken : WebStage {
    AppToken() { peer.Answer("/guarded", WebPeer::Reply{.needsToken = true}); }

    // Returns at once and leaves the answer to the handler, so that several requests can wait
    // together. Fetch wraps it for tests that need one answer at a time.
    void Start(RESTResponseHandler handler, const std::string& path = "guarded")
    {
        KESNetworkingManager::ExecuteAsyncTarnwickRESTRequest(KESRESTMethod::GET, peer.Url(), path, handler);
    }
    KESRESTResponse Fetch(const std::string& path = "guarded")
    {
        return Await([&](RESTResponseHandler handler) { Start(handler, path); });
    }
    std::size_t TokenRequestCount() { return peer.RequestsFor("/identity/token").size(); }
};

TEST_F(AppToken, OneSignedRequestServesAllWhoWaitAndAllWhoFollow)
{
    Add<KESNetworkingManager>();
    int accepted = 0;
    // Both requests start before a token can have arrived, so they have to share the one that is
    // being fetched. The Fetch below then uses the stored token.
    for (int i = 0; i < 2; ++i)
        Start([&](const KESRESTResponse& response) { accepted += response.IsOK(); });
    WebPeer::WaitUntil([&] { return accepted == 2; });
    EXPECT_TRUE(Fetch().IsOK());
    EXPECT_EQ(TokenRequestCount(), 1u);
}

TEST_F(AppToken, ExpiresAMinuteEarlyAlsoWhenSummerTimeEnds)
{
    const CentralEuropeanTime zone;
    // 2:30 by the wall clock; an hour later it is 2:30 again.
    const DateTime start(2024, 10, 27, 0, 30, 0, DateTime::Kind::Utc);
    Clock::Set(start);
    // The server dates its tokens by this time, so it has to agree with the device's clock.
    peer.Set("unixTime", start.ToUnixSeconds());
    Add<KESNetworkingManager>();
    // The token lasts 3600 seconds and is given up 60 seconds early: 3539 still uses it and 3540
    // asks for another. At 3540 the wall clock shows 2:29, a minute before the start, so a
    // comparison in local time would keep the old token.
    for (const auto& [seconds, requests] : {std::pair(0, 1u), {600, 1u}, {3539, 1u}, {3540, 2u}}) {
        Clock::Set(start + TimeSpan::FromSeconds(seconds));
        EXPECT_TRUE(Fetch().IsOK());
        EXPECT_EQ(TokenRequestCount(), requests) << seconds;
    }
}

TEST_F(AppToken, IsJudgedByTheServersClock)
{
    Add<KESNetworkingManager>();
    const auto& server = Add<KESServerTimeManager>();
    // The world is stepped during the wait so that the time manager gets its updates.
    WebPeer::WaitUntil([&] { return server.hasEverReceivedServerTime(); }, [this] { world.Step(0); });
    // By the device's clock the token would now be long expired, and each of the two fetches would
    // ask for a new one.
    Clock::Advance(TimeSpan::FromDays(400));
    Fetch();
    Fetch();
    EXPECT_EQ(TokenRequestCount(), 1u);
}

TEST_F(AppToken, WithoutOneNothingIsSent)
{
    Add<KESNetworkingManager>();
    // A valid body, so that in the first two replies nothing but the status or the cut can be the
    // reason for refusing it.
    const std::string sound = R"({"token": "t", "expiresAt": "2999-01-01T00:00:00Z"})";
    const WebPeer::Reply replies[] = {{.status = 500, .body = sound},
                                      {.body = sound, .isCutOff = true},
                                      {.body = "<html>\xFF"},
                                      {.body = R"({"token": "t", "expiresAt": "soon"})"},
                                      {.body = R"({"token": 7, "expiresAt": "2999-01-01"})"}};
    for (const WebPeer::Reply& reply : replies) {
        peer.Answer("/identity/token", reply);
        const KESRESTResponse response = Fetch();
        EXPECT_EQ(response.errorMessage, "Tarnwick AppToken is invalid and cannot be refreshed")
            << reply.body;
        // The client makes up this 401 itself, as no request has reached the guarded address.
        EXPECT_EQ(response.statusCode, KESHttpStatusCode::Unauthorized);
    }
    EXPECT_TRUE(peer.RequestsFor("/guarded").empty());
    // A failure is not remembered: once the server answers normally again, the next request gets
    // its token.
    peer.Answer("/identity/token", std::nullopt);
    EXPECT_TRUE(Fetch().IsOK());
}

TEST_F(AppToken, NeedsTheManagerAndTheRightKey)
{
    EXPECT_EQ(Fetch().errorMessage, "KESNetworkingManager is not initialized");
    settings->Set("web.identity.secretKey", "");
    // A manager that lacks its key counts as not initialized, just like no manager. It is
    // destroyed before the next one is added.
    KESNetworkingManager& withoutKey = Add<KESNetworkingManager>();
    EXPECT_EQ(Fetch().errorMessage, "KESNetworkingManager is not initialized");
    withoutKey.Object().Destroy();
    EXPECT_TRUE(peer.Requests().empty());

    settings->Set("web.identity.secretKey", "another");
    Add<KESNetworkingManager>();
    EXPECT_FALSE(Fetch().IsCompleted());
    // The last thing the server saw was the refused token request, so the guarded request was
    // never sent.
    EXPECT_EQ(peer.Requests().back().status, 403);
}

TEST_F(AppToken, ACallerWhoAsksAgainWhileBeingAnsweredIsAnsweredAgain)
{
    peer.Answer("/identity/token", WebPeer::Reply{.status = 500});
    KESNetworkAppToken& source = *Add<KESNetworkingManager>().tarnwickNetworkAppToken;
    std::string token;
    // The first answer is a failure, and the second question is put while it is being delivered.
    // It must start a request of its own: if it merely joined the one that has just ended, no
    // token would come and the wait below would not be met.
    source.GetTokenAsync(Clock::UtcNow(), [&](const std::string&) {
        peer.Answer("/identity/token", std::nullopt);
        source.GetTokenAsync(Clock::UtcNow(), [&](const std::string& second) { token = second; });
    });
    WebPeer::WaitUntil([&] { return !token.empty(); });
}

TEST_F(AppToken, FollowsARedirectOnlyOnTheSameServer)
{
    Add<KESNetworkingManager>();
    peer.Answer("/near", WebPeer::Reply{.status = 307, .location = "/guarded"});
    // The redirect leads to the guarded address, so this succeeds only if the token is sent along
    // to the new path.
    EXPECT_TRUE(Fetch("near").IsOK());

    WebPeer stranger;
    stranger.Answer("/file", WebPeer::Reply{.body = "public"});
    peer.Answer("/far", WebPeer::Reply{.status = 302, .location = stranger.Url("/file")});
    EXPECT_EQ(Fetch("far").content, "public");
    // The redirect to the other server is followed and its content delivered, but the token is
    // left out.
    EXPECT_TRUE(stranger.Requests().at(0).headers["applicationtoken"].IsNull());
}

TEST(IsoTime, IsReadAsUtc)
{
    // Needed for the last text below, which names no zone: it is read as local time, and 12:00 in
    // Central European summer is 10:00 UTC. The offsets are subtracted, so 15:30+05:30 is 10:00 as
    // well, and fractions of a second do not count.
    const CentralEuropeanTime zone;
    for (const char* text : {"2024-07-01T10:00:00Z", "2024-07-01T10:00:00.1234567+00:00",
                             "2024-07-01 15:30+05:30", "2024-07-01T03:00:00-0700", " 2024-07-01T12:00:00\n"})
        EXPECT_EQ(ParseIsoTime(text), DateTime(2024, 7, 1, 10)) << text;
    // A day or hour that does not exist is refused and not carried over into the next, and nothing
    // may follow the zone.
    for (const char* text : {"", "2024-02-30", "2024-07-01T25:00:00Z", "2024-07-01T10:00:00Zulu"})
        EXPECT_EQ(ParseIsoTime(text), std::nullopt) << text;
}

} // namespace
} // namespace vorpex

/*
 * Sends a player's privacy requests to a test web server and checks what goes out, which replies
 * count as success and what is kept afterwards. The fixture puts the manager under test and a
 * networking manager into one world and gives the player identifiers and a country. A test sets
 * the server's reply first, then starts a request and waits for its answer. After that it reads
 * the server's list of requests, the consent flags or the stored claim code.
 */
#include "services/privacy/KESUserDataRightsManager.h"

#include "core/save/KESDictionaryStorage.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "services/web/KESNetworkingManager.h"
#include "support/ConsentingPlayer.h"
#include "support/ExpectedErrors.h"
#include "support/OpenedAddresses.h"
#include "support/TemporaryDataFolder.h"
#include "support/WebPeer.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

// Members are built in the order they are declared, so the world exists before the rights manager
// is added to it, and both exist before the constructor body runs.
struct DataRightsRequests : testing::Test, ConsentingPlayer {
    using Manager = KESUserDataRightsManager;
    using Status = KESPortabilityRequestStatuses;

    DataRightsRequests()
    {
        SceneObject::Create("Web").AddComponent<KESNetworkingManager>();
        // The provider reads the identifiers when it is called, not when it is registered, so a
        // test can still change or empty them later.
        rights.RegisterUserDataIdentifierProvider([this](JsonObject& all) { all = identifiers; });
        ConsentIn("DE");
    }
    // Starts a request and waits for its answer. Some requests report a bool alone and others add
    // a status; the fold stores that status in the fixture and does nothing when there is none.
    // The listener writes to a local variable, so this must not return before the answer has come.
    template <class... Details> bool Succeeds(void (Manager::*request)(const Listener<bool, Details...>&))
    {
        std::optional<bool> result;
        (rights.*request)([&](bool hasSucceeded, Details... details) {
            result = hasSucceeded;
            ((status = details), ...);
        });
        // An optional tests as true once it holds anything, so an answer of false given inside the
        // call is caught here too.
        EXPECT_FALSE(result) << "answered inside the call";
        WebPeer::WaitUntil([&] { return result.has_value(); });
        return *result;
    }

    TemporaryDataFolder data;
    WebPeer peer;
    World world;
    Manager& rights = SceneObject::Create("Rights").AddComponent<Manager>();
    JsonObject identifiers = {{"GID", "device \"1\""}, {"GAID", "ad-1"}};
    Status status = Status::Unknown;
};

TEST_F(DataRightsRequests, TheGrantNamesPlayerCountryAndRules)
{
    // This second provider throws. The grant must still go out with what the first provider has
    // given.
    rights.RegisterUserDataIdentifierProvider(
        [](JsonObject&) { throw std::runtime_error("a broken provider"); });
    ExpectError("a broken provider");
    EXPECT_TRUE(Succeeds(&Manager::DoGrantConsent));
    ConsentIn("US");
    EXPECT_TRUE(Succeeds(&Manager::DoGrantConsent));

    const auto grants = peer.RequestsFor("/privacy/consent");
    ASSERT_EQ(grants.size(), 2u);
    // The quotes inside the first value must arrive escaped, or the body would not be valid JSON.
    EXPECT_EQ(grants[0].body,
              R"({"identifiers":[{"value":"device \"1\"","type":"GID"},{"value":"ad-1","type":"GAID"}]})");
    EXPECT_EQ(grants[0].query, "c=DE&r=GDPR");
    // The country decides the rules that are named: DE gives GDPR, while US gives CCPA and adds
    // the opt-out.
    EXPECT_EQ(grants[1].query, "c=US&r=CCPA&optOut=true");
}

TEST_F(DataRightsRequests, AConsentIsSentAtEachStartUntilItIsConfirmed)
{
    std::vector<bool> acknowledgements;
    rights.onConsentAcknowledged += [&](bool didDecline) { acknowledgements.push_back(didDecline); };
    flags->didDenyConsentOnInitialPopup = true;
    peer.Answer("/privacy/consent", WebPeer::Reply{.status = 500});
    EXPECT_FALSE(Succeeds(&Manager::Initialize));
    peer.Answer("/privacy/consent", std::nullopt);
    EXPECT_TRUE(Succeeds(&Manager::Initialize));

    // The consent is confirmed by now, so this start sends nothing and its listener must stay
    // silent. An extra request would also raise the count below, which is one failed start, one
    // confirmed start and one explicit grant.
    rights.Initialize([](bool) { ADD_FAILURE() << "sent again"; });
    EXPECT_TRUE(Succeeds(&Manager::DoGrantConsent));
    EXPECT_EQ(peer.RequestsFor("/privacy/consent").size(), 3u);
    // One entry for three requests: neither the failed start nor the later grant is announced. The
    // value is true because the flag for a declined popup was set above.
    EXPECT_EQ(acknowledgements, std::vector{true});
}

TEST_F(DataRightsRequests, OnlyAWhole200ConfirmsARevocation)
{
    // A 204 is a success in HTTP terms and the cut-off reply has status 200, yet neither may
    // withdraw the stored consent.
    const WebPeer::Reply replies[] = {{.status = 500}, {.status = 204}, {.body = "ok", .isCutOff = true}};
    for (const WebPeer::Reply& reply : replies) {
        peer.Answer("/privacy/revoke", reply);
        EXPECT_FALSE(Succeeds(&Manager::DoRevokeUserConsent)) << reply.status;
        EXPECT_TRUE(flags->HasUserConsented());
    }
    peer.Answer("/privacy/revoke", std::nullopt);
    EXPECT_TRUE(Succeeds(&Manager::DoRevokeUserConsent));
    EXPECT_FALSE(flags->HasUserConsented());
}

TEST_F(DataRightsRequests, WithoutPathIdentifiersOrNetworkNothingIsSent)
{
    // The conditions pile up, as nothing is put back between the steps. Each request must still
    // answer with a failure, and do so after the call has returned, as Succeeds checks.
    settings->Set("web.privacy.revokePath", "");
    EXPECT_FALSE(Succeeds(&Manager::DoDeleteMyData));
    identifiers = {};
    EXPECT_FALSE(Succeeds(&Manager::DoGrantConsent));
    device->isOnline = false;
    EXPECT_FALSE(Succeeds(&Manager::DoCheckForGDPRAvailability));
    EXPECT_TRUE(peer.Requests().empty());
}

TEST_F(DataRightsRequests, AClaimCodeLastsAYearAndStaysOneStepOfAPath)
{
    // Holds the clock at the present, so that the days added below count from the moment of the
    // request.
    Clock::Set(Clock::UtcNow());
    // Unescaped, this code would climb out of the results folder and bring its own query.
    peer.Set("claimCode", "../revoke?x=1");
    ASSERT_TRUE(Succeeds(&Manager::DoMakePortabilityRequest));
    KESDictionaryStorage save;
    rights.SaveMyData(save);
    KESDictionaryStorage empty;
    // Loading replaces what is in memory: a save without a request clears the current one, and the
    // next load brings it back for the steps below.
    rights.LoadMyData(empty);
    EXPECT_FALSE(rights.HasValidPortabilityRequest());
    rights.LoadMyData(save);

    for (const auto& [text, expected] : {std::pair("Completed", Status::Completed),
                                         {"In Progress", Status::InProgress},
                                         {"Opened", Status::Opened},
                                         {"", Status::Received}}) {
        peer.Set("portabilityStatus", text);
        EXPECT_TRUE(Succeeds(&Manager::DoFetchUsersPortabilityStatus));
        EXPECT_EQ(status, expected) << text;
    }
    OpenedAddresses opened;
    rights.GoToPortabilityResultsWebSite();
    // The slash, question mark and equals sign are escaped, so the whole code remains a single
    // step of the path.
    EXPECT_THAT(opened.Take(), testing::ElementsAre(peer.Url("/results/..%2Frevoke%3Fx%3D1")));

    // The request still holds after 364 days and has lapsed after 366, so the limit lies between
    // the two.
    Clock::Advance(TimeSpan::FromDays(364));
    EXPECT_TRUE(rights.HasValidPortabilityRequest());
    Clock::Advance(TimeSpan::FromDays(2));
    EXPECT_FALSE(rights.HasValidPortabilityRequest());
}

TEST_F(DataRightsRequests, AnUnreadableReplyIsAFailureAndKeepsTheOldCode)
{
    ASSERT_TRUE(Succeeds(&Manager::DoMakePortabilityRequest));
    // In turn: no JSON, JSON that is no object, a code of the wrong type, and a code that would
    // mean the parent folder in a path.
    for (const char* body : {"<html>", "[]", R"({"claimCode": 7})", R"({"claimCode": ".."})"}) {
        SCOPED_TRACE(body);
        peer.Answer("/privacy/portability", WebPeer::Reply{.body = body});
        // This path contains the code from the first request, so the status would be asked
        // elsewhere if a bad reply had replaced it.
        peer.Answer("/privacy/status/CLAIM-42", WebPeer::Reply{.body = body});
        EXPECT_FALSE(Succeeds(&Manager::DoMakePortabilityRequest));
        EXPECT_FALSE(Succeeds(&Manager::DoFetchUsersPortabilityStatus));
        EXPECT_EQ(rights.GetPortabilityRequestCode(), "CLAIM-42");
    }
}

} // namespace
} // namespace vorpex

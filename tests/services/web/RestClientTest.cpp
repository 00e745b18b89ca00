/*
 * Sends requests through the networking manager and checks both sides: what the server hears, and
 * what response the caller gets. Send turns the call with a handler into one that waits and
 * returns the response, and most tests build on it. Failures of any kind reach the caller as a
 * response with an error message, not as an exception. The last tests cover the download of
 * pictures and the signature over a set of values.
 */
#include "WebStage.h"

#include "platform/device/MainThread.h"
#include "platform/draw/Texture.h"
#include "support/BecomesTrue.h"
#include "support/ExpectedErrors.h"

namespace vorpex
{
namespace
{

using testing::HasSubstr;

// Tests that must act before the answer comes call the networking manager directly.
struct RestClient : WebStage {
    static KESRESTResponse Send(KESRESTMethod method, const std::string& base, const std::string& path,
                                const KESRESTParameters& parameters = {}, int timeoutSeconds = 60)
    {
        return Await([&](RESTResponseHandler handler) {
            KESNetworkingManager::ExecuteAsyncRESTRequest(method, base, path, handler, parameters,
                                                          timeoutSeconds);
        });
    }
};

TEST_F(RestClient, BuildsTheAddress)
{
    // Base and path are joined by exactly one slash. Names and values are escaped as UTF-8, so the
    // ü becomes two escaped bytes, while the characters -._~ stay as they are. A base that has a
    // query already is continued with an ampersand.
    const struct {
        const char* base;
        const char* path;
        KESRESTParameters query;
        const char* sent;
    } examples[] = {
        {"/a/", "/b", {}, "/a/b?"},
        {"/a", "b", {}, "/a/b?"},
        {"/a", "", {}, "/a?"},
        {"/a", "", {{"k y", "1 & ü"}, {"z", "-._~+/="}}, "/a?k%20y=1%20%26%20%C3%BC&z=-._~%2B%2F%3D"},
        {"/a?has=one", "", {{"k", "v"}}, "/a?has=one&k=v"},
        {"/a", "", KESNetworkingManager::DictionaryToRestParameters({{"n", 1.5}, {"b", true}, {"t", "x"}}),
         "/a?n=1.5&b=True&t=x"},
    };
    for (const auto& example : examples) {
        Send(KESRESTMethod::GET, peer.Url(example.base), example.path, example.query);
        const WebPeer::Request heard = peer.Requests().back();
        // The question mark is added here in every case, so an expected text that ends in one
        // stands for an empty query.
        EXPECT_EQ(heard.path + "?" + heard.query, example.sent);
    }
}

TEST_F(RestClient, TheLastHeaderAndBodyCountAndOnlyAPostHasABody)
{
    device->userAgent = "Test phone";
    // Header names are compared without regard to case, so the second one replaces the first. The
    // same holds for the second body and its type.
    const KESRESTParameters parameters = {
        KESRESTParameter::Header("X-Key", "old"), KESRESTParameter::Body("text/plain", "first"),
        KESRESTParameter::Header("x-key", "new"), KESRESTParameter::Body("application/json", "[\"ü\"]")};
    Send(KESRESTMethod::POST, peer.Url(), "a", parameters);
    Send(KESRESTMethod::PUT, peer.Url(), "a", parameters);
    Send(KESRESTMethod::POST, peer.Url(), "a", {KESRESTParameter::Body("", "without a type")});

    const auto heard = peer.Requests();
    ASSERT_EQ(heard.size(), 3u);
    EXPECT_EQ(heard[0].headers["x-key"], "new");
    EXPECT_EQ(heard[0].headers["user-agent"], "Test phone");
    EXPECT_EQ(heard[0].headers["content-type"], "application/json");
    EXPECT_EQ(heard[0].body, "[\"ü\"]");
    // Method and body are compared as one text, so a body sent by mistake would show up behind the
    // method. A PUT drops its body, and so does a POST whose body has no type.
    EXPECT_EQ(heard[1].method + heard[1].body, "PUT");
    EXPECT_EQ(heard[2].method + heard[2].body, "POST");
}

TEST_F(RestClient, OnlyAWholeReplyBelow400IsCompleted)
{
    // The status alone does not decide: the cut and the slow reply both have 200, yet count as
    // errors. Status and content are passed on even then, so a caller can read the text of a 404
    // or the part that did arrive.
    const struct {
        const char* why;
        WebPeer::Reply reply;
        bool isCompleted;
        int status;
        const char* content;
    } examples[] = {
        {"no content", {.status = 204}, true, 204, ""},
        {"not found", {.status = 404, .body = "gone"}, false, 404, "gone"},
        {"broken server", {.status = 500}, false, 500, ""},
        {"cut off", {.body = "half", .isCutOff = true}, false, 200, "half"},
        {"too slow", {.body = "ab", .delaySeconds = 30}, false, 200, "a"},
        {"redirected", {.status = 302, .body = "moved", .location = "/privacy/version"}, true, 200, "1"},
        {"redirected for ever", {.status = 302, .location = "/page"}, false, 302, ""},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        peer.Answer("/page", example.reply);
        // The delayed reply gets a timeout of one second, so the test need not wait for all 30.
        const KESRESTResponse response =
            Send(KESRESTMethod::GET, peer.Url(), "page", {}, example.reply.delaySeconds > 0 ? 1 : 60);
        EXPECT_EQ(response.responseStatus,
                  example.isCompleted ? KESResponseStatus::Completed : KESResponseStatus::Error);
        // A message is present exactly when the request has failed, so callers may test either.
        EXPECT_EQ(response.errorMessage.empty(), example.isCompleted);
        EXPECT_EQ(static_cast<int>(response.statusCode), example.status);
        EXPECT_EQ(response.content, example.content);
    }
}

TEST_F(RestClient, WhatCantBeSentFailsWithoutAWordToTheServer)
{
    EXPECT_FALSE(Send(KESRESTMethod::GET, "", "").IsCompleted());
    EXPECT_FALSE(Send(KESRESTMethod::GET, peer.Url().substr(sizeof "http:/"), "a").IsCompleted());
    EXPECT_FALSE(
        Send(KESRESTMethod::GET, peer.Url(), "a", {KESRESTParameter::Header("ApplicationToken", "a\r\nb: c")})
            .IsCompleted());
    ExpectError("Unable to convert verb: 9");
    // The cast makes a method that has no verb.
    EXPECT_FALSE(Send(static_cast<KESRESTMethod>(9), peer.Url(), "a").IsCompleted());
    // Checked once at the end, for all four attempts.
    EXPECT_TRUE(peer.Requests().empty());
}

TEST_F(RestClient, ACancelledRequestNeverCallsItsHandler)
{
    const auto request = KESNetworkingManager::ExecuteAsyncRESTRequest(
        KESRESTMethod::GET, peer.Url(), "a", [](const KESRESTResponse&) { ADD_FAILURE(); });
    // Without frames: the reply is on its way, or waits already.
    ASSERT_TRUE(BecomesTrue([this] { return !peer.Requests().empty(); }));
    // The server has the request, but without a frame no reply can have been delivered, so it
    // still counts as pending.
    EXPECT_TRUE(request->IsPending());
    request->Cancel();
    EXPECT_FALSE(request->IsPending());
    // Waiting for this second request runs the frames in which the cancelled one would have called
    // its handler.
    Send(KESRESTMethod::GET, peer.Url(), "later");
}

TEST_F(RestClient, AResponsesTextLeavesOutTheQuery)
{
    // The query can hold secrets such as a signature, and this text may end up in a log.
    EXPECT_EQ(Send(KESRESTMethod::GET, peer.Url(), "privacy/version", {{"signature", "secret"}}).ToString(),
              "[Response]:Completed\n[Status]:OK\n[URL]:" + peer.Url("/privacy/version") + "\n[Content]:1");
    peer.Answer("/tea", WebPeer::Reply{.status = 418});
    // A status without a name of its own is printed as its number.
    EXPECT_THAT(Send(KESRESTMethod::GET, peer.Url(), "tea").ToString(),
                testing::AllOf(HasSubstr("[Status]:418\n"), HasSubstr("\n[Error]:The server answered")));
}

TEST_F(RestClient, DownloadsAPictureOrNothing)
{
    const auto download = [this](const std::string& bytes) {
        peer.Answer("/a.png", WebPeer::Reply{.body = bytes});
        // The outer optional tells whether an answer has come, and the pointer inside it is null
        // when there is no picture.
        std::optional<std::shared_ptr<Texture>> result;
        KESNetworkingManager::DownloadImageUrlToTexture(
            peer.Url("/a.png"), [&](std::shared_ptr<Texture> texture) { result = texture; });
        WebPeer::WaitUntil([&] { return result.has_value(); });
        return *result;
    };
    // Three by two pixels need exactly six colours.
    const auto picture = download(EncodePng({3, 2, std::vector<Color32>(6)}));
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->Width(), 3);
    ExpectError("a.png");
    // A body that is no picture still leads to an answer, or the wait inside would not be met.
    EXPECT_FALSE(download("<html>"));
}

TEST(ServerSignature, IsTheMd5OfSortedEscapedValues)
{
    // Written out of order, so the sums match only if the keys are sorted. The null value is left
    // out. With false the values are joined without their keys, with true as key=value pairs; the
    // salt follows directly in both cases.
    const JsonObject values = {{"b", "x y"}, {"c", nullptr}, {"a", 1}};
    // md5sum of "1x%20ysalt" and of "a=1&b=x%20ysalt".
    EXPECT_EQ(KESNetworkingManager::CalcServerSignatureFromDictionary(values, false, "salt"),
              "b95f19131c58a2c406518b40d991837d");
    ExpectError("is null and cannot be encoded: c");
    EXPECT_EQ(KESNetworkingManager::CalcServerSignatureFromDictionary(values, true, "salt"),
              "3aa478acb226848edf759043da91ff8e");
}

} // namespace
} // namespace vorpex

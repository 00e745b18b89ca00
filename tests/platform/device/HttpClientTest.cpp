/*
 * Sends real requests to a small server inside the test program and looks at what the client
 * reports back. Answer() picks the server's reply by path, Fetch() sends one request and runs
 * posted work until its callback has been called, and the tests compare the resulting HttpReply.
 * Replies are expected through MainThread::RunPosted, not from inside Send. Two tests do without
 * the server: one blocks name resolution through the getaddrinfo defined here, the other puts a
 * responder in place of the network.
 */
#include "platform/device/HttpClient.h"

#include "platform/device/MainThread.h"
#include "support/BecomesTrue.h"
#include "support/LocalServer.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <dlfcn.h>
#include <netdb.h>
#include <unistd.h>

#include <atomic>
#include <optional>

namespace vorpex
{

// Set by the thread that resolves the name while the test's own thread polls it, hence atomic.
static std::atomic<bool> isNameServerAsked = false;

/// In place of the system's, for the whole test program: the name server never answers for "silent.test".
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** found)
{
    // pause() returns once a signal handler has run, so the loop goes back to waiting. The name
    // may be null, which getaddrinfo allows when a service is given, and must be tested before it
    // becomes a string_view.
    while (name && std::string_view(name) == "silent.test") {
        isNameServerAsked = true;
        pause();
    }
    // RTLD_NEXT skips this definition and finds the one that it hides; a plain call by name would
    // come back here without end. Being static, the pointer is looked up once, even when several
    // threads resolve names.
    static const auto systems = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    return systems(name, service, hints, found);
}

namespace
{

std::string Answer(const std::string& request)
{
    // The text between the first space and " HTTP": in "GET /echo HTTP/1.1" these are at 3 and 9,
    // so 9 - 3 - 1 = 5 characters from position 4 give "/echo".
    const std::string path =
        request.substr(request.find(' ') + 1, request.find(" HTTP") - request.find(' ') - 1);
    if (path == "/echo")
        return LocalServer::Reply("200 OK", request);
    if (path == "/missing")
        return LocalServer::Reply("404 Not Found", "no such thing");
    if (path == "/moved")
        return LocalServer::Reply("302 Found", "", "Location: /echo\r\n");
    if (path == "/moved-to-file")
        return LocalServer::Reply("302 Found", "", "Location: file:///etc/hostname\r\n");
    if (path == "/passed-on") {
        const std::size_t port = request.find(':', request.find("Host: ") + 6);
        return LocalServer::Reply("307 Temporary Redirect", "",
                                  "Location: http://localhost" +
                                      request.substr(port, request.find("\r\n", port) - port) + "/echo\r\n");
    }
    // Promises 1000 bytes and delivers 9, so the client can notice the loss by the length alone.
    if (path == "/cut-off")
        return "HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\nonly this";
    if (path == "/large")
        return LocalServer::Reply("200 OK", std::string(100'000, 'x'));
    return ""; // stalls
}

struct AnHttpClient : testing::Test {
    /// Runs frames until the reply is there.
    static HttpReply Fetch(HttpRequest request)
    {
        // The callback writes to these locals by reference, so Fetch has to wait for the reply
        // before it returns.
        std::optional<HttpReply> reply;
        int numReplies = 0;
        const auto transfer = HttpClient::Send(std::move(request), [&](const HttpReply& received) {
            reply = received;
            ++numReplies;
        });
        EXPECT_FALSE(reply) << "answered inside the call";
        EXPECT_TRUE(BecomesTrue([&] { return reply.has_value(); }, &MainThread::RunPosted));
        // One more round, in which a second reply to the same request would show up in numReplies.
        MainThread::RunPosted();
        EXPECT_EQ(numReplies, 1);
        EXPECT_FALSE(transfer->IsPending());
        return reply.value_or(HttpReply{});
    }

    // GoogleTest makes a new fixture object for each test, so no test meets connections left on
    // another's server.
    LocalServer server{Answer};
};

TEST_F(AnHttpClient, SendsMethodHeadersAndBody)
{
    const HttpReply reply = Fetch({.url = server.Url("/echo"),
                                   .method = "POST",
                                   .headers = {{"ApplicationToken", "abc"}, {"X-Empty", ""}},
                                   .body = "{\"a\":1}",
                                   .contentType = "application/json"});
    EXPECT_TRUE(reply);
    EXPECT_EQ(reply.status, 200);
    // The server sends the request back as the body, so these are searched in what really went
    // over the wire. The last part includes the blank line, which shows that the body follows the
    // headers directly.
    for (const char* part : {"POST /echo HTTP", "\r\nApplicationToken: abc\r\n",
                             "\r\nX-Empty:", "\r\nContent-Type: application/json\r\n", "\r\n\r\n{\"a\":1}"})
        EXPECT_NE(reply.body.find(part), std::string::npos) << part << " in " << reply.body;

    for (const char* method : {"GET", "PUT", "DELETE"})
        EXPECT_TRUE(Fetch({.url = server.Url("/echo"), .method = method}).body.starts_with(method));
    // Answer() doesn't look at the method and builds a reply with text for HEAD too. The client
    // must neither report that text nor take its absence for a cut-off reply.
    const HttpReply head = Fetch({.url = server.Url("/echo"), .method = "HEAD"});
    EXPECT_TRUE(head) << head.error;
    EXPECT_EQ(head.body, "");
    // The echoed request line is that of the second request, which proves that the redirect was
    // followed.
    EXPECT_TRUE(Fetch({.url = server.Url("/moved")}).body.starts_with("GET /echo"));
}

TEST_F(AnHttpClient, EveryFailureIsToldOnce)
{
    // A status of 0 means that no status line was received, because the request was refused or
    // went unanswered. Once there was one it is kept, even if the transfer fails later: a redirect
    // that isn't followed leaves its own 302 or 307. A cut-off body is handed over as far as it
    // came, but one above maximumBytes is dropped.
    const struct {
        const char* why;
        HttpRequest request;
        int status;
        std::string body;
    } examples[] = {
        {"an error status keeps its text", {.url = server.Url("/missing")}, 404, "no such thing"},
        {"a cut-off reply", {.url = server.Url("/cut-off")}, 200, "only this"},
        {"a stalled server", {.url = server.Url("/stall"), .stallSeconds = 1}, 0, ""},
        {"time is up", {.url = server.Url("/stall"), .timeoutSeconds = 1}, 0, ""},
        {"too much data", {.url = server.Url("/large"), .maximumBytes = 1}, 200, ""},
        {"another protocol", {.url = "file:///etc/hostname"}, 0, ""},
        {"another protocol after a redirect", {.url = server.Url("/moved-to-file")}, 302, ""},
        {"a body that another host is to get",
         {.url = server.Url("/passed-on"), .method = "POST", .body = "device id"},
         307,
         ""},
        {"no address", {.url = ""}, 0, ""},
        {"an unknown method", {.url = server.Url("/echo"), .method = "BREW"}, 0, ""},
        {"a header that smuggles another",
         {.url = server.Url("/echo"), .headers = {{"a", "b\r\nc: d"}}},
         0,
         ""},
        {"a content type that does",
         {.url = server.Url("/echo"), .method = "POST", .contentType = "a\r\nb: c"},
         0,
         ""},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        // Fetch takes its request by value and moves it on, so the example itself stays intact for
        // the messages below.
        const HttpReply reply = Fetch(example.request);
        EXPECT_FALSE(reply);
        EXPECT_EQ(reply.status, example.status) << reply.error;
        EXPECT_EQ(reply.body, example.body);
    }
}

TEST(HttpRequest, FollowsRedirectsButTakesNothingPrivateElsewhere)
{
    const struct {
        const char* why;
        const char* method;
        int status;
        const char* url;
        const char* next; // method, then S for secret headers and B for a body; empty when it isn't followed
    } examples[] = {
        {"the same server", "POST", 307, "https://a.net:443/b", "POST SB"},
        {"another host", "GET", 302, "https://b.net", "GET "},
        {"another host gets no body", "POST", 307, "https://b.net", ""},
        {"nor does another port", "PUT", 308, "https://a.net:8080", ""},
        {"the answer to a form lies elsewhere", "POST", 303, "https://b.net", "GET "},
        {"never without encryption", "GET", 302, "http://a.net", ""},
        {"no web address", "GET", 302, "file:///etc/hostname", ""},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        const HttpRequest request{.url = "https://a.net/a",
                                  .method = example.method,
                                  .secretHeaders = {{"token", "secret"}},
                                  .body = std::string_view(example.method) == "GET" ? "" : "ids"};
        const auto next = request.RedirectedTo(example.url, example.status);
        // Spells the outcome as one text: "POST SB" kept secrets and body, "GET " with its
        // trailing space was followed without either, and an empty text means that there is no
        // next request.
        EXPECT_EQ(next ? next->method + ' ' + (next->secretHeaders.empty() ? "" : "S") +
                             (next->body.empty() ? "" : "B")
                       : "",
                  example.next);
    }
}

TEST_F(AnHttpClient, AFileArrivesWholeOrNotAtAll)
{
    const TemporaryFolder folder;
    const Path file = folder / "picture";
    EXPECT_TRUE(Fetch({.url = server.Url("/large"), .file = file}));
    EXPECT_EQ(std::filesystem::file_size(file), 100'000u);
    // Without this the finished download would still be there, and the check for an empty folder
    // couldn't tell what the failures left behind.
    std::filesystem::remove(file);

    for (const char* path : {"/cut-off", "/missing"})
        EXPECT_FALSE(Fetch({.url = server.Url(path), .file = file})) << path;
    EXPECT_FALSE(Fetch({.url = server.Url("/large"), .file = folder / "no/such/folder"}));
    // Covers partial files under other names as well, and folders made on the way to
    // "no/such/folder".
    EXPECT_TRUE(std::filesystem::is_empty(static_cast<const Path&>(folder)));
}

TEST_F(AnHttpClient, DownloadsToTheSameFileDontDisturbEachOther)
{
    const TemporaryFolder folder;
    const Path file = folder / "picture";
    int arrived = 0;
    std::string errors;
    // The returned transfer is dropped at once, and the download is still expected to finish. The
    // counters need no lock because the callbacks run inside RunPosted, on this thread.
    for (int i = 0; i < 8; ++i)
        HttpClient::Send({.url = server.Url("/large"), .file = file}, [&](const HttpReply& reply) {
            ++arrived;
            errors += reply.error;
        });
    EXPECT_TRUE(BecomesTrue([&] { return arrived == 8; }, &MainThread::RunPosted));
    EXPECT_EQ(errors, "");
    // Comparing the whole content would reveal a file that two downloads had written into at once.
    EXPECT_EQ(ReadFile(file).value_or(""), std::string(100'000, 'x'));
}

TEST(HttpClient, ASilentNameServerDoesNotKeepTheProgramFromEnding)
{
    // Runs in the death test's child process. If std::exit hangs on the blocked look-up, the alarm
    // kills the child after 120 seconds, and death by a signal isn't exit code 0. Exit code 1
    // tells that the look-up never began, in which case the test would prove nothing.
    const auto endDuringRequest = [] {
        alarm(120);
        HttpClient::Send({.url = "http://silent.test"});
        std::exit(BecomesTrue([] { return isNameServerAsked.load(); }) ? 0 : 1);
    };
    GTEST_FLAG_SET(death_test_style, "threadsafe"); // without the client's thread of earlier tests
    EXPECT_EXIT(endDuringRequest(), testing::ExitedWithCode(0), "");
}

TEST(HttpClient, ACancelledRequestIsNeverAnswered)
{
    // Answers without a network and returns the address as the body, so the collected text names
    // the requests that were answered.
    HttpClient::SetResponder([](const HttpRequest& request) { return HttpReply{200, "", request.url}; });
    std::string answered;
    const auto note = [&](const HttpReply& reply) { answered += reply.body; };
    HttpClient::Send({.url = "a"}, note)->Cancel();
    // The second request shows that replies were delivered at all; with "a" alone, an empty text
    // could also mean that nothing had run yet.
    HttpClient::Send({.url = "b"}, note);
    EXPECT_EQ(answered, "");
    MainThread::RunPosted();
    EXPECT_EQ(answered, "b");
    // The responder is shared by the whole program and would otherwise answer the requests of
    // later tests.
    HttpClient::SetResponder({});
}

} // namespace
} // namespace vorpex

/*
 * Runs HTTP requests side by side on one worker thread with libcurl's multi interface and posts
 * the replies to the main thread. Send wraps a request in a Transfer and either answers it itself,
 * with an objection or through the responder, or queues it for the Worker. The Worker makes an
 * Exchange of it, and a redirect makes another Exchange for the same Transfer. The threads share
 * the Transfer's atomic members and a queue behind a mutex. Whoever first clears `isPending`
 * decides whether the listener still hears of the reply.
 */
#include "platform/device/HttpClient.h"

#include "platform/base/Ranges.h"
#include "platform/base/Text.h"
#include "platform/device/DeviceFacts.h"
#include "platform/device/MainThread.h"

#include <curl/curl.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <map>
#include <mutex>
#include <thread>

namespace vorpex
{
namespace
{

constexpr int MOST_REDIRECTS = 10;

// While set, it answers in place of the network. Send calls it on the sender's own thread and no
// lock guards it, so set it on the thread that sends.
HttpClient::Responder responder;

/// What is wrong with a request before anything is sent; empty when nothing is.
std::string Objection(const HttpRequest& request)
{
    const auto& methods = {"GET", "POST", "PUT", "DELETE", "HEAD"};
    if (!Contains(methods, request.method))
        return "Unknown method \"" + request.method + "\".";
    // A line break would end the header early and turn the rest of its text into further header
    // lines.
    const auto hasLineBreak = [](const std::string& text) {
        return text.find_first_of("\r\n") != std::string::npos;
    };
    for (const HttpRequest::Headers* headers : {&request.headers, &request.secretHeaders})
        for (const auto& [name, value] : *headers)
            if (hasLineBreak(name + value))
                return "The header \"" + name + "\" holds a line break.";
    if (hasLineBreak(request.contentType))
        return "The content type holds a line break.";
    // A responder needs neither a real address nor a network, so only the checks above apply to
    // it.
    if (responder)
        return {};
    const std::string address = ToLowerAscii(request.url);
    if (!address.starts_with("http://") && !address.starts_with("https://"))
        return "The address doesn't begin with http:// or https://.";
    return DeviceFacts::Current().isOnline ? "" : "There is no network.";
}

/// "https://host:443"; empty for a broken address.
std::string OriginOf(const std::string& url)
{
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parsed(curl_url(), &curl_url_cleanup);
    if (curl_url_set(parsed.get(), CURLUPART_URL, url.c_str(), 0) != CURLUE_OK)
        return {};
    const auto part = [&parsed](CURLUPart wanted) {
        char* text = nullptr;
        curl_url_get(parsed.get(), wanted, &text, CURLU_DEFAULT_PORT);
        const std::unique_ptr<char, decltype(&curl_free)> owner(text, &curl_free);
        return ToLowerAscii(text ? text : "");
    };
    return part(CURLUPART_SCHEME) + "://" + part(CURLUPART_HOST) + ":" + part(CURLUPART_PORT);
}

/// Moves the body to the request's file, if it names one.
HttpReply KeepBody(const HttpRequest& request, HttpReply reply)
{
    // A failed reply leaves the file untouched and keeps its body in memory. Otherwise the body is
    // emptied even if writing fails, and the failure becomes the reply's error.
    if (!reply || request.file.empty())
        return reply;
    reply.error = WriteFileAtomically(request.file, reply.body).message;
    reply.body.clear();
    return reply;
}

/// The main thread owns the listener, the worker everything about the exchange itself.
class Transfer : public HttpTransfer, public std::enable_shared_from_this<Transfer>
{
public:
    Transfer(HttpRequest argRequest, HttpClient::OnReply argOnReply)
        : request(std::move(argRequest)), onReply(std::move(argOnReply))
    {
    }

    bool IsPending() const override { return isPending; }
    float Progress() const override { return progress; }
    void Cancel() override
    {
        // The exchange lets only one side win, this one or the delivery. Dropping the listener at
        // once also frees what it holds, without waiting for the worker to let go of the transfer.
        if (isPending.exchange(false))
            onReply = {}; // the worker notices within a second
    }

    // Posted because the caller may be the worker, while the listener belongs to the main thread.
    // The captured pointer keeps the transfer alive until then. The flag is tested only when the
    // posted call runs, so a Cancel before that still wins.
    void DeliverLater(HttpReply reply)
    {
        MainThread::Post([self = shared_from_this(), reply = std::move(reply)] {
            if (!self->isPending.exchange(false))
                return;
            // Moved out, so that it is destroyed after the call. A listener that holds its own
            // transfer would otherwise keep both alive.
            const HttpClient::OnReply listener = std::move(self->onReply);
            listener(reply);
        });
    }

    // Never changes after construction, so both threads may read it without a lock.
    const HttpRequest request;
    // Counted from the sending, so time in the queue and in earlier redirects uses up the timeout
    // too.
    const std::chrono::steady_clock::time_point start = std::chrono::steady_clock::now();
    std::atomic<bool> isPending = true;
    std::atomic<float> progress = 0;

private:
    HttpClient::OnReply onReply;
};

/// One exchange as the worker sees it. A redirect leads to another one: the library would follow it with all
/// headers, the secret ones too.
class Exchange
{
public:
    Exchange(std::shared_ptr<Transfer> argTransfer, HttpRequest argRequest, int argNumRedirects = 0)
        : transfer(std::move(argTransfer)), request(std::move(argRequest)), numRedirects(argNumRedirects),
          easy(curl_easy_init(), &curl_easy_cleanup), headers(nullptr, &curl_slist_free_all)
    {
        SetUp();
    }
    // The library holds pointers to this object, its error buffer and its request's body, so it
    // must stay at one address.
    Exchange(const Exchange&) = delete;

    CURL* Handle() const { return easy.get(); }
    bool IsWanted() const { return transfer->isPending; }
    /// Delivers the reply, or answers the exchange that a redirect asks for.
    std::unique_ptr<Exchange> Finish(CURLcode code);

private:
    void SetUp();
    long MillisecondsLeft() const;
    void AddHeader(const std::string& line)
    {
        // Appending may return a new head. The old one is released first, or the reset would free
        // the list that is still in use.
        headers.reset(curl_slist_append(headers.release(), line.c_str()));
    }
    int Status() const;
    bool Receive(std::string_view bytes);

    static std::size_t OnData(char* bytes, std::size_t, std::size_t size, void* exchange)
    {
        // Any number other than `size` makes the library abort the exchange.
        return static_cast<Exchange*>(exchange)->Receive({bytes, size}) ? size : 0;
    }
    // Counts the download only; the unnamed numbers belong to the upload. While the total is
    // unknown it is 0 and so is the progress. Returning 1 aborts, which ends a cancelled exchange
    // while data still flows.
    static int OnProgress(void* exchange, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t)
    {
        Transfer& transfer = *static_cast<Exchange*>(exchange)->transfer;
        transfer.progress = total > 0 ? static_cast<float>(double(now) / double(total)) : 0.0f;
        return transfer.isPending ? 0 : 1;
    }

    std::shared_ptr<Transfer> transfer;
    const HttpRequest request;
    const int numRedirects; // before this exchange
    std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> easy;
    std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> headers;
    char errorText[CURL_ERROR_SIZE] = "";
    std::string ownError; // goes before the library's
    std::string body;
};

void Exchange::SetUp()
{
    CURL* const handle = easy.get();
    curl_easy_setopt(handle, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "");
    // Keeps the library from using signals for its timeouts, which don't suit a program with
    // several threads.
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L); // don't wait for a silent name server
    curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, MillisecondsLeft());
    // Limits the connecting, and below also the time during which less than one byte per second
    // moves. A slow but steady download isn't stopped by this.
    curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, long(request.stallSeconds));
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, long(request.stallSeconds));
    curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, errorText);
    curl_easy_setopt(handle, CURLOPT_PRIVATE, this);
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &OnData);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(handle, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(handle, CURLOPT_XFERINFOFUNCTION, &OnProgress);
    curl_easy_setopt(handle, CURLOPT_XFERINFODATA, this);

    // Without this the library would wait for a body that an answer to HEAD doesn't have.
    if (request.method == "HEAD")
        curl_easy_setopt(handle, CURLOPT_NOBODY, 1L);
    if (request.method == "POST" || request.method == "PUT") {
        // With the size given, the body may contain zero bytes. The library doesn't copy the body
        // but reads it from `request`, which lives as long as the handle.
        curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
        curl_easy_setopt(handle, CURLOPT_POSTFIELDS, request.body.data());
        AddHeader("Expect:"); // or small bodies would wait for the server's consent
        AddHeader("Content-Type:" + (request.contentType.empty() ? "" : " " + request.contentType));
    }
    // The options above make a POST, and without them it would be a GET. This changes only the
    // method's name in the request.
    if (request.method == "PUT" || request.method == "DELETE")
        curl_easy_setopt(handle, CURLOPT_CUSTOMREQUEST, request.method.c_str());
    // A header without a value is written as "name;", because the library takes "name:" as an
    // order to leave that header out.
    for (const HttpRequest::Headers* list : {&request.secretHeaders, &request.headers})
        for (const auto& [name, value] : *list)
            AddHeader(value.empty() ? name + ";" : name + ": " + value);
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, headers.get());
}

/// 0 for no limit.
long Exchange::MillisecondsLeft() const
{
    using namespace std::chrono;
    if (request.timeoutSeconds <= 0)
        return 0;
    const auto left = transfer->start + seconds(request.timeoutSeconds) - steady_clock::now();
    // At least 1, because 0 would mean no limit. Of 30 seconds, a redirect after 12 leaves 18000
    // milliseconds; after 31 seconds the result is 1 instead of -1000.
    return std::max<long>(duration_cast<milliseconds>(left).count(), 1);
}

int Exchange::Status() const
{
    // Stays 0 when no answer came at all.
    long status = 0;
    curl_easy_getinfo(easy.get(), CURLINFO_RESPONSE_CODE, &status);
    return static_cast<int>(status);
}

bool Exchange::Receive(std::string_view bytes)
{
    // Tested before the bytes are added, so the body never exceeds the limit; reaching it exactly
    // is fine. The library would report the abort only as a failed write, hence the error of our
    // own.
    if (body.size() + bytes.size() > request.maximumBytes) {
        ownError = "The reply is larger than " + std::to_string(request.maximumBytes) + " bytes.";
        return false;
    }
    body += bytes;
    return true;
}

std::unique_ptr<Exchange> Exchange::Finish(CURLcode code)
{
    const char* location = nullptr;
    // The library gives the target as a full address, even if the server sent a relative one. The
    // text belongs to the handle, so it must be used before the handle goes.
    if (code == CURLE_OK)
        curl_easy_getinfo(easy.get(), CURLINFO_REDIRECT_URL, &location);
    // Ten redirects are followed. The eleventh finds `numRedirects` at 10 and ends as an error
    // below.
    if (location && numRedirects < MOST_REDIRECTS)
        if (auto next = request.RedirectedTo(location, Status()))
            return std::make_unique<Exchange>(transfer, std::move(*next), numRedirects + 1);

    HttpReply reply;
    reply.status = Status();
    // The order matters: an error of our own also makes `code` a failure, whose general text would
    // hide the real reason.
    if (!ownError.empty())
        reply.error = ownError;
    else if (code != CURLE_OK)
        reply.error = *errorText ? errorText : curl_easy_strerror(code);
    else if (location)
        reply.error = "The server redirects too often, or to an address that this request must not go to.";
    else if (reply.status >= 400)
        reply.error = "The server answered with status " + std::to_string(reply.status) + ".";
    // Kept for failures too, so that the listener can read what the server wrote along with a 404.
    reply.body = std::move(body);
    reply = KeepBody(request, std::move(reply));
    // Without a known total the progress is still 0 at this point.
    if (reply)
        transfer->progress = 1;
    transfer->DeliverLater(std::move(reply));
    return nullptr;
}

/// The one thread on which all exchanges run side by side.
class Worker
{
public:
    static Worker& Shared()
    {
        static Worker worker;
        return worker;
    }
    void Start(std::shared_ptr<Transfer> transfer)
    {
        {
            const std::lock_guard lock(mutex);
            incoming.push_back(std::move(transfer));
        }
        // Ends the worker's poll, which could otherwise last up to a second more. The lock is
        // already released, so the worker needn't wait for it.
        curl_multi_wakeup(multi);
    }

private:
    Worker()
    {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi = curl_multi_init();
        // Started last, because Run uses `multi` from its first round on.
        thread = std::thread([this] { Run(); });
    }
    ~Worker()
    {
        // The flag is set before the wakeup, so that the loop sees it when the poll ends. The
        // thread uses `multi` until the join, so the cleanup comes after that.
        isStopping = true;
        curl_multi_wakeup(multi);
        thread.join();
        curl_multi_cleanup(multi);
        curl_global_cleanup();
    }

    void Run()
    {
        while (!isStopping) {
            TakeIncoming();
            DropUnwanted();
            int running = 0;
            curl_multi_perform(multi, &running);
            FinishCompleted();
            // Sleeps until a socket is ready, Start wakes it or a second has passed. Cancel
            // doesn't wake it, so this limit bounds how long an idle exchange outlives its
            // cancelling.
            curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
        }
        // What is still under way gets its end too: a listener may hold its own transfer.
        while (!exchanges.empty()) {
            // With a code other than CURLE_OK, Finish doesn't look for a redirect, so there is no
            // next exchange to take care of.
            exchanges.begin()->second->Finish(CURLE_ABORTED_BY_CALLBACK);
            Remove(exchanges.begin()->first);
        }
        // These arrived after the last TakeIncoming and have no exchange that could answer for
        // them.
        const std::lock_guard lock(mutex);
        for (const auto& transfer : incoming)
            transfer->DeliverLater({.error = "The program ends."});
    }
    void TakeIncoming()
    {
        std::vector<std::shared_ptr<Transfer>> taken;
        {
            const std::lock_guard lock(mutex);
            // Takes the whole queue at once, so that setting up the exchanges doesn't hold up a
            // thread in Start.
            taken.swap(incoming);
        }
        for (const auto& transfer : taken)
            Add(std::make_unique<Exchange>(transfer, transfer->request));
    }
    void Add(std::unique_ptr<Exchange> exchange)
    {
        CURL* const handle = exchange->Handle();
        exchanges.emplace(handle, std::move(exchange));
        curl_multi_add_handle(multi, handle);
    }
    void DropUnwanted()
    {
        // Collected first, because Remove erases from the map that this loop walks through.
        std::vector<CURL*> unwanted;
        for (const auto& [handle, exchange] : exchanges)
            if (!exchange->IsWanted())
                unwanted.push_back(handle);
        std::for_each(unwanted.begin(), unwanted.end(), [this](CURL* handle) { Remove(handle); });
    }
    void FinishCompleted()
    {
        int left = 0;
        while (const CURLMsg* message = curl_multi_info_read(multi, &left)) {
            if (message->msg != CURLMSG_DONE)
                continue;
            CURL* const handle = message->easy_handle; // the message is gone after the removal
            // Finish still needs the old handle for the status and the redirect's address, so the
            // removal follows it.
            auto next = exchanges.at(handle)->Finish(message->data.result);
            Remove(handle);
            if (next)
                Add(std::move(next));
        }
    }
    void Remove(CURL* handle)
    {
        // The handle must leave `multi` before the erasure, which destroys the exchange and cleans
        // up its handle.
        curl_multi_remove_handle(multi, handle);
        exchanges.erase(handle);
    }

    CURLM* multi = nullptr;
    // Keyed by handle, since that is how the library names a finished exchange. Only the worker
    // thread's methods use it, so it needs no lock.
    std::map<CURL*, std::unique_ptr<Exchange>> exchanges;
    std::mutex mutex; // guards what is incoming
    std::vector<std::shared_ptr<Transfer>> incoming;
    std::atomic<bool> isStopping = false;
    std::thread thread;
};

} // namespace

std::optional<HttpRequest> HttpRequest::RedirectedTo(const std::string& newUrl, int status) const
{
    HttpRequest next = *this;
    next.url = newUrl;
    // A POST answered with 301 or 302 goes on as a GET without a body, as in browsers, and 303
    // does this to each method but HEAD. 307 and 308 repeat method and body.
    if ((status == 303 && method != "HEAD") || (status < 303 && method == "POST")) {
        next.method = "GET";
        next.body.clear();
    }
    const std::string from = OriginOf(url);
    const std::string to = OriginOf(newUrl);
    if (from == to)
        return next;
    // Another host, scheme or port counts as another origin and must not receive them.
    next.secretHeaders.clear();
    // Another origin may not lead from https down to http, nor be sent a body. So a POST
    // redirected elsewhere with 302 goes on as a GET, but with 307 and a body it yields nothing.
    const bool isAllowed =
        to.starts_with("https:") || (to.starts_with("http:") && !from.starts_with("https:"));
    return isAllowed && next.body.empty() ? std::optional(std::move(next)) : std::nullopt;
}

std::shared_ptr<HttpTransfer> HttpClient::Send(HttpRequest request, OnReply onReply)
{
    const auto transfer = std::make_shared<Transfer>(std::move(request), std::move(onReply));
    // Objections reach the listener like any other reply, so a caller handles errors in one place.
    // A responder's reply goes through KeepBody as well, so a request that names a file gets it
    // there too.
    if (std::string objection = Objection(transfer->request); !objection.empty())
        transfer->DeliverLater({.error = std::move(objection)});
    else if (responder)
        transfer->DeliverLater(KeepBody(transfer->request, responder(transfer->request)));
    else
        Worker::Shared().Start(transfer);
    return transfer;
}

void HttpClient::SetResponder(Responder argResponder)
{
    responder = std::move(argResponder);
}

} // namespace vorpex

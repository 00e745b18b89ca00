// The maker's web servers on this machine: web_peer.py in a process of its own.
#pragma once

#include "platform/base/Json.h"

#include <sys/types.h>

#include <cstdio>
#include <functional>
#include <optional>

namespace vorpex
{

/// Serves app tokens ("/identity/token"), the time ("/time/now") and data rights ("/privacy/…"), and checks
/// signatures and tokens. While it lives, the settings under "web" lead to it, so make it before the
/// managers. Any other path answers as the test says:
///
///     peer.Answer("/promotions.json", {.body = text, .needsToken = true});
class WebPeer
{
public:
    WebPeer();
    ~WebPeer();
    WebPeer(const WebPeer&) = delete;

    /// "http://127.0.0.1:PORT" and the path.
    std::string Url(std::string_view path = {}) const { return base + std::string(path); }

    struct Reply {
        int status = 200;
        std::string body;        // any bytes
        std::string location;    // of a redirect
        float delaySeconds = 0;  // in the middle of the body
        bool isCutOff = false;   // announces more than it sends
        bool needsToken = false; // 401 without a valid app token
    };
    /// Also in place of the servers' own answers; nothing brings these back.
    void Answer(const std::string& path, const std::optional<Reply>& reply);
    /// "unixTime" (stops the servers' clock), "tokenSeconds", "claimCode" or "portabilityStatus".
    void Set(const std::string& key, Json value);

    struct Request {
        std::string method;
        std::string path;
        std::string query; // as it was sent
        Json headers;      // names in lower case
        std::string body;
        int status = 0; // of the reply
    };
    /// All so far, in the order of arrival.
    std::vector<Request> Requests();
    std::vector<Request> RequestsFor(std::string_view path);

    /// Hands over replies until the condition holds; throws after two minutes. `step` runs meanwhile, for
    /// tests that need frames.
    static void WaitUntil(const std::function<bool()>& condition, const std::function<void()>& step = {});

private:
    Json Ask(const JsonObject& command);
    Json ReadLine();

    pid_t process = 0;
    std::FILE* commands = nullptr;
    std::FILE* answers = nullptr;
    std::string base;
    Json previousSettings;
};

} // namespace vorpex

// Web requests in the background, answered on the main thread.
#pragma once

#include "platform/base/Files.h"
#include "platform/base/Listener.h"

#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace vorpex
{

struct HttpRequest {
    using Headers = std::vector<std::pair<std::string, std::string>>;

    std::string url;            // http or https, also after redirects
    std::string method = "GET"; // GET, POST, PUT, DELETE or HEAD
    Headers headers;
    Headers secretHeaders;               // left out after a redirect to another scheme, host or port
    std::string body;                    // sent with POST and PUT
    std::string contentType;             // of the body
    int timeoutSeconds = 0;              // for the whole exchange; 0 for none
    int stallSeconds = 30;               // ends when nothing arrives for so long
    Path file;                           // where the reply's body goes when set; written whole or not at all
    std::size_t maximumBytes = 32 << 20; // a larger reply is an error

    /// The request that follows a redirect with this status, as browsers make it. Nothing when the new
    /// address isn't http or https, goes from https to http, or would send the body to another scheme, host
    /// or port.
    std::optional<HttpRequest> RedirectedTo(const std::string& newUrl, int status) const;
};

struct HttpReply {
    int status = 0;    // 0 when no answer arrived
    std::string error; // why it failed; empty for a status below 400
    std::string body;  // also with an error status; empty when it went to a file
    explicit operator bool() const { return error.empty(); }
};

/// A running request. Dropping the handle doesn't cancel it.
class HttpTransfer
{
public:
    virtual ~HttpTransfer() = default;
    virtual bool IsPending() const = 0;
    /// Part of the reply's body that has arrived, 0 to 1; 0 as long as its length is unknown.
    virtual float Progress() const = 0;
    /// Ends it; the listener is never called after this.
    virtual void Cancel() = 0;
};

class HttpClient
{
public:
    using OnReply = Listener<const HttpReply&>;

    /// The listener is called exactly once, in a later frame, unless the transfer is cancelled or the
    /// listener's owner is gone.
    static std::shared_ptr<HttpTransfer> Send(HttpRequest request, OnReply onReply = {});

    /// Replaces the network, for tests; replies still arrive in a later frame. An empty responder restores
    /// the network.
    using Responder = std::function<HttpReply(const HttpRequest&)>;
    static void SetResponder(Responder responder);
};

} // namespace vorpex

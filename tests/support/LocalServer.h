#pragma once

#include <functional>
#include <string>
#include <thread>

namespace vorpex
{

/// A web server on this machine that answers as a test wants. Takes one request after the other, each on a
/// connection of its own.
class LocalServer
{
public:
    /// Gets the whole request and answers the whole reply, head included. An empty answer leaves the client
    /// waiting until the server ends.
    using Answer = std::function<std::string(const std::string& request)>;
    explicit LocalServer(Answer argAnswer);
    ~LocalServer();
    LocalServer(const LocalServer&) = delete;

    /// "http://127.0.0.1:PORT" and the path.
    std::string Url(const std::string& path) const;

    /// A reply with a correct length.
    static std::string Reply(const std::string& status, const std::string& body,
                             const std::string& headers = {});

private:
    void Serve();

    Answer answer;
    int listening = -1;
    int port = 0;
    std::thread thread;
};

} // namespace vorpex

/*
 * Answers HTTP requests on this machine's loopback address, one connection after another, on a
 * thread of its own. A request is read whole and given to the callback, and the text that comes
 * back is sent as it is. The callback runs on the server's thread, so state that it shares with
 * others needs a lock or an atomic.
 */
#include "support/LocalServer.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <stdexcept>
#include <vector>

namespace vorpex
{

/// Head and body; the body is as long as the head says.
static std::string ReadRequest(int connection)
{
    std::string request;
    char block[4096];
    while (true) {
        const std::size_t headEnd = request.find("\r\n\r\n");
        if (headEnd != std::string::npos) {
            const std::size_t length = request.find("Content-Length: ");
            // Without the header `length` is npos, which is never below `headEnd`, so the body
            // counts as empty. The 16 skips the header's name, colon and space. With `headEnd` at
            // 96 and a body of 20, the request is complete at 120 bytes.
            const std::size_t bodySize = length < headEnd ? std::stoul(request.substr(length + 16)) : 0;
            if (request.size() >= headEnd + 4 + bodySize)
                return request;
        }
        const ssize_t count = recv(connection, block, sizeof block, 0);
        // The other side has closed or failed; what came so far is returned.
        if (count <= 0)
            return request;
        request.append(block, static_cast<std::size_t>(count));
    }
}

LocalServer::LocalServer(Answer argAnswer) : answer(std::move(argAnswer))
{
    listening = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    // The port is still 0 in the address, which lets the system choose a free one; getsockname
    // then tells which.
    socklen_t size = sizeof address;
    if (bind(listening, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(listening, 16) != 0 ||
        getsockname(listening, reinterpret_cast<sockaddr*>(&address), &size) != 0)
        throw std::runtime_error("Can't serve on this machine.");
    port = ntohs(address.sin_port);
    thread = std::thread([this] { Serve(); });
}

LocalServer::~LocalServer()
{
    // Wakes the thread from accept, which then fails and ends the loop. The socket is closed only
    // after the join, so that its number can't be reused while the thread still has it.
    shutdown(listening, SHUT_RDWR);
    thread.join();
    close(listening);
}

std::string LocalServer::Url(const std::string& path) const
{
    return "http://127.0.0.1:" + std::to_string(port) + path;
}

// Each line in `headers` has to bring its own line end, as in "ETag: 1\r\n".
std::string LocalServer::Reply(const std::string& status, const std::string& body, const std::string& headers)
{
    return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) +
           "\r\nConnection: close\r\n" + headers + "\r\n" + body;
}

void LocalServer::Serve()
{
    std::vector<int> waiting;
    while (true) {
        const int connection = accept(listening, nullptr, nullptr);
        if (connection < 0)
            break;
        const std::string reply = answer(ReadRequest(connection));
        if (reply.empty()) {
            // An empty answer plays a server that never replies: the connection stays open until
            // the loop ends.
            waiting.push_back(connection);
            continue;
        }
        std::string_view rest = reply;
        while (!rest.empty()) {
            // One call may send only a part. The flag turns a closed connection into an error
            // instead of a signal that would end the process.
            const ssize_t sent = send(connection, rest.data(), rest.size(), MSG_NOSIGNAL);
            if (sent <= 0)
                break;
            rest.remove_prefix(static_cast<std::size_t>(sent));
        }
        close(connection);
    }
    for (const int connection : waiting)
        close(connection);
}

} // namespace vorpex

/*
 * Runs a Python script as a child process and talks with it through two pipes, one line of JSON
 * each way. The constructor waits for a greeting that holds the base address and the settings to
 * use, and the destructor puts the previous settings back. Answer, Set and Requests all go through
 * Ask, which reads one line for each line it writes; a reply left unread would put all later ones
 * out of step.
 */
#include "support/WebPeer.h"

#include "platform/device/Crypto.h"
#include "platform/device/MainThread.h"
#include "platform/device/Settings.h"
#include "support/BecomesTrue.h"
#include "support/Folders.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace vorpex
{

WebPeer::WebPeer() : previousSettings(Settings::Shared()["web"])
{
    int input[2];
    int output[2];
    // O_CLOEXEC keeps the child from inheriting this side's ends. If it held the writing end of
    // its own input, it would never see that input end.
    if (pipe2(input, O_CLOEXEC) != 0 || pipe2(output, O_CLOEXEC) != 0)
        throw std::runtime_error("No pipes for the web peer.");
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, input[0], STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&files, output[1], STDOUT_FILENO);
    std::string words[] = {"python3", "-IS", SourceFolder() / "tests/support/web_peer.py"};
    char* const command[] = {words[0].data(), words[1].data(), words[2].data(), nullptr};
    const int error = posix_spawnp(&process, command[0], &files, nullptr, command, environ);
    posix_spawn_file_actions_destroy(&files);
    // The child has its own copies. With output[1] still open here, ReadLine would wait forever
    // for a peer that has died instead of meeting the end of the file.
    close(input[0]);
    close(output[1]);
    if (error != 0)
        throw std::system_error(error, std::generic_category(), "The web peer can't be started");
    commands = fdopen(input[1], "w");
    answers = fdopen(output[0], "r");

    const Json greeting = ReadLine();
    base = greeting["base"].TextOr("");
    Settings::Shared().Set("web", greeting["settings"]);
}

WebPeer::~WebPeer()
{
    Settings::Shared().Set("web", previousSettings);
    // The peer gets no signal, just the end of its input, so this comes before waitpid, which
    // blocks until the process is gone.
    std::fclose(commands);
    waitpid(process, nullptr, 0);
    std::fclose(answers);
}

Json WebPeer::ReadLine()
{
    std::string line;
    // An int, because in a char the byte 0xFF could not be told from EOF.
    for (int byte = std::fgetc(answers); byte != '\n'; byte = std::fgetc(answers)) {
        if (byte == EOF)
            throw std::runtime_error("The web peer has ended.");
        line += static_cast<char>(byte);
    }
    return Json::Parse(line);
}

Json WebPeer::Ask(const JsonObject& command)
{
    std::fprintf(commands, "%s\n", Json(command).Write().c_str());
    // A pipe is buffered in full, so without this the command could stay here while ReadLine waits
    // for its answer.
    std::fflush(commands);
    return ReadLine();
}

void WebPeer::Answer(const std::string& path, const std::optional<Reply>& reply)
{
    // Without a reply, an empty Json goes out under the path. The body travels as Base64 since it
    // may hold bytes that JSON text can't.
    Json script;
    if (reply)
        script = JsonObject{{"status", reply->status},     {"body", ToBase64(reply->body)},
                            {"location", reply->location}, {"delaySeconds", reply->delaySeconds},
                            {"isCutOff", reply->isCutOff}, {"needsToken", reply->needsToken}};
    Ask({{"replies", JsonObject{{path, script}}}});
}

void WebPeer::Set(const std::string& key, Json value)
{
    Ask({{"state", JsonObject{{key, std::move(value)}}}});
}

std::vector<WebPeer::Request> WebPeer::Requests()
{
    const Json heard = Ask({});
    std::vector<Request> requests;
    for (const Json& request : *heard.AsArray())
        requests.push_back({request["method"].TextOr(""), request["path"].TextOr(""),
                            request["query"].TextOr(""), request["headers"], request["body"].TextOr(""),
                            request["status"].IntOr(0)});
    return requests;
}

std::vector<WebPeer::Request> WebPeer::RequestsFor(std::string_view path)
{
    std::vector<Request> requests = Requests();
    std::erase_if(requests, [path](const Request& request) { return request.path != path; });
    return requests;
}

void WebPeer::WaitUntil(const std::function<bool()>& condition, const std::function<void()>& step)
{
    // This thread is busy waiting, so work posted to it has to be run between the checks, or a
    // condition that depends on it would never hold.
    const auto handOver = [&step] {
        MainThread::RunPosted();
        if (step)
            step();
    };
    if (!BecomesTrue(condition, handOver))
        throw std::runtime_error("The awaited reply didn't come.");
}

} // namespace vorpex

#include "platform/device/StartProgram.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstring>
#include <thread>

namespace vorpex
{

static std::function<void(const Command&)> programStarter;

bool StartProgram(Command command, std::string& problem)
{
    if (programStarter) {
        programStarter(command);
        return true;
    }
    std::vector<char*> arguments;
    for (std::string& word : command)
        arguments.push_back(word.data());
    arguments.push_back(nullptr);
    pid_t process = 0;
    if (const int error = posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments.data(), environ)) {
        problem = command[0] + " can't be started: " + std::strerror(error);
        return false;
    }
    std::thread([process] { waitpid(process, nullptr, 0); }).detach(); // or it would stay as a zombie
    return true;
}

void SetProgramStarter(std::function<void(const Command&)> starter)
{
    programStarter = std::move(starter);
}

Path OwnProgramFile()
{
    return "/proc/self/exe"; // still leads to this program after a build has replaced its file
}

} // namespace vorpex

/*
 * Runs a program from the build folder as a child process, and lets a test signal it, wait for its
 * files or its end, and read its log. The constructor sends the child's standard error to a file,
 * from which Log reads. HasEnded collects the exit status and keeps it in exitCode; from then on
 * no signal is sent, since the system may give the process number to another process.
 */
#include "support/ProgramRun.h"

#include "support/BecomesTrue.h"
#include "support/Folders.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <stdexcept>

namespace vorpex
{

static void WaitUntil(const ProgramRun& run, const auto& condition)
{
    if (!BecomesTrue(condition))
        throw std::runtime_error("The program takes too long. Its log:\n" + run.Log());
}

ProgramRun::ProgramRun(const std::vector<std::string>& arguments, const std::vector<std::string>& environment,
                       const std::string& program)
{
    // The env command sets the variables and then becomes the program, so the process number is
    // the program's own and signals reach it.
    std::vector<std::string> words = {"env"};
    words.insert(words.end(), environment.begin(), environment.end());
    words.insert(words.end(), {BuildFolder() / program, "--size", "216x432"});
    words.insert(words.end(), arguments.begin(), arguments.end());
    std::vector<char*> command;
    // These point into the words, which must not change until the program is started.
    for (std::string& word : words)
        command.push_back(word.data());
    command.push_back(nullptr);

    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_addopen(&files, STDERR_FILENO, (logFolder / "log").c_str(), O_WRONLY | O_CREAT,
                                     0600);
    posix_spawnattr_t attributes;
    posix_spawnattr_init(&attributes);
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGHUP); // ignored when the tests run under nohup
    posix_spawnattr_setsigdefault(&attributes, &signals);
    // Without this flag, the set of signals above has no effect.
    posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETSIGDEF);
    const int error = posix_spawnp(&process, command[0], &files, &attributes, command.data(), environ);
    posix_spawnattr_destroy(&attributes);
    posix_spawn_file_actions_destroy(&files);
    if (error != 0)
        throw std::system_error(error, std::generic_category(), "The program can't be started");
}

ProgramRun::~ProgramRun()
{
    if (exitCode)
        return;
    // SIGKILL can't be caught or ignored, so the wait that follows ends, and it leaves no zombie
    // behind.
    Signal(SIGKILL);
    waitpid(process, nullptr, 0);
}

void ProgramRun::Signal(int signal) const
{
    if (exitCode)
        return;
    kill(process, signal);
    if (signal == SIGSTOP) // takes effect a moment later
        waitpid(process, nullptr, WUNTRACED);
}

void ProgramRun::WaitForFile(const Path& file)
{
    // The end of the program also ends the wait, so a crash is reported at once. The file is
    // checked again, since a program may write it and then end.
    WaitUntil(*this, [&] { return HasEnded() || std::filesystem::exists(file); });
    if (!std::filesystem::exists(file))
        throw std::runtime_error("The program has ended without writing " + file.string() + ". Its log:\n" +
                                 Log());
}

int ProgramRun::WaitForExit()
{
    WaitUntil(*this, [this] { return HasEnded(); });
    return *exitCode;
}

std::string ProgramRun::Log() const
{
    return ReadFile(logFolder / "log").value_or("");
}

bool ProgramRun::HasEnded()
{
    // An exit with code 3 gives 3, and an end by SIGKILL gives -9. While the program runs, WNOHANG
    // makes waitpid return 0 and exitCode stays empty. A status can be collected only once, so
    // exitCode is tested first.
    if (int status = 0; !exitCode && waitpid(process, &status, WNOHANG) == process)
        exitCode = WIFEXITED(status) ? WEXITSTATUS(status) : -WTERMSIG(status);
    return exitCode.has_value();
}

} // namespace vorpex

#pragma once

#include "support/TemporaryFolder.h"

#include <sys/types.h>

#include <optional>
#include <string>
#include <vector>

namespace vorpex
{

/// A built game in a process of its own, for what only the outside can see: exit codes, signals, files. Each
/// wait throws, with the program's log, when it takes more than two minutes.
class ProgramRun
{
public:
    /// Starts with a small screen. `environment` has entries like "TMPDIR=/some/where".
    explicit ProgramRun(const std::vector<std::string>& arguments,
                        const std::vector<std::string>& environment = {},
                        const std::string& program = "vorpex");
    /// Kills the program if it still runs.
    ~ProgramRun();

    void Signal(int signal) const;
    void WaitForFile(const Path& file);
    /// The exit code; minus the signal's number when one has killed the program.
    int WaitForExit();
    std::string Log() const;

private:
    bool HasEnded();

    TemporaryFolder logFolder;
    pid_t process = 0;
    std::optional<int> exitCode;
};

} // namespace vorpex

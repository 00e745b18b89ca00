// Other programs, started to run beside this one.
#pragma once

#include "platform/base/Files.h"

#include <functional>
#include <vector>

namespace vorpex
{

/// The program, then its arguments. No shell reads them.
using Command = std::vector<std::string>;

/// Doesn't wait for its end. False, and the system's reason, when it can't be started.
bool StartProgram(Command command, std::string& problem);
/// For tests: gets the commands in place of the system, until it is set to null.
void SetProgramStarter(std::function<void(const Command&)> starter);

Path OwnProgramFile();

} // namespace vorpex

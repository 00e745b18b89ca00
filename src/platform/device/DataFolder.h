// Where this installation keeps what must survive a restart.
#pragma once

#include "platform/base/Files.h"

namespace vorpex
{

/// The user's data folder for this program ($XDG_DATA_HOME/vorpex); it exists when this returns.
const Path& DataFolder();
/// For tests and `--data FOLDER`; call it before anything is read.
void SetDataFolder(Path folder);
/// The same with a new, empty folder that is deleted when the program ends. False, and a message, when none
/// can be made.
bool UseTemporaryDataFolder();

/// Reserves the data folder until this program ends, in whatever way. False when another program has reserved
/// it: each would overwrite the other's saves.
bool ReserveDataFolder();

} // namespace vorpex

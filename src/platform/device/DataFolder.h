// Where this installation keeps what must survive a restart.
#pragma once

#include "platform/base/Files.h"

namespace vorpex
{

/// Where all the user's programs have their folders: $XDG_DATA_HOME.
Path UsersDataFolder();
/// Where they have their settings: $XDG_CONFIG_HOME.
Path UsersSettingsFolder();
/// This program's, by default "vorpex" in there; it exists when this returns.
const Path& DataFolder();
/// For tests and `--data FOLDER`; call it before anything is read.
void SetDataFolder(Path folder);
/// Makes the folder again, and reserves it again, if somebody has removed it meanwhile.
void KeepDataFolder();
/// Chooses a new, empty folder that is deleted when the program ends. False, and a message, when none
/// can be made.
bool UseTemporaryDataFolder();

/// Reserves the data folder until this program ends, in whatever way. False when another program has reserved
/// it: each would overwrite the other's saves.
bool ReserveDataFolder();

} // namespace vorpex

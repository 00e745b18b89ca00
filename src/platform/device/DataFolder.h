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
/// For a program that has reserved the folder: somebody may have moved or deleted it since. Makes it again,
/// and reserves what lies there now. False when another program has been faster.
bool KeepDataFolder();
/// Chooses a new, empty folder that is deleted when the program ends. False, and a message, when none
/// can be made.
bool UseTemporaryDataFolder();

/// Reserves the data folder until this program ends, in whatever way. False when another program has reserved
/// it: each would overwrite the other's saves.
bool ReserveDataFolder();

} // namespace vorpex

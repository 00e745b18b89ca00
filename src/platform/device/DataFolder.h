// Where this installation keeps what must survive a restart.
#pragma once

#include "platform/base/Files.h"

namespace vorpex
{

/// Where all the user's programs have their folders: $XDG_DATA_HOME.
Path UsersDataFolder();
/// Where they have their settings: $XDG_CONFIG_HOME.
Path UsersSettingsFolder();
/// Names the folder in there, and the saves: a game leaves another one's alone. Set before anything is read.
inline std::string gameName = "vorpex";
/// By default the one with the game's name; it exists when this returns.
const Path& DataFolder();
/// For tests and `--data FOLDER`; call it before anything is read.
void SetDataFolder(Path folder);
/// Before each write: somebody may have moved or deleted the folder since. Fails while its drive is gone,
/// since nobody would find a folder again that lies in the drive's place.
FileResult MakeDataFolder();
/// Chooses a new, empty folder that is deleted when the program ends. False, and a message, when none
/// can be made.
bool UseTemporaryDataFolder();

/// Keeps other copies of the program away from this data folder until this one ends, in whatever way, and
/// whatever happens to the folder meanwhile. False when another copy keeps it for two seconds.
bool ReserveDataFolder();
/// For a program that stays although it writes nothing more.
void ReleaseDataFolder();

} // namespace vorpex

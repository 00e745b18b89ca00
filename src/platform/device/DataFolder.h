// Where this installation keeps what must survive a restart.
#pragma once

#include "platform/base/Files.h"

namespace vorpex
{

/// The user's data folder for this program ($XDG_DATA_HOME/vorpex); it exists when this returns.
const Path& DataFolder();
/// For tests and `--data FOLDER`; call it before anything is read.
void SetDataFolder(Path folder);

} // namespace vorpex

#include "support/Folders.h"

#include "platform/base/AssetFiles.h"
#include "support/TemporaryFolder.h"

#include <cstdlib>

namespace vorpex
{

Path SourceFolder()
{
    return VORPEX_SOURCE_DIR;
}

Path BuildFolder()
{
    return VORPEX_BUILD_DIR;
}

// Tests draw and play without a display or loudspeaker, speak English and leave the developer's own files
// alone. What is set already stays, so a scene can be watched in a window. The assets in tests/assets are
// found beside the game's.
static const struct TestEnvironment {
    TestEnvironment()
    {
        setenv("SDL_VIDEODRIVER", "offscreen", false);
        setenv("SDL_AUDIODRIVER", "dummy", false);
        setenv("LC_ALL", "C.UTF-8", true);
        setenv("XDG_DATA_HOME", (home / "data").c_str(), true);
        setenv("XDG_CONFIG_HOME", (home / "settings").c_str(), true);

        AddAssetFolder(SourceFolder() / "tests/assets");
    }

    TemporaryFolder home; // its own, since tests run side by side
} environment;

} // namespace vorpex

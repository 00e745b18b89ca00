#include "support/Folders.h"

#include "platform/base/AssetFiles.h"

#include <cstdlib>

// GCC 12's sanitizer misjudges the size of a loaded library's thread-local data when that happens to lie 16
// bytes into a page. Its leak check then crashes, which the graphics driver provokes in about one run of a
// hundred.
extern "C" const char* __asan_default_options()
{
    return "intercept_tls_get_addr=0";
}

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
        setenv("ASAN_OPTIONS", __asan_default_options(), false); // for programs that tests start
        setenv("LC_ALL", "C.UTF-8", true);
        setenv("XDG_DATA_HOME", VORPEX_BUILD_DIR "/test-data", true);
        setenv("XDG_CONFIG_HOME", VORPEX_BUILD_DIR "/test-data", true);

        std::vector<Path> folders = AssetFolders();
        folders.push_back(SourceFolder() / "tests/assets");
        SetAssetFolders(std::move(folders));
    }
} environment;

} // namespace vorpex

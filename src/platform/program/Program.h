#pragma once

#include <functional>
#include <string>

namespace vorpex
{

class World;
struct Options;

/// What every game's main does: options, data folder, settings, window, first scene, frames.
struct Program {
    std::string title;          // of its window
    std::string icon;           // of its window: a picture with a texture of its own, or empty
    std::string firstScene;     // unless --scene names another
    std::string dataFolderName; // in the user's data folder; it also marks the saves
    /// Scenes in it get a desk's screen, and data of their own. Empty for a game without tools.
    std::string toolScenesFolder;
    std::string otherScenes; // what --help says of them
    /// For --level, before the window opens; false when it fails. Empty for a game without level files.
    std::function<bool(const std::string& file)> loadTrialLevel;
    /// For --play; false when it fails. Empty for a game that can't play by itself.
    std::function<bool(World&, const Options&)> playByItself;

    /// Without a person in front of it, time passes in even steps, so that the same pictures come out.
    static constexpr float EVEN_FRAME_SECONDS = 1.0f / 60;

    /// Returns the exit code.
    int Run(int numArguments, const char* const* arguments) const;
};

} // namespace vorpex

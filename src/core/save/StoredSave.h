#pragma once

#include "core/save/KESPlayerPrefs.h"

#include <optional>
#include <stdexcept>
#include <string>

namespace vorpex
{

/// The content of one stored save, and whether it is usable. Decides whether a save's text is usable.
/// Loading, overwriting and setting aside all rely on this.
struct StoredSave {
    enum class State {
        Missing,
        Unread,  // can't be read now; it may be undamaged
        Damaged, // or not written by this game
        Sound,
    };

    static StoredSave InFile(const std::string& path);
    static StoredSave InText(const std::string& text);

    State state = State::Missing;
    std::string text;                          // as stored
    KESPlayerPrefs content{""};                // of a sound save, with its number
    std::optional<std::runtime_error> problem; // details of the damage, if known
};

} // namespace vorpex

// What lies in a place that keeps the save.
#pragma once

#include "core/save/KESPlayerPrefs.h"

#include <optional>
#include <stdexcept>
#include <string>

namespace vorpex
{

/// The one judgement of a save's text: loading, overwriting and setting aside all go by it.
struct StoredSave {
    enum class State {
        Missing,
        Unread,  // the disk doesn't give it out; it may be sound
        Damaged, // or nothing that this game has written
        Sound,
    };

    static StoredSave InFile(const std::string& path);
    static StoredSave InText(const std::string& text);

    State state = State::Missing;
    KESPlayerPrefs content{""};                // of a sound save, with its number
    std::string digest;                        // of its whole text
    std::optional<std::runtime_error> problem; // when more is known than the state
};

} // namespace vorpex

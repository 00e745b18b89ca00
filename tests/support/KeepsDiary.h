#pragma once

#include "platform/base/Listener.h"

#include <string>
#include <utility>

namespace vorpex
{

/// For tests that check which callbacks ran, and in which order. A base of a fixture. Name it before the
/// stage, so that it outlasts the stage's callbacks.
struct KeepsDiary {
    std::string diary;

    std::string TakeDiary() { return std::exchange(diary, {}); }
    /// A callback that appends the word and a space.
    Listener<> Write(std::string word)
    {
        return [this, word] { diary += word + " "; };
    }
};

} // namespace vorpex

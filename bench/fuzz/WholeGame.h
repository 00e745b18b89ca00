// For what the game meets when it starts.
#pragma once

#include "play/PlayedSave.h"

namespace vorpex
{

/// Plays two shots, as a new player or on a save. Throws what went wrong.
inline void StartAndShoot(const SaveContents& save = SaveContents(Json()))
{
    const std::string faults = PlayedSave::FaultsWith(save, [] { return ""; });
    if (!faults.empty())
        throw std::runtime_error(faults);
}

} // namespace vorpex

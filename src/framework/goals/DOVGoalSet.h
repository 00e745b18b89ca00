#pragma once

#include "core/managers/KESISaveable.h"
#include "framework/goals/Forward.h"

namespace vorpex
{

/// Three goals that belong together. The goals manager saves the goals, so the set has nothing to save.
struct DOVGoalSet : KESISaveable {
    DOVGoalPtr slot1;
    DOVGoalPtr slot2;
    DOVGoalPtr slot3;

    void TransitionToNewSet(const DOVGoalSet& other) { *this = other; }
    void ResetToEmpty() { *this = {}; }
    bool HasValues() const { return slot1 && slot2 && slot3; }
};

} // namespace vorpex

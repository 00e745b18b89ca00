#pragma once

#include "framework/goals/DOVDealDescription.h"

#include <memory>

namespace vorpex
{

/// For a goal that no other level can meet, such as "Replay level 3".
struct BubbleLevelToDeal : DOVDealDescription {
    int levelIndex;

    explicit BubbleLevelToDeal(int argLevelIndex) : levelIndex(argLevelIndex) {}
    /// Nothing to merge: a goal names one level at most.
    DOVDealDescriptionPtr MergedWith(const DOVDealDescription&) const override
    {
        return std::make_shared<BubbleLevelToDeal>(levelIndex);
    }
};

} // namespace vorpex

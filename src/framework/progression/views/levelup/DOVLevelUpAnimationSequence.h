// The step in which a new level is celebrated.
#pragma once

#include "core/time/KESSequenceQueue.h"

#include <cstdint>
#include <limits>

namespace vorpex
{

/// The level-up popup, above which the experience bar offers its titles; then, when the new title is the
/// player's first with two wordings, the question which one they want. Only the player ends it.
class DOVLevelUpAnimationSequence : public KESISequence
{
public:
    explicit DOVLevelUpAnimationSequence(std::uint32_t argNewLevel) : newLevel(argNewLevel) {}

    bool canBeSkipped() const override { return false; }
    bool canBeAutoSkipped() const override { return false; }
    void StartSequence(Listener<> argOnComplete) override;
    void CancelSequence(bool, bool) override {}
    void SkipSequence() override {}
    float GetDuration() const override { return std::numeric_limits<float>::max(); }

private:
    std::uint32_t newLevel;
};

} // namespace vorpex

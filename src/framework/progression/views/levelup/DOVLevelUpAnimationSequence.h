#pragma once

#include "core/time/KESSequenceQueue.h"

#include <cstdint>

namespace vorpex
{

/// The step in which a new level is celebrated. The level-up popup, above which the experience bar offers its
/// titles; then, when the new title is the player's first with two wordings, the question which one they
/// want. Only the player ends it. The bar is hidden at the end, even if the sequence never starts.
class DOVLevelUpAnimationSequence : public PlayerEndedSequence
{
public:
    explicit DOVLevelUpAnimationSequence(std::uint32_t argNewLevel) : newLevel(argNewLevel) {}
    ~DOVLevelUpAnimationSequence() override;

    void StartSequence(Listener<> onComplete) override;

private:
    std::uint32_t newLevel;
    bool hasStarted = false;
};

} // namespace vorpex

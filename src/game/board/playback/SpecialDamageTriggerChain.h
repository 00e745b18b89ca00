#pragma once

#include "game/board/playback/BoardActionPhaseGrid.h"

namespace vorpex
{

/// The bubbles that one special bubble or power-up shot hurts, and when its damage reaches each of them.
class SpecialDamageTriggerChain
{
public:
    BoardActionPtr damageOriginAction;                // the trigger of a special bubble, or a landing
    TimingGroupPtr damageOriginActionGroup;           // of that trigger; null for a landing
    std::vector<TimingGroupPtr> chainActionGroups;    // of the bubbles that it hurts
    SpecialDamageTriggerChain* parentChain = nullptr; // whose damage set this one off

    /// Parents first. A ring of parents ends at the chain where it began.
    void ProcessChainTimings(const BubbleAnimationParameters& parameters);
    bool Contains(const BoardAction& action) const;

private:
    void CalculateTriggerSpecialDamageTimings(const BubbleAnimationParameters& parameters);
    void CalculatePowerUpSpecialDamageTimings(const BubbleAnimationParameters& parameters);

    float chainStartTime = 0;
    bool timingProcessed = false;
};

} // namespace vorpex

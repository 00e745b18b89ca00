/*
 * Splits an award into cycles that end where a level is full, and counts through them as time
 * passes. The constructor prepares the first cycle; Advance closes a finished one, raises the
 * level if it was filled, and prepares the next.
 */
#include "framework/progression/ExpCountUp.h"

#include <algorithm>

namespace vorpex
{

ExpCountUp::ExpCountUp(const Award& award, Thresholds argThresholds)
    : thresholds(std::move(argThresholds)), cycleLevel(award.startingLevel), cycleXpStart(award.startingXp),
      remainingXpToAward(award.xp), remainingDuration(award.seconds)
{
    CalculateXpCycle();
}

void ExpCountUp::CalculateXpCycle()
{
    const std::uint32_t threshold = XpToNextLevel();
    const std::uint32_t room = threshold - std::min(cycleXpStart, threshold);
    const bool overflows = threshold > 0 && room < remainingXpToAward;
    cycleTime = 0;
    cycleXpAward = overflows ? room : remainingXpToAward;
    // With 80 of 100 points, an award of 50 over 2.5 seconds first fills 20 in 1 second, leaving
    // 30 for 1.5 seconds.
    cycleDuration = remainingDuration *
                    (overflows ? static_cast<float>(room) / static_cast<float>(remainingXpToAward) : 1);
    remainingXpToAward -= cycleXpAward;
    remainingDuration -= cycleDuration;
}

bool ExpCountUp::Advance(float seconds)
{
    cycleTime += seconds;
    if (isOver || cycleTime <= cycleDuration)
        return false;
    const std::uint32_t reached = cycleXpStart + cycleXpAward;
    const bool rises = XpToNextLevel() > 0 && reached >= XpToNextLevel();
    cycleLevel += rises;
    cycleXpStart = rises ? 0 : reached;
    // Must be set before the next call, which already takes the coming cycle out of the remainder.
    isOver = remainingXpToAward == 0;
    CalculateXpCycle();
    return rises;
}

std::uint32_t ExpCountUp::Xp() const
{
    const double fraction = cycleDuration > 0 ? cycleTime / cycleDuration : 0;
    return cycleXpStart + static_cast<std::uint32_t>(fraction * cycleXpAward);
}

} // namespace vorpex

#pragma once

#include <cstdint>
#include <functional>

namespace vorpex
{

/// The numbers on the experience bar while an award flows in. An award is cut into one cycle for each level
/// that it touches, which lasts its share of the time.
class ExpCountUp
{
public:
    /// What rising into a level costs. A level that costs nothing is never reached.
    using Thresholds = std::function<std::uint32_t(std::uint32_t level)>;
    struct Award {
        std::uint32_t startingLevel = 1;
        std::uint32_t startingXp = 0;
        std::uint32_t xp = 0;
        float seconds = 0;
    };
    ExpCountUp(const Award& award, Thresholds argThresholds);

    /// True when the level has risen; it rises at most once a call, so that each level is seen.
    bool Advance(float seconds);
    bool IsOver() const { return isOver; }

    std::uint32_t Level() const { return cycleLevel; }
    std::uint32_t Xp() const;
    std::uint32_t XpToNextLevel() const { return thresholds(cycleLevel + 1); }

private:
    void CalculateXpCycle();

    Thresholds thresholds;
    std::uint32_t cycleLevel;
    std::uint32_t cycleXpStart;
    std::uint32_t cycleXpAward = 0;
    float cycleDuration = 0;
    float cycleTime = 0;
    std::uint32_t remainingXpToAward; // after this cycle
    float remainingDuration;
    bool isOver = false;
};

} // namespace vorpex

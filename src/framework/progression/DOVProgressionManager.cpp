/*
 * Applies experience to the player, raises the level and can queue the award for the views to play
 * back. A won game goes through AddExpForGameWon, which adds the bonuses, to AddExpToPlayer and
 * ApplyExp, where level and exp change at once. The GetDelta methods answer from the oldest queued
 * award, so the views may lag behind the real state until DequeueProgressionDeltaQueue removes it.
 * The member exp counts only within the current level; totals are derived from levelData, which
 * must be set before awards and cost lookups.
 */
#include "framework/progression/DOVProgressionManager.h"

#include "core/time/KESDateTime.h"
#include "framework/progression/SaturatedExp.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVProgressionManager);

bool DOVProgressionManager::IsInitialized()
{
    return instance && instance->hasBeenInitialized && instance->levelData && instance->titles;
}

void DOVProgressionManager::DoFirstUpdate()
{
    // The restore comes before the flag, so that whoever sees IsInitialized return true finds the
    // restored progress.
    ApplyPendingRestore();
    hasBeenInitialized = true;
}

// Awards.

DOVProgressionDelta DOVProgressionManager::AddExpToPlayer(std::uint32_t argExp, bool queueDelta)
{
    return ApplyExp(argExp, queueDelta);
}

DOVProgressionDelta DOVProgressionManager::ApplyExp(std::uint64_t argExp, bool queueDelta)
{
    // The starting values have to be taken before the loop changes them.
    DOVProgressionDelta delta{
        .expAdded = SaturatedExp(argExp), .startingLevel = playerLevel, .startingExp = exp};
    std::uint64_t rest = exp + argExp;
    _newLevelGained = false;
    // One award may climb several levels. At level 1 with exp 50, an award of 300 and next
    // thresholds of 100, 200 and 300, the rest goes from 350 to 250 to 50, and the player ends at
    // level 3 with exp 50.
    while (playerLevel < MAX_PLAYER_LEVEL) {
        const std::uint32_t threshold = GetExpThresholdForNextPlayerLevel();
        if (threshold == 0 || rest < threshold) // a level without a threshold can't be reached
            break;
        rest -= threshold;
        _newLevelGained = true;
        // The level is still the old one during this call, so the new one is passed as playerLevel
        // + 1.
        GrantRewardsForLevel(playerLevel + 1, queueDelta);
        ++playerLevel;
    }
    // At MAX_PLAYER_LEVEL the loop takes nothing off, so the rest can be larger than 32 bits hold.
    exp = SaturatedExp(rest);
    delta.endingLevel = playerLevel;
    delta.endingExp = exp;
    // The delta is queued only now that its ending values are filled in; without queueing, the
    // caller still gets it.
    if (queueDelta)
        progressionDeltaQueue.push_back(delta);
    ReportProgressionLeaderboardData();
    return delta;
}

DOVGameWonExpResult DOVProgressionManager::AddExpForGameWon(bool isPerfectGame)
{
    return AddExpForGameWon(GetExpEarnedOnGameWon(), isPerfectGame);
}

DOVGameWonExpResult DOVProgressionManager::AddExpForGameWon(std::uint32_t baseExp, bool isPerfectGame)
{
    using BonusType = DOVGameWonExpResult::BonusType;
    constexpr std::pair<int, BonusType> DAY_BONUSES[] = {{1, BonusType::FirstWinOfTheDay},
                                                         {5, BonusType::FifthWinOfTheDay},
                                                         {10, BonusType::TenthWinOfTheDay}};

    // The count restarts before the increment below, so the first win of a day is number 1. The
    // noted time makes the day's later wins skip this block.
    if (IsFirstWinOfTheDay()) {
        numWinsForCurrentDay = 0;
        lastFirstWinOfTheDayTime = KESDateTime::Now();
    }
    ++numWinsForCurrentDay;

    DOVGameWonExpResult result{.baseExpAdded = baseExp};
    // A bonus belongs to one exact win: the fifth brings it, the sixth doesn't. With a base of 50
    // and the default bonuses, a perfect fifth win brings 50 + 100 + 25 = 175.
    for (const auto& [win, type] : DAY_BONUSES)
        if (win == numWinsForCurrentDay)
            result.AddBonus({type, levelData->GetNthWinOfTheDayBonusXp(type)});
    if (isPerfectGame)
        result.AddBonus({BonusType::PerfectGame, levelData->GetPerfectGameBonusXp()});
    AddExpToPlayer(result.GetTotalExpApplied(), true);
    return result;
}

bool DOVProgressionManager::IsFirstWinOfTheDay() const
{
    // Only a strictly later day counts, so a clock set back to before the last first win doesn't
    // start a new day.
    return KESDateTime::Today() > KESDateTime::DayAtLatest(lastFirstWinOfTheDayTime);
}

void DOVProgressionManager::ResetAllProgression()
{
    playerLevel = 1;
    exp = 0;
    titleId = 0;
    titleGender = KESGender::Unknown;
    numWinsForCurrentDay = 0;
    _newLevelGained = false;
    lastFirstWinOfTheDayTime = {};
    // Queued awards start from levels that the player no longer has.
    ClearProgressionDeltaQueue();
}

// What levels cost.

std::uint64_t DOVProgressionManager::TotalExp() const
{
    // With thresholds {0, 100, 200}, level 2 and exp 30 give 300 + 30 = 330.
    return levelData->GetTotalExperiencePointsNeededForLevel(playerLevel) + exp;
}

std::uint64_t DOVProgressionManager::ExpMissingForLevel(std::uint32_t level) const
{
    // The maximum keeps the unsigned difference from wrapping: a level already reached gives 0.
    // With a total of 330 and a level that needs 500, 170 is missing.
    return std::max(levelData->GetTotalExperiencePointsNeededForLevel(level), TotalExp()) - TotalExp();
}

std::uint32_t DOVProgressionManager::GetTotalPlayerExp() const
{
    return SaturatedExp(TotalExp());
}

std::uint32_t DOVProgressionManager::GetExpThresholdForLevel(std::uint32_t level) const
{
    return levelData->GetExperiencePointsNeededForLevel(level);
}

std::uint32_t DOVProgressionManager::GetRemainingExpThresholdForPlayerLevel(std::uint32_t level) const
{
    return SaturatedExp(ExpMissingForLevel(level));
}

std::uint32_t DOVProgressionManager::GetRemainingExpThresholdForNextPlayerLevel() const
{
    return GetRemainingExpThresholdForPlayerLevel(playerLevel + 1);
}

std::uint32_t DOVProgressionManager::GetNumStandardGamesToWinBeforeReachingLevel(std::uint32_t level) const
{
    const std::uint64_t missing = ExpMissingForLevel(level);
    const std::uint64_t perWin = GetExpEarnedOnGameWon();
    // This is tested first, because missing - 1 would wrap below.
    if (missing == 0)
        return 0;
    // Rounds up in whole numbers: 170 missing at 50 a win gives 169 / 50 + 1 = 4, and 150 gives 3.
    // If a win brings nothing, the largest value stands for a level out of reach.
    return perWin == 0 ? UINT32_MAX : SaturatedExp((missing - 1) / perWin + 1);
}

std::uint32_t DOVProgressionManager::GetNumStandardGamesToWinBeforeNextLevel() const
{
    return GetNumStandardGamesToWinBeforeReachingLevel(playerLevel + 1);
}

bool DOVProgressionManager::GetIsOnSignificantLevel(std::uint32_t level) const
{
    const std::uint32_t interval = levelData->GetSignificantLevelUpInterval();
    // The test for 0 protects the modulo. An interval of 50 picks levels 50 and 100, and level 0
    // as well.
    return interval != 0 && level % interval == 0;
}

// Queued awards.

std::optional<DOVProgressionDelta> DOVProgressionManager::PeekProgressionDeltaQueue() const
{
    return progressionDeltaQueue.empty() ? std::nullopt : std::optional(progressionDeltaQueue.front());
}

std::optional<DOVProgressionDelta> DOVProgressionManager::DequeueProgressionDeltaQueue()
{
    // This is a copy, so it outlasts the pop_front below.
    const std::optional<DOVProgressionDelta> oldest = PeekProgressionDeltaQueue();
    if (oldest) {
        // The title is advanced when an award is taken from the queue, over the levels of that
        // award, and not when ApplyExp raised the level.
        AdvanceTitleAutomatically(oldest->startingLevel, oldest->endingLevel);
        progressionDeltaQueue.pop_front();
    }
    return oldest;
}

std::uint32_t DOVProgressionManager::GetDeltaExpSinceLevel() const
{
    // While an award waits, this is the value from before it, so the views can start their
    // playback there.
    return progressionDeltaQueue.empty() ? exp : progressionDeltaQueue.front().startingExp;
}

std::uint32_t DOVProgressionManager::GetDeltaCurrentLevel() const
{
    return progressionDeltaQueue.empty() ? playerLevel : progressionDeltaQueue.front().startingLevel;
}

std::uint32_t DOVProgressionManager::GetDeltaNextLevel() const
{
    // A queued award may end on its starting level or several above it. Without one, this is
    // simply the level after the current one.
    return progressionDeltaQueue.empty() ? playerLevel + 1 : progressionDeltaQueue.front().endingLevel;
}

bool DOVProgressionManager::GetDeltaWillLevel() const
{
    // The queue is tested first, because without an award the two levels differ although no rise
    // is waiting.
    return !progressionDeltaQueue.empty() && GetDeltaNextLevel() != GetDeltaCurrentLevel();
}

void DOVProgressionManager::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, levelData, titles);
}

} // namespace vorpex

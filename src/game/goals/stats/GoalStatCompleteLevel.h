#pragma once

#include "engine/bubbles/BulletBubble.h"
#include "game/goals/stats/BubbleGoalStat.h"
#include "game/session/BubbleScore.h"

namespace vorpex
{

struct BubbleGameWonTrigger;
struct BubbleLevelPlayData;

enum class BubbleGoalFinalShotRequirement { None, PopXBubbles, DropXBubbles, UsePowerup };
VORPEX_ENUM_NAMES(BubbleGoalFinalShotRequirement, None, PopXBubbles, DropXBubbles, UsePowerup);

/// Won levels that meet all of its conditions. A minimum of 0 is no condition.
class GoalStatCompleteLevel : public BubbleGoalStat
{
public:
    using FinalShot = BubbleGoalFinalShotRequirement;

    // Which level.
    bool requireChallengeLevel = false;
    bool requireLevelNumEndingInSpecificDigit = false;
    bool requireLevelCompletedPreviously = false;
    bool requireSpecificLevelCompletedPreviously = false; // a recent one with fewer than two stars
    bool requireLevelNeverPlayed = false;                 // won at the first attempt with a shot
    bool requireSpecificLevelNumToReach = false;
    int requireSpecificLevelNumToReachOffset = 0; // levels beyond the highest unlocked one

    // How it is won.
    int requiredMinimumScore = 0;
    int requiredMinimumStarsEarned = 0;
    int requiredMinimumShotsRemaining = 0;
    FinalShot finalShotRequirement = FinalShot::None; // its goal must not be onlyEvaluateOnGameOver
    int requiredQuantityForFinalShot = 0;

    // Drawn at random for each new goal.
    int requiredLevelNumEndingDigit = 0;
    int requiredReplayLevelNum = 0;
    int requiredLevelNumToReach = 0;
    BulletBubbleType finalShotRequiredBulletType = BulletBubbleType::Basic;

    bool RequirementsForAllowingGoalMet() const override;
    /// The nearest level that can meet it, unless that is the highest unlocked one.
    DOVDealDescriptionPtr GetRequiredDealDescription() const override;
    int GetGoalStatCurrentProgress() const override;
    int GetGoalStatMaxProgress() const override;
    std::string GetBackingLogicalOpName() const override { return "Num Levels Required"; }
    void GetStringEditorDisplayParameters(std::vector<std::string>& labels) const override;

    void ListSaved(Saved& save) override;
    void Describe(FieldVisitor& fields) override;
    std::vector<std::string> FindMistakes() const override;

protected:
    int AmountFor(const DOVGoalTrigger& trigger) override;
    void DrawRequirements() override;
    std::vector<Parameter> Parameters() const override;

private:
    /// The level's number; 0 when there is none.
    static int GetClosest1StarredLevelToReplay(bool isChallengeLevel);
    bool IsRequiredLevel(int levelNum, bool isChallengeLevel, const BubbleLevelPlayData& plays) const;
    bool IsGoodEnough(const BubbleGameWonTrigger& win) const;
    bool IsFinalShotAsRequired() const;

    BubbleScoreData lastShotScoreData;
    BulletBubbleType lastBulletTypeShot = BulletBubbleType::Invalid;
};

} // namespace vorpex

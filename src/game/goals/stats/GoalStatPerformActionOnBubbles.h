// Bubbles popped, bubbles dropped and chains broken, by shots that meet conditions.
#pragma once

#include "game/goals/stats/BubbleShotGoalStat.h"

namespace vorpex
{

/// With the mode AnyPowerUp, only the bomb and the laser count. RandomPowerUp has no meaning here.
class GoalStatPerformActionOnBubbles : public BubbleShotGoalStat
{
public:
    RequiredBubbles bubbles; // in files: "bubbleTypeRequirementMode"
    int maxShotCount = -1;   // only so many first shots of a level count; -1: all
    bool requireSingleShot = false;
    bool requireSpecialTriggerShot = false; // the shot sets off a special bubble of a drawn kind
    BubbleType requiredShotTriggerBubbleType = BubbleType::Invalid;

    bool RequirementsForAllowingGoalMet() const override;
    void ListSaved(Saved& save) override;
    void Describe(FieldVisitor& fields) override;

protected:
    virtual std::span<const BubbleType> possibleRequiredSpecialBubbleTypes() const = 0;
    virtual int GetNumberOfQualifyingActions(const BubbleShotMadeTrigger& shot) const = 0;

    int AmountFor(const DOVGoalTrigger& trigger) override;
    void DrawRequirements() override;
    std::vector<Parameter> Parameters() const override;

private:
    static constexpr RequiredBubblesKeys BUBBLE_KEYS{"requiredSpecialBubbleType", "requiredBubbleColor"};

    bool IsRequiredShot(const BubbleShotMadeTrigger& shot) const;
};

class GoalStatPopBubbles : public GoalStatPerformActionOnBubbles
{
public:
    std::string GetBackingLogicalOpName() const override { return "Pop X Bubbles"; }

protected:
    std::span<const BubbleType> possibleRequiredSpecialBubbleTypes() const override;
    int GetNumberOfQualifyingActions(const BubbleShotMadeTrigger& shot) const override;
};

class GoalStatDropBubbles : public GoalStatPerformActionOnBubbles
{
public:
    std::string GetBackingLogicalOpName() const override { return "Drop X Bubbles"; }

protected:
    std::span<const BubbleType> possibleRequiredSpecialBubbleTypes() const override;
    int GetNumberOfQualifyingActions(const BubbleShotMadeTrigger& shot) const override;
};

/// Every layer of armour counts, light or heavy; the drawn kind only chooses the text's picture.
class GoalStatBreakChains : public GoalStatPerformActionOnBubbles
{
public:
    GoalStatBreakChains() { LockBubbleTypeRequirementMode(); }
    void LockBubbleTypeRequirementMode() { bubbles.mode = BubbleTypeRequirementMode::Special; }
    std::string GetBackingLogicalOpName() const override { return "Break X Chains"; }
    void OnLoaded() override { LockBubbleTypeRequirementMode(); }

protected:
    std::span<const BubbleType> possibleRequiredSpecialBubbleTypes() const override;
    int GetNumberOfQualifyingActions(const BubbleShotMadeTrigger& shot) const override;
};

} // namespace vorpex

#pragma once

#include "engine/bubbles/BulletBubble.h"
#include "game/goals/stats/BubbleShotGoalStat.h"

namespace vorpex
{

enum class PowerUpRequirementFlags { None = 0, Bomb = 1, Laser = 2, Any = -1 };
VORPEX_ENUM_NAMES(PowerUpRequirementFlags, None, Bomb, Laser, Any);

/// Shots of a kind; or, when it asks for certain bubbles, those that the shots hit.
class GoalStatShootBullets : public BubbleShotGoalStat
{
public:
    RequiredBubbles hitBubbles; // in files: "hitBubbleTypeRequirementMode"
    PowerUpRequirementFlags possibleRequiredPowerUps = PowerUpRequirementFlags::Any;
    bool requireBridgeGroupsShot = false; // the shot joins separate groups into one match
    BulletBubbleType requiredPowerUpType = BulletBubbleType::Invalid; // drawn

    bool RequirementsForAllowingGoalMet() const override;
    std::string GetBackingLogicalOpName() const override;
    void ListSaved(Saved& save) override;
    void Describe(FieldVisitor& fields) override;

protected:
    int AmountFor(const DOVGoalTrigger& trigger) override;
    void DrawRequirements() override;
    std::vector<Parameter> Parameters() const override;

private:
    static constexpr RequiredBubblesKeys HIT_KEYS{"requiredHitBubbleType", "requiredHitBubbleColor"};

    std::vector<BulletBubbleType> PowerUpCandidates() const;
    bool IsRequiredShot(const BubbleShotMadeTrigger& shot) const;
    int CountHits(const BubbleShotMadeTrigger& shot) const;
};

} // namespace vorpex

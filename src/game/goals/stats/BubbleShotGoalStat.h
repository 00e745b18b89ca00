// The base of the statistics that look inside a shot.
#pragma once

#include "engine/bubbles/BubbleAttributes.h"
#include "game/goals/stats/BubbleGoalStat.h"

#include <span>

namespace vorpex
{

class Bubble;
struct BubbleShotMadeTrigger;
enum class BubbleColorNameID;

enum class BubbleTypeRequirementMode { Any, BasicColor, Special };
VORPEX_ENUM_NAMES(BubbleTypeRequirementMode, Any, BasicColor, Special);

enum class BulletTypeRequirementMode { Any, RandomBasicColor, AnyPowerUp, RandomPowerUp };
VORPEX_ENUM_NAMES(BulletTypeRequirementMode, Any, RandomBasicColor, AnyPowerUp, RandomPowerUp);

/// The modes decide which drawn values are saved: a template that changes one needs a new name.
class BubbleShotGoalStat : public BubbleGoalStat
{
public:
    /// Which bubbles count: any, those of a drawn colour, or those of a drawn special kind.
    struct RequiredBubbles {
        BubbleTypeRequirementMode mode = BubbleTypeRequirementMode::Any;
        BubbleColorNameID color{};
        BubbleType specialType = BubbleType::Invalid;

        bool Includes(const Bubble& bubble) const;
        bool CanBeDrawn(std::span<const BubbleType> candidates) const;
        void Draw(std::span<const BubbleType> candidates, std::string_view errorWithoutType);
        std::string Icon() const;
    };

    BulletTypeRequirementMode bulletTypeRequirementMode = BulletTypeRequirementMode::Any;
    bool requireRoofBounce = false;
    bool requireWallBounce = false;
    BubbleColorNameID requiredBulletColor{}; // drawn

    bool RequirementsForAllowingGoalMet() const override;
    void ListSaved(Saved& save) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void DrawRequirements() override;
    /// The shot's colour and its bounces. Which power-ups count differs between the subclasses.
    bool HasRequiredColorAndBounces(const BubbleShotMadeTrigger& shot) const;
    /// For the modes RandomBasicColor and AnyPowerUp.
    void AddBulletParameters(std::vector<Parameter>& parameters) const;

    /// False for a power-up.
    static bool IsShotOfColor(const BubbleShotMadeTrigger& shot, BubbleColorNameID color);
    /// Armour, cages and fireflies lie over a coloured bubble, which then is of their kind too.
    static bool IsOfType(const Bubble& bubble, BubbleType type);
    /// With nothing valid ahead: the error, and the first candidate.
    static BubbleType DrawSpecialType(std::span<const BubbleType> candidates, std::string_view error);

    // Saves only what the mode uses.
    struct RequiredBubblesKeys {
        std::string_view specialType;
        std::string_view color;
    };
    static void List(Saved& save, RequiredBubblesKeys keys, RequiredBubbles& bubbles);
};

} // namespace vorpex

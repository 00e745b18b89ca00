#pragma once

#include "core/managers/Saved.h"
#include "framework/goals/stats/DOVGoalStatInt.h"

namespace vorpex
{

/// What the game's statistics have in common. Counts towards its target, and may draw a requirement that
/// stays for the goal's life.
class BubbleGoalStat : public DOVGoalStatInt
{
public:
    bool Evaluate(const DOVGoalTrigger* trigger) final;
    void DetermineDynamicGoalInfo() final;
    void GetDescriptionFormatParams(std::vector<std::string>& params) const final;
    void GetStringEditorDisplayParameters(std::vector<std::string>& labels) const override;

protected:
    /// Fills one placeholder of the goal's text.
    struct Parameter {
        std::string label; // for designers
        std::string text;
    };

    /// What the event adds to the count.
    virtual int AmountFor(const DOVGoalTrigger& trigger) = 0;
    /// For a new goal; not for one that is being loaded.
    virtual void DrawRequirements() {}
    /// In the order of the placeholders. Unless overridden, the target alone.
    virtual std::vector<Parameter> Parameters() const { return {{GetBackingLogicalOpName(), TargetText()}}; }
};

} // namespace vorpex

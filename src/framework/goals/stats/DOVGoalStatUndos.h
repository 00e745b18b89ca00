#pragma once

#include "framework/goals/stats/DOVGoalStatInt.h"

namespace vorpex
{

/// How often the player has taken a move back, for games that can.
class DOVGoalStatUndos : public DOVGoalStatInt
{
public:
    bool ignoreDescriptionFormatParameter = false; // for texts like "Win without undoing"

    /// In the present game.
    virtual int GetNumUndos() const = 0;

    bool Evaluate(const DOVGoalTrigger* trigger) override;
    std::string GetBackingLogicalOpName() const override { return "Num Undos"; }
    void GetStringEditorDisplayParameters(std::vector<std::string>& labels) const override;
    void GetDescriptionFormatParams(std::vector<std::string>& params) const override;
    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex

#pragma once

#include "core/util/KESLogicOperator.h"
#include "framework/goals/stats/DOVGoalStatBase.h"

namespace vorpex
{

/// A statistic that counts up to a target. The total is what earlier games have banked plus the best value of
/// the present game. A subclass reports that game's value with SetPendingValue, then calls this class's
/// Evaluate.
class DOVGoalStatInt : public DOVGoalStatBase
{
public:
    /// How the total must compare with the target. In files: "target", and "operator" unless it is this one.
    KESLogicOperatorInt backingLogicalOp{LogicalOperators::GreaterThanOrEqual, 1};
    bool useWrittenOutNumber = false; // "three" in the goal's text
    bool ignoreMaxValue = false;      // the game's latest value counts, not its best

    int storedValue = 0;
    int pendingMaxValue = 0;
    int pendingValue = 0;

    int GetTotalTrackedValues() const { return storedValue + pendingMaxValue; }
    void SetPendingValue(int value);
    void LockInMaxValueIntoStored();
    void ResetPendingProgress();

    using DOVGoalStatBase::ImportStatValueFromDealObjective;
    void ImportStatValueFromDealObjective(int statValue) override;
    bool Evaluate(const DOVGoalTrigger* trigger) override;
    bool IsAchieved() const override { return backingLogicalOp.Evaluate(GetTotalTrackedValues()); }
    void EvaluateGameDealt() override { ResetPendingProgress(); }
    void HandleGameOver() override;
    void ResetProgress() override;

    int progressCurVal() const override { return GetTotalTrackedValues(); }
    int progressMaxVal() const override { return backingLogicalOp.storedRhs; }
    void GetDescriptionFormatParams(std::vector<std::string>& params) const override;

    void SaveMyData(KESIStorageWriter& writer) override { KESISaveable::SaveMyData(writer); }
    void LoadMyData(KESIStorageReader& reader) override { KESISaveable::LoadMyData(reader); }
    void ListSaved(Saved& save) override;
    void Describe(FieldVisitor& fields) override;

protected:
    /// Adds to the present game's value.
    void Count(int amount) { SetPendingValue(pendingMaxValue + amount); }
    std::string TargetText() const;
};

} // namespace vorpex

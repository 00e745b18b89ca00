/*
 * Keeps a total in two parts, the banked storedValue and the pending value of the present game,
 * and compares their sum with the target. When a game is over, a progressive statistic banks the
 * pending part and any other starts again from zero.
 */
#include "framework/goals/stats/DOVGoalStatInt.h"

#include "core/localization/GroupedNumber.h"
#include "core/localization/KESLocalization.h"
#include "core/managers/Saved.h"
#include "framework/goals/DOVGoalTrigger.h"

#include <algorithm>

namespace vorpex
{
namespace
{

constexpr std::string_view STORED_VALUE_KEY = "StoredValue";
constexpr std::string_view PENDING_MAX_KEY = "PendingMax";

} // namespace

void DOVGoalStatInt::SetPendingValue(int value)
{
    pendingValue = value;
    // Values of 3, 5 and 2 in turn leave 5 here, or 2 with ignoreMaxValue.
    pendingMaxValue = ignoreMaxValue ? value : std::max(pendingMaxValue, value);
}

void DOVGoalStatInt::LockInMaxValueIntoStored()
{
    // Clearing the pending part right after banking keeps the total unchanged: 4 stored and 3
    // pending become 7 and 0.
    storedValue += pendingMaxValue;
    ResetPendingProgress();
}

void DOVGoalStatInt::ResetPendingProgress()
{
    pendingMaxValue = 0;
    pendingValue = 0;
}

void DOVGoalStatInt::ResetProgress()
{
    storedValue = 0;
    ResetPendingProgress();
}

void DOVGoalStatInt::ImportStatValueFromDealObjective(int statValue)
{
    backingLogicalOp.storedRhs = statValue;
}

bool DOVGoalStatInt::Evaluate(const DOVGoalTrigger* trigger)
{
    // A new deal drops what is still pending, so progress carries over only if HandleGameOver has
    // banked it before.
    if (TriggerAs<DOVGoalTriggerGameDealt>(trigger))
        ResetPendingProgress();
    return IsAchieved();
}

void DOVGoalStatInt::HandleGameOver()
{
    if (isProgressive)
        LockInMaxValueIntoStored();
    else
        ResetProgress();
}

std::string DOVGoalStatInt::TargetText() const
{
    const int target = backingLogicalOp.storedRhs;
    return useWrittenOutNumber
               ? KESLocalization::GetWrittenOutFormForInt(target, KESLocalization::LetterCase::Lower)
               : GroupedNumber(target);
}

void DOVGoalStatInt::GetDescriptionFormatParams(std::vector<std::string>& params) const
{
    params.push_back(TargetText());
}

void DOVGoalStatInt::ListSaved(Saved& save)
{
    // These two make up the total; pendingValue isn't part of it and isn't saved.
    save(STORED_VALUE_KEY, storedValue);
    save(PENDING_MAX_KEY, pendingMaxValue);
}

void DOVGoalStatInt::Describe(FieldVisitor& fields)
{
    DOVGoalStatBase::Describe(fields);
    fields("operator", backingLogicalOp.logicOp);
    fields("target", backingLogicalOp.storedRhs);
    VORPEX_FIELDS(fields, useWrittenOutNumber, ignoreMaxValue);
}

} // namespace vorpex

/*
 * Feeds the game's undo count into the integer statistic, and can keep the target out of the
 * goal's text and its editor labels.
 */
#include "framework/goals/stats/DOVGoalStatUndos.h"

namespace vorpex
{

bool DOVGoalStatUndos::Evaluate(const DOVGoalTrigger* trigger)
{
    // This must come before the base call, which clears the pending value at a new deal; otherwise
    // a count from the last game could stay.
    SetPendingValue(GetNumUndos());
    return DOVGoalStatInt::Evaluate(trigger);
}

void DOVGoalStatUndos::GetStringEditorDisplayParameters(std::vector<std::string>& labels) const
{
    if (!ignoreDescriptionFormatParameter)
        DOVGoalStatInt::GetStringEditorDisplayParameters(labels);
}

void DOVGoalStatUndos::GetDescriptionFormatParams(std::vector<std::string>& params) const
{
    if (!ignoreDescriptionFormatParameter)
        DOVGoalStatInt::GetDescriptionFormatParams(params);
}

void DOVGoalStatUndos::Describe(FieldVisitor& fields)
{
    DOVGoalStatInt::Describe(fields);
    VORPEX_FIELDS(fields, ignoreDescriptionFormatParameter);
}

} // namespace vorpex

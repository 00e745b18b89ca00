#include "framework/goals/stats/DOVGoalStatUndos.h"

namespace vorpex
{

bool DOVGoalStatUndos::Evaluate(const DOVGoalTrigger* argTrigger)
{
    SetPendingValue(GetNumUndos());
    return DOVGoalStatInt::Evaluate(argTrigger);
}

void DOVGoalStatUndos::GetStringEditorDisplayParameters(std::vector<std::string>& argLabels) const
{
    if (!ignoreDescriptionFormatParameter)
        DOVGoalStatInt::GetStringEditorDisplayParameters(argLabels);
}

void DOVGoalStatUndos::GetDescriptionFormatParams(std::vector<std::string>& argParams) const
{
    if (!ignoreDescriptionFormatParameter)
        DOVGoalStatInt::GetDescriptionFormatParams(argParams);
}

void DOVGoalStatUndos::Describe(FieldVisitor& fields)
{
    DOVGoalStatInt::Describe(fields);
    VORPEX_FIELDS(fields, ignoreDescriptionFormatParameter);
}

} // namespace vorpex

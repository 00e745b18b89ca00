#include "game/goals/stats/BubbleGoalStat.h"

#include "game/goals/BubbleGoalsManager.h"

namespace vorpex
{

bool BubbleGoalStat::Evaluate(const DOVGoalTrigger* argTrigger)
{
    if (argTrigger)
        if (const int amount = AmountFor(*argTrigger); amount > 0)
            Count(amount);
    return DOVGoalStatInt::Evaluate(argTrigger);
}

void BubbleGoalStat::DetermineDynamicGoalInfo()
{
    saveGoalStatData = true;
    const Ref<BubbleGoalsManager> goals = BubbleGoalsManager::gameInstance();
    if (!goals || !goals->isLoadingGoals)
        DrawRequirements();
}

void BubbleGoalStat::GetDescriptionFormatParams(std::vector<std::string>& argParams) const
{
    for (const Parameter& parameter : Parameters())
        argParams.push_back(parameter.text);
}

void BubbleGoalStat::GetStringEditorDisplayParameters(std::vector<std::string>& argLabels) const
{
    for (const Parameter& parameter : Parameters())
        argLabels.push_back(parameter.label);
}

} // namespace vorpex

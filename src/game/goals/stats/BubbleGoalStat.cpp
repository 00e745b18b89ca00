/*
 * Gives the game's statistics their common course from event to count and from template to drawn
 * goal. Subclasses supply only the amount, the draw and the parameters.
 */
#include "game/goals/stats/BubbleGoalStat.h"

#include "game/goals/BubbleGoalsManager.h"

namespace vorpex
{

bool BubbleGoalStat::Evaluate(const DOVGoalTrigger* trigger)
{
    // The count changes before the base class evaluates, so its answer includes this event.
    // Without a trigger, or with an amount of zero, it evaluates the old count.
    if (trigger)
        if (const int amount = AmountFor(*trigger); amount > 0)
            Count(amount);
    return DOVGoalStatInt::Evaluate(trigger);
}

void BubbleGoalStat::DetermineDynamicGoalInfo()
{
    saveGoalStatData = true;
    const Ref<BubbleGoalsManager> goals = BubbleGoalsManager::gameInstance();
    if (!goals || !goals->isLoadingGoals)
        DrawRequirements();
}

void BubbleGoalStat::GetDescriptionFormatParams(std::vector<std::string>& params) const
{
    for (const Parameter& parameter : Parameters())
        params.push_back(parameter.text);
}

void BubbleGoalStat::GetStringEditorDisplayParameters(std::vector<std::string>& labels) const
{
    for (const Parameter& parameter : Parameters())
        labels.push_back(parameter.label);
}

} // namespace vorpex

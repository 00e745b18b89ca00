#include "framework/weekly/views/header/DOVObjectiveHeaderDisplayBaseSO.h"

#include "core/localization/KESLocalization.h"
#include "framework/weekly/data/DOVObjectiveGoal.h"
#include "framework/weekly/views/header/DOVObjectiveHeaderDisplayBase.h"
#include "platform/ui/TextLabel.h"

#include <algorithm>

namespace vorpex
{
namespace
{
VORPEX_DATA_ASSET(DOVObjectiveHeaderDisplayBaseSO);
VORPEX_DATA_ASSET(DOVObjectiveHeaderDisplayStatSO);
VORPEX_DATA_ASSET(DOVObjectiveHeaderDisplayTimeSO);
VORPEX_DATA_ASSET(DOVObjectiveHeaderDisplayImageSO);
VORPEX_DATA_ASSET(DOVObjectiveHeaderDisplayImageStatSO);
VORPEX_DATA_ASSET(DOVObjectiveHeaderDisplayImageTimeSO);

std::string CountText(const DOVObjectiveGoal& goal, bool mayPassTarget)
{
    const int target = goal.GetProgressMaxValue();
    return target > 0 ? Format("{0}/{1}", goal.GetProgressCurValue(mayPassTarget), target)
                      : std::to_string(goal.GetProgressCurValue(true));
}

std::string TimeLeftText(const DOVObjectiveGoal& goal)
{
    return KESLocalization::ToTimeString(
        std::max(goal.GetProgressMaxValue() - goal.GetProgressCurValue(true), 0));
}
} // namespace

void DOVObjectiveHeaderDisplayBaseSO::SetText(DOVObjectiveHeaderDescription& argDescription,
                                              const DOVObjectiveGoal& argGoal) const
{
    argDescription.SetText(GetGoalDisplayDescription(argGoal));
}

std::string DOVObjectiveHeaderDisplayBaseSO::GetGoalDisplayDescription(const DOVObjectiveGoal& argGoal) const
{
    return argGoal.GetGoalDisplayDescription();
}

void DOVObjectiveHeaderDisplayStatSO::UpdateObjectiveProgressDisplay(TextLabel& argLabel,
                                                                     const DOVObjectiveGoal& argGoal) const
{
    argLabel.SetText(CountText(argGoal, true));
}

void DOVObjectiveHeaderDisplayTimeSO::UpdateObjectiveProgressDisplay(TextLabel& argLabel,
                                                                     const DOVObjectiveGoal& argGoal) const
{
    argLabel.SetText(TimeLeftText(argGoal));
}

void DOVObjectiveHeaderDisplayImageSO::SetImage(DOVObjectiveHeaderImage* argImage,
                                                const DOVObjectiveGoal& argGoal) const
{
    if (argImage)
        argImage->SetImage(argGoal.GetImage());
}

void DOVObjectiveHeaderDisplayImageStatSO::UpdateObjectiveProgressDisplay(
    TextLabel& argLabel, const DOVObjectiveGoal& argGoal) const
{
    argLabel.SetText(CountText(argGoal, false));
}

void DOVObjectiveHeaderDisplayImageTimeSO::UpdateObjectiveProgressDisplay(
    TextLabel& argLabel, const DOVObjectiveGoal& argGoal) const
{
    argLabel.SetText(TimeLeftText(argGoal));
}

} // namespace vorpex

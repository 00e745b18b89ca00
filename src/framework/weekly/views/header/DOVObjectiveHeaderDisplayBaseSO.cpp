/*
 * Turns a goal into what a display shows: its description, its picture, and its progress as a
 * count or as the time left. The records add no fields of their own and write straight into the
 * widget or label they are given, so one record can serve many goals. Records with and without a
 * picture share the two text helpers.
 */
#include "framework/weekly/views/header/DOVObjectiveHeaderDisplayBaseSO.h"

#include "core/localization/KESLocalization.h"
#include "framework/weekly/data/DOVObjectiveGoal.h"
#include "framework/weekly/views/header/DOVObjectiveHeaderDisplayBase.h"
#include "platform/ui/TextLabel.h"

#include <algorithm>

namespace vorpex
{

VORPEX_DATA_ASSET(DOVObjectiveHeaderDisplayBaseSO);
VORPEX_DATA_ASSET(DOVObjectiveHeaderDisplayStatSO);
VORPEX_DATA_ASSET(DOVObjectiveHeaderDisplayTimeSO);
VORPEX_DATA_ASSET(DOVObjectiveHeaderDisplayImageSO);
VORPEX_DATA_ASSET(DOVObjectiveHeaderDisplayImageStatSO);
VORPEX_DATA_ASSET(DOVObjectiveHeaderDisplayImageTimeSO);

namespace
{

// With a target of 5 and a progress of 7 this gives "7/5" if the count may pass its target, and
// "5/5" if not.
std::string CountText(const DOVObjectiveGoal& goal, bool mayPassTarget)
{
    const int target = goal.GetProgressMaxValue();
    // Without a positive target there is nothing to stop at, so the bare count is shown and
    // `mayPassTarget` is ignored.
    return target > 0 ? Format("{0}/{1}", goal.GetProgressCurValue(mayPassTarget), target)
                      : std::to_string(goal.GetProgressCurValue(true));
}

// A limit of 90 with 30 used leaves 60. With 100 used the difference is -10, which becomes 0, so
// an overrun never shows as a negative time.
std::string TimeLeftText(const DOVObjectiveGoal& goal)
{
    return KESLocalization::ToTimeString(
        std::max(goal.GetProgressMaxValue() - goal.GetProgressCurValue(true), 0));
}

} // namespace

void DOVObjectiveHeaderDisplayBaseSO::SetText(DOVObjectiveHeaderDescription& description,
                                              const DOVObjectiveGoal& goal) const
{
    // Asks its own virtual method and not the goal, so a derived record can change the wording by
    // overriding that method alone.
    description.SetText(GetGoalDisplayDescription(goal));
}

std::string DOVObjectiveHeaderDisplayBaseSO::GetGoalDisplayDescription(const DOVObjectiveGoal& goal) const
{
    return goal.GetGoalDisplayDescription();
}

void DOVObjectiveHeaderDisplayStatSO::UpdateObjectiveProgressDisplay(TextLabel& label,
                                                                     const DOVObjectiveGoal& goal) const
{
    label.SetText(CountText(goal, true));
}

void DOVObjectiveHeaderDisplayTimeSO::UpdateObjectiveProgressDisplay(TextLabel& label,
                                                                     const DOVObjectiveGoal& goal) const
{
    label.SetText(TimeLeftText(goal));
}

void DOVObjectiveHeaderDisplayImageSO::SetImage(DOVObjectiveHeaderImage* image,
                                                const DOVObjectiveGoal& goal) const
{
    // The display's image field is optional. A goal without a picture still goes through, and its
    // null texture hides the image.
    if (image)
        image->SetImage(goal.GetImage());
}

void DOVObjectiveHeaderDisplayImageStatSO::UpdateObjectiveProgressDisplay(TextLabel& label,
                                                                          const DOVObjectiveGoal& goal) const
{
    label.SetText(CountText(goal, false));
}

void DOVObjectiveHeaderDisplayImageTimeSO::UpdateObjectiveProgressDisplay(TextLabel& label,
                                                                          const DOVObjectiveGoal& goal) const
{
    label.SetText(TimeLeftText(goal));
}

} // namespace vorpex

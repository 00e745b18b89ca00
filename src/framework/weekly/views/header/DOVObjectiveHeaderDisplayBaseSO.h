// The records that say what a display of the header shows of an objective. A record is also the link between
// the two: a goal is shown by the display that names the same one.
#pragma once

#include "framework/weekly/Forward.h"
#include "platform/scene/DataAsset.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class DOVObjectiveHeaderDescription;
class DOVObjectiveHeaderImage;

/// Shows the description only.
class DOVObjectiveHeaderDisplayBaseSO : public DataAsset
{
public:
    virtual void SetText(DOVObjectiveHeaderDescription& description, const DOVObjectiveGoal& goal) const;
    virtual std::string GetGoalDisplayDescription(const DOVObjectiveGoal& goal) const;
};

/// With a count, "3/5", that may pass its target.
class DOVObjectiveHeaderDisplayStatSO : public DOVObjectiveHeaderDisplayBaseSO
{
public:
    virtual void UpdateObjectiveProgressDisplay(TextLabel& label, const DOVObjectiveGoal& goal) const;
};

/// With the time that is left.
class DOVObjectiveHeaderDisplayTimeSO : public DOVObjectiveHeaderDisplayStatSO
{
public:
    void UpdateObjectiveProgressDisplay(TextLabel& label, const DOVObjectiveGoal& goal) const override;
};

/// With the goal's picture.
class DOVObjectiveHeaderDisplayImageSO : public DOVObjectiveHeaderDisplayBaseSO
{
public:
    virtual void SetImage(DOVObjectiveHeaderImage* image, const DOVObjectiveGoal& goal) const;
};

/// With the picture and a count that stops at its target.
class DOVObjectiveHeaderDisplayImageStatSO : public DOVObjectiveHeaderDisplayImageSO
{
public:
    virtual void UpdateObjectiveProgressDisplay(TextLabel& label, const DOVObjectiveGoal& goal) const;
};

/// With the picture and the time that is left.
class DOVObjectiveHeaderDisplayImageTimeSO : public DOVObjectiveHeaderDisplayImageStatSO
{
public:
    void UpdateObjectiveProgressDisplay(TextLabel& label, const DOVObjectiveGoal& goal) const override;
};

} // namespace vorpex

#pragma once

#include "game/economy/PreLevelBoosters.h"
#include "platform/scene/Component.h"

#include <set>
#include <vector>

namespace vorpex
{

class ButtonBooster;
struct KESTimeVals;

/// The row of booster toggles in the popups before a level. It keeps them in line with the inventory.
class BubblePreLevelBoostersView : public Component
{
public:
    /// Connects the buttons, and shows their counts, locks and selection.
    void Init();
    /// A booster goes on when it becomes unlimited, and off when that time is over.
    void DoUpdate(const KESTimeVals& timeVals);

    void Describe(FieldVisitor& fields) override;

private:
    void UpdateButtonCounts();
    void SetButtonLockedState();
    /// Switches on the unlimited boosters, and those that the player chose earlier and hasn't used.
    void SetSelectedBoosters();

    std::vector<Ref<ButtonBooster>> boosterButtons;
    std::set<BubblePreLevelBoosterType> selectedInfiniteTypes;
};

} // namespace vorpex

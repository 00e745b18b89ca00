#pragma once

#include "core/managers/KESISaveable.h"
#include "framework/weekly/Forward.h"
#include "platform/scene/Forward.h"

#include <string>

namespace vorpex
{

/// The objective of one deal: which goal to achieve in it, and with which targets.
class DOVDealObjective : public KESISaveable
{
public:
    static constexpr int NO_VALUE = -1;

    std::string name; // a label for designers
    int dealNumber = 0;
    int goalId = 0;
    int statValue = 0; // NO_VALUE: the goal keeps the targets of its template
    int statSecondaryValue = 0;
    std::string statStringValue;

    /// The record's own copy of the goal, which is played. A copy of the record has none; a move takes it
    /// along.
    struct BackingGoal : DOVObjectiveGoalPtr {
        BackingGoal() = default;
        explicit BackingGoal(DOVObjectiveGoalPtr goal) : DOVObjectiveGoalPtr(std::move(goal)) {}
        BackingGoal(const BackingGoal&) : DOVObjectiveGoalPtr() {}
        BackingGoal(BackingGoal&&) = default;
        BackingGoal& operator=(BackingGoal other) noexcept
        {
            swap(other);
            return *this;
        }
    } backingGoal;

    DOVDealObjective() = default;
    DOVDealObjective(int argDealNumber, int argGoalId, int argStatValue, int argStatSecondaryValue = NO_VALUE,
                     std::string argStatStringValue = {});

    /// Makes the backing goal, unless there is one already, or no template of that id. With the flag, the
    /// manager may first change the targets.
    void RetrieveBackingGoal(bool updateStatValue);

    /// Name and backing goal don't count.
    bool operator==(const DOVDealObjective& other) const;
    std::string ToString() const;

    void ListSaved(Saved& save) override;
    void SaveMyData(KESIStorageWriter& writer) override;
    void LoadMyData(KESIStorageReader& reader) override;
    void Describe(FieldVisitor& fields);
};

} // namespace vorpex

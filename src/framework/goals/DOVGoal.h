// A small task for the player: a text, and statistics that must all be met.
#pragma once

#include "core/containers/KESEvent.h"
#include "core/containers/KESWeightedList.h"
#include "core/localization/LocString.h"
#include "framework/goals/stats/DOVGoalStatBase.h"

namespace vorpex
{

/// Designers write templates; the player only ever gets a copy of one, made by DOVGoalLibrary.
class DOVGoal : public DataAsset, public KESIWeightedItem, public KESISaveable
{
public:
    /// A goal only moves forward. The numbers stand in saves.
    enum class GoalState { New = 0, InProgress = 1, Achieved = 2, Awarded = 3, AwardedAndSeen = 4 };
    enum class GoalDifficulty { Easy = 0, Medium = 1, Hard = 2, Any = 10 };

    // The template's values.

    int goalID = 0; // positive; keeps shown and skipped goals out of the draw
    LocString displayFormatString;
    GoalDifficulty difficulty = GoalDifficulty::Easy;
    /// Each sees an event only when all before it are met.
    std::vector<std::shared_ptr<DOVGoalStatBase>> stats;
    int gamesUntilAvailable = 0;
    int minExpRequired = 0; // no limits while this is negative or the maximum is 0
    int maxExpRequired = 0;
    int xpAwarded = 0;
    int premiumXpBonus = 0;
    bool onlyEvaluateOnGameOver = false; // its statistics then see no other event
    bool showProgressBar = true;
    bool canBePremiumGoal = false;

    /// The goal's identity in saves: "name" in its record, or else the name of its file.
    std::string name() const { return _name.empty() ? AssetName() : _name; }
    /// Its chance in the draw, relative to the others'.
    int weight() const override { return _weight; }
    void SetWeight(int weight) { _weight = weight; }
    virtual bool IsGoalValidForSettings() const { return true; }

    // The copy's state.

    bool RuntimeInstance = false;
    bool isEased = false; // drawn easier than its slot
    bool isPremiumGoal = false;
    int numGamesStartedWhileInProgress = 1;
    /// A copy of the goal starts without listeners.
    struct StateChangedEvent : KESEvent<DOVGoal&> {
        StateChangedEvent() = default;
        StateChangedEvent(const StateChangedEvent&) : KESEvent() {}
    } onGoalStateChanged;

    GoalState currentGoalState() const { return _currentGoalState; }
    void SetCurrentGoalState(GoalState state);
    /// Whether its award was seen or not.
    bool WasAwarded() const { return _currentGoalState >= GoalState::Awarded; }
    /// False for a goal that can't be one.
    bool MarkGoalAsPremium();
    void DetermineDynamicStatContent();

    // During play.

    /// Without a trigger, only tests the statistics again.
    void Evaluate(const DOVGoalTrigger* trigger);
    void ProcessGameDealt();
    virtual void ResetGoalStats();
    bool AreAnyStatsFailed() const;
    /// Null when any deal will do.
    DOVDealDescriptionPtr GetRequiredDealDescription() const;

    // For the screen.

    std::string GetGoalDisplayDescription() const;
    bool isProgressive() const;
    /// An achieved goal shows its target, unless the real count is asked for.
    int GetProgressCurValue(bool alwaysReturnCurValue = false) const;
    int GetProgressMaxValue() const;
    bool HasActiveProgress() const;
    bool HasImage() const;
    std::shared_ptr<Texture> GetImage() const;
    void CleanUpImageData();

    // For designers.

    /// The English pattern, fit for a comma-separated table.
    std::string GetDisplayFormatForExporting() const;
    void GetInspectorStringParameters(std::vector<std::string>& labels) const;
    std::string ToString() const;

    /// Null when it has no statistic of this kind.
    template <class Stat> Stat* GetGoalStatOfType() const
    {
        for (const auto& stat : stats)
            if (auto* found = dynamic_cast<Stat*>(stat.get()))
                return found;
        return nullptr;
    }

    void ListSaved(Saved& save) override;
    void SaveMyData(KESIStorageWriter& writer) override;
    void LoadMyData(KESIStorageReader& reader) override;
    void Describe(FieldVisitor& fields) override;

private:
    const DOVGoalStatBase* ProgressStat() const;

    std::string _name;
    int _weight = 100;
    GoalState _currentGoalState = GoalState::New;
};

/// False without a goal.
inline bool IsInState(const std::shared_ptr<DOVGoal>& goal, DOVGoal::GoalState state)
{
    return goal && goal->currentGoalState() == state;
}

VORPEX_ENUM_NAMES(DOVGoal::GoalState, New, InProgress, Achieved, Awarded, AwardedAndSeen);
VORPEX_ENUM_NAMES(DOVGoal::GoalDifficulty, Easy, Medium, Hard, Any);

} // namespace vorpex

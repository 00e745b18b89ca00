// A least game with daily goals: it scores points, and wins or loses.
#pragma once

#include "core/save/KESDictionaryStorage.h"
#include "framework/goals/DOVGoalLibrary.h"
#include "framework/goals/DOVGoalTrigger.h"
#include "framework/goals/DOVGoalsManager.h"
#include "framework/goals/stats/DOVGoalStatInt.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

using GoalState = DOVGoal::GoalState;
using GoalDifficulty = DOVGoal::GoalDifficulty;

/// The score of the present game.
struct ScoreTrigger : DOVGoalTrigger {
    int score;
    explicit ScoreTrigger(int argScore) : score(argScore) {}
    std::string GetDebugDescription() const override { return "Score"; }
};

struct ScoreStat : DOVGoalStatInt {
    bool isAllowed = true;

    bool RequirementsForAllowingGoalMet() const override { return isAllowed; }
    bool Evaluate(const DOVGoalTrigger* trigger) override
    {
        // The score replaces the pending value instead of adding to it. Other triggers, null
        // included, leave it alone but must still reach the base class.
        if (const auto* scored = TriggerAs<ScoreTrigger>(trigger))
            SetPendingValue(scored->score);
        return DOVGoalStatInt::Evaluate(trigger);
    }
};
// Makes the name known to DataAssetTypes, so GoalFrom can read this statistic from a record. Being
// inline, it is one object for the whole program, however many test files include it.
inline const RegisterDataAsset<ScoreStat> scoreStatRegistration("ScoreStat");

/// A template, from the fields of its record.
inline DOVGoalPtr GoalFrom(const std::string& fields)
{
    const auto report = [](const std::string& place, const std::string& problem) {
        LogError(place + problem);
    };
    // The type and a comma go in front, so the fields need at least one entry and no outer braces.
    // The cast is unchecked and relies on that type.
    return std::static_pointer_cast<DOVGoal>(
        DataAssetTypes::Read(Json::Parse(R"({"type": "DOVGoal", )" + fields + "}"), "goal", report));
}

/// Named "Goal ID"; its id is also the score that it takes, over any number of games.
inline DOVGoalPtr ScoreGoal(int id, GoalDifficulty difficulty)
{
    // Doubled braces come out as single ones. For id 7 this gives "Goal 7" with a target of 7.
    const DOVGoalPtr goal = GoalFrom(Format(R"("name": "Goal {0}", "goalID": {0}, "xpAwarded": 10,
        "stats": [{{"type": "ScoreStat", "isProgressive": true, "target": {0}}}])",
                                            id));
    goal->difficulty = difficulty;
    return goal;
}

/// Easy goals from 10, medium ones from 20, hard ones from 30.
inline std::shared_ptr<DOVGoalLibrary> ScoreLibrary(int numEasy, int numMedium, int numHard)
{
    const auto library = std::make_shared<DOVGoalLibrary>();
    const int counts[] = {numEasy, numMedium, numHard};
    // ScoreLibrary(2, 1, 1) holds 10, 11, 20 and 30. Beyond ten goals of a difficulty the ids
    // would overlap: an eleventh easy one would be 20 too.
    for (int difficulty = 0; difficulty < 3; ++difficulty)
        for (int i = 0; i < counts[difficulty]; ++i)
            library->allGoals.push_back(ScoreGoal(10 * (difficulty + 1) + i, GoalDifficulty(difficulty)));
    return library;
}

// Plays the part of the game: Raise feeds triggers in, and the overrides answer what the manager
// asks.
class TestGoalsManager : public DOVGoalsManager
{
public:
    bool isUnlocked = true;
    bool isBadged = false;
    mutable int timesAskedForGames = 0;

    /// In place of the one before, with its save loaded; before the first update.
    static TestGoalsManager& Load(std::shared_ptr<DOVGoalLibrary> library, KESIStorageReader& save,
                                  bool hasPremiumSlot = false)
    {
        if (instance)
            instance->Object().Destroy();
        // AddComponent passes no arguments, so the constructor takes the library from this static
        // member, which must be set first. The premium slot is switched on before the save is
        // read, so that a saved premium goal finds its place.
        nextLibrary = std::move(library);
        auto& goals = SceneObject::Create("Goals").AddComponent<TestGoalsManager>();
        goals.premiumGoalEnabled = hasPremiumSlot;
        goals.LoadMyData(save);
        return goals;
    }
    TestGoalsManager() { goalLibrary = std::move(nextLibrary); }

    void Raise(const DOVGoalTrigger& trigger) { EvaluateGoals(&trigger); }
    /// 0 for an empty slot.
    int IdAt(int slot) const { return GetActiveGoalAtIndex(slot) ? GetActiveGoalAtIndex(slot)->goalID : 0; }
    // Needs a filled slot, unlike IdAt.
    GoalState StateAt(int slot) const { return GetActiveGoalAtIndex(slot)->currentGoalState(); }

    bool AreGoalsAvailable() const override { return isUnlocked; }
    bool IsGameInProgress() const override { return false; }
    void SetGoalsButtonBadged(bool argIsBadged) override { isBadged = argIsBadged; }

protected:
    // Counts the calls, so a test can show that loading alone makes none.
    int GetNumberOfGamesWon() const override { return ++timesAskedForGames; }
    bool IsCurrentGameValidForDealDescription(const DOVDealDescription*) const override { return true; }
    void DealGameForDealDescription(const DOVDealDescription*) override {}
    // Five codes, matching the five reminders that GoalReminders finds scheduled.
    std::vector<int> GetNotificationRequestCodes() const override { return {1, 2, 3, 4, 5}; }

private:
    static inline std::shared_ptr<DOVGoalLibrary> nextLibrary;
};

} // namespace vorpex

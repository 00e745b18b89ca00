#pragma once

#include "core/managers/KESISaveable.h"
#include "framework/goals/Forward.h"
#include "platform/draw/Forward.h"
#include "platform/scene/DataAsset.h"

#include <string>
#include <vector>

namespace vorpex
{

/// One condition of a goal: it watches the game's events and says whether it is met.
class DOVGoalStatBase : public DataAsset, public KESISaveable
{
public:
    /// Which of an objective's two values the statistic takes.
    enum class StatValueSelection { Primary = 0, Secondary = 1, Both = 2 };

    bool isProgressive = false;   // progress carries over to later games, and fills the goal's bar
    bool useStatProgress = false; // fills the bar without carrying over
    StatValueSelection statValueToUse = StatValueSelection::Both;
    bool saveGoalStatData = false;
    bool RuntimeInstance = false; // a goal's own copy, not the designers' template

    bool ShouldUseForGoalProgress() const { return isProgressive || useStatProgress; }
    bool HasSaveData() const { return saveGoalStatData || isProgressive; }
    StatValueSelection GetStatValueSelection() const { return statValueToUse; }

    // When a goal is drawn.

    /// False keeps the template out of the draw.
    virtual bool RequirementsForAllowingGoalMet() const { return true; }
    /// Draws what differs from goal to goal, such as a colour.
    virtual void DetermineDynamicGoalInfo() {}
    virtual void ImportStatValueFromDealObjective(int /*statValue*/) {}
    virtual void ImportStatValueFromDealObjective(int statValue, int /*statSecondaryValue*/,
                                                  const std::string& /*solution*/)
    {
        ImportStatValueFromDealObjective(statValue);
    }

    // During play.

    /// Takes in the event, if there is one, and answers whether the statistic is met.
    virtual bool Evaluate(const DOVGoalTrigger* /*trigger*/) { return IsAchieved(); }
    virtual bool IsAchieved() const { return false; }
    virtual bool IsFailed() const { return false; }
    virtual bool CanBeAchievedThisDeal() const { return true; }
    virtual void EvaluateGameDealt() {}
    /// Called when a game has ended without achieving the goal.
    virtual void HandleGameOver() {}
    virtual void ResetProgress() {}

    // For the screen.

    virtual int progressCurVal() const { return 0; }
    virtual int progressMaxVal() const { return 0; }
    virtual int GetGoalStatCurrentProgress() const { return progressCurVal(); }
    virtual int GetGoalStatMaxProgress() const { return progressMaxVal(); }
    /// Appends what fills the placeholders of the goal's text.
    virtual void GetDescriptionFormatParams(std::vector<std::string>& /*params*/) const {}
    virtual bool HasImage() const { return false; }
    virtual std::shared_ptr<Texture> GetImage() const { return nullptr; }
    virtual void CleanUpImageData() {}

    // For goals that need a certain deal.

    virtual std::string GetGameDealList() const { return {}; }
    virtual DOVDealDescriptionPtr GetRequiredDealDescription() const { return nullptr; }

    // For designers: what the target and the placeholders stand for.

    virtual std::string GetBackingLogicalOpName() const { return "LogicalOp"; }
    virtual void GetStringEditorDisplayParameters(std::vector<std::string>& labels) const
    {
        labels.push_back(GetBackingLogicalOpName());
    }

    /// A statistic that has save data overrides both, and doesn't call these.
    void SaveMyData(KESIStorageWriter& writer) override;
    void LoadMyData(KESIStorageReader& reader) override;
    void Describe(FieldVisitor& fields) override;
};
VORPEX_ENUM_NAMES(DOVGoalStatBase::StatValueSelection, Primary, Secondary, Both);

} // namespace vorpex

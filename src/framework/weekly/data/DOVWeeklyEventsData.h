#pragma once

#include "framework/weekly/data/DOVWeeklyEventDefinition.h"
#include "framework/weekly/data/DOVWeeklyEventsObjectives.h"
#include "framework/weekly/data/WeeklyEventsSagaMapBadgeNodeConfig.h"

#include <map>

namespace vorpex
{

/// All that designers set for the weekly events. A lookup that finds nothing logs that, and answers null,
/// white, false or an empty text.
class DOVWeeklyEventsData : public DataAsset
{
public:
    using BadgeStatus = DOVWeeklyEventBadgeStatus;
    static constexpr int NUM_WEEKS_IN_YEAR = 53;

    /// Another record, whose events and badges this one has, too. It then names only goals and objectives.
    std::shared_ptr<DOVWeeklyEventsData> eventsFrom;
    std::vector<DOVWeeklyEventDefinition> eventDefinitions; // by the week's index
    std::vector<DOVObjectiveGoalPtr> objectiveGoalsLibrary;
    std::vector<DOVObjectiveGoalPtr> objectiveGoalsWithoutAutoComplete;         // for designers only
    std::vector<std::shared_ptr<DOVWeeklyEventsObjectives>> allEventObjectives; // by objective type
    std::vector<std::shared_ptr<TextAsset>> dealMetadataFilePaths;              // likewise
    WeeklyEventsSagaMapBadgeNodeConfig sagaMapBadgeNodeConfig;

    // Objectives. An empty pool counts as none.

    int GetObjectiveTypeCount() const { return static_cast<int>(allEventObjectives.size()); }
    virtual const DOVWeeklyEventsObjectives* GetEventObjectives(int dealType) const;
    const DealObjectivePool* GetTutorialDealObjectives(int dealType) const;
    const DealObjectivePool* GetAllDealObjectives(int dealType) const;
    const DealObjectivePool* GetEasyDealObjectives(int dealType) const;
    /// Returns the template. Logs nothing when there is none.
    const DOVObjectiveGoal* GetObjectiveGoalFromGoalID(int goalId) const;

    // Texts about single deals: each line of a file is a deal's number, a tab and the text. Of two lines for
    // one deal the later counts.

    virtual void LoadDealMetadata();
    virtual bool HasMetadata(int dealNumber, int objectiveType) const;
    virtual std::string GetMetadata(int dealNumber, int objectiveType) const;

    // Badges. A status without a look of its own gets the pictures of the first badge, but the path fill of
    // the fifth.

    virtual const WeeklyEventsSagaMapBadgeNodeConfig& GetSagaMapBadgeNodeConfig() const
    {
        return sagaMapBadgeNodeConfig;
    }
    std::shared_ptr<Sprite> GetBadgeBorderSpriteForStatus(BadgeStatus status) const;
    std::shared_ptr<Sprite> GetBadgeBorderShadowForStatus(BadgeStatus status) const;
    std::shared_ptr<Sprite> GetBadgeLockedImageForStatus(BadgeStatus status) const;
    std::shared_ptr<Sprite> GetBadgePathFillOutlineForStatus(BadgeStatus status) const;
    bool ShouldRecolorBadge(BadgeStatus status, bool isLocked) const;
    bool ShouldRecolorBorder(BadgeStatus status) const;
    Color GetBadgeColorForStatus(BadgeStatus status, bool isLocked) const;
    Color GetBorderColorForStatus(BadgeStatus status) const;

    void Describe(FieldVisitor& fields) override;
    void OnLoaded() override;
    std::vector<std::string> FindMistakes() const override;

private:
    using BadgeConfig = WeeklyEventsSagaMapBadgeConfig;
    const BadgeConfig* ConfigOf(BadgeStatus status) const;
    std::shared_ptr<Sprite> SpriteOf(std::shared_ptr<Sprite> BadgeConfig::* sprite, BadgeStatus status,
                                     BadgeStatus fallback = BadgeStatus::FirstBadge) const;
    const DealObjectivePool* PoolOf(int dealType, DealObjectivePool DOVWeeklyEventsObjectives::* pool,
                                    const char* complaint) const;

    std::vector<std::map<int, std::string>> dealMetadata; // by objective type
};

} // namespace vorpex

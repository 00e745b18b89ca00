/*
 * Serves as the lookup point for weekly event settings: objective pools and goals, texts about
 * single deals, and the look of badges. Pool getters share PoolOf and badge getters share
 * ConfigOf, and both go through virtual getters, so an override there reaches them all. OnLoaded
 * may replace the events and badge settings with those of another record. HasMetadata and
 * GetMetadata find nothing until LoadDealMetadata has filled the tables.
 */
#include "framework/weekly/data/DOVWeeklyEventsData.h"

#include "core/containers/KESLogger.h"
#include "framework/weekly/data/DOVObjectiveGoal.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "platform/scene/TextAsset.h"

namespace vorpex
{

VORPEX_DATA_ASSET(DOVWeeklyEventsData);

// Objectives.

const DOVWeeklyEventsObjectives* DOVWeeklyEventsData::GetEventObjectives(int dealType) const
{
    // With three records, types 0 to 2 are valid. The entry itself may be null, so callers must
    // check the result.
    if (dealType >= 0 && dealType < GetObjectiveTypeCount())
        return allEventObjectives[dealType].get();
    KESLogger::LogError("GetEventObjectives() failed because allEventObjectives is null.");
    return nullptr;
}

// Takes a pointer to member so that the three getters differ only in the pool and the message. The
// result points into the objectives record and must not outlive it.
const DealObjectivePool* DOVWeeklyEventsData::PoolOf(int dealType,
                                                     DealObjectivePool DOVWeeklyEventsObjectives::* pool,
                                                     const char* complaint) const
{
    // A missing record and an empty pool end the same way, so a non-null result has at least one
    // objective.
    if (const auto* objectives = GetEventObjectives(dealType); objectives && !(objectives->*pool).empty())
        return &(objectives->*pool);
    KESLogger::LogError(complaint);
    return nullptr;
}

const DealObjectivePool* DOVWeeklyEventsData::GetTutorialDealObjectives(int dealType) const
{
    return PoolOf(dealType, &DOVWeeklyEventsObjectives::tutorialDealObjectives,
                  "GetTutorialDealObjectives() failed because tutorialDealObjectives is an empty list.");
}

const DealObjectivePool* DOVWeeklyEventsData::GetAllDealObjectives(int dealType) const
{
    return PoolOf(dealType, &DOVWeeklyEventsObjectives::allDealObjectives,
                  "GetAllDealObjectives() failed because allDealObjectives is an empty list.");
}

const DealObjectivePool* DOVWeeklyEventsData::GetEasyDealObjectives(int dealType) const
{
    return PoolOf(dealType, &DOVWeeklyEventsObjectives::easyDealObjectives,
                  "GetEasyDealObjectives() failed because easyDealObjectives is an empty list.");
}

const DOVObjectiveGoal* DOVWeeklyEventsData::GetObjectiveGoalFromGoalID(int goalId) const
{
    // Negative ids mean no goal, even if a goal in the library carries one.
    if (goalId < 0)
        return nullptr;
    // Null entries are skipped, and if two goals share an id, the first in the library wins.
    for (const DOVObjectiveGoalPtr& goal : objectiveGoalsLibrary)
        if (goal && goal->goalID == goalId)
            return goal.get();
    return nullptr;
}

// Texts about single deals.

void DOVWeeklyEventsData::LoadDealMetadata()
{
    // Clearing first lets the method run again without appending a second set of tables.
    dealMetadata.clear();
    for (const auto& file : dealMetadataFilePaths) {
        // The table is added before the null check, so a type without a file gets an empty one and
        // later types keep their index.
        auto& table = dealMetadata.emplace_back();
        if (!file)
            continue;
        for (const auto& line : Split(file->Bytes(), '\n')) {
            const auto columns = Split(line, '\t');
            // The size is tested before the columns are read. A line with no tab or no number in
            // front is skipped; for "12", tab, "A", tab, "B", deal 12 gets "A" and the rest is
            // dropped.
            if (const auto dealNumber = columns.size() >= 2 ? ParseInt(columns[0]) : std::nullopt)
                table[*dealNumber] = columns[1];
        }
    }
}

bool DOVWeeklyEventsData::HasMetadata(int dealNumber, int objectiveType) const
{
    return objectiveType >= 0 && objectiveType < std::ssize(dealMetadata) &&
           dealMetadata[objectiveType].contains(dealNumber);
}

std::string DOVWeeklyEventsData::GetMetadata(int dealNumber, int objectiveType) const
{
    // The qualified call bypasses overrides: at() below needs the answer for this class's own
    // tables, or it could throw.
    if (DOVWeeklyEventsData::HasMetadata(dealNumber, objectiveType))
        return dealMetadata[objectiveType].at(dealNumber);
    KESLogger::LogErrorFormat("Deal metadata not found for deal number {0} and deal type {1}", dealNumber,
                              objectiveType);
    return {};
}

// Badges.

const WeeklyEventsSagaMapBadgeConfig* DOVWeeklyEventsData::ConfigOf(BadgeStatus status) const
{
    return GetSagaMapBadgeNodeConfig().GetBadgeConfigForBadgeStatus(status);
}

std::shared_ptr<Sprite> DOVWeeklyEventsData::SpriteOf(std::shared_ptr<Sprite> BadgeConfig::* sprite,
                                                      BadgeStatus status, BadgeStatus fallback) const
{
    // The fallback applies only when the status has no config. A config whose sprite is null still
    // returns null.
    const BadgeConfig* config = ConfigOf(status);
    if (!config)
        config = ConfigOf(fallback);
    return config ? config->*sprite : nullptr;
}

std::shared_ptr<Sprite> DOVWeeklyEventsData::GetBadgeBorderSpriteForStatus(BadgeStatus status) const
{
    return SpriteOf(&BadgeConfig::mapBadgeBorderSprite, status);
}

std::shared_ptr<Sprite> DOVWeeklyEventsData::GetBadgeBorderShadowForStatus(BadgeStatus status) const
{
    return SpriteOf(&BadgeConfig::mapBadgeBorderShadow, status);
}

std::shared_ptr<Sprite> DOVWeeklyEventsData::GetBadgeLockedImageForStatus(BadgeStatus status) const
{
    return SpriteOf(&BadgeConfig::mapBadgeLockedSprite, status);
}

std::shared_ptr<Sprite> DOVWeeklyEventsData::GetBadgePathFillOutlineForStatus(BadgeStatus status) const
{
    return SpriteOf(&BadgeConfig::mapBadgePathFillSprite, status, BadgeStatus::FifthBadge);
}

bool DOVWeeklyEventsData::ShouldRecolorBadge(BadgeStatus status, bool isLocked) const
{
    using enum BadgeRecolorMode;
    const BadgeConfig* config = ConfigOf(status);
    // Only the mode for the current state or RecolorBoth matches. For a locked badge,
    // RecolorLocked gives true and RecolorUnlocked false.
    return config && (config->badgeRecolorMode == RecolorBoth ||
                      config->badgeRecolorMode == (isLocked ? RecolorLocked : RecolorUnlocked));
}

bool DOVWeeklyEventsData::ShouldRecolorBorder(BadgeStatus status) const
{
    const BadgeConfig* config = ConfigOf(status);
    return config && config->shouldRecolorBorder;
}

Color DOVWeeklyEventsData::GetBadgeColorForStatus(BadgeStatus status, bool isLocked) const
{
    // ConfigOf can be dereferenced here because ShouldRecolorBadge is true only when the config
    // exists.
    return ShouldRecolorBadge(status, isLocked) ? ConfigOf(status)->badgeColor : Color::White();
}

Color DOVWeeklyEventsData::GetBorderColorForStatus(BadgeStatus status) const
{
    // The border shares badgeColor with the badge but has its own switch, so either can be tinted
    // alone.
    return ShouldRecolorBorder(status) ? ConfigOf(status)->badgeColor : Color::White();
}

void DOVWeeklyEventsData::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, eventsFrom, eventDefinitions, objectiveGoalsLibrary,
                  objectiveGoalsWithoutAutoComplete, allEventObjectives, dealMetadataFilePaths,
                  sagaMapBadgeNodeConfig);
}

void DOVWeeklyEventsData::OnLoaded()
{
    if (!eventsFrom)
        return;
    // These are copies that overwrite whatever this record held, so later changes to the other
    // record don't show up here. Goals, objectives and deal texts stay this record's own.
    eventDefinitions = eventsFrom->eventDefinitions;
    sagaMapBadgeNodeConfig = eventsFrom->sagaMapBadgeNodeConfig;
}

std::vector<std::string> DOVWeeklyEventsData::FindMistakes() const
{
    std::vector<std::string> mistakes;
    // 52 definitions are reported, 53 or more are not.
    if (std::ssize(eventDefinitions) < NUM_WEEKS_IN_YEAR)
        mistakes.push_back(Format("has events for {0} weeks, but a year has up to {1}",
                                  eventDefinitions.size(), NUM_WEEKS_IN_YEAR));
    for (const auto& pools : allEventObjectives) {
        if (!pools)
            continue;
        for (const DealObjectivePool* pool :
             {&pools->tutorialDealObjectives, &pools->allDealObjectives, &pools->easyDealObjectives})
            for (const DOVDealObjective& objective : *pool)
                if (!GetObjectiveGoalFromGoalID(objective.goalId))
                    mistakes.push_back(Format("has no goal for the objective \"{0}\"", objective.ToString()));
    }
    return mistakes;
}

} // namespace vorpex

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

const DOVWeeklyEventsObjectives* DOVWeeklyEventsData::GetEventObjectives(int argDealType) const
{
    if (argDealType >= 0 && argDealType < GetObjectiveTypeCount())
        return allEventObjectives[argDealType].get();
    KESLogger::LogError("GetEventObjectives() failed because allEventObjectives is null.");
    return nullptr;
}

const DealObjectivePool* DOVWeeklyEventsData::PoolOf(int argDealType,
                                                     DealObjectivePool DOVWeeklyEventsObjectives::*argPool,
                                                     const char* argComplaint) const
{
    if (const auto* objectives = GetEventObjectives(argDealType);
        objectives && !(objectives->*argPool).empty())
        return &(objectives->*argPool);
    KESLogger::LogError(argComplaint);
    return nullptr;
}

const DealObjectivePool* DOVWeeklyEventsData::GetTutorialDealObjectives(int argDealType) const
{
    return PoolOf(argDealType, &DOVWeeklyEventsObjectives::tutorialDealObjectives,
                  "GetTutorialDealObjectives() failed because tutorialDealObjectives is an empty list.");
}

const DealObjectivePool* DOVWeeklyEventsData::GetAllDealObjectives(int argDealType) const
{
    return PoolOf(argDealType, &DOVWeeklyEventsObjectives::allDealObjectives,
                  "GetAllDealObjectives() failed because allDealObjectives is an empty list.");
}

const DealObjectivePool* DOVWeeklyEventsData::GetEasyDealObjectives(int argDealType) const
{
    return PoolOf(argDealType, &DOVWeeklyEventsObjectives::easyDealObjectives,
                  "GetEasyDealObjectives() failed because easyDealObjectives is an empty list.");
}

const DOVObjectiveGoal* DOVWeeklyEventsData::GetObjectiveGoalFromGoalID(int argGoalId) const
{
    if (argGoalId < 0)
        return nullptr;
    for (const DOVObjectiveGoalPtr& goal : objectiveGoalsLibrary)
        if (goal && goal->goalID == argGoalId)
            return goal.get();
    return nullptr;
}

// Texts about single deals.

void DOVWeeklyEventsData::LoadDealMetadata()
{
    dealMetadata.clear();
    for (const auto& file : dealMetadataFilePaths) {
        auto& table = dealMetadata.emplace_back();
        if (!file)
            continue;
        for (const auto& line : Split(file->Bytes(), '\n')) {
            const auto columns = Split(line, '\t');
            if (const auto dealNumber = columns.size() >= 2 ? ParseInt(columns[0]) : std::nullopt)
                table[*dealNumber] = columns[1];
        }
    }
}

bool DOVWeeklyEventsData::HasMetadata(int argDealNumber, int argObjectiveType) const
{
    return argObjectiveType >= 0 && argObjectiveType < std::ssize(dealMetadata) &&
           dealMetadata[argObjectiveType].contains(argDealNumber);
}

std::string DOVWeeklyEventsData::GetMetadata(int argDealNumber, int argObjectiveType) const
{
    if (DOVWeeklyEventsData::HasMetadata(argDealNumber, argObjectiveType))
        return dealMetadata[argObjectiveType].at(argDealNumber);
    KESLogger::LogErrorFormat("Deal metadata not found for deal number {0} and deal type {1}", argDealNumber,
                              argObjectiveType);
    return {};
}

// Badges.

const WeeklyEventsSagaMapBadgeConfig* DOVWeeklyEventsData::ConfigOf(BadgeStatus argStatus) const
{
    return GetSagaMapBadgeNodeConfig().GetBadgeConfigForBadgeStatus(argStatus);
}

std::shared_ptr<Sprite> DOVWeeklyEventsData::SpriteOf(std::shared_ptr<Sprite> BadgeConfig::*argSprite,
                                                      BadgeStatus argStatus, BadgeStatus argFallback) const
{
    const BadgeConfig* config = ConfigOf(argStatus);
    if (!config)
        config = ConfigOf(argFallback);
    return config ? config->*argSprite : nullptr;
}

std::shared_ptr<Sprite> DOVWeeklyEventsData::GetBadgeBorderSpriteForStatus(BadgeStatus argStatus) const
{
    return SpriteOf(&BadgeConfig::mapBadgeBorderSprite, argStatus);
}

std::shared_ptr<Sprite> DOVWeeklyEventsData::GetBadgeBorderShadowForStatus(BadgeStatus argStatus) const
{
    return SpriteOf(&BadgeConfig::mapBadgeBorderShadow, argStatus);
}

std::shared_ptr<Sprite> DOVWeeklyEventsData::GetBadgeLockedImageForStatus(BadgeStatus argStatus) const
{
    return SpriteOf(&BadgeConfig::mapBadgeLockedSprite, argStatus);
}

std::shared_ptr<Sprite> DOVWeeklyEventsData::GetBadgePathFillOutlineForStatus(BadgeStatus argStatus) const
{
    return SpriteOf(&BadgeConfig::mapBadgePathFillSprite, argStatus, BadgeStatus::FifthBadge);
}

bool DOVWeeklyEventsData::ShouldRecolorBadge(BadgeStatus argStatus, bool argIsLocked) const
{
    using enum BadgeRecolorMode;
    const BadgeConfig* config = ConfigOf(argStatus);
    return config && (config->badgeRecolorMode == RecolorBoth ||
                      config->badgeRecolorMode == (argIsLocked ? RecolorLocked : RecolorUnlocked));
}

bool DOVWeeklyEventsData::ShouldRecolorBorder(BadgeStatus argStatus) const
{
    const BadgeConfig* config = ConfigOf(argStatus);
    return config && config->shouldRecolorBorder;
}

Color DOVWeeklyEventsData::GetBadgeColorForStatus(BadgeStatus argStatus, bool argIsLocked) const
{
    return ShouldRecolorBadge(argStatus, argIsLocked) ? ConfigOf(argStatus)->badgeColor : Color::White();
}

Color DOVWeeklyEventsData::GetBorderColorForStatus(BadgeStatus argStatus) const
{
    return ShouldRecolorBorder(argStatus) ? ConfigOf(argStatus)->badgeColor : Color::White();
}

void DOVWeeklyEventsData::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, eventDefinitions, objectiveGoalsLibrary, objectiveGoalsWithoutAutoComplete,
                  allEventObjectives, dealMetadataFilePaths, sagaMapBadgeNodeConfig);
}

std::vector<std::string> DOVWeeklyEventsData::FindMistakes() const
{
    std::vector<std::string> mistakes;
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

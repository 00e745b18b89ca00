/*
 * Turns two JSON files into one order for each level. The session template is read first, because
 * its difficulty part gives each order its spare shots and largest handicap; the plan then gives
 * the number of levels and their win rates. The helpers throw JsonError from within the callbacks
 * of ReadJsonFile when a value is missing or of the wrong kind.
 */
#include "tools/maker/LibraryPlan.h"

#include "platform/base/Format.h"
#include "tools/files/DesignFolders.h"
#include "tools/files/JsonFiles.h"

#include <algorithm>

namespace vorpex
{
namespace
{

// Never returns an empty list, so callers can take a remainder by its size.
const JsonArray& ListAt(const Json& record, std::string_view key)
{
    const JsonArray* list = record[key].AsArray();
    if (!list || list->empty())
        throw JsonError(Format("{0} must be a list that isn't empty", key));
    return *list;
}

int NumberAt(const Json& record, std::string_view key)
{
    if (!record[key].IsNumber())
        throw JsonError(Format("{0} must be a number", key));
    return record[key].IntOr(0);
}

/// What the game's BubbleDynamicDifficultyManager adds to a level's average.
int SpareShotsOf(int number, const Json& difficulty)
{
    const int reserve = NumberAt(difficulty, "defaultReserveShots");
    // A level's own adjustment replaces the one from the cycle, and the first entry for it counts.
    if (const JsonArray* adjustments = difficulty["specificLevelAdjustments"].AsArray())
        for (const Json& entry : *adjustments)
            if (NumberAt(entry, "levelName") == number)
                return reserve + NumberAt(entry, "bulletAdjustment");
    const JsonArray& cycle = ListAt(difficulty, "levelAdjustmentCycle");
    // With a cycle of 4, levels 1 and 5 both take the first entry.
    return reserve + cycle[(number - 1) % cycle.size()].IntOr(0);
}

/// After the opening the rhythm's rates are reached step by step.
WinRateGoal WinRateFor(int number, const Json& opening, const Json& beat)
{
    const int easyLevels = NumberAt(opening, "levels");
    // Must come out above 0, as the rates are divided by it.
    const int steps = NumberAt(opening, "rhythmReachedAt") - easyLevels;
    const int step = std::clamp(number - easyLevels, 0, steps);
    const auto rate = [&](std::string_view key) {
        const int first = NumberAt(opening["winRate"], key);
        // Multiplied before dividing, or whole numbers would lose the fraction. From 90 to 60 with
        // 10 easy levels and the rhythm reached at 20, level 15 gets 90 - 30 * 5 / 10 = 75.
        return first + (NumberAt(beat["winRate"], key) - first) * step / steps;
    };
    return {rate("lowest"), rate("best"), rate("highest")};
}

LevelOrder OrderFor(int number, const Json& plan, const Json& difficulty)
{
    const JsonArray& rhythm = ListAt(plan, "rhythm");
    const Json& beat = rhythm[(number - 1) % rhythm.size()];
    const Json& opening = plan["opening"];
    // The file holds the handicap as a lower limit, so -6 becomes 6 shots.
    return {.number = number,
            .isChallenge = number > NumberAt(opening, "levels") && beat["isChallenge"].BoolOr(false),
            .winRate = WinRateFor(number, opening, beat),
            .spareShots = SpareShotsOf(number, difficulty),
            .largestHandicap = -NumberAt(difficulty, "handicapMinimumValue")};
}

} // namespace

std::optional<std::vector<LevelOrder>> LoadLibraryPlan(std::string& problem)
{
    Json difficulty;
    const auto readSession = [&](const JsonObject& session) {
        difficulty = Json(session)["BubbleDynamicDifficultyManager"];
    };
    std::vector<LevelOrder> orders;
    const auto readPlan = [&](const JsonObject& plan) {
        const int numLevels = NumberAt(plan, "levels");
        for (int number = 1; number <= numLevels; ++number)
            orders.push_back(OrderFor(number, plan, difficulty));
    };
    const Path root = DesignFolders::Root();
    if (!ReadJsonFile(root / "templates/game/LevelSession.json", problem, readSession) ||
        !ReadJsonFile(root / "design/library/plan.json", problem, readPlan))
        return std::nullopt;
    return orders;
}

} // namespace vorpex

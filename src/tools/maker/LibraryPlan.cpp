#include "tools/maker/LibraryPlan.h"

#include "platform/base/Format.h"
#include "platform/base/Random.h"
#include "platform/base/Ranges.h"
#include "platform/base/Text.h"
#include "tools/files/DesignFiles.h"
#include "tools/files/JsonFiles.h"
#include "tools/generator/GeneratorPhases.h"
#include "tools/generator/PatternPlacement.h"

#include <algorithm>

namespace vorpex
{
namespace
{

constexpr int NUM_PRACTICE_LEVELS = 3;
constexpr int LEVELS_BETWEEN_RELATIVES = 3;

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

/// The entries whose "from" is no later than the level.
JsonArray ReachedBy(int number, JsonArray entries)
{
    std::erase_if(entries, [&](const Json& entry) { return NumberAt(entry, "from") > number; });
    return entries;
}

BubbleType TypeOf(const Json& kind)
{
    const std::string name = kind["type"].TextOr("");
    const auto type = EnumFromName<BubbleType>(name);
    if (!type)
        throw JsonError("there is no kind of bubble named " + name);
    return *type;
}

/// What a recipe's levels have in common: "totem" of "recipe-totem-rings".
std::string FamilyOf(const std::string& recipe)
{
    const std::vector<std::string> words = Split(recipe, '-');
    return words.size() < 2 ? recipe : words[1];
}

/// What the game's BubbleDynamicDifficultyManager adds to a level's average.
int SpareShotsOf(int number, const Json& difficulty)
{
    const int reserve = NumberAt(difficulty, "defaultReserveShots");
    if (const JsonArray* adjustments = difficulty["specificLevelAdjustments"].AsArray())
        for (const Json& entry : *adjustments)
            if (NumberAt(entry, "levelName") == number)
                return reserve + NumberAt(entry, "bulletAdjustment");
    const JsonArray& cycle = ListAt(difficulty, "levelAdjustmentCycle");
    return reserve + cycle[(number - 1) % cycle.size()].IntOr(0);
}

LevelFile LoadRecipe(const std::string& name)
{
    std::string problem;
    const auto file = DesignFolders::FileFor(DesignFolder::Segments, name, problem);
    auto recipe = file ? DesignFiles::LoadLevel(*file, problem) : std::nullopt;
    if (!recipe)
        throw JsonError(problem);
    return std::move(*recipe);
}

class Planner
{
public:
    Planner(Json argPlan, Json argDifficulty, ScoringValues argScoring)
        : plan(std::move(argPlan)), difficulty(std::move(argDifficulty)), scoring(argScoring)
    {
    }

    /// To be called for one level after the other.
    LevelOrder OrderFor(int number)
    {
        const JsonArray& rhythm = ListAt(plan, "rhythm");
        const Json& beat = rhythm[(number - 1) % rhythm.size()];
        const Json chapter = ReachedBy(number, ListAt(plan, "chapters")).back();
        if (NumberAt(chapter, "from") == number)
            lastUses.clear(); // so that a change in one chapter leaves the others as they are
        LevelOrder order{.number = number,
                         .seed = Random(NumberAt(plan, "seed") * 10'000ull + number).Next(),
                         .isChallenge = number > NumberAt(plan["opening"], "levels") &&
                                        beat["isChallenge"].BoolOr(false),
                         .winRate = WinRateFor(number, beat),
                         .spareShots = SpareShotsOf(number, difficulty),
                         .largestHandicap = -NumberAt(difficulty, "handicapMinimumValue")};
        const JsonObject* landmarks = chapter["landmarks"].AsObject();
        const bool isHandMade = Contains(ListAt(plan, "handMade"), number) ||
                                (landmarks && landmarks->contains(std::to_string(number)));
        if (!isHandMade) {
            random.Seed(order.seed);
            order.job = JobFor(number, chapter, beat);
            for (const Json& kind : KindsFor(order, chapter, beat))
                AddKind(order, kind);
            for (const Json& kind : ReachedBy(number, ListAt(plan, "kinds")))
                order.knownKinds.insert(TypeOf(kind));
        }
        return order;
    }

private:
    Json Draw(const JsonArray& list) { return list.at(random.Range(0, static_cast<int>(list.size()))); }

    /// After the opening the rhythm's rates are reached step by step.
    WinRateGoal WinRateFor(int number, const Json& beat) const
    {
        const Json& opening = plan["opening"];
        const int easyLevels = NumberAt(opening, "levels");
        const int steps = NumberAt(opening, "rhythmReachedAt") - easyLevels;
        const int step = std::clamp(number - easyLevels, 0, steps);
        const auto rate = [&](std::string_view key) {
            const int first = NumberAt(opening["winRate"], key);
            return first + (NumberAt(beat["winRate"], key) - first) * step / steps;
        };
        return {rate("lowest"), rate("best"), rate("highest")};
    }

    /// Of the chapter's recipes whose family the last few levels don't have, draws from the half that hasn't
    /// been used for longest.
    std::string RecipeFor(int number, const Json& chapter, const Json& beat)
    {
        std::vector<std::string> recipes;
        for (const auto& [name, size] : *plan["recipes"].AsObject())
            if (Contains(ListAt(beat, "sizes"), size) &&
                Contains(ListAt(chapter, "families"), FamilyOf(name)) && nextUses[FamilyOf(name)] <= number)
                recipes.push_back(name);
        if (recipes.empty())
            throw JsonError(Format("no family of the chapter is left for level {0}", number));
        std::ranges::stable_sort(recipes, {}, [&](const std::string& name) { return lastUses[name]; });
        const std::string recipe = recipes[random.Range(0, (static_cast<int>(recipes.size()) + 1) / 2)];
        lastUses[recipe] = number;
        nextUses[FamilyOf(recipe)] = number + LEVELS_BETWEEN_RELATIVES + 1;
        return recipe;
    }

    GenerationJob JobFor(int number, const Json& chapter, const Json& beat)
    {
        GenerationJob job{.scoringParameters = scoring, .sourceName = RecipeFor(number, chapter, beat)};
        const LevelFile recipe = LoadRecipe(job.sourceName);
        LoadDataFromJson(job.parameters, recipe.generatorData);
        job.shouldUseOriginalColors = recipe.board.shouldUseOriginalColors;
        const Json& size = plan["recipes"][job.sourceName];
        for (const Json& ranges : {plan["exportRanges"], plan["sizes"][size.TextOr("")]}) {
            if (!ranges.AsObject())
                throw JsonError("the export ranges are missing for " + job.sourceName);
            ReadValues(*ranges.AsObject(), job.exportParams);
        }
        const int numColors = NumberAt(chapter, "colors") + beat["moreColors"].IntOr(0);
        for (int color = 0; color < BubbleBoard::NUM_COLORS; ++color)
            job.parameters.basicColorsActive[color] = color < numColors;
        return job;
    }

    /// One kind leads a run of levels, since daily goals ask only for what most of the next ten hold: the
    /// newest, and later each of the chapter's in its turn. Guests join it once it has been practised.
    JsonArray KindsFor(const LevelOrder& order, const Json& chapter, const Json& beat)
    {
        JsonArray known = ReachedBy(order.number, ListAt(plan, "kinds"));
        const Json newest = known.empty() ? Json() : known.back();
        if (const JsonArray* ofChapter = chapter["kinds"].AsArray())
            std::erase_if(known, [&](const Json& kind) { return !Contains(*ofChapter, kind["type"]); });
        if (known.empty()) // or the chapter draws its own
            return {};
        const int sinceNewest = order.number - NumberAt(newest, "from");
        const int run = sinceNewest / std::max(1, NumberAt(plan, "levelsInRun"));
        JsonArray kinds{run == 0 ? newest : known[(run - 1) % known.size()]};
        const bool isPractice = sinceNewest <= NUM_PRACTICE_LEVELS && !order.isChallenge;
        for (int guests = isPractice ? 0 : beat["guests"].IntOr(0); guests > 0; --guests) {
            std::erase(known, kinds.back());
            if (!known.empty())
                kinds.push_back(Draw(known));
        }
        return kinds;
    }

    /// The leading kind comes first, and is placed more often than a guest.
    void AddKind(LevelOrder& order, const Json& kind)
    {
        const BubbleType type = TypeOf(kind);
        const std::string pattern = Draw(ListAt(kind, "placements")).TextOr("");
        const auto place = [&](PlacementWindow window) {
            const std::string key = Format(
                "{0}_{1}_{2}_{3}", GeneratorPhases::SPECIALS_OBSTACLES_PLACEMENT_KEY, type, window, pattern);
            if (PhasePtr phase = GeneratorPhases::GetPhaseFromKey(key))
                order.job->parameters.phasesList.push_back(std::move(phase));
        };
        if (order.kinds.empty()) {
            place(PlacementWindow::TopHalf);
            place(PlacementWindow::BottomHalf);
        } else {
            place(PlacementWindow::EntireBoard);
        }
        order.kinds.insert(type);
    }

    const Json plan;
    const Json difficulty;
    const ScoringValues scoring;
    Random random{0};
    std::map<std::string, int> lastUses; // of each recipe in this chapter, as a level number
    std::map<std::string, int> nextUses; // of each family, at the earliest
};

} // namespace

std::optional<std::vector<LevelOrder>> LoadLibraryPlan(std::string& problem)
{
    const auto scoring = DesignFiles::LoadScoringValues(problem);
    Json difficulty;
    const auto readSession = [&](const JsonObject& session) {
        difficulty = Json(session)["BubbleDynamicDifficultyManager"];
    };
    std::vector<LevelOrder> orders;
    const auto readPlan = [&](const JsonObject& plan) {
        Planner planner(plan, difficulty, *scoring);
        const int numLevels = NumberAt(plan, "levels");
        for (int number = 1; number <= numLevels; ++number)
            orders.push_back(planner.OrderFor(number));
    };
    const Path root = DesignFolders::Root();
    if (!scoring || !ReadJsonFile(root / "templates/game/LevelSession.json", problem, readSession) ||
        !ReadJsonFile(root / "design/library/plan.json", problem, readPlan))
        return std::nullopt;
    return orders;
}

} // namespace vorpex

/*
 * Works out which levels carry a prize box and what is inside. The table is built on the first
 * query that needs it: the designers' boxes go in first, then random steps continue from the
 * highest entry as far as queries require. Its entries point into the designers' list, so that
 * list must not change while the table exists. Boxes count as disabled until the remote rules have
 * been loaded, and a change in those rules discards the table.
 */
#include "game/economy/BubblePrizeBox.h"

#include "core/remote/FirebaseRemoteConfig.h"
#include "game/session/BubbleGameLogic.h"

#include <algorithm>
#include <set>

namespace vorpex
{

VORPEX_DATA_ASSET(BubblePrizeBoxSchedule);

void BubblePrizeBoxDataEvent::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, levelNumber, visible, prizeBoxData);
}

bool BubblePrizeBoxSchedule::IsPrizeBoxAtLevelIndex(int levelIndex)
{
    if (!rules.areEnabled)
        return false;
    ValidateScheduleForLevelIndex(levelIndex);
    return prizeBoxScheduleTable->contains(levelIndex);
}

// Doesn't ask whether a box stands there: a level at or above the highest unlocked one gives true
// unless the designers hid its box. Callers need IsPrizeBoxAtLevelIndex for the rest.
bool BubblePrizeBoxSchedule::IsPrizeBoxVisibleAtLevelIndex(int levelIndex) const
{
    if (levelIndex < BubbleGameLogic::instance->HighestUnlockedLevelIndex())
        return false;
    const auto event =
        std::find_if(_explicitPrizeBoxSchedule.begin(), _explicitPrizeBoxSchedule.end(),
                     [levelIndex](const auto& candidate) { return candidate.levelIndex() == levelIndex; });
    return event == _explicitPrizeBoxSchedule.end() || event->visible;
}

std::optional<BubblePrizeBoxData> BubblePrizeBoxSchedule::GetPrizeBoxAtLevelIndex(int levelIndex)
{
    if (!IsPrizeBoxAtLevelIndex(levelIndex))
        return std::nullopt;
    // The check above has built the table and found the key, so this access adds no entry.
    const BubblePrizeBoxData* contents = (*prizeBoxScheduleTable)[levelIndex];
    return contents ? *contents : BubblePrizeBoxData::GeneratePrizeBoxDataForMapBox();
}

int BubblePrizeBoxSchedule::GetNextLevelIndexWithPrizeBox()
{
    if (!rules.areEnabled)
        return -1;
    const int highestUnlocked = BubbleGameLogic::instance->HighestUnlockedLevelIndex();
    // Looks at least one level past the player and at least as far as the start, because below the
    // start nothing would be generated. With 80 unlocked and a start of 73 it asks for 81.
    ValidateScheduleForLevelIndex(std::max(highestUnlocked + 1, rules.startLevelIndex));
    int next = -1;
    for (const auto& [levelIndex, contents] : *prizeBoxScheduleTable)
        if (levelIndex > highestUnlocked && (next < 0 || levelIndex < next))
            next = levelIndex;
    return next;
}

// Below the start only the designers' boxes count, so nothing is generated there. Going 500 levels
// further saves repeating the work for each next level: a query for 80 with 73 as the highest
// entry fills the table to at least 580.
void BubblePrizeBoxSchedule::ValidateScheduleForLevelIndex(int levelIndex)
{
    constexpr int LEVELS_AHEAD = 500;
    if (!prizeBoxScheduleTable)
        InitializePrizeBoxScheduleTable();
    if (levelIndex >= rules.startLevelIndex && GetHighestScheduledLevelIndex() < levelIndex)
        GenerateScheduleUpToLevelIndex(levelIndex + LEVELS_AHEAD);
}

void BubblePrizeBoxSchedule::InitializePrizeBoxScheduleTable()
{
    prizeBoxScheduleTable.emplace();
    const int lastSkipped = BubbleGameLogic::instance->LevelIndexToSkipForPrizeBoxScheduleGeneration();
    // The first of two boxes on the same level wins.
    for (const BubblePrizeBoxDataEvent& event : _explicitPrizeBoxSchedule)
        if (event.levelIndex() > lastSkipped && !prizeBoxScheduleTable->contains(event.levelIndex()))
            (*prizeBoxScheduleTable)[event.levelIndex()] = &event.prizeBoxData;
}

int BubblePrizeBoxSchedule::GetHighestScheduledLevelIndex() const
{
    int highest = -1;
    for (const auto& [levelIndex, contents] : *prizeBoxScheduleTable)
        highest = std::max(highest, levelIndex);
    return highest;
}

// Each random step depends on the level it starts from, so extending the table in pieces follows
// the same chain as doing it at once, given the same rules and challenge levels.
void BubblePrizeBoxSchedule::GenerateScheduleUpToLevelIndex(int maxLevelIndex)
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    int levelIndex = GetHighestScheduledLevelIndex();
    while (levelIndex < maxLevelIndex) {
        // Leads exactly to the start level: an empty table counts as -1, so a start of 73 gives a
        // step of 74.
        int step = rules.startLevelIndex - levelIndex;
        if (levelIndex >= rules.startLevelIndex) {
            // Seeded by the level alone, so that the boxes stand at the same places for everyone, always.
            Random random(static_cast<std::uint32_t>(levelIndex + _generationSeed));
            step = random.Range(rules.minimumStep, rules.maximumStep + 1);
        }
        // Moves the box off a challenge level by one, backwards only when the step is already the
        // longest: with a maximum of 15, 12 becomes 13 and 15 becomes 14. The new level isn't
        // tested again.
        if (session.IsChallengeLevel(levelIndex + step))
            step += step == rules.maximumStep ? -1 : 1;
        // Moving at least one level forward guarantees that the loop ends.
        levelIndex += std::max(step, 1);
        // Skipped levels still carry the chain onward, so the later boxes keep their places.
        if (levelIndex > session.LevelIndexToSkipForPrizeBoxScheduleGeneration())
            (*prizeBoxScheduleTable)[levelIndex] = nullptr;
    }
}

void BubblePrizeBoxSchedule::LoadRemoteConfigDataForPrizeBoxValidation()
{
    constexpr int HIGHEST_LEVEL = 99999;
    int lastExplicit = 1;
    for (const BubblePrizeBoxDataEvent& event : _explicitPrizeBoxSchedule)
        lastExplicit = std::max(lastExplicit, event.levelIndex());

    const FirebaseRemoteConfig& config = FirebaseRemoteConfig::Shared();
    Rules loaded;
    // The start is kept above the designers' last box, so random boxes never fall among theirs.
    loaded.startLevelIndex = config.GetRemoteConfigValueIntClamped("prize_box_schedule_start_level_index",
                                                                   DEFAULT_SCHEDULE_START_LEVEL_INDEX,
                                                                   lastExplicit + 1, HIGHEST_LEVEL);
    loaded.areEnabled = config.GetRemoteConfigValueBool("prize_boxes_enabled", false);
    loaded.minimumStep = config.GetRemoteConfigValueIntClamped("level_range_between_prize_boxes_min",
                                                               DEFAULT_LEVEL_RANGE_MIN, 1, HIGHEST_LEVEL - 1);
    // Read after the minimum, which sets its lower limit: a minimum of 20 turns a maximum of 15
    // into 21.
    loaded.maximumStep =
        config.GetRemoteConfigValueIntClamped("level_range_between_prize_boxes_max", DEFAULT_LEVEL_RANGE_MAX,
                                              loaded.minimumStep + 1, HIGHEST_LEVEL);
    // Unchanged rules keep the table, which spares building it again.
    if (loaded == rules)
        return;
    rules = loaded;
    prizeBoxScheduleTable.reset();
}

void BubblePrizeBoxSchedule::Describe(FieldVisitor& fields)
{
    fields("generationSeed", _generationSeed);
    fields("explicitPrizeBoxSchedule", _explicitPrizeBoxSchedule);
}

std::vector<std::string> BubblePrizeBoxSchedule::FindMistakes() const
{
    std::vector<std::string> mistakes;
    std::set<int> levels;
    for (const BubblePrizeBoxDataEvent& event : _explicitPrizeBoxSchedule) {
        // Inserting fails for a number seen before, so each further box on a level is reported.
        if (!levels.insert(event.levelNumber).second)
            mistakes.push_back(Format("level {0} has two prize boxes", event.levelNumber));
        const std::vector<BubblePrizeBoxItemData> items = event.prizeBoxData.GetItemDataList();
        if (items.empty())
            mistakes.push_back(Format("the prize box of level {0} is empty", event.levelNumber));
        for (const BubblePrizeBoxItemData& item : items)
            if (item.itemID < 0 || item.count <= 0)
                mistakes.push_back(Format("the prize box of level {0} gives {1} of the item {2}",
                                          event.levelNumber, item.count, item.itemID));
    }
    return mistakes;
}

} // namespace vorpex

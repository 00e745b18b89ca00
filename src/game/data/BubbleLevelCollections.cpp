/*
 * Turns level files into lists of level texts and answers which collection covers a level, which
 * levels are challenges and when a bubble type unlocks. A mini collection gathers its texts in
 * OnLoaded; the library maps ranges of level indices to such collections and can load each in turn
 * to find the challenge levels. The challenge sets and the unlock table are built at the first
 * question and kept in mutable members, so the const methods change state.
 */
#include "game/data/BubbleLevelCollections.h"

#include "core/containers/KESLogger.h"
#include "engine/level/BubbleBoard.h"
#include "platform/base/AssetFiles.h"
#include "platform/base/Files.h"
#include "platform/scene/AssetText.h"

#include <algorithm>

namespace vorpex
{

VORPEX_DATA_ASSET(BubbleLevelMiniCollection);
VORPEX_DATA_ASSET(BubbleLevelCollectionLibrary);
VORPEX_DATA_ASSET(BubbleLevelCollection);
VORPEX_DATA_ASSET(BubbleLevelSerialized);

/// Empty, with a message, for a file that can't be read.
static std::string ReadLevelFile(const std::string& name)
{
    const std::optional<Path> file = FindAssetFile(name);
    FileResult result;
    std::optional<std::string> text = file ? ReadFile(*file, &result) : std::nullopt;
    // A file that wasn't found is reported by its name, one that was found but not read by the
    // reader's message.
    if (!text)
        KESLogger::LogErrorFormat("A level can't be read: {0}", file ? result.message : name);
    return std::move(text).value_or("");
}

void BubbleLevelMiniCollection::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, levels, files);
}

// Appends the files' levels after those given directly in the data. An unreadable file still adds
// an empty text, so the levels after it keep their places: if the second of three files fails, the
// third is still at place 2.
void BubbleLevelMiniCollection::OnLoaded()
{
    for (const std::string& file : files)
        levels.push_back(ReadLevelFile(file));
}

void BubbleLevelCollectionLibraryItem::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, pathToLevelCollection, startLevelIndex, endLevelIndex);
}

int BubbleTypeUnlockLevels::GetUnlockLevelForBubbleType(BubbleType bubbleType) const
{
    const int* level = bubbleTypeUnlockLevels().Find(bubbleType);
    return level ? *level : -1;
}

const OrderedMap<BubbleType, int>& BubbleTypeUnlockLevels::bubbleTypeUnlockLevels() const
{
    // Parsing happens while the table is empty. Once it has entries, a later change of the text
    // has no effect.
    if (!unlockLevels.empty() || bubbleTypeUnlockLevelsJSON.empty())
        return unlockLevels;
    const auto json = Json::TryParse(bubbleTypeUnlockLevelsJSON);
    const JsonObject* members = json ? json->AsObject() : nullptr;
    if (!members) {
        KESLogger::LogError("The unlock levels of the bubble types are no JSON object.");
        return unlockLevels;
    }
    for (const auto& [name, level] : *members) {
        // A member with an unknown type name or a level that is no number is reported and skipped;
        // the others still count.
        if (const auto type = EnumFromName<BubbleType>(name); type && level.IsNumber())
            unlockLevels[*type] = level.IntOr(-1);
        else
            KESLogger::LogErrorFormat("The unlock levels hold no bubble type and level in \"{0}\".", name);
    }
    return unlockLevels;
}

bool BubbleLevelCollectionLibrary::IsChallengeLevel(int levelIndex) const
{
    // The set is made from the list once. ClearChallengeLevels discards both, so that the next
    // question builds a new set.
    if (!challengeLevelsSet)
        challengeLevelsSet.emplace(challengeLevels.begin(), challengeLevels.end());
    if (challengeLevelsSet->empty())
        KESLogger::LogError("Attempting to read challenge levels but it is empty");
    return challengeLevelsSet->contains(levelIndex);
}

const BubbleLevelCollectionLibraryItem*
BubbleLevelCollectionLibrary::GetLibraryItemForLevelIndex(int levelIndex) const
{
    const auto found = std::ranges::find_if(levelCollections, [levelIndex](const auto& item) {
        return item.startLevelIndex <= levelIndex && levelIndex <= item.endLevelIndex;
    });
    return found == levelCollections.end() ? nullptr : &*found;
}

void BubbleLevelCollectionLibrary::RecalculateChallengeAndUnlockLevels()
{
    // Clearing first keeps old entries from being listed twice and drops the set made from them.
    ClearChallengeLevels();
    for (const BubbleLevelCollectionLibraryItem& item : levelCollections) {
        const auto collection =
            AssetLibrary::Shared().Load<BubbleLevelMiniCollection>(item.pathToLevelCollection);
        if (!collection) {
            KESLogger::LogError("Cant find level collection in Resources at : " + item.pathToLevelCollection);
            // Skipping a collection doesn't shift the others, since each counts from its own
            // startLevelIndex.
            continue;
        }
        int levelIndex = item.startLevelIndex;
        for (const std::string& level : collection->levels) {
            BubbleBoard board;
            if (LoadDataFromJson(board, level) && board.isChallengeLevel)
                challengeLevels.push_back(levelIndex);
            // Counts unreadable levels too, so that indices match places in the collection: with a
            // start of 20, the third text is level 22.
            ++levelIndex;
        }
        // Dropped before the next one loads, as the texts are no longer needed.
        AssetLibrary::Shared().Drop(*collection);
    }
}

void BubbleLevelCollectionLibrary::ClearChallengeLevels()
{
    challengeLevels.clear();
    challengeLevelsSet.reset();
}

std::vector<std::string> BubbleLevelCollectionLibrary::FindMistakes() const
{
    std::vector<std::string> mistakes;
    // With an empty list the loop below has nothing to report, so this check is what finds it.
    if (!GetLibraryItemForLevelIndex(0))
        mistakes.push_back("no collection holds the first level");
    int nextIndex = 0;
    // Sorts a copy, because the method is const and the order of levelCollections decides which
    // item is found first.
    std::vector<BubbleLevelCollectionLibraryItem> inOrder = levelCollections;
    std::ranges::sort(inOrder, {}, &BubbleLevelCollectionLibraryItem::startLevelIndex);
    for (const BubbleLevelCollectionLibraryItem& item : inOrder) {
        // Catches gaps, overlaps and reversed ranges. After 0 to 49, an item for 51 to 99 is
        // reported because 50 was expected.
        if (item.startLevelIndex != nextIndex || item.endLevelIndex < item.startLevelIndex)
            mistakes.push_back(Format("{0} should begin at level index {1}, and holds {2} to {3}",
                                      item.pathToLevelCollection, nextIndex, item.startLevelIndex,
                                      item.endLevelIndex));
        // Continues from this item's own end, so one gap doesn't make all later items count as
        // misplaced.
        nextIndex = item.endLevelIndex + 1;
        try {
            // A collection's levels load when they are dealt.
            ReadAssetJson("data/" + item.pathToLevelCollection + ".json");
        } catch (const std::runtime_error& error) {
            mistakes.push_back(error.what());
        }
    }
    return mistakes;
}

void BubbleLevelCollectionLibrary::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, levelCollections, challengeLevels);
    // Describes the raw text; the table parsed from it isn't stored.
    fields("bubbleTypeUnlockLevels", bubbleTypeUnlockLevelsJSON);
}

bool BubbleLevelCollection::IsChallengeLevel(int position) const
{
    if (!challengeLevelsSet) {
        std::vector<int> places = challengeLevels;
        // The levels are searched only if no list was given. The condition tests challengeLevels,
        // not the growing `places`, so the search goes on after the first hit.
        for (int i = 0; challengeLevels.empty() && i < static_cast<int>(acceptedLevels.size()); ++i)
            if (const auto level = TryDeserializeLevelData(acceptedLevels[i]))
                TryAddChallengeLevelData(*level, places, i);
        // The set also absorbs positions that were listed twice.
        challengeLevelsSet.emplace(places.begin(), places.end());
    }
    return challengeLevelsSet->contains(position);
}

void BubbleLevelCollection::SetLevelMetaData(int position, std::string_view levelJson)
{
    if (const auto level = TryDeserializeLevelData(levelJson))
        TryAddChallengeLevelData(*level, challengeLevels, position);
}

std::optional<JsonObject> BubbleLevelCollection::TryDeserializeLevelData(std::string_view text)
{
    const auto json = Json::TryParse(text);
    const JsonObject* level = json ? json->AsObject() : nullptr;
    // Returns a copy, because `level` points into `json`, which ends with this function.
    return level ? std::optional(*level) : std::nullopt;
}

bool BubbleLevelCollection::TryAddChallengeLevelData(const JsonObject& level, std::vector<int>& collection,
                                                     int position)
{
    const Json* isChallenge = level.Find("isChallengeLevel");
    // A missing flag, or one that is no boolean, means an ordinary level.
    if (!isChallenge || !isChallenge->BoolOr(false))
        return false;
    collection.push_back(position);
    return true;
}

void BubbleLevelCollection::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, candidateLevels, acceptedLevels, rejectedLevels, challengeLevels);
    fields("bubbleTypeUnlockLevels", bubbleTypeUnlockLevelsJSON);
}

void BubbleLevelSerialized::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, serializedLevelData, serializedGeneratorData);
}

} // namespace vorpex

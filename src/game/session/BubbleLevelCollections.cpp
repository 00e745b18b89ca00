/*
 * Reads the levels' designer data and answers questions about it: how many levels there are, which
 * item holds an index, which levels are challenges and when a bubble type unlocks. A library item
 * maps an inclusive range of level indices to the path of a mini collection, which in turn names
 * one file for each level. Describe passes the stored fields to the visitor and then renews or
 * drops what is derived from them, so lookups depend on it having run. The tools' collection holds
 * its level texts itself and works out its challenge set on demand.
 */
#include "game/session/BubbleLevelCollections.h"

#include "core/containers/KESLogger.h"
#include "engine/BubbleBoard.h"
#include "platform/base/AssetFiles.h"
#include "platform/base/Files.h"

namespace vorpex
{

const RegisterDataAsset<BubbleLevelMiniCollection> miniCollection("BubbleLevelMiniCollection");
const RegisterDataAsset<BubbleLevelCollectionLibrary> library("BubbleLevelCollectionLibrary");
const RegisterDataAsset<BubbleLevelCollection> collection("BubbleLevelCollection");
const RegisterDataAsset<BubbleLevelSerialized> serializedLevel("BubbleLevelSerialized");

std::vector<std::string> BubbleLevelMiniCollection::LoadLevels() const
{
    std::vector<std::string> levels;
    for (const std::string& name : levelFiles) {
        const std::optional<Path> file = FindAssetFile(name);
        FileResult result;
        // ReadFile runs only when the asset was found, so the message below gives its error in
        // that case and the bare name otherwise.
        std::optional<std::string> text = file ? ReadFile(*file, &result) : std::nullopt;
        if (!text)
            KESLogger::LogErrorFormat("assets/data/{0}.json names a level that can't be read: {1}", AssetPath(),
                                      file ? result.message : name);
        // An unreadable file still takes its place, because callers turn positions into level
        // indices. In a collection that starts at 10, a bad second file leaves level 11 empty and
        // level 12 keeps its own text.
        levels.push_back(std::move(text).value_or(""));
    }
    return levels;
}

void BubbleLevelCollectionLibraryItem::Describe(FieldVisitor& fields)
{
    fields("pathToLevelCollection", pathToLevelCollection);
    fields("startLevelIndex", startLevelIndex);
    fields("endLevelIndex", endLevelIndex);
}

// Text that doesn't parse, or isn't an object, gives an empty map without a message. An unknown
// type name is logged and skipped, and the other entries still count.
static std::map<BubbleType, int> ReadUnlockLevels(std::string_view json)
{
    std::map<BubbleType, int> levels;
    const std::optional<Json> parsed = Json::TryParse(json);
    if (!parsed || !parsed->AsObject())
        return levels;
    for (const auto& [name, level] : *parsed->AsObject()) {
        if (const auto type = EnumFromName<BubbleType>(name))
            levels[*type] = level.IntOr(-1);
        else
            KESLogger::LogErrorFormat("The list of unlock levels names an unknown bubble type: {0}", name);
    }
    return levels;
}

// Callers can't tell a type that isn't listed from one listed as -1.
static int UnlockLevelOf(const std::map<BubbleType, int>& levels, BubbleType type)
{
    const auto level = levels.find(type);
    return level == levels.end() ? -1 : level->second;
}

// The library.

int BubbleLevelCollectionLibrary::GetNumLevels() const
{
    int count = 0;
    // Both ends belong to the range, hence the 1: items 0 to 9 and 10 to 14 give 10 + 5 = 15. An
    // item left at its defaults, 0 to -1, adds nothing.
    for (const BubbleLevelCollectionLibraryItem& item : levelCollections)
        count += item.endLevelIndex - item.startLevelIndex + 1;
    return count;
}

bool BubbleLevelCollectionLibrary::IsChallengeLevel(int argLevelIndex) const
{
    // The message doesn't end the call: the lookup goes on and answers false.
    if (challengeLevelsSet.empty())
        KESLogger::LogError("Attempting to read challenge levels but it is empty");
    return challengeLevelsSet.contains(argLevelIndex);
}

int BubbleLevelCollectionLibrary::GetUnlockLevelForBubbleType(BubbleType argType) const
{
    return UnlockLevelOf(bubbleTypeUnlockLevels, argType);
}

const BubbleLevelCollectionLibraryItem*
BubbleLevelCollectionLibrary::GetLibraryItemForLevelIndex(int argLevelIndex) const
{
    // The result points into levelCollections, so it holds only as long as that vector isn't
    // changed.
    for (const BubbleLevelCollectionLibraryItem& item : levelCollections)
        if (item.Holds(argLevelIndex))
            return &item;
    return nullptr;
}

// Rebuilds the challenge list and its set from the level files. The unlock levels stay as Describe
// last read them.
void BubbleLevelCollectionLibrary::RecalculateChallengeAndUnlockLevels()
{
    ClearChallengeLevels();
    for (const BubbleLevelCollectionLibraryItem& item : levelCollections) {
        const auto levels = AssetLibrary::Shared().Load<BubbleLevelMiniCollection>(item.pathToLevelCollection);
        if (!levels) {
            KESLogger::LogErrorFormat("Cant find level collection in Resources at : {0}", item.pathToLevelCollection);
            continue;
        }
        int levelIndex = item.startLevelIndex;
        for (const std::string& text : levels->LoadLevels()) {
            BubbleBoard board;
            // An empty text marks a file that couldn't be read, and is passed over without trying
            // to parse it.
            if (!text.empty() && LoadDataFromJson(board, text) && board.isChallengeLevel)
                challengeLevels.push_back(levelIndex);
            // Advances for failed texts as well, to keep in step with the files: with a start of
            // 20, a bad first file uses up 20 and the second is still recorded as 21.
            ++levelIndex;
        }
    }
    challengeLevelsSet = {challengeLevels.begin(), challengeLevels.end()};
}

void BubbleLevelCollectionLibrary::ClearChallengeLevels()
{
    challengeLevels.clear();
    challengeLevelsSet.clear();
}

void BubbleLevelCollectionLibrary::Describe(FieldVisitor& fields)
{
    fields("levelCollections", levelCollections);
    fields("challengeLevels", challengeLevels);
    fields("bubbleTypeUnlockLevelsJSON", bubbleTypeUnlockLevelsJSON);
    // These must follow the visits above, which may have replaced the list and the JSON text they
    // are built from.
    challengeLevelsSet = {challengeLevels.begin(), challengeLevels.end()};
    bubbleTypeUnlockLevels = ReadUnlockLevels(bubbleTypeUnlockLevelsJSON);
}

// The tools' collection.

static bool IsChallenge(std::string_view levelJson)
{
    const std::optional<Json> level = Json::TryParse(levelJson);
    return level && (*level)["isChallengeLevel"].BoolOr(false);
}

bool BubbleLevelCollection::IsChallengeLevel(int argPosition)
{
    // Built on the first call and then kept until Describe resets it. A filled challengeLevels is
    // taken as it is; only when it is empty are the accepted levels parsed, one by one, for their
    // flags.
    if (!challengeLevelsSet) {
        challengeLevelsSet.emplace(challengeLevels.begin(), challengeLevels.end());
        if (challengeLevels.empty())
            for (std::size_t i = 0; i < acceptedLevels.size(); ++i)
                if (IsChallenge(acceptedLevels[i]))
                    challengeLevelsSet->insert(static_cast<int>(i));
    }
    return challengeLevelsSet->contains(argPosition);
}

int BubbleLevelCollection::GetUnlockLevelForBubbleType(BubbleType argType) const
{
    // Parses the text again on each call, whereas the library keeps the finished map.
    return UnlockLevelOf(ReadUnlockLevels(bubbleTypeUnlockLevelsJSON), argType);
}

void BubbleLevelCollection::SetLevelMetaData(int argPosition, std::string_view argLevelJson)
{
    if (IsChallenge(argLevelJson))
        challengeLevels.push_back(argPosition);
}

void BubbleLevelCollection::Describe(FieldVisitor& fields)
{
    fields("candidateLevels", candidateLevels);
    fields("acceptedLevels", acceptedLevels);
    fields("rejectedLevels", rejectedLevels);
    fields("challengeLevels", challengeLevels);
    fields("bubbleTypeUnlockLevelsJSON", bubbleTypeUnlockLevelsJSON);
    // Dropped and not rebuilt, so that the costly parsing waits until IsChallengeLevel is next
    // asked.
    challengeLevelsSet.reset();
}

void BubbleLevelSerialized::Describe(FieldVisitor& fields)
{
    fields("serializedLevelData", serializedLevelData);
    fields("serializedGeneratorData", serializedGeneratorData);
}

} // namespace vorpex

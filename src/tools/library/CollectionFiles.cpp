/*
 * Reads, checks and writes level collections as JSON, in which each level is itself a text.
 * Loading accepts a record only if its type matches and each level in its three groups can be
 * read. Saving writes the level texts as they are, while exporting parses the accepted ones and
 * writes them afresh. Errors met while a record is read or built are thrown as JsonError inside
 * the callbacks given to the file helpers.
 */
#include "tools/library/CollectionFiles.h"

#include "platform/base/Format.h"
#include "platform/scene/AssetText.h"
#include "tools/files/DesignFiles.h"
#include "tools/files/JsonFiles.h"

namespace vorpex::CollectionFiles
{
namespace
{

// Saving writes this type and loading demands it, so changing it shuts out collections already
// saved.
constexpr const char* COLLECTION_TYPE = "BubbleLevelCollection";

// Pairs each key in the file with its member. The keys also name the group in messages about
// damaged levels.
constexpr std::pair<const char*, std::vector<std::string> BubbleLevelCollection::*> LEVEL_GROUPS[] = {
    {"candidateLevels", &BubbleLevelCollection::candidateLevels},
    {"acceptedLevels", &BubbleLevelCollection::acceptedLevels},
    {"rejectedLevels", &BubbleLevelCollection::rejectedLevels},
};

// Stops at the first level that can't be read. The number restarts in each group and counts from
// 1.
bool AreLevelsSound(const Path& file, const BubbleLevelCollection& collection, std::string& problem)
{
    for (const auto& [name, group] : LEVEL_GROUPS) {
        int number = 0;
        for (const std::string& level : collection.*group)
            if (!DesignFiles::ReadLevelText(
                    level, Format("{0}: level {1} of {2}", file.string(), ++number, name), problem))
                return false;
    }
    return true;
}

} // namespace

std::shared_ptr<BubbleLevelCollection> LoadLevelCollection(const Path& file, std::string& problem)
{
    std::shared_ptr<BubbleLevelCollection> collection;
    const auto read = [&](const JsonObject& record) {
        const Json source(record);
        // Checked before the cast below, which is static and would not notice a record of another
        // type.
        if (source["type"] != Json(COLLECTION_TYPE))
            throw JsonError("it holds no level collection");
        collection = std::static_pointer_cast<BubbleLevelCollection>(
            DataAssetTypes::Read(source, file.filename().string(), &ReportAssetProblem));
    };
    // The order matters: the collection is filled only by a successful read, and the level check
    // dereferences it.
    return ReadJsonFile(file, problem, read) && AreLevelsSound(file, *collection, problem) ? collection
                                                                                           : nullptr;
}

bool SaveLevelCollection(const Path& file, const BubbleLevelCollection& collection, std::string& problem)
{
    return WriteTextFile(file, problem, [&] {
        JsonObject record{{"type", COLLECTION_TYPE}};
        for (const auto& [name, group] : LEVEL_GROUPS)
            record[name] = JsonArray((collection.*group).begin(), (collection.*group).end());
        // Accepting and rejecting moves the places, so they are found anew.
        BubbleLevelCollection places;
        // A scratch collection gathers the challenge levels from each accepted level and its
        // index. Only that list is taken from it; the unlock levels come from the collection
        // itself.
        for (std::size_t i = 0; i < collection.acceptedLevels.size(); ++i)
            places.SetLevelMetaData(static_cast<int>(i), collection.acceptedLevels[i]);
        record["challengeLevels"] = JsonArray(places.challengeLevels.begin(), places.challengeLevels.end());
        record["bubbleTypeUnlockLevels"] = collection.bubbleTypeUnlockLevelsJSON;
        return Json(std::move(record)).WriteIndented();
    });
}

bool ExportAcceptedLevels(const Path& file, const BubbleLevelCollection& collection, std::string& problem)
{
    return WriteTextFile(file, problem, [&] {
        if (collection.acceptedLevels.empty())
            throw JsonError("no level has been accepted");
        JsonArray levels;
        for (const std::string& text : collection.acceptedLevels) {
            std::string levelProblem;
            // The list grows by one per level, so its size plus 1 is the number of the current
            // level.
            auto board =
                DesignFiles::ReadLevelText(text, Format("level {0}", levels.size() + 1), levelProblem);
            if (!board)
                throw JsonError(levelProblem);
            // Dropped before the board is saved, so the analysis stays out of the text.
            board->cachedAnalysis.reset();
            levels.emplace_back(SaveData(*board));
        }
        // This type differs from the one LoadLevelCollection demands, so an exported file can't be
        // loaded there.
        return Json(JsonObject{{"type", "BubbleLevelMiniCollection"}, {"levels", std::move(levels)}})
            .WriteIndented();
    });
}

} // namespace vorpex::CollectionFiles

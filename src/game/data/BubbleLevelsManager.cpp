/*
 * Finds a level's text by way of the library and keeps the last collection used. A request first
 * tries the trial level, then the collection in memory, and loads another one only if the index
 * lies outside its range. Failures are logged and give an empty text.
 */
#include "game/data/BubbleLevelsManager.h"

#include "core/containers/KESLogger.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleLevelsManager);

int BubbleLevelsManager::GetNumLevels()
{
    // -1 means not counted yet. Without a library the answer is 0 but isn't kept, so a library set
    // later is still counted.
    if (cachedNumLevels >= 0 || !levelCollectionLibrary)
        return std::max(cachedNumLevels, 0);
    cachedNumLevels = 0;
    // Counts from the ranges without loading a collection; both ends belong, so 0 to 49 gives 50.
    for (const BubbleLevelCollectionLibraryItem& item : levelCollectionLibrary->levelCollections)
        cachedNumLevels += item.endLevelIndex - item.startLevelIndex + 1;
    return cachedNumLevels;
}

std::string BubbleLevelsManager::GetLevelDataForLevelIndex(int levelIndex)
{
    if (levelIndex == 0 && !trialLevel.empty())
        return trialLevel;
    const auto refuse = [levelIndex](const char* reason) {
        KESLogger::LogErrorFormat("There is no level {0}: {1}", levelIndex, reason);
        return std::string();
    };
    const auto holds = [levelIndex](const auto& item) {
        return item && item->startLevelIndex <= levelIndex && levelIndex <= item->endLevelIndex;
    };

    if (!holds(currentlyLoadedItemInfo)) {
        const BubbleLevelCollectionLibraryItem* item =
            levelCollectionLibrary ? levelCollectionLibrary->GetLibraryItemForLevelIndex(levelIndex)
                                   : nullptr;
        if (!item)
            return refuse("no collection covers it.");
        const auto collection =
            AssetLibrary::Shared().Load<BubbleLevelMiniCollection>(item->pathToLevelCollection);
        if (!collection)
            return refuse("its collection can't be loaded.");
        // Replaced only after a successful load, so a failed request leaves the former collection
        // usable.
        currentlyLoadedItemInfo = *item;
        currentlyLoadedItemData = collection->levels;
        AssetLibrary::Shared().Drop(*collection);
    }
    // The range check above rules out a negative difference. Level 23 of a collection that starts
    // at 20 has index 3.
    const std::size_t index = levelIndex - currentlyLoadedItemInfo->startLevelIndex;
    if (index >= currentlyLoadedItemData.size())
        return refuse("its collection is too short.");
    const std::string& text = currentlyLoadedItemData[index];
    // Parsed only as a check; the caller gets the text itself.
    return BubbleLevelCollection::TryDeserializeLevelData(text) ? text : refuse("its text is damaged.");
}

void BubbleLevelsManager::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, levelCollectionLibrary);
}

} // namespace vorpex

/*
 * Finds a level's text by its index and keeps the texts of one collection in memory, so that
 * neighbouring levels don't read the files again. A request outside the kept item's range replaces
 * both the item and its texts.
 */
#include "game/session/BubbleLevelsManager.h"

#include "core/containers/KESLogger.h"

namespace vorpex
{

const RegisterComponent<BubbleLevelsManager> registration("BubbleLevelsManager");

int BubbleLevelsManager::GetNumLevels() const
{
    return levelCollectionLibrary ? levelCollectionLibrary->GetNumLevels() : 0;
}

std::string BubbleLevelsManager::GetLevelDataForLevelIndex(int argLevelIndex)
{
    if (!currentlyLoadedItemInfo || !currentlyLoadedItemInfo->Holds(argLevelIndex)) {
        currentlyLoadedItemData.clear();
        currentlyLoadedItemInfo =
            levelCollectionLibrary ? levelCollectionLibrary->GetLibraryItemForLevelIndex(argLevelIndex) : nullptr;
        if (currentlyLoadedItemInfo)
            if (const auto collection = AssetLibrary::Shared().Load<BubbleLevelMiniCollection>(
                    currentlyLoadedItemInfo->pathToLevelCollection))
                currentlyLoadedItemData = collection->LoadLevels();
    }
    if (currentlyLoadedItemInfo) {
        // The item holds the index here, so the difference can't be negative: index 34 in an item
        // from 30 is position 4. The check below is still needed, as the collection may have
        // failed to load or have fewer files than its range.
        const auto position = static_cast<std::size_t>(argLevelIndex - currentlyLoadedItemInfo->startLevelIndex);
        if (position < currentlyLoadedItemData.size())
            return currentlyLoadedItemData[position];
    }
    KESLogger::LogErrorFormat("There is no level with index {0}.", argLevelIndex);
    return "";
}

void BubbleLevelsManager::Describe(FieldVisitor& fields)
{
    fields("levelCollectionLibrary", levelCollectionLibrary);
    // The pointer leads into the library, which the visitor may just have replaced. Null makes the
    // next request look up the item and load its texts again.
    currentlyLoadedItemInfo = nullptr;
}

} // namespace vorpex

// Serves the levels' texts by index.
#pragma once

#include "core/app/KESSingletonBehaviour.h"
#include "game/session/BubbleLevelCollections.h"

namespace vorpex
{

class BubbleLevelsManager : public KESSingletonManagerBehaviour<BubbleLevelsManager>
{
public:
    /// Null when none is set.
    const BubbleLevelCollectionLibrary* LevelCollectionLibrary() const { return levelCollectionLibrary.get(); }
    int GetNumLevels() const;
    /// The level's JSON text; empty, and a message, where there is none.
    std::string GetLevelDataForLevelIndex(int argLevelIndex);

    void DoFirstUpdate() override {}
    void DoUpdate(const KESTimeVals&) override {}
    void SaveMyData(KESIStorageWriter&) override {}
    void LoadMyData(KESIStorageReader&) override {}
    void Describe(FieldVisitor& fields) override;

private:
    std::shared_ptr<BubbleLevelCollectionLibrary> levelCollectionLibrary;
    // One collection's texts at a time.
    const BubbleLevelCollectionLibraryItem* currentlyLoadedItemInfo = nullptr;
    std::vector<std::string> currentlyLoadedItemData;
};

} // namespace vorpex

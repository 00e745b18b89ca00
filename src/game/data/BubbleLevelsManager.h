#pragma once

#include "core/managers/KESSingletonBehaviour.h"
#include "game/data/BubbleLevelCollections.h"

namespace vorpex
{

/// Serves the text of one level at a time. Holds at most one mini collection in memory: levels that follow
/// each other cost one load.
class BubbleLevelsManager : public KESSingletonManagerBehaviour<BubbleLevelsManager>
{
public:
    /// The text of a level that a designer tries out. Unless it is empty, it takes the first level's place.
    static inline std::string trialLevel;

    int GetNumLevels();
    /// Empty, and a message, for an index without a level and for a damaged text.
    std::string GetLevelDataForLevelIndex(int levelIndex);

    const std::shared_ptr<BubbleLevelCollectionLibrary>& LevelCollectionLibrary() const
    {
        return levelCollectionLibrary;
    }

    void DoFirstUpdate() override {}
    void DoUpdate(const KESTimeVals&) override {}
    void Describe(FieldVisitor& fields) override;

private:
    std::shared_ptr<BubbleLevelCollectionLibrary> levelCollectionLibrary;
    std::optional<BubbleLevelCollectionLibraryItem> currentlyLoadedItemInfo;
    std::vector<std::string> currentlyLoadedItemData;
    int cachedNumLevels = -1;
};

} // namespace vorpex

// Collections of levels as files, on the same terms as `DesignFiles`. They are records of the game, so unlike
// the other files they need its library.
#pragma once

#include "game/data/BubbleLevelCollections.h"
#include "platform/base/Files.h"

namespace vorpex::CollectionFiles
{

/// Null when the file or any level in it is damaged.
std::shared_ptr<BubbleLevelCollection> LoadLevelCollection(const Path& file, std::string& problem);
bool SaveLevelCollection(const Path& file, const BubbleLevelCollection& collection, std::string& problem);
/// Writes the accepted levels, without their analyses, as a mini collection that the game's library can list.
bool ExportAcceptedLevels(const Path& file, const BubbleLevelCollection& collection, std::string& problem);

} // namespace vorpex::CollectionFiles

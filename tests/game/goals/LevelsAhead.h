#pragma once

#include "engine/level/BoardPicture.h"
#include "support/AssetFolder.h"

namespace vorpex
{

/// A level library of a test's own, for what goals may ask of the player. In the place of the game's, for
/// sessions that start while it lives.
class LevelsAhead
{
public:
    explicit LevelsAhead(const std::vector<std::string>& pictures, const std::string& unlockLevels = "{}")
    {
        AssetLibrary::Shared().DropUnused(); // an earlier test may have loaded the real one
        JsonArray levels;
        for (const std::string& picture : pictures) {
            BubbleBoard board = BoardFrom(picture);
            board.shouldUseOriginalColors = true;
            levels.push_back(SaveDataToJson(board));
        }
        files.Write("data/levels/Ahead.json",
                    Json(JsonObject{{"type", "BubbleLevelMiniCollection"}, {"levels", levels}}).Write());
        const JsonObject all{{"pathToLevelCollection", "levels/Ahead"},
                             {"endLevelIndex", static_cast<int>(pictures.size()) - 1}};
        files.Write("data/levels/Library.json", Json(JsonObject{{"type", "BubbleLevelCollectionLibrary"},
                                                                {"levelCollections", JsonArray{all}},
                                                                {"challengeLevels", JsonArray{9}},
                                                                {"bubbleTypeUnlockLevels", unlockLevels}})
                                                    .Write());
    }

private:
    AssetFolder files{AssetFolder::Others::Visible};
};

} // namespace vorpex

#pragma once

#include "platform/base/AssetFiles.h"
#include "platform/scene/Asset.h"
#include "support/TemporaryFolder.h"

#include <string_view>

namespace vorpex
{

/// Assets written by a test, in place of the game's.
class AssetFolder
{
public:
    enum class Others { Hidden, Visible };
    explicit AssetFolder(Others others = Others::Hidden);
    ~AssetFolder();

    /// `Write("templates/Shop.json", "{ … }")`
    void Write(const Path& pathInAssets, std::string_view text);

private:
    TemporaryFolder folder;
    std::vector<Path> previous;
};

} // namespace vorpex

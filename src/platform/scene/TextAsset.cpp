#include "platform/scene/TextAsset.h"

#include "platform/base/AssetFiles.h"

#include <stdexcept>

namespace vorpex
{

namespace
{
const RegisterAssetLoader<TextAsset> loader("text", [](const std::string& path) -> std::shared_ptr<Asset> {
    for (const char* ending : {"", ".txt", ".json", ".csv", ".bytes"}) {
        const auto file = FindAssetFile(path + ending);
        if (!file)
            continue;
        FileResult result;
        auto bytes = ReadFile(*file, &result);
        if (!bytes)
            throw std::runtime_error(result.message);
        return std::make_shared<TextAsset>(std::move(*bytes));
    }
    throw std::runtime_error("there is no such file.");
});
} // namespace

} // namespace vorpex

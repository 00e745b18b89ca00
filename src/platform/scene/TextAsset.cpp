#include "platform/scene/TextAsset.h"

#include "platform/base/AssetFiles.h"

#include <stdexcept>

namespace vorpex
{

static std::shared_ptr<Asset> ReadTextAsset(const std::string& path)
{
    for (const char* extension : {".txt", ".json", ".bytes"}) {
        auto file = FindAssetFile("texts/" + path + extension);
        if (!file)
            file = FindAssetFile(path + extension);
        if (!file)
            continue;
        FileResult result;
        if (auto bytes = ReadFile(*file, &result))
            return std::make_shared<TextAsset>(std::move(*bytes));
        throw std::runtime_error(result.message);
    }
    throw std::runtime_error("there is no texts/" + path + ".txt, .json or .bytes");
}

static const RegisterAssetLoader<TextAsset> registration("text", &ReadTextAsset);

} // namespace vorpex

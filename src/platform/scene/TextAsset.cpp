/*
 * Registers a "text" loader that hands on the first matching file's bytes unchanged.
 */
#include "platform/scene/TextAsset.h"

#include "platform/base/AssetFiles.h"

#include <stdexcept>

namespace vorpex
{

static std::shared_ptr<Asset> ReadTextAsset(const std::string& path)
{
    // For "a", texts/a.txt wins over a.txt at the root, and both win over texts/a.json.
    for (const char* extension : {".txt", ".json", ".bytes"}) {
        auto file = FindAssetFile("texts/" + path + extension);
        if (!file)
            file = FindAssetFile(path + extension);
        if (!file)
            continue;
        return std::make_shared<TextAsset>(ReadFileOrThrow(*file));
    }
    throw std::runtime_error("there is no texts/" + path + ".txt, .json or .bytes");
}

static const RegisterAssetLoader<TextAsset> registration("text", &ReadTextAsset);

} // namespace vorpex

// A texture packed while the game runs, with the places of its pictures. It can be kept in two files.
#pragma once

#include "platform/base/Files.h"
#include "platform/base/Geometry.h"
#include "platform/base/OrderedMap.h"
#include "platform/base/Referable.h"
#include "platform/draw/Forward.h"

#include <memory>
#include <vector>

namespace vorpex
{
class KESAtlas;

struct KESAtlasSprite {
    Ref<KESAtlas> atlas;
    std::string spriteName;
    Rect spriteRect; // parts of the texture, from its lower left corner
};

class KESAtlas : public Referable
{
public:
    using Sprites = OrderedMap<std::string, KESAtlasSprite>;
    static constexpr int ATLAS_BIN_VERSION = 1;

    explicit KESAtlas(std::shared_ptr<Texture> argTexture = nullptr, Sprites argSprites = {});
    KESAtlas(const KESAtlas&) = delete;

    const std::shared_ptr<Texture>& atlasTexture() const { return _atlasTexture; }
    bool ContainsSprite(const std::string& argName) const { return atlasDictionary.contains(argName); }
    /// Null, and a message, for an unknown name.
    const KESAtlasSprite* operator[](const std::string& argName) const;

    /// The sprites are named like the textures; two of one name throw std::invalid_argument. False, with a
    /// message, when they can't be packed; the atlas then stays as it was.
    bool RegenerateAtlas(const std::vector<std::shared_ptr<Texture>>& argTextures, Color argBackground,
                         const Material* argMaterial = nullptr);
    virtual void Dispose();

    // The validation string names what the atlas was built from, so that outdated files aren't loaded.
    const std::string& GetValidationString() const { return validationString; }
    void SetValidationString(std::string argCode) { validationString = std::move(argCode); }
    bool Validate(std::string_view argCode) const { return validationString == argCode; }

    // The files are NAME.dat and NAME.png, whatever ending the name has.
    bool SaveToFile(const Path& argFileName) const;
    /// False for files that are missing, damaged or outdated; texture and sprites then stay. Outdated files
    /// leave their validation string.
    bool LoadFromFile(const Path& argFileName, std::string_view argValidationCode);
    static bool DeleteAtlasFilesForPath(const Path& argFileName);

private:
    std::shared_ptr<Texture> _atlasTexture;
    Sprites atlasDictionary;
    std::string validationString;
};

} // namespace vorpex

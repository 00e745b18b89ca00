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

    explicit KESAtlas(std::shared_ptr<Texture> texture = nullptr, Sprites sprites = {});
    KESAtlas(const KESAtlas&) = delete;

    const std::shared_ptr<Texture>& atlasTexture() const { return _atlasTexture; }
    bool ContainsSprite(const std::string& name) const { return atlasDictionary.contains(name); }
    /// Null, and a message, for an unknown name.
    const KESAtlasSprite* operator[](const std::string& name) const;

    /// The sprites are named like the textures; two of one name throw std::invalid_argument. False, with a
    /// message, when they can't be packed; the atlas then stays as it was.
    bool RegenerateAtlas(const std::vector<std::shared_ptr<Texture>>& textures, Color background,
                         const Material* material = nullptr);
    virtual void Dispose();

    // The validation string names what the atlas was built from, so that outdated files aren't loaded.
    const std::string& GetValidationString() const { return validationString; }
    void SetValidationString(std::string code) { validationString = std::move(code); }
    bool Validate(std::string_view code) const { return validationString == code; }

    // The files are NAME.dat and NAME.png, whatever ending the name has.
    bool SaveToFile(const Path& fileName) const;
    /// False for files that are missing, damaged or outdated; texture and sprites then stay. Outdated files
    /// leave their validation string.
    bool LoadFromFile(const Path& fileName, std::string_view validationCode);
    static bool DeleteAtlasFilesForPath(const Path& fileName);

private:
    std::shared_ptr<Texture> _atlasTexture;
    Sprites atlasDictionary;
    std::string validationString;
};

} // namespace vorpex

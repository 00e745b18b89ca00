/*
 * Packs textures into one atlas and keeps it on the disk as a PNG picture and a binary table of
 * names and rectangles. SaveToFile writes the table with the Append functions, and LoadFromFile
 * reads it back field by field in the same order. Regenerating and loading gather their results in
 * local variables and replace the texture and sprites at the end, so a failure before that leaves
 * both as they were.
 */
#include "core/atlas/KESAtlas.h"

#include "core/atlas/KESTexturePacker.h"
#include "core/containers/KESLogger.h"
#include "core/util/StreamExtensions.h"
#include "platform/draw/DeviceLimits.h"
#include "platform/draw/Texture.h"

#include <array>
#include <bit>
#include <limits>
#include <stdexcept>

namespace vorpex
{
namespace
{

// The table: version, validation string, count, and for each sprite its name and rectangle. Numbers take four
// bytes. A text follows its length in groups of seven bits, the lowest first.
static_assert(std::endian::native == std::endian::little);
constexpr unsigned GROUP_BITS = 7;
// Set in a length byte when another group follows.
constexpr unsigned MORE_GROUPS = 0x80;

template <class Number> void AppendNumber(std::string& bytes, Number number)
{
    // The cast compiles for four-byte types alone, which keeps the field size fixed.
    const auto raw = std::bit_cast<std::array<char, 4>>(number);
    bytes.append(raw.begin(), raw.end());
}

void AppendText(std::string& bytes, std::string_view text)
{
    std::size_t length = text.size();
    // A length of 300 gives the bytes 0xAC (the low seven bits, 44, plus the mark) and 0x02.
    for (; length >= MORE_GROUPS; length >>= GROUP_BITS)
        bytes += static_cast<char>(length | MORE_GROUPS);
    bytes += static_cast<char>(length);
    bytes += text;
}

std::optional<std::string> ReadText(BinaryReader& reader)
{
    std::size_t length = 0;
    // Starts with the mark set so that at least one byte is read. 0xAC and 0x02 give 44 + (2 << 7)
    // = 300.
    for (unsigned shift = 0, group = MORE_GROUPS; group & MORE_GROUPS; shift += GROUP_BITS) {
        // Allows five groups, at shifts 0 to 28, so damaged data can't keep the loop going.
        if (reader.Left() == 0 || shift > 28)
            return std::nullopt;
        group = StreamExtensions::ReadByteSafe(reader);
        length |= std::size_t{group & ~MORE_GROUPS} << shift;
    }
    // Checked before the string is made, so a damaged length can't ask for a huge allocation.
    if (length > reader.Left())
        return std::nullopt;
    std::string text(length, '\0');
    for (char& letter : text)
        letter = reader.ReadSafe('\0');
    return text;
}

std::optional<KESAtlas::Sprites> ReadSprites(BinaryReader& reader, KESAtlas& atlas)
{
    // The fallback of -1 makes a table that ends here fail the check below.
    const int count = StreamExtensions::ReadInt32Safe(reader, -1);
    if (count < 0)
        return std::nullopt;
    KESAtlas::Sprites sprites;
    // A count that is too high fails in ReadText as soon as the data runs out.
    for (int i = 0; i < count; ++i) {
        const std::optional<std::string> name = ReadText(reader);
        if (!name || sprites.contains(*name))
            return std::nullopt;
        Rect rect;
        // With NaN as the fallback, one check catches both missing and damaged numbers.
        for (float* number : {&rect.x, &rect.y, &rect.width, &rect.height}) {
            *number = StreamExtensions::ReadSingleSafe(reader, std::numeric_limits<float>::quiet_NaN());
            if (!std::isfinite(*number))
                return std::nullopt;
        }
        sprites[*name] = {atlas, *name, rect};
    }
    return sprites;
}

Path TablePath(Path file)
{
    return file.replace_extension(".dat");
}

Path PicturePath(Path file)
{
    return file.replace_extension(".png");
}

} // namespace

KESAtlas::KESAtlas(std::shared_ptr<Texture> texture, Sprites sprites)
    : _atlasTexture(std::move(texture)), atlasDictionary(std::move(sprites))
{
    // The sprites passed in may name another atlas or none, so they are pointed at this one.
    for (auto& [name, sprite] : atlasDictionary)
        sprite.atlas = *this;
}

// The pointer leads into atlasDictionary. Don't keep it across RegenerateAtlas, LoadFromFile or
// Dispose, which replace or clear the entries.
const KESAtlasSprite* KESAtlas::operator[](const std::string& name) const
{
    const KESAtlasSprite* sprite = atlasDictionary.Find(name);
    if (!sprite)
        KESLogger::LogErrorFormat("Unable to load sprite name from atlas: {0} Count: {1}", name,
                                  atlasDictionary.size());
    return sprite;
}

bool KESAtlas::RegenerateAtlas(const std::vector<std::shared_ptr<Texture>>& textures, Color background,
                               const Material* material)
{
    // Packed into a new texture, so the current one stays intact if packing fails.
    const std::shared_ptr<Texture> texture = Texture::Create(PixelImage());
    const KESTexturePackerResults places =
        KESTexturePacker::PackTextures(*texture, textures, {}, background, material);
    if (places.HasFailed())
        return false;
    Sprites sprites;
    for (std::size_t i = 0; i < textures.size(); ++i) {
        const std::string name = textures[i]->AssetName();
        // Thrown before a member has changed, so the atlas keeps its old contents here too.
        if (sprites.contains(name))
            throw std::invalid_argument("Two textures of an atlas are called \"" + name + "\".");
        // The places come in the order of the textures, so one index serves both.
        sprites[name] = {*this, name, places[i]};
    }
    _atlasTexture = texture;
    atlasDictionary = std::move(sprites);
    return true;
}

void KESAtlas::Dispose()
{
    // The validation string is kept. Without a texture, SaveToFile then returns false.
    atlasDictionary.clear();
    _atlasTexture = nullptr;
}

// Files.

bool KESAtlas::SaveToFile(const Path& fileName) const
{
    if (!_atlasTexture)
        return false;
    std::string table;
    // LoadFromFile refuses other versions, so a change to the layout of the table needs a new
    // number.
    AppendNumber(table, ATLAS_BIN_VERSION);
    AppendText(table, validationString);
    AppendNumber(table, static_cast<std::int32_t>(atlasDictionary.size()));
    for (const auto& [name, sprite] : atlasDictionary) {
        AppendText(table, name);
        const Rect& rect = sprite.spriteRect;
        for (const float number : {rect.x, rect.y, rect.width, rect.height})
            AppendNumber(table, number);
    }
    // In this order no failure leaves a table beside another atlas's picture.
    return DeleteAtlasFilesForPath(fileName) &&
           WriteFileAtomically(PicturePath(fileName), EncodePng(_atlasTexture->ReadPixels())) &&
           WriteFileAtomically(TablePath(fileName), table);
}

bool KESAtlas::LoadFromFile(const Path& fileName, std::string_view validationCode)
{
    const std::optional<std::string> table = ReadFile(TablePath(fileName));
    const std::optional<std::string> picture = ReadFile(PicturePath(fileName));
    if (!table || !picture)
        return false;
    BinaryReader reader(*table);
    if (StreamExtensions::ReadInt32Safe(reader) != ATLAS_BIN_VERSION)
        return false;
    const std::optional<std::string> code = ReadText(reader);
    if (!code)
        return false;
    if (*code != validationCode) {
        validationString = *code;
        return false;
    }
    std::optional<Sprites> sprites = ReadSprites(reader, *this);
    if (!sprites)
        return false;
    PixelImage image = DecodeImage(*picture, PicturePath(fileName).string(), LargestTextureSide());
    if (image.pixels.empty())
        return false;

    validationString = *code;
    atlasDictionary = std::move(*sprites);
    // An existing texture is refilled in place, so those who share it see the new picture.
    // RegenerateAtlas swaps the texture instead, and earlier holders keep the old one.
    if (_atlasTexture)
        _atlasTexture->SetPixels(std::move(image));
    else
        _atlasTexture = Texture::Create(std::move(image));
    return true;
}

bool KESAtlas::DeleteAtlasFilesForPath(const Path& fileName)
{
    // Two error codes, so that both files are tried and neither result hides the other. A file
    // that doesn't exist is no error.
    std::error_code tableError;
    std::error_code pictureError;
    std::filesystem::remove(TablePath(fileName), tableError);
    std::filesystem::remove(PicturePath(fileName), pictureError);
    return !tableError && !pictureError;
}

} // namespace vorpex

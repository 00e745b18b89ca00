// Finds sprites and textures in the rendered atlases and in loose picture files.
#include "platform/base/AssetFiles.h"
#include "platform/draw/Texture.h"
#include "platform/scene/AssetText.h"

namespace vorpex
{
namespace
{

/// Where the build has put a drawing, as told by pictures/pictures.json.
struct Placement {
    std::string texture;
    Rect pixels;
    Vector2 pivot;
    float pixelsPerUnit = 100;
    Sprite::Border border;
    bool isAlone = false; // fills its texture
    bool repeats = false;
};

// The index is read at the first call and kept for the rest of the run, so a later change of the
// file goes unseen. A path that it doesn't hold gives nothing, which the loaders take as a plain
// file path.
std::optional<Placement> FindPlacement(std::string_view path)
{
    static const Json index = ReadAssetJson("pictures/pictures.json");
    const Json& entry = index[path];
    if (entry.IsNull())
        return std::nullopt;
    // Falls back when the list is missing, too short or holds something else than a number at that
    // place. An entry without `pivot` thus gets 0.5, 0.5, the middle, and one without `border`
    // gets four zeros.
    const auto number = [&entry](std::string_view list, std::size_t i, float fallback = 0) {
        const JsonArray* array = entry[list].AsArray();
        return array && i < array->size() ? (*array)[i].FloatOr(fallback) : fallback;
    };
    return Placement{
        .texture = entry["texture"].TextOr(""),
        .pixels = {number("rect", 0), number("rect", 1), number("rect", 2), number("rect", 3)},
        .pivot = {number("pivot", 0, 0.5f), number("pivot", 1, 0.5f)},
        .pixelsPerUnit = entry["pixelsPerUnit"].FloatOr(100),
        .border = {number("border", 0), number("border", 1), number("border", 2), number("border", 3)},
        .isAlone = entry["alone"].BoolOr(false),
        .repeats = entry["repeats"].BoolOr(false),
    };
}

/// The file itself, or with one of the picture endings.
std::optional<Path> FindPictureFile(const std::string& path)
{
    // The empty ending comes first, so a path that already names its ending is taken as it stands.
    // With both a .png and a .jpg, the .png wins.
    for (const char* ending : {"", ".png", ".jpg", ".jpeg"})
        if (auto file = FindAssetFile(path + ending))
            return file;
    return std::nullopt;
}

// Throws when the file is missing or can't be read, but returns null when its content can't be
// decoded; DecodeImage has logged that by then.
std::shared_ptr<Texture> ReadPicture(const std::string& path, Texture::Wrap wrap)
{
    const std::optional<Path> file = FindPictureFile(path);
    if (!file)
        throw std::runtime_error("there is no such drawing in art/ and no such file.");
    if (file->extension() == PackedPicture::EXTENSION)
        return Texture::Create(PackedPicture(*file), wrap);
    FileResult result;
    const auto bytes = ReadFile(*file, &result);
    if (!bytes)
        throw std::runtime_error(result.message);
    PixelImage image = DecodeImage(*bytes, file->string());
    return image.pixels.empty() ? nullptr : Texture::Create(std::move(image), wrap);
}

std::shared_ptr<Asset> LoadTexture(const std::string& path)
{
    const auto placement = FindPlacement(path);
    const auto wrap = placement && placement->repeats ? Texture::Wrap::Repeat : Texture::Wrap::Clamp;
    auto texture = ReadPicture(placement ? placement->texture : path, wrap);
    if (!texture || !placement || placement->isAlone)
        return texture;
    // Who asks for a texture wants to repeat or distort it.
    const Rect& part = placement->pixels;
    // The atlas was read without the library and isn't kept here; the new texture gets a copy of
    // its part. Cut throws if the placement reaches beyond the atlas.
    return Texture::Create(texture->ReadPixels().Cut(static_cast<int>(part.x), static_cast<int>(part.y),
                                                     static_cast<int>(part.width),
                                                     static_cast<int>(part.height)),
                           wrap);
}

std::shared_ptr<Asset> LoadSprite(const std::string& path)
{
    const auto placement = FindPlacement(path);
    // Through the library, so that all sprites of an atlas share it.
    const std::string texturePath = placement && !placement->isAlone ? placement->texture : path;
    std::string problem;
    // A drawing alone in its texture is asked for by its own path, so that LoadTexture finds the
    // placement again and honours `repeats`.
    auto texture = AssetLibrary::Shared().TryLoad(typeid(Texture), texturePath, problem);
    if (!texture)
        throw std::runtime_error(problem);
    auto sprite = Sprite::FromTexture(std::static_pointer_cast<Texture>(texture));
    if (placement) {
        sprite->pixels = placement->pixels;
        sprite->pivot = placement->pivot;
        sprite->pixelsPerUnit = placement->pixelsPerUnit;
        sprite->border = placement->border;
    }
    return sprite;
}

const RegisterAssetLoader<Texture> textureRegistration("texture", &LoadTexture);
const RegisterAssetLoader<Sprite> spriteRegistration("sprite", &LoadSprite);

} // namespace

bool Texture::HasPicture(const std::string& path)
{
    // An entry in the index is enough; neither its texture nor a file's content is looked at, so
    // loading can still fail.
    return FindPlacement(path) || FindPictureFile(path);
}

} // namespace vorpex

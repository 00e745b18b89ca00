#include "platform/draw/Texture.h"

#include "platform/base/Format.h"
#include "platform/base/Log.h"

#include <SDL.h>
#include <SDL_image.h>

#include <cstring>
#include <optional>

namespace vorpex
{

namespace
{
struct PictureHeader {
    const char* format; // as SDL_image names it
    int width;
    int height;
};

int BigEndian(std::string_view bytes, std::size_t at, int count)
{
    int value = 0;
    for (int i = 0; i < count; ++i)
        value = (value << 8) | static_cast<unsigned char>(bytes[at + i]);
    return value;
}

std::optional<PictureHeader> ReadPngHeader(std::string_view bytes)
{
    if (!bytes.starts_with("\x89PNG\r\n\x1a\n") || bytes.size() < 24)
        return {};
    return PictureHeader{"PNG", BigEndian(bytes, 16, 4), BigEndian(bytes, 20, 4)};
}

/// Walks the segments up to the one that tells the size.
std::optional<PictureHeader> ReadJpegHeader(std::string_view bytes)
{
    if (!bytes.starts_with("\xff\xd8"))
        return {};
    std::size_t at = 2;
    while (at + 9 <= bytes.size() && bytes[at] == '\xff') {
        const int marker = static_cast<unsigned char>(bytes[at + 1]);
        const bool isFrameHeader =
            marker >= 0xc0 && marker <= 0xcf && marker != 0xc4 && marker != 0xc8 && marker != 0xcc;
        if (isFrameHeader)
            return PictureHeader{"JPG", BigEndian(bytes, at + 7, 2), BigEndian(bytes, at + 5, 2)};
        at += marker == 0xff ? 1 : 2 + static_cast<std::size_t>(BigEndian(bytes, at + 2, 2));
    }
    return {};
}

PixelImage Fail(std::string_view name, const std::string& reason)
{
    LogError("Picture " + std::string(name) + ": " + reason);
    return {};
}

struct SurfaceDeleter {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, SurfaceDeleter>;
} // namespace

PixelImage DecodeImage(std::string_view bytes, std::string_view nameForMessages, int maximumSide)
{
    auto header = ReadPngHeader(bytes);
    if (!header)
        header = ReadJpegHeader(bytes);
    if (!header)
        return Fail(nameForMessages, "neither PNG nor JPEG, or cut off.");
    // The size is checked before anything is decoded: a small file can unpack into gigabytes.
    if (header->width <= 0 || header->height <= 0 || header->width > maximumSide ||
        header->height > maximumSide)
        return Fail(nameForMessages, std::to_string(header->width) + " x " + std::to_string(header->height) +
                                         " pixels; at most " + std::to_string(maximumSide) +
                                         " a side are allowed.");

    SDL_RWops* stream = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    Surface surface(IMG_LoadTyped_RW(stream, 1, header->format));
    if (!surface)
        return Fail(nameForMessages, std::string("damaged: ") + SDL_GetError());
    if (surface->format->format != SDL_PIXELFORMAT_RGBA32) // atlases have it already
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!surface)
        return Fail(nameForMessages, SDL_GetError());

    PixelImage image{surface->w, surface->h, {}};
    image.pixels.resize(static_cast<std::size_t>(surface->w) * surface->h);
    for (int y = 0; y < surface->h; ++y)
        std::memcpy(&image.pixels[static_cast<std::size_t>(y) * surface->w],
                    static_cast<const char*>(surface->pixels) +
                        static_cast<std::ptrdiff_t>(y) * surface->pitch,
                    static_cast<std::size_t>(surface->w) * sizeof(Color32));
    return image;
}

namespace
{
/// Everything that SDL writes goes to the end of a string.
SDL_RWops* StreamInto(std::string& bytes)
{
    SDL_RWops* stream = SDL_AllocRW();
    stream->type = SDL_RWOPS_UNKNOWN;
    stream->hidden.unknown.data1 = &bytes;
    stream->hidden.unknown.data2 = nullptr;
    stream->size = [](SDL_RWops* self) {
        return static_cast<Sint64>(static_cast<std::string*>(self->hidden.unknown.data1)->size());
    };
    stream->seek = [](SDL_RWops*, Sint64, int) { return Sint64{-1}; };
    stream->read = [](SDL_RWops*, void*, std::size_t, std::size_t) { return std::size_t{0}; };
    stream->write = [](SDL_RWops* self, const void* data, std::size_t size, std::size_t count) {
        static_cast<std::string*>(self->hidden.unknown.data1)
            ->append(static_cast<const char*>(data), size * count);
        return count;
    };
    stream->close = [](SDL_RWops* self) {
        SDL_FreeRW(self);
        return 0;
    };
    return stream;
}

/// `save` answers 0 when it has written the surface.
template <class Save> std::string Encode(const PixelImage& image, const char* format, Save save)
{
    if (image.pixels.empty())
        return {};
    // SDL only reads the pixels, though it takes them without const.
    void* pixels = const_cast<Color32*>(image.pixels.data());
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(pixels, image.width, image.height, 32,
                                                             image.width * 4, SDL_PIXELFORMAT_RGBA32));
    if (!surface)
        return {};
    std::string bytes;
    if (save(surface.get(), StreamInto(bytes)) != 0) {
        LogError(Format("A picture can't be written as {0}: {1}", format, SDL_GetError()));
        return {};
    }
    return bytes;
}
} // namespace

std::string EncodePng(const PixelImage& image)
{
    return Encode(image, "PNG",
                  [](SDL_Surface* surface, SDL_RWops* stream) { return IMG_SavePNG_RW(surface, stream, 1); });
}

std::string EncodeJpeg(const PixelImage& image, int quality)
{
    return Encode(image, "JPEG", [quality](SDL_Surface* surface, SDL_RWops* stream) {
        return IMG_SaveJPG_RW(surface, stream, 1, quality);
    });
}

} // namespace vorpex

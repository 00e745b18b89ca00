/*
 * Turns PNG and JPEG bytes into tightly packed RGBA pixels and such pixels back into files.
 * Decoding first reads format and size from the bytes' own header, then checks the size, and only
 * then lets SDL_image unpack them. JPEG files are written by SDL_image into a stream that appends
 * to a string, while PNG files are put together here with zlib. A failed decoding or JPEG encoding
 * logs the reason and gives an empty result; cutting out a part throws instead.
 */
#include "platform/draw/Texture.h"

#include "platform/base/Format.h"
#include "platform/base/Log.h"

#include <SDL.h>
#include <SDL_image.h>
#include <zlib.h>

#include <algorithm>
#include <cstring>
#include <optional>
#include <stdexcept>

namespace vorpex
{
namespace
{

struct PictureHeader {
    const char* format; // as SDL_image names it
    int width;
    int height;
};

// The caller makes sure that the bytes are there. Four bytes from 0x80000000 up come out negative:
// the size check in DecodeImage refuses them, and the walk through the PNG chunks casts them back
// to unsigned.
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
    // The decoder reads on behind the end of a cut file, and after a text for ever. So all up to the first
    // pixels must be there.
    for (std::size_t at = 8, length = 0; bytes.substr(at + 4, 4) != "IDAT"; at += 12 + length) {
        length = static_cast<std::uint32_t>(BigEndian(bytes, at, 4));
        // A chunk takes 12 bytes besides its content, and the next one's length and type take 8,
        // hence the 20. So the next round can read both without leaving the bytes. Subtracting
        // instead of adding keeps a huge length from overflowing.
        if (length > bytes.size() - at || bytes.size() - at - length < 20)
            return {};
    }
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
        // C0 to CF are frame headers, except C4 (Huffman tables), C8 (reserved) and CC (arithmetic
        // coding).
        const bool isFrameHeader =
            marker >= 0xc0 && marker <= 0xcf && marker != 0xc4 && marker != 0xc8 && marker != 0xcc;
        if (isFrameHeader)
            return PictureHeader{"JPG", BigEndian(bytes, at + 7, 2), BigEndian(bytes, at + 5, 2)};
        // FF after FF is padding, so the walk moves by one byte. Otherwise the stored length
        // counts its own two bytes but not the marker's: a segment with length 16 takes 18.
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

PixelImage PixelImage::Cut(int x, int y, int partWidth, int partHeight) const
{
    // Comparing with what is left, rather than adding, can't overflow. An empty part is allowed,
    // even at the far edge.
    if (x < 0 || y < 0 || partWidth < 0 || partHeight < 0 || partWidth > width - x || partHeight > height - y)
        throw std::out_of_range("A part reaches beyond its image.");
    PixelImage part{partWidth, partHeight, {}};
    part.pixels.reserve(static_cast<std::size_t>(partWidth) * partHeight);
    for (int row = y; row < y + partHeight; ++row) {
        // In an image 4 wide, row 2 from x = 1 starts at pixel 2 * 4 + 1 = 9.
        const auto start = pixels.begin() + static_cast<std::ptrdiff_t>(row) * width + x;
        part.pixels.insert(part.pixels.end(), start, start + partWidth);
    }
    return part;
}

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

    // The stream points into `bytes` without a copy. The 1 below makes SDL_image close it, also on
    // failure.
    SDL_RWops* stream = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    Surface surface(IMG_LoadTyped_RW(stream, 1, header->format));
    if (!surface)
        return Fail(nameForMessages, std::string("damaged: ") + SDL_GetError());
    // The old surface is freed by reset after the conversion has read it.
    if (surface->format->format != SDL_PIXELFORMAT_RGBA32) // atlases have it already
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!surface)
        return Fail(nameForMessages, SDL_GetError());

    PixelImage image{surface->w, surface->h, {}};
    image.pixels.resize(static_cast<std::size_t>(surface->w) * surface->h);
    // Row by row, since a surface's pitch can be wider than its pixels; the image has no such
    // gaps.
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
    // The string must outlive the stream, which keeps a bare pointer to it.
    stream->hidden.unknown.data1 = &bytes;
    stream->hidden.unknown.data2 = nullptr;
    stream->size = [](SDL_RWops* self) {
        return static_cast<Sint64>(static_cast<std::string*>(self->hidden.unknown.data1)->size());
    };
    // Neither seeking nor reading is offered: a writer has to deliver its bytes in order.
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

} // namespace

std::string EncodeJpeg(const PixelImage& image, int quality)
{
    if (image.pixels.empty())
        return {};
    // SDL only reads the pixels, though it takes them without const.
    void* pixels = const_cast<Color32*>(image.pixels.data());
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(pixels, image.width, image.height, 32,
                                                             image.width * 4, SDL_PIXELFORMAT_RGBA32));
    std::string bytes;
    // Without a surface StreamInto isn't called, so no stream is left behind. The 1 hands the
    // stream over to be closed.
    if (!surface || IMG_SaveJPG_RW(surface.get(), StreamInto(bytes), 1, quality) != 0) {
        LogError(Format("A picture can't be written as JPEG: {0}", SDL_GetError()));
        return {};
    }
    return bytes;
}

namespace
{

void AppendNumber(std::string& bytes, std::uint32_t number)
{
    for (const int shift : {24, 16, 8, 0})
        bytes += static_cast<char>(number >> shift);
}

// The length in front counts the content alone, while the checksum covers type and content.
void AppendChunk(std::string& png, std::string_view type, std::string_view content)
{
    AppendNumber(png, static_cast<std::uint32_t>(content.size()));
    const std::size_t start = png.size();
    png.append(type).append(content);
    // Taken after appending, since that may move the text in memory.
    const auto* checked = reinterpret_cast<const Bytef*>(png.data() + start);
    AppendNumber(png, static_cast<std::uint32_t>(crc32(0, checked, static_cast<uInt>(png.size() - start))));
}

} // namespace

std::string EncodePng(const PixelImage& image)
{
    if (image.pixels.empty())
        return {};
    // Each row holds its differences to the one above, which makes plain areas zero. With that, the fastest
    // compression is good enough: tests write hundreds of pictures.
    constexpr char DIFFERENCE_TO_ROW_ABOVE = 2;
    const std::size_t rowSize = static_cast<std::size_t>(image.width) * sizeof(Color32);
    const auto* pixels = reinterpret_cast<const unsigned char*>(image.pixels.data());
    std::string rows;
    // Each row has one byte more, which names its filter: 3 x 2 pixels give 2 * (12 + 1) = 26
    // bytes.
    rows.resize((rowSize + 1) * static_cast<std::size_t>(image.height));
    char* out = rows.data();
    for (int y = 0; y < image.height; ++y) {
        *out++ = DIFFERENCE_TO_ROW_ABOVE;
        const unsigned char* row = pixels + rowSize * static_cast<std::size_t>(y);
        // Above the first row the format assumes zeros, so its differences are its own bytes.
        // Elsewhere they wrap: 5 below 250 gives 11, and a reader gets 250 + 11 = 261, which is 5
        // modulo 256.
        if (y == 0)
            std::memcpy(out, row, rowSize);
        else
            std::transform(
                row, row + rowSize, row - rowSize, out,
                [](unsigned char here, unsigned char above) { return static_cast<char>(here - above); });
        out += rowSize;
    }

    // `packedSize` goes in as the room there is and comes out as the length used, to which the
    // text is then cut.
    uLongf packedSize = compressBound(static_cast<uLong>(rows.size()));
    std::string packed(packedSize, '\0');
    compress2(reinterpret_cast<Bytef*>(packed.data()), &packedSize,
              reinterpret_cast<const Bytef*>(rows.data()), static_cast<uLong>(rows.size()), Z_BEST_SPEED);
    packed.resize(packedSize);

    std::string header;
    AppendNumber(header, static_cast<std::uint32_t>(image.width));
    AppendNumber(header, static_cast<std::uint32_t>(image.height));
    header.append({8, 6, 0, 0, 0}); // eight bits a channel, colour with alpha, the usual rest
    std::string png = "\x89PNG\r\n\x1a\n";
    AppendChunk(png, "IHDR", header);
    AppendChunk(png, "IDAT", packed);
    AppendChunk(png, "IEND", {});
    return png;
}

} // namespace vorpex

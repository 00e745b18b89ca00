#pragma once

#include "platform/base/Files.h"
#include "platform/base/Geometry.h"

#include <algorithm>
#include <memory>
#include <span>

namespace vorpex
{

/// Textures as the build stores them (scripts/render-pictures). Unpacks ten times as fast as a PNG and
/// includes its mipmaps, so that the game's first frame doesn't wait for them to be computed. The pixels stay
/// in the file until a Reader asks for them.
class PackedPicture
{
public:
    static constexpr char EXTENSION[] = ".pixels";
    /// Reads only the size. Throws std::runtime_error for a file that is cut off or too large.
    explicit PackedPicture(Path argFile);

    int Width() const { return width; }
    int Height() const { return height; }
    /// Copy 0 is the full picture; each further one is half as wide and high.
    int CopyCount() const;
    int WidthOf(int copy) const { return std::max(width >> copy, 1); }
    int HeightOf(int copy) const { return std::max(height >> copy, 1); }

    /// Streams the pixels from the 1x1 mipmap up to the full picture, each from its top row. Colours are
    /// premultiplied by alpha. One may stop before the full picture: the smaller copies have their own
    /// checksum.
    class Reader
    {
    public:
        explicit Reader(const PackedPicture& picture);
        /// Throws std::runtime_error when the file is damaged.
        void Fill(std::span<Color32> pixels);

    private:
        struct Stream;
        std::shared_ptr<Stream> stream;
    };

private:
    Path file;
    int width = 0;
    int height = 0;
};

} // namespace vorpex

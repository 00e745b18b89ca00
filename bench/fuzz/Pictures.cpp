// Downloaded pictures.
#include "Entrance.h"

#include "platform/draw/Texture.h"
#include "support/Folders.h"

#include <stdexcept>

namespace vorpex
{
namespace
{

std::vector<std::string> MakeSeeds()
{
    // A cut of 24 by 16 pixels, written in both formats so that mutation can start from either.
    const PixelImage part =
        DecodeImage(ReadFileOrThrow(SourceFolder() / "docs/map.jpg"), "map.jpg").Cut(100, 100, 24, 16);
    return {EncodePng(part), EncodeJpeg(part, 80)};
}

void Take(const std::string& bytes)
{
    const PixelImage image = DecodeImage(bytes, "fuzzed");
    // The cast comes before the multiplication, so the product is computed as size_t and not in a
    // narrower type.
    if (image.pixels.size() != static_cast<std::size_t>(image.width) * image.height)
        throw std::logic_error("A picture doesn't have its size.");
}

} // namespace

const Entrance pictures{&MakeSeeds, &Take};

} // namespace vorpex

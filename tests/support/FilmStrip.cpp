/*
 * Cuts parts out of pictures and joins the collected ones into one image, filled row by row from
 * the top left. The first picture sets the cell size, so there must be at least one.
 */
#include "support/FilmStrip.h"

#include <algorithm>

namespace vorpex
{

void FilmStrip::Add(const PixelImage& picture, const Rect& part)
{
    PixelImage cut;
    cut.width = static_cast<int>(part.width);
    cut.height = static_cast<int>(part.height);
    for (int y = 0; y < cut.height; ++y)
        for (int x = 0; x < cut.width; ++x)
            cut.pixels.push_back(picture.At(static_cast<int>(part.x) + x, static_cast<int>(part.y) + y));
    Add(std::move(cut));
}

PixelImage FilmStrip::Join() const
{
    constexpr int GAP = 4;
    PixelImage strip;
    const int count = static_cast<int>(pictures.size());
    const int width = pictures.front().width + GAP;
    const int height = pictures.front().height + GAP;
    strip.width = width * std::min(columns, count);
    // Rounds up: 5 pictures in 2 columns need 3 rows.
    strip.height = height * ((count + columns - 1) / columns);
    strip.pixels.resize(static_cast<std::size_t>(strip.width) * strip.height);
    for (int i = 0; i < count; ++i)
        for (int y = 0; y < pictures[i].height; ++y) {
            const auto row = pictures[i].pixels.begin() + static_cast<std::ptrdiff_t>(y) * pictures[i].width;
            // The picture's row times the cell height, plus the line within it. With 4 columns,
            // picture 5 is in row 1, column 1.
            const std::ptrdiff_t top = static_cast<std::ptrdiff_t>(i / columns) * height + y;
            std::copy_n(row, pictures[i].width,
                        strip.pixels.begin() + top * strip.width + i % columns * width);
        }
    return strip;
}

} // namespace vorpex

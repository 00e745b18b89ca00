#pragma once

#include "platform/draw/Texture.h"

#include <vector>

namespace vorpex
{

/// Pictures side by side, in rows, for people to judge how something moves.
class FilmStrip
{
public:
    explicit FilmStrip(int argColumns) : columns(argColumns) {}

    /// All pictures have the size of the first.
    void Add(PixelImage picture) { pictures.push_back(std::move(picture)); }
    /// A part of the picture; y counts from its top.
    void Add(const PixelImage& picture, const Rect& part);

    PixelImage Join() const;

private:
    int columns;
    std::vector<PixelImage> pictures;
};

} // namespace vorpex

// Writes pictures in the OpenEXR format.
#pragma once

#include <string>

namespace vorpex
{

struct PixelImage;

/// An OpenEXR file with half-precision channels, not compressed. Empty for an empty picture.
std::string EncodeExr(const PixelImage& image);

} // namespace vorpex

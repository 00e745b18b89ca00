// Pictures that are kept as plain bytes.
#pragma once

#include "platform/draw/Texture.h"

#include <memory>
#include <string>

namespace vorpex
{

/// Decodes the text asset at this path; null when it is missing or its bytes are no picture.
std::shared_ptr<Texture> DecodeTexture(const std::string& textAssetPath);

} // namespace vorpex

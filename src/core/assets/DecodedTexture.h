// Pictures that are kept as plain bytes.
#pragma once

#include "platform/draw/Texture.h"

#include <memory>
#include <string>

namespace vorpex
{

/// From the text asset of this path; null when there is none or its bytes are no picture.
std::shared_ptr<Texture> DecodeTexture(const std::string& textAssetPath);

} // namespace vorpex

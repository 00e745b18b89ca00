// Any file as it is.
#pragma once

#include "platform/scene/Asset.h"

namespace vorpex
{

/// `Load<TextAsset>("texts/credits")` also finds credits.txt, .json, .csv and .bytes.
class TextAsset : public Asset
{
public:
    explicit TextAsset(std::string bytes) : bytes(std::move(bytes)) {}
    const std::string bytes;
};

} // namespace vorpex

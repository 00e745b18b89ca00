#pragma once

#include "platform/scene/Asset.h"

#include <string>

namespace vorpex
{

/// The raw contents of `assets/texts/PATH.txt`, `.json` or `.bytes`. The path may also start at assets/
/// itself.
class TextAsset : public Asset
{
public:
    explicit TextAsset(std::string argBytes) : bytes(std::move(argBytes)) {}
    const std::string& Bytes() const { return bytes; }

private:
    std::string bytes;
};

} // namespace vorpex

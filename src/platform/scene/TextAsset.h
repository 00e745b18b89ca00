#pragma once

#include "platform/scene/Asset.h"

#include <string>

namespace vorpex
{

/// `assets/texts/PATH.txt`, `.json` or `.bytes`: a file as it stands, for whoever knows what is in it. The
/// path may also start at assets/ itself.
class TextAsset : public Asset
{
public:
    explicit TextAsset(std::string bytes) : bytes(std::move(bytes)) {}
    const std::string& Bytes() const { return bytes; }

private:
    std::string bytes;
};

} // namespace vorpex

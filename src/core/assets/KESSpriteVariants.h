#pragma once

#include "platform/draw/Texture.h"
#include "platform/scene/DataAsset.h"

namespace vorpex
{

/// One picture at several resolutions.
class KESSpriteVariants : public DataAsset
{
public:
    std::vector<std::shared_ptr<Sprite>> spriteVariants; // widest texture first, none missing
    float upsamplingBias = 0.75f;

    /// The widest variant that isn't much wider than needed, else the smallest.
    const std::shared_ptr<Sprite>& GetBestVariantForTargetWidth(float targetWidth) const;
    void Describe(FieldVisitor& fields) override;
    std::vector<std::string> FindMistakes() const override;
};

} // namespace vorpex

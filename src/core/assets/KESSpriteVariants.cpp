/*
 * Chooses which resolution of a picture to draw at a given width. The search relies on the
 * widest-first order that FindMistakes checks.
 */
#include "core/assets/KESSpriteVariants.h"

#include "core/containers/KESLogger.h"

#include <algorithm>

namespace vorpex
{

VORPEX_DATA_ASSET(KESSpriteVariants);

static float WidthOf(const std::shared_ptr<Sprite>& sprite)
{
    return sprite ? sprite->pixels.width : 0;
}

const std::shared_ptr<Sprite>& KESSpriteVariants::GetBestVariantForTargetWidth(float targetWidth) const
{
    // With widths 1024, 512, 256 and a bias of 0.75, a target of 500 skips 768 and takes 512, as
    // 384 is below 500.
    const auto found = std::ranges::find_if(
        spriteVariants, [&](const auto& sprite) { return WidthOf(sprite) * upsamplingBias < targetWidth; });
    // The list must not be empty here.
    return found == spriteVariants.end() ? spriteVariants.back() : *found;
}

void KESSpriteVariants::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, spriteVariants, upsamplingBias);
}

std::vector<std::string> KESSpriteVariants::FindMistakes() const
{
    for (std::size_t i = 1; i < spriteVariants.size(); ++i)
        if (spriteVariants[i - 1] && WidthOf(spriteVariants[i]) > WidthOf(spriteVariants[i - 1]))
            return {"Texture variants must be ordered descending by width"};
    return {};
}

} // namespace vorpex

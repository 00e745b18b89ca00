/*
 * Checks which of several sprites of different widths is chosen for a wanted width.
 */
#include "core/assets/KESSpriteVariants.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(SpriteVariants, AreLittleWiderThanNeeded)
{
    KESSpriteVariants variants;
    for (const float width : {400.0f, 200.0f, 100.0f}) {
        variants.spriteVariants.push_back(std::make_shared<Sprite>());
        variants.spriteVariants.back()->pixels.width = width;
    }
    // A sprite may be stretched to one and a half times its width: 150 still takes the 100 wide
    // one, 151 needs 200.
    for (const auto& [target, width] : {std::pair(400, 400), {150, 100}, {151, 200}, {10, 100}})
        EXPECT_EQ(variants.GetBestVariantForTargetWidth(target)->pixels.width, width) << target;
}

} // namespace
} // namespace vorpex

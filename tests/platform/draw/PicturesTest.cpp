/*
 * Checks the pictures as the asset library hands them out. One test walks through the folder of
 * drawings and asks for each by its relative path, one looks at the size and pixels of a bubble,
 * and one asks for a name that can't be loaded. A sprite is a part of a texture, so its rectangle
 * and borders are held against the texture's size.
 */
#include "platform/base/AssetFiles.h"
#include "platform/base/Log.h"
#include "platform/draw/Texture.h"

#include "support/Folders.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(Pictures, EveryDrawingIsASprite)
{
    const Path art = SourceFolder() / "assets/art";
    int count = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(art)) {
        if (file.path().extension() != ".svg")
            continue;
        // The name is the path below the folder without its ending: bubbles/bubble_red.svg is
        // asked for as bubbles/bubble_red.
        const std::string path = file.path().lexically_relative(art).replace_extension().string();
        SCOPED_TRACE(path);
        const auto sprite = AssetLibrary::Shared().Load<Sprite>(path);
        ASSERT_TRUE(sprite);
        const Rect whole{0, 0, static_cast<float>(sprite->texture->Width()),
                         static_cast<float>(sprite->texture->Height())};
        EXPECT_LE(sprite->pixels.Max().x, whole.width);
        EXPECT_LE(sprite->pixels.Max().y, whole.height);
        // Borders that add up to more than the picture would overlap.
        EXPECT_LE(sprite->border.left + sprite->border.right, sprite->pixels.width);
        EXPECT_LE(sprite->border.top + sprite->border.bottom, sprite->pixels.height);
        ++count;
    }
    // Keeps the test from passing when the loop finds few drawings or none.
    EXPECT_GT(count, 190);
}

TEST(Pictures, ABubbleIsOneWorldUnitWideAndRound)
{
    const auto sprite = AssetLibrary::Shared().Load<Sprite>("bubbles/bubble_red");
    ASSERT_TRUE(sprite);
    EXPECT_FLOAT_EQ(sprite->SizeInUnits().x, 1);

    // Asked for as a texture, an atlas's member comes alone.
    const auto texture = AssetLibrary::Shared().Load<Texture>("bubbles/bubble_red");
    ASSERT_TRUE(texture);
    const PixelImage pixels = texture->ReadPixels();
    ASSERT_EQ(pixels.width, static_cast<int>(sprite->pixels.width));
    // A clear corner around an opaque middle stands for the round shape.
    EXPECT_EQ(pixels.At(0, 0).a, 0);
    const Color32 middle = pixels.At(pixels.width / 2, pixels.height / 2);
    EXPECT_EQ(middle.a, 255);
    EXPECT_GT(middle.r, middle.g + 100);
}

TEST(Pictures, AMissingOneIsReportedByName)
{
    LogCapture log;
    EXPECT_FALSE(AssetLibrary::Shared().Load<Sprite>("bubbles/bubble_beige"));
    EXPECT_TRUE(log.Contains("bubbles/bubble_beige")) << log.Text();
}

} // namespace
} // namespace vorpex

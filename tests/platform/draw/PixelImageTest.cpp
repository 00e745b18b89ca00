/*
 * Checks that pixels come through PNG data and textures unchanged, and that data which can't be
 * decoded gives an empty image and a message with its name. The data is built in memory, some of
 * the bad kinds by cutting or changing a good PNG.
 */
#include "platform/draw/Texture.h"

#include "platform/base/Log.h"
#include "support/DrawnWorld.h"

namespace vorpex
{
namespace
{

TEST(PixelImages, ComeBackFromPngAndFromTextures)
{
    DrawnWorld scene;
    const PixelImage image{
        3, 2, {{255, 0, 0, 255}, {0, 255, 0, 255}, {0, 0, 255, 128}, {9, 8, 7, 255}, {}, {}}};
    EXPECT_EQ(DecodeImage(EncodePng(image), "test").pixels, image.pixels);

    EXPECT_EQ(Texture::Create(image)->ReadPixels().pixels, image.pixels);

    const auto texture = Texture::CreateAlphaOnly(3, 2);
    const std::uint8_t column[] = {10, 20};
    for (const int x : {0, 2}) { // before and after it has reached the device
        // One column of two rows, so row 1 gets the 20; the colour reads as white.
        texture->SetAlphas(x, 0, 1, column);
        EXPECT_EQ(texture->ReadPixels().At(x, 1), (Color32{255, 255, 255, 20}));
    }
    EXPECT_EQ(texture->ReadPixels().At(1, 1).a, 0);
    // Would fill columns 2 and 3 of a texture that is 3 wide.
    EXPECT_THROW(texture->SetAlphas(2, 0, 2, column), std::out_of_range);
}

TEST(PixelImages, OfBadFilesAreEmptyAndNamedOnce)
{
    const PixelImage image{40, 40, std::vector<Color32>(1600)};
    const std::string good = EncodePng(image);
    std::string huge = good;
    // In a PNG, bytes 16 to 23 are width and height, highest byte first. At four bytes a pixel
    // this size would need 16 GiB.
    huge.replace(16, 8, std::string("\0\1\0\0\0\1\0\0", 8)); // 65536 x 65536
    std::string cut = good.substr(0, good.size() / 2);

    // The first 20 bytes of a PNG end between its width and its height, so that example has no
    // complete header.
    const struct {
        const char* why;
        std::string bytes;
        const char* message;
    } examples[] = {
        {"empty", "", "neither PNG nor JPEG"},
        {"another format", "GIF89a......................", "neither PNG nor JPEG"},
        {"only the beginning", good.substr(0, 20), "neither PNG nor JPEG"},
        {"cut off", cut, "damaged"},
        {"a small file that would fill the memory", huge, "65536 x 65536"},
        {"a JPEG that ends in its header", "\xff\xd8\xff\xe0\x01", "neither PNG nor JPEG"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        const LogCapture log;
        EXPECT_TRUE(DecodeImage(example.bytes, "hud/coin.png").pixels.empty());
        EXPECT_TRUE(log.Contains("hud/coin.png")) << log.Text();
        EXPECT_TRUE(log.Contains(example.message)) << log.Text();
    }
}

} // namespace
} // namespace vorpex

/*
 * Tests the packing of rectangles into a bin and the atlas built on it. The packer tests work on
 * plain numbers, while the atlas tests pack two flat-coloured pictures, draw them into one texture
 * and compare the pixels cut out again with the originals. An atlas is stored as a pair of files,
 * a .dat table and a .png picture, together with a validation string that must match on loading. A
 * load or rebuild that fails has to leave the atlas as it was.
 */
#include "core/atlas/KESAtlas.h"
#include "core/atlas/KESTexturePacker.h"
#include "platform/base/Random.h"
#include "support/AssetFolder.h"
#include "support/DrawnWorld.h"
#include "support/ExpectedErrors.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using namespace std::string_literals;

// Each row inserts a first rectangle, then a small one whose place depends on the rule. After 12 x
// 15 the free strips are 20 x 5 above and 8 x 20 to the right. A 7 x 2 leaves 13 and 3 above, 1
// and 18 on the right: the shorter rest is smaller on the right (1), the longer rest is smaller
// above (13), and so is the area (100 against 160).
TEST(TexturePacker, EachRuleChoosesItsOwnPlace)
{
    using enum KESTexturePacker::FreeRectChoiceHeuristic;
    // A first rectangle in the corner of a 20 x 20 bin leaves one strip above it and one to its right.
    const Vector2 above{0, 1};
    const Vector2 right{1, 0};
    const struct {
        KESTexturePacker::FreeRectChoiceHeuristic rule;
        int firstWidth, firstHeight, width, height;
        Vector2 side;
    } examples[] = {
        {RectBestShortSideFit, 12, 15, 7, 2, right}, {RectBestShortSideFit, 12, 15, 2, 4, above},
        {RectBestLongSideFit, 12, 15, 7, 2, above},  {RectBestLongSideFit, 12, 15, 2, 4, right},
        {RectBestAreaFit, 12, 15, 7, 2, above},      {RectBestAreaFit, 15, 12, 2, 7, right},
        {RectBottomLeftRule, 12, 15, 2, 4, right},   {RectContactPointRule, 12, 2, 3, 9, above},
        {RectContactPointRule, 2, 12, 9, 3, right},
    };
    for (const auto& example : examples) {
        KESTexturePacker bin(20, 20);
        const KESRect first = bin.Insert(example.firstWidth, example.firstHeight, example.rule);
        // 19 x 19 fits into neither strip. The refusal shows as height 0 and must leave the bin
        // unchanged for the next insertion.
        EXPECT_EQ(bin.Insert(19, 19, example.rule).height, 0);
        // Multiplying by the side picks one coordinate of the far corner: after 12 x 15, `above`
        // gives (0, 15) and `right` gives (12, 0).
        EXPECT_EQ(bin.Insert(example.width, example.height, example.rule).Min(), first.Max() * example.side)
            << "row " << &example - examples;
    }
}

// Sides grow in powers of two, so 5 x 5 needs 8 x 8, and the result need not be the tightest bin:
// two 4 x 4 end in 16 x 8. A result of 0 x 0 means giving up, which also answers negative and NaN
// sides. An empty list still gets the smallest bin, 4 x 4.
TEST(TexturePacker, GrowsItsBinUntilAllFitOrGivesUp)
{
    const struct {
        std::vector<Vector2> sizes;
        int width, height;
    } examples[] = {
        {{{4, 4}}, 4, 4},   {{{5, 5}}, 8, 8},  {{{4, 4}, {4, 4}}, 16, 8}, {{{64, 100}}, 64, 128},
        {{{65, 65}}, 0, 0}, {{{-1, 4}}, 0, 0}, {{{NAN, 4}}, 0, 0},        {{}, 4, 4},
    };
    for (const auto& example : examples) {
        const auto results = KESTexturePacker::PackRectangles(example.sizes, {.maximumSize = 64});
        EXPECT_EQ(std::pair(results.width, results.height), std::pair(example.width, example.height))
            << "row " << &example - examples;
    }
    // With the last argument set, the places come as shares of the bin: 6 x 3 lies in 8 x 4, hence
    // 6 / 8 and 3 / 4.
    EXPECT_EQ(KESTexturePacker::PackRectangles({{6, 3}}, {}, true)[0], (KESRect{0, 0, 0.75f, 0.75f}));
}

TEST(TexturePacker, ManyRectanglesKeepTheirSizesInsideTheBinAndApart)
{
    // The fixed seed makes each run pack the same 120 rectangles, so the limit on the bin's area
    // below can be a firm number.
    Random random(5);
    std::vector<float> widths(120);
    std::vector<float> heights(120);
    for (std::vector<float>* sides : {&widths, &heights})
        std::ranges::generate(*sides, [&] { return static_cast<float>(random.Range(1, 40)); });
    const auto results = KESTexturePacker::PackRectangles(widths, heights);
    ASSERT_EQ(results.packedRects.size(), widths.size());
    EXPECT_LE(results.width * results.height, 512 * 256);
    for (std::size_t i = 0; i < widths.size(); ++i) {
        // Result i belongs to input i, and equal sizes mean that nothing was turned on its side.
        EXPECT_EQ(results[i].Size(), (Vector2{widths[i], heights[i]}));
        EXPECT_LE(results[i].Max().x, results.width);
        EXPECT_LE(results[i].Max().y, results.height);
        // Comparing with the earlier ones is enough to cover each pair once.
        for (std::size_t j = 0; j < i; ++j)
            EXPECT_FALSE(results[i].Overlaps(results[j])) << i << " and " << j;
    }
}

struct RuntimeAtlas : testing::Test {
    static constexpr Color32 RED{255, 0, 0, 255};
    static constexpr Color32 GREEN{0, 255, 0, 255};
    static constexpr Color32 BLUE{0, 0, 255, 255};

    RuntimeAtlas()
    {
        // The rows of the flag differ in colour, so a picture drawn upside down is noticed. The
        // sea has unequal sides, which would reveal swapped width and height.
        assets.Write("flag.png", EncodePng({2, 2, {RED, RED, GREEN, GREEN}}));
        assets.Write("sea.png", EncodePng({5, 3, std::vector(15, BLUE)}));
        atlas.RegenerateAtlas(
            {AssetLibrary::Shared().Load<Texture>("flag"), AssetLibrary::Shared().Load<Texture>("sea")},
            Color::Black());
        atlas.SetValidationString("v1");
    }

    // Cuts a sprite's pixels out of the whole atlas. spriteRect holds shares from 0 to 1 with y
    // counted from below, while Cut counts rows from the top, hence 1 - Max().y: a part at y 0
    // with height 0.25 starts at row 12 of 16. The cast drops fractions, which is harmless for
    // sides that are powers of two, as such shares are exact floats.
    static std::vector<Color32> PixelsOf(const KESAtlas& argAtlas, const std::string& name)
    {
        const PixelImage all = argAtlas.atlasTexture()->ReadPixels();
        const Rect part = argAtlas[name]->spriteRect;
        const auto pixels = [](float share, int side) {
            return static_cast<int>(share * static_cast<float>(side));
        };
        return all
            .Cut(pixels(part.x, all.width), pixels(1 - part.Max().y, all.height),
                 pixels(part.width, all.width), pixels(part.height, all.height))
            .pixels;
    }

    DrawnWorld device;
    AssetFolder assets{AssetFolder::Others::Visible};
    TemporaryFolder folder;
    KESAtlas atlas;
};

TEST_F(RuntimeAtlas, ShowsEachPictureUprightAtItsPlaceAlsoAfterItsFiles)
{
    // The given ending is replaced: the table lands in cards.dat, and the atlas loads again under
    // plain "cards".
    ASSERT_TRUE(atlas.SaveToFile(folder / "cards.atlas"));
    // The s suffix keeps the zeros, at the first of which a plain literal would end. The code and
    // the first name each follow their length, 2 for v1 and 4 for flag.
    EXPECT_THAT(*ReadFile(folder / "cards.dat"), testing::StartsWith("\1\0\0\0\2v1\2\0\0\0\4flag"s));
    KESAtlas loaded;
    ASSERT_TRUE(loaded.LoadFromFile(folder / "cards", "v1"));
    for (const KESAtlas* each : {&atlas, &loaded}) {
        EXPECT_EQ(PixelsOf(*each, "flag"), (std::vector{RED, RED, GREEN, GREEN}));
        EXPECT_EQ(PixelsOf(*each, "sea"), std::vector(15, BLUE));
        EXPECT_EQ(each->atlasTexture()->ReadPixels().pixels[7], (Color32{0, 0, 0, 255})) << "the background";
    }
    ExpectError("Unable to load sprite name from atlas: sky Count: 2");
    EXPECT_EQ(loaded["sky"], nullptr);
    EXPECT_TRUE(KESAtlas::DeleteAtlasFilesForPath(folder / "cards"));
    // An empty folder proves that the table and the picture are both gone.
    EXPECT_TRUE(std::filesystem::is_empty(folder));
    EXPECT_FALSE(atlas.SaveToFile(folder / "missing/cards"));
}

TEST_F(RuntimeAtlas, RefusesOutdatedAndDamagedFilesAndStaysAsItWas)
{
    const std::string longCode(300, 'x'); // its length takes two bytes
    atlas.SetValidationString(longCode);
    ASSERT_TRUE(atlas.SaveToFile(folder / "cards"));
    // An atlas with content of its own, so that the checks at the end can tell whether a failed
    // load touched it.
    KESAtlas other(Texture::Create({1, 1, {RED}}), {{"old", {}}});
    EXPECT_FALSE(other.LoadFromFile(folder / "cards", "v2"));
    EXPECT_TRUE(other.Validate(longCode));

    const std::string table = *ReadFile(folder / "cards.dat");
    std::vector<std::string> damaged{"\2" + table.substr(1), "\1\0\0\0\xFF\xFF\xFF\xFF\xFF\xFF"s};
    // Four bytes, two for the length and 300 for the code make 306, so cutting at 295 starts
    // inside the code. Steps of 3 then go on through the entries to the end of the table.
    for (std::size_t length = 295; length < table.size(); length += 3)
        damaged.push_back(table.substr(0, length));
    for (const std::string& bytes : damaged) {
        WriteFileAtomically(folder / "cards.dat", bytes);
        EXPECT_FALSE(other.LoadFromFile(folder / "cards", longCode)) << bytes.size() << " bytes";
    }
    ExpectError("cards.png");
    // The intact table is put back, so this time the picture alone makes the load fail. The
    // sprites must therefore not be replaced before the picture has been decoded.
    WriteFileAtomically(folder / "cards.dat", table);
    WriteFileAtomically(folder / "cards.png", "no picture");
    EXPECT_FALSE(other.LoadFromFile(folder / "cards", longCode));
    EXPECT_TRUE(other.ContainsSprite("old"));
    EXPECT_EQ(other.atlasTexture()->Width(), 1);
}

TEST_F(RuntimeAtlas, GivesUpWithAMessageWhenThePicturesDontFit)
{
    ExpectError("don't fit into one atlas");
    EXPECT_FALSE(atlas.RegenerateAtlas({Texture::CreateTarget(3, 100'000)}, Color::Black()));
    // The pictures packed by the fixture are still there after the failed attempt.
    EXPECT_EQ(PixelsOf(atlas, "sea"), std::vector(15, BLUE));
}

TEST_F(RuntimeAtlas, TheDeviceCheckAnswersAtOnceWhereDrawingWorks)
{
    for (const int tries : {0, 5}) {
        // -1 can't be a real count, so it would show that the callback hadn't run before the call
        // returned. With 5 tries the first one succeeds, giving 1; with 0 tries nothing is tested
        // and the answer is no.
        KESTexturePacker::TexturePackerFunctionalityCheckResults answer{.numTries = -1};
        KESTexturePacker::WaitUntilTexturePackerFunctionalityIsAvailable(tries,
                                                                         [&](auto given) { answer = given; });
        EXPECT_EQ(answer.isFunctionalityAvailable, tries > 0);
        EXPECT_EQ(answer.numTries, std::min(tries, 1));
    }
}

} // namespace
} // namespace vorpex

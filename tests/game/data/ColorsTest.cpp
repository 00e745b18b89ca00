/*
 * Checks how a level index and a board decide the colours in use. The index picks a group of
 * schemes, and loading a scheme for a board then assigns its colours by how often the board's
 * bubbles use them, unless the board asks to keep its original ones.
 */
#include "engine/level/BoardPicture.h"
#include "game/data/BubbleColorDefinitions.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(BubbleColors, ChangeWithTheLevelsGroup)
{
    const struct {
        int levelIndex;
        // The groups wrap round: 30 is in group 2, and four more steps of ten levels would make 6,
        // which with five groups comes back to 1 for level 70.
        int group;
    } examples[] = {{0, 0}, {19, 0}, {20, 1}, {29, 1}, {30, 2}, {70, 1}};
    for (const auto& example : examples)
        EXPECT_EQ(BubbleColorDefinitions::GetLevelGroupIndex(example.levelIndex, 5), example.group)
            << example.levelIndex;
}

TEST(BubbleColors, GiveTheMostFrequentOnesTheLeadingColoursOfTheScheme)
{
    constexpr int RED = 0, BLUE = 1, GREEN = 2;
    const auto colors = AssetLibrary::Shared().Load<BubbleColorDefinitions>("game/Colors");
    // Three greens, two blues and one red, so green has to get scheme[0], blue scheme[1] and red
    // scheme[2].
    BubbleBoard board = BoardFrom("R G G G B B");
    for (const int levelIndex : {0, 20}) {
        colors->LoadColorSchemeForBoard(board, levelIndex);
        const std::vector<const BubbleColorData*> scheme = colors->GetBubbleColorsForCurrentScheme();
        EXPECT_EQ(&colors->GetColorDataForIndex(GREEN), scheme[0]);
        EXPECT_EQ(&colors->GetColorDataForIndex(BLUE), scheme[1]);
        EXPECT_EQ(&colors->GetColorDataForIndex(RED), scheme[2]);
    }
    // With this flag set the count no longer matters, and red stays red although it is the rarest.
    board.shouldUseOriginalColors = true;
    colors->LoadColorSchemeForBoard(board, 0);
    EXPECT_EQ(colors->GetColorDataForIndex(RED).nameID, BubbleColorNameID::Red);
}

TEST(BubbleColors, ThatALevelKeepsComeWithTheDefaultScreenBeforeItsCountry)
{
    const auto colors = AssetLibrary::Shared().Load<BubbleColorDefinitions>("game/Colors");
    BubbleBoard board = BoardFrom("R G G");
    board.shouldUseOriginalColors = true;
    colors->LoadColorSchemeForBoard(board, 42);
    EXPECT_EQ(&colors->currentScreenColorScheme(), &colors->defaultScreenColorScheme());
    EXPECT_NE(colors->CurrentLandscape(), colors->defaultScreenColorScheme().backgroundGradientTexture);
}

} // namespace
} // namespace vorpex

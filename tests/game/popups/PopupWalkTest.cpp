// Walks every popup of the game. A new one needs a file in openers/, and nothing here.
#include "support/PopupWalk.h"
#include "support/GameStage.h"
#include "support/WatchableScene.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

const PopupWalk gamePopups{.lists = {"game/ui/Popups"},
                           .startGame = [](const std::string& name, const Screen::Facts& screen) {
                               return std::make_unique<GameStage<WatchableScene>>(0, name, screen);
                           }};

using Popup = testing::TestWithParam<WalkedPopup>;

TEST_P(Popup, FitsEveryScreenAndAnswersTheBackKey)
{
    gamePopups.Walk(GetParam());
}

// bench/EveryScreen does this on nine devices, and for the full screens too.
TEST_P(Popup, CanBeReadAndHitOnTheSmallestPhone)
{
    gamePopups.MeasureOnTheSmallestPhone(GetParam());
}
INSTANTIATE_TEST_SUITE_P(Every, Popup, testing::ValuesIn(PopupOpener::All()),
                         testing::PrintToStringParamName());

TEST(ListedPopups, AllHaveAnOpener)
{
    EXPECT_THAT(gamePopups.FindUnwalked(PopupOpener::All()), testing::IsEmpty());
    EXPECT_THAT(gamePopups.FindUnwalked({}), testing::Contains("lightMessageBoxPath has no opener"));
}

} // namespace
} // namespace vorpex

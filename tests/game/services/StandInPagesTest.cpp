// What the player sees where a phone would open another program.
#include "ServedGame.h"
#include "platform/base/Log.h"
#include "platform/services/OpenAddress.h"
#include "platform/services/StandInPanel.h"
#include "support/ExpectedErrors.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

const SceneObject& Page()
{
    // There must be an open page, as the pointer isn't checked here. The test below asserts that
    // before its first use.
    return StandInPanel::CurrentPage()->Object();
}

TEST(StandInPages, AnswerEveryButtonThatLeadsOut)
{
    ServedGame game;
    game.ui().ShowSettingsMenu();
    game.Frames(60);
    // The page isn't one of the game's views, so Click, which searches the top view, wouldn't find
    // this button.
    const auto closeByButton = [&] { game.Tap(MiddleOnScreen(ShownPart(Page(), "CloseButton"))); };
    const auto closeByKey = [&] { game.Key("Escape"); };
    const struct {
        const char* button;
        const char* title;
        std::function<void()> close;
    } examples[] = {{"Help", "Questions and answers", closeByButton},
                    {"MoreGames", "App store", closeByKey},
                    {"Maker", "Web page", closeByButton}};
    for (const auto& example : examples) {
        SCOPED_TRACE(example.button);
        game.Click(example.button);
        game.Frames(3);
        ASSERT_TRUE(StandInPanel::CurrentPage());
        EXPECT_EQ(ShownText(Page(), "Title"), example.title);
        example.close();
        game.Frames(3);
        EXPECT_FALSE(StandInPanel::CurrentPage());
        // Matters most for the row closed by Escape: the key must close the page alone and not
        // reach the settings beneath it.
        EXPECT_TRUE(game.TopViewShows(example.button)) << "the settings are still there";
    }
}

TEST(StandInPages, TakeAllTouchesFromTheLevelBehind)
{
    ServedGame game;
    EXPECT_TRUE(OpenAddress("market://details?id=a.b"));
    game.Frames(2);
    game.Tap(game.Towards(-80));
    game.world.Focus(true); // the player comes back to the window
    game.Tap(game.Towards(-80));
    // The finger goes down on the page and comes up after the page has closed. Its release must
    // not be taken for a shot at the level.
    game.Press(game.Towards(-80));
    game.Key("Escape"); // closes it under the finger
    game.Release(game.Towards(-80));
    game.Frames(30);
    EXPECT_EQ(game.session().TotalNumShotsUsed(), 0);
    // The same tap does shoot once the page is gone, so the zero above isn't due to a spot that
    // takes no shots.
    game.Tap(game.Towards(-80));
    EXPECT_EQ(game.session().TotalNumShotsUsed(), 1);
}

TEST(Escape, ClosesAPopupAndLeavesTheWindowAlone)
{
    ServedGame game;
    LogCapture log;
    game.ui().ShowSettingsMenu();
    game.Frames(60);
    game.Key("Escape");
    game.Until([&] { return !game.ui().IsViewDisplayed() && !game.ui().IsViewAnimating(); });
    EXPECT_EQ(log.Text().find("home screen"), std::string::npos);
    // With no popup left, the key goes on to the window. The log was still without that line after
    // the first press, so the popup had used it up.
    game.Key("Escape");
    EXPECT_TRUE(log.Contains("A phone would now show its home screen"));
}

} // namespace
} // namespace vorpex

#include "framework/ui/DOVMessageBoxController.h"
#include "support/KeepsDiary.h"
#include "support/ShownParts.h"
#include "support/StandardUIStage.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

struct NewViews : testing::Test, KeepsDiary, StandardUIStage<Stage> {
    SceneObject& ShowQuestion(OpenedBy openedBy)
    {
        DOVMessageBoxController& box = *ui.CreateMessageBox();
        box.SetMainText("?").SetButton1("Yes", Write("yes"), MessageBoxButtonColor::Green);
        ui.ShowView(box, {.openedBy = openedBy});
        return ShownPart(box.Object(), "Button1");
    }
};

TEST_F(NewViews, AnswerOnlyTapsThatAreMeantForThem)
{
    const struct {
        const char* why;
        OpenedBy openedBy;
        float secondsUntilTap;
        const char* answer;
    } examples[] = {
        {"the second of two taps", OpenedBy::Player, 0.2f, ""},
        {"the player has waited for it", OpenedBy::Player, 0.4f, "yes "},
        {"it has just come to rest under the finger", OpenedBy::Game, 0.8f, ""},
        {"the player has seen it", OpenedBy::Game, 1, "yes "},
    };
    for (const auto& [why, openedBy, seconds, answer] : examples) {
        SCOPED_TRACE(why);
        const SceneObject& yes = ShowQuestion(openedBy);
        Seconds(seconds);
        Tap(yes);
        EXPECT_EQ(TakeDiary(), answer);
        ui.DismissAllViewsImmediately();
        Seconds(1);
    }
}

TEST_F(NewViews, IgnoreAFingerThatCameDownBefore)
{
    const SceneObject& yes = ShowQuestion(OpenedBy::Game);
    Seconds(0.5f);
    Press(MiddleOf(yes));
    Seconds(1);
    Release(MiddleOf(yes));
    EXPECT_EQ(TakeDiary(), "");
}

} // namespace
} // namespace vorpex

/*
 * Checks how long a newly shown view ignores taps, so that a tap meant for something else does not
 * press its button. ShowQuestion shows a box under the given rule and returns its button, and an
 * accepted tap writes "yes" to the diary.
 */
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
    SceneObject& ShowQuestion(AnswersTaps answersTaps)
    {
        DOVMessageBoxController& box = *ui.CreateMessageBox();
        box.SetMainText("?").SetButton1("Yes", Write("yes"), MessageBoxButtonColor::Green);
        ui.ShowView(box, {.answersTaps = answersTaps});
        return ShownPart(box.Object(), "Button1");
    }
};

TEST_F(NewViews, AnswerOnlyTapsThatAreMeantForThem)
{
    // The time runs from showing the box to the tap. Soon begins to answer between 0.2 and 0.4
    // seconds, OnceSeen between 0.8 and 1.
    const struct {
        const char* why;
        AnswersTaps answersTaps;
        float secondsUntilTap;
        const char* answer;
    } examples[] = {
        {"the second of two taps", AnswersTaps::Soon, 0.2f, ""},
        {"the player has waited for it", AnswersTaps::Soon, 0.4f, "yes "},
        {"it has just come to rest under the finger", AnswersTaps::OnceSeen, 0.8f, ""},
        {"the player has seen it", AnswersTaps::OnceSeen, 1, "yes "},
    };
    for (const auto& [why, answersTaps, seconds, answer] : examples) {
        SCOPED_TRACE(why);
        const SceneObject& yes = ShowQuestion(answersTaps);
        Seconds(seconds);
        Tap(yes);
        EXPECT_EQ(TakeDiary(), answer);
        ui.DismissAllViewsImmediately();
        Seconds(1);
    }
}

TEST_F(NewViews, IgnoreAFingerThatCameDownBefore)
{
    const SceneObject& yes = ShowQuestion(AnswersTaps::OnceSeen);
    // The finger comes down too early and is lifted after 1.5 seconds, when a fresh tap would
    // count. The moment of the press decides.
    Seconds(0.5f);
    Press(MiddleOf(yes));
    Seconds(1);
    Release(MiddleOf(yes));
    EXPECT_EQ(TakeDiary(), "");
}

} // namespace
} // namespace vorpex

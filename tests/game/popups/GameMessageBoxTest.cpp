/*
 * Opens message boxes and leaves them in different ways, by a button, the dimmed surroundings or
 * the back key, to see which callbacks run and in which order. The callbacks append words to a
 * shared diary, and Leave hands out what has gathered there and empties it for the next example.
 * Since Leave performs its action twice, a callback that ran twice would show up as a repeated
 * word.
 */
#include "framework/ui/DOVStandardAppRaterUIProvider.h"
#include "game/popups/messages/BubbleMessageBoxController.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/device/DeviceFacts.h"
#include "support/GameStage.h"
#include "support/ShownParts.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

// The stage is a base class that is built before the members, so the UI manager exists by the time
// its reference is taken.
struct GameMessageBox : testing::Test, GameStage<Stage> {
    GameMessageBox() : GameStage(0) {}
    BubbleUIManager& ui = *BubbleUIManager::gameInstance();
    std::string diary;

    Listener<> Write(const char* event)
    {
        // Only the pointer is kept, so the text has to outlive the box, as string literals do.
        return [this, event] { diary += event; };
    }
    const SceneObject& Box() const { return ui.GetShowingUI<BubbleMessageBoxController>()->Object(); }
    /// By "Back", "Dimmer" or the name of a button, each twice. Answers what was written meanwhile.
    std::string Leave(std::string_view way)
    {
        Until([this] { return !ui.IsViewAnimating(); });
        // The place is worked out before the first tap, because the part may be gone at the second
        // one. The point {20, 60} is near the corner, outside the box.
        const Vector2 place =
            way == "Back" || way == "Dimmer" ? Vector2{20, 60} : MiddleOf(ShownPart(Box(), way));
        // The second time meets a box that is already closing, or none at all, and must not bring
        // a second answer.
        for (int i = 0; i < 2; ++i)
            way == "Back" ? Key("Escape") : Tap(place);
        Frames(30);
        return std::exchange(diary, {});
    }
};

TEST_F(GameMessageBox, AnswersItsCallerOnceHoweverItIsLeft)
{
    for (const char* way : {"Button1", "CloseButton", "Dimmer", "Back"}) {
        SCOPED_TRACE(way);
        ui.ShowAdNotAvailableMessage(Write("answered"));
        EXPECT_EQ(Leave(way), "answered");
        ui.ShowDisableDontKeepActivitiesPrompt(Write("answered"));
        EXPECT_EQ(Leave(way), "answered");
        EXPECT_FALSE(ui.IsViewDisplayed());
    }
}

TEST_F(GameMessageBox, TellsClosingFromCancelling)
{
    // The order of the words matters. The close button and the dimmer report leaving first and
    // closing second, even if the box can't be cancelled. The back key runs its action first: the
    // cancel action if there is one, else the close action. A box that isn't cancelable ignores
    // the key, so nothing is heard.
    const struct {
        const char* way;
        bool hasCancelAction;
        bool isCancelable;
        const char* heard;
    } examples[] = {
        {"CloseButton", true, true, "leaves closed "},
        {"Dimmer", true, false, "leaves closed "},
        {"Back", true, true, "cancelled leaves "},
        {"Back", false, true, "closed leaves "},
        {"Back", false, false, ""},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.way);
        BubbleMessageBoxController& box = *ui.CreateGameMessageBox();
        box.SetOnCloseAction(Write("closed "))
            .SetOnDismissedAction(Write("leaves "))
            .SetCancelable(example.isCancelable);
        if (example.hasCancelAction)
            box.SetCancelAction(Write("cancelled "));
        ui.ShowView(box);
        EXPECT_EQ(Leave(example.way), example.heard);
    }
    // The last example refuses the back key, so its box is still open here.
    ui.DismissAllViewsImmediately();
}

TEST_F(GameMessageBox, AsksForARating)
{
    // The tick only counts for a player who doesn't rate: ticked and left by Back gives "never",
    // but ticked and left by Button2 gives "ask again".
    const struct {
        bool ticksBox;
        const char* way;
        const char* answer;
    } examples[] = {{false, "Button1", "later, ask again"},
                    {true, "Back", "later, never"},
                    {true, "Dimmer", "later, never"},
                    {true, "Button2", "rated, ask again"}};
    for (const auto& example : examples) {
        SCOPED_TRACE(example.way);
        DOVStandardAppRaterUIProvider().ShowInGameAppRaterPrompt([this](bool wasRated, bool isNever) {
            diary += std::string(wasRated ? "rated, " : "later, ") + (isNever ? "never" : "ask again");
        });
        Until([this] { return !ui.IsViewAnimating(); });
        if (example.ticksBox)
            Tap(ShownPart(Box(), "CheckBox"));
        EXPECT_EQ(Leave(example.way), example.answer);
    }
}

TEST_F(GameMessageBox, ExplainsTheDeveloperOptionThatLosesRewards)
{
    // The device facts are shared, so they are changed just for the one call and put back before
    // the first check can fail.
    const DeviceFacts before = DeviceFacts::Current();
    DeviceFacts::Current().dontKeepActivities = true;
    session().DisplayRewardedVideoAd({},
                                     [this](bool wasRewarded) { diary += wasRewarded ? "reward" : "none"; });
    DeviceFacts::Current() = before;
    EXPECT_EQ(diary, "none") << "the caller doesn't wait for the prompt";
    EXPECT_NE(ShownText(Box(), "Message").find("Don't keep activities"), std::string::npos);
    // The "none" is still the answer from before the prompt. Had its button answered once more,
    // the diary would read "nonenone".
    EXPECT_EQ(Leave("Button1"), "none");
}

} // namespace

} // namespace vorpex

/*
 * Touches a button through a simulated screen and compares the events it reports, in order, with
 * an expected text. The fixture's listeners append a word per event to the diary, and the tests
 * take the diary out after each gesture so that the next check starts from nothing. Other tests
 * ask the button directly which screen points it covers and which colour its sprite takes in a
 * given state.
 */
#include "game/shooter/WorldSpaceButton2D.h"

#include "core/device/KESAppScreenManager.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/ui/BoxCollider.h"
#include "support/Stage.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

/// One button in the middle of the world, below a notch 200 pixels high. It writes down what it reports.
struct AWorldSpaceButton : testing::Test {
    // The stage and the diary are members and thus complete before this body runs, so the objects
    // are created on a stage that already has its screen, and the listeners can write through the
    // captured this.
    AWorldSpaceButton()
    {
        SceneObject::Create("Screen").AddComponent<KESAppScreenManager>();
        SceneObject& object = SceneObject::Create("Button");
        object.AddComponent<BoxCollider>().size = {4, 4};
        button = object.AddComponent<WorldSpaceButton2D>();
        const auto write = [this](const char* event) {
            return Listener<Vector2>([this, event](Vector2) { diary += event + std::string(" "); });
        };
        button->AddOnPointerDownListener(write("down"));
        button->AddOnPointerUpListener(write("up"));
        button->AddOnClickListener(write("click"));
        // A tap is expected to leave no "drag " in the diary, so a tap mistaken for a drag would
        // make the comparisons fail.
        button->AddOnDragStartedListener(write("drag"));
        button->AddOnPointerDownWhileNotInteractableListener(write("off-down"));
        button->AddOnPointerUpWhileNotInteractableListener(write("off-up"));
        button->AddOnClickWhileNotInteractableListener([this] { diary += "off-click "; });
    }
    Stage stage{Screen::Facts{.width = 1000, .height = 1000, .insetTop = 200}};
    Ref<WorldSpaceButton2D> button;
    std::string diary;
    const Vector2 middle{500, 500};
    const Vector2 corner{650, 650};
};

TEST_F(AWorldSpaceButton, ReportsTouchesAsItsStateAllows)
{
    stage.Tap(middle);
    EXPECT_EQ(std::exchange(diary, {}), "down up click ");

    button->SetInteractable(false);
    stage.Tap(middle);
    EXPECT_EQ(std::exchange(diary, {}), "off-down off-up off-click ");
    button->SetInteractable(true);

    // Cancelling between press and release drops the click but not the "up". It holds for this one
    // touch.
    stage.Press(middle);
    button->CancelButtonClick(); // the list below has begun to scroll
    stage.Release(middle);
    EXPECT_EQ(std::exchange(diary, {}), "down up ");
    stage.Tap(middle);
    EXPECT_EQ(std::exchange(diary, {}), "down up click ") << "the next touch counts again";

    // The button moves along with the tap, so that the inset is the reason for the silence: 900 of
    // 1000 pixels lies within the uppermost 200.
    button->GetTransform().SetPosition({0, 4});
    stage.Tap({500, 900});
    EXPECT_EQ(diary, "") << "under the notch";
}

TEST_F(AWorldSpaceButton, KnowsWhichPointsItCovers)
{
    EXPECT_TRUE(button->ContainsScreenPoint(corner, *stage.worldCamera));
    EXPECT_FALSE(button->ContainsScreenPoint({750, 500}, *stage.worldCamera));
}

TEST_F(AWorldSpaceButton, ColoursItsSprites)
{
    AssetFolder files(AssetFolder::Others::Visible);
    files.Write("templates/Node.json", R"({
        "SpriteRenderer": {},
        "WorldSpaceButton2D": { "targetSprites": [{ "spriteRenderer": ".", "colorBlock": {
            "normalColor": "#FFFFFF", "pressedColor": "#808080", "disabledColor": "#000000", "colorMultiplier": 0.5 } }] }
    })");
    auto& node = *AssetLibrary::Shared().Load<Template>("Node")->Instantiate<WorldSpaceButton2D>();
    const auto red = [&node] { return node.Object().GetComponent<SpriteRenderer>()->color.r; };
    using enum WorldSpaceButton2D::ButtonState;
    // The multiplier scales the block's colour: normal gives 1 * 0.5 = 0.5, and pressed gives 128
    // / 255 * 0.5 = 0.251, which is why that check needs a tolerance.
    node.SetButtonState(Normal);
    EXPECT_FLOAT_EQ(red(), 0.5f);
    node.SetButtonState(Pressed);
    EXPECT_NEAR(red(), 0.25f, 0.002f);
    // No SetButtonState is needed here: switching the button off must by itself apply the disabled
    // colour.
    node.SetInteractable(false);
    EXPECT_FLOAT_EQ(red(), 0);
}

} // namespace
} // namespace vorpex

/*
 * Tests the header of the standard UI on a tall screen with a notch: how its fields share the row,
 * where its buttons stand, how badges are kept, and how it leaves and returns with the HUD.
 * Positions are read from the laid-out objects, so what counts is where things end up and not what
 * was asked for.
 */
#include "core/ui/badges/KESBadge.h"
#include "framework/ui/DOVSetHudVisibleSequence.h"
#include "framework/ui/header/DOVHeaderField.h"
#include "platform/ui/controls/Button.h"
#include "support/ShownParts.h"
#include "support/StandardUIStage.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

struct StandardHeader : testing::Test, StandardUIStage<Stage> {
    // The frames let the first layout settle before a test reads positions.
    StandardHeader() : ViewStage(Screen::Facts{.width = 1024, .height = 2048, .insetTop = 50}) { Frames(2); }
    DOVHeaderController& header = *ui.Header();

    float XOf(HeaderButton button) const { return MiddleOf(header.GetButton(button)->Object()).x; }
    /// For each visible field: its name, where it begins in the row, and the top right anchor of its value.
    std::string Row() const
    {
        std::string row;
        for (const DOVHeaderField* field : header.Object().GetComponentsInChildren<DOVHeaderField>()) {
            const RectTransform& value = *ShownPart(field->Object(), "Value").GetRectTransform();
            row += Format("{0}={1} at {2:F2} {3:F1}/{4:F1}; ", ShownText(field->Object(), "Name"),
                          ShownText(field->Object(), "Value"), field->GetRectTransform().AnchorMin().x,
                          value.AnchorMin().x, value.AnchorMax().y);
        }
        return row;
    }
};

TEST_F(StandardHeader, SharesItsRowAmongTheVisibleFields)
{
    header.AddField(1, "Time", "0");
    // The id 1 is taken, so this call changes nothing: neither a second field nor the new name or
    // value appears.
    header.AddField(1, "Again", "9");
    EXPECT_EQ(Row(), "Time=0 at 0.00 0.5/1.0; ") << "one field splits in the middle";
    header.AddField(2, "Moves", "0");
    header.SetFieldValue(2, "7");
    // A value for an id without a field is ignored.
    header.SetFieldValue(5, "unknown");
    EXPECT_EQ(Row(), "Time=0 at 0.00 0.6/1.0; Moves=7 at 0.50 0.6/1.0; ");
    header.AddField(3, "Score", "0");
    EXPECT_EQ(Row(), "Time=0 at 0.00 0.0/0.6; Moves=7 at 0.33 0.0/0.6; Score=0 at 0.67 0.0/0.6; ")
        << "three are stacked";
    // A hidden field gives up its share: the other two go from thirds to halves, and from stacked
    // back to side by side.
    header.SetFieldVisibility(1, false);
    EXPECT_EQ(Row(), "Moves=7 at 0.00 0.6/1.0; Score=0 at 0.50 0.6/1.0; ");

    const CanvasGroup& stats = *ShownPart(header.Object(), "Stats").GetComponent<CanvasGroup>();
    EXPECT_EQ(stats.alpha, 0);
    header.SetStatsContainerVisiblity(true, Animate::No);
    // A layout pass at the same size must not put the container back to its hidden start.
    ui.HandleScreenResize(1024, 2048);
    EXPECT_EQ(stats.alpha, 1);
}

TEST_F(StandardHeader, PlacesItsButtonsByHand)
{
    using enum HeaderButton;
    // The two places mirror each other across the width of 1024: 75 + 949.
    constexpr float LEFT_PLACE = 75, RIGHT_PLACE = 949;
    EXPECT_NEAR(XOf(Left), LEFT_PLACE, 1);
    EXPECT_NEAR(XOf(Right), RIGHT_PLACE, 1);
    header.SetButtonVisible(Left, false);
    EXPECT_NEAR(XOf(Right), LEFT_PLACE, 1) << "a single button stands at the far side";
    ui.HandleHandednessChanged(KESHandedness::Left);
    EXPECT_NEAR(XOf(Right), RIGHT_PLACE, 1);
    header.SetFloatingButtonPosition(interfaceCamera->ScreenToWorld({700, 900}), PivotPreset::MiddleCenter);
    EXPECT_NEAR(XOf(Right), 700, 1);
    // The swap mirrors a floating position too, so 700 becomes 324.
    header.SwapPortraitButtonPositions();
    EXPECT_NEAR(XOf(Right), 1024 - 700, 1);
    // A value that names no button gives null, so callers must check.
    EXPECT_EQ(header.GetButton(static_cast<HeaderButton>(4)), nullptr);
}

TEST_F(StandardHeader, KeepsOneBadgeOnAButtonEvenWhileItIsHidden)
{
    const auto badges = [&] {
        // Inactive objects are included, or badges on the hidden button would go uncounted.
        return header.Object().GetComponentsInChildren<KESBadge>(SceneObject::Inactive::Include).size();
    };
    header.SetButtonVisible(HeaderButton::Left, false);
    header.AttachButtonBadge(HeaderButton::Left, ui.BadgePrefab());
    // A second badge for the same button must not add to the first.
    header.AttachButtonBadge(HeaderButton::Left, ui.BadgePrefab());
    header.AttachButtonBadge(HeaderButton::MidLeft, ui.BadgePrefab()); // it has no such button
    EXPECT_EQ(badges(), 1u);
    header.RemoveButtonBadge(HeaderButton::Left);
    EXPECT_EQ(badges(), 0u);
}

TEST_F(StandardHeader, StandsBelowTheNotchAndLeavesWithTheHud)
{
    const Vector2 onBar{512, 1900};
    // 300 for the bar and 100 for the notch, whose 50 pixels count double in layout units. The 400
    // units are thus 200 pixels, and the header reaches down to 2048 - 200 = 1848: a point at 1900
    // lies on it, one at 1800 below.
    EXPECT_NEAR(header.GetTopPanelSize(), 300 + 100, 0.1f);
    EXPECT_TRUE(ui.IsScreenPointBlockedByUI(onBar));
    EXPECT_FALSE(ui.IsScreenPointBlockedByUI({512, 1800}));

    DOVSetHudVisibleSequence hide(false);
    int completions = 0;
    // The sequence doesn't complete within its start, only in the updates after it, and it reports
    // this once.
    hide.StartSequence([&] { ++completions; });
    EXPECT_EQ(completions, 0);
    hide.DoUpdate({});
    hide.DoUpdate({});
    EXPECT_EQ(completions, 1);
    Frames(30);
    ui.HandleScreenResize(1024, 2048);
    EXPECT_FALSE(header.Object().IsSwitchedOn()) << "a change of the screen doesn't bring it back";

    ui.SetHUDVisible(true);
    Frames(30);
    EXPECT_TRUE(ui.IsScreenPointBlockedByUI(onBar));
    ui.SetHUDVisible(false);
    // Three frames leave the header partly gone. Showing it now must win over the leaving
    // animation, which would otherwise switch it off at its end.
    Frames(3);
    ui.SetHUDVisible(true); // while it leaves
    Frames(30);
    EXPECT_TRUE(ui.IsScreenPointBlockedByUI(onBar));
}

} // namespace

} // namespace vorpex

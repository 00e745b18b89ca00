/*
 * Attaches a badge from a template to a button and checks that the button's options decide on its
 * place, scale, colour and text. It is then moved to the letters of the button's label. The
 * positions are relative to the middle of the button, so they can be worked out from its size.
 */
#include "core/ui/badges/KESBadge.h"
#include "platform/ui/Image.h"
#include "support/ShownParts.h"
#include "support/Stage.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(Badges, StandWhereTheirButtonOrTheLettersOfTheirLabelSay)
{
    Stage stage;
    const SceneObject& button = stage.Make(
        R"({ "size": [400, 200], "TextLabel": { "text": "Hi", "size": 60, "alignment": "Center", "position": "Middle" },
        "KESBadgeOptions": { "offset": [10, 0], "scale": 2, "textVisible": false, "useCustomColor": true, "customColor": "#00FF00" } })");
    const auto source = AssetLibrary::Shared().Load<Template>("ui/ButtonBadge");
    EXPECT_EQ(KESBadge::Attach(source, nullptr), nullptr);

    KESBadge& badge = *KESBadge::Attach(source, button.GetRectTransform());
    // The lower right corner of a 400 by 200 button lies at (200, -100), and the offset adds 10 to
    // x. The offset isn't multiplied by the scale of 2.
    EXPECT_EQ(badge.GetTransform().LocalPosition().XY(), Vector2(210, -100));
    EXPECT_EQ(badge.GetTransform().LocalScale().x, 2);
    EXPECT_EQ(badge.Object().GetComponent<Image>()->color, Color(0, 1, 0, 1));
    EXPECT_FALSE(FindShown(badge.Object(), "Number"));
    // The number is hidden by the options at first; giving it content shows it.
    badge.SetContent("3");
    EXPECT_EQ(ShownText(badge.Object(), "Number"), "3");

    const TextLabel& label = *button.GetComponent<TextLabel>();
    badge.SetPosition(label, KESBadge::Location::TopRight, PivotPreset::MiddleCenter, {});
    // The corner is that of the drawn letters, not of the label's rectangle, whose corner would be
    // (200, 100).
    EXPECT_LT(Distance(badge.GetTransform().LocalPosition().XY(), label.TextBounds().Max()), 0.01f);
}

} // namespace

} // namespace vorpex

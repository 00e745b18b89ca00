// The walk over the popups is worth only what it notices.
#include "support/PopupFaults.h"

#include "support/Legibility.h"
#include "support/WatchableScene.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

// Each example is one small object with at most one thing wrong, next to near twins that are in
// order, so a rule that is too strict fails as surely as one that is too lax.
TEST(PopupFaults, AreFoundWhereAPlayerWouldSeeThem)
{
    // The brace of the label stays open so that an example can add a field, such as the overflow,
    // before closing it. The outer braces are added when the object is made.
    const std::string text = R"("TextLabel": { "text": "A rather long text", "size": 100, "wraps": false )";
    // The child's box of 1500 is wide enough for its text, so only the mask of 300 around it can
    // cut the text. In a list the same is no fault, because the player can scroll to the rest.
    const std::string wideText = R"("children": [{ "size": [1500, 150], )" + text + "} }]";
    const struct {
        const char* why;
        std::string object;
        // Null means that no fault may be found; otherwise it is how the one fault must end.
        const char* fault;
    } examples[] = {
        {"a text that fits", R"("size": [1500, 150], )" + text + "}", nullptr},
        {"too narrow", R"("size": [300, 150], )" + text + "}", "is larger than its box"},
        {"too low", R"("size": [1500, 40], )" + text + "}", "is larger than its box"},
        {"with dots", R"("size": [300, 150], )" + text + R"(, "overflow": "Ellipsis" })", "is cut"},
        {"behind a mask", R"("size": 300, "RectMask": {}, )" + wideText, "is cut"},
        {"in a list", R"("size": 300, "RectMask": {}, "ScrollView": { "content": "Object" }, )" + wideText,
         nullptr},
        {"wrapped", R"("size": [500, 900], "TextLabel": { "text": "A rather long text", "size": 100 })",
         nullptr},
        {"a long word", R"("size": [500, 900], "TextLabel": { "text": "Congratulations", "size": 100 })",
         "breaks inside a word"},
        {"untranslated", R"("size": 900, "TextLabel": { "text": "$$$_KEY_$$$" })", "has no translation"},
        {"a text under the notch", R"("anchors": "top", "pivot": "top", "size": [1500, 150], )" + text + "}",
         "leaves the safe area"},
        {"a button under the notch", R"("anchors": "top", "pivot": "top", "size": 300, "Image": {})",
         "leaves the safe area"},
        {"an ornament there", R"("anchors": "top", "size": 300, "Image": { "takesTouches": false })",
         nullptr},
        {"a background", R"("anchors": "stretch", "Image": {})", nullptr},
    };
    // The inset makes a notch 100 high. Texts and things that take touches must keep out of it,
    // ornaments and backgrounds may lie under it.
    Stage stage({.insetTop = 100});
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        const auto faults = FindPopupFaults(stage.Make("{" + example.object + "}"));
        // Exactly one fault is allowed, so an example that also trips another rule fails.
        if (example.fault)
            EXPECT_THAT(faults, testing::ElementsAre(testing::EndsWith(example.fault)));
        else
            EXPECT_THAT(faults, testing::IsEmpty());
    }
}

TEST(PopupFaults, IncludeWhatIsHardToReadOrHit)
{
    // A dp is 5.7 units.
    const auto text = [](const std::string& style) {
        // Labels take no touches and all sit in the same place, so two of them in one panel
        // overlap. The style is added inside the label.
        return R"({ "size": [1500, 150], "TextLabel": { "text": "Some words", "takesTouches": false, "position": "Middle", )" +
               style + "} }";
    };
    const std::string words = text(R"("size": 70, "color": "black")");
    // The place gives size, position or scale of the button. The flag lets its touch area be
    // larger than what is drawn.
    const auto button = [](const std::string& place, bool isFingerSized) {
        return "{" + place + R"(, "Button": {}, "TouchCatcher": { "isFingerSized": )" +
               (isFingerSized ? "true" : "false") + "} }";
    };
    // In dp, letters of 70 are about 12.3 and pass, while 64 gives 11.2 and 70 at a scale of 0.8
    // gives 9.8, both too small. A button 200 high is 35 dp and fails, yet one of only 100 passes
    // when it is finger-sized and has room around it. The two neighbours have their middles 260
    // apart and half sizes of 100 and 150, which leaves 10 units, too few for the smaller one to
    // grow into.
    const struct {
        const char* why;
        std::string children;
        // The same grey is a fault at 70 and none at 120, since large letters need less contrast.
        const char* fault;
    } examples[] = {
        {"large enough", words, nullptr},
        {"small letters", text(R"("size": 64, "color": "black")"), "too small to read"},
        {"shrunk from outside", R"({ "scale": 0.8, "children": [)" + words + "] }", "too small to read"},
        {"two texts in one place", words + "," + words, "runs into"},
        {"a text under a button", words + "," + button(R"("size": [1500, 300])", false), "runs into"},
        {"a small button", button(R"("size": [900, 200])", false), "too small to hit"},
        {"one that takes touches beside it", button(R"("size": 200, "scale": 0.5)", true), nullptr},
        {"one that stands too close to another",
         button(R"("size": 200)", true) + "," + button(R"("size": 300, "position": [260, 0])", true),
         "too small to hit"},
        {"pale on white", text(R"("size": 70, "color": "#808080")"), "too faint"},
        {"the same in large letters", text(R"("size": 120, "color": "#808080")"), nullptr},
        {"white with an outline", text(R"("size": 70, "color": "white", "material": "materials/TextSmall")"),
         nullptr},
    };
    // At 160 dots per inch one dp is one pixel, so the screen is 360 dp wide.
    WatchableScene stage("legibility", {.width = 360, .height = 640, .dotsPerInch = 160});
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        // The plain white image behind the children is what the colours of the texts are judged
        // against.
        SceneObject& panel =
            stage.Make(R"({ "size": 2000, "Image": {}, "children": [)" + example.children + "] }");
        const auto faults = Legibility({&panel}).FindFaults();
        if (example.fault)
            EXPECT_THAT(faults, testing::ElementsAre(testing::HasSubstr(example.fault)));
        else
            EXPECT_THAT(faults, testing::IsEmpty());
        // The stage is shared, and a panel left standing would still be there behind the next
        // example.
        panel.Destroy();
    }
}

} // namespace
} // namespace vorpex

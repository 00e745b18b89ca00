// The walk over the popups is worth only what it notices.
#include "support/PopupFaults.h"

#include "support/Stage.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

TEST(PopupFaults, AreFoundWhereAPlayerWouldSeeThem)
{
    const std::string text = R"("TextLabel": { "text": "A rather long text", "size": 100, "wraps": false )";
    const std::string wideText = R"("children": [{ "size": [1500, 150], )" + text + "} }]";
    const struct {
        const char* why;
        std::string object;
        const char* fault;
    } examples[] = {
        {"a text that fits", R"("size": [1500, 150], )" + text + "}", nullptr},
        {"too narrow", R"("size": [300, 150], )" + text + "}", "is larger than its box"},
        {"too low", R"("size": [1500, 40], )" + text + "}", "is larger than its box"},
        {"with dots", R"("size": [300, 150], )" + text + R"(, "overflow": "Ellipsis" })", "is cut"},
        {"behind a mask", R"("size": 300, "RectMask": {}, )" + wideText, "is cut"},
        {"in a list", R"("size": 300, "RectMask": {}, "ScrollView": { "content": "Object" }, )" + wideText,
         nullptr},
        {"untranslated", R"("size": 900, "TextLabel": { "text": "$$$_KEY_$$$" })", "has no translation"},
        {"a text under the notch", R"("anchors": "top", "pivot": "top", "size": [1500, 150], )" + text + "}",
         "leaves the safe area"},
        {"a button under the notch", R"("anchors": "top", "pivot": "top", "size": 300, "Image": {})",
         "leaves the safe area"},
        {"an ornament there", R"("anchors": "top", "size": 300, "Image": { "takesTouches": false })",
         nullptr},
        {"a background", R"("anchors": "stretch", "Image": {})", nullptr},
    };
    Stage stage({.insetTop = 100});
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        const auto faults = FindPopupFaults(stage.Make("{" + example.object + "}"));
        if (example.fault)
            EXPECT_THAT(faults, testing::ElementsAre(testing::EndsWith(example.fault)));
        else
            EXPECT_THAT(faults, testing::IsEmpty());
    }
}

} // namespace
} // namespace vorpex

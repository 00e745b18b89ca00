/*
 * Finds layout faults in a popup by geometry alone. FindPopupFaults goes through the graphics
 * below an object, skips those that don't show, and gets at most one fault for each from the check
 * for texts or the one for pictures. Both checks rely on FindPartInView, which projects a box to
 * screen pixels and trims it by the masks above it.
 */
#include "support/PopupFaults.h"

#include "platform/device/Screen.h"
#include "platform/text/LineBreaks.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/RectMask.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/InputField.h"
#include "platform/ui/controls/ScrollView.h"

#include <algorithm>

namespace vorpex
{
namespace
{

constexpr Vector2 PIXEL_TOLERANCE{1.5f, 1.5f};

// With an outer right edge at 540, an inner one at 541.5 still passes, and one at 542 doesn't.
bool Holds(const Rect& outer, const Rect& inner, Vector2 tolerance = PIXEL_TOLERANCE)
{
    return inner.x >= outer.x - tolerance.x && inner.Max().x <= outer.Max().x + tolerance.x &&
           inner.y >= outer.y - tolerance.y && inner.Max().y <= outer.Max().y + tolerance.y;
}

// Boxes that don't meet give a maximum below the minimum. LeavesSafeArea therefore asks for a
// positive width and height first, so what is masked away entirely is no fault there.
Rect Overlap(const Rect& a, const Rect& b)
{
    return Rect::FromMinMax({std::max(a.x, b.x), std::max(a.y, b.y)},
                            {std::min(a.Max().x, b.Max().x), std::min(a.Max().y, b.Max().y)});
}

/// A line has room for accents and descenders, which a tight box may leave out.
Rect LettersOf(const TextLabel& label)
{
    const Rect lines = label.TextBounds();
    // At font size 40, ten units go off the top and ten off the bottom. The width stays.
    const Vector2 spare{0, label.Layout().FontSize() / 4};
    return Rect::FromMinMax(lines.Min() + spare, lines.Max() - spare);
}

bool IsLargerThanItsBox(const TextLabel& label)
{
    const Vector2 box = label.GetRectTransform().Size();
    const Vector2 letters = LettersOf(label).Size();
    // A side without length only aligns the text.
    return (box.x > 0 && letters.x > box.x + 1) || (box.y > 0 && letters.y > box.y + 1);
}

/// Japanese, Chinese and Korean stay readable wherever a line ends.
bool BreaksInsideAWord(const TextLayout& layout)
{
    constexpr char16_t FIRST_EAST_ASIAN = 0x2E80;
    const std::vector<bool> breaks = FindLineBreaks(layout.Characters());
    return std::ranges::any_of(layout.Lines(), [&](const TextLayout::Line& line) {
        // The text's first character follows no break, so a line that starts there can't be at
        // fault. Any other start is one if no break is allowed there and the character lies below
        // U+2E80.
        const auto first = static_cast<std::size_t>(line.firstCharacter);
        return first > 0 && !breaks[first] && layout.Characters()[first] < FIRST_EAST_ASIAN;
    });
}

struct PartInView {
    Rect pixels;
    bool isCutForGood = false; // by a mask that no finger can move it out of
};

// The graphic needs a canvas that a camera sees, which FindPopupFaults checks beforehand.
PartInView FindPartInView(const Graphic& graphic, const Rect& local)
{
    const Camera& camera = *Canvas::Of(graphic.Object())->SeenBy();
    const auto onScreen = [&](Vector2 point) {
        return camera.WorldToScreen(graphic.GetTransform().LocalToWorld(point));
    };
    const Vector2 a = onScreen(local.Min());
    const Vector2 b = onScreen(local.Max());
    // Sorted anew, since a mirrored transform swaps the corners on the screen.
    PartInView part{
        Rect::FromMinMax({std::min(a.x, b.x), std::min(a.y, b.y)}, {std::max(a.x, b.x), std::max(a.y, b.y)})};
    // Goes from the graphic up to the root, so nested masks trim one after the other, the
    // innermost first. What a scrolling mask has already taken away can't count as cut by a fixed
    // mask further up.
    for (const SceneObject* above = &graphic.Object(); above; above = above->Parent()) {
        if (!above->GetComponent<RectMask>())
            continue;
        const Rect window = ScreenRectOf(*above->GetRectTransform(), camera);
        const bool scrolls =
            above->GetComponentInParents<ScrollView>() || above->GetComponentInParents<InputField>();
        // Must come before the trimming, after which the part would fit the window anyway.
        part.isCutForGood |= !scrolls && !Holds(window, part.pixels);
        part.pixels = Overlap(part.pixels, window);
    }
    return part;
}

bool LeavesSafeArea(const Rect& pixels)
{
    return pixels.width > 0 && pixels.height > 0 && !Holds(Screen::SafeArea(), pixels);
}

/// Null when it has none.
const char* FaultOfText(const TextLabel& label)
{
    if (label.Text().empty())
        return nullptr;
    const PartInView part = FindPartInView(label, LettersOf(label));
    // The first fault found is the one reported, so a long placeholder is named as a missing
    // translation and not as a text that is too large.
    if (label.Text().find("$$$_") != std::string::npos)
        return "has no translation";
    if (label.Layout().IsCut() || part.isCutForGood)
        return "is cut";
    if (IsLargerThanItsBox(label) && !label.Object().GetComponentInParents<InputField>())
        return "is larger than its box";
    // A text without tags is a code or what somebody typed, and may hold anything.
    if (label.Style().hasTags && BreaksInsideAWord(label.Layout()))
        return "breaks inside a word";
    return LeavesSafeArea(part.pixels) ? "leaves the safe area" : nullptr;
}

const char* FaultOfPicture(const Graphic& graphic)
{
    const Rect pixels = FindPartInView(graphic, graphic.GetRectTransform().GetRect()).pixels;
    // Here the picture is the outer box: it must cover the safe area, within the tolerance.
    const bool isBackground = Holds(pixels, Screen::SafeArea());
    return graphic.takesTouches && !isBackground && LeavesSafeArea(pixels) ? "leaves the safe area" : nullptr;
}

} // namespace

std::vector<std::string> FindPopupFaults(const SceneObject& popup)
{
    std::vector<std::string> faults;
    for (const Graphic* graphic : popup.GetComponentsInChildren<Graphic>()) {
        const Canvas* canvas = Canvas::Of(graphic->Object());
        // The tests for a canvas and its camera also protect FindPartInView, which dereferences
        // both.
        if (!graphic->IsActive() || !canvas || !canvas->SeenBy() ||
            CanvasGroup::AlphaAt(graphic->Object()) == 0)
            continue;
        const auto* label = dynamic_cast<const TextLabel*>(graphic);
        if (const char* fault = label ? FaultOfText(*label) : FaultOfPicture(*graphic))
            faults.push_back(graphic->Object().FullPath() + (label ? " \"" + label->Text() + "\" " : " ") +
                             fault);
    }
    return faults;
}

} // namespace vorpex

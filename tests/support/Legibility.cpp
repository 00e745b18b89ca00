/*
 * Finds what is drawn and touchable below the roots, and measures it in pixels and dp. Texts
 * become SeenText records that hold only letters in view; sizes, contrasts and overlaps are all
 * derived from those. Controls are found by asking the EventSystem what a touch would hit, so that
 * something covered by another view drops out. The scene is looked at afresh on each call, and
 * only the contrast check changes it for a moment, to take a picture without the texts.
 */
#include "support/Legibility.h"

#include "platform/base/Format.h"
#include "platform/device/Screen.h"
#include "platform/draw/RenderDevice.h"
#include "platform/text/WorldText.h"
#include "platform/ui/BoxCollider.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/RectMask.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Slider.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace vorpex
{
namespace
{

// A screen of 210 dots per inch gives 210 / 160 = 1.31 pixels per dp, a maximized window 192 / 160
// = 1.2.
float PixelsPerDp()
{
    // A monitor has half a phone's density, and stands twice as far away.
    constexpr float MONITOR_DOTS_PER_INCH = 2 * 96;
    return (Screen::Get().isMaximized ? MONITOR_DOTS_PER_INCH : Screen::DotsPerInch()) / 160;
}

Rect WholeScreen()
{
    return {0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
}

/// Null when the object isn't drawn onto the screen.
const Camera* CameraOf(const SceneObject& object)
{
    // What is on a canvas is seen by the canvas's own camera or not at all; the search by layer
    // below is for the rest.
    if (const Canvas* canvas = Canvas::Of(object))
        return canvas->SeenBy() && canvas->SeenBy()->IsActive() ? canvas->SeenBy() : nullptr;
    // Cameras with a target don't draw onto the screen. An object on layer 6 needs bit 6 of the
    // mask.
    for (const Camera* camera : Camera::All())
        if (!camera->target && ((camera->layerMask >> object.Layer()) & 1))
            return camera;
    return nullptr;
}

// The object must have a camera, so callers check CameraOf first. Only two opposite corners are
// converted: for a turned object this isn't its full outline, but the diagonal keeps its length,
// which AddLetters relies on.
Rect PixelsOf(const SceneObject& object, const Rect& local)
{
    const auto corner = [&](Vector2 point) {
        const Vector2 pixel = CameraOf(object)->WorldToScreen(object.GetTransform().LocalToWorld(point));
        return Rect{pixel.x, pixel.y, 0, 0};
    };
    return corner(local.Min()).Joined(corner(local.Max()));
}

/// On the screen, and inside every mask above the object.
bool IsInView(const SceneObject& object, Vector2 pixel)
{
    // Begins with the object itself, as it may carry a mask too. One mask that misses the pixel is
    // enough to hide it.
    for (const SceneObject* above = &object; above; above = above->Parent())
        if (above->GetComponent<RectMask>() &&
            !ScreenRectOf(*above->GetRectTransform(), *CameraOf(object)).Contains(pixel))
            return false;
    return WholeScreen().Contains(pixel);
}

// A text as it stands on the screen. `dp` stays 0 until a letter in view is added, and SeenTexts
// drops such texts, so the functions that get one may use its first letter unasked. The renderer
// and the material aren't owned.
struct SeenText {
    Renderer* renderer = nullptr;
    std::string place;
    Color color;
    const Material* material = nullptr;
    float dp = 0;
    struct Letter {
        Rect pixels; // the body of a small letter
        Color color;
    };
    std::vector<Letter> letters;
};

void AddLetters(SeenText& text, const TextLayout& layout)
{
    const SceneObject& object = text.renderer->Object();
    for (const TextLayout::Glyph& glyph : layout.Glyphs()) {
        const Rect body = PixelsOf(object, {glyph.origin.x, glyph.origin.y, glyph.size / 2, glyph.size / 2});
        // Only world texts can be hidden this way; for texts on a canvas this test is left out.
        const bool isUnderInterface = !Canvas::Of(object) && EventSystem::IsInterfaceAt(body.Center());
        if (isUnderInterface || !IsInView(object, body.Center()))
            continue;
        // The body is a square of half the glyph's size, so its diagonal times the root of 2 is
        // the whole size again: a glyph of 24 pixels has a body of 12 by 12, a diagonal of 16.97,
        // and gets back to 24. At 1.2 pixels per dp that is 20 dp.
        const float dp = body.Size().Length() * std::sqrt(2.0f) / PixelsPerDp(); // also when it is turned
        text.dp = text.letters.empty() ? dp : std::min(text.dp, dp);
        // A letter with a color of its own still takes the transparency of the whole text.
        text.letters.push_back({body, glyph.color.value_or(text.color).WithAlpha(text.color.a)});
    }
}

/// A banner's letters get their thickness from copies of the label just behind it, each shifted a little.
bool IsThicknessOf(const SeenText& behind, const SeenText& front)
{
    const auto* copy = dynamic_cast<const TextLabel*>(behind.renderer);
    const auto* label = dynamic_cast<const TextLabel*>(front.renderer);
    const Rect& copyLetter = behind.letters[0].pixels;
    const Rect& letter = front.letters[0].pixels;
    // The same words under the same parent could also be two separate labels, hence the look at
    // the first letters: they have to overlap without lying exactly on each other.
    return copy && label && copy->Object().Parent() == label->Object().Parent() &&
           copy->Text() == label->Text() && copyLetter.Overlaps(letter) &&
           copyLetter.Center() != letter.Center();
}

std::vector<SeenText> SeenTexts(const std::vector<const SceneObject*>& roots)
{
    std::vector<SeenText> texts;
    const auto add = [&](auto& text, Color color, bool isFading) {
        if (!text.IsActive() || isFading || color.a == 0 || !CameraOf(text.Object()))
            return;
        SeenText seen{&text, text.Object().FullPath() + " \"" + text.Text().substr(0, 40) + "\"", color,
                      text.GetMaterial().get()};
        AddLetters(seen, text.Layout());
        if (seen.dp == 0)
            return;
        // Each copy is replaced by the next one, so that a stack of three leaves only the last,
        // which is the one to be read. Otherwise the copies would be reported as running into each
        // other. This needs them to follow one another directly in the list.
        if (!texts.empty() && IsThicknessOf(texts.back(), seen))
            texts.pop_back();
        texts.push_back(std::move(seen));
    };
    for (const SceneObject* root : roots) {
        for (TextLabel* label : root->GetComponentsInChildren<TextLabel>())
            add(*label, label->VisibleColor(), CanvasGroup::AlphaAt(label->Object()) < 1);
        for (WorldText* text : root->GetComponentsInChildren<WorldText>())
            add(*text, text->color, text->color.a < 1);
    }
    return texts;
}

Rect AreaOf(const SceneObject& control)
{
    // The box decides where there is one, since it can be larger or smaller than the object's
    // rectangle.
    if (const auto* box = control.GetComponent<BoxCollider>())
        return PixelsOf(control, Rect::FromMinMax(box->center - box->size / 2, box->center + box->size / 2));
    return PixelsOf(control, control.GetRectTransform()->GetRect());
}

bool IsControl(const SceneObject& object)
{
    return object.GetComponent<Selectable>() || object.GetComponent<BoxCollider>();
}

// A touch counts for the nearest control at or above the object that it hits. So the label in a
// button reaches the button, while a button within a larger control takes its touches away from
// that one. A pixel off the screen reaches nothing.
bool Reaches(Vector2 pixel, const SceneObject& control)
{
    const SceneObject* touched = WholeScreen().Contains(pixel) ? EventSystem::ObjectAt(pixel) : nullptr;
    while (touched && !IsControl(*touched))
        touched = touched->Parent();
    return touched == &control;
}

/// How far from this point touches still reach the control, in pixels; at most a finger's width.
float ReachFrom(Vector2 start, Vector2 direction, const SceneObject& control)
{
    // Touches at the start must reach the control, which Controls has checked for its middle. The
    // search begins with 49 dp, and ten halvings leave an uncertainty of 49 / 1024, about 0.05 dp.
    // If the control goes on beyond that distance, the result stays at 49 dp.
    float inside = 0;
    float outside = (Legibility::SMALLEST_TARGET_DP + 1) * PixelsPerDp();
    for (int halving = 0; halving < 10; ++halving) {
        const float middle = (inside + outside) / 2;
        (Reaches(start + direction * middle, control) ? inside : outside) = middle;
    }
    return outside;
}

// Undoes the sRGB curve before the channels are weighed, as their stored values aren't
// proportional to light. Black gives 0 and white 1.
float Luminance(Color color)
{
    const auto linear = [](float channel) {
        return channel <= 0.04045f ? channel / 12.92f : std::pow((channel + 0.055f) / 1.055f, 2.4f);
    };
    return 0.2126f * linear(color.r) + 0.7152f * linear(color.g) + 0.0722f * linear(color.b);
}

// The order of the colors doesn't matter. White and black give 1.05 / 0.05 = 21, equal colors 1.
// The addend also keeps black from dividing by zero.
float Contrast(Color a, Color b)
{
    const float ratio = (Luminance(a) + 0.05f) / (Luminance(b) + 0.05f);
    return std::max(ratio, 1 / ratio);
}

// Looks at one pixel per letter, the center of its body, in a picture that was taken without the
// texts.
float ContrastOf(const SeenText& text, const PixelImage& background)
{
    const bool isOutlined = text.material && text.material->GetFloat("outlineWidth") > 0;
    std::vector<float> contrasts;
    for (const SeenText::Letter& letter : text.letters) {
        const Vector2 pixel = letter.pixels.Center();
        // The rows of the picture count from the opposite end: a pixel with y = 0 is in the last
        // row.
        const Color behind = ToColor(
            background.At(static_cast<int>(pixel.x), background.height - 1 - static_cast<int>(pixel.y)));
        const auto drawn = [&](Color color) { return Lerp(behind, color, color.a * letter.color.a); };
        // The letter's alpha is made 1 here because `drawn` multiplies by it anyway; it would
        // count twice.
        const Color face = drawn(letter.color.WithAlpha(1));
        const Color outline = isOutlined ? drawn(text.material->GetColor("_OverlayColor")) : behind;
        // Either the background or the outline has to set the letter off, so the better one
        // counts. Without an outline both are the same.
        contrasts.push_back(std::max(Contrast(face, behind), Contrast(face, outline)));
    }
    std::ranges::sort(contrasts);
    // Skips the lowest tenth, so that a few letters over a bright spot don't decide. Of 40 letters
    // the fifth lowest counts; with fewer than ten it is the lowest.
    return contrasts[contrasts.size() / 10];
}

bool RunsInto(const SeenText& text, const Rect& pixels)
{
    return std::ranges::any_of(text.letters,
                               [&](const auto& letter) { return letter.pixels.Overlaps(pixels); });
}

bool RunsInto(const SeenText& text, const SceneObject& control)
{
    return std::ranges::any_of(text.letters, [&, area = AreaOf(control)](const auto& letter) {
        // The control's area may reach beyond a mask around it, and letters over that hidden part
        // don't touch anything visible.
        return letter.pixels.Overlaps(area) && IsInView(control, letter.pixels.Center());
    });
}

/// False for a control that takes the touches of a whole screen.
bool IsButton(const SceneObject& control)
{
    return control.GetComponent<Selectable>() && AreaOf(control).height < WholeScreen().height / 2;
}

bool IsAtOrBelow(const SceneObject& object, const SceneObject& ancestor)
{
    return &object == &ancestor || (object.Parent() && IsAtOrBelow(*object.Parent(), ancestor));
}

} // namespace

// Keeps only the pointers, so the objects have to outlive this.
Legibility::Legibility(const std::vector<const SceneObject*>& argRoots) : roots(argRoots) {}

std::vector<Legibility::Measure> Legibility::TextSizes() const
{
    std::vector<Measure> sizes;
    for (const SeenText& text : SeenTexts(roots))
        sizes.push_back({text.place, text.dp, SMALLEST_TEXT_DP});
    return sizes;
}

std::vector<SceneObject*> Legibility::Controls() const
{
    std::vector<SceneObject*> controls;
    const auto add = [&](SceneObject& object) {
        // The camera is checked first, since MiddleOf can't do without one. A control whose middle
        // is covered by something else can't be pressed now and is left out.
        if (CameraOf(object) && Reaches(MiddleOf(object), object))
            controls.push_back(&object);
    };
    for (const SceneObject* root : roots) {
        for (const Selectable* control : root->GetComponentsInChildren<Selectable>())
            if (control->IsInteractable() && !dynamic_cast<const Scrollbar*>(control)) // its list is dragged
                add(control->Object());
        for (const BoxCollider* box : root->GetComponentsInChildren<BoxCollider>())
            if (box->IsActive())
                add(box->Object());
    }
    return controls;
}

Vector2 Legibility::MiddleOf(const SceneObject& control)
{
    return AreaOf(control).Center();
}

std::vector<Legibility::Measure> Legibility::TouchTargets() const
{
    std::vector<Measure> targets;
    for (const SceneObject* control : Controls()) {
        // A pixel less on each side, so that a control flush with the edge of the screen or of a
        // mask doesn't count as cut off.
        const Rect area = AreaOf(*control).Grown(-1);
        const auto isHidden = [&](Vector2 corner) {
            return !IsInView(*control, corner) ||
                   (!Canvas::Of(*control) && EventSystem::IsInterfaceAt(corner));
        };
        if (std::ranges::any_of(std::array{area.Min(), area.Max(), Vector2{area.x, area.Max().y},
                                           Vector2{area.Max().x, area.y}},
                                isHidden))
            continue;
        // Adds up both ways from the middle, as a neighbor may take touches on one side only: 30
        // dp to the left and 10 to the right make 40, which is less than the 48 needed. The
        // narrower of the two axes counts.
        const auto across = [&](Vector2 direction) {
            return ReachFrom(area.Center(), direction, *control) +
                   ReachFrom(area.Center(), -direction, *control);
        };
        targets.push_back({control->FullPath(), std::min(across({1, 0}), across({0, 1})) / PixelsPerDp(),
                           SMALLEST_TARGET_DP});
    }
    return targets;
}

std::vector<Legibility::Measure> Legibility::Contrasts() const
{
    const std::vector<SeenText> texts = SeenTexts(roots);
    // The texts become transparent for the picture: switching them off would change the layout.
    const auto colorOf = [](const SeenText& text) -> Color& {
        auto* label = dynamic_cast<TextLabel*>(text.renderer);
        return label ? label->color : static_cast<WorldText*>(text.renderer)->color;
    };
    std::vector<Color> colors;
    // The colors are kept in the order of the texts, and the loop after the picture puts them back
    // in that order. Nothing in between may leave early, or the texts would stay invisible.
    for (const SeenText& text : texts)
        colors.push_back(std::exchange(colorOf(text), Color::Clear()));
    RenderDevice::BeginFrame();
    Camera::RenderAll();
    const PixelImage background = RenderDevice::CaptureFrame();
    RenderDevice::Present();

    std::vector<Measure> contrasts;
    for (const SeenText& text : texts) {
        // One measure is added per text, so the number of measures so far is the index of this
        // text.
        colorOf(text) = colors[contrasts.size()];
        contrasts.push_back({text.place, ContrastOf(text, background),
                             text.dp < LARGE_TEXT_DP ? LOWEST_CONTRAST : LOWEST_LARGE_CONTRAST});
    }
    return contrasts;
}

std::vector<std::string> Legibility::FindOverlaps() const
{
    std::vector<std::string> overlaps;
    const std::vector<SeenText> texts = SeenTexts(roots);
    const std::vector<SceneObject*> controls = Controls();
    for (auto text = texts.begin(); text != texts.end(); ++text) {
        // Starts behind the current text, so that each pair is compared once and no text with
        // itself.
        for (auto other = text + 1; other != texts.end(); ++other)
            if (std::ranges::any_of(other->letters,
                                    [&](const auto& letter) { return RunsInto(*text, letter.pixels); }))
                overlaps.push_back(text->place + " runs into " + other->place);
        const SceneObject& object = text->renderer->Object();
        if (!Canvas::Of(object))
            continue; // the world scrolls below the buttons
        for (const SceneObject* control : controls)
            if (IsButton(*control) && !IsAtOrBelow(object, *control) && RunsInto(*text, *control))
                overlaps.push_back(text->place + " runs into " + control->FullPath());
    }
    return overlaps;
}

// An empty result means that nothing was found. Measures have a small tolerance for rounding: a
// target of 47.8 dp still passes, because 48 * 0.995 is 47.76.
std::vector<std::string> Legibility::FindFaults() const
{
    std::vector<std::string> faults = FindOverlaps();
    for (const Measure& size : TextSizes())
        if (!size.IsEnough())
            faults.push_back(Format("{0} is too small to read: {1:N1} dp", size.place, size.value));
    for (const Measure& target : TouchTargets())
        if (!target.IsEnough())
            faults.push_back(Format("{0} is too small to hit: {1:N1} dp", target.place, target.value));
    for (const Measure& contrast : Contrasts())
        if (!contrast.IsEnough())
            faults.push_back(Format("{0} is too faint: contrast {1:N1}", contrast.place, contrast.value));
    return faults;
}

} // namespace vorpex

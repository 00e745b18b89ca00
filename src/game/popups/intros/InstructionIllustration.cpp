/*
 * Turns the text rows of a sketch into a patch of bubbles around the new piece. Show finds the
 * sketch and lays it out before it plays the effect, because the effect reads the positions and
 * the list of affected bubbles that the layout leaves behind. The effect lays the same sketch out
 * again at its end, so the layout must be able to start afresh at any time.
 */
#include "game/popups/intros/InstructionIllustration.h"

#include "game/session/BubbleUserSettings.h"
#include "platform/base/Format.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"

#include <algorithm>
#include <cctype>
#include <numbers>

namespace vorpex
{

VORPEX_DATA_ASSET(InstructionSketches);
VORPEX_COMPONENT(InstructionIllustration);

const InstructionSketches::Sign* InstructionSketches::FindSign(char character) const
{
    // The legend is searched in lower case, so 'R' and 'r' both find the entry "r", and an entry
    // written as a capital is not found. The cast is needed because tolower is undefined for
    // negative characters.
    const std::string sign(1, static_cast<char>(std::tolower(static_cast<unsigned char>(character))));
    const auto found = std::ranges::find(legend, sign, &Sign::sign);
    return found != legend.end() ? &*found : nullptr;
}

std::vector<std::string> InstructionSketches::FindMistakes() const
{
    const auto isKnown = [this](char sign) {
        return sign == ' ' || sign == NEW_PIECE || sign == LANDING || FindSign(sign);
    };
    std::vector<std::string> mistakes;
    for (const Sketch& sketch : sketches) {
        // An empty `into` passes, as effects that make nothing leave it out.
        if (!std::ranges::all_of(sketch.into, isKnown))
            mistakes.push_back(
                Format("{0} turns into \"{1}\", which the legend lacks", NameOf(sketch.type), sketch.into));
        for (const std::string& row : sketch.rows)
            if (!std::ranges::all_of(row, isKnown))
                mistakes.push_back(
                    Format("{0}: \"{1}\" has a sign that the legend lacks", NameOf(sketch.type), row));
    }
    return mistakes;
}

void InstructionIllustration::Show(InstructionPopupType type)
{
    const auto found = std::ranges::find(sketches->sketches, type, &InstructionSketches::Sketch::type);
    // Points into the asset's own list, so that list must not change while the sketch shows.
    sketch = found != sketches->sketches.end() ? &*found : nullptr;
    LayOut();
    if (sketch && sketch->effect != SketchedEffect::None)
        PlayEffect();
}

void InstructionIllustration::LayOut()
{
    bubbles->Object().DestroyChildren();
    affected.clear();
    landing.reset();
    // The centre is the piece's place when there is no sketch, or when the sketch does not mark
    // one.
    newPiece->SetAnchoredPosition({});
    if (!sketch)
        return;
    const std::vector<std::string>& rows = sketch->rows;
    // A sketch needs at least one row, since the maximum of an empty range is undefined.
    const auto width = static_cast<float>(std::ranges::max(rows, {}, &std::string::size).size());
    const Vector2 middle{(width - 1) / 2, static_cast<float>(rows.size() - 1) / 2};
    // A character is half a bubble wide and a row is √3/2 bubbles high, so neighbours touch, also
    // diagonally. The minus is there because rows count downwards while y grows upwards. With a
    // size of 200 the step is (100, -173.2). In three rows of five characters the middle is (2,
    // 1), so the top right character lands at (200, 173.2).
    const Vector2 step = Vector2{1, -std::numbers::sqrt3_v<float>} * (bubbleSize / 2);
    for (std::size_t y = 0; y < rows.size(); ++y)
        for (std::size_t x = 0; x < rows[y].size(); ++x) {
            const char sign = rows[y][x];
            const Vector2 place = (Vector2{static_cast<float>(x), static_cast<float>(y)} - middle) * step;
            if (sign == InstructionSketches::NEW_PIECE)
                newPiece->SetAnchoredPosition(place);
            else if (sign == InstructionSketches::LANDING)
                landing = place;
            else
                Place(sign, place);
        }
}

SceneObject* InstructionIllustration::Place(char sign, Vector2 position)
{
    const InstructionSketches::Sign* sketch = sketches->FindSign(sign);
    if (!sketch)
        return nullptr;
    const bool isAffected = std::isupper(static_cast<unsigned char>(sign));
    SceneObject& bubble = (isAffected ? affectedPrefab : bystanderPrefab)->Instantiate(&bubbles->Object());
    const bool showsSymbol =
        sketch->spriteWithSymbol && BubbleUserSettings::instance().areBubbleSymbolsEnabled;
    bubble.GetComponentInChildren<Image>(SceneObject::Inactive::Include)
        ->SetSprite(showsSymbol ? sketch->spriteWithSymbol : sketch->sprite);
    bubble.GetRectTransform()->SetSizeDelta(Vector2{bubbleSize, bubbleSize} * sketch->scale);
    bubble.GetRectTransform()->SetAnchoredPosition(position);
    // Rows are read from the top, which keeps the list in the order the effect relies on. A
    // capital placed during the effect joins the list as well, until the next layout clears it.
    if (isAffected)
        affected.push_back({sign, position, bubble});
    return &bubble;
}

void InstructionIllustration::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, sketches, scene, bubbles, newPiece, bystanderPrefab, affectedPrefab);
    VORPEX_FIELDS(fields, bubbleSize);
}

} // namespace vorpex

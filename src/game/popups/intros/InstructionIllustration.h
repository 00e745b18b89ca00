// A small patch of a board that shows what a new piece does.
#pragma once

#include "core/tween/Forward.h"
#include "engine/level/InstructionPopupType.h"
#include "platform/scene/DataAsset.h"
#include "platform/scene/Template.h"
#include "platform/ui/Forward.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace vorpex
{

class Sprite;

/// What a shot does to the new piece of a sketch and to the affected bubbles.
enum class SketchedEffect {
    None,
    Pops,    // all of them
    Falls,   // the bubbles pop, and the piece falls
    Turns,   // the bubbles pop, and the piece turns into another one
    Paints,  // the piece pops, and the bubbles turn into others
    Frees,   // the shot's colour pops with the piece, out of which something flies to the rest
    Pierces, // the piece is the shot, and flies through the bubbles
    Swallows // the piece takes the shot in
};
VORPEX_ENUM_NAMES(SketchedEffect, None, Pops, Falls, Turns, Paints, Frees, Pierces, Swallows);

/// `assets/data/game/ui/Illustrations.json`. Each character of a row is half a bubble wide.
class InstructionSketches : public DataAsset
{
public:
    static constexpr char NEW_PIECE = '@';
    static constexpr char LANDING = '*'; // of the shot, which is the sketch's lowest piece

    struct Sign {
        std::string sign; // one character; as a capital it stands for a piece that is affected
        std::shared_ptr<Sprite> sprite;
        std::shared_ptr<Sprite> spriteWithSymbol; // of a colour, for players who want symbols
        float scale = 1;
        void Describe(FieldVisitor& fields)
        {
            VORPEX_REQUIRED_FIELDS(fields, sign, sprite, scale);
            VORPEX_FIELDS(fields, spriteWithSymbol);
        }
    };
    struct Sketch {
        InstructionPopupType type = InstructionPopupType::None;
        std::vector<std::string> rows;
        SketchedEffect effect = SketchedEffect::None;
        std::string into; // the sign of what is made, if the effect makes something
        void Describe(FieldVisitor& fields)
        {
            VORPEX_REQUIRED_FIELDS(fields, type, rows);
            VORPEX_FIELDS(fields, effect, into);
        }
    };
    std::vector<Sign> legend;
    std::vector<Sketch> sketches;

    /// Null for a character without a picture.
    const Sign* FindSign(char character) const;
    std::vector<std::string> FindMistakes() const override;
    void Describe(FieldVisitor& fields) override { VORPEX_FIELDS(fields, legend, sketches); }
};

class InstructionIllustration : public Component
{
public:
    /// Shows the bubbles of the type's sketch with the new piece. A moment later the effect plays once, and
    /// the picture returns to its beginning. Without a sketch only the piece is shown.
    void Show(InstructionPopupType type);
    void Describe(FieldVisitor& fields) override;

private:
    struct Bubble {
        char sign;
        Vector2 place;
        Ref<SceneObject> object;
    };

    void LayOut();
    /// Null for a sign that the legend lacks.
    SceneObject* Place(char sign, Vector2 position);

    // InstructionIllustrationEffect.cpp. Times are seconds after Show.
    void PlayEffect();
    /// Returns the time when the effect ends.
    float PlayHit(float second, const Bubble* shot);
    void At(float second, std::function<void()> action);
    void Fly(RectTransform& who, Vector2 from, Vector2 to, float second, float duration);
    float PopAround(Vector2 place, float second, const std::function<bool(const Bubble&)>& filter);

    const InstructionSketches::Sketch* sketch = nullptr; // the one that shows
    std::vector<Bubble> affected;                        // from top to bottom
    std::optional<Vector2> landing;
    std::shared_ptr<KESTweenSequencer> effect;

    std::shared_ptr<InstructionSketches> sketches;
    Ref<CanvasGroup> scene; // holds the next two
    Ref<RectTransform> bubbles;
    Ref<RectTransform> newPiece;
    std::shared_ptr<Template> bystanderPrefab;
    std::shared_ptr<Template> affectedPrefab;
    float bubbleSize = 200; // canvas units
};

} // namespace vorpex

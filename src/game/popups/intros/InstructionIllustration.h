// A small patch of a board that shows what a new piece does.
#pragma once

#include "engine/level/InstructionPopupType.h"
#include "platform/scene/DataAsset.h"
#include "platform/scene/Template.h"

#include <string>
#include <vector>

namespace vorpex
{
class Sprite;

/// `assets/data/game/ui/Illustrations.json`. Each character of a row is half a bubble wide.
class InstructionSketches : public DataAsset
{
public:
    static constexpr char NEW_PIECE = '@';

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
        void Describe(FieldVisitor& fields) { VORPEX_REQUIRED_FIELDS(fields, type, rows); }
    };
    std::vector<Sign> legend;
    std::vector<Sketch> sketches;

    /// Null for a character without a picture.
    const Sign* FindSign(char argCharacter) const;
    std::vector<std::string> FindMistakes() const override;
    void Describe(FieldVisitor& fields) override
    {
        VORPEX_FIELDS(fields, legend);
        VORPEX_REQUIRED_FIELDS(fields, sketches);
    }
};

class InstructionIllustration : public Component
{
public:
    /// Lays the bubbles out and moves the new piece to its place. Without a sketch the piece stands alone.
    void Show(InstructionPopupType argType);
    void Describe(FieldVisitor& fields) override;

private:
    void Place(char argCharacter, Vector2 argPosition);

    std::shared_ptr<InstructionSketches> sketches;
    Ref<RectTransform> bubbles;
    Ref<RectTransform> newPiece;
    std::shared_ptr<Template> bystanderPrefab;
    std::shared_ptr<Template> affectedPrefab;
    float bubbleSize = 200; // canvas units
};

} // namespace vorpex

// A text's glyphs in their order, before lines are made of them.
#pragma once

#include "platform/text/TextLayout.h"
#include "platform/text/TextTags.h"

#include <memory>
#include <vector>

namespace vorpex
{

/// A glyph, a picture or a line end. Lengths are em of its run's size.
struct TextItem {
    const TextRun* run = nullptr;
    const Font* font = nullptr;
    std::uint32_t glyph = 0;
    int character = 0;
    float advance = 0;
    float trailing = 0; // the part of the advance that doesn't count at a line's end
    Vector2 offset;
    bool isSpace = false;
    bool isSoftHyphen = false; // only there at the end of a line
    bool isLineEnd = false;
    bool mayBreakBefore = false;  // a new line may begin here
    bool beginsCharacter = false; // a word too long for its line may be broken here
};

/// The items point into the tagged text and to the fonts, of which the first is the text's own.
std::vector<TextItem> MakeItems(const TaggedText& text, const TextStyle& style,
                                std::vector<std::shared_ptr<const Font>>& fonts);

/// Three dots that look like the item before them.
std::vector<TextItem> MakeEllipsis(const TextItem& before, const Font& font);

} // namespace vorpex

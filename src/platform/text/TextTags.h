// Separates a text's words from its tags.
#pragma once

#include "platform/base/Geometry.h"
#include "platform/text/SpriteSet.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace vorpex
{

/// Characters that follow each other and look alike.
struct TextRun {
    int begin = 0;
    int end = 0;
    float size = 1; // of the text's own size, or in the box's units when `hasFixedSize`
    bool hasFixedSize = false;
    bool isBold = false;
    bool isSlanted = false;
    bool isUnderlined = false;
    std::optional<Color> color;
    int link = -1;                             // index into TaggedText::links
    const SpriteSet::Entry* picture = nullptr; // then the run is a single U+FFFC
};

struct TaggedText {
    std::u16string characters;
    std::vector<TextRun> runs; // without gaps
    std::vector<std::string> links;
    std::vector<std::shared_ptr<SpriteSet>> sets; // keeps the pictures alive
};

/// See TextStyle for the tags.
TaggedText ReadTags(std::string_view text, const std::shared_ptr<SpriteSet>& sprites);
TaggedText WithoutTags(std::string_view text);

/// "red", "#FF8000", "#FF800080".
std::optional<Color> ColorFromText(std::string_view text);

} // namespace vorpex

/*
 * Splits a text into UTF-16 characters and runs of equal look. ReadTags goes from one "<" to the
 * next: it adds the words before it in the look in force, then reads the tag and applies it, which
 * changes the look of the words to come. Opening tags put the look before them on a stack, where
 * closing tags find what to bring back. Whatever is refused as a tag stays in the text. Runs hold
 * positions in the converted characters, not in the bytes of the source.
 */
#include "platform/text/TextTags.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/scene/FieldReader.h"

#include <charconv>
#include <cmath>

namespace vorpex
{
namespace
{

/// What stands between "<" and ">": `size=120%`, `/b`, `sprite="Icons" name=Coin`.
struct Tag {
    // These are views into the text given to Read, which must outlive the tag.
    std::string_view name;
    std::string_view value; // behind the name's own "="
    std::string_view rest;  // further attributes
    bool isClosing = false;

    /// The value of a further attribute; nothing when it is absent.
    std::optional<std::string_view> Attribute(std::string_view wanted) const
    {
        std::string_view left = rest;
        while (!left.empty()) {
            const std::size_t equals = left.find('=');
            if (equals == std::string_view::npos)
                return std::nullopt;
            // Trim drops the space that is left in front after the tag's name or a quoted value.
            const std::string_view attribute = Trim(left.substr(0, equals));
            left.remove_prefix(equals + 1);
            const std::string_view found = TakeValue(left);
            if (EqualsIgnoringCase(attribute, wanted))
                return found;
        }
        return std::nullopt;
    }

    /// Takes a value with or without quotes from the front.
    static std::string_view TakeValue(std::string_view& text)
    {
        const bool isQuoted = !text.empty() && (text[0] == '"' || text[0] == '\'');
        // A quoted value ends at the same kind of quote and may hold spaces; another ends at the
        // first space. Without such an end, all that is left is taken.
        const std::size_t end = isQuoted ? text.find(text[0], 1) : text.find(' ');
        // For `"Icons" name=Coin` the end is 6, so the five letters from 1 on are the value and `
        // name=Coin` remains.
        const std::string_view value = text.substr(isQuoted ? 1 : 0, isQuoted ? end - 1 : end);
        text.remove_prefix(end == std::string_view::npos ? text.size() : end + 1);
        return value;
    }

    static Tag Read(std::string_view inside)
    {
        Tag tag;
        tag.isClosing = inside.starts_with('/');
        if (tag.isClosing)
            inside.remove_prefix(1);
        const std::size_t nameEnd = inside.find_first_of(" =");
        tag.name = inside.substr(0, nameEnd);
        if (nameEnd == std::string_view::npos)
            return tag;
        inside.remove_prefix(nameEnd);
        if (inside[0] == '=') {
            inside.remove_prefix(1);
            tag.value = TakeValue(inside);
        }
        tag.rest = inside;
        return tag;
    }
};

// Keeps sizes finite, and a sprite's index small enough to convert to int.
constexpr float LARGEST_NUMBER = 10000;

/// Nothing for what is no number ("nan" neither) and for one beyond any use.
std::optional<float> ReadNumber(std::string_view text)
{
    float number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // Reading stops at the first character that doesn't belong to a number, so `12px` ends early
    // and is refused.
    const bool isWhole = error == std::errc() && end == text.data() + text.size();
    return isWhole && std::abs(number) <= LARGEST_NUMBER ? std::optional(number) : std::nullopt;
}

// Serves for one text, since Read moves the result out. The sprite set is held by reference, so
// the caller's pointer must outlive the reader.
class TagReader
{
public:
    explicit TagReader(const std::shared_ptr<SpriteSet>& argSprites) : sprites(argSprites) {}

    TaggedText Read(std::string_view text)
    {
        std::size_t wordsBegin = 0;
        for (std::size_t at = text.find('<'); at != std::string_view::npos; at = text.find('<', at)) {
            // Another "<" before the ">" means that this one opens no tag: in `1<2<b>x` the first
            // stays text, while `<b>` still counts.
            const std::size_t close = text.find_first_of("<>", at + 1);
            const bool isWhole = close != std::string_view::npos && text[close] == '>';
            // Must come before Apply, because these words still have the old look.
            Add(text.substr(wordsBegin, at - wordsBegin));
            wordsBegin = at;
            if (isWhole && Apply(Tag::Read(text.substr(at + 1, close - at - 1))))
                wordsBegin = close + 1;
            // Continues behind an applied tag, else one character further, so that a refused "<"
            // isn't found again.
            at = std::max(wordsBegin, at + 1);
        }
        Add(text.substr(wordsBegin));
        return std::move(result);
    }

private:
    // Appends the words as a run of their own in the current look. Empty words add none, so tags
    // side by side leave no empty runs.
    void Add(std::string_view words)
    {
        if (words.empty())
            return;
        TextRun run = look;
        run.begin = static_cast<int>(result.characters.size());
        result.characters += ToUtf16(words);
        run.end = static_cast<int>(result.characters.size());
        result.runs.push_back(run);
    }

    /// False when it is no tag after all.
    bool Apply(const Tag& tag)
    {
        const auto is = [&tag](std::string_view name) { return EqualsIgnoringCase(tag.name, name); };
        if (is("b"))
            return Set(tag, &TextRun::isBold, true);
        if (is("i"))
            return Set(tag, &TextRun::isSlanted, true);
        if (is("u"))
            return Set(tag, &TextRun::isUnderlined, true);
        if (is("color"))
            return SetColor(tag);
        if (is("size"))
            return SetSize(tag);
        if (is("link"))
            return SetLink(tag);
        if (is("sprite"))
            return !tag.isClosing && AddPicture(tag);
        if (is("br"))
            Add("\n");
        return is("br");
    }

    /// Opening tags remember the look before them; the closing one of the same name brings its part back.
    template <class T> bool Set(const Tag& tag, T TextRun::* part, T value)
    {
        static_assert(!std::is_reference_v<T>);
        if (!tag.isClosing) {
            open.push_back({std::string(tag.name), look});
            look.*part = value;
        } else if (const auto before = TakeOpen(tag.name)) {
            // Brings back this part alone, as tags that are still open may have changed others: in
            // `<b>x<i>y</b>z</i>` the z is slanted but no longer bold.
            look.*part = (*before).*part;
        }
        // A closing tag that was never opened changes nothing, but still vanishes from the text.
        return true;
    }

    // Takes the innermost open tag of this name and leaves the others open, whatever their order.
    std::optional<TextRun> TakeOpen(std::string_view name)
    {
        for (std::size_t i = open.size(); i-- > 0;) {
            if (!EqualsIgnoringCase(open[i].name, name))
                continue;
            const TextRun before = open[i].before;
            open.erase(open.begin() + static_cast<std::ptrdiff_t>(i));
            return before;
        }
        return std::nullopt;
    }

    bool SetColor(const Tag& tag)
    {
        const auto color = ColorFromText(tag.value);
        // An opening tag with an unreadable colour is refused before Set, so it leaves nothing on
        // the stack.
        return (tag.isClosing || color) && Set(tag, &TextRun::color, color);
    }

    bool SetSize(const Tag& tag)
    {
        if (tag.isClosing) {
            // The size means nothing without its unit, so both come back together; Set would
            // restore only one.
            if (const auto before = TakeOpen(tag.name)) {
                look.size = before->size;
                look.hasFixedSize = before->hasFixedSize;
            }
            return true;
        }
        const bool isPart = tag.value.ends_with('%');
        const auto number = ReadNumber(tag.value.substr(0, tag.value.size() - (isPart ? 1 : 0)));
        if (!number || *number <= 0)
            return false;
        // A percentage refers to the surrounding size: 50% inside `<size=40>` gives 20, still in
        // the box's units, and inside `<size=120%>` it gives 0.6 of the text's own size. Set also
        // saves the look, so `hasFixedSize` may change only afterwards.
        Set(tag, &TextRun::size, isPart ? std::min(look.size * *number / 100, LARGEST_NUMBER) : *number);
        look.hasFixedSize = look.hasFixedSize || !isPart;
        return true;
    }

    bool SetLink(const Tag& tag)
    {
        if (!tag.isClosing)
            result.links.emplace_back(tag.value);
        // An opening tag gets the index of the link just added. For a closing one Set ignores this
        // value and returns to the link around it, or to -1.
        return Set(tag, &TextRun::link, static_cast<int>(result.links.size()) - 1);
    }

    bool AddPicture(const Tag& tag)
    {
        const auto set = tag.value.empty()
                             ? sprites
                             : AssetLibrary::Shared().Load<SpriteSet>("sprites/" + std::string(tag.value));
        const auto name = tag.Attribute("name");
        const auto index = ReadNumber(tag.Attribute("index").value_or(""));
        const SpriteSet::Entry* entry = nullptr;
        // A name takes precedence over an index.
        if (set && (name || index))
            entry = name ? set->Find(*name) : set->At(static_cast<int>(*index));
        if (!entry) {
            LogWarning("A text wants the picture " +
                       std::string(name.value_or(tag.Attribute("index").value_or("?"))) +
                       (set ? ", which sprite set \"" + set->AssetPath() + "\" lacks."
                            : ", but has no sprite set."));
            // The tag counts as handled, so the text shows neither a picture nor the tag.
            return true;
        }
        Add("\uFFFC");
        // Marks the run just added and not the look, else the words after it would become pictures
        // too.
        result.runs.back().picture = entry;
        result.sets.push_back(set);
        return true;
    }

    const std::shared_ptr<SpriteSet>& sprites;
    TaggedText result;
    TextRun look; // of the next words
    struct Opened {
        std::string name;
        TextRun before;
    };
    std::vector<Opened> open;
};

} // namespace

TaggedText ReadTags(std::string_view text, const std::shared_ptr<SpriteSet>& sprites)
{
    return TagReader(sprites).Read(text);
}

TaggedText WithoutTags(std::string_view text)
{
    TaggedText result{ToUtf16(text), {}, {}, {}};
    // One run covers everything, even an empty text, for which ReadTags gives no run at all.
    result.runs.push_back({0, static_cast<int>(result.characters.size())});
    return result;
}

std::optional<Color> ColorFromText(std::string_view text)
{
    constexpr struct {
        std::string_view name;
        Color32 color;
    } NAMES[] = {
        {"black", {0, 0, 0}},       {"blue", {0, 0, 255}},          {"green", {0, 128, 0}},
        {"grey", {128, 128, 128}},  {"lightblue", {173, 216, 230}}, {"orange", {255, 128, 0}},
        {"purple", {160, 32, 240}}, {"red", {255, 0, 0}},           {"white", {255, 255, 255}},
        {"yellow", {255, 235, 4}},
    };
    for (const auto& known : NAMES)
        if (EqualsIgnoringCase(known.name, text))
            return ToColor(known.color);

    return ParseColor(text);
}

} // namespace vorpex

/*
 * Stores, reads and writes JSON values. Objects are vectors of members, so order is kept and a
 * lookup scans them one after the other. For output, Writer walks a value recursively and appends
 * to one string. For input, the nlohmann reader sends events to Builder, which keeps a stack of
 * open containers and hands each finished one to its parent. Builder's depth limit also bounds the
 * recursion that later writes or frees a parsed value.
 */
#include "platform/base/Json.h"

#include "platform/base/Numbers.h"
#include "platform/base/Text.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <unordered_map>

namespace vorpex
{

// These are defined here because the member vector needs the complete Json type, which the header
// declares only after JsonObject.
JsonObject::JsonObject() = default;
JsonObject::JsonObject(const JsonObject&) = default;
JsonObject::JsonObject(JsonObject&&) noexcept = default;
JsonObject& JsonObject::operator=(const JsonObject&) = default;
JsonObject& JsonObject::operator=(JsonObject&&) noexcept = default;
JsonObject::~JsonObject() = default;

JsonObject::JsonObject(std::initializer_list<Member> list) : JsonObject(std::vector<Member>(list)) {}

JsonObject::JsonObject(std::vector<Member> list) : members(std::move(list))
{
    // Sorts views of the keys, not the members, so the usual case without repeats finishes with
    // the order untouched and no key copied.
    std::vector<std::string_view> keys;
    keys.reserve(members.size());
    for (const Member& member : members)
        keys.push_back(member.first);
    std::ranges::sort(keys);
    if (std::ranges::adjacent_find(keys) == keys.end())
        return;
    // Maps each key to its index in the rebuilt vector. It owns copies of the keys, since the
    // members are moved away during the loop.
    std::unordered_map<std::string, std::size_t> places;
    // Refills the emptied vector; a repeated key overwrites the value at its first place. Thus
    // a=1, b=2, a=3 becomes a=3, b=2.
    for (Member& member : std::exchange(members, {})) {
        const auto [place, isNew] = places.emplace(member.first, members.size());
        if (isNew)
            members.push_back(std::move(member));
        else
            members[place->second].second = std::move(member.second);
    }
}

std::vector<JsonObject::Member>::const_iterator JsonObject::begin() const
{
    return members.begin();
}

std::vector<JsonObject::Member>::const_iterator JsonObject::end() const
{
    return members.end();
}

std::vector<JsonObject::Member>::iterator JsonObject::begin()
{
    return members.begin();
}

std::vector<JsonObject::Member>::iterator JsonObject::end()
{
    return members.end();
}

std::size_t JsonObject::size() const
{
    return members.size();
}

const Json* JsonObject::Find(std::string_view key) const
{
    // The pointer refers into the vector, so adding or erasing members can invalidate it.
    const auto member = std::ranges::find(members, key, &Member::first);
    return member == members.end() ? nullptr : &member->second;
}

Json* JsonObject::Find(std::string_view key)
{
    return const_cast<Json*>(std::as_const(*this).Find(key));
}

Json& JsonObject::operator[](std::string_view key)
{
    if (Json* value = Find(key))
        return *value;
    // Adding may move all members, so references from earlier calls must not be kept across a new
    // key.
    return members.emplace_back(std::string(key), Json()).second;
}

bool JsonObject::erase(std::string_view key)
{
    // Later members move up and keep their order. The result tells whether the key was there.
    return std::erase_if(members, [&](const Member& member) { return member.first == key; }) > 0;
}

// Compares members in order, so the same members in another order are unequal.
bool JsonObject::operator==(const JsonObject&) const = default;

Json::Kind Json::GetKind() const
{
    // Indexed by the variant's alternative, so this table must follow the order of the types in
    // `value`. Real stands twice, for float and double.
    constexpr Kind KINDS[] = {Kind::Null, Kind::Bool, Kind::Integer, Kind::Real,
                              Kind::Real, Kind::Text, Kind::Array,   Kind::Object};
    return KINDS[value.index()];
}

std::optional<double> Json::AsReal() const
{
    // Integers beyond 2^53 may be rounded here, which is why LongOr asks for the integer first.
    if (const auto* integer = std::get_if<std::int64_t>(&value))
        return static_cast<double>(*integer);
    if (const auto* real = std::get_if<float>(&value))
        return *real;
    if (const auto* real = std::get_if<double>(&value))
        return *real;
    return std::nullopt;
}

bool Json::BoolOr(bool fallback) const
{
    const bool* flag = AsBool();
    return flag ? *flag : fallback;
}

int Json::IntOr(int fallback) const
{
    // Lies outside the range of int, so a value that LongOr can't deliver fails the check below
    // just like one too large for int. -3.7 gives -3, while 3000000000 gives the fallback.
    constexpr std::int64_t OUTSIDE = std::numeric_limits<std::int64_t>::max();
    const std::int64_t number = LongOr(OUTSIDE);
    return std::in_range<int>(number) ? static_cast<int>(number) : fallback;
}

std::int64_t Json::LongOr(std::int64_t fallback) const
{
    if (const std::int64_t* integer = AsInteger())
        return *integer;
    const std::optional<double> real = AsReal();
    // -2^63 fits and 2^63 doesn't, hence the uneven comparisons. NaN fails both, so the cast only
    // sees values it can represent.
    const bool fits = real && *real >= -0x1p63 && *real < 0x1p63;
    return fits ? static_cast<std::int64_t>(*real) : fallback;
}

float Json::FloatOr(float fallback) const
{
    const std::optional<double> real = AsReal();
    // NaN and infinities fail this comparison too and give the fallback, as does 1e39.
    const bool fits = real && std::abs(*real) <= std::numeric_limits<float>::max();
    return fits ? static_cast<float>(*real) : fallback;
}

std::string Json::TextOr(std::string_view fallback) const
{
    const std::string* text = AsText();
    return text ? *text : std::string(fallback);
}

const Json& Json::operator[](std::string_view key) const
{
    // Lives as long as the program, so lookups can be chained: json["a"]["b"] yields null even
    // when "a" is absent.
    static const Json null;
    const JsonObject* object = AsObject();
    const Json* member = object ? object->Find(key) : nullptr;
    return member ? *member : null;
}

namespace
{

void AppendText(std::string& out, std::string_view text)
{
    // Readers refuse a whole file for one damaged character.
    std::string sound;
    // Pure ASCII skips the conversion. `text` then views `sound`, which therefore has to be
    // declared outside this statement to outlive the loop.
    if (std::ranges::any_of(text, [](char c) { return static_cast<unsigned char>(c) >= 0x80; }))
        text = sound = ToUtf8(ToUtf32(text));
    out += '"';
    for (const char c : text) {
        switch (c) {
        case '"':
            out += "\\\"";
            break;
        case '\\':
            out += "\\\\";
            break;
        case '\n':
            out += "\\n";
            break;
        case '\r':
            out += "\\r";
            break;
        case '\t':
            out += "\\t";
            break;
        case '\b':
            out += "\\b";
            break;
        case '\f':
            out += "\\f";
            break;
        default:
            if (static_cast<unsigned char>(c) < 0x20) {
                constexpr char DIGITS[] = "0123456789abcdef";
                out += "\\u00";
                out += DIGITS[c >> 4];
                out += DIGITS[c & 15];
            } else {
                out += c;
            }
        }
    }
    out += '"';
}

template <class Real> void AppendReal(std::string& out, Real number)
{
    // JSON has no form for what isn't a number.
    out += std::isfinite(number) ? ShortestText(number) : "null";
}

/// Writes compactly, or over several lines when `isIndented`.
class Writer
{
public:
    explicit Writer(bool argIsIndented) : isIndented(argIsIndented) {}

    // AppendValue picks among these overloads by the variant's current type, so each alternative
    // needs its own.
    void Append(std::monostate) { out += "null"; }
    void Append(bool flag) { out += flag ? "true" : "false"; }
    void Append(std::int64_t number) { out += std::to_string(number); }
    // Without this overload a float would silently be promoted to double and lose its 32-bit form.
    void Append(float number) { AppendReal(out, number); }
    void Append(double number) { AppendReal(out, number); }
    void Append(const std::string& text) { AppendText(out, text); }
    void Append(const JsonArray& array)
    {
        AppendItems('[', ']', array, [this](const Json& item) { AppendValue(item); });
    }
    void Append(const JsonObject& object)
    {
        AppendItems('{', '}', object, [this](const JsonObject::Member& member) {
            AppendText(out, member.first);
            out += isIndented ? ": " : ":";
            AppendValue(member.second);
        });
    }
    void AppendValue(const Json& json)
    {
        json.Visit([this](const auto& value) { Append(value); });
    }

    std::string out;

private:
    template <class Items, class AppendItem>
    void AppendItems(char open, char close, const Items& items, AppendItem appendItem)
    {
        out += open;
        ++depth;
        bool isFirst = true;
        for (const auto& item : items) {
            if (!isFirst)
                out += ',';
            // Each item starts its own line after the comma. The closing bracket gets a line only
            // if there were items, so empty containers stay "[]" or "{}".
            isFirst = false;
            BreakLine();
            appendItem(item);
        }
        // Lowered before the last break, so the closing bracket lines up with the line that opened
        // it.
        --depth;
        if (!isFirst)
            BreakLine();
        out += close;
    }

    void BreakLine()
    {
        if (isIndented)
            out.append("\n").append(depth * 2, ' ');
    }

    bool isIndented;
    std::size_t depth = 0;
};

/// Builds our values from the reader's events.
class Builder : public nlohmann::json_sax<nlohmann::json>
{
public:
    // Keeps only a view, used to locate errors; the text must outlive the builder.
    explicit Builder(std::string_view argText) : text(argText) {}

    bool null() override { return Add(Json()); }
    bool boolean(bool flag) override { return Add(Json(flag)); }
    bool number_integer(number_integer_t number) override { return Add(Json(number)); }
    bool number_unsigned(number_unsigned_t number) override
    {
        // Non-negative integers arrive here. Those up to 2^63 - 1 stay integers; larger ones
        // become doubles and may lose digits.
        if (std::in_range<std::int64_t>(number))
            return Add(Json(static_cast<std::int64_t>(number)));
        return Add(Json(static_cast<double>(number)));
    }
    // Reals are always read as double, even if they were written from a float.
    bool number_float(number_float_t number, const string_t&) override { return Add(Json(number)); }
    bool string(string_t& value) override { return Add(Json(std::move(value))); }
    bool binary(binary_t&) override { return false; }
    bool start_object(std::size_t) override { return Open(); }
    bool start_array(std::size_t) override { return Open(); }
    bool key(string_t& name) override
    {
        // Waits in the object's level until the value is complete, even if that value is itself a
        // container.
        open.back().key = std::move(name);
        return true;
    }
    // The members are moved out before Close removes their level. JsonObject settles repeated
    // keys, so the last value wins.
    bool end_object() override { return Close(JsonObject(std::move(open.back().members))); }
    bool end_array() override { return Close(std::move(open.back().items)); }

    bool parse_error(std::size_t position, const std::string&,
                     const nlohmann::json::exception& error) override
    {
        const std::string_view read = text.substr(0, position > 0 ? position - 1 : 0);
        const auto line = std::ranges::count(read, '\n') + 1;
        const std::size_t lineStart = read.rfind('\n') + 1; // 0 without a line break
        // The reader's own text repeats the place; what went wrong stands behind it.
        std::string_view reason = error.what();
        if (const std::size_t colon = reason.find(": "); colon != std::string_view::npos)
            reason.remove_prefix(colon + 2);
        message = "line " + std::to_string(line) + ", column " + std::to_string(read.size() - lineStart + 1) +
                  ": " + std::string(reason);
        return false;
    }

    Json root;
    std::string message;

private:
    /// An object's members, or the items of an array.
    struct Level {
        std::vector<JsonObject::Member> members;
        std::optional<std::string> key; // of the member that comes next
        JsonArray items;
    };

    bool Add(Json value)
    {
        // With nothing open, the value is the root. A pending key marks the innermost level as an
        // object; otherwise it is an array. Taking the key also clears it for the next member.
        if (open.empty())
            root = std::move(value);
        else if (Level& level = open.back(); level.key)
            level.members.emplace_back(*std::exchange(level.key, {}), std::move(value));
        else
            level.items.push_back(std::move(value));
        return true;
    }

    bool Open()
    {
        // Values are freed and written by recursion, so hostile nesting must not get in.
        constexpr std::size_t DEEPEST = 500;
        // 500 open levels are accepted and the next is refused. Returning false stops the reader,
        // so `message` is set here.
        if (open.size() >= DEEPEST) {
            message = "the values are nested too deeply";
            return false;
        }
        open.emplace_back();
        return true;
    }

    bool Close(Json done)
    {
        // The finished level must go first, so that Add files the value in its parent. `done`
        // already owns the contents.
        open.pop_back();
        return Add(std::move(done));
    }

    std::string_view text;
    // The innermost container stands last.
    std::vector<Level> open;
};

} // namespace

std::string Json::Write() const
{
    Writer writer(false);
    writer.AppendValue(*this);
    return std::move(writer.out);
}

std::string Json::WriteIndented() const
{
    Writer writer(true);
    writer.AppendValue(*this);
    // Ends the text with a line break, which Write leaves out.
    writer.out += '\n';
    return std::move(writer.out);
}

Json Json::Parse(std::string_view text, Comments comments)
{
    Builder builder(text);
    // The `true` demands that nothing but white space, or comments if allowed, follows the value.
    const bool isWhole =
        nlohmann::json::sax_parse(text.begin(), text.end(), &builder, nlohmann::json::input_format_t::json,
                                  true, comments == Comments::Allowed);
    if (!isWhole)
        throw JsonError("Broken JSON: " + builder.message);
    return std::move(builder.root);
}

std::optional<Json> Json::TryParse(std::string_view text)
{
    try {
        // Uses the default, so comments count as broken text here. Exceptions other than JsonError
        // still reach the caller.
        return Parse(text);
    } catch (const JsonError&) {
        return std::nullopt;
    }
}

} // namespace vorpex

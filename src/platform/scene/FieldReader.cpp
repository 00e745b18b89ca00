/*
 * Walks a JSON tree in step with the Describe of a record. A stack of levels mirrors the walk:
 * EnterField and EnterItem push the JSON member or item, the Value functions read the top one, and
 * LeaveField pops it after reporting members that nobody asked for. The names on the stack also
 * form the place in each complaint. A value of the wrong kind is reported and leaves its field
 * alone, so reading goes on. List must be asked before EnterItem, since it tells how many items
 * there are.
 */
#include "platform/scene/FieldReader.h"

#include "platform/base/Ranges.h"
#include "platform/base/TypeName.h"
#include "platform/scene/DataAsset.h"

#include <charconv>

namespace vorpex
{

std::optional<Color> ParseColor(std::string_view text)
{
    if (text == "white")
        return Color::White();
    if (text == "black")
        return Color::Black();
    if (text == "clear")
        return Color::Clear();
    // The size is tested first, so text[0] isn't touched for an empty text.
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#')
        return std::nullopt;
    unsigned value = 0;
    // Parsing stops at the first character that is no hex digit, so the end must be reached too:
    // "#12345G" is refused.
    const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), value, 16);
    if (error != std::errc() || end != text.data() + text.size())
        return std::nullopt;
    // Six digits mean opaque: "#FFD65A" becomes 0xFFD65AFF, which splits into FF, D6, 5A and FF
    // below.
    if (text.size() == 7)
        value = value << 8 | 0xFF;
    const auto channel = [value](int shift) { return static_cast<std::uint8_t>(value >> shift); };
    return ToColor(Color32{channel(24), channel(16), channel(8), channel(0)});
}

// The reader keeps a pointer to `source`, which must outlive it. The bottom level counts as a
// record from the start, so a source that is no object is reported once, here, and not again by
// EnterField.
FieldReader::FieldReader(const Json& source, std::string argPlace, Report argReport,
                         UnknownFields argUnknownFields)
    : levels{{&source, {}, {}, true}}, place(std::move(argPlace)), report(std::move(argReport)),
      unknownFields(argUnknownFields)
{
    if (!source.AsObject())
        Complain("must be an object: { … }");
}

std::string FieldReader::Place() const
{
    std::string where = place;
    for (const Level& level : levels)
        where += level.name;
    return where;
}

void FieldReader::Complain(const std::string& problem) const
{
    report(Place(), problem);
}

bool FieldReader::EnterField(std::string_view name)
{
    Level& level = levels.back();
    const JsonObject* object = level.json->AsObject();
    if (!object) {
        // The exchange lets a level complain once, however many fields are then asked of it.
        if (!std::exchange(level.isRecord, true))
            Complain("must be an object: { … }");
        return false;
    }
    level.isRecord = true;
    // Noted even if the member is absent. It is a view, so the text of the name must live as long
    // as the level.
    level.used.push_back(name);
    const Json* member = object->Find(name);
    if (!member)
        return false;
    // This may move the levels in memory, so `level` must not be used afterwards.
    levels.push_back({member, "." + std::string(name), {}});
    return true;
}

void FieldReader::LeaveField()
{
    // Must come before the pop, as it looks at the top level and names its place.
    ReportUnused();
    levels.pop_back();
}

void FieldReader::EnterItem(std::size_t index)
{
    // Works only on a list, and for an index below what List returned.
    levels.push_back({&Here().AsArray()->at(index), "[" + std::to_string(index) + "]", {}});
}

std::size_t FieldReader::List(std::size_t size)
{
    if (const JsonArray* array = Here().AsArray())
        return array->size();
    // The 0 that follows empties a vector field, while a std::array keeps its items.
    Complain("must be a list: [ … ]");
    static_cast<void>(size);
    return 0;
}

void FieldReader::ReportUnused() const
{
    const Level& level = levels.back();
    const JsonObject* object = level.json->AsObject();
    // A level whose fields nobody asked for isn't checked: an object kept as a text, say, has no
    // unknown members.
    if (!object || !level.isRecord || unknownFields == UnknownFields::Ignore)
        return;
    for (const auto& [name, value] : *object)
        if (!Contains(level.used, name))
            Complain("has no field \"" + name + "\"");
}

void FieldReader::Value(bool& value)
{
    if (const bool* read = Here().AsBool())
        value = *read;
    else
        Complain("must be true or false");
}

void FieldReader::Value(std::int64_t& value)
{
    if (const std::int64_t* read = Here().AsInteger())
        value = *read;
    else
        Complain("must be a whole number");
}

void FieldReader::Value(float& value)
{
    if (const auto read = Here().AsReal())
        value = static_cast<float>(*read);
    else
        Complain("must be a number");
}

void FieldReader::Value(double& value)
{
    if (const auto read = Here().AsReal())
        value = *read;
    else
        Complain("must be a number");
}

void FieldReader::Value(std::string& value)
{
    // Lets a text field hold a whole JSON object or list, written out again as text.
    if (const std::string* read = Here().AsText())
        value = *read;
    else if (Here().AsObject() || Here().AsArray())
        value = Here().Write();
    else
        Complain("must be a text");
}

// Returns an empty vector after complaining, which callers take as failure, so `fewest` must be at
// least 1. Items that are no numbers are dropped and show up as a difference in length: [1, "a",
// 3] yields two numbers for three items and is refused.
std::vector<float> FieldReader::Numbers(std::size_t fewest, std::size_t most, const char* wanted)
{
    std::vector<float> numbers;
    if (const JsonArray* array = Here().AsArray())
        for (const Json& item : *array)
            if (const auto number = item.AsReal())
                numbers.push_back(static_cast<float>(*number));
    const JsonArray* array = Here().AsArray();
    if (array && numbers.size() == array->size() && numbers.size() >= fewest && numbers.size() <= most)
        return numbers;
    Complain(std::string("must be ") + wanted);
    return {};
}

void FieldReader::Value(Vector2& value)
{
    if (const auto both = Here().AsReal())
        value = {static_cast<float>(*both), static_cast<float>(*both)};
    else if (const auto read = Numbers(2, 2, "[x, y]"); !read.empty())
        value = {read[0], read[1]};
}

void FieldReader::Value(Vector3& value)
{
    // One number is a scale and leaves depth at 1, while a list of two is completed with 0: 2
    // gives (2, 2, 1), but [2, 3] gives (2, 3, 0).
    if (const auto scale = Here().AsReal())
        value = {static_cast<float>(*scale), static_cast<float>(*scale), 1};
    else if (const auto read = Numbers(2, 3, "[x, y] or [x, y, z]"); !read.empty())
        value = {read[0], read[1], read.size() > 2 ? read[2] : 0};
}

void FieldReader::Value(Color& value)
{
    if (const std::string* text = Here().AsText()) {
        if (const auto color = ParseColor(*text))
            value = *color;
        else
            Complain("must be a colour like \"#FFD65A\", not \"" + *text + "\"");
    } else if (const auto read = Numbers(3, 4, "a colour like \"#FFD65A\" or [r, g, b, a]"); !read.empty()) {
        // Without a fourth number the colour is opaque.
        value = {read[0], read[1], read[2], read.size() > 3 ? read[3] : 1};
    }
}

void FieldReader::Value(Rect& value)
{
    if (const auto read = Numbers(4, 4, "[x, y, width, height]"); !read.empty())
        value = {read[0], read[1], read[2], read[3]};
}

void FieldReader::EnumValue(std::int64_t& value, std::span<const EnumName> names)
{
    const std::string* text = Here().AsText();
    const std::int64_t* number = Here().AsInteger();
    // Names and numbers are both accepted, but a number must belong to a named value, or it is
    // refused like an unknown name.
    if (text && ValueOf(names, *text)) {
        value = *ValueOf(names, *text);
    } else if (number && !NameOf(names, *number).empty()) {
        value = *number;
    } else {
        constexpr std::size_t MOST_TO_LIST = 20;
        // Up to 20 names are spelled out in the complaint; with 21 it just says "a known name".
        std::string choice = names.size() > MOST_TO_LIST ? "a known name" : "one of";
        for (std::size_t i = 0; i < names.size() && names.size() <= MOST_TO_LIST; ++i)
            choice += (i == 0 ? " " : ", ") + std::string(names[i].name);
        Complain("must be " + choice + ", not " + Here().Write());
    }
}

SceneObject* FieldReader::FindObject(const std::string&, std::string& problem)
{
    // The fallback for readers without a scene to search; an override gives paths their meaning.
    problem = "can't refer to a scene object from here";
    return nullptr;
}

void FieldReader::Reference(ReferenceSlot& slot)
{
    const std::string* path = Here().AsText();
    // Null and "" both clear the reference on purpose and are no mistake.
    if (Here().IsNull() || (path && path->empty())) {
        slot.PointAt(nullptr);
        return;
    }
    if (!path)
        return Complain("must be the path of an object");
    std::string problem;
    SceneObject* object = FindObject(*path, problem);
    // An unknown object leaves the reference as it was, but one without the wanted component
    // leaves it null, because PointAt clears first.
    if (!object)
        Complain(problem);
    else if (!slot.PointAt(object))
        Complain("\"" + *path + "\" has no " + TypeName(slot.WantedType()));
}

void FieldReader::AssetValue(AssetSlot& slot)
{
    const std::string* path = Here().AsText();
    std::shared_ptr<Asset> asset;
    std::string problem;
    if (Here().IsNull() || (path && path->empty())) {
        slot.Set(nullptr);
        return;
    }
    // A path is looked up within the slot's family. An object in place is accepted just for the
    // DataAsset family, and gets this place and report so that its own mistakes are told with
    // them.
    if (path)
        asset = AssetLibrary::Shared().TryLoad(slot.Family(), *path, problem);
    else if (Here().AsObject() && slot.Family() == AssetFamily<DataAsset>())
        asset = DataAssetTypes::Read(Here(), Place(), report);
    else
        return Complain("must be the path of an asset");
    // A record in place that comes back null brings no further complaint here. Set can still
    // refuse an asset that loaded, when the field wants a more specific type.
    if (path && !asset)
        Complain(problem);
    else if (asset && !slot.Set(asset))
        Complain("must be a " + TypeName(slot.WantedType()) + ", not a " + TypeName(typeid(*asset)));
}

} // namespace vorpex

// The values of a save, to be damaged one by one: also those in JSON texts, and in JSON texts inside these.
#pragma once

#include "core/device/KESUtilDevice.h"
#include "core/save/KESPlayerPrefs.h"
#include "platform/base/Json.h"
#include "platform/base/Text.h"
#include "platform/device/DataFolder.h"

#include <algorithm>
#include <limits>
#include <span>

namespace vorpex
{

// One way to spoil a value. Number and text stand side by side because the same damage is tried on
// every place, and the type found there decides which of them is used.
struct Damage {
    enum class Kind { Dropped, OtherKind, OtherValue };
    const char* name;
    Kind kind;
    double number = 0;     // in place of a number, as far as its type can hold it; a flag is turned over
    const char* text = ""; // in place of a text

    // Limits the number to the range of the type before the cast, since casting a double that is
    // out of range is undefined. So 1e300 becomes 2147483647 as an int, and -1 becomes 0 as an
    // unsigned number.
    template <class Number> Number As() const
    {
        using Limits = std::numeric_limits<Number>;
        // The largest 64-bit integer is rounded up when it becomes a double, to a number the type
        // can't hold. Equality must therefore be caught here as well.
        if (number >= static_cast<double>(Limits::max()))
            return Limits::max();
        // For floating types min() would be the smallest positive number, so the lower bound has
        // to be lowest().
        return static_cast<Number>(std::max(number, static_cast<double>(Limits::lowest())));
    }
};

// The texts are chosen for places where JSON is expected: nothing at all, a torn object, an empty
// object, an empty list, a bare number and null.
inline constexpr Damage DAMAGES[] = {
    {"Dropped", Damage::Kind::Dropped},
    {"OtherKind", Damage::Kind::OtherKind},
    {"Zero", Damage::Kind::OtherValue, 0, ""},
    {"MinusOne", Damage::Kind::OtherValue, -1, "{\"torn"},
    {"Million", Damage::Kind::OtherValue, 1e6, "{}"},
    {"Year9999", Damage::Kind::OtherValue, 3.1553e18, "[]"}, // as a date; the largest of the smaller types
    {"Largest", Damage::Kind::OtherValue, 1e300, "2147483647"},
    {"Smallest", Damage::Kind::OtherValue, -1e300, "null"},
};

// Derives from the game's own preferences to work on their dictionary directly and to read and
// write with their code. Places() lists the paths that Apply() understands. They fit the contents
// they were taken from, so a damage that removes something can make other paths invalid.
class SaveContents : private KESPlayerPrefs
{
public:
    struct Place {
        std::vector<std::string> path; // a key of the save, then names and indices in its JSON
        // True for an empty object or list, too.
        bool holdsOthers = false;
        std::string Name() const { return Join(path, "/"); }
    };

    /// What the last game has saved.
    SaveContents() : KESPlayerPrefs(KESUtil::GetPersistentDataPath()) { LoadPrefs(); }

    /// As JSON, each key has the number of its value's type, and the value.
    explicit SaveContents(const Json& json) : KESPlayerPrefs(KESUtil::GetPersistentDataPath())
    {
        const JsonObject* const object = json.AsObject();
        // Anything but an object gives an empty save, and entries that aren't pairs are left out.
        for (const auto& [key, entry] : object ? *object : JsonObject())
            if (const JsonArray* pair = entry.AsArray(); pair && pair->size() == 2)
                dictionary[key] = ValueOf((*pair)[0].IntOr(0), (*pair)[1]);
    }
    Json ToJson() const
    {
        JsonObject json;
        for (const auto& [key, stored] : dictionary) {
            // The number of the type is the index of the alternative in the variant, which
            // ValueOf() turns back into the same type.
            const auto add = [&, type = stored.index()](const auto& value) {
                // The visitor is compiled for every alternative, also for those that Json can't be
                // made from. These are left out of the result.
                if constexpr (std::is_constructible_v<Json, decltype(value)>)
                    json[key] = JsonArray{type, value};
            };
            std::visit(add, stored);
        }
        return json;
    }

    /// As a sound file, which the next game on this folder loads.
    void WriteTo(const Path& folder) const
    {
        // Must come before the copy is made, which asks for the current data path. The folder
        // stays set afterwards.
        SetDataFolder(folder);
        KESPlayerPrefs copy(KESUtil::GetPersistentDataPath());
        copy.Deserialize(Serialize());
        // The copy was filled from a text and not key by key, so it is marked by hand as having
        // something to save.
        copy.dictionaryChanged = true;
        copy.SavePrefs();
    }
    using KESPlayerPrefs::Serialize;

    /// Each one before those inside it.
    std::vector<Place> Places() const
    {
        std::vector<Place> places;
        for (const auto& [key, value] : dictionary) {
            const std::string* text = std::get_if<std::string>(&value);
            // Only a text can have places inside it. Any other value is passed as an empty Json
            // and gives just the place of its key.
            AddPlaces({key}, text ? Json(*text) : Json(), places);
        }
        return places;
    }

    // A path of one element damages the stored value itself, where another kind means 7 for a text
    // and "seven" for the rest. A longer path leads into the JSON of a text. An unknown key
    // throws.
    void Apply(const Damage& damage, const std::vector<std::string>& path)
    {
        KESStorageValue* value = dictionary.Find(path.front());
        if (!value)
            throw std::logic_error("The save has no " + path.front() + ".");
        if (path.size() > 1) {
            // Throws if the key doesn't hold a text. ApplyInside() leaves a text a text, so it can
            // be stored again right after.
            Json text = std::get<std::string>(*value);
            ApplyInside(damage, text, std::span(path).subspan(1));
            *value = *text.AsText();
        } else if (damage.kind == Damage::Kind::Dropped) {
            DeleteKey(path.front());
        } else if (damage.kind == Damage::Kind::OtherKind) {
            *value = std::holds_alternative<std::string>(*value) ? KESStorageValue(7) : std::string("seven");
        } else {
            std::visit([&damage](auto& held) { Replace(damage, held); }, *value);
        }
    }

private:
    // The reverse of ToJson(). The casts pick the unsigned alternatives, an unknown type is read
    // as a text, and a value that doesn't fit its type becomes zero, false or empty.
    static KESStorageValue ValueOf(int type, const Json& json)
    {
        switch (type) {
        case 2:
            return json.IntOr(0);
        case 3:
            return static_cast<std::uint32_t>(json.LongOr(0));
        case 4:
            return json.BoolOr(false);
        case 5:
            return json.FloatOr(0);
        case 6:
            return json.LongOr(0);
        case 7:
            return static_cast<std::uint64_t>(json.LongOr(0));
        default:
            return json.TextOr("");
        }
    }

    /// What a text holds, if that is an object or a list; else the value itself.
    static Json Opened(const Json& value)
    {
        // The text "12" is valid JSON as well, but stays a text, because it has no places inside.
        const std::optional<Json> inner = value.AsText() ? Json::TryParse(*value.AsText()) : std::nullopt;
        return inner && (inner->AsObject() || inner->AsArray()) ? *inner : value;
    }

    // A text and the object or list in it share one place, so the path has no element for the step
    // into the text.
    static void AddPlaces(const std::vector<std::string>& path, const Json& value, std::vector<Place>& places)
    {
        const Json opened = Opened(value);
        places.push_back({path, opened.AsObject() || opened.AsArray()});
        const auto addMember = [&](const std::string& name, const Json& member) {
            // Each member gets its own copy, so that its name doesn't end up in the paths of its
            // siblings.
            std::vector<std::string> longer = path;
            longer.push_back(name);
            AddPlaces(longer, member, places);
        };
        if (const JsonObject* object = opened.AsObject())
            for (const auto& [name, member] : *object)
                addMember(name, member);
        if (const JsonArray* list = opened.AsArray())
            for (std::size_t i = 0; i < list->size(); ++i)
                addMember(std::to_string(i), (*list)[i]);
    }

    // Goes down one element of the path at a time. Each level works on an opened copy and writes
    // it back on the way out, so the change reaches the outermost text.
    static void ApplyInside(const Damage& damage, Json& holder, std::span<const std::string> path)
    {
        Json opened = Opened(holder);
        JsonObject* object = opened.AsObject();
        // The path must exist: a list throws for an index past its end, while an object would gain
        // a new member.
        Json& member = object ? (*object)[path.front()] : opened.AsArray()->at(std::stoul(path.front()));
        if (path.size() > 1)
            ApplyInside(damage, member, path.subspan(1));
        else if (damage.kind != Damage::Kind::Dropped)
            member = Damaged(damage, member);
        else if (object)
            object->erase(path.front());
        else
            opened.AsArray()->erase(opened.AsArray()->begin() + std::stol(path.front()));
        // What came as a text goes back as one. With "Zero" on its member a, the text {"a":1}
        // becomes {"a":0} and is still a text.
        holder = holder.AsText() ? Json(opened.Write()) : opened;
    }

    static Json Damaged(const Damage& damage, const Json& value)
    {
        if (damage.kind == Damage::Kind::OtherKind)
            return value.AsText() ? Json(7) : Json("seven");
        // An object or a list keeps its kind and loses its contents. JSON inside a text doesn't
        // come here, but is replaced as a text below.
        if (value.AsObject() || value.AsArray())
            return value.AsObject() ? Json(JsonObject()) : Json(JsonArray());
        if (value.AsBool())
            return !*value.AsBool();
        // With "Year9999", a 5 becomes 2147483647, while a number too large for an int becomes
        // 3155300000000000000.
        if (value.AsInteger()) // whole numbers are read as ints, but for dates
            return *value.AsInteger() == value.IntOr(0) ? Json(damage.As<int>())
                                                        : Json(damage.As<std::int64_t>());
        // A null is no number, so it gets the damage's text.
        return value.IsNumber() ? Json(damage.number) : Json(damage.text);
    }

    // The overloads for exact types win over the template below, which is left with the numbers.
    // Without the one for flags, a flag would be treated as a number and might keep its value.
    static void Replace(const Damage&, std::monostate&) {}
    static void Replace(const Damage&, LazyString&) {} // a loaded save has none
    static void Replace(const Damage&, bool& flag) { flag = !flag; }
    static void Replace(const Damage& damage, std::string& text) { text = damage.text; }
    template <class Number> static void Replace(const Damage& damage, Number& number)
    {
        number = damage.As<Number>();
    }
};

} // namespace vorpex

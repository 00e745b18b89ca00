// JSON values whose objects keep their key order and whose numbers keep their exact kind.
#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace vorpex
{

class Json;
using JsonArray = std::vector<Json>;

/// Members in insertion order; writing a key again keeps its place.
class JsonObject
{
public:
    using Member = std::pair<std::string, Json>;
    JsonObject();
    JsonObject(std::initializer_list<Member> list);
    /// Faster than adding many members one by one. A repeated key replaces the earlier value.
    explicit JsonObject(std::vector<Member> list);
    JsonObject(const JsonObject&);
    JsonObject(JsonObject&&) noexcept;
    JsonObject& operator=(const JsonObject&);
    JsonObject& operator=(JsonObject&&) noexcept;
    ~JsonObject();

    std::vector<Member>::const_iterator begin() const;
    std::vector<Member>::const_iterator end() const;
    std::vector<Member>::iterator begin();
    std::vector<Member>::iterator end();
    std::size_t size() const;
    bool empty() const { return size() == 0; }
    bool contains(std::string_view key) const { return Find(key) != nullptr; }
    const Json* Find(std::string_view key) const;
    Json* Find(std::string_view key);
    /// Adds a null member when the key is new.
    Json& operator[](std::string_view key);
    bool erase(std::string_view key);
    bool operator==(const JsonObject&) const;

private:
    std::vector<Member> members;
};

class Json
{
public:
    enum class Kind { Null, Bool, Integer, Real, Text, Array, Object };

    Json() = default;
    Json(std::nullptr_t) {}
    Json(bool argValue) : value(argValue) {}
    template <std::integral Integer>
        requires(!std::same_as<Integer, bool>)
    Json(Integer number) : value(static_cast<std::int64_t>(number))
    {
    }
    /// Written in the shortest form that reads back as the same 32-bit number.
    Json(float number) : value(number) {}
    Json(double number) : value(number) {}
    Json(const char* text) : value(std::string(text)) {}
    Json(std::string_view text) : value(std::string(text)) {}
    Json(std::string text) : value(std::move(text)) {}
    Json(JsonArray array) : value(std::move(array)) {}
    Json(JsonObject object) : value(std::move(object)) {}

    Kind GetKind() const;
    bool IsNull() const { return GetKind() == Kind::Null; }
    bool IsNumber() const { return GetKind() == Kind::Integer || GetKind() == Kind::Real; }

    /// The value when it is of that kind, else null.
    const bool* AsBool() const { return std::get_if<bool>(&value); }
    const std::int64_t* AsInteger() const { return std::get_if<std::int64_t>(&value); }
    const std::string* AsText() const { return std::get_if<std::string>(&value); }
    const JsonArray* AsArray() const { return std::get_if<JsonArray>(&value); }
    const JsonObject* AsObject() const { return std::get_if<JsonObject>(&value); }
    JsonArray* AsArray() { return std::get_if<JsonArray>(&value); }
    JsonObject* AsObject() { return std::get_if<JsonObject>(&value); }
    /// Any number as a real; nothing for other kinds.
    std::optional<double> AsReal() const;

    /// Numbers convert into each other (reals are cut towards zero, out-of-range ones give the fallback);
    /// other kinds give the fallback.
    bool BoolOr(bool fallback) const;
    int IntOr(int fallback) const;
    std::int64_t LongOr(std::int64_t fallback) const;
    float FloatOr(float fallback) const;
    std::string TextOr(std::string_view fallback) const;

    /// A member of an object; a shared null when it is absent or this is no object.
    const Json& operator[](std::string_view key) const;

    bool operator==(const Json&) const = default;

    /// Calls `visitor` with the value in its own type (std::monostate for null).
    template <class Visitor> decltype(auto) Visit(Visitor&& visitor) const
    {
        return std::visit(std::forward<Visitor>(visitor), value);
    }

    /// Without white space, keys in order, reals in shortest round-trip form ("6" for 6.0).
    std::string Write() const;
    /// The same value over several lines, for files that people read.
    std::string WriteIndented() const;

    /// Throws JsonError with line and column. Comments are allowed when asked for.
    enum class Comments { Refused, Allowed };
    static Json Parse(std::string_view text, Comments comments = Comments::Refused);
    /// The same without exception: nothing for a broken text.
    static std::optional<Json> TryParse(std::string_view text);

private:
    std::variant<std::monostate, bool, std::int64_t, float, double, std::string, JsonArray, JsonObject> value;
};

struct JsonError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

} // namespace vorpex

/*
 * Builds one JSON tree of settings from layers and looks up dotted keys in it. Files and single
 * assignments both end in LayOver, so what is added later wins. The typed getters find their value
 * through operator[] and take a fallback.
 */
#include "platform/device/Settings.h"

#include "platform/base/AssetFiles.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/device/DataFolder.h"

namespace vorpex
{
namespace
{

// Goes down as long as both sides are objects; otherwise the upper value replaces the lower one
// whole, arrays included. {"a": {"x": 1, "y": 2}} under {"a": {"y": 3}} gives {"a": {"x": 1, "y":
// 3}}.
void LayOver(Json& below, Json above)
{
    JsonObject* target = below.AsObject();
    JsonObject* members = above.AsObject();
    if (!target || !members) {
        below = std::move(above);
        return;
    }
    for (auto& [name, value] : *members)
        LayOver((*target)[name], std::move(value));
}

/// "a.b" → {"a": {"b": value}}.
Json Nest(std::string_view key, Json value)
{
    const std::size_t dot = key.find('.');
    JsonObject object;
    // Without a dot, substr(0, npos) is the whole key and the recursion ends.
    object[key.substr(0, dot)] =
        dot == std::string_view::npos ? std::move(value) : Nest(key.substr(dot + 1), std::move(value));
    return object;
}

} // namespace

Settings& Settings::Shared()
{
    static Settings settings = [] {
        Settings first;
        if (const auto shipped = FindAssetFile("settings.json"))
            first.AddFile(*shipped);
        first.AddFile(UserSettingsFile());
        return first;
    }();
    return settings;
}

void Settings::AddFile(const Path& file)
{
    FileResult result;
    const auto text = ReadFile(file, &result);
    if (!text) {
        if (result.error != FileError::NotFound)
            LogError(result.message);
        return;
    }
    try {
        // Parsed completely before root is touched, so an exception leaves the earlier layers as
        // they were.
        Json settings = Json::Parse(*text, Json::Comments::Allowed);
        // LayOver would let a list or a number at the top replace root and every setting in it.
        if (settings.AsObject())
            LayOver(root, std::move(settings));
        else
            LogError(file.string() + " must hold an object of settings.");
    } catch (const JsonError& error) {
        LogError(file.string() + ": " + error.what());
    }
}

bool Settings::AddAssignment(std::string_view assignment)
{
    // The first equals sign separates, so the value may contain more of them. One at the very
    // start would leave the key empty.
    const std::size_t equals = assignment.find('=');
    if (equals == std::string_view::npos || equals == 0) {
        LogError("A setting is written KEY=VALUE, not \"" + std::string(assignment) + "\".");
        return false;
    }
    const std::string_view value = assignment.substr(equals + 1);
    // Numbers stay text: 2048 is kept as "2048", and Int or Float parses it when it is read.
    const bool isJson =
        value.starts_with('[') || value.starts_with('{') || value == "true" || value == "false";
    Json json = value;
    if (isJson) {
        try {
            json = Json::Parse(value);
        } catch (const JsonError& error) {
            LogError("Setting \"" + std::string(assignment) + "\": " + error.what());
            return false;
        }
    }
    Set(assignment.substr(0, equals), std::move(json));
    return true;
}

void Settings::Set(std::string_view key, Json value)
{
    // "device.country" arrives as {"device": {"country": ...}}, so the other members of "device"
    // stay.
    LayOver(root, Nest(key, std::move(value)));
}

const Json& Settings::operator[](std::string_view key) const
{
    // Takes one name per round: "device.country" steps into "device", cuts that and the dot off,
    // then steps into "country". What is returned for a set key lies inside root, so don't hold on
    // to it across AddFile or Set.
    const Json* place = &root;
    while (true) {
        const std::size_t dot = key.find('.');
        place = &(*place)[key.substr(0, dot)];
        if (dot == std::string_view::npos)
            return *place;
        key.remove_prefix(dot + 1);
    }
}

std::string Settings::Text(std::string_view key, std::string_view fallback) const
{
    return (*this)[key].TextOr(fallback);
}

int Settings::Int(std::string_view key, int fallback) const
{
    const Json& value = (*this)[key];
    const std::string* typed = value.AsText(); // from the command line
    // Text that can't be parsed as a number gives the fallback too.
    return typed ? ParseInt(*typed).value_or(fallback) : value.IntOr(fallback);
}

float Settings::Float(std::string_view key, float fallback) const
{
    const Json& value = (*this)[key];
    const std::string* typed = value.AsText();
    return typed ? static_cast<float>(ParseReal(*typed).value_or(fallback)) : value.FloatOr(fallback);
}

bool Settings::Bool(std::string_view key, bool fallback) const
{
    // Needs no parsing of text, since AddAssignment has already turned true and false into JSON.
    return (*this)[key].BoolOr(fallback);
}

Path UserSettingsFile()
{
    return UsersSettingsFolder() / "vorpex/settings.json";
}

} // namespace vorpex

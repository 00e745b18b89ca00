// Configuration: addresses, keys, the device to simulate.
#pragma once

#include "platform/base/Files.h"
#include "platform/base/Json.h"

#include <string>
#include <string_view>

namespace vorpex
{

/// Later layers win, member by member: `assets/settings.json`, the user's own settings file, then
/// `--set device.country=DE`. Keys are paths of member names joined by dots.
class Settings
{
public:
    /// Loads the shipped settings file and the user's on first use.
    static Settings& Shared();

    Settings() = default;
    /// Lays a file (JSON, comments allowed) over what is there. A damaged file is reported with its place
    /// and changes nothing; a missing one is fine.
    void AddFile(const Path& file);
    /// "device.country=DE", "device.memoryMegabytes=2048", "device.installedPackages=[\"a\", \"b\"]".
    /// False, and a message, for anything else.
    bool AddAssignment(std::string_view assignment);
    void Set(std::string_view key, Json value);

    /// A shared null when the key isn't set.
    const Json& operator[](std::string_view key) const;
    std::string Text(std::string_view key, std::string_view fallback = {}) const;
    int Int(std::string_view key, int fallback = 0) const;
    float Float(std::string_view key, float fallback = 0) const;
    bool Bool(std::string_view key, bool fallback = false) const;

private:
    Json root = JsonObject();
};

/// `settings.json` in the user's configuration folder ($XDG_CONFIG_HOME/vorpex).
Path UserSettingsFile();

} // namespace vorpex

// Links by which the support gives a player back what was lost.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace vorpex
{

/// The issuer of the links uses the same salt. While the setting is empty, no hash is valid.
bool IsRestoreHashValid(std::string_view data, std::string_view hash, std::string_view saltSetting);

/// Saves at once, or right after the first update. A link works only once, so its gifts must survive a kill.
void SaveRestoredProgress();

/// What one kind of link gives back. It may arrive before the manager that applies it has started; then it
/// waits.
class RestoreLink
{
public:
    /// In `…?crst=CODE&crsth=HASH` the parameter is `crst`.
    explicit RestoreLink(std::string argParameter) : parameter(std::move(argParameter)) {}

    /// False for an address without such a code.
    bool Read(std::string_view url);
    /// Calls `restore` with the code and its hash, if there are any. They are kept while the program
    /// starts, since a first update that fails is repeated.
    void Apply(const std::function<void(const std::string&, const std::string&)>& restore);

private:
    std::string parameter;
    std::string code;
    std::string hash;
};

/// Nothing, and an error that begins with the subject, for a wrong hash and for a level that isn't between 1
/// and both the given highest and the setting `restore.maximumLevel`.
std::optional<int> CheckedRestoreLevel(std::string_view subject, std::string_view level,
                                       std::string_view hash, int highestLevel);

} // namespace vorpex

// Links by which the support gives a player back what was lost.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace vorpex
{

/// The issuer of the links uses the same salt. While the setting is empty, no hash is valid.
bool IsRestoreHashValid(std::string_view argData, std::string_view argHash, std::string_view argSaltSetting);

/// For the first update, once it has applied a link's code. It may still fail, and is then tried again from
/// the save: so the code stays until a try has succeeded.
void ForgetOnceStarted(std::string& argCode, std::string& argHash);

/// At once, or right after the first update: a link works only once, so a kill must not undo it.
void SaveRestoredProgress();

/// `…?prgrst=LEVEL&prgrsth=HASH`
struct LevelRestoreLink {
    std::string level;
    std::string hash;

    /// Nothing unless the address has both.
    static std::optional<LevelRestoreLink> FromUrl(std::string_view argUrl);
    /// Nothing, and an error that begins with the subject, for a wrong hash and for a level that isn't
    /// between 1 and both the given highest and the setting `restore.maximumLevel`.
    std::optional<int> CheckedLevel(std::string_view argSubject, int argHighestLevel) const;
};

} // namespace vorpex

#include "core/app/RestoreLinks.h"

#include "core/app/KESAppManager.h"
#include "core/containers/KESLogger.h"
#include "core/util/KESUtilData.h"
#include "platform/base/Numbers.h"
#include "platform/device/Settings.h"

#include <algorithm>

namespace vorpex
{

bool IsRestoreHashValid(std::string_view argData, std::string_view argHash, std::string_view argSaltSetting)
{
    const std::string salt = Settings::Shared().Text(argSaltSetting);
    return !salt.empty() && argHash == KESUtil::CalcMD5(std::string(argData) + salt);
}

void SaveRestoredProgress()
{
    if (const Ref<KESAppManager> app = KESAppManager::instance)
        app->SaveApplicationStateInBackground(SaveTime::Now);
}

bool RestoreLink::Read(std::string_view argUrl)
{
    const std::string newCode = KESUtil::GetUrlParamByName(parameter, argUrl).value_or("");
    const std::string newHash = KESUtil::GetUrlParamByName(parameter + "h", argUrl).value_or("");
    if (newCode.empty() || newHash.empty())
        return false;
    code = newCode;
    hash = newHash;
    return true;
}

void RestoreLink::Apply(const std::function<void(const std::string&, const std::string&)>& argRestore)
{
    if (code.empty())
        return;
    argRestore(code, hash);
    const Ref<KESAppManager> app = KESAppManager::instance;
    if (app && !app->FirstUpdatePerformed())
        app->onFirstUpdateFinished += [this] { code.clear(); };
    else
        code.clear();
}

std::optional<int> CheckedRestoreLevel(std::string_view argSubject, std::string_view argLevel,
                                       std::string_view argHash, int argHighestLevel)
{
    if (!IsRestoreHashValid(argLevel, argHash, "restore.levelSalt")) {
        KESLogger::LogErrorFormat(
            "{0} restore hash code does not match. Restore level = {1}, restore hash = {2}.", argSubject,
            argLevel, argHash);
        return std::nullopt;
    }
    const int number = ParseInt(argLevel).value_or(-1);
    if (number <= 0 ||
        number > std::min(Settings::Shared().Int("restore.maximumLevel", 10'000), argHighestLevel)) {
        KESLogger::LogErrorFormat("{0} restore level is out of range. Restore level = {1}.", argSubject,
                                  argLevel);
        return std::nullopt;
    }
    return number;
}

} // namespace vorpex

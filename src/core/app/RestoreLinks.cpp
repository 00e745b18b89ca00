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

void ForgetOnceStarted(std::string& argCode, std::string& argHash)
{
    const auto forget = [&argCode, &argHash] {
        argCode.clear();
        argHash.clear();
    };
    const Ref<KESAppManager> app = KESAppManager::instance;
    if (app && !app->FirstUpdatePerformed())
        app->onFirstUpdateFinished += forget;
    else
        forget();
}

void SaveRestoredProgress()
{
    if (const Ref<KESAppManager> app = KESAppManager::instance)
        app->SaveApplicationStateInBackground(SaveTime::Now);
}

std::optional<LevelRestoreLink> LevelRestoreLink::FromUrl(std::string_view argUrl)
{
    const LevelRestoreLink link{KESUtil::GetUrlParamByName("prgrst", argUrl).value_or(""),
                                KESUtil::GetUrlParamByName("prgrsth", argUrl).value_or("")};
    return link.level.empty() || link.hash.empty() ? std::nullopt : std::optional(link);
}

std::optional<int> LevelRestoreLink::CheckedLevel(std::string_view argSubject, int argHighestLevel) const
{
    if (!IsRestoreHashValid(level, hash, "restore.levelSalt")) {
        KESLogger::LogErrorFormat(
            "{0} restore hash code does not match. Restore level = {1}, restore hash = {2}.", argSubject,
            level, hash);
        return std::nullopt;
    }
    const int number = ParseInt(level).value_or(-1);
    if (number <= 0 ||
        number > std::min(Settings::Shared().Int("restore.maximumLevel", 10'000), argHighestLevel)) {
        KESLogger::LogErrorFormat("{0} restore level is out of range. Restore level = {1}.", argSubject,
                                  level);
        return std::nullopt;
    }
    return number;
}

} // namespace vorpex

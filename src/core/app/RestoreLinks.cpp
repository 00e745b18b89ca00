/*
 * Carries a restore code from a link to the function that applies it, with helpers to check it and
 * save the outcome. Read stores code and hash, and Apply hands them over, possibly more than once
 * during startup.
 */
#include "core/app/RestoreLinks.h"

#include "core/app/KESAppManager.h"
#include "core/containers/KESLogger.h"
#include "core/util/KESUtilData.h"
#include "platform/base/Numbers.h"
#include "platform/device/Settings.h"

#include <algorithm>

namespace vorpex
{

bool IsRestoreHashValid(std::string_view data, std::string_view hash, std::string_view saltSetting)
{
    const std::string salt = Settings::Shared().Text(saltSetting);
    // The salt follows the data directly, and the hash must match CalcMD5's text exactly,
    // including case.
    return !salt.empty() && hash == KESUtil::CalcMD5(std::string(data) + salt);
}

void SaveRestoredProgress()
{
    if (const Ref<KESAppManager> app = KESAppManager::instance)
        app->SaveApplicationStateInBackground(SaveTime::Now);
}

bool RestoreLink::Read(std::string_view url)
{
    const std::string newCode = KESUtil::GetUrlParamByName(parameter, url).value_or("");
    const std::string newHash = KESUtil::GetUrlParamByName(parameter + "h", url).value_or("");
    // Tested before the fields change, so a link without a full pair leaves a waiting code in
    // place.
    if (newCode.empty() || newHash.empty())
        return false;
    code = newCode;
    hash = newHash;
    return true;
}

void RestoreLink::Apply(const std::function<void(const std::string&, const std::string&)>& restore)
{
    if (code.empty())
        return;
    restore(code, hash);
    const Ref<KESAppManager> app = KESAppManager::instance;
    // Until the first update has finished, a repeated one must find the code again. The handler
    // uses this object, which therefore has to exist when the event fires.
    if (app && !app->FirstUpdatePerformed())
        app->onFirstUpdateFinished += [this] { code.clear(); };
    else
        code.clear();
}

std::optional<int> CheckedRestoreLevel(std::string_view subject, std::string_view level,
                                       std::string_view hash, int highestLevel)
{
    if (!IsRestoreHashValid(level, hash, "restore.levelSalt")) {
        KESLogger::LogErrorFormat(
            "{0} restore hash code does not match. Restore level = {1}, restore hash = {2}.", subject, level,
            hash);
        return std::nullopt;
    }
    // Text that is no number becomes -1 and fails the range test. With a highest level of 300 and
    // a setting of 10,000, 300 passes and 301 doesn't.
    const int number = ParseInt(level).value_or(-1);
    if (number <= 0 ||
        number > std::min(Settings::Shared().Int("restore.maximumLevel", 10'000), highestLevel)) {
        KESLogger::LogErrorFormat("{0} restore level is out of range. Restore level = {1}.", subject, level);
        return std::nullopt;
    }
    return number;
}

} // namespace vorpex

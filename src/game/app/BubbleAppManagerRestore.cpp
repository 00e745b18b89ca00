// Coins, power-ups, boosters and bonus days that a link of the support gives back.
#include "game/app/BubbleAppManager.h"

#include "core/app/RestoreLinks.h"
#include "core/containers/KESLogger.h"
#include "core/util/KESUtilData.h"
#include "game/economy/BubbleDailyBonusManager.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/base/Numbers.h"
#include "services/web/KESNetworkingManager.h"

#include <regex>

namespace vorpex
{

// Needs both parameters, `mrst` for the data and `mrsth` for its hash; with one missing the link
// is ignored. Before the first update the inventory may not be ready, so the pair waits in static
// members, which work even without an application manager. A second link that comes during the
// wait replaces the first.
void BubbleAppManager::AttemptMultiRestoreFromUrl(std::string_view appLaunchUrl)
{
    const std::string data = KESUtil::GetUrlParamByName("mrst", appLaunchUrl).value_or("");
    const std::string hash = KESUtil::GetUrlParamByName("mrsth", appLaunchUrl).value_or("");
    if (data.empty() || hash.empty())
        return;
    if (const auto app = gameInstance(); app && app->FirstUpdatePerformed())
        return app->AttemptMultiDataRestore(data, hash);
    multiRestoreCode = data;
    multiRestoreHash = hash;
}

void BubbleAppManager::ApplyWaitingRestore()
{
    // The restored data stays waiting: if the first update fails, the next try loads the save again.
    if (!multiRestoreCode.empty())
        AttemptMultiDataRestore(multiRestoreCode, multiRestoreHash);
}

void BubbleAppManager::AttemptPendingRestore()
{
    DOVStandardAppManager::AttemptPendingRestore();
    // Emptying the code marks the link as done, so ApplyWaitingRestore can't add its items again.
    // The hash may stay, as it is used only together with a code.
    if (!std::exchange(multiRestoreCode, {}).empty()) // the first update has applied it, but couldn't save
        SaveApplicationState(SaveTime::WithinASecond);
}

// Gives back one item. The codes are all different, so at most one branch acts: "pu2" with 3
// restores three Rainbow power-ups. An unknown code does nothing and doesn't stop the link's other
// items.
static void Restore(const std::string& code, int amount)
{
    constexpr struct {
        std::string_view code;
        BulletBubbleType type;
    } POWER_UPS[] = {{"pu1", BulletBubbleType::Sideways},
                     {"pu2", BulletBubbleType::Rainbow},
                     {"pu3", BulletBubbleType::Glitter},
                     {"pu4", BulletBubbleType::Fireball}};
    constexpr struct {
        std::string_view code;
        BubblePreLevelBoosterType type;
    } BOOSTERS[] = {{"b1", BubblePreLevelBoosterType::ThirdBubbleSwap},
                    {"b2", BubblePreLevelBoosterType::ExtraShots},
                    {"b3", BubblePreLevelBoosterType::PopulateBombs},
                    {"b4", BubblePreLevelBoosterType::FireFlies}};

    BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    if (code == "c")
        inventory.RestoreCoins(amount);
    if (code == "dli")
        BubbleDailyBonusManager::instance->RestoreDailyBonusDays(amount);
    for (const auto& powerUp : POWER_UPS)
        if (powerUp.code == code)
            inventory.RestorePowerUp(powerUp.type, amount);
    for (const auto& booster : BOOSTERS)
        if (booster.code == code)
            inventory.RestorePreLevelBooster(booster.type, amount);
}

// Checks the length, decodes, compares the hash and only then hands out items, so a mismatch
// changes nothing.
void BubbleAppManager::AttemptMultiDataRestore(std::string restoreData, std::string_view restoreHash)
{
    constexpr std::size_t MOST_RESTORE_DATA = 1000; // more than all items, every character escaped
    if (restoreData.size() > MOST_RESTORE_DATA)     // the expression below would run out of stack
        return KESLogger::LogErrorFormat("The restore data is too long: {0} characters.", restoreData.size());
    // Some programs escape the data's punctuation when they open a link.
    if (restoreData.find('%') != restoreData.npos)
        restoreData = KESNetworkingManager::UrlDecode(restoreData);
    // The hash is compared with the decoded text, so "c%3A100" and "c:100" need the same one.
    // Decoding after this check would make escaped links fail.
    if (!IsRestoreHashValid(restoreData, restoreHash, "restore.dataSalt")) {
        KESLogger::LogErrorFormat(
            "Data restore hash code does not match. Restore data = {0}, restore hash = {1}.", restoreData,
            restoreHash);
        return;
    }
    // Finds code and number pairs and skips whatever stands between them: "c:100|pu2:3" yields "c"
    // with 100 and "pu2" with 3.
    static const std::regex RESTORE_DATA_REGEX_FORMAT(R"((\w{1,4}):(\d+))");
    const std::sregex_iterator end;
    // An amount that ParseInt gives no value for is passed on as -1, and the loop goes on with the
    // next item.
    for (std::sregex_iterator item(restoreData.begin(), restoreData.end(), RESTORE_DATA_REGEX_FORMAT);
         item != end; ++item)
        Restore((*item)[1], ParseInt((*item)[2].str()).value_or(-1));
    // One save after the loop covers all items.
    SaveApplicationState(SaveTime::WithinASecond);
}

} // namespace vorpex

// Coins, power-ups, boosters and bonus days that a link of the support gives back.
#include "core/app/RestoreLinks.h"
#include "core/containers/KESLogger.h"
#include "core/util/KESUtilData.h"
#include "game/app/BubbleAppManager.h"
#include "game/economy/BubbleDailyBonusManager.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"

#include <regex>

namespace vorpex
{

void BubbleAppManager::AttemptMultiRestoreFromUrl(std::string_view argAppLaunchUrl)
{
    const std::string data = KESUtil::GetUrlParamByName("mrst", argAppLaunchUrl).value_or("");
    const std::string hash = KESUtil::GetUrlParamByName("mrsth", argAppLaunchUrl).value_or("");
    if (data.empty() || hash.empty())
        return;
    multiRestoreCode = data;
    multiRestoreHash = hash;
    if (gameInstance() && gameInstance()->FirstUpdatePerformed())
        gameInstance()->AttemptPendingRestore();
}

void BubbleAppManager::AttemptPendingRestore()
{
    DOVStandardAppManager::AttemptPendingRestore();
    if (!multiRestoreCode.empty())
        AttemptMultiDataRestore(std::exchange(multiRestoreCode, {}), std::exchange(multiRestoreHash, {}));
}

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

void BubbleAppManager::AttemptMultiDataRestore(std::string argRestoreData, std::string_view argRestoreHash)
{
    // Some programs escape the data's punctuation when they open a link.
    argRestoreData = ReplaceAll(ReplaceAll(std::move(argRestoreData), "%7C", "|"), "%3A", ":");
    if (!IsRestoreHashValid(argRestoreData, argRestoreHash, "restore.dataSalt")) {
        KESLogger::LogErrorFormat(
            "Data restore hash code does not match. Restore data = {0}, restore hash = {1}.", argRestoreData,
            argRestoreHash);
        return;
    }
    static const std::regex RESTORE_DATA_REGEX_FORMAT(R"((\w{1,4}):(\d+))");
    const std::sregex_iterator end;
    for (std::sregex_iterator item(argRestoreData.begin(), argRestoreData.end(), RESTORE_DATA_REGEX_FORMAT);
         item != end; ++item)
        Restore((*item)[1], ParseInt((*item)[2].str()).value_or(-1));
    SaveApplicationState(false, false);
}

} // namespace vorpex

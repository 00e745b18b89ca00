// Power-up charges in the inventory.
#include "engine/bubbles/BulletBubble.h"
#include "game/analytics/events/EconomyEvents.h"
#include "game/data/BubbleDefinitions.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/stage/SessionFooter.h"

namespace vorpex
{

BubblePowerUpItemData* BubbleInventoryManager::GetPowerUpDataForType(BulletBubbleType argType) const
{
    const int* itemID = powerUpItemIDLookUpTable.Find(argType);
    return itemID ? dynamic_cast<BubblePowerUpItemData*>(FindRecord(*itemID)) : nullptr;
}

BulletBubbleType BubbleInventoryManager::GetPowerUpTypeForItemID(int argItemID) const
{
    for (const auto& [type, itemID] : powerUpItemIDLookUpTable)
        if (itemID == argItemID)
            return type;
    return BulletBubbleType::Invalid;
}

BubblePowerUpItemData* BubbleInventoryManager::GetPowerUpDataForItemID(int argItemID) const
{
    return GetPowerUpDataForType(GetPowerUpTypeForItemID(argItemID));
}

int BubbleInventoryManager::GetItemIDForPowerUpType(BulletBubbleType argType) const
{
    const BubblePowerUpItemData* powerUp = GetPowerUpDataForType(argType);
    return powerUp ? powerUp->itemID : -1;
}

void BubbleInventoryManager::ForEachPowerUpType(const std::function<void(BulletBubbleType)>& argAction) const
{
    if (!argAction)
        return;
    for (const auto& [type, itemID] : powerUpItemIDLookUpTable)
        if (GetPowerUpDataForType(type))
            argAction(type);
}

bool BubbleInventoryManager::IsPowerUpTypeUnlocked(BulletBubbleType argType) const
{
    const BubblePowerUpItemData* powerUp = GetPowerUpDataForType(argType);
    return powerUp && powerUp->isUnlocked();
}

int BubbleInventoryManager::GetCurrentPowerUpChargeCount(BulletBubbleType argType) const
{
    const BubblePowerUpItemData* powerUp = GetPowerUpDataForType(argType);
    return powerUp ? powerUp->itemCount : 0;
}

bool BubbleInventoryManager::HasAnyPowerUpsAvailable() const
{
    bool hasAny = false;
    ForEachPowerUpType([&](BulletBubbleType type) { hasAny |= GetCurrentPowerUpChargeCount(type) > 0; });
    return hasAny;
}

bool BubbleInventoryManager::IsAnyPowerUpActive() const
{
    const Ref<BubbleGameLogic> session = BubbleGameLogic::instance;
    return session && session->CurrentBulletModel() && session->CurrentBulletModel()->IsPowerUp();
}

BubblePowerUpItemData* BubbleInventoryManager::GetActiveBulletPowerUp() const
{
    return IsAnyPowerUpActive()
               ? GetPowerUpDataForType(BubbleGameLogic::instance->CurrentBulletModel()->GetBulletType())
               : nullptr;
}

void BubbleInventoryManager::OnPowerUpUsed(BubblePowerUpItemData& argPowerUp)
{
    const BulletBubbleType type = argPowerUp.powerUpType;
    if (!argPowerUp.isInfiniteForCurrentLevel()) {
        argPowerUp.AddChargeCount(-1);
        if (type != BulletBubbleType::Radius && type != BulletBubbleType::Laser)
            ++lifetimePowerupsUsed;
    }
    powerUpUsageCountDict[type] = GetPowerUpUsageCountForCurrentLevel(type) + 1;

    using enum BulletBubbleType;
    const auto used = [this](BulletBubbleType counted) {
        return GetPowerUpUsageCountForCurrentLevel(counted);
    };
    LogAnalyticsEvent(BubbleAnalyticEvents::PowerUpUsed(NameOf(type), used(Radius), used(Laser),
                                                        used(Sideways), used(Rainbow), used(Glitter),
                                                        used(Fireball)));
}

void BubbleInventoryManager::AddPowerUpOfType(BulletBubbleType argType, int argAmount)
{
    BubblePowerUpItemData* powerUp = GetPowerUpDataForType(argType);
    if (!powerUp)
        return;
    powerUp->AddChargeCount(argAmount);
    OnPowerUpClaimed(argType, argAmount);
    lifetimePowerupsClaimed += argAmount;
}

void BubbleInventoryManager::CheckForPowerUpsUnlocked()
{
    ForEachPowerUpType([this](BulletBubbleType type) { HandlePowerUpUnlocked(type); });
}

void BubbleInventoryManager::HandlePowerUpUnlocked(BulletBubbleType argType)
{
    BubblePowerUpItemData* powerUp = GetPowerUpDataForType(argType);
    if (!powerUp || powerUp->hasReceivedFreePowerup || !powerUp->powerUpDefinitionData())
        return;
    powerUp->hasReceivedFreePowerup = true;
    AddPowerUpOfType(argType, powerUp->powerUpDefinitionData()->unlockRewardAmt());
}

void BubbleInventoryManager::AddPowerUpChargeForPopsAndDrops(float argNumPops, float argNumDrops)
{
    ForEachPowerUpType([&](BulletBubbleType type) {
        BubblePowerUpItemData& powerUp = *GetPowerUpDataForType(type);
        if (!powerUp.isUnlocked())
            return;
        switch (powerUp.powerUpDefinitionData()->chargeType()) {
        case PowerUpChargeType::None:
            break;
        case PowerUpChargeType::PoppedBubbles:
            powerUp.SetCurrentChargeProgress(powerUp.currentChargeProgress + argNumPops);
            break;
        case PowerUpChargeType::DroppedBubbles:
            powerUp.SetCurrentChargeProgress(powerUp.currentChargeProgress + argNumDrops);
            break;
        }
    });
}

static bool IsAnyUnlockedWith(const BubbleInventoryManager& inventory, PowerUpChargeType chargeType)
{
    bool isAny = false;
    inventory.ForEachPowerUpType([&](BulletBubbleType type) {
        const BubblePowerUpItemData& powerUp = *inventory.GetPowerUpDataForType(type);
        isAny |= powerUp.isUnlocked() && powerUp.powerUpDefinitionData()->chargeType() == chargeType;
    });
    return isAny;
}

bool BubbleInventoryManager::AreAnyPopChargedPowerUpsUnlocked() const
{
    return IsAnyUnlockedWith(*this, PowerUpChargeType::PoppedBubbles);
}

bool BubbleInventoryManager::AreAnyDropChargedPowerUpsUnlocked() const
{
    return IsAnyUnlockedWith(*this, PowerUpChargeType::DroppedBubbles);
}

int BubbleInventoryManager::GetPowerUpPriceForType(BulletBubbleType argType) const
{
    const BubblePowerUpItemData* powerUp = GetPowerUpDataForType(argType);
    const auto* definition = powerUp ? powerUp->powerUpDefinitionData() : nullptr;
    return definition ? definition->pricePerItem : 0;
}

int BubbleInventoryManager::GetPowerUpPurchaseQuantityForType(BulletBubbleType argType) const
{
    const BubblePowerUpItemData* powerUp = GetPowerUpDataForType(argType);
    const auto* definition = powerUp ? powerUp->powerUpDefinitionData() : nullptr;
    return definition ? definition->purchaseQuantity : 0;
}

bool BubbleInventoryManager::RestorePowerUp(BulletBubbleType argType, int argAmount)
{
    BubblePowerUpItemData* powerUp = GetPowerUpDataForType(argType);
    if (argAmount <= 0 || !powerUp)
        return false;
    powerUp->AddChargeCount(argAmount);
    if (BubbleGameLogic::instance)
        BubbleGameLogic::instance->Footer().RefreshPowerUpButtonsChargeState();
    return true;
}

void BubbleInventoryManager::ForceSetPowerUpChargeCountForType(BulletBubbleType argType, int argCount)
{
    if (BubblePowerUpItemData* powerUp = GetPowerUpDataForType(argType))
        powerUp->SetCurrentChargeCount(argCount);
}

void BubbleInventoryManager::ForcePowerUpChargeAmountForAll(int argCount)
{
    ForEachPowerUpType(
        [=, this](BulletBubbleType type) { ForceSetPowerUpChargeCountForType(type, argCount); });
}

void BubbleInventoryManager::ForceSetPowerUpChargeProgressForType(BulletBubbleType argType, float argProgress)
{
    if (BubblePowerUpItemData* powerUp = GetPowerUpDataForType(argType))
        powerUp->SetCurrentChargeProgress(argProgress);
}

// What was used and claimed in this level.

int BubbleInventoryManager::GetPowerUpUsageCountForCurrentLevel(BulletBubbleType argType) const
{
    const int* count = powerUpUsageCountDict.Find(argType);
    const bool isPowerUp = argType != BulletBubbleType::Invalid && argType != BulletBubbleType::Basic;
    return count && isPowerUp ? *count : 0;
}

int BubbleInventoryManager::GetTotalPowerUpsUsedCountForCurrentLevel() const
{
    int total = 0;
    for (const auto& [type, count] : powerUpUsageCountDict)
        total += count;
    return total;
}

void BubbleInventoryManager::ResetPowerUpUsageCountsForCurrentLevel()
{
    ForEachPowerUpType([this](BulletBubbleType type) { powerUpUsageCountDict[type] = 0; });
}

void BubbleInventoryManager::OnPowerUpClaimed(BulletBubbleType argType, int argAmount)
{
    if (BubbleGameLogic::instance && BubbleGameLogic::instance->IsGameInProgress())
        powerUpsClaimedThisLevel[argType] += argAmount;
}

int BubbleInventoryManager::GetAmountOfPowerUpClaimedForCurrentLevel(BulletBubbleType argType) const
{
    const int* amount = powerUpsClaimedThisLevel.Find(argType);
    return amount ? *amount : 0;
}

} // namespace vorpex

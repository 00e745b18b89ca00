// Power-up charges in the inventory.
#include "game/economy/BubbleInventoryManager.h"

#include "engine/bubbles/BulletBubble.h"
#include "game/analytics/events/EconomyEvents.h"
#include "game/data/BubbleDefinitions.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/stage/SessionFooter.h"

namespace vorpex
{

// Finds the record of a power-up through the type-to-ID table and tracks its charges as they are
// claimed, bought, earned by pops and drops, and used. Claims and purchases run through
// AddPowerUpOfType, which also feeds the lifetime counter and, during a game, the count for the
// level. Restoring and forcing charges change the record without touching those counters. Uses are
// counted per level in a dictionary that goes into the save, so it has to be reset between levels.
// A type without a record gives nullptr here.
BubblePowerUpItemData* BubbleInventoryManager::GetPowerUpDataForType(BulletBubbleType type) const
{
    const int* itemID = powerUpItemIDLookUpTable.Find(type);
    return itemID ? dynamic_cast<BubblePowerUpItemData*>(FindRecord(*itemID)) : nullptr;
}

BulletBubbleType BubbleInventoryManager::GetPowerUpTypeForItemID(int itemID) const
{
    for (const auto& [type, id] : powerUpItemIDLookUpTable)
        if (id == itemID)
            return type;
    return BulletBubbleType::Invalid;
}

// Goes from the ID to a type and back to the record. An ID that is not in the power-up table is
// looked up as Invalid.
BubblePowerUpItemData* BubbleInventoryManager::GetPowerUpDataForItemID(int itemID) const
{
    return GetPowerUpDataForType(GetPowerUpTypeForItemID(itemID));
}

int BubbleInventoryManager::GetItemIDForPowerUpType(BulletBubbleType type) const
{
    const BubblePowerUpItemData* powerUp = GetPowerUpDataForType(type);
    return powerUp ? powerUp->itemID : -1;
}

void BubbleInventoryManager::ForEachPowerUpType(const std::function<void(BulletBubbleType)>& action) const
{
    // Calling an empty std::function throws, so an empty action ends here.
    if (!action)
        return;
    for (const auto& [type, itemID] : powerUpItemIDLookUpTable)
        if (GetPowerUpDataForType(type))
            action(type);
}

bool BubbleInventoryManager::IsPowerUpTypeUnlocked(BulletBubbleType type) const
{
    const BubblePowerUpItemData* powerUp = GetPowerUpDataForType(type);
    return powerUp && powerUp->isUnlocked();
}

// A missing record counts as 0 charges, not as -1 like the booster count, so callers can compare
// the result with 0 directly.
int BubbleInventoryManager::GetCurrentPowerUpChargeCount(BulletBubbleType type) const
{
    const BubblePowerUpItemData* powerUp = GetPowerUpDataForType(type);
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
    // Both the session and its current bullet can be missing, and either one missing means that no
    // power-up is active.
    return session && session->CurrentBulletModel() && session->CurrentBulletModel()->IsPowerUp();
}

BubblePowerUpItemData* BubbleInventoryManager::GetActiveBulletPowerUp() const
{
    // The bullet is dereferenced only after IsAnyPowerUpActive has found a session and a bullet.
    // The result can still be nullptr if the bullet's type has no record.
    return IsAnyPowerUpActive()
               ? GetPowerUpDataForType(BubbleGameLogic::instance->CurrentBulletModel()->GetBulletType())
               : nullptr;
}

void BubbleInventoryManager::OnPowerUpUsed(BubblePowerUpItemData& powerUp)
{
    const BulletBubbleType type = powerUp.powerUpType;
    // Unlimited use for this level costs no charge and leaves the lifetime counter alone, but it
    // still counts as a use in the level below.
    if (!powerUp.isInfiniteForCurrentLevel()) {
        powerUp.AddChargeCount(-1);
        // Radius and Laser cost a charge like the others but stay out of the lifetime counter:
        // using a Laser with 2 charges leaves 1, and lifetimePowerupsUsed does not change.
        if (type != BulletBubbleType::Radius && type != BulletBubbleType::Laser)
            ++lifetimePowerupsUsed;
    }
    // Has to come before the event, whose counts then include this use. The getter gives 0 for a
    // type without an entry, so a first use stores 1.
    powerUpUsageCountDict[type] = GetPowerUpUsageCountForCurrentLevel(type) + 1;

    using enum BulletBubbleType;
    const auto used = [this](BulletBubbleType counted) {
        return GetPowerUpUsageCountForCurrentLevel(counted);
    };
    LogAnalyticsEvent(BubbleAnalyticEvents::PowerUpUsed(NameOf(type), used(Radius), used(Laser),
                                                        used(Sideways), used(Rainbow), used(Glitter),
                                                        used(Fireball)));
}

void BubbleInventoryManager::AddPowerUpOfType(BulletBubbleType type, int amount)
{
    BubblePowerUpItemData* powerUp = GetPowerUpDataForType(type);
    // Without a record nothing is claimed, so neither the level count nor the lifetime counter may
    // move.
    if (!powerUp)
        return;
    powerUp->AddChargeCount(amount);
    OnPowerUpClaimed(type, amount);
    lifetimePowerupsClaimed += amount;
}

void BubbleInventoryManager::CheckForPowerUpsUnlocked()
{
    ForEachPowerUpType([this](BulletBubbleType type) { HandlePowerUpUnlocked(type); });
}

void BubbleInventoryManager::HandlePowerUpUnlocked(BulletBubbleType type)
{
    BubblePowerUpItemData* powerUp = GetPowerUpDataForType(type);
    // Without a definition this returns before the flag is set, so the free charges can still be
    // given once a definition is there.
    if (!powerUp || powerUp->hasReceivedFreePowerup || !powerUp->powerUpDefinitionData())
        return;
    // The flag on the record limits the gift to one, however often this is called.
    powerUp->hasReceivedFreePowerup = true;
    AddPowerUpOfType(type, powerUp->powerUpDefinitionData()->unlockRewardAmt());
}

void BubbleInventoryManager::AddPowerUpChargeForPopsAndDrops(float numPops, float numDrops)
{
    ForEachPowerUpType([&](BulletBubbleType type) {
        BubblePowerUpItemData& powerUp = *GetPowerUpDataForType(type);
        // Locked power-ups collect no progress, so pops made before the unlock do not count
        // towards a charge later.
        if (!powerUp.isUnlocked())
            return;
        // Each power-up follows one source only. With 5 pops and 2 drops, a pop-charged one at 10
        // is set to 15 and a drop-charged one at 10 is set to 12.
        switch (powerUp.powerUpDefinitionData()->chargeType()) {
        case PowerUpChargeType::None:
            break;
        case PowerUpChargeType::PoppedBubbles:
            powerUp.SetCurrentChargeProgress(powerUp.currentChargeProgress + numPops);
            break;
        case PowerUpChargeType::DroppedBubbles:
            powerUp.SetCurrentChargeProgress(powerUp.currentChargeProgress + numDrops);
            break;
        }
    });
}

static bool IsAnyUnlockedWith(const BubbleInventoryManager& inventory, PowerUpChargeType chargeType)
{
    bool isAny = false;
    inventory.ForEachPowerUpType([&](BulletBubbleType type) {
        const BubblePowerUpItemData& powerUp = *inventory.GetPowerUpDataForType(type);
        // The order of the && matters: the definition is read only for an unlocked power-up.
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

// A 0 can also mean that the record or definition is missing, so it does not prove that the
// power-up is free.
int BubbleInventoryManager::GetPowerUpPriceForType(BulletBubbleType type) const
{
    const BubblePowerUpItemData* powerUp = GetPowerUpDataForType(type);
    const auto* definition = powerUp ? powerUp->powerUpDefinitionData() : nullptr;
    return definition ? definition->pricePerItem : 0;
}

int BubbleInventoryManager::GetPowerUpPurchaseQuantityForType(BulletBubbleType type) const
{
    const BubblePowerUpItemData* powerUp = GetPowerUpDataForType(type);
    const auto* definition = powerUp ? powerUp->powerUpDefinitionData() : nullptr;
    return definition ? definition->purchaseQuantity : 0;
}

bool BubbleInventoryManager::TryPurchasePowerUps(BulletBubbleType type, int quantity, int totalCost)
{
    const BubblePowerUpItemData* powerUp = GetPowerUpDataForType(type);
    // Spending comes last, so a type without a record costs no coins. totalCost is used as given
    // and not worked out from quantity, so the caller has to make the two agree.
    if (!powerUp || !TrySpendCoins(totalCost))
        return false;
    AddPowerUpOfType(type, quantity);
    LogAnalyticsEvent(BubbleAnalyticEvents::CurrencySpent(totalCost, "InGamePowerUp", type, quantity));
    LogAnalyticsEvent(
        BubbleAnalyticEvents::PowerUpClaimed(type, powerUp->powerUpDefinitionData()->chargeType(), quantity));
    return true;
}

// Gives charges back without counting them as claimed, neither for the level nor for the lifetime.
// Zero and negative amounts are refused.
bool BubbleInventoryManager::RestorePowerUp(BulletBubbleType type, int amount)
{
    BubblePowerUpItemData* powerUp = GetPowerUpDataForType(type);
    if (amount <= 0 || !powerUp)
        return false;
    powerUp->AddChargeCount(amount);
    // The buttons exist only with a session, and they need telling because the record was changed
    // directly.
    if (BubbleGameLogic::instance)
        BubbleGameLogic::instance->Footer().RefreshPowerUpButtonsChargeState();
    return true;
}

// Replaces the count without recording a claim, so the lifetime and level counters do not follow.
void BubbleInventoryManager::ForceSetPowerUpChargeCountForType(BulletBubbleType type, int count)
{
    if (BubblePowerUpItemData* powerUp = GetPowerUpDataForType(type))
        powerUp->SetCurrentChargeCount(count);
}

void BubbleInventoryManager::ForcePowerUpChargeAmountForAll(int count)
{
    ForEachPowerUpType([=, this](BulletBubbleType type) { ForceSetPowerUpChargeCountForType(type, count); });
}

void BubbleInventoryManager::ForceSetPowerUpChargeProgressForType(BulletBubbleType type, float progress)
{
    if (BubblePowerUpItemData* powerUp = GetPowerUpDataForType(type))
        powerUp->SetCurrentChargeProgress(progress);
}

// What was used and claimed in this level.

int BubbleInventoryManager::GetPowerUpUsageCountForCurrentLevel(BulletBubbleType type) const
{
    const int* count = powerUpUsageCountDict.Find(type);
    // Invalid and Basic report 0 even if the dictionary holds an entry for them.
    const bool isPowerUp = type != BulletBubbleType::Invalid && type != BulletBubbleType::Basic;
    return count && isPowerUp ? *count : 0;
}

int BubbleInventoryManager::GetTotalPowerUpsUsedCountForCurrentLevel() const
{
    int total = 0;
    // Adds the raw entries and does not go through the getter, so the exclusion of Invalid and
    // Basic does not apply to this sum.
    for (const auto& [type, count] : powerUpUsageCountDict)
        total += count;
    return total;
}

void BubbleInventoryManager::ResetPowerUpUsageCountsForCurrentLevel()
{
    // Writes zeros instead of clearing, so each power-up with a record keeps an entry in the saved
    // dictionary.
    ForEachPowerUpType([this](BulletBubbleType type) { powerUpUsageCountDict[type] = 0; });
}

void BubbleInventoryManager::OnPowerUpClaimed(BulletBubbleType type, int amount)
{
    // A claim outside a running game, such as a purchase between levels, reaches only the lifetime
    // counter.
    if (BubbleGameLogic::instance && BubbleGameLogic::instance->IsGameInProgress())
        powerUpsClaimedThisLevel[type] += amount;
}

int BubbleInventoryManager::GetAmountOfPowerUpClaimedForCurrentLevel(BulletBubbleType type) const
{
    const int* amount = powerUpsClaimedThisLevel.Find(type);
    return amount ? *amount : 0;
}

} // namespace vorpex

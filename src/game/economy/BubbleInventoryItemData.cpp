/*
 * Keeps the counts of power-ups and pre-level boosters, and the charge that power-ups gather in
 * play. A power-up's limits and costs come from its definition, which is looked up through the
 * current session at each use; without a session there is none, and the methods fall back to zero,
 * false or no change. Charge points collect in currentChargeProgress until
 * ForceUpdateChargeProgress turns them into shots. ListSaved names the fields of the current save,
 * while MigrateLoadFromJSON reads older JSON records.
 */
#include "game/economy/BubbleInventoryItemData.h"

#include "core/containers/KESLogger.h"
#include "core/managers/Saved.h"
#include "game/analytics/events/EconomyEvents.h"
#include "game/data/BubbleDefinitions.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/session/BubbleGameLogic.h"

#include <algorithm>
#include <cstdint>

namespace vorpex
{

/// On the level in play. Definitions come from the session, so it exists.
static int ChargeNeeded(const BubblePowerUpDefinitionData& definition)
{
    return definition.chargeNeeded(BubbleGameLogic::instance->LevelIndex());
}

static std::optional<Json> ParseLegacyRecord(std::string_view json)
{
    // Malformed text is logged and becomes an empty result, on which the migrations leave their
    // item as it was.
    try {
        return Json::Parse(json);
    } catch (const JsonError& error) {
        KESLogger::LogErrorFormat("Exception while deserializing json string: {0}\n\n{1}", json,
                                  error.what());
        return std::nullopt;
    }
}

void BubbleInventoryItemDataBase::AddCount(int amount, int maximum)
{
    // Added in 64 bits, since two large ints could overflow an int.
    const std::int64_t sum = std::int64_t(itemCount) + amount;
    // The present count is part of the upper bound, so a stock above the maximum isn't cut. With 5
    // held and a maximum of 2, adding 1 leaves 5 and adding -1 gives 4. The 0 keeps the bound from
    // falling below the lower one, which std::clamp requires.
    itemCount = static_cast<int>(std::clamp<std::int64_t>(sum, 0, std::max({maximum, itemCount, 0})));
}

void BubbleInventoryItemDataBase::ListSaved(Saved& save)
{
    save.AnyInt("ITEM_COUNT", itemCount, BubbleInventoryManager::GetDefaultCountForItemID(itemID));
}

// Power-ups.

static int CurrentLevelNumber()
{
    const Ref<BubbleGameLogic> session = BubbleGameLogic::instance;
    // Level numbers start at 1, so 0 stands for no session.
    return session ? session->LevelIndex() + 1 : 0;
}

const BubblePowerUpDefinitionData* BubblePowerUpItemData::powerUpDefinitionData() const
{
    const Ref<BubbleGameLogic> session = BubbleGameLogic::instance;
    return session ? session->GetBubbleDefinitions().GetPowerUpDefinitionData(powerUpType) : nullptr;
}

float BubblePowerUpItemData::totalCurrentCharge() const
{
    const auto* definition = powerUpDefinitionData();
    // Each held shot counts at its full cost: one shot at a cost of 100 and 30 loose points make
    // 130.
    return definition ? currentChargeProgress + itemCount * ChargeNeeded(*definition) : 0;
}

float BubblePowerUpItemData::totalPossibleCharge() const
{
    const auto* definition = powerUpDefinitionData();
    return definition ? definition->maxAmountOfCharges() * ChargeNeeded(*definition) : 0;
}

bool BubblePowerUpItemData::isInfiniteForCurrentLevel() const
{
    const auto* definition = powerUpDefinitionData();
    // Holds only on the very level that unlocks the power-up, and only for one that doesn't charge
    // by play.
    return definition && !definition->isChargeable() && definition->levelUnlocked != 0 &&
           definition->levelUnlocked == CurrentLevelNumber();
}

bool BubblePowerUpItemData::isUnlocked() const
{
    const auto* definition = powerUpDefinitionData();
    return definition && CurrentLevelNumber() >= definition->levelUnlocked;
}

void BubblePowerUpItemData::SetCurrentChargeCount(int count)
{
    const auto* definition = powerUpDefinitionData();
    // Unlike AddChargeCount, this does cut a stock above the maximum, and without a definition it
    // sets 0.
    itemCount = std::clamp(count, 0, definition ? std::max(definition->maxAmountOfCharges(), 0) : 0);
}

void BubblePowerUpItemData::AddChargeCount(int amount)
{
    const auto* definition = powerUpDefinitionData();
    AddCount(amount, definition ? definition->maxAmountOfCharges() : 0);
}

void BubblePowerUpItemData::SetCurrentChargeProgress(float progress)
{
    currentChargeProgress = progress;
    ForceUpdateChargeProgress();
}

void BubblePowerUpItemData::ForceUpdateChargeProgress()
{
    const auto* definition = powerUpDefinitionData();
    // A definition also proves that there is a session, which the lines below rely on.
    if (!definition || !definition->isChargeable())
        return;
    // At least 1, so that every pass of the loop uses up some points.
    const int needed = std::max(ChargeNeeded(*definition), 1);
    const int levelIndex = BubbleGameLogic::instance->LevelIndex();
    // With 250 points, a cost of 100, no shots held and a maximum of 2, the passes leave 150
    // points and 1 shot, then 50 points and 2 shots. The full stock ends the loop.
    while (definition->IsFullCharge(currentChargeProgress, levelIndex) &&
           itemCount < definition->maxAmountOfCharges()) {
        AddChargeCount(1);
        // IsFullCharge accepts a sum just short of the cost, so the difference can fall slightly
        // below zero; the clamp lifts it to 0.
        currentChargeProgress = std::clamp(currentChargeProgress - needed, 0.0f, totalPossibleCharge());
        if (powerUpType == BulletBubbleType::Radius || powerUpType == BulletBubbleType::Laser)
            LogAnalyticsEvent(
                BubbleAnalyticEvents::PowerUpClaimed(powerUpType, definition->chargeType(), itemCount));
    }
    // Nothing gathers towards a shot that has no room: the 50 points left in the example above are
    // dropped.
    if (itemCount >= definition->maxAmountOfCharges())
        currentChargeProgress = 0;
}

void BubblePowerUpItemData::ListSaved(Saved& save)
{
    BubbleInventoryItemDataBase::ListSaved(save);
    save.InRange("CurrentChargeProgress", currentChargeProgress, 0, 0, KESIStorageReader::MAX_COUNT);
    save("receivedFreePowerUp", hasReceivedFreePowerup);
}

void BubblePowerUpItemData::MigrateLoadFromJSON(std::string_view json)
{
    const std::optional<Json> record = ParseLegacyRecord(json);
    // Valid JSON that isn't an object is passed over as well.
    if (!record || !record->AsObject())
        return;
    itemCount = (*record)["CurrentChargeCount"].IntOr(0);
    currentChargeProgress = static_cast<float>((*record)["CurrentChargeProgress"].IntOr(0));
    hasReceivedFreePowerup = (*record)["receivedFreePowerUp"].BoolOr(false);
}

// Boosters.

void BubblePreLevelBoosterItemData::SetBoosterCount(int count)
{
    itemCount = std::clamp(count, 0, MAX_BOOSTER_COUNT);
}

void BubblePreLevelBoosterItemData::ListSaved(Saved& save)
{
    BubbleInventoryItemDataBase::ListSaved(save);
    save("HasSeenFTUE", hasSeenFTUE);
    save("IsActiveBooster", isCurrentlyActive);
}

void BubblePreLevelBoosterItemData::MigrateLoadFromJSON(std::string_view json)
{
    const std::optional<Json> record = ParseLegacyRecord(json);
    if (!record || !record->AsObject())
        return;
    isCurrentlyActive = (*record)["IsActiveBooster"].BoolOr(false);
    itemCount = (*record)["CurrentCount"].IntOr(0);
    // The name is only checked, not stored. The flag and the count above are already taken over
    // when an unknown name ends the migration; only hasSeenFTUE then keeps its earlier value.
    if (!EnumFromName<BubblePreLevelBoosterType>((*record)["BoosterType"].TextOr(""))) {
        KESLogger::LogErrorFormat("Exception while deserializing json string: {0}\n\n{1}", json,
                                  "\"BoosterType\" names no booster");
        return;
    }
    hasSeenFTUE = (*record)["HasSeenFTUE"].BoolOr(false);
}

} // namespace vorpex

// The stored records of what the player owns.
#pragma once

#include "core/managers/KESIStorage.h"
#include "engine/bubbles/BulletBubble.h"
#include "game/economy/PreLevelBoosters.h"

#include <string_view>

namespace vorpex
{

class BubblePowerUpDefinitionData;

class BubbleInventoryItemDataBase : public KESISaveable
{
public:
    int itemID = -1;
    int itemCount = 0;

    /// Adding stops at the maximum, but takes nothing away from who has more already.
    void AddCount(int amount, int maximum);
    void ListSaved(Saved& save) override;
};

/// The charges of one power-up, and how far the next one has filled.
class BubblePowerUpItemData : public BubbleInventoryItemDataBase
{
public:
    float currentChargeProgress = 0;
    BulletBubbleType powerUpType = BulletBubbleType::Invalid;
    bool hasReceivedFreePowerup = false; // the gift for its introduction

    explicit BubblePowerUpItemData(BulletBubbleType type) : powerUpType(type) {}

    /// The designers' values; null for an unknown type.
    const BubblePowerUpDefinitionData* powerUpDefinitionData() const;
    float totalCurrentCharge() const;
    float totalPossibleCharge() const;
    /// Free on the level that introduces it, unless play charges it.
    bool isInfiniteForCurrentLevel() const;
    bool isUnlocked() const;

    /// Keeps the count between 0 and the most that the player can charge.
    void SetCurrentChargeCount(int count);
    void AddChargeCount(int amount);
    /// Full progress turns into charges. A power-up with all its charges keeps no progress.
    void SetCurrentChargeProgress(float progress);
    void ForceUpdateChargeProgress();

    void ListSaved(Saved& save) override;
    /// Reads the form of older versions; damaged text is logged and changes nothing.
    void MigrateLoadFromJSON(std::string_view json);
};

/// Unused: how older features recorded a power-up.
struct PlayerPowerupState {
    BulletBubbleType powerupType = BulletBubbleType::Invalid;
    int currentChargeCount = 0;
    float currentChargeProgress = 0;
};

class BubblePreLevelBoosterItemData : public BubbleInventoryItemDataBase
{
public:
    static constexpr int MAX_BOOSTER_COUNT = 999;

    /// The player has chosen one of his stock, for the next game or the one in progress. What is unlimited is
    /// no choice.
    bool isCurrentlyActive = false;
    BubblePreLevelBoosterType boosterType = BubblePreLevelBoosterType::Invalid;
    bool hasSeenFTUE = false; // its introduction

    explicit BubblePreLevelBoosterItemData(BubblePreLevelBoosterType type) : boosterType(type) {}

    void SetBoosterCount(int count);
    void AddBoosterCount(int amount) { AddCount(amount, MAX_BOOSTER_COUNT); }

    void ListSaved(Saved& save) override;
    void MigrateLoadFromJSON(std::string_view json);
};

} // namespace vorpex

// Coins and shots that levels, continues and prize boxes give or cost.
#pragma once

#include "platform/scene/DataAsset.h"

namespace vorpex
{

/// The values are refreshed right before they are needed; until then they are the designers' own.
class BubbleEconomyParameters : public DataAsset
{
public:
    int softCurrencyCostToContinueGame = 100;
    int bubblesEarnedToContinueGameCurrency = 5;
    int bubblesEarnedToContinueGameRV = 3; // after a rewarded video
    int softCurrencyEarnedOnGameWon = 5;
    int minCoinsEarnedPerMapPrizeBox = DEFAULT_MIN_COINS_EARNED_PER_MAP_PRIZE_BOX;
    int maxCoinsEarnedPerMapPrizeBox = DEFAULT_MAX_COINS_EARNED_PER_MAP_PRIZE_BOX;
    float prizeBoxDuplicateSlotPercent = DEFAULT_PRIZE_BOX_DUPLICATE_SLOT_PERCENT; // 0 to 1

    void LoadRemoteConfigDataForContinueLevelPopupOrShopShown();
    void LoadRemoteConfigDataForGameWon();
    void LoadRemoteConfigDataForPrizeBoxGeneration();

    void Describe(FieldVisitor& fields) override;
    void OnLoaded() override;

private:
    static constexpr int DEFAULT_MIN_COINS_EARNED_PER_MAP_PRIZE_BOX = 50;
    static constexpr int DEFAULT_MAX_COINS_EARNED_PER_MAP_PRIZE_BOX = 75;
    static constexpr float DEFAULT_PRIZE_BOX_DUPLICATE_SLOT_PERCENT = 0;

    int defaultSoftCurrencyCostToContinueGame = 100;
    int defaultBubblesEarnedToContinueGameCurrency = 5;
    int defaultBubblesEarnedToContinueGameRV = 3;
    int defaultSoftCurrencyEarnedOnGameWon = 5;
};

/// Unused: how older features recorded a purchase.
enum class CurrencyFeatureType { Invalid = 0, CurrencyToContinueGame = 1, CurrencyForGameWon = 2 };
struct BubbleCurrencyItemAmountInfo {
    CurrencyFeatureType featureType = CurrencyFeatureType::Invalid;
    int itemAmount = 0;
    int currencyCost = 0;
};

} // namespace vorpex

/*
 * Keeps two sets of economy values: the designers' defaults, which Describe exchanges with the
 * data file, and the live ones that the game reads. OnLoaded copies the defaults over the live
 * values, and each remote load later overwrites its own group, handing over the default and the
 * permitted range. The loads never write to the defaults, so a repeated load starts from the same
 * designed value.
 */
#include "game/data/BubbleEconomyParameters.h"

#include "core/remote/FirebaseRemoteConfig.h"

namespace vorpex
{

VORPEX_DATA_ASSET(BubbleEconomyParameters);

void BubbleEconomyParameters::LoadRemoteConfigDataForContinueLevelPopupOrShopShown()
{
    const FirebaseRemoteConfig& config = FirebaseRemoteConfig::Shared();
    // This price has a lower bound of 1 but no upper one, unlike the amounts below.
    softCurrencyCostToContinueGame = config.GetRemoteConfigValueIntClamped(
        "currency_cost_continue_game", defaultSoftCurrencyCostToContinueGame, 1);
    bubblesEarnedToContinueGameCurrency = config.GetRemoteConfigValueIntClamped(
        "number_bubbles_continue_game_currency", defaultBubblesEarnedToContinueGameCurrency, 1, 99);
    bubblesEarnedToContinueGameRV = config.GetRemoteConfigValueIntClamped(
        "number_bubbles_continue_game_rv", defaultBubblesEarnedToContinueGameRV, 1, 99);
}

void BubbleEconomyParameters::LoadRemoteConfigDataForGameWon()
{
    softCurrencyEarnedOnGameWon = FirebaseRemoteConfig::Shared().GetRemoteConfigValueIntClamped(
        "currency_earned_game_won", defaultSoftCurrencyEarnedOnGameWon, 1, 9999);
}

void BubbleEconomyParameters::LoadRemoteConfigDataForPrizeBoxGeneration()
{
    const FirebaseRemoteConfig& config = FirebaseRemoteConfig::Shared();
    // The minimum is loaded first because it sets the lower bound of the maximum. Its limit of
    // 9998 leaves room for a maximum of 9999. With a minimum of 80, a remote maximum of 75 becomes
    // 81.
    minCoinsEarnedPerMapPrizeBox = config.GetRemoteConfigValueIntClamped(
        "min_coins_in_prize_box", DEFAULT_MIN_COINS_EARNED_PER_MAP_PRIZE_BOX, 1, 9998);
    maxCoinsEarnedPerMapPrizeBox = config.GetRemoteConfigValueIntClamped(
        "max_coins_in_prize_box", DEFAULT_MAX_COINS_EARNED_PER_MAP_PRIZE_BOX,
        minCoinsEarnedPerMapPrizeBox + 1, 9999);
    prizeBoxDuplicateSlotPercent = static_cast<float>(config.GetRemoteConfigValueDoubleClamped(
        "prize_box_duplicate_slot_percent", DEFAULT_PRIZE_BOX_DUPLICATE_SLOT_PERCENT, 0, 1));
}

void BubbleEconomyParameters::Describe(FieldVisitor& fields)
{
    fields("softCurrencyCostToContinueGame", defaultSoftCurrencyCostToContinueGame);
    fields("bubblesEarnedToContinueGameCurrency", defaultBubblesEarnedToContinueGameCurrency);
    fields("bubblesEarnedToContinueGameRV", defaultBubblesEarnedToContinueGameRV);
    fields("softCurrencyEarnedOnGameWon", defaultSoftCurrencyEarnedOnGameWon);
}

// The prize box values aren't copied here: they have no designers' fields and start from the
// constants in the class.
void BubbleEconomyParameters::OnLoaded()
{
    softCurrencyCostToContinueGame = defaultSoftCurrencyCostToContinueGame;
    bubblesEarnedToContinueGameCurrency = defaultBubblesEarnedToContinueGameCurrency;
    bubblesEarnedToContinueGameRV = defaultBubblesEarnedToContinueGameRV;
    softCurrencyEarnedOnGameWon = defaultSoftCurrencyEarnedOnGameWon;
}

} // namespace vorpex

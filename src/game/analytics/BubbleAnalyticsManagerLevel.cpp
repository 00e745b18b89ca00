// The groups of parameters that describe the level in play.
#include "game/analytics/BubbleAnalyticsManager.h"

#include "game/ads/BubbleAdManager.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/session/BubbleDynamicDifficultyManager.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/base/Numbers.h"

namespace vorpex
{
namespace
{

// A progress of 1.5 out of 2 gives 75. A missing power-up, or one whose total isn't above zero,
// gives 0 before the division is reached. Nothing caps the result, so progress beyond the total
// gives more than 100.
int ChargePercent(const BubblePowerUpItemData* powerUp)
{
    if (!powerUp || powerUp->totalPossibleCharge() <= 0)
        return 0;
    return RoundToInt(powerUp->currentChargeProgress / powerUp->totalPossibleCharge() * 100);
}

// Only the claimed boosters are looked up by levelIndex; the power-up counts are those of the
// inventory's own current level. Pass the index of the level in play, or the two groups describe
// different levels.
void AddItemsOfLevel(JsonObject& params, const BubbleInventoryManager& inventory, int levelIndex)
{
    using PowerUp = BulletBubbleType;
    using Booster = BubblePreLevelBoosterType;
    // Despite the keys that end in "_used", this is no count: 1 means that the booster is active,
    // 0 that it isn't.
    const auto active = [&](Booster type) { return inventory.IsPreLevelBoosterActive(type) ? 1 : 0; };
    const auto used = [&](PowerUp type) { return inventory.GetPowerUpUsageCountForCurrentLevel(type); };
    const auto claimed = [&](PowerUp type) {
        return inventory.GetAmountOfPowerUpClaimedForCurrentLevel(type);
    };
    const auto bought = [&](Booster type) {
        return inventory.GetAmountOfPreLevelBoosterClaimedForLevelIndex(type, levelIndex);
    };

    // These two keys say bomb for Radius and lightning for Laser, while the keys further down say
    // radius and laser for the same power-ups.
    params["parameter_powerup_bomb_charge"] = ChargePercent(inventory.GetPowerUpDataForType(PowerUp::Radius));
    params["parameter_powerup_lightning_charge"] =
        ChargePercent(inventory.GetPowerUpDataForType(PowerUp::Laser));
    params["parameter_third_bubble_swap_used"] = active(Booster::ThirdBubbleSwap);
    params["parameter_extra_shots_used"] = active(Booster::ExtraShots);
    params["parameter_populate_bomb_used"] = active(Booster::PopulateBombs);
    params["parameter_populate_fireflies_used"] = active(Booster::FireFlies);
    // The charges of the other four power-ups are added by AddInventory.
    params["inv_radius"] = inventory.GetCurrentPowerUpChargeCount(PowerUp::Radius);
    params["inv_laser"] = inventory.GetCurrentPowerUpChargeCount(PowerUp::Laser);
    params["parameter_radius_used"] = used(PowerUp::Radius);
    params["parameter_laser_used"] = used(PowerUp::Laser);
    params["parameter_rainbow_used"] = used(PowerUp::Rainbow);
    params["parameter_sideways_used"] = used(PowerUp::Sideways);
    params["parameter_glitter_used"] = used(PowerUp::Glitter);
    params["parameter_fireball_used"] = used(PowerUp::Fireball);
    params["parameter_rainbow_claimed"] = claimed(PowerUp::Rainbow);
    params["parameter_sideways_claimed"] = claimed(PowerUp::Sideways);
    params["parameter_glitter_claimed"] = claimed(PowerUp::Glitter);
    params["parameter_fireball_claimed"] = claimed(PowerUp::Fireball);
    params["parameter_populate_bombs_claimed"] = bought(Booster::PopulateBombs);
    params["parameter_third_bubble_swap_claimed"] = bought(Booster::ThirdBubbleSwap);
    params["parameter_extra_shots_claimed"] = bought(Booster::ExtraShots);
    params["parameter_populate_fireflies_claimed"] = bought(Booster::FireFlies);
}

void AddDifficulty(JsonObject& params, const BubbleGameLogic& session)
{
    params["parameter_easing_shots"] = session.CurrentReplayEasingShots();
    params["parameter_rounddepth"] = session.CurrentReplayCount();
    params["parameter_shotsallowed"] = session.GetBulletAllowedForCurrLevelIncludingExtrasGivenDuringLevel();

    const Ref<BubbleDynamicDifficultyManager> difficulty = BubbleDynamicDifficultyManager::instance;
    // Both the manager and the session's setting are needed. Otherwise the handicap, the
    // adjustment and the par are left out, but the reserve shots are still reported, as a fixed
    // number.
    if (difficulty && session.DynamicDifficultyEnabled()) {
        // The difficulty manager is asked by the actual index that the session derives from its
        // level index. The challenge test below takes the level index as it is, so the two mustn't
        // be swapped.
        const int actualIndex = session.GetActualLevelIndex(session.LevelIndex());
        params["parameter_dynamic_difficulty_handicap"] = difficulty->GetPlayerHandicapOrEmptyString();
        params["parameter_reserve_shots"] = session.CurrentReserveShots();
        params["parameter_level_adjustment_shots"] =
            static_cast<float>(difficulty->GetAdjustmentForLevel(actualIndex));
        params["parameter_level_par"] = difficulty->GetAverageMovesUsedOnLevel(actualIndex);
    } else {
        constexpr int FIXED_RESERVE_SHOTS = 10;
        params["parameter_reserve_shots"] = FIXED_RESERVE_SHOTS;
    }
    params["parameter_difficultyindicator"] =
        session.IsChallengeLevel(session.LevelIndex()) ? "Challenge" : "Normal";
}

} // namespace

// The session and the inventory are both required: if either is missing, even the level id and the
// videos are left out.
void BubbleAnalyticsManager::PopulateGameParameters(JsonObject& params)
{
    const Ref<BubbleGameLogic> session = BubbleGameLogic::instance;
    const Ref<BubbleInventoryManager> inventory = BubbleInventoryManager::instance;
    if (!session || !inventory)
        return;
    params["parameter_level_id"] = session->CurrentLevelId();
    AddItemsOfLevel(params, *inventory, session->LevelIndex());
    AddDifficulty(params, *session);

    const int videosWatched = BubbleAdManager::VideosWatchedInCurrentGame();
    params["parameter_RV_Watched"] = videosWatched;
    // The reward is that of one video, however many were watched: at 10 bubbles a video, two
    // videos still give 10 and BUBBLES_10, next to a watch count of 2. With no video, both reward
    // keys are absent.
    if (videosWatched > 0) {
        const int reward = inventory->EconomyParameters().bubblesEarnedToContinueGameRV;
        params["parameter_Gained_Reward"] = reward;
        params["parameter_Reward_Detail"] = Format("BUBBLES_{0}", reward);
    }
}

void BubbleAnalyticsManager::PopulateGamePlayStatsParameters(JsonObject& params)
{
    const Ref<BubbleGameLogic> session = BubbleGameLogic::instance;
    // Without a board the whole group is left out, the score too, and the bubble count below can
    // use the board without another test.
    if (!session || !session->ActiveBoardModel())
        return;
    const BubbleScore& score = session->Score();
    params["parameter_shotsused"] = session->NumBasicShotsUsed();
    params["parameter_swaps"] = session->TotalNumSwaps();
    params["parameter_bubbles_left"] = session->ActiveBoardModel()->GetNumBubbles();
    params["parameter_bubbles_popped"] = score.currentScoreData.totalNumPoppedBubbles();
    params["parameter_bubbles_dropped"] = score.currentScoreData.totalNumDroppedBubbles();
    params["parameter_score"] = score.currentTotalScore();
    params["parameter_stars"] = score.GetCurrentStarCount();
    params["parameter_level_time"] = RoundToInt(session->GetGameplaySeconds());
    params["parameter_shots_left"] = session->CurrentNumOfBullets();
    // Unlike the other values of this group, this one is formatted as text: 62.5 becomes 62.50.
    params["parameter_bubble_complete_pct"] = Format("{0:F2}", session->GetGoalCompletePercent());
}

void BubbleAnalyticsManager::PopulatePreviousPlayParameters(JsonObject& params)
{
    const Ref<BubbleGameLogic> session = BubbleGameLogic::instance;
    if (!session)
        return;
    // Stars are looked up by level number, which counts from 1, so index 4 asks for level 5.
    const int stars = session->LevelSagaData().GetStarCountForLevel(session->LevelIndex() + 1);
    // A win is told by the stars alone: one star or more gives T, none gives F.
    params["parameter_previously_won"] = stars > 0 ? "T" : "F";
    params["parameter_level_previous_stars"] = stars;
}

} // namespace vorpex

// Coins, power-ups and boosters that come and go.
#pragma once

#include "engine/Forward.h"
#include "services/analytics/FixedEvents.h"

namespace vorpex
{

enum class BubblePreLevelBoosterType;
enum class PowerUpChargeType;

namespace BubbleAnalyticEvents
{

// How many of each type, in the order in which they were claimed.
using PowerUpCounts = OrderedMap<BulletBubbleType, int>;
using BoosterCounts = OrderedMap<BubblePreLevelBoosterType, int>;

struct CurrencyEarned : FixedFlurryTdEvent {
    CurrencyEarned(int amount, std::string_view location)
        : FixedFlurryTdEvent("CurrencyEarned", {{"parameter_num_currency_earned", amount},
                                                {"parameter_currency_location_earned", location}})
    {
    }
};

class CurrencySpent : public FixedFlurryTdEvent
{
public:
    CurrencySpent(int amount, std::string_view location, std::string_view details = {});
    CurrencySpent(int amount, std::string_view location, BulletBubbleType powerUpType, int quantity);
    CurrencySpent(int amount, std::string_view location, BubblePreLevelBoosterType boosterType, int quantity);
    void FillTreasureDataParams(JsonObject& params) const override;

private:
    PowerUpCounts boughtPowerUps;
};

class PowerUpUsed : public FixedFlurryTdEvent
{
public:
    /// The uses in this level, the present one included.
    PowerUpUsed(std::string_view powerUpType, int radiusUsed, int laserUsed, int sidewaysUsed,
                int rainbowUsed, int glitterUsed, int fireballUsed);
    void FillTreasureDataParams(JsonObject& params) const override;
    void FillFlurryParameters(EventParameters& params) const override;
};

class PowerUpClaimed : public FixedFlurryTdEvent
{
public:
    /// The charge type tells whether it was bought or charged by play.
    PowerUpClaimed(BulletBubbleType powerUpType, PowerUpChargeType chargeType, int amount);
    PowerUpClaimed(PowerUpCounts argClaimedPowerUps, std::string_view source);
    void FillTreasureDataParams(JsonObject& params) const override;
    void FillFlurryParameters(EventParameters& params) const override;

private:
    PowerUpCounts claimedPowerUps;
};

struct BoosterClaimed : FixedFlurryTdEvent {
    BoosterClaimed(BubblePreLevelBoosterType boosterType, std::string_view source, int amount);
    BoosterClaimed(const BoosterCounts& claimedBoosters, std::string_view source);
};

struct UnlimitedBoosterClaimed : FixedFlurryTdEvent {
    explicit UnlimitedBoosterClaimed(std::string_view source)
        : FixedFlurryTdEvent("UnlimitedBoosterClaimed",
                             {{"parameter_unlimited_booster_claimed_source", source}})
    {
    }
};

/// One for each reward of the day. Its type is "Coin", or the name of a booster or power-up; days count
/// from 1.
struct DailyBonusClaimed : FixedFlurryTdEvent {
    DailyBonusClaimed(std::string_view rewardType, int amount, int bonusDay)
        : FixedFlurryTdEvent("DailyBonusClaimed", {{"parameter_daily_bonus_collected",
                                                    std::string(rewardType) + std::to_string(amount)},
                                                   {"parameter_daily_bonus_day", bonusDay}})
    {
    }
};

} // namespace BubbleAnalyticEvents
} // namespace vorpex

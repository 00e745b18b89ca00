/*
 * Builds the events for currency spent and for power-ups and boosters used or claimed. What the
 * caller passes is stored when the event is made, while the level's state and the list of power-up
 * types are read from the game's managers when the parameters are filled. That is why power-up
 * counts are kept in members until then, whereas the booster counts, whose four keys are fixed,
 * are written in the constructors. Each override calls its base first and then adds its own keys.
 */
#include "game/analytics/events/EconomyEvents.h"

#include "game/analytics/BubbleAnalyticsManager.h"
#include "game/data/BubblePowerUpDefinitionData.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/session/BubbleDynamicDifficultyManager.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"

namespace vorpex::BubbleAnalyticEvents
{
namespace
{

// A type that is not in the map counts as 0, which lets the callers below report unclaimed types
// too.
template <class Type> int CountOf(const OrderedMap<Type, int>& counts, Type type)
{
    const int* count = counts.Find(type);
    return count ? *count : 0;
}

// Passes on the types alone, in the order of the map. Three of one type and one of another give
// two entries, not four.
template <class Type> std::string JoinedTypes(const OrderedMap<Type, int>& counts)
{
    std::vector<Type> types;
    for (const auto& [type, count] : counts)
        types.push_back(type);
    return BubbleAnalyticsManager::GetItemTypesClaimedJoinedString(types, "");
}

/// A key for each power-up that players can own, claimed or not.
void AddPowerUpCounts(JsonObject& params, const PowerUpCounts& counts)
{
    // The manager supplies the list of types, so without it no key is written, not even for
    // claimed ones.
    if (!BubbleInventoryManager::instance)
        return;
    BubbleInventoryManager::instance->ForEachPowerUpType([&](BulletBubbleType type) {
        using enum BulletBubbleType;
        if (type != Invalid && type != Basic && type != PaintBomb)
            params[ToLowerAscii(Format("parameter_{0}_claimed", type))] = CountOf(counts, type);
    });
}

// Writes all four keys each time: two ExtraShots give 2 for that key and 0 for the other three. It
// is a template parameter-free helper for JsonObject, so it serves both parameter sets of
// BoosterClaimed.
void AddBoosterCounts(JsonObject& params, const BoosterCounts& counts)
{
    using enum BubblePreLevelBoosterType;
    params["parameter_third_bubble_swap_claimed"] = CountOf(counts, ThirdBubbleSwap);
    params["parameter_extra_shots_claimed"] = CountOf(counts, ExtraShots);
    params["parameter_populate_bomb_claimed"] = CountOf(counts, PopulateBombs);
    params["parameter_populate_fireflies_claimed"] = CountOf(counts, FireFlies);
}

// Without a session the round depth is left out, but the play statistics are still asked for.
void AddLevelInPlay(JsonObject& params)
{
    if (BubbleGameLogic::instance)
        params["parameter_rounddepth"] = BubbleGameLogic::instance->CurrentReplayCount();
    BubbleAnalyticsManager::PopulateGamePlayStatsParameters(params);
}

/// The shots that players need on average for the level in play, cut to a whole number.
int LevelPar()
{
    const Ref<BubbleGameLogic> session = BubbleGameLogic::instance;
    const Ref<BubbleDynamicDifficultyManager> difficulty = BubbleDynamicDifficultyManager::instance;
    // Both managers are needed for the lookup; if either is gone, the default average stands in.
    if (!session || !difficulty)
        return ToInt(BubbleDynamicDifficultyManager::DEFAULT_AVERAGE_SHOTS);
    return ToInt(difficulty->GetAverageMovesUsedOnLevel(session->GetActualLevelIndex(session->LevelIndex())));
}

} // namespace

// The other two constructors delegate to this one. An empty location or detail leaves its key out
// instead of sending an empty value.
CurrencySpent::CurrencySpent(int amount, std::string_view location, std::string_view details)
    : FixedFlurryTdEvent("CurrencySpent", {{"parameter_num_currency_spent", amount}})
{
    if (!location.empty())
        Add("parameter_currency_location_spent", location);
    if (!details.empty())
        Add("parameter_currency_spent_details", details);
}

CurrencySpent::CurrencySpent(int amount, std::string_view location, BulletBubbleType powerUpType,
                             int quantity)
    : CurrencySpent(amount, location, NameOf(powerUpType))
{
    // Invalid leaves the map empty, and FillTreasureDataParams then adds no counts.
    if (powerUpType != BulletBubbleType::Invalid)
        boughtPowerUps[powerUpType] = quantity;
}

CurrencySpent::CurrencySpent(int amount, std::string_view location, BubblePreLevelBoosterType boosterType,
                             int quantity)
    : CurrencySpent(amount, location, NameOf(boosterType))
{
    // Goes into the Treasure Data parameters only, unlike the counts in BoosterClaimed.
    if (boosterType != BubblePreLevelBoosterType::Invalid)
        AddBoosterCounts(tdParams, {{boosterType, quantity}});
}

void CurrencySpent::FillTreasureDataParams(JsonObject& params) const
{
    FixedFlurryTdEvent::FillTreasureDataParams(params);
    // Without this check, a purchase of something else would carry a zero for every power-up.
    if (!boughtPowerUps.empty())
        AddPowerUpCounts(params, boughtPowerUps);
}

PowerUpUsed::PowerUpUsed(std::string_view powerUpType, int radiusUsed, int laserUsed, int sidewaysUsed,
                         int rainbowUsed, int glitterUsed, int fireballUsed)
    : FixedFlurryTdEvent("PowerUpUsed", {{"parameter_powerup_type", powerUpType},
                                         {"parameter_radius_used", radiusUsed},
                                         {"parameter_laser_used", laserUsed},
                                         {"parameter_sideways_used", sidewaysUsed},
                                         {"parameter_rainbow_used", rainbowUsed},
                                         {"parameter_glitter_used", glitterUsed},
                                         {"parameter_fireball_used", fireballUsed}})
{
}

void PowerUpUsed::FillTreasureDataParams(JsonObject& params) const
{
    FixedFlurryTdEvent::FillTreasureDataParams(params);
    params["parameter_level_par"] = LevelPar();
    AddLevelInPlay(params);
}

void PowerUpUsed::FillFlurryParameters(EventParameters& params) const
{
    FixedFlurryTdEvent::FillFlurryParameters(params);
    // Flurry's parameters are texts, so the par is converted here, while Treasure Data gets the
    // number.
    params["parameter_level_par"] = ToText(LevelPar());
}

// None means bought; every other charge type is reported as "FreeCharging".
PowerUpClaimed::PowerUpClaimed(BulletBubbleType powerUpType, PowerUpChargeType chargeType, int amount)
    : PowerUpClaimed({{powerUpType, amount}},
                     chargeType == PowerUpChargeType::None ? "CurrencySpent" : "FreeCharging")
{
}

// The base is initialised before the member, so JoinedTypes reads the map before it is moved from.
// Reading it after the move would lose the types.
PowerUpClaimed::PowerUpClaimed(PowerUpCounts argClaimedPowerUps, std::string_view source)
    : FixedFlurryTdEvent("PowerUpClaimed", {{"parameter_powerup_type", JoinedTypes(argClaimedPowerUps)},
                                            {"parameter_powerup_claimed_source", source}}),
      claimedPowerUps(std::move(argClaimedPowerUps))
{
}

void PowerUpClaimed::FillTreasureDataParams(JsonObject& params) const
{
    FixedFlurryTdEvent::FillTreasureDataParams(params);
    AddPowerUpCounts(params, claimedPowerUps);
    AddLevelInPlay(params);
}

void PowerUpClaimed::FillFlurryParameters(EventParameters& params) const
{
    FixedFlurryTdEvent::FillFlurryParameters(params);
    // AddPowerUpCounts writes numbers to a JsonObject, so the counts are gathered in one and then
    // turned into text.
    JsonObject counts;
    AddPowerUpCounts(counts, claimedPowerUps);
    for (const auto& [key, count] : counts)
        params[key] = ParameterText(count);
}

BoosterClaimed::BoosterClaimed(BubblePreLevelBoosterType boosterType, std::string_view source, int amount)
    : BoosterClaimed({{boosterType, amount}}, source)
{
}

BoosterClaimed::BoosterClaimed(const BoosterCounts& claimedBoosters, std::string_view source)
    : FixedFlurryTdEvent("BoosterClaimed", {{"parameter_booster_type", JoinedTypes(claimedBoosters)},
                                            {"parameter_booster_claimed_source", source}})
{
    // Both services get the counts, zeros included.
    AddBoosterCounts(tdParams, claimedBoosters);
    AddBoosterCounts(flurryParams, claimedBoosters);
}

} // namespace vorpex::BubbleAnalyticEvents

// Remote values and ad params, in force from the start.
#include "Entrance.h"
#include "WholeGame.h"

namespace vorpex
{
namespace
{

std::vector<std::string> MakeSeeds()
{
    // One seed for each of the two keys that Take reads. The values under "remote" are all texts,
    // even numbers and booleans, while those under "ads" mix texts, numbers, booleans and lists.
    return {R"({"remote": {
                "currency_cost_continue_game": "90", "currency_earned_game_won": "10",
                "daily_bonus_coin_reward_day1": "50", "daily_bonus_powerup_reward_type_day2": "2",
                "difficulty_level_range_0_start_level": "5", "difficulty_level_range_0_reserve": "3",
                "level_range_between_prize_boxes_max": "9", "max_coins_in_prize_box": "99",
                "prize_box_duplicate_slot_percent": "0.5", "prize_boxes_enabled": "true"}})",
            R"({"ads": {
                "ExtraShotsForLevel1": 3, "ReplaceLevel1": 8, "Hints": "Aim high.{Aim low.",
                "minFpsTarget": 30, "minAdTimeAfterRV": 60, "LowMemoryFeatureThreshold": "2",
                "ComeBackNotificationsDay1": 14, "UpdatePromptVersionNumber": 9,
                "TermsOfServiceUpdatePromptVersion": "2", "TermsOfServiceUpdatePromptMainText": "{0}",
                "bad_performance_tracking": true, "bad_performance_grace_period": 0,
                "bad_performance_rolling_window_time": 1, "bad_performance_percent_threshold": "0.5",
                "surveyUrl": "https://a.example/{0}", "surveyVersion": 2, "surveyMinDays": 0,
                "surveyAppVersions": ["1.0"], "surveyPlatforms": ["Android"]}})"};
}

void Take(const std::string& text)
{
    // Text that doesn't parse, or isn't an object at the top, is dropped before the game starts,
    // because the lookups below need an object.
    const std::optional<Json> json = Json::TryParse(text);
    if (!json || !json->AsObject())
        return;
    const ChangeableDevice changeable;
    // A seed has only one of the two keys, so one of these lookups regularly finds nothing. Both
    // settings must be set before StartAndShoot, which starts the game with them.
    changeable.settings->Set("services.remoteConfiguration", (*json)["remote"]);
    changeable.settings->Set("services.adParameters", (*json)["ads"]);
    StartAndShoot();
}

} // namespace

const Entrance remoteValues{&MakeSeeds, &Take};

} // namespace vorpex

/*
 * Decides when a daily bonus is due and for which day of the cycle, grants its rewards and records
 * the claim. The first update, a return to the app and a restored day each request a check through
 * needToCheckForDayRollover. DoUpdate holds that request until the moment suits, then clears it
 * and opens the menu if a bonus waits. A claim grants first, then records the time and day, then
 * saves; the recorded dates later decide whether the streak goes on.
 */
#include "game/economy/BubbleDailyBonusManager.h"

#include "core/app/KESAppManager.h"
#include "core/managers/Saved.h"
#include "core/time/KESDateTime.h"
#include "game/analytics/events/EconomyEvents.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/economy/ClaimedRewards.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/stage/SessionShop.h"
#include "platform/scene/World.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(BubbleDailyBonusManager);

namespace
{

constexpr std::string_view DAILY_BONUS_SOURCE = "DailyBonus";

/// Answers what analytics calls the reward.
std::string GrantDailyReward(const BubbleDailyBonusItemDefinition& item, ClaimedRewards& claimed)
{
    BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    switch (item.itemCategory) {
    case DailyBonusItemCategory::Coins:
        inventory.AddCoins(item.itemCount);
        LogAnalyticsEvent(BubbleAnalyticEvents::CurrencyEarned(item.itemCount, DAILY_BONUS_SOURCE));
        return "Coin";
    case DailyBonusItemCategory::PreLevelBooster:
        // The same number means minutes for a timed booster and pieces otherwise, so the flag goes
        // along to the claimed rewards as well.
        if (item.isTimed)
            inventory.SetLimitedTimeForInfiniteItem(
                inventory.GetItemIDForPreLevelBoosterType(item.BoosterType()), item.itemCount);
        else
            inventory.AddPreLevelBoosterOfType(item.BoosterType(), item.itemCount);
        claimed.AddBooster(item.BoosterType(), item.itemCount, item.isTimed);
        return std::string(NameOf(item.BoosterType()));
    case DailyBonusItemCategory::Powerup:
        inventory.AddPowerUpOfType(item.PowerUpType(), item.itemCount);
        claimed.AddPowerUp(item.PowerUpType(), item.itemCount);
        return std::string(NameOf(item.PowerUpType()));
    }
    // Reached only by a number outside the enum; nothing is granted then.
    return {};
}

} // namespace

// When it is due.

int BubbleDailyBonusManager::DaysSinceLastClaim() const
{
    // Compares calendar days, not spans of 24 hours: a claim at 23:50 counts as one day old just
    // after midnight.
    return (KESDateTime::Today() - KESDateTime::DayAtLatest(lastSessionTime)).Days();
}

bool BubbleDailyBonusManager::IsDailyBonusEnabled() const
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    return !session.IsFirstPlaySession() ||
           session.HighestUnlockedLevelIndex() >= minimumLevelToShowDailyBonusOnFirstPlaySession;
}

bool BubbleDailyBonusManager::ShouldShowDailyBonusReward() const
{
    // A restored day is due even if today's bonus was already claimed.
    return IsDailyBonusEnabled() && (dataRestoredFromUrl || DaysSinceLastClaim() > 0);
}

void BubbleDailyBonusManager::OnCreated()
{
    KESSingletonManagerBehaviour::OnCreated();
    sceneLoadedAt = World::Current().Time().sinceStart;
}

void BubbleDailyBonusManager::OnFocus(bool hasFocus)
{
    // The date may have changed while the app was in the background. With the bonus menu already
    // open, no second check is requested.
    if (hasFocus && !BubbleGameLogic::instance->Shop().IsDailyBonusUIShowing())
        needToCheckForDayRollover = true;
}

void BubbleDailyBonusManager::DoUpdate(const KESTimeVals&)
{
    if (NeedsToCheckForDailyBonusReward())
        CheckForDailyBonusReward();
}

bool BubbleDailyBonusManager::NeedsToCheckForDailyBonusReward() const
{
    constexpr double SECONDS_FOR_SCENE_TO_SETTLE = 0.2;
    // The request stays set until all the conditions hold, so a bad moment delays the check but
    // doesn't lose it.
    return needToCheckForDayRollover && IsDailyBonusEnabled() &&
           BubbleGameLogic::instance->Shop().HasRoomForDailyBonus() &&
           World::Current().Time().sinceStart - sceneLoadedAt >= SECONDS_FOR_SCENE_TO_SETTLE;
}

void BubbleDailyBonusManager::CheckForDailyBonusReward()
{
    // Cleared whether or not a bonus is due; otherwise the check would run again at every update.
    needToCheckForDayRollover = false;
    if (ShouldShowDailyBonusReward())
        ShowDailyBonusMenu();
}

int BubbleDailyBonusManager::NextDayOfStreak(int otherwise) const
{
    // A flight east over the date line skips a day of the calendar. Where the player has landed, the claim
    // was made on a later day than at home.
    const DateTime dayOfClaimHere = KESDateTime::AtLatest(lastClaimUtc).ToLocalTime().Date();
    // A claim on Monday at 20:00 in UTC-10 is Tuesday 19:00 in UTC+13. On Wednesday there, the
    // stored local date gives 2 days but the converted one gives 1, and the smaller keeps the
    // streak.
    const int days = std::min(DaysSinceLastClaim(), (KESDateTime::Today() - dayOfClaimHere).Days());
    const bool goesOn = !dataRestoredFromUrl && days <= 1;
    // After index 6 the cycle wraps: (6 + 1) % 7 is 0.
    return goesOn ? (consecutivePlayedDays + 1) % BubbleDailyBonusDefinition::DAYS_IN_CYCLE : otherwise;
}

void BubbleDailyBonusManager::ShowDailyBonusMenu(Listener<> onDismissed)
{
    // While a restored day is pending, NextDayOfStreak returns its argument. So a restored day 4
    // is offered as 4, not as the day after it.
    const int restoredDay = consecutivePlayedDays % BubbleDailyBonusDefinition::DAYS_IN_CYCLE;
    BubbleGameLogic::instance->Shop().ShowDailyBonusMenu(
        NextDayOfStreak(dataRestoredFromUrl ? restoredDay : 0), std::move(onDismissed));
}

// Rewards.

void BubbleDailyBonusManager::LoadRemoteConfigDataForDailyBonusShown()
{
    int dayIndex = 0;
    for (BubbleDailyBonusRowDefinition& row : dailyBonusDefinition->rowDefinitions)
        row.LoadRemoteConfigDataForDailyBonusShown(dayIndex++);
}

void BubbleDailyBonusManager::ClaimDailyBonusForDaysPlayed(int dayIndex)
{
    const auto& rows = dailyBonusDefinition->rowDefinitions;
    // An index without a row grants nothing, and records and saves nothing either.
    if (dayIndex < 0 || dayIndex >= std::ssize(rows))
        return;
    ClaimedRewards claimed;
    for (const BubbleDailyBonusItemDefinition& item : rows[dayIndex].itemDefinitions) {
        const std::string rewardType = GrantDailyReward(item, claimed);
        LogAnalyticsEvent(BubbleAnalyticEvents::DailyBonusClaimed(rewardType, item.itemCount, dayIndex + 1));
    }
    claimed.LogEvents(DAILY_BONUS_SOURCE);
    // Must come before the save, so that the stored state holds the rewards together with the
    // claim; without the claim, the same day would be due again after a restart.
    OnDailyBonusClaimed(dayIndex);
    KESAppManager::instance->SaveApplicationStateInBackground(SaveTime::Now);
}

void BubbleDailyBonusManager::OnDailyBonusClaimed(int dayIndex)
{
    // The local time serves the count of calendar days, the UTC time the comparison after a change
    // of time zone.
    lastSessionTime = KESDateTime::Now();
    lastClaimUtc = KESDateTime::UtcNow();
    // If day 5 was restored while the menu for day 2 was open, claiming day 2 updates the times
    // only. Day 5 and its flag remain, so it is still due.
    if (dataRestoredFromUrl && dayIndex < consecutivePlayedDays % BubbleDailyBonusDefinition::DAYS_IN_CYCLE)
        return; // a support link has just restored a later day
    consecutivePlayedDays = dayIndex;
    dataRestoredFromUrl = false;
}

bool BubbleDailyBonusManager::RestoreDailyBonusDays(int days)
{
    // With seven rows, 10 becomes 6 and -1 becomes 0.
    const int day = std::clamp(days, 0, static_cast<int>(dailyBonusDefinition->rowDefinitions.size()) - 1);
    // Restoring only moves forward; an equal or earlier day changes nothing.
    if (consecutivePlayedDays >= day)
        return false;
    consecutivePlayedDays = day;
    dataRestoredFromUrl = true;
    needToCheckForDayRollover = true;
    return true;
}

// Saves and data.

void BubbleDailyBonusManager::ListSaved(Saved& save)
{
    save("LastSessionTime", lastSessionTime);
    save("LastDailyBonusUtcTime", lastClaimUtc);
    save("ConsecutivePlayedDays", consecutivePlayedDays);
    // Saved too, so that a restored day that hasn't been claimed survives a restart.
    save("DailyBonusRestored", dataRestoredFromUrl);
}

void BubbleDailyBonusManager::Describe(FieldVisitor& fields)
{
    KESSingletonManagerBehaviour::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, dailyBonusDefinition);
    VORPEX_FIELDS(fields, minimumLevelToShowDailyBonusOnFirstPlaySession);
}

} // namespace vorpex

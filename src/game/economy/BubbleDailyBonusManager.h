#pragma once

#include "core/managers/KESSingletonBehaviour.h"
#include "game/economy/BubbleDailyBonusDefinition.h"
#include "platform/base/DateTime.h"
#include "platform/base/Listener.h"

#include <memory>

namespace vorpex
{

/// A gift for each calendar day on which the player comes back. After a day away the week starts anew. Days
/// are indices into the week, from 0. Dates are the device's local ones.
class BubbleDailyBonusManager : public KESSingletonManagerBehaviour<BubbleDailyBonusManager>
{
public:
    const BubbleDailyBonusDefinition& DailyBonusDefinition() const { return *dailyBonusDefinition; }
    /// The day that was claimed last.
    int ConsecutivePlayedDays() const { return consecutivePlayedDays; }

    /// A new player is left alone for the first levels of the first session.
    bool IsDailyBonusEnabled() const;
    /// A bonus waits to be claimed.
    bool ShouldShowDailyBonusReward() const;
    void ShowDailyBonusMenu(Listener<> onDismissed = {});
    /// `otherwise` if the player has been away for a day, or the support has restored one.
    int NextDayOfStreak(int otherwise) const;
    /// Grants the day's rewards, and saves.
    void ClaimDailyBonusForDaysPlayed(int dayIndex);
    /// Records a claim without granting anything.
    void OnDailyBonusClaimed(int dayIndex);
    /// For the support: this day is due at once. False when the player has got that far already.
    bool RestoreDailyBonusDays(int days);
    void LoadRemoteConfigDataForDailyBonusShown();

    void DoFirstUpdate() override { needToCheckForDayRollover = true; }
    void DoUpdate(const KESTimeVals& timeVals) override;
    void ListSaved(Saved& save) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void OnFocus(bool hasFocus) override;

private:
    bool NeedsToCheckForDailyBonusReward() const;
    void CheckForDailyBonusReward();
    int DaysSinceLastClaim() const;

    std::shared_ptr<BubbleDailyBonusDefinition> dailyBonusDefinition;
    int minimumLevelToShowDailyBonusOnFirstPlaySession = 15;

    DateTime lastSessionTime; // of the last claim
    DateTime lastClaimUtc;    // the same moment
    int consecutivePlayedDays = 0;
    bool dataRestoredFromUrl = false;
    bool needToCheckForDayRollover = false; // as soon as the map is quiet
    double sceneLoadedAt = 0;               // seconds since the program's start
};

} // namespace vorpex

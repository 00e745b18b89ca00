/*
 * Serves tests as a daily challenge that is its own time provider and notes a dealt day in
 * `dealtDay` instead of starting a game. Load and Start replace the single instance, and Start
 * first carries its state over in a temporary save, which is how tests begin a new run.
 */
#pragma once

#include "core/save/KESDictionaryStorage.h"
#include "core/time/KESITimeProvider.h"
#include "framework/daily/DOVDailyChallengeManager.h"
#include "platform/scene/SceneObject.h"

namespace vorpex
{

/// A daily challenge that deals nothing, on the device's clock.
class TestDailyChallenge : public DOVDailyChallengeManager, public KESITimeProvider
{
public:
    // One for each of the five reminders; another number leaves none scheduled.
    std::vector<int> requestCodes{1, 2, 3, 4, 5};
    DateTime dealtDay;

    static void SetClock(DateTime local) { Clock::Set(local.ToUniversalTime()); }
    /// Replaces the one that exists, and is ready for its first update.
    static TestDailyChallenge& Load(KESDictionaryStorage& save)
    {
        // The old one goes first, so that two never claim `instance`. References to it are dead
        // from here on.
        if (instance)
            instance->Object().Destroy();
        auto& daily = SceneObject::Create("Daily").AddComponent<TestDailyChallenge>();
        // The save comes before the clock is handed over in Init, and the first update is left to
        // the caller, so that a test can act in between.
        daily.LoadMyData(save);
        daily.Init(daily);
        return daily;
    }
    /// With what the one that exists has saved.
    static TestDailyChallenge& Start()
    {
        KESDictionaryStorage save;
        // Must happen before Load, which destroys this instance. Without one the save stays empty
        // and the challenge starts afresh.
        if (instance)
            instance->SaveMyData(save);
        TestDailyChallenge& daily = Load(save);
        daily.DoFirstUpdate();
        return daily;
    }

    bool Win(DateTime day)
    {
        PlayDailyChallengeGame(day);
        return MarkChallengeAsCompleted(day);
    }
    void Crown(DateTime firstDay, int days)
    {
        // Both ends are included, hence the 1: a single day has the same first and last date. The
        // crowns count as on time.
        RestoreCrownsBetweenDates(archives(), firstDay, firstDay.AddDays(days - 1));
    }
    Status StatusOf(DateTime day) const { return archives().GetRecordForDay(day).status; }

    DateTime currentTime() const override { return KESDateTime::Now(); }
    // Notes the day and passes the same one on, which marks it as dealt.
    void PlayDailyChallengeGame(DateTime day) override { HandleDailyChallengeGameDealt(dealtDay = day); }
    void DealNextBestDailyChallengeGame() override
    {
        PlayDailyChallengeGame(GetNextBestAvailableDailyChallengeDate(Now()));
    }
    bool IsDailyChallengeInProgress(DateTime) const override { return false; }

protected:
    std::vector<int> GetNotificationRequestCodes() const override { return requestCodes; }
    std::string GetLargeNotificationIcon() const override { return "crown"; }
};

} // namespace vorpex

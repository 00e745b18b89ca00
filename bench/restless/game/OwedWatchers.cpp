/*
 * Checks that the player gets and keeps what is due over days and restarts: the daily bonus, an
 * end to unlimited boosters, word of new terms, and settings and progress as they were. Watch
 * compares the present with what was noted in earlier calls. Remember hands out the notes that
 * must outlast the run, and Recall takes them in at a later one, before Watch can rely on them.
 * Two general watchers get functions of this code instead, through which they read the game's
 * values when they need them.
 */
#include "GameWatchers.h"

#include "../KeptOverTheEnd.h"
#include "../VideosPay.h"
#include "core/remote/KESAdParams.h"
#include "core/save/KESStorageManager.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/goals/BubbleGoalsManager.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/BubbleUserSettings.h"
#include "platform/base/Format.h"
#include "platform/base/Numbers.h"
#include "platform/device/Settings.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{
namespace
{

BubbleGameLogic& Attempt()
{
    return *BubbleGameLogic::instance;
}

BubbleInventoryManager& Belongings()
{
    return *BubbleInventoryManager::instance;
}

// The entries hold functions rather than values, so a reading gives the state at that moment. The
// settings are held by reference and must outlive the facts.
std::vector<KeptOverTheEnd::Fact> Facts()
{
    using enum KeptOverTheEnd::Rule;
    const BubbleUserSettings& settings = BubbleUserSettings::instance();
    return {
        {"the highest level", [] { return Attempt().HighestUnlockedLevelIndex() + 1; }},
        {"all stars", [] { return Attempt().LevelSagaData().GetTotalStarCountForAllLevels(); }},
        {"goals awarded", [] { return DOVGoalsManager::instance->numTotalGoalsWon(); }},
        {"a level in play", [] { return Attempt().IsGameInProgress() && Attempt().TotalNumShotsUsed() > 0; },
         NeverMore},
        {"sounds", [&settings] { return settings.areSoundsEnabled; }, Stays},
        {"music", [&settings] { return settings.isMusicEnabled; }, Stays},
        {"symbols", [&settings] { return settings.areBubbleSymbolsEnabled; }, Stays},
        {"reminders of goals", // the game notices late that the device forbids them
         [] {
             // Where the device's permission is unknown it counts as given, so only a clear
             // refusal turns the reminders off here.
             return DOVGoalsManager::instance->goalNotificationsEnabled &&
                    Settings::Shared()["services.notifications.areAllowed"].BoolOr(true);
         },
         Stays},
    };
}

/// Shots, coins and items.
int Possessions()
{
    // One sum for everything, so a reward shows whatever its kind: 20 shots, 150 coins and 3 items
    // make 173, and a gift of 5 shots makes 178.
    int count = Attempt().CurrentNumOfBullets() + Belongings().GetCurrentCoinCount();
    Belongings().ForEachPowerUpType(
        [&count](BulletBubbleType type) { count += Belongings().GetPowerUpDataForType(type)->itemCount; });
    Belongings().ForEachPreLevelBooster([&count](const auto& booster) { count += booster.itemCount; });
    return count;
}

/// "I have come every day, and began anew with day 1." Or today's gift doesn't come.
class EachDayHasItsBonus : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        constexpr double SECONDS_UNTIL_SAVED = 0.3;
        const int today = senses.Day();
        // Leaves the number at 0, so the next claim isn't measured against one made under a wrong
        // clock. The day of that clock is kept, for IsMissing still needs it.
        if (senses.IsClockRight() && last.wasClockWrong)
            last = {.day = today, .dayOfClock = last.dayOfClock}; // the game counts that gift as today's
        // Comparing the time with that of the previous claim lets several such events in one call
        // count as a single claim. A bonus number that can't be read becomes 0, which means
        // unknown.
        for (const Senses::Event& event : senses.events)
            if (event.name == "DailyBonusClaimed" && std::exchange(claimed, senses.now) != senses.now)
                return Claim({today, ParseInt(event["daily_bonus_day"]).value_or(0), !senses.IsClockRight(),
                              today + senses.clockError.Days()});
        // A claim counts as saved only when some time has passed and no write is under way. Until
        // then `saved` holds the bonus before it, and Remember can tell the two apart.
        if (senses.now > claimed + SECONDS_UNTIL_SAVED && !KESStorageManager::IsWritingInBackground())
            saved = last;
        return IsMissing(senses) ? "a new day has begun, and its bonus doesn't come" : "";
    }

    struct Bonus {
        int day = 0;
        int number = 0; // in its week; 0 when it is unknown
        bool wasClockWrong = false;
        int dayOfClock = 0; // it counts as that day's, too, if that is still to come
    };

    // Takes the bonus as the last one even where it can't be judged, so that tomorrow's claim has
    // something to be compared with.
    std::string Claim(Bonus bonus)
    {
        constexpr int DAYS_IN_WEEK = 7;
        const Bonus before = std::exchange(last, bonus);
        // Only claims on two successive days, both under a right clock, are compared. The week
        // wraps: after 3 must come 3 % 7 + 1 = 4, and after 7 comes 7 % 7 + 1 = 1. After a missed
        // day every number passes.
        if (before.number == 0 || before.wasClockWrong || bonus.wasClockWrong ||
            before.day != bonus.day - 1 || bonus.number == before.number % DAYS_IN_WEEK + 1)
            return {};
        return Format("the bonus of day {0} was claimed yesterday, and today that of day {1}", before.number,
                      bonus.number);
    }

    /// The bonus comes only after a start or a return from the background, so the day must have begun before
    /// that.
    bool IsMissing(const Senses& senses)
    {
        constexpr double SECONDS_TO_COME = 3;
        constexpr int LEVELS_WITHOUT = 15; // a new player's first levels bring no bonus
        if (dayOfStart == 0)
            dayOfStart = senses.Day();
        // No day matches -1, and only 0 is replaced above, so once the clock was wrong no missing
        // bonus is reported for the rest of this run.
        if (!senses.IsClockRight())
            dayOfStart = -1;
        const bool isQuiet = senses.screen == "map" && senses.views.empty() && senses.presses.empty() &&
                             !senses.IsTouched() && !senses.IsAdShowing();
        // The wait starts over while the map isn't quiet, while the day isn't the one of the
        // start, or when that day's bonus was already claimed, be it by the true day or by that of
        // a wrong clock.
        if (!isQuiet || senses.Day() != dayOfStart || last.day == dayOfStart ||
            last.dayOfClock == dayOfStart || Attempt().HighestUnlockedLevelIndex() < LEVELS_WITHOUT)
            quietSince = senses.now;
        if (senses.now < quietSince + SECONDS_TO_COME)
            return false;
        quietSince = senses.now + 60; // reported once a minute at most
        return true;
    }

    Json Remember() const override
    {
        // When the last claim may not be on the disk, the number becomes 0, and the first claim
        // after the restart isn't judged. A wrong clock at either of the two claims counts.
        return JsonObject{{"day", last.day}, // it may or may not have been saved
                          {"number", saved.number == last.number ? saved.number : 0},
                          {"wasClockWrong", saved.wasClockWrong || last.wasClockWrong},
                          {"dayOfClock", last.dayOfClock}};
    }
    void Recall(const Json& memory) override
    {
        // The values must stand in the order of Bonus's fields. With an empty memory the number is
        // 0, so a new installation starts without a complaint.
        saved = last = {memory["day"].IntOr(0), memory["number"].IntOr(0),
                        memory["wasClockWrong"].BoolOr(false), memory["dayOfClock"].IntOr(0)};
    }

    Bonus last;
    Bonus saved;
    // Before any possible time, so that even a claim at second 0 counts as new.
    double claimed = -1;
    int dayOfStart = 0;
    double quietSince = 0;
};

/// "Half an hour, it said. I have had it for a year."
class UnlimitedBoostersEnd : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        constexpr double LONGEST_HOURS = 2; // of several, one after the other
        // The true time, without the error of the device's clock, so a wrong clock alone doesn't
        // make a booster seem old.
        const DateTime now = Clock::UtcNow() - senses.clockError;
        const bool isClockChanged = senses.clockError != std::exchange(clockError, senses.clockError);
        std::string complaint;
        Belongings().ForEachPreLevelBoosterType([&](BubblePreLevelBoosterType type) {
            // An empty time stands for a booster that isn't unlimited now. The reference writes
            // straight into the map, so the branches below start, restart or clear the count.
            DateTime& began = since[std::string(NameOf(type))];
            if (!Belongings().IsBoosterInfinite(type))
                began = {};
            else if (began == DateTime() || isClockChanged)
                began = now;
            else if ((now - began).TotalHours() > LONGEST_HOURS)
                complaint = Format("{0} is unlimited for {1:0} hours", NameOf(type),
                                   (now - std::exchange(began, now)).TotalHours());
        });
        return complaint;
    }

    Json Remember() const override
    {
        JsonObject memory{{"clock", clockError.ticks}};
        for (const auto& [name, began] : since)
            memory[name] = began.Ticks();
        return memory;
    }
    void Recall(const Json& memory) override
    {
        clockError = {memory["clock"].LongOr(0)};
        if (const JsonObject* entries = memory.AsObject())
            for (const auto& [name, began] : *entries)
                since[name] = DateTime(began.LongOr(0));
    }

    TimeSpan clockError;
    std::map<std::string, DateTime> since;
};

/// "New terms hold since Monday, and nobody has told me."
class NewTermsAreOffered : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        constexpr double SECONDS_OF_A_SLOW_NETWORK = 3;
        constexpr double SECONDS_TO_COME = 6;
        // Comes before `loaded` is set: in the first call the views already standing are searched
        // too, later only those opened at this moment. That saves searching the labels of every
        // view in each call.
        for (const Senses::View& view : senses.views)
            if ((view.opened == senses.now || !loaded) && TellsOfTerms(*view.object))
                told = InForce();
        if (!KESAdParams::AreReady())
            received = senses.now;
        if (!loaded)
            loaded = senses.now;
        // `received` is the last moment without ad params. If they were still missing more than 3
        // seconds after the first call, this holds from then on, and the run is never judged: the
        // game may have had no new terms to show in time.
        if (!senses.views.empty() || !senses.presses.empty() || senses.IsAdShowing() ||
            received > *loaded + SECONDS_OF_A_SLOW_NETWORK)
            quietSince = senses.now;
        if (senses.now < quietSince + SECONDS_TO_COME)
            return {};
        // By now the game must have shown new terms, unless they were accepted before.
        const std::string before = std::exchange(known, InForce());
        return before.empty() || known == before || known == told
                   ? ""
                   : Format("the terms of {0} have taken the place of those of {1} untold", known, before);
    }

    static std::string InForce()
    {
        return Settings::Shared()["services.adParameters"]["TermsOfServiceUpdatePromptVersion"].TextOr("");
    }
    // Goes by the text on the labels, so a popup counts whatever its name, as long as it holds
    // these words in English.
    static bool TellsOfTerms(const SceneObject& view)
    {
        return std::ranges::any_of(view.GetComponentsInChildren<TextLabel>(), [](const TextLabel* label) {
            return label->Text().find("Terms of Service") != std::string::npos;
        });
    }

    Json Remember() const override { return JsonObject{{"known", known}, {"told", told}}; }
    void Recall(const Json& memory) override
    {
        known = memory["known"].TextOr("");
        told = memory["told"].TextOr("");
    }

    std::string known;
    std::string told;
    std::optional<double> loaded;
    double received = 0; // the ad params
    double quietSince = 0;
};

} // namespace

// The game's settings must be reachable by now, since Facts takes hold of them at once. The other
// values are read only later.
Watchers MakeOwedWatchers()
{
    Watchers watchers = MakeWatchers<EachDayHasItsBonus, UnlimitedBoostersEnd, NewTermsAreOffered>();
    watchers.push_back(std::make_unique<KeptOverTheEnd>(Facts()));
    watchers.push_back(std::make_unique<VideosPay>(&Possessions, "LevelComplete"));
    return watchers;
}

} // namespace vorpex

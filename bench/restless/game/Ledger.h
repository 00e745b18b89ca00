#pragma once

#include "services/analytics/KESIAnalyticsEvent.h"

#include <functional>
#include <map>
#include <set>

namespace vorpex
{

/// A second account of the player's coins, items and progress, kept beside the game's. Books wins, deals,
/// purchases and gifts as they happen, and gifts only as often as they are due. A kill may lose what happened
/// since the last purchase or claim whose save was no longer being written, but only all of it together.
class Ledger
{
public:
    /// From what `States` gave at the end of the last start; null for a new installation.
    explicit Ledger(const Json& earlierStates);
    ~Ledger();

    /// Before each try of the game's first update: what an earlier one gave counts no more.
    void BeginFirstUpdate();
    /// After each frame. Throws when the game's account differs.
    void Check();
    /// The game must have saved the present state.
    void ExpectSaved();
    /// The last claim must be on the disk, unless the game is still writing.
    void ExpectClaimSaved();
    /// Those that the next start may load.
    Json States() const;

    // What the player gets from outside the rules.
    void AddCoins(int amount);
    void SkipToLevel(int levelIndex);
    int HighestLevel() const;

private:
    using State = std::map<std::string, int>;

    void Observe(const KESIAnalyticsEvent& event);
    void Change(const std::function<void(State&)>& change);
    void BookWin();
    void BookDeal();
    void BookDailyBonus(const std::string& reward);
    void BookGifts(const State& actual);

    AnalyticsObserver previousObserver;

    /// One, but for the first frame after a kill.
    std::vector<State> possible;
    std::vector<State> unsaved; // earlier ones that may be the last on the disk
    std::vector<State> beforeFirstUpdate;
    std::size_t unsavedBeforeClaim = 0; // so many of them are older than the last claim
    std::vector<std::string> faults;

    // Of this frame.
    std::vector<std::string> eventNames;
    std::set<std::string> dailyRewards;
    std::set<std::string> boxReports; // names of events
    std::size_t unsavedBeforeFrame = 0;
    bool hasClaimed = false; // a gift, or something bought
};

} // namespace vorpex

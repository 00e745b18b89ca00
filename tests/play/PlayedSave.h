#pragma once

#include "core/app/KESAppManager.h"
#include "engine/EngineHost.h"
#include "game/economy/BubbleInventoryManager.h"
#include "platform/base/Log.h"
#include "play/RunningGame.h"
#include "play/SaveContents.h"
#include "support/TemporaryFolder.h"

#include <map>

namespace vorpex
{

/// A save from real play, and what the game makes of a damaged copy of it. Whatever the managers write is in
/// it, so a new manager is covered without a change here. One that writes some keys only in a certain state
/// should be brought into that state by `Play`.
class PlayedSave
{
public:
    enum class Moment {
        BeforeTheWinningShot, // of the first level
        AmongObstacles,       // far into the game, with levels won and all boosters in use
    };

    explicit PlayedSave(Moment moment)
    {
        const TemporaryFolder saves;
        Begin();
        RunningGame game(saves);
        Play(game, moment);
    }
    ~PlayedSave() { Clock::Release(); }

    const SaveContents& Contents() const { return *contents; }

    /// Starts the game on a save and plays two shots, through a win if one comes. Answers what went wrong.
    /// `damagedKey` names the only wrong value: whatever the player owns under other keys must still be
    /// there.
    std::string FaultsWith(const SaveContents& save, const std::optional<std::string>& damagedKey) const
    {
        return FaultsWith(save, [&] { return damagedKey ? Losses(*damagedKey) : ""; });
    }
    static std::string FaultsWith(const SaveContents& save, const std::function<std::string()>& findLosses)
    {
        const TemporaryFolder saves;
        LogCapture log;
        save.WriteTo(saves);
        Begin();
        std::string faults;
        try {
            RunningGame game(saves);
            faults += findLosses();
            if (const std::string start = log.Text(); start.find("DoFirstUpdateFailed") != start.npos)
                return start;
            log.Clear(); // a wrong value may be reported when it loads, but must have no later effects
            Shoot(game);
            Shoot(game);
        } catch (const std::exception& error) {
            faults += std::string(error.what()) + "\n";
        }
        const std::size_t firstError = log.Text().find("error: ");
        return firstError == std::string::npos ? faults : faults + log.Text().substr(firstError, 500);
    }

private:
    /// Amounts, by how the keys that hold them begin.
    using Possessions = std::map<std::string, int>;

    static Possessions WhatThePlayerOwns()
    {
        const BubbleGameLogic& session = RunningGame::session();
        Possessions owned{{"BubbleLevelSagaData", session.LevelSagaData().GetTotalStarCountForAllLevels()}};
        BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
        for (const int itemID : inventory.GetAllItemIDs())
            owned[Format("ITEM_{0}", itemID)] = inventory.GetCountForItemID(itemID);
        return owned;
    }

    std::string Losses(const std::string& damagedKey) const
    {
        std::string losses;
        for (const auto& [key, amount] : WhatThePlayerOwns())
            if (amount < possessions.at(key) && !damagedKey.starts_with(key))
                losses += Format("{0}: {1} instead of {2}\n", key, amount, possessions.at(key));
        const BubbleGameLogic& session = RunningGame::session();
        const int highest = session.HighestUnlockedLevelIndex();
        // A record may wrongly say that its level was won.
        const int gift = damagedKey == "BubbleLevelSagaData";
        if (highest < highestLevelIndex || highest > highestLevelIndex + gift ||
            session.LevelIndex() > highest)
            losses += Format("level index {0} of {1}, although the player had reached {2}\n",
                             session.LevelIndex(), highest, highestLevelIndex);
        return losses;
    }

    static void Begin()
    {
        Clock::Set(DateTime(2024, 5, 17, 20, 15, 0));
        EngineHost::Current().random.Seed(11);
    }

    /// Until the next shot can be fired, in this level or the next.
    static void Shoot(RunningGame& game)
    {
        constexpr float PATIENCE_SECONDS = 60;
        const BubbleGameLogic& session = game.session();
        const auto isReady = [&] { return session.CanShoot() && session.AllIntroPopupsComplete(); };
        game.PlayUntil(isReady, PATIENCE_SECONDS);
        const int shots = session.TotalNumShotsUsed();
        game.PlayUntil([&] { return session.TotalNumShotsUsed() != shots; }, PATIENCE_SECONDS);
        game.PlayUntil(isReady, PATIENCE_SECONDS);
    }

    void Keep()
    {
        KESAppManager::instance->SaveApplicationState(SaveTime::Now);
        contents.emplace();
        possessions = WhatThePlayerOwns();
        highestLevelIndex = RunningGame::session().HighestUnlockedLevelIndex();
    }

    void Play(RunningGame& game, Moment moment)
    {
        BubbleGameLogic& session = game.session();
        BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
        for (const int itemID : inventory.GetAllItemIDs())
            inventory.AddCountForItemID(itemID, 3, false);
        while (session.LevelIndex() == 0) {
            Keep();
            Shoot(game);
        }
        if (moment == Moment::BeforeTheWinningShot)
            return;
        inventory.ForEachPreLevelBooster([](auto& booster) { booster.isCurrentlyActive = true; });
        inventory.SetLimitedTimeForInfiniteItem(
            inventory.GetItemIDForPreLevelBoosterType(BubblePreLevelBoosterType::ExtraShots), 30);
        constexpr int LEVEL_WITH_COUNTERS = 28;
        session.DealGame(LEVEL_WITH_COUNTERS, true); // at once, without asking for an ad
        game.PlayUntil(
            [&] { return session.LevelIndex() == LEVEL_WITH_COUNTERS && session.IsGameInProgress(); });
        Shoot(game);
        Shoot(game);
        Keep();
    }

    std::optional<SaveContents> contents;
    Possessions possessions;
    int highestLevelIndex = 0; // two keys tell it, so one wrong value never lowers it
};

} // namespace vorpex

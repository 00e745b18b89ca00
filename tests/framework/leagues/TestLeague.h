/*
 * Sets up a league that tests can drive without a user interface, and gives them short ways to
 * load, play and inspect it. The constructor fixes the clock, the random seed and the tiers; a
 * test may still change config and then calls Start, which must come before anything that asks for
 * participants. Points go in through GivePlayer, PromoteWith or Play, and results are read from
 * the manager or, for the lists of bots behind and ahead, from a save made for the purpose.
 * IsPlayable gathers the conditions that a league has to meet after each change.
 */
#pragma once

#include "core/localization/LocKeys.h"
#include "core/save/KESDictionaryStorage.h"
#include "framework/leagues/DOVLeaguesManager.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "support/ExpectedErrors.h"
#include "support/Restored.h"

#include <gmock/gmock.h>

#include <set>

namespace vorpex
{

/// A league without screens. Tiers end at 100, 300, 600 and 1000 points; a win brings 10 and a loss costs 5.
/// The bots' ids begin at 100. It is Wednesday noon.
struct TestLeague : testing::Test, ChangeableDevice {
    // Answers with fixed values what would otherwise need screens or a user profile. Tests switch
    // isAvailable to see the league refuse work.
    struct Manager : DOVLeaguesManager {
        bool isAvailable = true;

        bool IsLeaguesAvailable() const override { return isAvailable; }
        void DealNextLeaguesGame() override {}
        bool IsLeaguesGameActive() const override { return false; }
        bool IsCurrentDealLeaguesGame() const override { return true; }
        void ShowAvatarSelectorView() override {}
        std::string GetUsersCurrentName() const override { return "Ada"; }
        std::shared_ptr<Sprite> GetUsersCurrAvatar() const override { return nullptr; }
        std::shared_ptr<Sprite> GetAvatarForUniqueBotId(int) const override { return nullptr; }
    };

    struct Player : DOVILeaguesPlayer {
        int score = 0;
        bool isHuman = false;

        int GetTotalScore() const override { return score; }
        bool IsHumanPlayer() const override { return isHuman; }
    };

    // Declared before the manager: members are built in this order and destroyed in reverse.
    World world;
    Manager& leagues = SceneObject::Create("Leagues").AddComponent<Manager>();
    // Refers to the object that the manager holds, so changes made through config reach the
    // manager. Giving the manager another configuration would leave this reference behind.
    DOVLeaguesConfiguration& config =
        *(leagues.leaguesConfiguration = std::make_shared<DOVLeaguesConfiguration>());

    TestLeague()
    {
        Clock::Set(DateTime(2024, 5, 15, 12).ToUniversalTime());
        // A fixed seed gives the same bots and points in each run.
        leagues.random.Seed(7);
        // Ordered by place: the first value is for the winner, the second for the runner-up.
        config.pointsForGamePlacement = {10, -5};
        // Totals, not points per tier: the second tier runs from 100 to 300.
        for (const int threshold : {100, 300, 600, 1000}) {
            auto& tier = config.tierDefinitions.emplace_back();
            tier.pointsToCompleteTier = threshold;
            tier.botDailyProgressionGamesModifier = 2.5f;
            tier.botDailyProgressionGamesMax = 5;
        }
        HaveBots(30);
    }

    static DOVLeaguesParticipantDefinition Bot(int id)
    {
        return {LocString(LocKey::DOV_OPPONENT), id, nullptr};
    }
    // Replaces the whole supply of bots, with ids from 100 up; 30 bots end at 129. Tests that need
    // another number call it before Start.
    void HaveBots(int count)
    {
        config.participantDefinitions.clear();
        for (int i = 0; i < count; ++i)
            config.participantDefinitions.push_back(Bot(100 + i));
    }

    // An empty save starts a new league. The save is taken by value, so the caller's copy can be
    // loaded again.
    void Start(KESDictionaryStorage save = {}) { leagues.LoadMyData(save); }
    KESDictionaryStorage Saved() const
    {
        KESDictionaryStorage save;
        leagues.SaveMyData(save);
        return save;
    }
    // The clock moves first, so both the saving and the loading happen at the later time.
    void RestartAfterDays(int days)
    {
        Clock::Advance(TimeSpan::FromDays(days));
        Start(Saved());
    }

    DOVLeaguesParticipantData& Human() const { return *leagues.GetHumanPlayerParticipantData(); }
    DOVLeaguesParticipantData& AtRank(int rank) const { return *leagues.GetActiveParticipant(rank); }
    // Sets the total and does not add to it. The ranking follows at once, so ranks read afterwards
    // fit the new points.
    void GivePlayer(int points) const
    {
        Human().SetPoints(points);
        leagues.UpdateRanking();
    }
    // The total must reach the end of the current tier for the human to rise. Forgetting the
    // movement afterwards lets a test begin with a league that has come to rest.
    void PromoteWith(int points) const
    {
        GivePlayer(points);
        leagues.UpdateLeaguesPromotionParticipantLogic();
        leagues.ForgetMovement();
    }

    /// The human's score first. They last until the next call.
    DOVLeaguesManager::Players Scored(const std::vector<int>& scores)
    {
        // Sized before the loop because the result holds plain pointers into the table; growing it
        // later could move the players and leave those pointers dangling.
        table.resize(scores.size());
        DOVLeaguesManager::Players players;
        for (std::size_t i = 0; i < scores.size(); ++i) {
            table[i].score = scores[i];
            table[i].isHuman = i == 0;
            players.push_back(&table[i]);
        }
        return players;
    }
    // Plays a whole game: points first, then its completion. Scores of 9 and 1 are a win for the
    // human and bring 10 points, 1 and 9 a loss that costs 5.
    void Play(const std::vector<int>& scores)
    {
        leagues.UpdateLeaguesPointsForGameResult(Scored(scores));
        leagues.OnLeaguesGameCompleted();
    }

    static std::vector<int> IdsOf(const DOVLeaguesManager::Participants& participants)
    {
        std::vector<int> ids;
        for (const auto& participant : participants)
            ids.push_back(participant->uniqueId);
        return ids;
    }
    std::vector<int> TierIds() const { return IdsOf(leagues.GetSortedParticipantsInTier()); }
    std::vector<int> LeftBehind() const { return SavedIds("BotsSeenByPlayer"); }
    std::vector<int> GoneAhead() const { return SavedIds("BotsPromotedAbovePlayer"); }
    int TotalPoints() const
    {
        int total = 0;
        for (const auto& participant : leagues.GetSortedParticipantsInTier())
            total += participant->currentPoints;
        return total;
    }

    /// Full and ranked, with nobody in it twice, and with a line-up of the human and others of the tier.
    testing::AssertionResult IsPlayable() const
    {
        const auto& tier = leagues.GetSortedParticipantsInTier();
        const std::vector<int> ids = TierIds();
        // A set drops repeated ids, so it is smaller than the tier if somebody is in it twice.
        if (std::ssize(std::set(ids.begin(), ids.end())) != leagues.NUM_PARTICIPANTS_IN_LEAGUE_TIER() ||
            std::ssize(ids) != leagues.NUM_PARTICIPANTS_IN_LEAGUE_TIER())
            return testing::AssertionFailure() << "the tier holds " << testing::PrintToString(ids);
        // Ranks must run from 1 without a gap, and points may repeat but not rise on the way down.
        for (int i = 0; i < std::ssize(tier); ++i)
            if (tier[i]->currentRankInTier != i + 1 || tier[i]->currentPoints < 0 ||
                (i > 0 && tier[i]->currentPoints > tier[i - 1]->currentPoints))
                return testing::AssertionFailure() << "rank " << i + 1 << " is wrong";
        const auto& lineUp = leagues.GetActiveParticipants();
        // Compares pointers, not ids: the line-up has to share the tier's own objects, or points
        // won in a game would miss the tier.
        const auto isInLineUp = [&](const auto& participant) {
            return std::ranges::count(lineUp, participant) == 1;
        };
        // The count comes first, so an empty line-up fails before its first entry is read.
        if (std::ranges::count_if(tier, isInLineUp) != config.numPlayersPerLeagueGame ||
            lineUp[0].get() != &Human())
            return testing::AssertionFailure() << "the line-up is " << testing::PrintToString(IdsOf(lineUp));
        return testing::AssertionSuccess();
    }

private:
    // Reads a list back through a fresh save. The length is stored under the name plus Count, the
    // entries under the name plus List_ and an index; a missing count gives an empty list.
    std::vector<int> SavedIds(const std::string& list) const
    {
        KESDictionaryStorage save = Saved();
        std::vector<int> ids;
        for (int i = 0; i < save.GetInt(list + "Count", 0); ++i)
            ids.push_back(save.GetInt(list + "List_" + std::to_string(i), 0));
        return ids;
    }

    // Owns the players that Scored points to, so they live until its next call or the end of the
    // test.
    std::vector<Player> table;
};

} // namespace vorpex

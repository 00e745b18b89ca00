/*
 * Tests what league games do to the standings: who becomes an opponent, how placements turn into
 * points, and how bots play on or are exchanged while days pass. Tests shape the config, call
 * Start, and then play games by giving scores, the human's first. Restarting after some days lets
 * the bots act. Placement points of {1, 0} make the sum of a tier's points count its games.
 */
#include "framework/leagues/TestLeague.h"

namespace vorpex
{
namespace
{

using namespace testing;
using LeagueGames = TestLeague;

TEST_F(LeagueGames, OpponentsComeFromFarAboveOrFromBelowUntilTheFifthTier)
{
    config.tierDefinitions.resize(6, config.tierDefinitions.back());
    config.tierDefinitions[4].pointsToCompleteTier = 2000;
    const auto ranksDrawnFromSixthPlace = [this] {
        GivePlayer(AtRank(6).currentPoints);
        std::set<int> ranks;
        // With this many random draws, a rank that can come up will hardly be missed.
        for (int draw = 0; draw < 200; ++draw)
            ranks.insert(leagues.GetNewActiveLeaguesPlayers().at(1)->currentRankInTier);
        return ranks;
    };
    Start();
    PromoteWith(600);
    // Ranks 4 and 5, just above the player, are left out. After the next promotion nine ranks turn
    // up instead of seven.
    EXPECT_THAT(ranksDrawnFromSixthPlace(), ElementsAre(1, 2, 3, 7, 8, 9, 10));
    PromoteWith(1000);
    EXPECT_THAT(ranksDrawnFromSixthPlace(), SizeIs(9));
}

TEST_F(LeagueGames, PlacementsBringTheirPoints)
{
    config.numPlayersPerLeagueGame = 4; // more than there are ideal opponents
    config.pointsForGamePlacement = {10, 4, 1, -5};
    // Points are listed by line-up. When the highest wins, 2, 9, 1, 5 take third, first, fourth
    // and second place, hence 1, 10, -5, 4. In the tie the 7 wins, and the fives get 4, 1 and -5
    // in order. INT_MIN is a real score here and must not pass for a missing one.
    const struct {
        const char* why;
        bool lowestWins;
        std::vector<int> scores;
        std::vector<int> points;
    } examples[] = {
        {"the highest wins", false, {2, 9, 1, 5}, {1, 10, -5, 4}},
        {"the lowest wins", true, {2, 9, 1, 5}, {4, -5, 10, 1}},
        {"ties go to the human, then by line-up", false, {5, 5, 7, 5}, {4, 1, 10, -5}},
        {"the worst score there is still has its place", false, {0, INT_MIN, 1, 2}, {1, -5, 4, 10}},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        config.doesLowestScoreWin = example.lowestWins;
        Start();
        const auto lineUp = leagues.GetActiveParticipants();
        const auto players = Scored(example.scores);
        // Asked ahead of the update, this must agree with what the update then pays.
        EXPECT_EQ(leagues.GetPointsForPlayer(*players[2], players), example.points[2]);
        leagues.UpdateLeaguesPointsForGameResult(players);
        for (std::size_t i = 0; i < lineUp.size(); ++i) {
            EXPECT_EQ(lineUp[i]->pointsReceivedInLastGame, example.points[i]);
            EXPECT_EQ(lineUp[i]->currentPoints, std::max(0, lineUp[i]->previousPoints + example.points[i]));
        }
    }
}

TEST_F(LeagueGames, AShortLineUpPaysNobodyTwice)
{
    config.numPlayersPerLeagueGame = 4;
    // One bot for three places: both errors are logged, and the game goes on with two players. The
    // human's 10 points for first place must come once, despite the empty places.
    HaveBots(1);
    ExpectError("Generating new participants");
    ExpectError("Ran out of players");
    Start();
    ASSERT_THAT(leagues.GetActiveOpponentParticipants(), SizeIs(1));
    Play({9, 1});
    EXPECT_EQ(Human().currentPoints, 10);
}

TEST_F(LeagueGames, ATotalStopsAtZeroButShowsTheWholeLoss)
{
    Start();
    GivePlayer(3);
    // 3 minus 5 stops at 0, while the highest rating keeps the 3 from before.
    Play({1, 9});
    EXPECT_EQ(Human().currentPoints, 0);
    EXPECT_EQ(Human().pointsReceivedInLastGame, -5);
    EXPECT_EQ(leagues.GetPlayersHighestEarnedRating(), 3);
}

TEST_F(LeagueGames, TheTierStaysAsItIsUntilThePromotionIsShown)
{
    Start();
    AtRank(1).SetPoints(100);
    // The win lifts the player from 90 to 100, level with the bot above. The move to the next tier
    // waits for UpdateLeaguesPromotionParticipantLogic.
    GivePlayer(90);
    const auto lineUp = leagues.GetActiveParticipants();
    Play({9, 1});
    EXPECT_EQ(leagues.GetCurrentLeagueTierId(), 0);
    EXPECT_THAT(GoneAhead(), IsEmpty());
    EXPECT_EQ(leagues.GetActiveParticipants(), lineUp);
}

TEST_F(LeagueGames, BotsGetEveryTuningBeforeOneComesAgain)
{
    // Asset and parameters in one object, so the bots' tunings can be compared by address.
    struct Tuning : DOVLeaguesBotParametersAsset, DOVILeaguesBotParameters {
        const DOVILeaguesBotParameters& GetBotParameters() const override { return *this; }
    };
    config.numPlayersPerLeagueGame = 4;
    Start();
    ExpectError("No bot parameters");
    EXPECT_THAT(leagues.GetBotsForNewGame(), ElementsAre(nullptr, nullptr, nullptr));
    config.tierDefinitions[0].botsParameters = {std::make_shared<Tuning>(), std::make_shared<Tuning>()};
    const auto bots = leagues.GetBotsForNewGame();
    EXPECT_THAT(bots, ElementsAre(NotNull(), Ne(bots[0]), bots[0]));
}

TEST_F(LeagueGames, BotsPlayOnTheNextDayAsOftenAsThePlayersGamesAllow)
{
    config.pointsForGamePlacement = {1, 0}; // so that points count games
    config.tierDefinitions[0].pointsToCompleteTier = 290;
    // Bot games are the games played times the modifier's whole part: 2 with 2.9 gives 4. 3 with
    // 2.5 gives 6, capped at 5 even after nine days. 0.5 counts as 0, which is raised to one game
    // if the player has played at all.
    const struct {
        const char* why;
        int played;
        float modifier;
        int daysLater;
        int botGames;
    } examples[] = {
        {"the modifier's whole part counts", 2, 2.9f, 1, 4},
        {"capped", 3, 2.5f, 9, 5},
        {"one at least", 3, 0.5f, 1, 1},
        {"not on the day of the first game", 3, 2, 0, 0},
        {"not without the player's games", 0, 2, 1, 0},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        config.tierDefinitions[0].botDailyProgressionGamesModifier = example.modifier;
        Start();
        for (int game = 0; game < example.played; ++game)
            Play({9, 1});
        const int total = TotalPoints();
        const int opponentsPoints = leagues.GetActiveLeaguesPlayer(1)->currentPoints;
        RestartAfterDays(example.daysLater);
        RestartAfterDays(example.daysLater); // the games are used up
        EXPECT_EQ(TotalPoints() - total, example.botGames);
        // Each win paid 1 point, so the total equals the games played. Games among the bots must
        // change neither it nor the points of the next opponent.
        EXPECT_EQ(Human().currentPoints, example.played);
        EXPECT_EQ(leagues.GetActiveLeaguesPlayer(1)->currentPoints, opponentsPoints);
    }
}

TEST_F(LeagueGames, TopTierBotsChaseOnlyALeadingPlayer)
{
    config.pointsForGamePlacement = {1, 0};
    Start();
    PromoteWith(600);
    for (const int rank : {4, 3}) {
        Play({9, 1});
        // Set after the game, so that the restart finds the player level with the bot at this
        // rank. From rank 4 the bots earn nothing, from rank 3 they play twice.
        GivePlayer(AtRank(rank).currentPoints);
        const int total = TotalPoints();
        RestartAfterDays(1);
        EXPECT_EQ(TotalPoints() - total, rank == 3 ? 2 : 0);
    }
}

TEST_F(LeagueGames, TheLastBotOfTheTopTierIsReplacedFromEachSundayOnUnlessItPlaysNext)
{
    // Games pay nothing, so no result can change who is last.
    config.pointsForGamePlacement = {0, 0};
    Start();
    PromoteWith(700);
    // True if the bot at rank 20 is gone and heads the list of those left behind; its successor
    // must have the same points. The bot is copied first, because the rank may hold another one
    // after the restart.
    const auto isReplacedAfter = [this](int days, int nextOpponentsRank = 1) {
        Play({9, 1});
        leagues.SetActivePlayers(
            {leagues.GetHumanPlayerParticipantData(), leagues.GetActiveParticipant(nextOpponentsRank)});
        const DOVLeaguesParticipantData last = AtRank(20);
        RestartAfterDays(days);
        EXPECT_TRUE(IsPlayable());
        EXPECT_EQ(AtRank(20).currentPoints, last.currentPoints);
        return AtRank(20).uniqueId != last.uniqueId && LeftBehind().front() == last.uniqueId;
    };
    // The days add up from call to call, beginning on a Wednesday. An exchange held up on Sunday
    // by the next game is made up for on Monday.
    EXPECT_FALSE(isReplacedAfter(3)) << "Saturday";
    EXPECT_TRUE(isReplacedAfter(1)) << "Sunday";
    EXPECT_FALSE(isReplacedAfter(6)) << "Saturday";
    EXPECT_FALSE(isReplacedAfter(1, 20)) << "Sunday, as the next opponent";
    EXPECT_TRUE(isReplacedAfter(1)) << "Monday";
    EXPECT_TRUE(isReplacedAfter(7) && isReplacedAfter(7)) << "fresh bots have run out";
    EXPECT_FALSE(isReplacedAfter(-28)) << "the clock is set back";
    EXPECT_TRUE(isReplacedAfter(7));
}

TEST_F(LeagueGames, TenThousandKeepEveryTierSoundAndLeadToTheTop)
{
    config.tierDefinitions.resize(8, config.tierDefinitions.back());
    for (int tier = 0; tier < 8; ++tier) {
        // The tiers take from 100 to 14,800 points. Winning 45 games in 100 earns about 1.75
        // points a game, some 17,500 in the whole run, more than the 10,900 that complete the
        // seventh tier.
        config.tierDefinitions[tier].pointsToCompleteTier = 100 + 300 * tier * tier;
        config.tierDefinitions[tier].botDailyProgressionGamesMax = 60;
        config.tierDefinitions[tier].specialBotDefinitions = {Bot(900 + tier)};
    }
    Start();
    // The fixed seed makes a failing game repeatable.
    Random dice(21);
    int earned = 0;
    std::set<int> tiers;
    for (int game = 0; game < 10'000; ++game) {
        const auto opponent = leagues.GetActiveLeaguesPlayer(1);
        const int opponentsPoints = opponent->currentPoints;
        const bool wins = dice.Range(0, 100) < 45;
        Play({wins ? 2 : 0, 1});
        // A separate account of the player's points, which must match the league's through losses
        // at zero, restarts and promotions.
        earned = std::max(0, earned + (wins ? 10 : -5));
        ASSERT_EQ(opponent->currentPoints, std::max(0, opponentsPoints + (wins ? -5 : 10))) << game;

        if (dice.Range(0, 25) == 0) { // also between a game and its promotion
            RestartAfterDays(dice.Range(0, 5));
            std::vector<int> everyone = TierIds();
            for (const auto& memory : {LeftBehind(), GoneAhead()})
                everyone.insert(everyone.end(), memory.begin(), memory.end());
            // The set is smaller than the list if someone is in two places at once, such as in the
            // tier and among those left behind.
            ASSERT_EQ(std::set(everyone.begin(), everyone.end()).size(), everyone.size()) << game;
        }
        // Comes after the possible restart, so a promotion that is due must survive the save.
        if (Human().ShouldPromote())
            leagues.UpdateLeaguesPromotionParticipantLogic();
        ASSERT_TRUE(IsPlayable()) << game;
        ASSERT_EQ(Human().currentPoints, earned) << game;
        tiers.insert(leagues.GetCurrentLeagueTierId());
    }
    EXPECT_THAT(tiers, SizeIs(8));
}

} // namespace
} // namespace vorpex

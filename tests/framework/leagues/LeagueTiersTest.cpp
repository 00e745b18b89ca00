/*
 * Checks the rules by which a league ranks its participants and moves them between tiers. Points
 * are set directly, then the ranking or promotion step under test is called and the order, the
 * points and the lists of bots behind and ahead are compared. Tiers count from 0, ranks from 1.
 * PromoteWith brings the human into a later tier where a test needs to start there.
 */
#include "core/localization/LocKeys.h"
#include "framework/leagues/TestLeague.h"
#include "support/LoggedEvents.h"

namespace vorpex
{
namespace
{

using namespace testing;
using LeagueTiers = TestLeague;

TEST_F(LeagueTiers, ANewPlayerIsLastAmongBotsThatAreSpreadOverTheFirstTier)
{
    Start();
    ASSERT_TRUE(IsPlayable());
    EXPECT_EQ(Human().currentRankInTier, 10);
    EXPECT_FALSE(Human().isPromoting);
    // Rank 1 lies around 90 and rank 9 around 10, each within 5, which leaves the bottom to the
    // human.
    for (int rank = 1; rank < 10; ++rank)
        EXPECT_NEAR(AtRank(rank).currentPoints, 100 - 10 * rank, 5) << rank;
}

TEST_F(LeagueTiers, ThePlayerWinsTiesExceptAtZeroAndBotsKeepTheirOrder)
{
    Start();
    const std::vector<int> before = TierIds();
    // Zero has to come last: it puts the human back at rank 10, so the order can equal the one
    // from the start.
    for (const int points : {5, 0}) {
        for (const auto& participant : leagues.GetSortedParticipantsInTier())
            participant->SetPoints(points);
        leagues.UpdateRanking();
        EXPECT_EQ(Human().currentRankInTier, points == 0 ? 10 : 1);
    }
    EXPECT_EQ(TierIds(), before);
}

TEST_F(LeagueTiers, PointsTellTheTierAndTheWayToTheNext)
{
    config.tierDefinitions[2].tierTitle = LocString(LocKey::DOV_YES);
    config.tierDefinitions[3].tierTitle = LocString(LocKey::DOV_NO);
    config.hubNextTierRequiredPointsText = LocString(LocKey::SAMPLE_LEAGUE_MOVE_UP_AT_X);
    Start();
    PromoteWith(150);
    EXPECT_EQ(leagues.GetPreviousPointsToCompleteTier(), 100);
    // Progress counts from zero and not from the start of the tier: 150 of 300 is a half, though
    // only 50 of the tier's own 200 points are earned.
    EXPECT_EQ(leagues.GetPercentageProgressForNextTier(), 0.5f);
    EXPECT_EQ(leagues.GetProgressForNextTierFormattedText(), "Move up at 300 points");
    ExpectError("Requesting a tier that does not exist: 5.");
    // An unknown tier yields the last threshold besides the error.
    EXPECT_EQ(leagues.GetPointsRequiredToReachTier(5), 1000);

    GivePlayer(300);
    // The drop to 20 must not lower the highest tier earned, which stays at tier 2 from the 300
    // before.
    GivePlayer(20);
    EXPECT_EQ(leagues.GetPlayerHighestEarnedTierName(), "Yes");
    GivePlayer(5000);
    EXPECT_EQ(leagues.GetPlayerHighestEarnedTierName(), "No");
    // 5000 is far beyond the 300 of the current tier, and the progress stops at 1.
    EXPECT_EQ(leagues.GetPercentageProgressForNextTier(), 1);
}

TEST_F(LeagueTiers, BotsAtTheThresholdLeaveAndThoseLeftBehindComeBackFirst)
{
    Start();
    const int bestOfFirstTier = AtRank(1).uniqueId;
    PromoteWith(100);
    const int leaver = AtRank(1).uniqueId;
    // Exactly the threshold of tier 1, so reaching it is enough to leave.
    AtRank(1).SetPoints(300);
    leagues.PromoteBots();

    EXPECT_THAT(GoneAhead(), ElementsAre(leaver));
    EXPECT_EQ(AtRank(10).uniqueId, bestOfFirstTier);
    EXPECT_EQ(AtRank(10).currentPoints, 100);
    // One below the last of ten ranks, so the newcomer counts as having risen into the tier.
    EXPECT_EQ(AtRank(10).previousRankInTier, 11);
    EXPECT_THAT(LeftBehind(), Not(Contains(bestOfFirstTier)));
}

TEST_F(LeagueTiers, ANewTierHoldsCompanionsEarlierLeaversFreshBotsAndItsSpecialOne)
{
    config.tierDefinitions[1].specialBotDefinitions = {Bot(900)};
    Start();
    for (int rank = 1; rank <= 3; ++rank)
        AtRank(rank).SetPoints(100);
    leagues.PromoteBots();
    const std::vector<int> ahead = GoneAhead();
    // Three now belong together for the promotion: bots with 104 and 100 and the human with 102
    // between them. GivePlayer ranks them, so old holds them in its first three places.
    AtRank(1).SetPoints(104);
    AtRank(2).SetPoints(100);
    GivePlayer(102);
    const std::vector<int> old = TierIds();

    LoggedEvents events;
    // Called directly and not through PromoteWith, which would also forget the movement that is
    // checked below.
    leagues.UpdateLeaguesPromotionParticipantLogic();
    ASSERT_TRUE(IsPlayable());
    EXPECT_THAT(events.Names(), ElementsAre("LeaguesAdvance"));
    EXPECT_EQ(&leagues.GetLastSeenLeagueTier(), &config.tierDefinitions[0]);
    EXPECT_EQ(AtRank(1).uniqueId, 900);
    // At the bottom: the two earlier leavers, then the three who came along, with their points.
    EXPECT_THAT(TierIds(),
                ElementsAre(_, _, _, _, _, AnyOfArray(ahead), AnyOfArray(ahead), old[0], 1, old[2]));
    EXPECT_EQ(AtRank(8).currentPoints, 104);
    EXPECT_TRUE(AtRank(8).isPromoting);
    // Two of the three earlier leavers were met again and taken from the end of the list, so the
    // first one is still ahead.
    EXPECT_THAT(GoneAhead(), ElementsAre(ahead[0]));
    // The other seven of the old tier, worst first. The best stands at the end.
    EXPECT_EQ(LeftBehind(), std::vector(old.rbegin(), old.rend() - 3));
}

TEST_F(LeagueTiers, ALargeTotalSkipsTiersAndNobodyLeavesTheTopOne)
{
    // Fewer bots than usual, set before Start, so the top tier cannot be filled with fresh ones
    // alone.
    HaveBots(19);
    Start();
    PromoteWith(2000);
    EXPECT_EQ(leagues.GetCurrentLeagueTierId(), 3);
    ASSERT_TRUE(IsPlayable()); // twenty, with those left behind
    // Above the last threshold of 1000, yet the bot stays and only rises to rank 1.
    AtRank(2).SetPoints(5000);
    leagues.PromoteBots();
    EXPECT_EQ(AtRank(1).currentPoints, 5000);
    EXPECT_FALSE(Human().ShouldPromote());
}

TEST_F(LeagueTiers, ADesignersMistakesAreNamed)
{
    EXPECT_THAT(config.FindMistakes(), IsEmpty());
    // Tier 1 now ends where tier 0 does and would hold nobody. Id 1 is the human's, and 105 is
    // already an ordinary bot.
    config.tierDefinitions[1].pointsToCompleteTier = 100;
    config.tierDefinitions[2].specialBotDefinitions = {Bot(1), Bot(105)};
    EXPECT_THAT(config.FindMistakes(),
                ElementsAre(HasSubstr("tier 1"), HasSubstr("id 1 "), HasSubstr("id 105")));
}

} // namespace
} // namespace vorpex

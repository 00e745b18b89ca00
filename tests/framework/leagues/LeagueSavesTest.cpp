/*
 * Checks what survives of a league when it is saved and loaded again, when single values in the
 * save are damaged, and when a signed link asks for a higher tier. All tests work on the fixture's
 * one manager: Start loads a save into it, so a restart needs no second object. State condenses
 * the league to a string that is compared before and after. Links go in through a static call,
 * before or after the league is loaded, and an early one waits for the first update.
 */
#include "core/util/KESUtilData.h"
#include "framework/leagues/TestLeague.h"
#include "platform/base/Log.h"

namespace vorpex
{
namespace
{

using namespace testing;

struct LeagueSaves : TestLeague {
    // This has to equal the default salt of Link, or the links built there would be refused.
    LeagueSaves() { settings->Set("restore.leaguesSalt", "pepper"); }

    // Signs a tier with the MD5 of the tier's text followed directly by the salt, so tier 2 hashes
    // 2pepper. Another salt gives a link of the right form whose signature does not match.
    static std::string Link(const std::string& tier, const std::string& salt = "pepper")
    {
        return "game://launch?lrst=" + tier + "&lrsth=" + KESUtil::CalcMD5(tier + salt);
    }
    void FirstUpdate()
    {
        // The fixture supplies no templates, so the first update reports this error; it is
        // announced before the call that causes it.
        ExpectError("template definitions are missing");
        leagues.DoFirstUpdate();
    }
    // The result is text so that a failed comparison prints both leagues. Previous points are left
    // out on purpose, because a load resets them.
    std::string State() const
    {
        std::vector<int> points;
        for (const auto& participant : leagues.GetSortedParticipantsInTier())
            points.push_back(participant->currentPoints);
        return PrintToString(std::tuple(leagues.GetCurrentLeagueTierId(),
                                        leagues.GetPlayersHighestEarnedRating(), TierIds(), points,
                                        IdsOf(leagues.GetActiveParticipants()), LeftBehind(), GoneAhead()));
    }
};

TEST_F(LeagueSaves, ARestartKeepsTheLeagueAndForgetsItsMovement)
{
    Start();
    PromoteWith(100);
    // 300 is the end of tier 1, so the save has to carry a bot that has earned the next tier.
    AtRank(1).SetPoints(300);
    // The win and the loss take the human from 100 to 110 and then to 105.
    Play({9, 1});
    Play({1, 9});
    const std::string before = State();
    const KESDictionaryStorage save = Saved();
    // Loading an empty save first replaces the league, so what State finds afterwards must come
    // from the save and not from memory.
    Start();
    Start(save);
    EXPECT_EQ(State(), before);
    EXPECT_EQ(Human().name, "Ada");
    // Equal to the current points, not the 110 held before the last game: no movement is left to
    // show.
    EXPECT_EQ(Human().previousPoints, 105);

    JsonObject reported;
    leagues.PopulateTreasureDataParameters(reported);
    EXPECT_EQ(Json(reported), Json(JsonObject{{"parameter_leaguetier", 1},
                                              {"parameter_competetivepoints", 105},
                                              {"parameter_leagueposition", 9}}));
}

TEST_F(LeagueSaves, ADamagedSaveIsRepairedAndCostsLittle)
{
    Start();
    PromoteWith(290);
    // The keys below rely on this: the human leads, so saved participant 0 is the human and
    // participant 1 is a bot.
    ASSERT_EQ(Human().currentRankInTier, 1);
    const KESDictionaryStorage sound = Saved();
    const int third = AtRank(3).uniqueId;
    const std::string human = "CurrentTierParticipantData_0";
    const std::string bot = "CurrentTierParticipantData_1";
    // Tier and points default to those of the sound league, so an example names them only where
    // the repair changes them. Tier 40 is cut to 3 and tier -2 raised to 0, both with the 290
    // points kept; a lost human starts again at 100, where tier 1 begins.
    const struct {
        const char* why;
        std::string key;
        KESStorageValue value;
        const char* error;
        int tier = 1;
        int points = 290;
    } examples[] = {
        {"a tier above the top", "CurrentTierIndex", 40, "Generating new participants", 3},
        {"a tier below the first", "CurrentTierIndex", -2, "", 0},
        {"a bot that no longer exists", bot + "ParticipantID", 77, "definition with ID of 77"},
        {"a bot twice", bot + "ParticipantID", third, "Participant was unusable"},
        {"a second human", bot + "IsHumanPlayer", true, "Participant was unusable"},
        {"no human", human + "IsHumanPlayer", false, "Generating new human player", 1, 100},
        {"points below 0", bot + "CurrentPoints", -8, ""},
        {"a hole in the line-up", "CurrentLeaguesGamePlayerIDs_1", -1, "invalid (-1)"},
        {"an unknown opponent", "CurrentLeaguesGamePlayerIDs_1", 77, "playerID=77"},
        {"the human as opponent", "CurrentLeaguesGamePlayerIDs_1", 1, ""},
        {"a line-up without the human", "CurrentLeaguesGamePlayerIDs_0", third, ""},
        {"a bot of the tier in a memory", "BotsSeenByPlayerList_8", third, ""},
        {"an endless memory", "BotsSeenByPlayerCount", 99'000'000, ""},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        KESDictionaryStorage save = sound;
        // Damaging a key that the save does not hold would leave the league sound and prove
        // nothing, so a renamed key stops the test here.
        ASSERT_TRUE(save.HasKey(example.key));
        save.SetValue(example.key, example.value);
        const LogCapture log;
        Start(save);
        EXPECT_THAT(log.Text(), HasSubstr(example.error));
        EXPECT_TRUE(IsPlayable());
        EXPECT_EQ(leagues.GetCurrentLeagueTierId(), example.tier);
        EXPECT_EQ(Human().currentPoints, example.points);
        // A bot may not be in the tier and among those left behind at once, or it could join the
        // tier a second time.
        EXPECT_THAT(LeftBehind(), Each(Not(AnyOfArray(TierIds()))));
    }
}

TEST_F(LeagueSaves, ALinkThatCameEarlyRaisesTheTierAtTheFirstUpdate)
{
    DOVLeaguesManager::AttemptRestoreFromUrl(Link("2"));
    Start();
    EXPECT_TRUE(leagues.IsAtMinLeagueTier());
    FirstUpdate();

    EXPECT_EQ(leagues.GetCurrentLeagueTierId(), 2);
    // Tier 2 begins where tier 1 ends, so the human gets the smallest total that belongs there.
    EXPECT_EQ(Human().currentPoints, 300);
    EXPECT_FALSE(Human().isPromoting);
    EXPECT_TRUE(IsPlayable());
    EXPECT_THAT(LeftBehind(), IsEmpty());
    EXPECT_FALSE(Saved().GetBool("LeaguesAutoShowLeaguesInfoPopup", true));
    // The restore spares the player one ad. The first call uses that up, so the order of these two
    // lines matters.
    EXPECT_FALSE(leagues.ShouldShowAdForDeal());
    EXPECT_TRUE(leagues.ShouldShowAdForDeal());
}

TEST_F(LeagueSaves, ARefusedLinkChangesNothing)
{
    Start();
    FirstUpdate();
    PromoteWith(150);
    // Besides the unchanged state, a refusal must keep the salt out of the log and must not spare
    // the player an ad.
    const auto expectRefusal = [this](const std::string& link, const std::string& error) {
        SCOPED_TRACE(link);
        const std::string before = State();
        const LogCapture log;
        DOVLeaguesManager::AttemptRestoreFromUrl(link);
        EXPECT_THAT(log.Text(), AllOf(HasSubstr(error), Not(HasSubstr("pepper"))));
        // An empty error text is contained in every log, so this line is what demands silence in
        // that case.
        EXPECT_EQ(log.Text().empty(), error.empty());
        EXPECT_EQ(State(), before);
        EXPECT_TRUE(leagues.ShouldShowAdForDeal());
    };
    expectRefusal("game://launch?lrst=2", "");
    expectRefusal(Link("1"), "");
    expectRefusal(Link("2", "salt"), "does not match");
    expectRefusal(Link("abc"), "Restore tier = abc.");
    // The signature is right, but the tiers run from 0 to 3.
    expectRefusal(Link("4"), "index invalid");
    leagues.isAvailable = false;
    expectRefusal(Link("2"), "not available");
    leagues.isAvailable = true;
    // 600 points end tier 2 and lift the human into tier 3, the last one.
    PromoteWith(600);
    expectRefusal(Link("3"), "already at the max");
    settings->Set("restore.leaguesSalt", "");
    expectRefusal(Link("2", ""), "does not match");
}

} // namespace
} // namespace vorpex

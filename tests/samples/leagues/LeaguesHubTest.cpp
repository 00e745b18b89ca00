/*
 * Plays league games in the sample and checks what the hub, the results and the promotion make of
 * them. Tests usually arrange everyone's points first, win or lose a game, and then follow the
 * hub's animation until its buttons come back. The expected ranks follow from the arranged points,
 * the eight points of a win and the three lost by a loss. The fixtures share one running game, and
 * their helpers look the hub up anew at each call. Later tests turn the device in mid-animation,
 * where the final state must appear at once and a promotion must not be lost or doubled.
 */
#include "core/save/KESDictionaryStorage.h"
#include "framework/leagues/DOVLeaguesManager.h"
#include "framework/leagues/data/DOVLeaguesAudioHooks.h"
#include "framework/leagues/views/DOVLeaguesPointsTallyBadge.h"
#include "framework/leagues/views/DOVLeaguesPromotionController.h"
#include "framework/leagues/views/DOVLeaguesUIManager.h"
#include "framework/leagues/views/hub/DOVLeaguesHubController.h"
#include "framework/leagues/views/hub/DOVLeaguesHubLeaderboardListView.h"
#include "framework/ui/paged/DOVFTUEHelpController.h"
#include "platform/ui/Image.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/controls/Button.h"
#include "samples/SampleStage.h"
#include "samples/features/SampleLeagueResults.h"
#include "support/LoggedEvents.h"
#include "support/PopupWalk.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::ElementsAre;

DOVLeaguesManager& League()
{
    return *DOVLeaguesManager::instance;
}

/// The bots stand evenly below the threshold: in the first tier at 37, 33 … 5. The last one plays next.
void ArrangeLeague(int playersPoints, int step = 4)
{
    // With 40 points needed, the count starts at 41 and each bot takes a step down first: 37, 33,
    // 29 and so on. The player's turn leaves it untouched, so the bots' row has no gap.
    int points = League().GetRequiredProgressForNextTier() + 1;
    for (const auto& participant : League().GetSortedParticipantsInTier())
        participant->SetPoints(participant->isHumanPlayer ? playersPoints : points -= step);
    // Ranks are updated once everyone has their points. The movement this causes is then dropped,
    // or the hub would present the arranging as a climb or a fall.
    League().UpdateRanking();
    League().ForgetMovement();
    League().SetActivePlayers({League().GetHumanPlayerParticipantData(), League().GetActiveParticipant(10)});
}

// Runs the promotion logic without its popup, so that points beyond a tier's threshold also change
// the tier.
void RaiseLeagueTo(int points)
{
    League().GetHumanPlayerParticipantData()->SetPoints(points);
    League().UpdateLeaguesPromotionParticipantLogic();
    League().ForgetMovement();
}

// Shows the introduction of the first visit and closes it at once. It then counts as seen and
// doesn't cover the hub later in the test.
void SkipHowToPlay()
{
    League().ShowLeaguesInfoPopupIfNeeded();
    SampleStage::ui().DismissAllViewsImmediately();
}

const PopupOpener leaguesHubOpener({.name = "LeaguesHub",
                                    .open =
                                        [](WatchableScene&) {
                                            // Without this the introduction could come up together
                                            // with the hub on a first visit.
                                            SkipHowToPlay();
                                            RaiseLeagueTo(700);
                                            League().uiManager->ShowLeaguesHubUI();
                                        },
                                    .backKey = WalkedPopup::BackKey::IsIgnored,
                                    .keepsMoving = true});
const PopupOpener leaguesHelpOpener({.name = "LeaguesHowToPlay", .open = [](WatchableScene&) {
                                         League().uiManager->ShowLeaguesInfoPopup();
                                     }});
const PopupOpener leaguesPromotionOpener({.name = "LeaguesPromotion",
                                          .open =
                                              [](WatchableScene&) {
                                                  // Far above the 40 points of the first tier, so
                                                  // there is a promotion to display.
                                                  League().GetHumanPlayerParticipantData()->SetPoints(320);
                                                  League().UpdateLeaguesPromotionDataAndDisplayPopup();
                                              },
                                          .settleSeconds = 0.5f});
const PopupOpener leaguesResultsOpener({.name = "LeaguesResults",
                                        .open =
                                            [](WatchableScene&) {
                                                League().DealNextLeaguesGame();
                                                SampleStage::deal().Lose();
                                            },
                                        .settleSeconds = 0.5f});

struct LeaguesHub : testing::Test {
    explicit LeaguesHub(const Screen::Facts& screen = SampleStage::PHONE, std::string name = "leagues")
        : game(std::move(name), screen)
    {
        // A fixed seed makes the league's random choices repeat from run to run. The manager is
        // reached through its instance, so this waits until the game member has been built.
        League().random.Seed(3);
    }

    SampleStage game;

    static DOVLeaguesHubController& Hub() { return *League().uiManager->Hub(); }
    // Goes through the layout that is displayed now. After a turn of the device that may be
    // another one, so references to rows shouldn't be kept across a turn.
    static DOVLeaguesHubLeaderboardListView& Board() { return Hub().DisplayedLayout().Leaderboard(); }
    static SceneObject& PlayersRow() { return Board().GetLeaderboardPlayer().Object(); }
    static std::string HubText(const char* name) { return ShownText(Hub().Object(), name); }
    // The usual sign that the hub's animation is over: the close button is shown, and Play is both
    // active and open to taps.
    static bool AreButtonsBack()
    {
        const Button& play = *ShownPart(Hub().Object(), "Play").GetComponent<Button>();
        return FindShown(Hub().Object(), "CloseButton") && play.IsActive() && play.IsInteractable();
    }

    /// The rank that the row's place on the screen stands for. No two rows may overlap.
    static int ShownPlace()
    {
        const Rect mine = WorldRectOf(*PlayersRow().GetRectTransform());
        std::vector<Rect> rows{mine};
        for (const auto& bot : Board().GetLeaderboardBots())
            rows.push_back(WorldRectOf(bot->GetRectTransform()));
        // The y axis points up, so descending order puts the top row first.
        std::ranges::sort(rows, std::greater(), &Rect::y);
        // A rect's y is its lower edge. The top of a row may touch the bottom of the row above it
        // but not go beyond.
        for (std::size_t i = 1; i < rows.size(); ++i)
            EXPECT_LE(rows[i].y + rows[i].height, rows[i - 1].y) << "row " << i + 1;
        // With rows at y 300, 200 and 100 and the player's at 200, the index is 1 and the place 2.
        // The comparison can be exact because the player's own rect is in the list.
        return static_cast<int>(std::ranges::find(rows, mine.y, &Rect::y) - rows.begin()) + 1;
    }
    static bool IsPlayerInView()
    {
        // The whole row has to fit; one that is partly cut off counts as out of view.
        const Rect row = WorldRectOf(*PlayersRow().GetRectTransform());
        const Rect list = WorldRectOf(Board().GetRectTransform());
        return row.y >= list.y && row.y + row.height <= list.y + list.height;
    }

    void OpenHub()
    {
        game.UntilViewsRest(); // one may have just gone
        game.TapOn("Center");
        game.UntilViewsRest();
        game.TapOnText("League");
        game.UntilViewsRest();
    }
    /// Through whatever other features show first.
    void UntilResults()
    {
        game.SkipUntil([] { return SampleStage::ui().IsShowingUI<SampleLeagueResults>(); });
    }
    /// Ends with the first frame of the hub's animation.
    void PlayLeagueGame(const char* button)
    {
        League().DealNextLeaguesGame();
        game.UntilViewsRest();
        game.TapOn(button);
        UntilResults();
        // Closes the results and brings up the hub, so times that a test passes afterwards count
        // from the start of its animation.
        game.TapOn("Next");
    }
    void Picture(const std::string& step)
    {
        // An empty step with a time of 0, so that it can stand in the middle of an animation
        // without moving it on.
        game.Do(step, [] {}, 0);
    }
};

// The parameter is true for the tablet. GetParam is static, so it can already choose the arguments
// for the base class.
struct LeaguesJourney : testing::WithParamInterface<bool>, LeaguesHub {
    LeaguesJourney()
        : LeaguesHub(GetParam() ? SampleStage::TABLET : SampleStage::PHONE,
                     GetParam() ? "leagues tablet" : "leagues phone")
    {
    }
};

TEST_P(LeaguesJourney, GamesMoveThePlayerUpTheBoardAndIntoTheNextTier)
{
    // Between bots at 29 and 25, 26 points mean place 4. The first win makes it 34, behind only
    // the bot at 37, and the second makes it 42, past the 40 that the next tier asks for.
    ArrangeLeague(26);
    LoggedEvents events;
    OpenHub();
    EXPECT_TRUE(
        game.UntilShown<DOVFTUEHelpController>().Object().GetComponentInChildren<RawImage>()->texture);
    game.TapOn("CloseButton");
    game.UntilViewsRest();
    EXPECT_EQ(ShownPlace(), 4);
    Picture("hub");

    game.TapOn("Play");
    game.UntilViewsRest();
    ASSERT_TRUE(League().IsLeaguesGameActive());
    game.TapOn("Win");
    UntilResults();
    EXPECT_TRUE(game.ShowsText("Bronze League") && game.ShowsText("You won!") && game.ShowsText("+8"));
    game.TapOn("Left");
    EXPECT_TRUE(game.ShowsText("34"));
    Picture("results");

    // Measured before the tap, because the results that contain this badge are closed by it.
    const float originWidth = WorldRectOf(*ShownPart(game.Interface(), "Received").GetRectTransform()).width;
    game.TapOn("Next");
    const DOVLeaguesPointsTallyBadge& tally = *League().uiManager->TallyBadge();
    game.Pass(0.9f);
    EXPECT_NEAR(WorldRectOf(tally.GetRectTransform()).width / originWidth, 1.5f, 0.1f);
    // The row keeps the old total while the points are on their way; it must not give the result
    // away before the badge has landed.
    EXPECT_EQ(ShownText(PlayersRow(), "Total"), "26");
    EXPECT_EQ(HubText("Status"), "Finding an opponent…");
    EXPECT_FALSE(FindShown(Hub().Object(), "CloseButton"));
    Picture("the points wait");
    game.Until([&] { return !tally.isTransitioning(); }, 1.1f);
    EXPECT_NEAR(Distance(game.MiddleOf(tally.Object()),
                         game.MiddleOf(Board().GetLeaderboardPlayer().GetPointsBadgeImage()->Object())),
                0, 1);
    // Landing and climbing are separate steps: the row still stands at its old place when the
    // badge arrives.
    EXPECT_EQ(ShownPlace(), 4);
    game.Pass(0.75f);
    Picture("climbing");
    game.Until(AreButtonsBack);
    EXPECT_EQ(ShownPlace(), 2);
    EXPECT_EQ(ShownText(PlayersRow(), "Total"), "34");
    EXPECT_EQ(HubText("Status"), "Your opponent is ready!");
    Picture("ready");

    game.TapOn("Play");
    game.UntilViewsRest();
    game.TapOn("Win");
    UntilResults();
    game.TapOn("Next");
    game.UntilShown<DOVLeaguesPromotionController>();
    // Behind the popup the board still belongs to the old tier, now with the player on top. The
    // name and the goal change after the popup is left.
    EXPECT_EQ(ShownPlace(), 1);
    EXPECT_EQ(HubText("TierName"), "Bronze League");
    Picture("promoted");
    game.TapOn("Next");
    game.Until(AreButtonsBack);
    game.Pass(1.1f);
    EXPECT_EQ(HubText("TierName"), "Silver League");
    EXPECT_EQ(HubText("Goal"), "Move up at 100 points");
    EXPECT_TRUE(IsPlayerInView());
    Picture("next tier");

    std::vector<std::string> names = events.Names();
    // Drops the events of other features, so the comparison concerns just the league's own and
    // their order: the first visit with its introduction, the hub after either game, then the
    // promotion.
    std::erase_if(names, [](const std::string& name) { return !name.starts_with("Leagues"); });
    EXPECT_THAT(names, ElementsAre("LeaguesHubShow", "LeaguesFTUEShow", "LeaguesHubShow", "LeaguesHubShow",
                                   "LeaguesAdvance", "LeaguesLevelUpShown", "LeaguesLevelUpClick"));
}
INSTANTIATE_TEST_SUITE_P(On, LeaguesJourney, testing::Bool(),
                         [](const auto& test) { return test.param ? "Tablet" : "Phone"; });

TEST_F(LeaguesHub, ALossCountsDownAndDropsThePlayerAtOnce)
{
    SkipHowToPlay();
    // 18 points lie between bots at 21 and 17, which is place 6. The loss takes three, and 15
    // falls behind the 17 to place 7. The row is there from the start, while its number still
    // counts down.
    ArrangeLeague(18);
    PlayLeagueGame("Lose");
    EXPECT_EQ(ShownPlace(), 7);
    std::vector<std::string> totals{ShownText(PlayersRow(), "Total")};
    // The condition doubles as an observer: it looks at the total whenever it is asked and keeps a
    // value that differs from the last one. A number that stays for several frames is therefore
    // listed once.
    game.Until([&] {
        if (const std::string total = ShownText(PlayersRow(), "Total"); total != totals.back())
            totals.push_back(total);
        return AreButtonsBack();
    });
    EXPECT_THAT(totals, ElementsAre("18", "17", "16", "15"));
    EXPECT_EQ(ShownPart(PlayersRow(), "Movement").GetComponent<Image>()->GetSprite()->AssetName(),
              "arrow_down");
    game.Pass(1.1f);
    EXPECT_TRUE(IsPlayerInView()) << "behind the footer";

    game.TapOn("CloseButton");
    game.UntilViewsRest();
    OpenHub();
    EXPECT_FALSE(FindShown(PlayersRow(), "Movement")) << "movement shows once";
}

TEST_F(LeaguesHub, CountingSoundsRunOutWhileTheLastPassSoundRepeats)
{
    DOVLeaguesAudioHooks& hooks = *League().GetAudioHooks();
    const Restored gains(hooks.gainPointsSounds);
    const Restored passes(hooks.playerPassSounds);
    // Two sounds per list are fewer than the win needs, since it brings eight points and passes
    // four bots.
    hooks.gainPointsSounds.resize(2);
    hooks.playerPassSounds.resize(2);
    SkipHowToPlay();
    // With steps of 2 the bots stand at 39, 37, 35, 33, 31, 29, 27 and so on. Going from 28 to 36
    // passes those at 29, 31, 33 and 35.
    ArrangeLeague(28, 2);
    PlayLeagueGame("Win"); // past four bots

    std::vector<std::string> heard = game.SoundsUntil("leagues/", AreButtonsBack);
    // If the first counting sound never came, this would remove everything, and the comparison
    // below would fail.
    heard.erase(heard.begin(), std::ranges::find(heard, "gain1")); // those of the hub's arrival
    // After the second sound the counting goes on in silence, while the second passing sound
    // serves for the third and fourth bot too.
    EXPECT_THAT(heard, ElementsAre("gain1", "gain2", "pass1", "pass2", "pass2", "pass2", "ready"));
}

TEST_F(LeaguesHub, AHastyTapOnHelpAtTheFirstVisitOpensItOnce)
{
    League().uiManager->ShowLeaguesHubUI();
    // Short enough to be still within the opening animation, which the next line makes sure of.
    // The tap then competes with the introduction that opens by itself.
    game.Pass(0.15f);
    ASSERT_TRUE(game.ui().IsViewAnimating());
    game.TapOn("Help");
    game.UntilViewsRest();
    // The hub and one help view. A third would mean that both the tap and the first visit had
    // opened one.
    EXPECT_EQ(game.ui().DisplayedViews().size(), 2u);
    game.TapOn("CloseButton");
    game.UntilViewsRest();
    game.TapOn("Help");
    EXPECT_TRUE(game.ui().IsShowingUI<DOVFTUEHelpController>());
}

TEST_F(LeaguesHub, NoPromptOfAnotherFeatureHidesBehindIt)
{
    game.deal().gamesWon = 2; // the third win invites to the daily challenge
    PlayLeagueGame("Win");
    game.UntilViewsRest();
    // The hub alone. An invitation opened underneath would count as a second view.
    EXPECT_EQ(game.ui().DisplayedViews().size(), 1u);
    EXPECT_TRUE(game.deal().IsInProgress());
}

TEST_F(LeaguesHub, AGameInProgressIsResumedAndHoldsBackAPromotionThatWasMissed)
{
    SkipHowToPlay();
    game.UntilViewsRest();
    League().DealNextLeaguesGame();
    // Makes the one move by which the resumed game is recognised further down.
    game.TapOn("Score");
    // 44 is beyond the 40 needed, so a promotion is due; but the hub has to offer the waiting game
    // instead of giving it.
    ArrangeLeague(44);
    OpenHub();
    EXPECT_EQ(HubText("Status"), "Your game is waiting!");
    game.TapOnText("Continue");
    game.UntilViewsRest();
    EXPECT_EQ(game.deal().moves(), 1);

    game.Restart();
    game.UntilNextDeal();
    OpenHub();
    game.UntilShown<DOVLeaguesPromotionController>();
    // Starts after the promotion has been shown, so the empty list means that leaving by Escape
    // reports neither a click nor another showing of the hub.
    LoggedEvents events;
    game.Key("Escape");
    game.UntilShown<DOVLeaguesHubController>();
    EXPECT_EQ(HubText("TierName"), "Silver League");
    EXPECT_TRUE(AreButtonsBack());
    EXPECT_THAT(events.Names(), testing::IsEmpty());
}

TEST_F(LeaguesHub, APlayerWhomTheGameHasPromotedAlreadyGetsTheButtonsBack)
{
    SkipHowToPlay();
    ArrangeLeague(44);
    // Takes the promotion away in advance. The flow below then has nothing left to celebrate and
    // still has to reach the point where the buttons return.
    League().UpdateLeaguesPromotionParticipantLogic();
    League().OnEndGameFlowFinishedForLeaguesDeal();
    EXPECT_FALSE(AreButtonsBack());
    // Until throws when its time runs out, so this fails if the buttons are still missing after 6
    // seconds.
    EXPECT_NO_THROW(game.Until(AreButtonsBack, 6));
}

TEST_F(LeaguesHub, TheResultsHeaderOfAnotherGameIsThePlainOne)
{
    auto& header = *AssetLibrary::Shared()
                        .Load<Template>("ui/leagues/ResultsHeader")
                        ->Instantiate<DOVLeaguesResultsHeaderView>(&game.Interface());
    // With empty data there is no league to show: the label goes to the plain text, and the badge
    // stays hidden.
    header.Populate({});
    header.SetHeaderLabel("Well played");
    EXPECT_EQ(ShownText(header.Object(), "Plain"), "Well played");
    EXPECT_FALSE(FindShown(header.Object(), "Badge"));
}

TEST_F(LeaguesHub, ThePencilChangesThePlayersPictureAndName)
{
    SkipHowToPlay();
    OpenHub();
    // The views are awaited after every tap, since the next button may belong to a view that is
    // just opening.
    const auto tap = [&](const char* name) {
        game.TapOn(name);
        game.UntilViewsRest();
    };
    tap("Edit"); // the hub's
    tap("RightArrow");
    tap("Edit"); // the selector's
    tap("InputField");
    // The leading space and the bracket must not make it into the name, which is expected to be
    // plain Robin.
    game.Do("name", [&] { game.Type(" <Robin"); });
    game.TapOnText("Save");
    game.UntilViewsRest();
    tap("Done");
    EXPECT_EQ(ShownText(PlayersRow(), "Name"), "Robin");
    EXPECT_TRUE(std::ranges::any_of(PlayersRow().GetComponentsInChildren<Image>(), [](const Image* picture) {
        return picture->GetSprite() && picture->GetSprite()->AssetName() == "avatar_cat";
    }));
    game.Restart();
    // Read from the participant after the restart, so the name must have been saved and not merely
    // shown.
    EXPECT_EQ(League().GetHumanPlayerParticipantData()->name, "Robin");

    tap("Left"); // the header leads to the same selector
    tap("Edit");
    tap("InputField");
    game.Type("Kim");
    game.TapOnText("Save");
    game.UntilViewsRest();
    tap("Done");
    OpenHub();
    EXPECT_EQ(ShownText(PlayersRow(), "Name"), "Kim");
}

TEST_F(LeaguesHub, TheTopTierHasTwentyRowsAndAFullBadgeAndOpensOnThePlayer)
{
    SkipHowToPlay();
    OpenHub();
    EXPECT_FALSE(FindShown(Hub().Object(), "Prize"));
    RaiseLeagueTo(500);
    EXPECT_TRUE(FindShown(Hub().Object(), "Prize") && FindShown(Hub().Object(), "Laurel"));
    League().uiManager->UpdateLeaguesAvatarUINickname("Ada");
    for (const int rank : {1, 5, 6, 12, 15, 16, 20}) {
        // The bots stand at 897, 893, 889 and so on, which is 901 - 4 for each place. Two points
        // more than the bot of that number gives the rank: for 5 it is 883, between 885 and 881.
        // This rests on a threshold of 900 in the top tier.
        ArrangeLeague(901 - 4 * rank + 2);
        League().uiManager->RefreshHubUI({.shouldScrollToPlayer = true});
        EXPECT_EQ(ShownPlace(), rank);
        EXPECT_TRUE(IsPlayerInView()) << rank;
    }
    EXPECT_EQ(Board().GetLeaderboardBots().size(), 19u);
    EXPECT_EQ(ShownText(PlayersRow(), "Name"), "Ada");
}

struct LeaguesTurnedHub : LeaguesHub {
    LeaguesTurnedHub() : LeaguesHub(SampleStage::TABLET) {}
};
struct LeaguesTurnedDevice : testing::WithParamInterface<bool>, LeaguesTurnedHub {
};

/// During the badge's wait and flight, the landing, the climb, the fade, the pause and the reveal.
TEST_P(LeaguesTurnedDevice, EndsTheAnimationAtAnyStepAndPromotesExactlyOnce)
{
    const bool promotes = GetParam();
    SkipHowToPlay();
    for (const float seconds : {0.4f, 1.3f, 1.9f, 2.5f, 3.5f, 4.3f, 4.8f, 5.6f}) {
        SCOPED_TRACE(seconds);
        // Loading an empty storage makes a new player for every pass. The tier from the previous
        // pass is gone, and so is the memory of the introduction, which is why that is skipped
        // again.
        KESDictionaryStorage newPlayer;
        League().LoadMyData(newPlayer);
        SkipHowToPlay();
        // A win adds 8, so 32 reaches the 40 exactly, which is enough for a promotion, while 26
        // ends at 34.
        ArrangeLeague(promotes ? 32 : 26);
        PlayLeagueGame("Win");
        LoggedEvents events;
        game.Pass(seconds);
        // Swapping width and height is the turn. A tenth of a second later nothing may be left of
        // the animation: the buttons are back, the badge is off and the total is final.
        Screen::Resize(Screen::Height(), Screen::Width());
        game.Pass(0.1f);
        EXPECT_TRUE(AreButtonsBack());
        EXPECT_FALSE(League().uiManager->TallyBadge()->Object().IsSwitchedOn());
        EXPECT_EQ(ShownText(PlayersRow(), "Total"), promotes ? "40" : "34");
        // Compared with the manager's own rank, so that the same line serves both kinds of win.
        EXPECT_EQ(ShownPlace(), League().GetHumanPlayerParticipantData()->currentRankInTier);

        // Long enough for a promotion that the turn has postponed. It must come once, and not at
        // all after the ordinary win.
        game.Pass(5);
        EXPECT_EQ(std::ranges::count(events.Names(), "LeaguesLevelUpShown"), promotes ? 1 : 0);
        if (promotes)
            game.Tap({Screen::Width() / 2.0f, Screen::Height() - 20.0f}); // beside the popup
        game.Pass(2);
        // The layout that was interrupted must be whole too.
        for (int turns = 0; turns < 3; ++turns) {
            EXPECT_TRUE(AreButtonsBack());
            EXPECT_EQ(ShownPart(Hub().Object(), "Opponent").GetTransform().LocalScale().x, 1);
            EXPECT_GT(ShownPart(Hub().Object(), "Footer").GetRectTransform()->AnchoredPosition().y, 0);
            // Two more turns lead to the interrupted layout and back again. With the one above
            // that makes three in a pass, so the next pass starts in the other orientation.
            if (turns < 2)
                Screen::Resize(Screen::Height(), Screen::Width());
            game.Pass(0.1f);
        }
        game.ui().DismissAllViewsImmediately();
    }
}

/// A turn gives the buttons back, while the promotion waits for its moment.
TEST_F(LeaguesTurnedHub, APromotionThatWaitsIsCheckedAgainBeforeItIsGiven)
{
    // What the player does between the turn and the postponed promotion, with the number of
    // promotions that must follow.
    const struct {
        const char* meanwhile;
        std::function<void()> act;
        int promotions;
    } examples[] = {
        {"nothing happens", [] {}, 1},
        {"the next game begins", [&] { game.TapOn("Play"); }, 0},
        {"the hub is opened again, which promotes at once",
         [&] {
             game.ui().DismissAllViewsImmediately();
             League().uiManager->ShowLeaguesHubUI();
         },
         1},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.meanwhile);
        KESDictionaryStorage newPlayer;
        League().LoadMyData(newPlayer);
        SkipHowToPlay();
        // 32 and the 8 of a win make exactly 40, so a promotion is due in all the examples.
        ArrangeLeague(32);
        PlayLeagueGame("Win");
        game.Pass(2.5f);
        // Begins to record before the turn, so a promotion is counted whether the action brings it
        // or the wait does.
        LoggedEvents events;
        Screen::Resize(Screen::Height(), Screen::Width());
        game.Pass(0.1f);
        example.act();
        game.Pass(3);
        EXPECT_EQ(std::ranges::count(events.Names(), "LeaguesLevelUpShown"), example.promotions);
        // A new player starts in tier 0 and moves up by one, so the number of promotions is also
        // the tier. After Play it must still be 0: the points suffice, but the promotion isn't
        // given during a game.
        EXPECT_EQ(League().GetCurrentLeagueTierId(), example.promotions);
        game.ui().DismissAllViewsImmediately();
    }
}
INSTANTIATE_TEST_SUITE_P(After, LeaguesTurnedDevice, testing::Bool(),
                         [](const auto& test) { return test.param ? "APromotingWin" : "AWin"; });

} // namespace
} // namespace vorpex

// What reaches the running game from outside: remote values, test buckets and links.
#include "StartingGame.h"
#include "game/data/BubbleEconomyParameters.h"
#include "game/economy/BubbleInventoryManager.h"
#include "platform/device/Crypto.h"
#include "services/abtests/KESABTestManager.h"
#include "services/analytics/KESAnalyticsManager.h"
#include "services/links/KESLinkManager.h"
#include "services/surveys/KESAdParamsSurveyDataProvider.h"
#include "support/ExpectedErrors.h"
#include "support/ProgramRun.h"

#include <SDL.h>

namespace vorpex
{
namespace
{

using testing::ElementsAre;

// Each step either changes a setting and starts again or opens a link in the running game, then
// reads the result from the managers of the current run.
struct RemoteControl : StartingGame {
    // Has the inventory load the remote values first and reads the price only then, so the result
    // is the price in force at the moment of the call.
    static int PriceToContinue()
    {
        BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
        inventory.LoadRemoteConfigDataForContinueLevelPopupOrShopShown();
        return inventory.EconomyParameters().softCurrencyCostToContinueGame;
    }
    static int Coins() { return BubbleInventoryManager::instance->GetCurrentCoinCount(); }

    /// As the system does for a game that is running.
    void OpenLink(const std::string& link)
    {
        // The event queue needs this subsystem, and the game runs without a display here. SDL
        // counts such calls, so one for each link does no harm.
        ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_EVENTS), 0);
        // Whoever receives a dropped text has to free it with SDL_free, so the event needs a copy
        // from SDL's own allocator and can't point into the string.
        SDL_Event event{.drop = {.type = SDL_DROPTEXT, .file = SDL_strdup(link.c_str())}};
        SDL_PushEvent(&event);
        // The frame takes the event from the queue, so a caller can check the effect right after
        // the call.
        game->Frame();
    }
};

// The price passes through several sources: a fresh answer, what the service has kept, what the
// save has kept, and at last the designed value. Each start takes one of them away and shows which
// is next.
TEST_F(RemoteControl, ARemotePriceHoldsFromStartToStartUntilItIsSwitchedOff)
{
    Start();
    const int designed = PriceToContinue();
    ASSERT_TRUE(settings->AddAssignment("services.remoteConfiguration.currency_cost_continue_game=77"));
    Start();
    EXPECT_EQ(PriceToContinue(), 77);

    settings->Set("services.remoteConfigurationBehaviour", "hangs");
    Start();
    EXPECT_EQ(PriceToContinue(), 77) << "the service has kept it";
    settings->Set("services.crashReports.behaviour", "hangs");
    settings->Set("services.adParameters", JsonObject{{"firebaseRemoteConfig", false}});
    Start();
    EXPECT_EQ(PriceToContinue(), 77) << "the save has kept it";

    // No setting has changed since the last start, yet the price is the designed one: turning
    // remote values off takes one start to have its effect.
    Start();
    EXPECT_EQ(PriceToContinue(), designed);
    settings->Set("services.crashReports.behaviour", "works");
    ExpectError("Failed to obtain Firebase Remote Config instance");
    Start();
    EXPECT_EQ(PriceToContinue(), designed);
    EXPECT_TRUE(WasLogged("FirebaseRemoteConfigInitFail"));

    settings->Set("services.adParameters", nullptr);
    settings->Set("services.adParameters", JsonObject{{"firebaseRemoteConfig", true}});
    Start(); // the answer comes too late for this start, and counts from the next one
    Start();
    // The service is still set to hang, so 77 comes from an answer it has kept.
    EXPECT_EQ(PriceToContinue(), 77);
}

TEST_F(RemoteControl, ATestBucketReachesAnalyticsAndSurveysAndALinkMovesIt)
{
    const auto test = std::make_shared<KESABTestScriptableObject>();
    test->testName = "Prices";
    // The buckets' ids are 0 for Old and 1 for New. A first start lands in Old, so a report of New
    // shows that the link has worked.
    test->buckets = {{{0, 1, "Old"}, "old_prices"}, {{1, 0, "New"}, "new_prices"}};
    test->testCollapseConfig = {{.adParamValue = 1, .bucketToCollapseTo = 1, .collapseImmediately = true}};
    // The manager exists only once the main scene is loaded, and the first update comes after
    // that. The test must be put in between the two, which is why the start is split here.
    const auto startWithTest = [&] {
        Launch();
        game->LoadMainScene();
        KESABTestManager::instance->scriptableObjectConfigs = {test};
        game->PassLoadingScreen();
    };
    const auto reportedBucket = [] {
        JsonObject parameters;
        KESAnalyticsManager::instance->PopulateAllTreasureDataParameters(parameters);
        return parameters["abtest_bucket"].TextOr("");
    };

    startWithTest();
    EXPECT_TRUE(WasLogged("ab_TestName"));
    EXPECT_EQ(reportedBucket(), "old_prices");
    OpenLink("vorpex://launch?abtest=ABTestState&abbucket=New");
    EXPECT_EQ(reportedBucket(), "new_prices");

    // With no link left on the device, the next start can know of New only from the save. It logs
    // no new assignment either, since Launch has emptied the events of the run before.
    device->launchUrl.clear();
    startWithTest();
    EXPECT_FALSE(WasLogged("ab_TestName"));
    EXPECT_EQ(reportedBucket(), "new_prices");
    const auto places = KESAdParamsSurveyDataProvider().GetActiveABTests();
    ASSERT_EQ(places.size(), 1u);
    EXPECT_EQ(places[0].activeBucketId, 1);
}

TEST_F(RemoteControl, ARestoreLinkCountsOnceAndIsSavedAtOnce)
{
    settings->Set("restore.dataSalt", "salt");
    // The hash is made from the decoded data with the salt behind it, though the link carries the
    // colons and the bar as percent codes.
    const std::string link = "vorpex://launch?mrst=c%3a100%7cpu2%3a3&mrsth=" + Md5Hex("c:100|pu2:3salt");
    device->launchUrl = link;
    Start();
    // A new player has 200 coins, and the link adds 100.
    EXPECT_EQ(Coins(), 300);
    // The same link comes again, and then the game regains focus. Neither may pay a second time.
    OpenLink(link);
    World::Current().Focus(true);
    EXPECT_EQ(Coins(), 300);
    OpenLink("vorpex://launch?mrst=c:5&mrsth=" + Md5Hex("c:5salt"));
    EXPECT_EQ(Coins(), 305);

    // The hash of this one is right, so its length alone is what has it refused.
    const std::string endless = "c:" + std::string(100'000, '1');
    ExpectError("The restore data is too long");
    OpenLink("vorpex://launch?mrst=" + endless + "&mrsth=" + Md5Hex(endless + "salt"));
    EXPECT_EQ(Coins(), 305);

    // 40 frames are 1.3 seconds, enough for a save that waits for a second. Kill then leaves out
    // the save on closing, and without a launch link the 305 coins must come from the disk.
    Frames(40);
    game->Kill();
    device->launchUrl.clear();
    Start();
    EXPECT_EQ(Coins(), 305);
}

TEST(Program, FollowsALinkOnItsCommandLine)
{
    ProgramRun run({"--play", "1", "--link", "vorpex://launch?mrst=c:5&mrsth=forged"});
    EXPECT_EQ(run.WaitForExit(), 1);
    // The line shows that the data and the hash were taken apart correctly, even though this hash
    // fits no data.
    EXPECT_THAT(run.Log(), testing::HasSubstr("Restore data = c:5, restore hash = forged."));
}

// Notes each offer as the parameter's value and the moment, such as "5 LinkReceived". While it
// answers false, the link stays pending and is offered again at the next moment.
struct ChoosyLinkHandler : Referable, KESILinkHandler {
    bool AttemptHandleLink(const std::string&, const std::string& param, LinkHandlingContext context) override
    {
        offers.push_back(Format("{0} {1}", param, context));
        return isWilling;
    }
    // Empties the list as well, so each check sees only the offers since the one before.
    std::vector<std::string> TakeOffers() { return std::exchange(offers, {}); }

    bool isWilling = false;
    std::vector<std::string> offers;
};

TEST_F(RemoteControl, APendingLinkIsOfferedAtEachOfItsMomentsUntilItIsTaken)
{
    using enum LinkHandlingContext;
    ChoosyLinkHandler handler;
    const KESLinkManager::LinkConfig config{
        handler,
        "reward",
        {BeforeDoFirstUpdate, InterruptStartupPrompts, AfterStartupPrompts, ViewDismissed, LinkReceived}};
    Start();
    Launch();
    game->LoadMainScene();
    KESLinkManager& links = *KESLinkManager::instance;
    // Replaces the game's own handlers before the first update. The link that follows is therefore
    // met at BeforeDoFirstUpdate and not at LinkReceived.
    links.linkHandlers = {config};
    OpenLink("vorpex://launch?reward=5&other=1&source=mail");
    game->PassLoadingScreen();
    EXPECT_THAT(handler.TakeOffers(),
                ElementsAre("5 BeforeDoFirstUpdate", "5 InterruptStartupPrompts", "5 AfterStartupPrompts"));
    EXPECT_THAT(events.Take(), testing::Contains("DeepLinkLaunched: reward, 5, mail"));

    // None of these brings a new value for "reward": it is absent, empty, spelled with a capital,
    // already pending, or in a link of another scheme. The pending 5 isn't offered again on their
    // account.
    for (const char* nothingNew :
         {"vorpex://launch", "vorpex://launch?", "vorpex://launch?reward=", "vorpex://launch?Reward=1",
          "vorpex://launch?reward=5", "https://elsewhere?reward=1"})
        OpenLink(nothingNew);
    Frames(2);
    EXPECT_THAT(handler.TakeOffers(), ElementsAre());

    handler.isWilling = true;
    // Now 5 and 6 are both pending. This moment goes to 5, which is taken; 6 has to wait for the
    // next one, which the closing of a popup brings.
    OpenLink("vorpex://parameters?reward=6");
    Frames(2);
    EXPECT_THAT(handler.TakeOffers(), ElementsAre("5 LinkReceived")) << "one at a time, the oldest first";
    ui().ShowInternetConnectionRequired();
    Answer("Button1");
    EXPECT_THAT(handler.TakeOffers(), ElementsAre("6 ViewDismissed"));
    EXPECT_FALSE(links.IsLinkPending("reward", "6"));
}

} // namespace
} // namespace vorpex

// What the player answers, chooses or is given outlives a program that is killed right after it.
#include "StartingGame.h"
#include "core/app/KESAppRater.h"
#include "game/economy/BubbleDailyBonusManager.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/goals/BubbleGoalsManager.h"
#include "game/session/BubbleUserSettings.h"
#include "platform/device/Crypto.h"
#include "platform/services/Services.h"
#include "services/surveys/KESSurveyPrompter.h"
#include "support/MapStage.h"
#include "support/OpenedAddresses.h"

namespace vorpex
{
namespace
{

// Both salts are set before a game starts, and Link hashes with the same word.
struct KeptAnswers : StartingGame {
    KeptAnswers()
    {
        settings->Set("restore.levelSalt", "test");
        settings->Set("restore.dataSalt", "test");
    }
    // Level and gifts carry a hash each, made of the value followed by the salt: Link("9",
    // "dli:4") holds the MD5 of "9test" and of "dli:4test".
    static std::string Link(const std::string& level, const std::string& gifts)
    {
        return "vorpex://launch?prgrst=" + level + "&prgrsth=" + Md5Hex(level + "test") + "&mrst=" + gifts +
               "&mrsth=" + Md5Hex(gifts + "test");
    }
    // What had not reached the disk by the time of the kill is missing in the new game.
    void KillAndStart()
    {
        game->Kill();
        Start();
    }
};

// Each example opens a popup, answers it with taps, kills the program and asks the next one
// whether the answer still holds.
TEST_F(KeptAnswers, InEveryPopup)
{
    settings->Set("services.adParameters", JsonObject{{"surveyUrl", "https://survey.example/"}});
    const OpenedAddresses opened;
    // Captured by reference in the examples and set again after each start, since a new game has a
    // new manager and the old pointer would dangle.
    BubbleAppManager* app = nullptr;
    const struct {
        const char* what;
        std::function<void()> open;
        std::vector<const char*> taps;
        // For the survey and the rating this tries to show the popup again, and a refusal means
        // the answer was kept.
        std::function<bool()> isKept;
    } examples[] = {
        {"a survey is taken once",
         [&] { ASSERT_TRUE(app->surveyPrompter().AttemptToShowSurveyPrompt()); },
         {"Button2"},
         [&] { return !app->surveyPrompter().AttemptToShowSurveyPrompt(); }},
        {"no more questions for a rating",
         [&] { ASSERT_TRUE(app->appRater().Show()); },
         {"CheckBox", "Button1"},
         [&] { return !app->appRater().Show(); }},
        {"a switch",
         [] { ui().ShowSettingsMenu(); },
         {"Sounds"}, // the menu stays open
         [] { return !BubbleUserSettings::instance().areSoundsEnabled; }},
    };
    Start();
    for (const auto& example : examples) {
        SCOPED_TRACE(example.what);
        // Lets waiting times between two prompts run out, so that the popup can open.
        Clock::Advance(TimeSpan::FromDays(30));
        Start();
        Frames(60);
        app = BubbleAppManager::gameInstance().Get();
        example.open();
        Frames(60);
        for (const char* part : example.taps)
            TapOn(TopView(), part);
        game->Kill();
        // Again a month, so that a refusal after the kill comes from the kept answer and not from
        // a prompt shown too recently.
        Clock::Advance(TimeSpan::FromDays(30));
        Start();
        app = BubbleAppManager::gameInstance().Get();
        EXPECT_TRUE(example.isKept());
    }
}

TEST_F(KeptAnswers, AndWhatAStartHasDone)
{
    // The names of the goals in the three slots, in order, so a goal that changes its slot counts
    // as a difference too.
    const auto goals = [] {
        std::vector<std::string> names;
        for (int slot = 0; slot < 3; ++slot)
            names.push_back(BubbleGoalsManager::gameInstance()->GetActiveGoalAtIndex(slot)->name());
        return names;
    };
    Start();
    BubbleGoalsManager::gameInstance()->UnlockGoalsSystem();
    for (int day = 0; day < 3; ++day) {
        // A new day may bring new goals. Those drawn by this start must be the ones found after a
        // kill, not drawn once more.
        Clock::Advance(TimeSpan::FromDays(1));
        Start();
        const auto drawn = goals();
        KillAndStart();
        EXPECT_EQ(goals(), drawn);
    }
}

TEST_F(KeptAnswers, ABonusDayGivenBackByTheSupportWaitsUntilItIsClaimed)
{
    device->launchUrl = Link("9", "dli:4");
    Start(); // a new player gets no bonus in the first levels
    Frames(60);
    // Otherwise the next start would be given the same link again.
    device->launchUrl = "";
    Start();
    const auto isOffered = [] { return ui().IsDailyBonusUIShowing(); };
    game->PlayUntil(isOffered, 30);
    // Killed while the bonus is on offer but unclaimed: it must be offered once more.
    KillAndStart();
    game->PlayUntil(isOffered, 30);
    // Playing on claims the bonus, which closes its popup.
    game->PlayUntil([&] { return !isOffered(); }, 30);
    const BubbleDailyBonusManager& bonus = *BubbleDailyBonusManager::instance;
    EXPECT_EQ(bonus.ConsecutivePlayedDays(), 4);
    // Killed right after the claim, the game must not offer the same bonus twice.
    KillAndStart();
    EXPECT_FALSE(BubbleDailyBonusManager::instance->ShouldShowDailyBonusReward());
}

// A booster that is free for a limited time is switched on by the game. Once its time is up, it
// must neither stay switched on nor use up one from the stock.
TEST_F(KeptAnswers, ButAnUnlimitedBoosterIsNoChoice)
{
    constexpr auto BOOSTER = BubblePreLevelBoosterType::ExtraShots;
    const auto inventory = []() -> BubbleInventoryManager& { return *BubbleInventoryManager::instance; };
    // Leaves the level's popup open with three boosters in stock and the same booster unlimited
    // for a while. The daily bonus is claimed beforehand so that it doesn't come between.
    const auto openWithUnlimitedBooster = [&] {
        GoToMapAt(30);
        BubbleDailyBonusManager::instance->OnDailyBonusClaimed(0);
        inventory().ForEachPreLevelBooster([](auto& booster) { booster.hasSeenFTUE = true; });
        inventory().SetPreLevelBoosterAmount(BOOSTER, 3);
        inventory().SetLimitedTimeForInfiniteItem(inventory().GetItemIDForPreLevelBoosterType(BOOSTER), 10);
        ui().ShowLevelSelectPopupOverMap(30);
        Frames(60);
    };
    const auto play = [&] {
        TapOn(TopView(), "Play");
        game->PlayUntil([] { return session().CanShoot() && !ui().IsViewDisplayed(); }, 60);
    };
    const struct {
        const char* what;
        std::function<void()> leave;
    } ways[] = {
        {"the back key", [] { EXPECT_TRUE(ui().OnAndroidBackButtonPressed()); }},
        {"a kill", [this] { KillAndStart(); }},
    };
    Start();
    for (const auto& [what, leave] : ways) {
        SCOPED_TRACE(what);
        openWithUnlimitedBooster();
        leave();
        Frames(60);
        // Eleven minutes outlast the limit of 10 set above, so the popup opens next time without
        // the free booster.
        Clock::Advance(TimeSpan::FromSeconds(11 * 60));
        ui().DismissAllViewsImmediately();
        ui().ShowLevelSelectPopupOverMap(30);
        Frames(60);
        play();
        EXPECT_FALSE(inventory().IsPreLevelBoosterActive(BOOSTER));
        // Still the 3 from above: playing took none.
        EXPECT_EQ(inventory().GetCountForPreLevelBoosterType(BOOSTER), 3);
    }

    settings->Set("services.ads.interstitials", true);
    openWithUnlimitedBooster();
    TapOn(TopView(), "Play");
    // The booster was free when Play was tapped, and that moment decides. It stays active in the
    // level although its time runs out during the ad, and the stock stays at 3.
    game->WaitUntil([] { return Services::Current().ads->IsShowing(); });
    Clock::Advance(TimeSpan::FromSeconds(11 * 60)); // its time ends during the ad before the level
    game->PlayUntil([] { return session().CanShoot() && !ui().IsViewDisplayed(); }, 60);
    EXPECT_TRUE(inventory().IsPreLevelBoosterActive(BOOSTER));
    EXPECT_EQ(inventory().GetCountForPreLevelBoosterType(BOOSTER), 3);
}

// Gifts from a link that arrives during the game must appear on what is already open, first in the
// level's popup and then on a button within a level.
TEST_F(KeptAnswers, WhatALinkGivesShowsAtOnce)
{
    Start();
    GoToMapAt(30);
    BubbleDailyBonusManager::instance->OnDailyBonusClaimed(0);
    BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    inventory.ForEachPreLevelBooster([](auto& booster) { booster.hasSeenFTUE = true; });
    // With none in stock the badge shows "+", which makes the change to "3" visible.
    inventory.SetAllPreLevelBoosterAmounts(0);
    ui().ShowLevelSelectPopupOverMap(30);
    Frames(60);
    EXPECT_EQ(ShownText(ShownPart(TopView(), "ExtraShots"), "Badge"), "+");
    BubbleAppManager::gameInstance()->LaunchUrl(Link("30", "b2:3"));
    Frames(2);
    EXPECT_EQ(ShownText(ShownPart(TopView(), "ExtraShots"), "Badge"), "3");

    TapOn(TopView(), "Play");
    game->PlayUntil([] { return session().CanShoot() && !ui().IsViewDisplayed(); }, 60);
    const SceneObject& button = ShownPart(ui().BackgroundCanvas()->Object(), "Rainbow");
    // Read before the link arrives, since the gift is added to what the player has: with 2 charges
    // the badge must show 5.
    const int charges = inventory.GetCurrentPowerUpChargeCount(BulletBubbleType::Rainbow);
    BubbleAppManager::gameInstance()->LaunchUrl(Link("30", "pu2:3"));
    Frames(2);
    EXPECT_EQ(ShownText(button, "Badge"), std::to_string(charges + 3));
}

} // namespace
} // namespace vorpex

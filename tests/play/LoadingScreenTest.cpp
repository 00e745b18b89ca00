// From the program's first frame to the game.
#include "StartingGame.h"
#include "core/device/AndroidServices.h"
#include "core/device/KESUserDeviceInfo.h"
#include "core/localization/KESLocalization.h"
#include "core/managers/KESSocialManager.h"
#include "core/remote/KESAdParams.h"
#include "framework/ui/loading/DOVTextHintsLoader.h"
#include "game/hud/ButtonPowerUp.h"
#include "game/session/BubbleUserSettings.h"
#include "platform/audio/AudioSource.h"
#include "platform/base/Text.h"
#include "platform/draw/Texture.h"
#include "platform/services/ServiceLog.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/Image.h"
#include "support/AssetFolder.h"
#include "support/EnvironmentVariable.h"
#include "support/ExpectedErrors.h"
#include "support/WebPeer.h"

namespace vorpex
{
namespace
{

using testing::HasSubstr;

// Checks the way from a launch to the game: the consent, the wait for services and even frames,
// the tip, the fade, and what of all this reaches the level beneath. The tests drive a running
// game: Launch begins a start, LoadMainScene carries it on where no consent is tapped, and
// PassLoadingScreen runs it to the end of the fade. Services are steered through settings and
// watched through their log, times are read from the world's clock. What a start shall see has to
// be set before its Launch, and what one start saves is there for the next in the same test.
struct LoadingScreen : StartingGame {
    static const SceneObject& Fireball()
    {
        return BubbleGameplayScreen::instance()
            ->GameScreenFooterController()
            ->currentlyDisplayedElement()
            ->GetPowerUpButtonForType(BulletBubbleType::Fireball)
            ->Object();
    }
    /// From the consent, or the launch of a returning player, to the end of the fade.
    float SecondsOfLoading()
    {
        Launch();
        game->LoadMainScene();
        // Taken after LoadMainScene, so the launch itself does not count. World time moves with
        // the frames that are run, so a slow machine does not lengthen it.
        const double begin = World::Current().Time().sinceStart;
        game->PassLoadingScreen();
        return static_cast<float>(World::Current().Time().sinceStart - begin);
    }
    /// Eleven frames to see that they are even, and the fade.
    static constexpr float SHORTEST_SECONDS = 11 * RunningGame::FRAME_SECONDS + 0.25f;
};

TEST_F(LoadingScreen, NothingLeavesTheDeviceBeforeTheConsentAndLevelOneFollowsIt)
{
    const struct {
        const char* country;
        const char* popup;
    } players[] = {{"DE", "GdprConsent"}, {"US", "CcpaNotice"}};
    for (const auto& player : players) {
        SCOPED_TRACE(player.country);
        // Each country gets an installation of its own, so the second player is as new as the
        // first and is asked for the consent again.
        const TemporaryFolder installation;
        WebPeer server;
        device->country = player.country;
        ReceivedEvents::BeginNewRun();
        game.emplace(installation, RunningGame::Until::Launch);

        // Long enough for a service that did not wait to show up in the log or at the peer.
        Frames(300);
        ASSERT_TRUE(FindShown(Cover(), player.popup));
        RunningGame::KeepPicture(std::string("start in ") + player.country);
        EXPECT_EQ(ReadServiceLog(), "");
        EXPECT_TRUE(server.Requests().empty());
        EXPECT_FALSE(KESUserDeviceInfo::adInfoReady());
        EXPECT_FALSE(KESAppManager::instance);

        TapOn(Cover(), "Accept");
        game->PassLoadingScreen();
        game->PlayUntil([] { return RunningGame::session().TotalNumShotsUsed() > 0; }, 20);
        EXPECT_EQ(RunningGame::session().LevelIndex(), 0);

        // Frames have to run during this wait, or the game could not act on the answer. Once the
        // consent is acknowledged there is a request for back() to return.
        WebPeer::WaitUntil(
            [] { return KESUserDataRightsFlagHandler::instance().HasUserConsentBeenAcknowledged(); },
            [this] { game->Frame(); });
        const WebPeer::Request consent = server.Requests().back();
        // Body and query are joined, so it does not matter which of the two carries the ID.
        EXPECT_THAT(consent.body + consent.query, HasSubstr("GFBInstallationID"));
        EXPECT_THAT(ReadServiceLog(), HasSubstr("crash reports: customer_info"));
        EXPECT_THAT(ReadServiceLog(), testing::Not(HasSubstr("installation-token")));
        // The game ends before its folder is removed at the end of this turn, and the data folder
        // points to the fixture's saves again instead of a place that is gone.
        game.reset();
        SetDataFolder(saves);
    }
}

TEST_F(LoadingScreen, SpeaksTheSystemsLanguageAndAppliesItsCountrysPrivacyRules)
{
    constexpr const char* EUROPE = "GdprConsent";
    constexpr const char* ELSEWHERE = "CcpaNotice";
    // LANG chooses the words, while LC_MONETARY, if it is filled, decides on the country: en_US
    // with de_DE gives English words and the European consent. The words can depend on the region
    // though the reported language does not: zh_CN and zh_TW both report "zh" but differ in their
    // first words. Where no country can be told, the European consent is expected.
    const struct {
        const char* language; // the variable LANG
        const char* formats;  // LC_MONETARY
        const char* consent;
        const char* firstWords;
        const char* reportedLanguage;
    } systems[] = {
        {"en_US.UTF-8", "", ELSEWHERE, "Loading…", "en"},
        {"de_DE.UTF-8", "", EUROPE, "Wird geladen …", "de"},
        {"es_MX.UTF-8", "", ELSEWHERE, "Cargando…", "es"},
        {"fr_FR@euro", "", EUROPE, "Chargement…", "fr"},
        {"it_IT", "", EUROPE, "Caricamento…", "it"},
        {"pt_PT.UTF-8", "", EUROPE, "Carregando…", "pt"},
        {"ru_RU.UTF-8", "", ELSEWHERE, "Загрузка…", "ru"},
        {"ko_KR.UTF-8", "", ELSEWHERE, "불러오는 중…", "ko"},
        {"ja_JP.UTF-8", "", ELSEWHERE, "読み込み中…", "ja"},
        {"zh_CN.UTF-8", "", ELSEWHERE, "加载中…", "zh"},
        {"zh_TW.UTF-8", "", ELSEWHERE, "載入中…", "zh"},
        {"zh_HK.UTF-8", "", ELSEWHERE, "載入中…", "zh"},
        {"pl_PL.UTF-8", "", EUROPE, "Loading…", "pl"}, // no texts in Polish
        {"en_US.UTF-8", "de_DE.UTF-8", EUROPE, "Loading…", "en"},
        {"de", "", EUROPE, "Wird geladen …", "de"}, // the country is unknown from here on
        {"C", "", EUROPE, "Loading…", "en"},
        {"C.UTF-8", "", EUROPE, "Loading…", "en"},
        {"", "", EUROPE, "Loading…", "en"},
    };
    for (const auto& system : systems) {
        SCOPED_TRACE(Format("LANG={0} LC_MONETARY={1}", system.language, system.formats));
        // A filled LC_ALL would override the other two variables, so it is emptied, whatever the
        // machine running the test has set.
        const EnvironmentVariable all("LC_ALL", ""), language("LANG", system.language),
            formats("LC_MONETARY", system.formats);
        // Country and texts derive from the environment, so both are determined anew after the
        // variables have changed and before the launch that uses them.
        DeviceFacts::Current() = DeviceFacts::FromSettings(Settings::Shared());
        KESLocalization::Restart();
        const TemporaryFolder installation;
        game.emplace(installation, RunningGame::Until::Launch);
        Frames(15);
        ASSERT_TRUE(FindShown(Cover(), system.consent));
        TapOn(Cover(), "Accept");
        EXPECT_EQ(ShownText(Cover(), "Words"), system.firstWords);
        EXPECT_EQ(AndroidServices::Current().LocaleLanguage(), system.reportedLanguage);
        game.reset();
        SetDataFolder(saves);
    }
    // The variables of the last row are out of scope by now. Choosing the texts again keeps its
    // language from reaching the tests that follow.
    KESLocalization::Restart();
}

TEST_F(LoadingScreen, TheConsentSoundsUnlessThePlayerHasSwitchedSoundsOff)
{
    const auto acceptingSounds = [this] {
        Launch();
        Frames(15);
        TapOn(Cover(), "Accept");
        // Has to be read before the loading screen passes, because the audio source is part of the
        // cover.
        const bool sounds = Cover().GetComponentInChildren<AudioSource>()->IsPlaying();
        game->PassLoadingScreen();
        return sounds;
    };
    EXPECT_TRUE(acceptingSounds());
    BubbleUserSettings::instance().SetAreSoundsEnabled(false);
    // The next launch reads the switch from the saves, so it must be written before that.
    KESAppManager::instance->SaveApplicationState(SaveTime::Now);
    device->country = "US"; // other rules ask again
    EXPECT_FALSE(acceptingSounds());
}

TEST_F(LoadingScreen, OnlyTheFirstStartWaitsForSilentServices)
{
    for (const char* service : {"ads", "crashReports", "eventData", "appAnalytics", "attribution"})
        settings->Set(Format("services.{0}.behaviour", service), "hangs");
    // Silent services cost the first start two seconds on top of the shortest time. They still
    // hang at the second one, which nevertheless takes only the shortest time.
    EXPECT_NEAR(SecondsOfLoading(), SHORTEST_SECONDS + 2, 0.15f);
    EXPECT_FALSE(KESAdParams::AreReady());
    EXPECT_NEAR(SecondsOfLoading(), SHORTEST_SECONDS, 0.15f);
}

TEST_F(LoadingScreen, StaysUntilTheFramesAreEvenButAtMostTwoSeconds)
{
    // A complete start comes first, so that the measured one is a returning player's and no
    // consent holds it up.
    Start();
    Launch();
    game->LoadMainScene();
    const auto seconds = [] { return World::Current().Time().sinceStart; };
    const double begin = seconds();
    for (int frame = 0; DOVLoadingScreenController::isLoadingScreenVisible; ++frame) {
        // One frame in eight is long, so there are at most seven even ones in a row, fewer than
        // the eleven that would end the wait early. Eight frames last 0.15 + 7 * 0.02 = 0.29
        // seconds.
        FrameLoop::Advance(World::Current(), frame % 8 == 0 ? 0.15f : 0.02f);
        // Two seconds of waiting, 0.25 of fading and one long frame of 0.15 add up to this limit.
        ASSERT_LT(seconds() - begin, 2.4);
        // The flag is read again after the frame, as the screen may have gone during it, and from
        // then on toasts are allowed.
        EXPECT_FALSE(DOVLoadingScreenController::isLoadingScreenVisible &&
                     ui().DOVStandardUIManager::CanDisplayToast());
    }
    EXPECT_GT(seconds() - begin, 2);
}

TEST_F(LoadingScreen, ShowsTheTipsOfTheAdParamsInTurnFromTheNextStartOn)
{
    const std::string longTip =
        "Bounce a shot off the wall to reach the bubbles that hold a whole cluster, and all of it drops.";
    // The brace separates the tips, so this text holds two of them.
    settings->Set("services.adParameters", JsonObject{{"Hints", longTip + "{Two"}});
    // The first start has no tip, since the parameters only arrive during it. After that the two
    // tips alternate, and the fourth start is back at the long one. The screens vary along with
    // them to show the long tip on a phone and on a tablet.
    const struct {
        const char* name;
        Screen::Facts screen;
        std::string tip;
    } starts[] = {
        {"first", {}, ""},
        {"phone", {}, longTip},
        {"tablet", {.width = 1536, .height = 2048, .dotsPerInch = 264}, "Two"},
        {"tablet sideways", {.width = 2048, .height = 1536, .dotsPerInch = 264}, longTip},
        {"phone held sideways", {.width = 2160, .height = 1080}, "Two"},
    };
    for (const auto& start : starts) {
        SCOPED_TRACE(start.name);
        Screen::Set(start.screen);
        Launch();
        game->LoadMainScene();
        Frames(8);
        const bool showsTip = Cover().GetComponentInChildren<DOVTextHintsLoader>()->isShowingHint();
        // Whether there is a tip is asked first, so that the first start compares an empty text
        // with an empty text.
        EXPECT_EQ(showsTip ? ShownText(Cover(), "Tip") : "", start.tip);
        // Only the tablet may end up wider than high: the phone held sideways reports 2160 by
        // 1080, yet the game stays upright. The conversion to std::string makes this a comparison
        // of characters, not of pointers.
        EXPECT_EQ(Screen::Width() > Screen::Height(), start.name == std::string("tablet sideways"));
        RunningGame::KeepPicture(std::string("loading ") + start.name);
        game->PassLoadingScreen();
    }

    EXPECT_NEAR(SecondsOfLoading(), SHORTEST_SECONDS + 2, 0.15f) << "long enough to read a tip";
    KeyValueStore::Shared().SetFloat("MinimumLoadingScreenTimeOverride", 3);
    // The override replaces the two seconds and is not added to them: three more than the shortest
    // time, not five.
    EXPECT_NEAR(SecondsOfLoading(), SHORTEST_SECONDS + 3, 0.15f);
}

// Records sign-ins instead of performing them and never calls the listener. As each call appends a
// word, the text tells their number as well as their kind: two silent ones would read "silent
// silent ".
struct SigningInManager : KESSocialManager {
    bool socialEnabled() const override { return true; }
    void AuthenticateUser(Listener<bool>, bool silent) override { signIns += silent ? "silent " : "loud "; }
    std::string signIns;
};

TEST_F(LoadingScreen, LeavesNothingOfItselfAndThenSignsInIfThatIsScheduled)
{
    Launch();
    game->LoadMainScene();
    const auto& social = SceneObject::Create("Social").AddComponent<SigningInManager>();
    BubbleAppManager& app = *BubbleAppManager::gameInstance();
    app.ScheduleUserAuthentication();
    // This reference does not keep the texture alive. It turns false when the texture is
    // destroyed, which is how the test sees that the logo has been released.
    const Ref<Texture> logo = *ShownPart(Cover(), "Logo").GetComponent<Image>()->GetSprite()->texture;
    game->PassLoadingScreen();
    EXPECT_FALSE(logo);
    EXPECT_EQ(social.signIns, "");
    // Up to here the sign-in was merely scheduled. This call sets it off, and the frames after it
    // give it time to happen.
    app.AuthenticateUserIfScheduled(false, 0);
    Frames(20);
    EXPECT_EQ(social.signIns, "silent ");

    // The busy overlay must be on top while it is shown. Once it is hidden nothing may take
    // touches in the middle, neither the overlay nor a remnant of the loading screen.
    const Vector2 middle = Screen::SafeArea().Center();
    app.ShowLoading();
    EXPECT_EQ(EventSystem::ObjectAt(middle)->Name(), "BusyOverlay");
    app.HideLoading();
    EXPECT_FALSE(EventSystem::IsInterfaceAt(middle));
}

TEST_F(LoadingScreen, LeavesTheBannerOfTheLevelBelow)
{
    settings->Set("services.ads.banners", true);
    Start();
    Frames(30);
    // The banner has to be active in the scene, since one that exists but stays hidden would be of
    // no use to the level.
    EXPECT_TRUE(std::ranges::any_of(World::Current().Roots(), [](const SceneObject* root) {
        return root->Name() == "StandInBanner" && root->IsActiveInScene();
    }));
}

TEST_F(LoadingScreen, ASceneWithoutOneOfItsManagersIsRefusedAndSavesNothing)
{
    // Read before the changed copy takes its place. The two entries are cut out as text, so this
    // string must match the template exactly, or nothing is removed and the expected error does
    // not come.
    const std::string managers = ReadFile(FindAssetFile("templates/core/Managers.json").value()).value();
    AssetFolder assets(AssetFolder::Others::Visible);
    assets.Write("templates/core/Managers.json",
                 ReplaceAll(managers, R"(, "KESTweenManager": {}, "KESThreadManager": {})", ""));
    ExpectError("The scene has no KESThreadManager, no KESTweenManager.");
    Launch();
    game->LoadMainScene();
    Frames(2);
    EXPECT_EQ(FrameLoop::ExitCode(), EXIT_FAILURE);
    // The manager exists but has not made its first update, so the refused scene never got as far
    // as running the game.
    EXPECT_FALSE(KESAppManager::instance->FirstUpdatePerformed());
}

TEST_F(LoadingScreen, DeletingThePlayersDataAlsoStopsServicesThatHaveNotStartedYet)
{
    Start(); // attribution starts seven seconds later
    KESAppManager::instance->DeleteLocalData(false);
    EXPECT_THAT(ReadServiceLog(), testing::Not(HasSubstr(device->deviceId)));
    // Goes well past the seven seconds, so a start that was still pending would be in the log by
    // now.
    Frames(300);
    EXPECT_THAT(ReadServiceLog(), testing::Not(HasSubstr("attribution: start")));
}

TEST_F(LoadingScreen, TheBackKeyLosesNoLevelBeneathIt)
{
    // A tip prolongs the loading screen by two seconds. That leaves time to press the key while
    // the offer is already open beneath it.
    settings->Set("services.adParameters", JsonObject{{"Hints", "A tip that takes a while to read"}});
    Start();
    session().DealGame(13, true);
    game->PlayUntil([] { return session().LevelIndex() == 13 && session().CanShoot(); });
    // Adding the negative of what is left brings the shots to zero, and evaluating the state then
    // opens the offer.
    session().ContinueGameWithMoreBullets(-session().CurrentNumOfBullets());
    session().EvaluateGameState();
    game->WaitUntil([] { return ui().IsViewDisplayed(); });
    Launch(); // reopens the offer of more shots
    game->LoadMainScene();
    Frames(40);
    // Without both at once the key press below would prove nothing.
    ASSERT_TRUE(DOVLoadingScreenController::isLoadingScreenVisible && ui().IsViewDisplayed());
    Input::PostKey("Escape", true);
    game->PassLoadingScreen();
    Frames(60);
    // Had the key reached the offer, it would have declined it and ended the level.
    EXPECT_TRUE(session().IsGameInProgress());
    EXPECT_FALSE(FindShown(Fireball(), "Glow")) << "it is still locked";
}

TEST_F(LoadingScreen, TapsOnItFireNothingInTheLevelBelow)
{
    // Each phase gets a frame of its own, so the game sees a finger that goes down, rests and
    // lifts.
    const auto tap = [this](Vector2 place) {
        for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Stationary, TouchPhase::Ended}) {
            Input::PostTouch(0, phase, place);
            game->Frame();
        }
    };
    Launch();
    Frames(10);
    // Kept from before the first tap, because the second goes to the same place when the button
    // may no longer be there.
    const Vector2 accept = MiddleOnScreen(ShownPart(Cover(), "Accept"));
    tap(accept);
    Frames(6);
    tap(accept); // a double tap
    game->WaitUntil([] { return !DOVLoadingScreenController::instance; });
    // Time for a shot to be fired and counted, in case a tap got through.
    Frames(60);
    EXPECT_EQ(RunningGame::session().TotalNumShotsUsed(), 0) << "a new player's";

    Launch();
    game->LoadMainScene();
    // Waits for the controller itself to go, so the taps continue to the very end of the screen.
    while (DOVLoadingScreenController::instance) // also while it fades
        tap({540, 1300});
    Frames(60);
    EXPECT_EQ(RunningGame::session().TotalNumShotsUsed(), 0) << "a returning player's";
}

} // namespace
} // namespace vorpex

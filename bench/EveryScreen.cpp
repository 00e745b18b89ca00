// Measures every popup and screen of the game, as survey/ScreenSurvey.h tells.
#include "framework/goals/DOVGoalLibrary.h"
#include "framework/goals/DOVGoalsManager.h"
#include "framework/privacy/consent/DOVUserDataRightsConsentPopup.h"
#include "framework/promotion/DOVCrossPromoManager.h"
#include "framework/ui/DOVToastSystem.h"
#include "game/ads/AdGame.h"
#include "game/board/BubblePopupTextEffect.h"
#include "game/board/BubbleScoreTextEffect.h"
#include "game/economy/PreLevelBoosters.h"
#include "game/session/BubbleUserSettings.h"
#include "platform/base/Format.h"
#include "platform/device/KeyValueStore.h"
#include "platform/device/Settings.h"
#include "platform/services/OpenAddress.h"
#include "support/ConsentingPlayer.h"
#include "support/ExpectedErrors.h"
#include "support/Legibility.h"
#include "support/MadeUpApps.h"
#include "support/MapStage.h"
#include "survey/ScreenSurvey.h"

namespace vorpex
{
namespace
{

using Game = GameStage<WatchableScene>;
using Map = MapStage<WatchableScene>;

// Popups.

/// The tests open one state of each of these popups; here come all.
void AddPopupStates()
{
    // The opener's name joins the kind and the type's name. Its function holds copies of both
    // `type` and `open`, because it runs long after the loops below have ended. Symbols are
    // switched on each time, before the popup opens.
    const auto add = [](const char* kind, auto type, auto open) {
        PopupOpener({.name = Format("{0}{1}", kind, NameOf(type)), .open = [=](WatchableScene&) {
                         BubbleUserSettings::instance().SetAreBubbleSymbolsEnabled(true);
                         open(type);
                     }});
    };
    // Goes through the values by adding one until IsDefined says no, so it covers them all only
    // while they follow Iron without a gap.
    for (auto type = InstructionPopupType::Iron; IsDefined(type);
         type = static_cast<InstructionPopupType>(static_cast<int>(type) + 1))
        add("Instruction", type, [](auto shown) { Map::ui().ShowInstructionPopup(shown, {}); });
    for (const auto type : {BulletBubbleType::Sideways, BulletBubbleType::Rainbow, BulletBubbleType::Glitter})
        add("Offer", type, [](auto shown) { Map::ui().ShowPurchasePowerUpPopup(shown, {}); });
    using Booster = BubblePreLevelBoosterType;
    // Each booster gets two openers, which differ by their kind: one for the offer to buy it and
    // one for its introduction.
    for (const auto type :
         {Booster::ThirdBubbleSwap, Booster::ExtraShots, Booster::PopulateBombs, Booster::FireFlies}) {
        add("Offer", type, [](auto shown) { Map::ui().ShowBoosterPurchasePopup(shown, {}); });
        add("NewBooster", type, [](auto shown) { Map::ui().AttemptToShowFTUEBoosterPopup(shown); });
    }
}

std::unique_ptr<WatchableScene> ShowBusy(const std::string& name, const Screen::Facts& screen)
{
    // The indicator is asked for only once the stage exists, and sixty frames then let it come in
    // before the picture.
    auto game = std::make_unique<Game>(0, name, screen);
    Map::ui().ShowLoadingIndicator({}, 0.1f, true);
    game->Frames(60);
    return game;
}

void CheckEveryGoalOnItsCard(const ScreenSurvey::Device& device)
{
    Map game(100, "goals", device.screen);
    ExpectError("No valid"); // some goals ask for bubbles that the next levels lack
    // The result of the search is used unchecked, so an opener called "Goals" must be registered.
    std::ranges::find(PopupOpener::All(), "Goals", &WalkedPopup::name)->open(game);
    game.Frames(120);
    // One card is opened and its description is then replaced for each goal, which is far quicker
    // than starting a game for every text.
    SceneObject& text = ShownPart(TopView(), "Description");
    for (const DOVGoalPtr& pattern : DOVGoalsManager::instance->goalLibrary->GetAllTemplates()) {
        // The description is asked of a goal made from the template, as in play, and not of the
        // template itself.
        const DOVGoalPtr goal = DOVGoalLibrary::CreateRuntimeGoalFromTemplate(*pattern);
        text.GetComponent<TextLabel>()->SetText(goal->GetGoalDisplayDescription());
        ScreenSurvey::ExpectTextsToFit(text);
    }
}

// The map and the levels.

ShownScreen MapAfter(int levelsWon)
{
    // The picture is named after the level that comes next: MapAfter(27) gives "Map28". The
    // function copies levelsWon, since it runs after this one has returned.
    return {Format("Map{0}", levelsWon + 1), [=](const std::string& name, const Screen::Facts& screen) {
                auto game = std::make_unique<Map>(levelsWon, name, screen);
                game->Frames(300); // the toast of new goals passes
                return game;
            }};
}

// Numbers count from 1 and the game's indices from 0: Level(20) starts with 19 levels won and
// enters index 19. `state` is added to the name, as in "Level20Banner", and `reach` brings the
// level to the moment to show; without it, the level is simply left to settle.
ShownScreen Level(int number, const std::string& state = {}, const std::function<void(Map&)>& reach = {})
{
    // Both `state` and `reach` are captured as copies, so the references to the caller's
    // temporaries aren't needed once the stage is built.
    return {Format("Level{0}{1}", number, state),
            [=](const std::string& name, const Screen::Facts& screen) {
                auto game = std::make_unique<Map>(number - 1, name, screen);
                game->Enter(number - 1);
                if (reach)
                    reach(*game);
                else
                    game->Frames(300); // a tutorial has come in, and a toast has left
                return game;
            },
            {},
            !reach};
}

void ShowLevelBanner(Map& game)
{
    game.Frames(300); // the toast of new goals passes
    Map::screens().TransitionToSagaMapScreen(Animate::No, true);
    // Deals the same level again from the map, so the banner comes in anew without the toast that
    // the first entry brought. The 75 frames count from this deal.
    Map::session().DealGame(Map::session().LevelIndex(), true);
    game.Frames(75);
}

void ShowFewShotsLeft(Map& game)
{
    // Plays real shots until five are left, so the warning comes about as it does for a player.
    while (Map::session().CurrentNumOfBullets() > 5) {
        // Waits until a shot is possible and no control lies under the touch, since a control
        // there would take the tap and the shot count wouldn't fall.
        game.Until([] { return Map::session().CanShoot() && !EventSystem::ObjectAt(Map::Towards(-20)); });
        game.Tap(Map::Towards(-20));
        game.Frames(2);
    }
    // Being shown isn't enough: the warning must also be within 10 pixels of the screen's middle.
    // On a screen 1080 wide, its middle has to lie between 530 and 550, so the picture doesn't
    // catch it on its way in or out.
    game.Until([] {
        const SceneObject* warning = FindShown(Map::ui().BackgroundCanvas()->Object(), "MovesLeftWarning");
        return warning && std::abs(MiddleOnScreen(*warning).x - static_cast<float>(Screen::Width()) / 2) < 10;
    });
}

void ShowGoalReachedToast(Map& game)
{
    DOVGoalsManager& goals = *DOVGoalsManager::instance;
    game.Frames(90);
    game.Tap(Map::Towards(-20)); // toasts wait for the first shot
    game.Frames(420);            // that of new goals passes
    DOVGoal& goal = *goals.GetActiveGoalAtIndex(0);
    // Cleared before the state is set, so that the goal needn't wait for the end of the game.
    // Setting the state directly saves playing until the goal is reached.
    goal.onlyEvaluateOnGameOver = false;
    goal.SetCurrentGoalState(DOVGoal::GoalState::Achieved);
    // Waits for the toast's state rather than a number of frames, so the picture doesn't depend on
    // how long it takes to appear.
    game.Until([] { return Map::ui().ToastSystem()->GetState() == DOVToastSystem::ToastState::Showing; });
}

/// For eyes that can't tell the colours apart: look at these pictures in grey.
void ShowSymbols(Map& game)
{
    BubbleUserSettings::instance().SetAreBubbleSymbolsEnabled(true);
    game.Frames(300);
    game.Press(Map::Towards(-70));
    game.Frames(20);
}

/// Shortly after a shot that clears many bubbles has started this effect.
template <class Effect> ShownScreen AfterBigShot(const std::string& name, int frames)
{
    // Builds a shot with a known result on level 20, then waits for the Effect component to
    // appear. `frames` counts from that moment and not from the tap, so each picture shows its
    // effect at the same age however long the bullet flies.
    return Level(20, name, [=](Map& game) {
        game.Frames(300);
        // The cast isn't checked at run time: the level has to begin with a coloured bullet.
        static_cast<ColoredBulletBubble&>(*Map::session().CurrentBulletModel()).colorIndex = 0;
        // The lower two rows hold 10 and 11 bubbles of a single colour, so one shot straight at
        // them can clear 21.
        Map::Show("B G Y B G Y B G Y B G\n R R R R R R R R R R\nR R R R R R R R R R R");
        game.Frames(120);
        game.Tap(Map::Towards(-90));
        game.Until([] { return Map::screen().Object().template GetComponentInChildren<Effect>(); });
        game.Frames(frames);
    });
}

// Advertising.

struct PromotingMap : MadeUpApps {
    explicit PromotingMap(const char* firstTitle)
    {
        // The title given by the caller comes first and the others stay fixed, so CheckLongAppName
        // can try a long name without changing anything else.
        JsonArray apps;
        for (const char* title : {firstTitle, "Word Harbour", "Solitaire", "Sudoku", "Gem Trail", "Hearts"})
            apps.push_back(App(title));
        Serve(apps);
        settings->Set("services.adParameters",
                      JsonObject{{"CpxEndpointUrl", peer.Url("/config")}, {"CpxTrayResults", true}});
    }
};

// The order of the bases matters: PromotingMap is constructed first, so the list of apps is served
// and the settings point to it before Map starts the game.
struct Promoting : PromotingMap, Map {
    Promoting(const std::string& name, const Screen::Facts& screen, const char* firstTitle = "Tile Garden")
        : PromotingMap(firstTitle), Map(1, name, screen)
    {
        // The second function keeps the game's frames running during the wait, since the game
        // itself has to fetch the advertisement.
        WebPeer::WaitUntil([] { return DOVCrossPromoManager::instance->IsCrossPromoAdReady("tray1"); },
                           [&] { Frames(); });
    }
};

// The same scene serves several entries: "ResultsTray" and "ResultsAboveTray" reach the same state
// and differ only in the part that is looked at.
ShownScreen Tray(const std::string& name, const std::string& part, bool isAfterWin)
{
    return {name,
            [=](const std::string& picture, const Screen::Facts& screen) {
                auto game = std::make_unique<Promoting>(picture, screen);
                if (isAfterWin) {
                    // Promoting starts with one level won, so index 1 is the next level to play.
                    game->Enter(1);
                    game->Win();
                }
                game->Frames(400);
                return game;
            },
            part};
}

/// The name comes from outside, so it may be cut; but it must stay readable.
void CheckLongAppName(const ScreenSurvey::Device& device)
{
    Promoting game("screen LongAppName", device.screen, "Tile Garden: Match Three and Relax Every Day");
    game.Frames(120);
    game.Do(device.name, [] {}, 0);
    const SceneObject& tray = ShownPart(Map::ui().Object(), "MapTray");
    // Asks only for legibility and not, as with the goals, that the whole text fits. Each fault is
    // added as a failure of its own, and the loop goes on, so one run reports them all.
    for (const std::string& fault : Legibility({&tray}).FindFaults())
        ADD_FAILURE() << fault;
}

// `part` is both the screen's name and the part to look at. `show` is a plain function pointer, so
// the lambdas passed for it can't capture anything. The settings are copied into the function,
// because the caller's object is gone by the time the stage is built.
ShownScreen Ad(const std::string& part, const JsonObject& settings, void (*show)())
{
    return {part,
            [=](const std::string& name, const Screen::Facts& screen) {
                // The advertising settings go in with the construction, so they apply before
                // show() asks for an advertisement.
                auto game = std::make_unique<AdGame<WatchableScene>>(settings, 1, name, screen);
                show();
                game->Frames(40);
                return game;
            },
            part, false};
}

std::unique_ptr<WatchableScene> ShowPageOutside(const std::string& name, const Screen::Facts& screen)
{
    auto game = std::make_unique<Game>(0, name, screen);
    ShowStandInFor(Settings::Shared().Text("addresses.termsOfService"));
    game->Frames(10);
    return game;
}

/// The banner takes room from the level, and here shows the house's own advertisement.
std::unique_ptr<WatchableScene> ShowLevelAboveBanner(const std::string& name, const Screen::Facts& screen)
{
    auto game = std::make_unique<AdGame<WatchableScene>>(
        JsonObject{{"banners", true}, {"behaviour", "fails"}}, 0, name, screen);
    // The stage starts without any wins and is then taken on to index 59, which is level 60.
    Map::Restore(59);
    Map::session().DealGame(59, true);
    // The 420 frames start only when the level can be played, so a slower start doesn't shorten
    // the time for the banner.
    game->UntilPlayable();
    game->Frames(420);
    return game;
}

// The start.

/// Held in the frame before the game's scene is loaded.
std::unique_ptr<WatchableScene> ShowLoading(const std::string& name, const Screen::Facts& screen)
{
    // The temporary folder is the first base, so it is made before the scene and removed after it.
    struct Loading : TemporaryDataFolder, ConsentingPlayer, WatchableScene {
        using WatchableScene::WatchableScene;
        // A destructor's body runs before the bases are destroyed, so the scene is unloaded while
        // the data folder and the world still exist.
        ~Loading() override { world.UnloadScene("Loading"); }
    };
    auto stage = std::make_unique<Loading>(name, screen);
    stage->SwitchOffOwnObjects();
    stage->ConsentIn("US");
    // Stored before the scene is loaded, so the text is there from its first frame. It is a long
    // one, which tests the room for it.
    KeyValueStore::Shared().SetText("Hints", "Bounce a shot off the wall to reach bubbles that hide behind "
                                             "others, and all that hangs below them will fall.");
    stage->world.LoadScene("Loading");
    stage->Frames(30);
    return stage;
}

/// They come before the game's scene; their sound is that of their handler.
ShownScreen Consent(const std::string& kind)
{
    return {"Consent" + kind,
            [=](const std::string& name, const Screen::Facts& screen) {
                auto stage = std::make_unique<WatchableScene>(name, screen);
                // The kind completes the template's path: "Gdpr" gives "privacy/consent/Gdpr", so
                // each kind must be the name of a template there.
                SceneObject& object = stage->Make(R"({ "template": "privacy/consent/)" + kind + R"(" })");
                auto& popup = *object.GetComponent<DOVUserDataRightsConsentPopup>();
                // Init comes before ShowPopup, so the popup has its texts' app name and its
                // handler when it appears.
                popup.Init("Vorpex", {});
                popup.ShowPopup();
                stage->Frames(30);
                return stage;
            },
            {},
            false};
}

// Building this list before main() only stores names and functions. No stage is made until a
// function is called, so the entries can't disturb one another here.
const ScreenSurvey survey{
    .walk = {{"game/ui/Popups"},
             [](const std::string& name, const Screen::Facts& screen) {
                 return std::make_unique<Game>(0, name, screen);
             }},
    .screens =
        {
            {"Loading", ShowLoading, {}, false},
            Consent("Gdpr"),
            Consent("GdprDeclined"),
            Consent("Ccpa"),
            Consent("CcpaOptOut"),
            {"Busy", ShowBusy, "LoadingIndicator"},
            MapAfter(0),
            MapAfter(27),
            MapAfter(598),
            Level(1),
            Level(4),
            Level(7),
            Level(8),
            Level(13),
            Level(599),
            Level(20, "Banner", ShowLevelBanner),
            Level(31, "FewShots", ShowFewShotsLeft),
            Level(20, "GoalReached", ShowGoalReachedToast),
            Level(599, "Symbols", ShowSymbols),
            AfterBigShot<BubbleScoreTextEffect>("Points", 6),
            AfterBigShot<BubblePopupTextEffect>("Cheer", 25),
            Tray("MapTray", {}, false),
            Tray("ResultsTray", "ResultsTrayHolder", true),
            Tray("ResultsAboveTray", "Results", true),
            {"LevelAboveBanner", ShowLevelAboveBanner},
            Ad("StandInBanner", {{"banners", true}}, [] { Map::ui().TryToShowGameplayScreenBannerAd(); }),
            Ad("AdLoading", {{"interstitials", true}, {"behaviour", "hangs"}},
               [] { Map::session().DealGame(4); }),
            {"PageOutside", ShowPageOutside, "StandInPanel", false},
            Ad("StandInPanel", {}, [] { Map::session().DisplayRewardedVideoAd({}, [](bool) {}); }),
        },
    .isIdle = [](const SceneObject& control) { return control.Name() == "TouchArea"; }, // it drags the map
    .checks = {{"EveryGoal", CheckEveryGoalOnItsCard}, {"LongAppName", CheckLongAppName}}};

} // namespace
} // namespace vorpex

int main(int numArguments, char** arguments)
{
    // The openers have to be registered before Run starts to use them.
    vorpex::AddPopupStates();
    return vorpex::survey.Run(numArguments, arguments);
}

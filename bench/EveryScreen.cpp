// Measures every popup and screen of the game on six devices: sizes of texts and touch targets, contrast,
// what is cut or overlaps. Then it presses every control and listens for its sound.
//     EveryScreen [--gtest_filter='*Settings*'] [language code or LONGEST [device]]
//
// Ends with the worst figures of each device. The pictures are the build's `pictures/popup *.png` and
// `pictures/screen *.png`.
#include "core/audio/KESAudioManager.h"
#include "core/localization/KESLocalization.h"
#include "framework/goals/DOVGoalLibrary.h"
#include "framework/goals/DOVGoalsManager.h"
#include "framework/privacy/consent/DOVUserDataRightsConsentPopup.h"
#include "framework/ui/DOVToastSystem.h"
#include "platform/audio/AudioSource.h"
#include "platform/base/Format.h"
#include "platform/ui/controls/InputField.h"
#include "support/ExpectedErrors.h"
#include "support/Languages.h"
#include "support/Legibility.h"
#include "support/MapStage.h"
#include "support/OpenedAddresses.h"
#include "support/PopupWalk.h"
#include "support/WatchableScene.h"

#include <gmock/gmock.h>

#include <cstdio>
#include <map>

namespace vorpex
{
namespace
{

using Game = GameStage<WatchableScene>;
using Map = MapStage<WatchableScene>;

struct Device {
    const char* name;
    Screen::Facts screen;
};
std::vector<Device> devices = {
    {"1080x2160", {}},
    {"720x1280", {.width = 720, .height = 1280, .dotsPerInch = 320}},
    {"1080x2400", {.width = 1080, .height = 2400, .insetTop = 110, .insetBottom = 48}},
    {"1536x2048", {.width = 1536, .height = 2048, .dotsPerInch = 264, .isTablet = true}},
    {"2048x1536", {.width = 2048, .height = 1536, .dotsPerInch = 264, .isTablet = true}},
    {"desk", {.width = 497, .height = 994, .dotsPerInch = 193}}, // the first, fitted to a monitor 1080 high
};

std::string language(KESLocalization::ENGLISH_LANGUAGE_CODE);

/// By device and kind of measure.
std::map<std::string, Legibility::Measure> worst;

std::vector<std::string> Measure(const Device& device, const std::vector<const SceneObject*>& roots)
{
    const Legibility legibility(roots);
    std::vector<std::string> faults = legibility.FindOverlaps();
    const auto judge = [&](const char* kind, const std::vector<Legibility::Measure>& measures) {
        for (const Legibility::Measure& measure : measures) {
            auto& record = worst.try_emplace(Format("{0} {1}", device.name, kind), measure).first->second;
            if (measure.value / measure.needed < record.value / record.needed)
                record = measure;
            if (!measure.IsEnough())
                faults.push_back(
                    Format("{0}: {1} {2:N1} on {3}", measure.place, kind, measure.value, device.name));
        }
    };
    judge("text", legibility.TextSizes());
    judge("target", legibility.TouchTargets());
    judge("contrast", legibility.Contrasts());
    return faults;
}

std::vector<const SceneObject*> Everything()
{
    const std::vector<SceneObject*> roots = World::Current().Roots();
    return {roots.begin(), roots.end()};
}

/// Music doesn't count.
bool IsSoundPlaying()
{
    for (const SceneObject* root : Everything())
        for (const AudioSource* source : root->GetComponentsInChildren<AudioSource>())
            if (source->IsPlaying() && source->Clip()->AssetPath().find("music/") == std::string::npos)
                return true;
    return false;
}

/// Presses each control in a game of its own, since most of them lead away.
void ExpectEveryControlToSound(const std::function<std::unique_ptr<WatchableScene>()>& show)
{
    const OpenedAddresses staysInTheGame;
    for (std::size_t index = 0;; ++index) {
        const auto game = show();
        const std::vector<SceneObject*> controls = Legibility(Everything()).Controls();
        if (index >= controls.size())
            return;
        const SceneObject& control = *controls[index];
        if (control.GetComponent<InputField>() || control.Name() == "TouchArea")
            continue; // for typing, and for dragging the map
        const std::string place = control.FullPath();
        KESAudioManager::instance->StopAllAudio();
        game->Tap(Legibility::MiddleOf(control));
        for (int frame = 0; frame < 10 && !IsSoundPlaying(); ++frame)
            game->Frames();
        EXPECT_TRUE(IsSoundPlaying()) << place << " makes no sound";
    }
}

using Popup = testing::TestWithParam<WalkedPopup>;

std::unique_ptr<WatchableScene> StartGame(const std::string& name, const Screen::Facts& screen)
{
    return std::make_unique<Game>(0, name, screen);
}

TEST_P(Popup, IsLegible)
{
    for (const Device& device : devices) {
        const auto findFaults = [&](const SceneObject& popup) {
            std::vector<std::string> faults = Measure(device, {&popup});
            std::ranges::move(FindPopupFaults(popup), std::back_inserter(faults));
            return faults;
        };
        PopupWalk{{"game/ui/Popups"}, StartGame, findFaults}.Walk(GetParam(),
                                                                  {device.name, device.screen, language});
    }
}

TEST_P(Popup, Sounds)
{
    if (GetParam().name == "Survey")
        ExpectError("addresses can be opened"); // its opener has no survey to lead to
    ExpectEveryControlToSound([] {
        auto game = StartGame("sounds", {});
        GetParam().open(*game);
        game->Frames(120 + static_cast<int>(GetParam().settleSeconds * 60));
        return game;
    });
}
INSTANTIATE_TEST_SUITE_P(Every, Popup, testing::ValuesIn(PopupOpener::All()),
                         testing::PrintToStringParamName());

TEST(EveryGoal, IsLegibleOnItsCard)
{
    for (const Device& device : devices) {
        Map game(100, "goals", device.screen);
        ExpectError("No valid"); // some goals ask for bubbles that the next levels lack
        ShowLanguage(language);
        std::ranges::find(PopupOpener::All(), "Goals", &WalkedPopup::name)->open(game);
        game.Frames(120);
        SceneObject& text =
            ShownPart(dynamic_cast<Component&>(*Map::ui().GetTopDisplayedView()).Object(), "Description");
        for (const DOVGoalPtr& pattern : DOVGoalsManager::instance->goalLibrary->GetAllTemplates()) {
            const DOVGoalPtr goal = DOVGoalLibrary::CreateRuntimeGoalFromTemplate(*pattern);
            text.GetComponent<TextLabel>()->SetText(goal->GetGoalDisplayDescription());
            EXPECT_THAT(FindPopupFaults(text), testing::IsEmpty());
            const Legibility::Measure size = Legibility({&text}).TextSizes().at(0);
            EXPECT_TRUE(size.IsEnough())
                << Format("{0}: text {1:N1} on {2}", size.place, size.value, device.name);
        }
    }
}

/// What isn't a view of the stack.
struct ShownScreen {
    std::string name;
    std::function<std::unique_ptr<WatchableScene>(const std::string& name, const Screen::Facts&)> show;
    bool hasSounds = true;
};
void PrintTo(const ShownScreen& screen, std::ostream* out)
{
    *out << screen.name;
}

ShownScreen MapAfter(int levelsWon)
{
    return {Format("Map{0}", levelsWon + 1), [=](const std::string& name, const Screen::Facts& screen) {
                return std::make_unique<Map>(levelsWon, name, screen);
            }};
}

ShownScreen Level(int number, const std::string& state = {}, const std::function<void(Map&)>& reach = {})
{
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
            !reach};
}

void ShowNewGoalsToast(Map& game)
{
    game.Until([] { return Map::ui().ToastSystem()->GetState() == DOVToastSystem::ToastState::Showing; });
}

void ShowLevelBanner(Map& game)
{
    game.Frames(300); // the toast of new goals passes
    Map::screens().TransitionToSagaMapScreen(false, true);
    Map::session().DealGame(Map::session().LevelIndex(), true);
    game.Frames(75);
}

void ShowFewShotsLeft(Map& game)
{
    while (Map::session().CurrentNumOfBullets() > 5) {
        game.Until([] { return Map::session().CanShoot() && !EventSystem::ObjectAt(Map::Towards(-20)); });
        game.Tap(Map::Towards(-20));
        game.Frames(2);
    }
    game.Frames(60);
}

/// They come before the game's scene and its sounds.
ShownScreen Consent(const std::string& kind)
{
    return {"Consent" + kind,
            [=](const std::string& name, const Screen::Facts& screen) {
                auto stage = std::make_unique<WatchableScene>(name, screen);
                SceneObject& object = stage->Make(R"({ "template": "privacy/consent/)" + kind + R"(" })");
                auto& popup = *object.GetComponent<DOVUserDataRightsConsentPopup>();
                popup.Init("Vorpex", {});
                popup.ShowPopup();
                stage->Frames(30);
                return stage;
            },
            false};
}

const ShownScreen screens[] = {
    Consent("Gdpr"),
    Consent("GdprDeclined"),
    Consent("Ccpa"),
    Consent("CcpaOptOut"),
    MapAfter(0),
    MapAfter(27),
    MapAfter(598),
    Level(1),
    Level(4),
    Level(7),
    Level(8),
    Level(13),
    Level(599),
    Level(20, "Toast", ShowNewGoalsToast),
    Level(20, "Banner", ShowLevelBanner),
    Level(31, "FewShots", ShowFewShotsLeft),
};

using WholeScreen = testing::TestWithParam<ShownScreen>;

TEST_P(WholeScreen, IsLegible)
{
    for (const Device& device : devices) {
        ShowLanguage(language);
        const auto game = GetParam().show("screen " + GetParam().name, device.screen);
        game->Do(
            device.name, [] {}, 0);
        for (const std::string& fault : Measure(device, Everything()))
            ADD_FAILURE() << fault;
    }
}

TEST_P(WholeScreen, Sounds)
{
    if (GetParam().hasSounds)
        ExpectEveryControlToSound([] { return GetParam().show("sounds", {}); });
}
INSTANTIATE_TEST_SUITE_P(Every, WholeScreen, testing::ValuesIn(screens), testing::PrintToStringParamName());

} // namespace
} // namespace vorpex

int main(int argumentCount, char** arguments)
{
    testing::InitGoogleTest(&argumentCount, arguments);
    if (argumentCount > 1)
        vorpex::language = arguments[1];
    if (argumentCount > 2)
        std::erase_if(vorpex::devices,
                      [&](const auto& device) { return device.name != std::string(arguments[2]); });
    if (vorpex::devices.empty()) {
        std::fprintf(stderr, "There is no device \"%s\".\n", arguments[2]);
        return 1;
    }
    vorpex::FailTestsOnUnexpectedErrors();
    const int result = RUN_ALL_TESTS();
    for (const auto& [what, measure] : vorpex::worst)
        std::printf("%-20s %5.1f  %s\n", what.c_str(), measure.value, measure.place.c_str());
    return result;
}

/*
 * Turns popups, screens and further checks into googletest tests and runs them. "Legible" tests
 * repeat their body on each chosen device and judge overlaps, text sizes, touch targets and
 * contrasts; "Sounds" tests tap one control after another and listen. Run must settle the language
 * and the devices before the tests start, because their bodies read both from variables shared
 * here. Measure also fills a shared table of the worst values, which Run prints at the end.
 */
#include "survey/ScreenSurvey.h"

#include "core/audio/KESAudioManager.h"
#include "platform/audio/AudioSource.h"
#include "platform/base/Format.h"
#include "support/ExpectedErrors.h"
#include "support/GivenBanners.h"
#include "support/Languages.h"
#include "support/Legibility.h"
#include "support/OpenedAddresses.h"
#include "support/ShownParts.h"

#include <cstdio>
#include <map>

namespace vorpex
{
namespace
{

using Device = ScreenSurvey::Device;

constexpr Screen::Facts PHONE_WITH_BAR{
    .width = 585, .height = 1266, .dotsPerInch = 230, .insetTop = 70, .insetBottom = 51};

// Not constant, because Run strikes out all but the device named on the command line. "bar" and
// "banner" have the same screen and differ only in whether banners are given.
std::vector<Device> devices = {
    {"1080x2160", {}},
    {"720x1280", {.width = 720, .height = 1280, .dotsPerInch = 320}},
    {"1080x2400", {.width = 1080, .height = 2400, .insetTop = 110, .insetBottom = 48}},
    {"1536x2048", {.width = 1536, .height = 2048, .dotsPerInch = 264, .isTablet = true}},
    {"2048x1536", {.width = 2048, .height = 1536, .dotsPerInch = 264, .isTablet = true}},
    {"bar", PHONE_WITH_BAR},
    {"banner", PHONE_WITH_BAR, true},
    {"desk", {.width = 497, .height = 994, .dotsPerInch = 193}}, // the first, fitted to a monitor 1080 high
    {"maximised",
     {.width = 1920,
      .height = 1058,
      .dotsPerInch = 411,
      .isMaximized = true}}, // and in a window that fills it
};

std::string language(KESLocalization::ENGLISH_LANGUAGE_CODE);

/// By device and kind of measure.
std::map<std::string, Legibility::Measure> worst;

// Returns the faults and, on the way, updates the worst values, even with measures that are good
// enough.
std::vector<std::string> Measure(const Device& device, const std::vector<const SceneObject*>& roots)
{
    const Legibility legibility(roots);
    std::vector<std::string> faults = legibility.FindOverlaps();
    const auto judge = [&](const char* kind, const std::vector<Legibility::Measure>& measures) {
        for (const Legibility::Measure& measure : measures) {
            // The key is, for example, "bar text". try_emplace leaves an existing record alone and
            // returns it, so the first measure is compared with itself and stays.
            auto& record = worst.try_emplace(Format("{0} {1}", device.name, kind), measure).first->second;
            // Compares shares of what is needed, since the needs can differ: 12 of 16 is 0.75 and
            // thus worse than 10 of 12, which is 0.83, though the value is larger.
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
    // Copied because a vector of pointers doesn't convert to a vector of pointers to const.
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
void ExpectEveryControlToSound(const ScreenSurvey& survey,
                               const std::function<std::unique_ptr<WatchableScene>()>& show)
{
    const OpenedAddresses staysInTheGame;
    // The controls are gathered anew in every game, as those of the last one are gone with it. The
    // index picks the next, which relies on the same order each time. With five controls six games
    // are started, and the sixth ends the loop.
    for (std::size_t index = 0;; ++index) {
        const auto game = show();
        const std::vector<SceneObject*> controls = Legibility(Everything()).Controls();
        if (index >= controls.size())
            return;
        const SceneObject& control = *controls[index];
        if (survey.isIdle(control))
            continue;
        // Taken before the tap, which may destroy the control.
        const std::string place = control.FullPath();
        // Silences what the opening of the screen set off, so that only a sound that follows the
        // tap counts.
        KESAudioManager::instance->StopAllAudio();
        game->Tap(Legibility::MiddleOf(control));
        // The sound may come up to ten frames late; the loop ends as soon as one is heard.
        for (int frame = 0; frame < 10 && !IsSoundPlaying(); ++frame)
            game->Frames();
        EXPECT_TRUE(IsSoundPlaying()) << place << " makes no sound";
    }
}

// The walk is taken by value, since its findFaults is replaced with one made for this device.
void MeasurePopup(PopupWalk walk, const WalkedPopup& popup, const Device& device)
{
    walk.findFaults = [&](const SceneObject& view) {
        std::vector<std::string> faults = Measure(device, {&view});
        std::ranges::move(FindPopupFaults(view), std::back_inserter(faults));
        return faults;
    };
    walk.Walk(popup, {device.name, device.screen, language});
}

void ListenToPopup(const ScreenSurvey& survey, const WalkedPopup& popup)
{
    if (popup.name == "Survey")
        ExpectError("addresses can be opened"); // its opener has no survey to lead to
    ExpectEveryControlToSound(survey, [&] {
        auto game = survey.walk.startGame("sounds", {});
        popup.open(*game);
        // Two seconds' worth of frames at 60 a second, plus the popup's own time: 1.5 seconds to
        // settle make 210 frames.
        game->Frames(120 + static_cast<int>(popup.settleSeconds * 60));
        return game;
    });
}

void MeasureScreen(const ShownScreen& screen, const Device& device)
{
    const auto game = screen.show("screen " + screen.name, device.screen);
    game->Do(device.name, [] {}, 0);
    std::vector<const SceneObject*> roots = Everything();
    if (!screen.part.empty()) {
        // Each root is replaced by the part found beneath it, or by null, and the nulls are then
        // removed. The test fails only if no root shows the part.
        for (const SceneObject*& root : roots)
            root = FindShown(*root, screen.part);
        std::erase(roots, nullptr);
        ASSERT_FALSE(roots.empty()) << screen.part << " doesn't show";
    }
    for (const std::string& fault : Measure(device, roots))
        ADD_FAILURE() << fault;
    // Only the texts: a screen's bars reach behind the notch on purpose.
    for (const SceneObject* root : roots)
        for (const TextLabel* label : root->GetComponentsInChildren<TextLabel>())
            for (const std::string& fault : FindPopupFaults(label->Object()))
                ADD_FAILURE() << fault;
}

struct SurveyTest : testing::Test {
    explicit SurveyTest(std::function<void()> argBody) : body(std::move(argBody)) {}
    void TestBody() override { body(); }
    std::function<void()> body;
};

void AddTest(const char* suite, const std::string& name, const std::function<void()>& body)
{
    // The body is copied into the factory, because the test is created long after this function
    // has returned. googletest deletes the test it gets.
    testing::RegisterTest(suite, name.c_str(), nullptr, nullptr, __FILE__, __LINE__,
                          [=] { return new SurveyTest(body); });
}

void AddForEveryDevice(const std::string& name, const std::function<void(const Device&)>& check)
{
    // The devices are read when the test runs. An ASSERT that fails in the check leaves only the
    // check, so the next device still gets its turn, and the trace tells which one failed. Banners
    // and language are set up anew in each round.
    AddTest("Legible", name, [=] {
        for (const Device& device : devices) {
            SCOPED_TRACE(device.name);
            const GivenBanners banners(device.hasBanners);
            const ChosenLanguage chosen(language);
            check(device);
        }
    });
}

/// Openers may stand in the sources of tests, which then come into the program with them.
void LeaveOutOtherTests()
{
    // Shuts out every suite registered so far, so it must run before the survey adds its own. A
    // filter of "*" with suites A and B becomes "*-:A.*:B.*". What follows the first minus is
    // excluded, so one that is already there is only extended.
    const testing::UnitTest& tests = *testing::UnitTest::GetInstance();
    std::string filter = GTEST_FLAG_GET(filter);
    if (filter.find('-') == std::string::npos)
        filter += '-';
    for (int i = 0; i < tests.total_test_suite_count(); ++i)
        filter += Format(":{0}.*", tests.GetTestSuite(i)->name());
    GTEST_FLAG_SET(filter, filter);
}

} // namespace

void ScreenSurvey::ExpectTextsToFit(const SceneObject& root)
{
    for (const std::string& fault : FindPopupFaults(root))
        ADD_FAILURE() << fault;
    // Judges text alone, without the touch targets and contrasts that a full survey measures.
    for (const Legibility::Measure& size : Legibility({&root}).TextSizes())
        EXPECT_TRUE(size.IsEnough()) << Format("{0}: text {1:N1}", size.place, size.value);
}

int ScreenSurvey::Run(int numArguments, char** arguments) const
{
    // Removes googletest's own flags from the arguments, so that the first one left is the
    // language and the second the device.
    testing::InitGoogleTest(&numArguments, arguments);
    if (numArguments > 1)
        language = arguments[1];
    if (numArguments > 2)
        std::erase_if(devices,
                      [&](const Device& device) { return device.name != std::string(arguments[2]); });
    // Only a device name that matches nothing can empty the list, so arguments[2] exists here.
    if (devices.empty()) {
        std::fprintf(stderr, "There is no device \"%s\".\n", arguments[2]);
        return 1;
    }

    LeaveOutOtherTests();
    for (const WalkedPopup& popup : PopupOpener::All()) {
        AddForEveryDevice(popup.name, [&](const Device& device) { MeasurePopup(walk, popup, device); });
        AddTest("Sounds", popup.name, [&] { ListenToPopup(*this, popup); });
    }
    // The tests keep references to these entries and to the survey itself. Both outlast them,
    // since the tests run before this function returns.
    for (const ShownScreen& screen : screens) {
        AddForEveryDevice(screen.name, [&](const Device& device) { MeasureScreen(screen, device); });
        if (screen.hasSounds)
            AddTest("Sounds", screen.name,
                    [&] { ExpectEveryControlToSound(*this, [&] { return screen.show("sounds", {}); }); });
    }
    for (const auto& [name, check] : checks)
        AddForEveryDevice(name, check);

    FailTestsOnUnexpectedErrors();
    const int result = RUN_ALL_TESTS();
    // Sorted by device and kind, as the map keeps its keys in order. The result was stored first,
    // so printing doesn't affect the exit code.
    for (const auto& [what, measure] : worst)
        std::printf("%-20s %5.1f  %s\n", what.c_str(), measure.value, measure.place.c_str());
    return result;
}

} // namespace vorpex

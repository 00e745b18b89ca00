// Walks every popup of the sample. A feature's openers stand with its other tests, as these do here.
#include "support/PopupWalk.h"
#include "samples/SampleStage.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

// This menu doesn't react to the back key, so the walk is told to expect that instead of a closed
// view.
const PopupOpener playMenuOpener({.name = "SamplePlayMenu",
                                  .listedAs = "defaultPlayMenuPath",
                                  .open = [](WatchableScene&) { SampleStage::ui().ShowPlayMenu(); },
                                  .backKey = WalkedPopup::BackKey::IsIgnored});
const PopupOpener settingsOpener({.name = "SampleSettings",
                                  .open = [](WatchableScene&) { SampleStage::ui().ShowSettingsMenu(); }});
const PopupOpener statisticsOpener({.name = "SampleStatistics",
                                    .listedAs = "listViewPath",
                                    .open = [](WatchableScene&) { SampleStage::ui().ShowStatisticsMenu(); }});
const PopupOpener
    messageOpener({.name = "SampleMessage", .listedAs = "messageBoxPath", .open = [](WatchableScene&) {
                       SampleStage::ui().ShowInternetConnectionRequired();
                   }});

// Each walk starts a game of its own through this function, with the name and screen it asks for.
const PopupWalk samplePopups{.lists = {"sample/Views"},
                             .startGame = [](const std::string& name, const Screen::Facts& screen) {
                                 return std::make_unique<SampleStage>(name, screen);
                             }};

using SamplePopup = testing::TestWithParam<WalkedPopup>;

TEST_P(SamplePopup, FitsEveryScreenAndAnswersTheBackKey)
{
    samplePopups.Walk(GetParam());
}

// bench/samples/EverySampleScreen does this on nine devices, and for what isn't a popup too.
TEST_P(SamplePopup, CanBeReadAndHitOnTheSmallestPhone)
{
    samplePopups.MeasureOnTheSmallestPhone(GetParam());
}
// GoogleTest evaluates the values after main has begun, when the openers at namespace scope in the
// other test files exist as well. So a new opener joins both tests without a change here.
INSTANTIATE_TEST_SUITE_P(Every, SamplePopup, testing::ValuesIn(PopupOpener::All()),
                         testing::PrintToStringParamName());

TEST(SamplePopups, AllHaveAnOpener)
{
    // Fails when the list sample/Views gains a popup that no opener claims through its listedAs.
    EXPECT_THAT(samplePopups.FindUnwalked(PopupOpener::All()), testing::IsEmpty());
}

} // namespace
} // namespace vorpex

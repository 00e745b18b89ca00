// What the frameworks do for a game that writes only what it must.
#include "core/managers/Saved.h"
#include "framework/app/DOVStandardAppManager.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "framework/weekly/data/DOVWeeklyEventsData.h"
#include "platform/program/FrameLoop.h"
#include "support/AssetFolder.h"
#include "support/ExpectedErrors.h"
#include "support/FrameworkGameStage.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

// The smallest game the frameworks can drive: one singleton manager with one saved value. The
// scene text below refers to it by its class name, so the two must change together.
class LeastGame : public KESSingletonManagerBehaviour<LeastGame>
{
public:
    int highScore = 0;
    float secondsPlayed = 0;
    void DoFirstUpdate() override {}
    void DoUpdate(const KESTimeVals& timeVals) override { secondsPlayed += timeVals.deltaGameTime; }
    // Only the high score is listed; secondsPlayed begins at 0 in a new run.
    void ListSaved(Saved& save) override { save("HighScore", highScore); }
};
VORPEX_COMPONENT(LeastGame);

class LeastAppManager : public DOVStandardAppManager
{
public:
    std::string GetAppTitle() const override { return "Least"; }

protected:
    ManagerOrder Managers() const override
    {
        // Static, so that the array outlives the call whatever the returned order keeps of it.
        static constexpr ManagerSlot MANAGERS[] = {SLOT_OF<LeastGame>};
        return MANAGERS;
    }
};
VORPEX_COMPONENT(LeastAppManager);

struct TheLeastGame : testing::Test {
    AssetFolder assets{AssetFolder::Others::Visible};

    // The argument is pasted into the JSON right behind "LeastAppManager": {}. It must therefore
    // be empty or begin with a comma, as in , "LeastGame": {}.
    void WriteScene(const std::string& managers)
    {
        // The scene's prefabDefs entry least/Views points to this file. It names nothing but the
        // message box, the one view these tests open.
        assets.Write("data/least/Views.json", R"({ "type": "DOVStandardLazyLoadingDefinitions",
            "messageBoxPath": { "assetPath": "ui/MessageBox" } })");
        assets.Write("scenes/Least.json", R"({ "objects": [
            { "template": "core/Managers", "LeastAppManager": {})" +
                                              managers + R"( },
            { "template": "ui/Interface", "DOVStandardUIManager": { "prefabDefs": "least/Views" } }] })");
    }
};

TEST_F(TheLeastGame, IsDrivenAndSavedAndCanShowMessages)
{
    WriteScene(R"(, "LeastGame": {})");
    FrameworkGameStage game("least game", "Least");
    LeastGame::instance->highScore = 7;
    game.Restart();
    // The instance is fetched again because the restart makes a new run. A 7 here can come only
    // from the save.
    EXPECT_EQ(LeastGame::instance->highScore, 7);
    game.Pass(1);
    EXPECT_GT(LeastGame::instance->secondsPlayed, 0.9f);

    game.ui().ShowInternetConnectionRequired();
    game.UntilShown<DOVMessageBoxController>();
    game.UntilViewsRest();
    game.Key("Escape");
    game.UntilViewsRest();
    EXPECT_FALSE(game.ui().IsViewDisplayed());
}

TEST_F(TheLeastGame, DoesNotStartWithoutAManagerThatItLists)
{
    WriteScene("");
    // The scene lacks the LeastGame that Managers() lists. The start must report it, throw and
    // leave a failing exit code.
    ExpectError("LeastGame.");
    EXPECT_THROW(FrameworkGameStage("least game", "Least"), std::runtime_error);
    EXPECT_EQ(FrameLoop::ExitCode(), EXIT_FAILURE);
}

TEST(StandardWeeklyEvents, AskForAWinInEveryDealOfTheLongestEvent)
{
    const auto events = AssetLibrary::Shared().Load<DOVWeeklyEventsData>("weekly/Events");
    constexpr std::size_t MOST_DEALS = 30; // unless a scene sets another number
    EXPECT_EQ(events->GetAllDealObjectives(0)->size(), MOST_DEALS);
    // Shorter lists are fine for these two, but they must not be empty.
    EXPECT_FALSE(events->GetTutorialDealObjectives(0)->empty());
    EXPECT_FALSE(events->GetEasyDealObjectives(0)->empty());
}

} // namespace
} // namespace vorpex

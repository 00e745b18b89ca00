// One game from the first start: what the analytics services receive must match recorded-game.txt.
#include "StartingGame.h"
#include "engine/EngineHost.h"
#include "engine/actions/BoardActions.h"
#include "game/popups/level/BubbleContinueScreenController.h"
#include "platform/base/Random.h"
#include "platform/base/Text.h"
#include "services/analytics/KESAnalyticsManager.h"
#include "support/AssetFolder.h"
#include "support/Folders.h"
#include "support/WebPeer.h"

#include <map>
#include <set>

namespace vorpex
{
namespace
{

/// In place of the shipped levels: one shot wins each, but for one that a few shots can't win.
struct LevelsOfTheRecording : AssetFolder {
    // Has to agree with endLevelIndex in Library.json below, which counts from 0: 30 levels end at
    // 29.
    static constexpr int COUNT = 30;
    static constexpr int HOPELESS_INDEX = 13; // the first that can be continued

    LevelsOfTheRecording() : AssetFolder(Others::Visible)
    {
        // A single color makes the whole board one group, while the hopeless level mixes three
        // colors over four rows and grants 2 shots.
        WriteLevel("easy", 10, R"("r r r r r r r r r r r ", "r r r r r r r r r r ")");
        WriteLevel("hopeless", 2, R"("r b g r b g r b g r b ", "g r b g r b g r b g ",
                                     "r b g r b g r b g r b ", "g r b g r b g r b g ")");
        JsonArray files;
        std::string averageShots;
        for (int index = 0; index < COUNT; ++index) {
            files.emplace_back(index == HOPELESS_INDEX ? "levels/hopeless.json" : "levels/easy.json");
            // One line for each level, in the order of the files.
            averageShots += "4.0\n";
        }
        Write("levels/average-shots.txt", averageShots);
        Write("data/levels/Recorded.json",
              Json(JsonObject{{"type", "BubbleLevelMiniCollection"}, {"files", files}}).Write());
        Write("data/levels/Library.json", R"({
            "type": "BubbleLevelCollectionLibrary",
            "levelCollections":
                [{"pathToLevelCollection": "levels/Recorded", "startLevelIndex": 0, "endLevelIndex": 29}],
            "challengeLevels": [19], "bubbleTypeUnlockLevels": "{}"})");
        AssetLibrary::Shared().DropUnused(); // an earlier test may have loaded the shipped ones
    }

    // The rows are pasted in unescaped, so they must be JSON strings with commas between them.
    // Each bubble takes two characters, as the keys of bubbleDictionary include the space, and
    // rows of 11 and 10 bubbles alternate.
    void WriteLevel(const std::string& name, int shots, const std::string& rows)
    {
        Write("levels/" + name + ".json", R"({
            "numCols": 11, "shooterToBottomRowDist": 6,
            "star1Override": 100, "star2Override": 1000, "star3Override": 100000,
            "bubbleDictionary": {"r ": "{\"type\":\"BubbleBasic\",\"color\":0}",
                                 "b ": "{\"type\":\"BubbleBasic\",\"color\":1}",
                                 "g ": "{\"type\":\"BubbleBasic\",\"color\":2}"},
            "numBullets": )" + ToText(shots) + R"(, "bubbleGrid": [)" +
                                              rows + "]}");
    }
};

// Bases are built from left to right, so the level files are in place before StartingGame is set
// up, and are removed only after it is gone.
struct RecordedGame : LevelsOfTheRecording, StartingGame {
    using enum ReceivedEvents::Service;

    RecordedGame()
    {
        // Both generators and the device's details are fixed, since what they yield can end up in
        // the events and would make recordings differ between runs.
        Random::Shared().Seed(15);
        EngineHost::Current().random.Seed(15);
        device->deviceId = "0123456789abcdef";
        device->memoryMegabytes = 4096;
        device->appVersion = "1.0";
    }
    // Members are destroyed before the bases, so without this the server would go while the game
    // still runs.
    ~RecordedGame() override { game.reset(); } // before its server

    /// A line for each event since the last chapter.
    void EndChapter(const std::string& title)
    {
        // Gives events that are under way time to arrive, or they would be listed in the next
        // chapter.
        Frames(30);
        recording += "# " + title + "\n";
        for (const auto& [service, label] : {std::pair{Flurry, "Flurry"},
                                             {TreasureData, "TreasureData"},
                                             {Firebase, "Firebase"},
                                             {AppsFlyer, "AppsFlyer"}})
            for (const ReceivedEvents::Event& event : received.Take(service))
                recording += Format("{0} {1}{2}\n", std::string(label), event.name,
                                    service == TreasureData ? NewsIn(event.parameters)
                                                            : " " + event.parameters.Write());
    }

    /// Records are long and alike: this is the number of keys, and the values that are new or have changed.
    std::string NewsIn(const Json& record)
    {
        // These values may differ from run to run. Written as "*", they appear once, when the key
        // first comes up, and count as unchanged from then on.
        static const std::set<std::string> incidental{"vq_global_id", "first_time_played",
                                                      "parameter_localtime", "parameter_level_time"};
        std::string text = Format(" ({0})", static_cast<int>(record.AsObject()->size()));
        for (const auto& [key, value] : *record.AsObject()) {
            const std::string written = incidental.contains(key) ? "*" : value.Write();
            // The exchange stores the new value and hands back the old, which is empty for a new
            // key. Values of 4, 4 and 5 in three records are thus listed as 4, not at all, and 5.
            // A key that disappears shows only in the number of keys.
            if (key != "td_session_event" && std::exchange(lastValues[key], written) != written)
                text += " " + key + "=" + written;
        }
        return text;
    }

    void UseUpTheShots()
    {
        const auto isOffered = [] { return ui().IsViewTypeDisplayed<BubbleContinueScreenController>(); };
        // An offer that is still closing would end the second wait at once, before a shot is
        // fired.
        game->WaitUntil([&] { return !isOffered(); });
        game->WaitUntil(
            [&] {
                // Fires at the same angle each time, and only while no view covers the board, so
                // that the shots repeat exactly.
                if (session().CanShoot() && !ui().IsViewDisplayed())
                    session().LaunchBullet(
                        std::make_shared<BoardActionBubbleLaunch>(session().CurrentBulletModel(), -90.0f));
                return isOffered();
            },
            60);
    }

    WebPeer server;
    std::string recording;
    std::map<std::string, std::string> lastValues;
};

TEST_F(RecordedGame, SendsTheSameEventsAsEver)
{
    Start();
    game->WaitUntil([] { return KESAnalyticsManager::instance->IsInitialized(); });
    // The chapter must not end before the consent is logged. Frames are run meanwhile, as the game
    // has to keep going for that.
    WebPeer::WaitUntil([this] { return WasLogged("gdpr_confirm"); }, [this] { Frames(1); });
    EndChapter("The first start, with consent");

    // Stops only when the level is ready for a shot and no popup stands, so that each chapter ends
    // at the same settled point.
    const auto playUpTo = [this](int levelIndex) {
        game->PlayUntil([=] {
            return session().LevelIndex() == levelIndex && session().CanShoot() &&
                   session().AllIntroPopupsComplete() && !ui().IsViewDisplayed();
        });
    };
    playUpTo(3);
    EndChapter("Three levels are won, and the goals unlock");
    playUpTo(6);
    EndChapter("Three more complete goals");

    session().DealGame(HOPELESS_INDEX, true);
    Frames(30);
    playUpTo(HOPELESS_INDEX);
    ui().ShowPurchasePowerUpPopup(BulletBubbleType::Rainbow, {});
    Answer("Buy");
    game->WaitUntil([] { return !ui().IsViewDisplayed(); });
    // Level 14 is index 13, counted from 0.
    EndChapter("A power-up is bought in level 14");

    UseUpTheShots();
    settings->Set("services.ads.behaviour", "skips");
    Answer("Video");
    // A skipped video puts another view over the offer, which Button1 answers. It earns no shots:
    // the next chapter taps "Video" again without firing any.
    game->WaitUntil(
        [] { return !dynamic_cast<BubbleContinueScreenController*>(ui().GetTopDisplayedView()); });
    Answer("Button1");
    EndChapter("Out of shots; a video is skipped");

    settings->Set("services.ads.behaviour", "works");
    Frames(90);
    Answer("Video");
    // The shots earned by the video are spent until the offer returns, ready for the next way of
    // paying.
    UseUpTheShots();
    EndChapter("A video is watched");

    Answer("Coins");
    UseUpTheShots();
    EndChapter("More shots are bought");

    Answer("CloseButton");
    EndChapter("The level is lost");

    // Written before the comparison, so that there is a file to look at when it fails. A recording
    // that can't be read counts as empty and fails as well. Comparing inside EXPECT_TRUE keeps
    // both long texts out of the output.
    const Path actual = BuildFolder() / "recorded-game.txt";
    ASSERT_TRUE(WriteFileAtomically(actual, recording));
    EXPECT_TRUE(recording == ReadFile(SourceFolder() / "tests/play/recorded-game.txt").value_or(""))
        << "Compare tests/play/recorded-game.txt with " << actual
        << ", and replace it if the change is meant.";
}

} // namespace
} // namespace vorpex

/*
 * Takes an app manager through starts, pauses, saves and ends, using real files in a temporary
 * folder. TestApp writes a word into `story` from its hooks, and the fixture steps the world and
 * hands out what was written, so that a test can compare the order of events. Calling Start
 * without Quit is like a killed program: only what has reached the disk survives. The clock and
 * the device's facts belong to the whole process, so tests that change them put them back.
 */
#include "core/app/KESAppManager.h"
#include "core/app/KESAppSessionInfo.h"
#include "core/device/KESUserDeviceInfo.h"
#include "core/managers/KESIStorage.h"
#include "core/save/KESSaveLoadChain.h"
#include "core/save/KESStorageManager.h"
#include "core/time/KESDateTime.h"
#include "platform/base/Log.h"
#include "platform/device/DataFolder.h"
#include "platform/device/DeviceFacts.h"
#include "platform/device/Input.h"
#include "platform/device/MainThread.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "support/ExpectedErrors.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <thread>

namespace vorpex
{
namespace
{

class TestApp : public KESAppManager
{
public:
    // How many of the next first updates throw. With 1, the first attempt fails and the second
    // succeeds.
    int failuresLeft = 0;
    bool isNotificationTorn = false;
    int coins = 0;
    // The key of a second saved value. Setting it to "coins" makes two values collide.
    const char* starsKey = "stars";
    // Counts how often the data was gathered for a save, whether or not it reached the disk.
    int saves = 0;
    std::string story;
    std::string failure;

    std::string GetAppTitle() const override { return "Test"; }
    std::string GetAppStoreID() const override { return "test"; }
    void LaunchSource(const std::string&) override {}
    void SaveMyData(KESIStorageWriter& writer) override
    {
        KESAppManager::SaveMyData(writer);
        writer.SetInt("coins", coins);
        writer.SetInt(starsKey, 0);
        ++saves;
    }
    void LoadMyData(KESIStorageReader& reader) override
    {
        KESAppManager::LoadMyData(reader);
        coins = reader.GetInt("coins", 0);
    }

protected:
    void DoSystemChecks() override { story += "checks "; }
    void DoFirstUpdate() override
    {
        KESAppManager::DoFirstUpdate();
        // Written before the throw, so that a failed attempt shows up in the story too.
        story += "first ";
        if (failuresLeft-- > 0)
            throw std::runtime_error("not yet");
    }
    void OnFirstUpdateFinished() override
    {
        KESAppManager::OnFirstUpdateFinished();
        story += "finished ";
    }
    void DoUpdate(const KESTimeVals& timeVals) override
    {
        KESAppManager::DoUpdate(timeVals);
        story += Format("{0}/{1} ", timeVals.deltaGameTime, timeVals.deltaRealTime);
    }
    void OnPause() override { story += "pause "; }
    void OnResume() override { story += "resume "; }
    void OnAndroidBackButtonPressed() override { story += "back "; }
    void OnEngineSplashScreenDismissed() override { story += "splash "; }
    void HandleLaunchFromNotification() override
    {
        if (isNotificationTorn)
            throw std::runtime_error("a torn notification");
    }
    void HandleSaveLoadFailure(const std::string& type, const std::string&) override { failure = type; }
    void OnFreshInstall() override { story += "new "; }
    void OnNewVersion() override { story += "updated "; }
};

/// One start of the program after the other, in one data folder.
struct Application : testing::Test {
    Application()
    {
        // The folder has to be set before the first start, which already reads from it.
        SetDataFolder(folder);
        Start();
    }
    void Start()
    {
        // The old world is destroyed before the new one is made. Assigning the new one directly
        // would have both alive for a moment. The reference to the app goes first, as its object
        // dies with the world.
        app = nullptr;
        world.reset();
        world = std::make_unique<World>();
        SceneObject::Create("Storage").AddComponent<KESStorageManager>();
        app = SceneObject::Create("App").AddComponent<TestApp>();
    }
    std::string Frames(int count, float seconds = 0.1f)
    {
        for (int i = 0; i < count; ++i)
            world->Step(seconds);
        // Empties the story, so each call returns only what its own frames have added.
        return std::exchange(app->story, {});
    }

    // Declared first and so destroyed last, after the world that may still use the folder.
    TemporaryFolder folder;
    LogCapture log;
    std::unique_ptr<World> world;
    Ref<TestApp> app;
};

TEST_F(Application, StartsInStepsAndTriesAgain)
{
    app->failuresLeft = 1;
    app->isNotificationTorn = true;
    // The first frame only does the checks. The first update comes in the second frame and fails,
    // and the third frame goes through it again, "new" included.
    EXPECT_EQ(Frames(1), "checks splash ");
    EXPECT_EQ(Frames(1), "new first ");
    EXPECT_TRUE(log.Contains("DoFirstUpdateFailed")) << log.Text();
    EXPECT_TRUE(log.Contains("a torn notification")); // which stopped nothing
    app->isNotificationTorn = false;
    EXPECT_EQ(Frames(1), "new first finished ");
    // A frame of half a second counts in full as real time, but only as 0.2 s of game time.
    EXPECT_EQ(Frames(1, 0.5f), "0.2/0.5 ");
    log.Clear();
    // Escape plays the part of Android's back button.
    Input::PostKey("Escape", true);
    Input::BeginFrame();
    EXPECT_EQ(Frames(1), "0.1/0.1 back ");
    // Input is shared by all tests, so the key must not stay down for the next one.
    Input::Reset();
    EXPECT_EQ(log.Text(), "");
}

TEST_F(Application, SavesWhenItMayEnd)
{
    world->Pause(true); // too early: nothing is loaded yet
    world->Pause(false);
    Frames(3);
    EXPECT_EQ(app->saves, 1) << "what the start has done";
    // 12 frames of 0.1 s are 1.2 s, longer than the second that has to lie between two such saves.
    // With nothing to make up for, no further save comes.
    Frames(12);
    EXPECT_EQ(std::exchange(app->saves, 0), 1);

    app->coins = 1;
    world->Pause(true);
    // A second pause without a return in between saves nothing more.
    world->Pause(true);
    EXPECT_EQ(app->saves, 1);
    world->Pause(false);
    app->coins = 2;
    world->Pause(true); // within a second
    world->Pause(false);
    EXPECT_EQ(app->saves, 1);
    Frames(12);
    EXPECT_EQ(app->saves, 2); // made up for
    Frames(12);
    EXPECT_EQ(app->saves, 2);

    // The pause at the top uses up this second's save, so the changed coins reach the disk only if
    // quitting saves regardless of the limit. It has to do so whether the app is paused or not:
    // the first pass raises the coins from 2 to 3 and expects 3 after the restart.
    for (const bool isPaused : {false, true}) { // in the same second, too
        world->Pause(true);
        world->Pause(false);
        const int coins = ++app->coins;
        world->Pause(isPaused);
        world->Quit();
        Start();
        Frames(15);
        EXPECT_EQ(app->coins, coins) << isPaused;
    }

    world->Pause(true);
    world->Pause(false);
    app->coins = 4;
    world->Pause(true); // too soon for a save, and no frame will follow
    world->Quit();
    Start();
    Frames(3);
    EXPECT_EQ(app->coins, 4);

    // This save uses up the second, so the next one, with 5 coins, is put off. No frame and no
    // Quit follow, which leaves the pause as the last chance to write them.
    app->SaveApplicationState(SaveTime::WithinASecond);
    app->coins = 5;
    app->SaveApplicationState(SaveTime::WithinASecond); // too soon, too
    world->Pause(true);                                 // and the program is killed in the background
    Start();
    Frames(3);
    EXPECT_EQ(app->coins, 5);

    // Quitting after the deletion must not write the old coins back: the next start counts as a
    // new installation.
    app->DeleteLocalData(false);
    world->Quit();
    Start();
    EXPECT_EQ(Frames(2), "checks splash new first finished ");
    EXPECT_EQ(app->coins, 0);
}

TEST_F(Application, ReportsAKeyThatTwoSavedValuesShare)
{
    // Saving needs loaded data, so the start has to be over.
    Frames(3);
    app->SaveApplicationState(SaveTime::Now);
    EXPECT_FALSE(log.Contains("Two saved values"));
    app->starsKey = "coins";
    app->SaveApplicationState(SaveTime::Now);
    EXPECT_TRUE(log.Contains("Two saved values have the key \"coins\""));
}

TEST_F(Application, KeepsWhatFollowsASaveInTheMiddleOfAFrame)
{
    // Three seconds, so that no save of the start is still due.
    Frames(30);
    app->SaveAfterThisFrame(); // a view leaves
    app->coins = 1;
    // This save holds 1 coin. It must not count as the one promised for the end of the frame, or
    // the second coin would be lost.
    app->SaveApplicationStateInBackground(SaveTime::Now);
    app->coins = 2;
    Frames(12);
    // Restarting during a write would leave it open which state is read.
    while (KESStorageManager::IsWritingInBackground())
        Frames(1);
    Start(); // after a kill
    Frames(3);
    EXPECT_EQ(app->coins, 2);
}

TEST_F(Application, WaitsForSavesInTheBackgroundWhenItMayEnd)
{
    // Each act begins while saves of 1 and then 2 coins may still be on their way to the disk. The
    // purchase saves 3 itself, the pause and quitting must leave the last of the two, and erasing
    // must not be undone by a late write.
    const struct {
        const char* what;
        std::function<void()> act;
        int coinsOnDisk;
    } examples[] = {
        {"a purchase", [this] { app->coins = 3, app->SaveApplicationState(SaveTime::Now); }, 3},
        {"a pause too soon for a save of its own", [this] { world->Pause(true); }, 2},
        {"quitting", [this] { world->Quit(); }, 2},
        {"erasing", [this] { app->DeleteLocalData(false); }, 0},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.what);
        Start();
        Frames(3);
        // The body raises the coins before the loop's last part saves them, so there is one save
        // with 1 and one with 2.
        for (app->coins = 0; app->coins < 2; app->SaveApplicationStateInBackground(SaveTime::Now))
            ++app->coins;
        example.act();
        // The act may return only when the background has finished, since the program could end
        // right after it.
        EXPECT_FALSE(KESStorageManager::IsWritingInBackground());
        // Read from the files by an object of its own, so the app's memory can't hide a missing
        // write.
        KESPlayerPrefs onDisk(DataFolder().string());
        onDisk.LoadPrefs();
        EXPECT_EQ(onDisk.GetInt("coins", 0), example.coinsOnDisk);
    }
}

TEST_F(Application, HearsInALaterFrameOfASaveThatFailedInTheBackground)
{
    Frames(3);
    // The blocked file has to meet the save below, not one left over from the start.
    while (KESStorageManager::IsWritingInBackground()) // what the start has done
        Frames(1);
    // A folder with something in it now has the file's name, so the file can't be written.
    std::filesystem::create_directories(folder / KESFileSaveLoad::FILENAME_B / "in the way");
    app->SaveApplicationStateInBackground(SaveTime::Now);
    // The failure happens in the background and is reported in a frame, so each pass gives time to
    // both. 10,000 passes of at least 1 ms allow ten seconds or more before the test gives up.
    for (int frame = 0; frame < 10'000 && app->failure.empty(); ++frame) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Frames(1);
    }
    EXPECT_EQ(app->failure, "FileSaveException");
    EXPECT_TRUE(log.Contains("FileSaveException"));
}

TEST_F(Application, SavesByItselfOnceThereIsRoomAgain)
{
    Frames(3);
    app->SaveApplicationState(SaveTime::Now);
    const Path places[] = {folder / KESFileSaveLoad::FILENAME_A, folder / KESFileSaveLoad::FILENAME_B,
                           folder / "preferences.json"};
    for (const Path& place : places) {
        // The file has to go first, because no folder can be made under a name that a file has.
        remove(place);
        create_directories(place / "in the way");
    }
    AllowAnyErrors();
    app->coins = 7;
    app->SaveApplicationState(SaveTime::Now);
    // Ten seconds without room and then ten with it. The test asks for no other save, so a file
    // can appear only if the app tries again by itself.
    Frames(100);
    for (const Path& place : places)
        remove_all(place);
    Frames(100);
    while (KESStorageManager::IsWritingInBackground())
        Frames(1);
    // Either of the two files will do, since one good copy is enough to load from.
    EXPECT_TRUE(is_regular_file(places[0]) || is_regular_file(places[1]));
}

TEST_F(Application, KnowsTheHistoryOfItsInstallation)
{
    // The days count those on which the app ran, not those that passed: day 3 gives 2, though day
    // 2 was left out. The first run gives 0, and an update starts again at 1. A user counts as
    // existing only from the update on.
    const struct {
        const char* what;
        int day;
        const char* version;
        int daysPlayed;
        bool isFresh;
        bool isExisting;
    } runs[] = {
        {"first run", 1, "1.0", 0, true, false},       {"the same day", 1, "1.0", 1, false, false},
        {"again", 1, "1.0", 1, false, false},          {"a later day", 3, "1.0", 2, false, false},
        {"after an update", 4, "1.1", 1, false, true}, {"the day after", 5, "1.1", 2, false, true},
    };
    // A copy, to be put back at the end.
    const DeviceFacts facts = DeviceFacts::Current();
    DateTime lastStart;
    for (const auto& run : runs) {
        SCOPED_TRACE(run.what);
        // Clock and version have to be set before Start, so that the new run begins with them.
        Clock::Set(DateTime(2024, 5, run.day, 12, 0, 0, DateTime::Kind::Utc));
        DeviceFacts::Current().appVersion = run.version;
        Start();
        Frames(3);
        EXPECT_EQ(KESAppSessionInfo::isFreshInstall, run.isFresh);
        EXPECT_EQ(KESAppSessionInfo::realDaysPlayedSinceLastUpdate, run.daysPlayed);
        EXPECT_EQ(KESAppSessionInfo::isExistingUser, run.isExisting);
        EXPECT_EQ(KESAppSessionInfo::oldestAppVersionRan, "1.0");
        // Expects the time of the run before. A fresh installation has none and gives the present
        // time.
        EXPECT_EQ(KESAppSessionInfo::gameLastRanDateTime, run.isFresh ? KESDateTime::Now() : lastStart);
        lastStart = KESDateTime::Now();
        // Quitting saves the history that the next run builds on.
        world->Quit();
    }
    Clock::Release();
    DeviceFacts::Current() = facts;
}

TEST_F(Application, FollowsValidLinksOnly)
{
    // A link needs a scheme followed by "://". A blank in front, a line break in the scheme, a
    // missing "//" or no scheme at all makes it invalid, while what comes after is free:
    // "launchpad" will do.
    const struct {
        const char* url;
        bool isValid;
    } examples[] = {
        {"vorpex://launch?abtest=a", true},
        {"v+x://parameters", true},
        {"vorpex://launchpad", true},
        {"://launch", false},
        {" vorpex://launch", false},
        {"vorpex:launch", false},
        {"v\n://launch", false},
        {"", false},
    };
    std::string followed;
    app->OnLaunchedWithUrl += Listener<const std::string&>([&](const std::string& url) { followed = url; });
    for (const auto& example : examples) {
        // Cleared each time, so that a refused link, which calls nobody, leaves it empty.
        followed.clear();
        app->LaunchUrl(example.url);
        EXPECT_EQ(followed, example.isValid ? example.url : "");
    }
}

TEST_F(Application, FollowsTheLinkThatOpenedItOnce)
{
    // Set before the start, as it would be when a link opens the program.
    DeviceFacts::Current().launchUrl = "vorpex://launch?x=1";
    Start();
    std::string followed;
    // Appends instead of assigning, so a link that arrived twice would show up as doubled text.
    app->OnLaunchedWithUrl += Listener<const std::string&>([&](const std::string& url) { followed += url; });
    world->Focus(true); // a new window gets it before the first frame
    Frames(3);
    world->Focus(true);
    EXPECT_EQ(followed, "vorpex://launch?x=1");
    DeviceFacts::Current().launchUrl.clear();
}

TEST(AdvertisingIds, ReachEveryoneWhoAsked)
{
    // The id and those waiting for it are static, so earlier tests could have left some behind.
    KESUserDeviceInfo::Reset();
    const DeviceFacts facts = DeviceFacts::Current();
    DeviceFacts::Current().advertisingId = "one";
    std::string heard;
    const Listener<const std::string&> listener = [&](const std::string& id) { heard += id + " "; };
    {
        LogCapture log;
        EXPECT_EQ(KESUserDeviceInfo::deviceAdvertisingId(), "");
        EXPECT_TRUE(log.Contains("Unable to access advertising ID before it is requested!"));
    }
    // Both ask before the answer is there, and neither hears anything until the posted work runs.
    // Then each is called once. The third request finds the id known and is answered at once.
    KESUserDeviceInfo::GetAdvertisingIdAsync(listener);
    KESUserDeviceInfo::GetAdvertisingIdAsync(listener);
    EXPECT_EQ(heard, "");
    MainThread::RunPosted();
    EXPECT_EQ(heard, "one one ");
    KESUserDeviceInfo::GetAdvertisingIdAsync(listener);
    EXPECT_EQ(heard, "one one one ");

    DeviceFacts::Current().advertisingId = "two";
    // A refresh fetches the changed id but calls only its own listener. Those who heard "one"
    // aren't called again, so "two" doesn't appear in the text.
    KESUserDeviceInfo::RefreshAdvertisingIDAsync([&] { heard += "refreshed"; });
    MainThread::RunPosted();
    EXPECT_EQ(heard, "one one one refreshed");
    EXPECT_EQ(KESUserDeviceInfo::deviceAdvertisingId(), "two");
    DeviceFacts::Current() = facts;
    KESUserDeviceInfo::Reset();
}

} // namespace
} // namespace vorpex

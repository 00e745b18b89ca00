/*
 * A lazy string that waits at a gate holds a save up in the background, so the tests can queue
 * more saves or change the store meanwhile. Once the gate is open, they drive the saver with
 * Update or Finish and read files A and B back through separate KESPlayerPrefs objects. The clock
 * stands still, and the data folder and KeyValueStore::Shared() are state that the saver, the
 * store and the checks have in common.
 */
#include "core/save/BackgroundSaver.h"

#include "core/save/KESPlayerPrefs.h"
#include "core/save/KESSaveLoadChain.h"
#include "platform/base/Log.h"
#include "support/ExpectedErrors.h"
#include "support/TemporaryDataFolder.h"

#include <gtest/gtest.h>

#include <future>
#include <thread>

namespace vorpex
{
namespace
{

using namespace std::chrono_literals;

struct BackgroundSaves : testing::Test {
    BackgroundSaves() { Clock::Set(DateTime(2024, 5, 17)); } // so only counting tells the newer save
    ~BackgroundSaves() override { Clock::Release(); }

    /// The save's text is complete only once the gate is open.
    void Save(int step)
    {
        store.DeleteAll();
        store.SetInt("step", step);
        // The text is asked for when the save is written, not here. Without the limit of 10
        // seconds, a gate that stays shut would hang the test instead of failing it.
        store.SetLazyString("slow", [this, step] {
            EXPECT_EQ(opened.wait_for(10s), std::future_status::ready);
            begun.push_back(step);
            return "a;b";
        });
        saver.Save(store);
    }
    void UpdateUntilIdle()
    {
        // Gives up after 10,000 waits of a millisecond or more, and then the assertion below
        // reports it.
        for (int frame = 0; frame < 10'000 && saver.IsBusy(); ++frame) {
            std::this_thread::sleep_for(1ms);
            saver.Update();
        }
        ASSERT_FALSE(saver.IsBusy());
    }
    static KESPlayerPrefs Loaded()
    {
        KESPlayerPrefs loaded(DataFolder().string());
        loaded.LoadPrefs();
        return loaded;
    }
    static int StepIn(const Path& file)
    {
        // A file that is missing or can't be decrypted counts as step 0, which no test saves.
        KESPlayerPrefs inFile("");
        return inFile.DecryptAndDeserialize(ReadFile(file).value_or("")) ? inFile.GetInt("step", 0) : 0;
    }

    const TemporaryDataFolder folder;
    const Path fileA = folder / KESFileSaveLoad::FILENAME_A;
    const Path fileB = folder / KESFileSaveLoad::FILENAME_B;
    std::promise<void> gate;
    // Must follow gate, from which it is initialized.
    std::shared_future<void> opened = gate.get_future();
    std::vector<int> begun;
    KESPlayerPrefs store{DataFolder().string()};
    // Declared last and so destroyed first, while the members that the lazy strings reach through
    // this still exist.
    BackgroundSaver saver;
};

TEST_F(BackgroundSaves, KeepTheirOrderTakeTurnsAndSkipWhatIsOutdated)
{
    // Save 1 is held at the gate, and 3 replaces 2 before that has begun. So the steps begun are 1
    // and 3, and the files take turns: 1 goes to A and 3 to B.
    for (const int step : {1, 2, 3})
        Save(step);
    // Each save has to keep the values of its moment, or file B would hold 99.
    store.SetInt("step", 99); // belongs to no save
    saver.Update();
    EXPECT_TRUE(saver.IsBusy());
    EXPECT_FALSE(std::filesystem::exists(fileA));

    gate.set_value();
    UpdateUntilIdle();
    EXPECT_EQ(begun, (std::vector{1, 3}));
    EXPECT_EQ(StepIn(fileA), 1);
    EXPECT_EQ(StepIn(fileB), 3);
    KeyValueStore::Shared().EndFlush(); // of the note
    // A new KeyValueStore reads the file itself, not what the shared one has in memory.
    EXPECT_EQ(KeyValueStore(folder / "preferences.json").GetText("KES_LastSaveFile"), fileB.string());
    EXPECT_EQ(Loaded().GetString("slow"), "a;b");

    KeyValueStore::Shared().DeleteKey("KES_LastSaveFile"); // as after a kill between file and note
    EXPECT_EQ(Loaded().GetInt("step", 0), 3);
}

TEST_F(BackgroundSaves, NeverOvertakeANewerSaveOfTheMainThread)
{
    Save(1);
    Save(2);
    gate.set_value();
    // After this the main thread may save. Step 2 is dropped, and Finish mustn't write it over the
    // 3 in file B.
    saver.GiveWay();
    store.SetInt("step", 3);
    store.SavePrefs();
    saver.Finish();
    EXPECT_EQ(StepIn(fileA), 1);
    EXPECT_EQ(StepIn(fileB), 3);
}

TEST_F(BackgroundSaves, TakeTheChainsFallbacksAndReportsAfterAFailure)
{
    // The examples build on each other with the same saver. With one file blocked, the other takes
    // the save and the method stays FileSave; with both blocked it goes to EnginePlayerPrefsSave;
    // and the third example must find the way back to the files.
    const struct {
        const char* what;
        std::vector<Path> blocked;
        const char* report;
        const char* method;
    } examples[] = {
        {"the file whose turn it is", {fileA}, "FileSaveException", "FileSave"},
        {"both files", {fileA, fileB}, "FileSaveException", "EnginePlayerPrefsSave"},
        {"the way back to the files", {}, "", "FileSave"},
        {"the note of the last file",
         {folder / "preferences.json", folder / "preferences.json.before"},
         "Can't write",
         "FileSave"},
    };
    gate.set_value();
    AllowAnyErrors();
    int step = 0;
    for (const auto& example : examples) {
        SCOPED_TRACE(example.what);
        const LogCapture log;
        for (const Path& file : example.blocked) {
            std::filesystem::remove(file);
            // A folder that isn't empty can be neither written as a file nor replaced by renaming
            // one over it.
            std::filesystem::create_directories(file / "in the way");
        }
        Save(++step);
        UpdateUntilIdle();
        KeyValueStore::Shared().EndFlush();
        EXPECT_TRUE(log.Contains(example.report)) << log.Text();
        EXPECT_EQ(KeyValueStore::Shared().GetText("KES_LastSaveMethod"), example.method);
        // The way must be free again before loading, which has to find this very step wherever it
        // was saved.
        for (const Path& file : example.blocked)
            std::filesystem::remove_all(file);
        EXPECT_EQ(Loaded().GetInt("step", 0), step);
    }
}

TEST_F(BackgroundSaves, SetAnUnreadableFileAsideFirst)
{
    gate.set_value();
    AllowAnyErrors();
    ASSERT_TRUE(WriteFileAtomically(fileA, "noise"));
    // Loading meets the noise in file A. The next save moves it to a name of its own before it
    // writes there, so the old content isn't lost.
    store.LoadPrefs();
    Save(1);
    saver.Finish();
    EXPECT_EQ(ReadFile(fileA.string() + ".unreadable-1"), "noise");
    EXPECT_EQ(StepIn(fileA), 1);
}

} // namespace
} // namespace vorpex

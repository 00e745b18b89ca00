// Whatever has happened to the files, the player plays on and keeps what is won then. Only where another copy
// of the game has played on, that one's progress stays.
#include "core/save/BackgroundSaver.h"
#include "core/save/KESPlayerPrefs.h"
#include "core/save/KESSaveLoadChain.h"
#include "support/ExpectedErrors.h"
#include "support/TemporaryDataFolder.h"

#include <gtest/gtest.h>

#include <thread>

namespace vorpex
{
namespace
{

/// An installation of its own, on which level 7 was won, and then level 8. The phone may have a folder for
/// saves beside the one for preferences; then both keep them.
class PlayedGame
{
public:
    enum class Folders { One, Two };

    explicit PlayedGame(Folders folders = Folders::One)
    {
        saveFolders.push_back(preferences);
        if (folders == Folders::Two)
            saveFolders.insert(saveFolders.begin(), second);
        Win(7);
        Win(8);
    }

    /// A new run, which reads everything from the disk.
    KESPlayerPrefs Start() const
    {
        const TemporaryFolder elsewhere;
        KeyValueStore::Shared().Flush();
        SetDataFolder(elsewhere);
        KeyValueStore::Shared();
        SetDataFolder(preferences);
        KESPlayerPrefs store(saveFolders.front().string());
        store.LoadPrefs();
        return store;
    }
    static void PlayOn(KESPlayerPrefs run, int level)
    {
        run.SetInt("level", level);
        run.SetString("records", std::string(1000, 'x'));
        run.SavePrefs();
    }
    static void PlayOnInBackground(KESPlayerPrefs run, int level)
    {
        run.SetInt("level", level);
        BackgroundSaver saver;
        saver.Save(run);
        saver.Finish();
    }
    void Win(int level) const { PlayOn(Start(), level); }
    int SavedLevel() const { return Start().GetInt("level", 0); }

    // Each of these happens to the file in every folder that has it.
    void Damage(const char* file) const
    {
        Each(file, [](const Path& path) { WriteFileAtomically(path, "noise"); });
    }
    void Remove(const char* file) const
    {
        Each(file, [](const Path& path) { std::filesystem::remove(path); });
    }
    void Hide(const char* file) const
    {
        Each(file, [](const Path& path) { std::filesystem::rename(path, path.string() + "-hidden"); });
    }
    void MakeUnreadable(const char* file) const
    {
        Hide(file);
        Each(file, [](const Path& path) { std::filesystem::create_symlink("/proc/self/mem", path); });
    }
    /// After Hide or MakeUnreadable.
    void BringBack(const char* file) const
    {
        Each(file, [](const Path& path) { std::filesystem::rename(path.string() + "-hidden", path); });
    }

private:
    void Each(const char* file, const std::function<void(const Path&)>& change) const
    {
        if (file == std::string("preferences.json"))
            return change(preferences / file);
        for (const Path& folder : saveFolders)
            change(folder / file);
    }

    TemporaryDataFolder preferences;
    TemporaryFolder second;
    std::vector<Path> saveFolders;
};

constexpr const char* OLDER = KESFileSaveLoad::FILENAME_A;
constexpr const char* NEWEST = KESFileSaveLoad::FILENAME_B;
constexpr const char* PREFERENCES = "preferences.json";

TEST(PlayingOn, WhateverHasHappenedToTheFiles)
{
    AllowAnyErrors();
    using Event = std::function<void(const PlayedGame&)>;
    const Event nothing = [](const PlayedGame&) {};
    const Event otherCopyWins20 = [](const PlayedGame& game) { game.Win(20); };
    const struct {
        const char* what;
        Event beforeStart;
        Event beforeSave;
        int loaded;
        int kept = 9; // the saved level after another win
    } examples[] = {
        {"nothing", nothing, nothing, 8},
        {"the newest is gone", [](auto& game) { game.Remove(NEWEST); }, nothing, 7},
        {"the newest is damaged", [](auto& game) { game.Damage(NEWEST); }, nothing, 7},
        {"the newest can't be read", [](auto& game) { game.MakeUnreadable(NEWEST); }, nothing, 7},
        {"the newest can't be read for a moment", [](auto& game) { game.MakeUnreadable(NEWEST); },
         [](auto& game) { game.BringBack(NEWEST); }, 7},
        {"the older one can't be read for a moment", [](auto& game) { game.MakeUnreadable(OLDER); },
         [](auto& game) { game.BringBack(OLDER); }, 8},
        {"the newest is damaged during play", nothing, [](auto& game) { game.Damage(NEWEST); }, 8},
        {"none can be read during play", nothing,
         [](auto& game) { game.MakeUnreadable(OLDER), game.MakeUnreadable(NEWEST); }, 8},
        {"all are deleted during play", nothing, [](auto& game) { game.Remove(OLDER), game.Remove(NEWEST); },
         8},
        {"an older save is put back during play", nothing,
         [](auto&) {
             copy_file(DataFolder() / OLDER, DataFolder() / NEWEST,
                       std::filesystem::copy_options::overwrite_existing);
         },
         8},
        {"all are damaged", [](auto& game) { game.Damage(OLDER), game.Damage(NEWEST); }, nothing, 0},
        {"the preferences are gone", [](auto& game) { game.Remove(PREFERENCES); }, nothing, 8},
        {"the preferences can't be read", [](auto& game) { game.MakeUnreadable(PREFERENCES); }, nothing, 8},
        {"the preferences can't be read for a moment", [](auto& game) { game.MakeUnreadable(PREFERENCES); },
         [](auto& game) { game.BringBack(PREFERENCES); }, 8},
        {"the preferences can't be written", nothing,
         [](auto& game) {
             game.Hide(PREFERENCES), std::filesystem::create_directories(DataFolder() / PREFERENCES / "x");
         },
         8},

        {"another copy plays on", nothing, otherCopyWins20, 8, 20},
        {"another copy plays on where the newest was damaged", [](auto& game) { game.Damage(NEWEST); },
         otherCopyWins20, 7, 20},
        {"another copy plays on in a file that couldn't be read",
         [](auto& game) { game.MakeUnreadable(OLDER); },
         [](auto& game) {
             game.BringBack(OLDER);
             std::this_thread::sleep_for(std::chrono::milliseconds(20)); // files' times are that coarse
             game.Win(20);
         },
         8, 20},
        {"another copy plays on by an earlier clock, and without the newest", nothing,
         [](auto& game) {
             game.Damage(NEWEST);
             Clock::Advance(TimeSpan::FromDays(-1));
             game.Win(20);
             Clock::Advance(TimeSpan::FromDays(1));
         },
         8, 20},
        {"the disk with the saves comes late", [](auto& game) { game.Hide(OLDER), game.Hide(NEWEST); },
         [](auto& game) { game.BringBack(OLDER), game.BringBack(NEWEST); }, 0, 8},
    };
    const struct {
        const char* name;
        PlayedGame::Folders folders;
        void (*playOn)(KESPlayerPrefs, int);
    } ways[] = {
        {"one folder", PlayedGame::Folders::One, &PlayedGame::PlayOn},
        {"two folders, in the background", PlayedGame::Folders::Two, &PlayedGame::PlayOnInBackground},
    };
    for (const auto& example : examples)
        for (const auto& way : ways) {
            SCOPED_TRACE(Format("{0}; {1}", example.what, way.name));
            const PlayedGame game(way.folders);
            example.beforeStart(game);
            KESPlayerPrefs run = game.Start();
            EXPECT_EQ(run.GetInt("level", 0), example.loaded);
            example.beforeSave(game);
            way.playOn(run, 9);
            EXPECT_EQ(run.TakeObstacle(),
                      example.kept == 9 ? std::nullopt : std::optional(SaveObstacle::NewerSave));
            EXPECT_EQ(game.SavedLevel(), example.kept);
        }
}

TEST(PlayingOn, AfterAnyCharacterOfTheNewestSaveHasChanged)
{
    AllowAnyErrors();
    std::vector<int> placesFromEnd{1500, 1000, 500};
    for (int place = 200; place > 0; place -= 10) // in number and digest: every cipher block
        placesFromEnd.push_back(place);
    for (const int place : placesFromEnd) {
        SCOPED_TRACE(place);
        const PlayedGame game;
        const Path newest = DataFolder() / NEWEST;
        std::string text = ReadFile(newest).value();
        char& letter = text.at(text.size() - place);
        letter = letter == 'A' ? 'B' : 'A';
        ASSERT_TRUE(WriteFileAtomically(newest, text));
        game.Win(9);
        EXPECT_EQ(game.SavedLevel(), 9);
    }
}

} // namespace
} // namespace vorpex

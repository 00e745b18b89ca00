// Whatever happens to the files, the player plays on and keeps what is won then.
#include "core/save/BackgroundSaver.h"
#include "core/save/KESPlayerPrefs.h"
#include "core/save/KESSaveLoadChain.h"
#include "support/ExpectedErrors.h"
#include "support/TemporaryDataFolder.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

/// An installation of its own, on which level 7 was won, and then level 8. The phone may have a folder for
/// saves beside the one for preferences; then both keep them.
class PlayedGame
{
public:
    // With Two, the saves are in both folders, but preferences.json is in the first kind alone.
    enum class Folders { One, Two };

    explicit PlayedGame(Folders folders = Folders::One)
    {
        saveFolders.push_back(preferences);
        // The second folder goes to the front, because Start opens the store on the first of the
        // list.
        if (folders == Folders::Two)
            saveFolders.insert(saveFolders.begin(), second);
        // The files take turns, so level 7 is in file A and level 8 in file B. OLDER and NEWEST
        // below rely on this.
        Win(7);
        Win(8);
    }

    /// A new run, which reads everything from the disk.
    KESPlayerPrefs Start() const
    {
        const TemporaryFolder elsewhere;
        // Notes that are still in memory must reach the disk before the data folder changes.
        // Asking for the shared store while the folder is elsewhere makes it let go of what it
        // holds, so that it reads preferences.json anew after the return.
        KeyValueStore::Shared().Flush();
        SetDataFolder(elsewhere);
        KeyValueStore::Shared();
        SetDataFolder(preferences);
        KESPlayerPrefs store(saveFolders.front().string());
        store.LoadPrefs();
        return store;
    }
    // The run is passed by value, but its copies have to share what they know of the files: the
    // tests hand the same run in for several saves and then ask the original for the outcome.
    static void PlayOn(KESPlayerPrefs run, int level)
    {
        run.SetInt("level", level);
        // Makes the save long enough for damage 1500 characters from its end; in a shorter text,
        // at() would throw.
        run.SetString("records", std::string(1000, 'x'));
        run.SavePrefs();
    }
    static void PlayOnInBackground(KESPlayerPrefs run, int level)
    {
        run.SetInt("level", level);
        BackgroundSaver saver;
        saver.Save(run);
        // Waits for the save, so that the files are at rest when the next event touches them.
        saver.Finish();
    }
    void Win(int level) const { PlayOn(Start(), level); }
    // A game without a save that can be loaded counts as level 0.
    int SavedLevel() const { return Start().GetInt("level", 0); }

    // Each of these happens to the file in every folder that has it.
    void Damage(const char* file) const
    {
        Each(file, [](const Path& path) { WriteFileAtomically(path, "noise"); });
    }
    void DamageOneCharacter(const char* file, int placeFromEnd) const
    {
        Each(file, [placeFromEnd](const Path& path) {
            std::string text = ReadFile(path).value();
            // The place counts from 1, the last character. An 'A' becomes 'B' and anything else
            // 'A', so the text does change in every case.
            char& letter = text.at(text.size() - placeFromEnd);
            letter = letter == 'A' ? 'B' : 'A';
            ASSERT_TRUE(WriteFileAtomically(path, text));
        });
    }
    void Remove(const char* file) const
    {
        Each(file, [](const Path& path) { std::filesystem::remove(path); });
    }
    void Hide(const char* file) const
    {
        // BringBack looks for this name, so a file has to be hidden, directly or by one of the
        // next two methods, before it can come back.
        Each(file, [](const Path& path) { std::filesystem::rename(path, path.string() + "-hidden"); });
    }
    void MakeUnreadable(const char* file) const
    {
        Hide(file);
        // The link can be opened, but reading at address 0 of the process fails. So the file is
        // there and yet unreadable, even for root, whom file permissions wouldn't stop.
        Each(file, [](const Path& path) { std::filesystem::create_symlink("/proc/self/mem", path); });
    }
    void MakeUnwritable(const char* file) const
    {
        Hide(file);
        // A folder with something in it can't be opened for writing, and no file can be renamed
        // over it.
        Each(file, [](const Path& path) { std::filesystem::create_directories(path / "in the way"); });
    }
    /// After one of the last three, and over what the game has written meanwhile.
    void BringBack(const char* file) const
    {
        Each(file, [](const Path& path) {
            // Removes whatever is there by now: a link, but not its target, a folder with its
            // content, or a newer save. A folder left in place would make the renaming fail.
            remove_all(path);
            std::filesystem::rename(path.string() + "-hidden", path);
        });
    }
    /// With all that the folders hold.
    void TakeFoldersAway() const
    {
        for (const Path& folder : saveFolders)
            std::filesystem::rename(folder, folder.string() + "-away");
    }
    void BringFoldersBack() const
    {
        for (const Path& folder : saveFolders) {
            // The game may have made the folder again and saved in it, and a folder that isn't
            // empty can't be replaced by renaming.
            remove_all(folder);
            std::filesystem::rename(folder.string() + "-away", folder);
        }
    }

private:
    void Each(const char* file, const std::function<void(const Path&)>& change) const
    {
        // The preferences are in one folder even when the saves are in two.
        if (file == std::string("preferences.json"))
            return change(preferences / file);
        for (const Path& folder : saveFolders)
            change(folder / file);
    }

    TemporaryDataFolder preferences;
    TemporaryFolder second;
    std::vector<Path> saveFolders;
};

// These names fit the state that the constructor leaves. The next save goes to file A, and then B
// is the older one.
constexpr const char* OLDER = KESFileSaveLoad::FILENAME_A;
constexpr const char* NEWEST = KESFileSaveLoad::FILENAME_B;
constexpr const char* PREFERENCES = "preferences.json";

// Each test that uses these runs once with a plain save in one folder and once with a
// BackgroundSaver and two folders.
constexpr struct {
    const char* name;
    PlayedGame::Folders folders;
    void (*playOn)(KESPlayerPrefs, int);
} WAYS[] = {
    {"one folder", PlayedGame::Folders::One, &PlayedGame::PlayOn},
    {"two folders, in the background", PlayedGame::Folders::Two, &PlayedGame::PlayOnInBackground},
};

TEST(PlayingOn, WhateverHasHappenedToTheFiles)
{
    AllowAnyErrors();
    using Event = std::function<void(const PlayedGame&)>;
    const Event nothing = [](const PlayedGame&) {};
    // In each example, beforeStart changes the files, a run starts and must see the level in
    // loaded, beforeSave changes them again, and the run saves level 9. A new start must then find
    // the level in kept. With the newest save gone, for instance, the run starts from 7 and still
    // ends with 9. In the last example the run finds nothing and starts at 0; when the saves turn
    // up again, the old level 8 stays and the 9 doesn't replace it.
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
        {"the newest is missing for a moment", [](auto& game) { game.Hide(NEWEST); },
         [](auto& game) { game.BringBack(NEWEST); }, 7},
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
             // Both files now hold level 7, while the run still has 8 in memory; its 9 has to win
             // over them. With two folders this changes only the one for preferences, so the other
             // still has the real newest save.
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
             // The folder has something in it, so that preferences.json can't be renamed over it.
             game.Hide(PREFERENCES), std::filesystem::create_directories(DataFolder() / PREFERENCES / "x");
         },
         8},

        {"another copy of the game saves, too", nothing, [](auto& game) { game.Win(20); }, 8},
        {"the disk with the saves comes late", [](auto& game) { game.Hide(OLDER), game.Hide(NEWEST); },
         [](auto& game) { game.BringBack(OLDER), game.BringBack(NEWEST); }, 0, 8},
    };
    for (const auto& example : examples) {
        for (const auto& way : WAYS) {
            SCOPED_TRACE(Format("{0}; {1}", example.what, way.name));
            const PlayedGame game(way.folders);
            example.beforeStart(game);
            KESPlayerPrefs run = game.Start();
            EXPECT_EQ(run.GetInt("level", 0), example.loaded);
            example.beforeSave(game);
            way.playOn(run, 9);
            // Whatever stood in the way, the save has to report success, too, and not merely leave
            // the right level.
            EXPECT_EQ(run.TakeOutcome(), true);
            EXPECT_EQ(game.SavedLevel(), example.kept);
        }
    }
}

TEST(PlayingOn, AfterADisturbanceInTheMiddleOfARun)
{
    AllowAnyErrors();
    using Event = std::function<void(const PlayedGame&)>;
    const Event nothing = [](const PlayedGame&) {};
    // Makes an event that applies one method of PlayedGame to several files in turn. The list is
    // captured by value, because the event outlives this call.
    const auto toAll = [](void (PlayedGame::*change)(const char*) const, std::vector<const char*> files) {
        return Event([=](const PlayedGame& game) {
            for (const char* file : files)
                (game.*change)(file);
        });
    };
    // Level 9 is saved before the disturbance, 10 while it lasts and 11 after it, all by the same
    // run, which doesn't load again in between.
    const struct {
        const char* what;
        Event begin;
        Event end; // one save later
    } disturbances[] = {
        {"file A can't be read", toAll(&PlayedGame::MakeUnreadable, {OLDER}),
         toAll(&PlayedGame::BringBack, {OLDER})},
        {"file B can't be read", toAll(&PlayedGame::MakeUnreadable, {NEWEST}),
         toAll(&PlayedGame::BringBack, {NEWEST})},
        {"nothing can be read", toAll(&PlayedGame::MakeUnreadable, {OLDER, NEWEST, PREFERENCES}),
         toAll(&PlayedGame::BringBack, {OLDER, NEWEST, PREFERENCES})},
        {"a file can't be written", toAll(&PlayedGame::MakeUnwritable, {OLDER}),
         toAll(&PlayedGame::BringBack, {OLDER})},
        {"nothing can be written", toAll(&PlayedGame::MakeUnwritable, {OLDER, NEWEST, PREFERENCES}),
         toAll(&PlayedGame::BringBack, {OLDER, NEWEST, PREFERENCES})},
        {"file A is missing", toAll(&PlayedGame::Hide, {OLDER}), toAll(&PlayedGame::BringBack, {OLDER})},
        {"file B is missing", toAll(&PlayedGame::Hide, {NEWEST}), toAll(&PlayedGame::BringBack, {NEWEST})},
        {"the folder is away", &PlayedGame::TakeFoldersAway, &PlayedGame::BringFoldersBack},
        {"a character of file A is damaged", [](auto& game) { game.DamageOneCharacter(OLDER, 90); }, nothing},
        {"a character of file B is damaged", [](auto& game) { game.DamageOneCharacter(NEWEST, 90); },
         nothing},
    };
    for (const auto& disturbance : disturbances) {
        for (const auto& way : WAYS) {
            // The files take turns, so ending with 11 or with 12 leaves the last save in a
            // different file. A stale file that wins over just one of the two would be noticed.
            for (const int last : {11, 12}) {
                SCOPED_TRACE(Format("{0}; {1}; until level {2}", disturbance.what, way.name, last));
                const PlayedGame game(way.folders);
                const KESPlayerPrefs run = game.Start();
                way.playOn(run, 9);
                disturbance.begin(game);
                way.playOn(run, 10);
                disturbance.end(game);
                for (int level = 11; level <= last; ++level)
                    way.playOn(run, level);
                // This start reads the disk anew, so it shows which file a player would get the
                // next time.
                EXPECT_EQ(game.SavedLevel(), last);
            }
        }
    }
}

TEST(PlayingOn, LeavesAnOldGameThatIsPutBackDuringANewOne)
{
    AllowAnyErrors();
    for (const auto& way : WAYS) {
        SCOPED_TRACE(way.name);
        const PlayedGame game(way.folders);
        // Eleven more wins, up to level 19, put the old game far ahead of the new one in the
        // number of saves.
        for (int level = 9; level < 20; ++level)
            game.Win(level);
        for (const char* file : {OLDER, NEWEST})
            game.Hide(file);
        // With both files hidden, this run finds no save and begins a game of its own, whose
        // levels 1 and 2 are written where the old files were.
        const KESPlayerPrefs newGame = game.Start();
        way.playOn(newGame, 1);
        way.playOn(newGame, 2);
        // This deletes the new game's files and puts the old ones back in their place while the
        // new game is still running.
        for (const char* file : {OLDER, NEWEST})
            game.BringBack(file);
        // Two more saves would give each file its turn, and neither may cost the player the old
        // game.
        way.playOn(newGame, 3);
        way.playOn(newGame, 4);
        EXPECT_EQ(game.SavedLevel(), 19);
    }
}

TEST(PlayingOn, AfterAnyCharacterOfTheNewestSaveHasChanged)
{
    AllowAnyErrors();
    // These three lie farther from the end, and the loop adds 200, 190 and so on down to 10, which
    // makes 23 places.
    std::vector<int> placesFromEnd{1500, 1000, 500};
    for (int place = 200; place > 0; place -= 10) // in number and digest: every cipher block
        placesFromEnd.push_back(place);
    for (const int place : placesFromEnd) {
        SCOPED_TRACE(place);
        const PlayedGame game;
        game.DamageOneCharacter(NEWEST, place);
        // A new run starts on the damaged file and saves level 9. That save must count afterwards,
        // whether or not the run could still use the newest file.
        game.Win(9);
        EXPECT_EQ(game.SavedLevel(), 9);
    }
}

} // namespace
} // namespace vorpex

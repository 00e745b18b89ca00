// What the real program does to its data folder, and to the player's.
#include "core/save/KESPlayerPrefs.h"
#include "core/save/KESSaveLoadChain.h"
#include "platform/device/Crypto.h"
#include "platform/draw/Texture.h"
#include "support/ExpectedErrors.h"
#include "support/Folders.h"
#include "support/ProgramRun.h"
#include "support/TemporaryDataFolder.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <csignal>
#include <thread>

namespace vorpex
{
namespace
{

using testing::HasSubstr;
using testing::Not;

// A second start must give up while the first program runs, yet a third that meets a dying first
// must take over. So a start has to wait a little for the folder before it refuses, and the claim
// on the folder must vanish with the process that held it, even one that could not clean up.
TEST(Program, LeavesADataFolderToTheOneThatRunsAlready)
{
    // Shared by the three runs and removed at the end of the test.
    const TemporaryFolder folder;
    const std::string saves = folder / "saves";
    ProgramRun first({"--play", "1000", "--data", saves});
    first.WaitForFile(folder / "saves" / KESFileSaveLoad::FILENAME_A);

    // The trailing "/." spells the same folder differently, so comparing the two paths as text
    // would not notice that it is in use.
    const std::vector<std::string> arguments = {"--data",  saves + "/.", "--shot", folder / "shot.png",
                                                "--after", "0"};
    ProgramRun second(arguments);
    EXPECT_EQ(second.WaitForExit(), 1);
    EXPECT_THAT(second.Log(), HasSubstr("The game is running already"));

    ProgramRun third(arguments); // as the first is about to end
    // Gives the third program time to find the folder taken. Without the pause the first could be
    // gone before the third looks, and its waiting would go untested.
    std::this_thread::sleep_for(std::chrono::milliseconds(500));
    first.Signal(SIGKILL); // a crash must not lock the player out
    EXPECT_EQ(third.WaitForExit(), 0) << third.Log();

    for (const auto& entry : std::filesystem::recursive_directory_iterator(saves)) {
        using std::filesystem::perms;
        // Keeps just the permission bits of the group and of others: a file with mode 0600 leaves
        // none, one with 0644 leaves 0044 and fails. Folders are let through by the check below.
        const perms others = entry.status().permissions() & (perms::group_all | perms::others_all);
        EXPECT_TRUE(entry.is_directory() || others == perms::none) << entry << " is open to other users";
    }
}

// The folder is changed behind the back of a running program. A second start must still see that
// the game runs, and the first must leave a save at the usual path when it ends.
TEST(Program, LosesNothingWhateverHappensToItsFolderDuringPlay)
{
    // Lambdas without captures convert to plain function pointers. The unqualified remove_all,
    // rename and copy are found through the type of their path argument.
    const std::pair<const char*, void (*)(const Path&)> events[] = {
        {"deleted", [](auto& saves) { remove_all(saves); }},
        {"moved away", [](auto& saves) { rename(saves, saves.string() + "-moved"); }},
        {"replaced by its copy",
         [](auto& saves) {
             // The folder that the first program opened moves away, and a new one with the same
             // contents takes its path. Whatever the program holds open now belongs to the moved
             // one.
             rename(saves, saves.string() + "-moved");
             copy(saves.string() + "-moved", saves, std::filesystem::copy_options::recursive);
         }},
    };
    for (const auto& [name, happen] : events) {
        SCOPED_TRACE(name);
        const TemporaryFolder folder;
        const Path saves = folder / "saves";
        const Path file = saves / KESFileSaveLoad::FILENAME_A;
        const std::vector<std::string> arguments = {"--play", "1000", "--data", saves};
        ProgramRun first(arguments);
        first.WaitForFile(file);
        // Frozen, the first program can neither notice the change nor repair the folder before the
        // second one has looked.
        first.Signal(SIGSTOP);
        happen(saves);
        ProgramRun second(arguments);
        EXPECT_EQ(second.WaitForExit(), 1);
        EXPECT_THAT(second.Log(), HasSubstr("The game is running already"));
        // The order matters: a stopped process keeps SIGTERM pending until SIGCONT wakes it, so it
        // is told to end as soon as it runs again and has no time to play on.
        first.Signal(SIGTERM);
        first.Signal(SIGCONT);
        first.WaitForExit();
        EXPECT_THAT(first.Log(), Not(HasSubstr("save")));
        // When the folder was deleted or moved, neither file was left here, so one must have been
        // written anew. Either will do.
        EXPECT_TRUE(std::filesystem::exists(file) ||
                    std::filesystem::exists(saves / KESFileSaveLoad::FILENAME_B));
    }
}

// Two games take turns in one folder. Each must find its own progress again after the other has
// saved there.
TEST(Program, KeepsItsProgressInAFolderWhereAnotherGameRunsToo)
{
    const TemporaryDataFolder saves;
    const TemporaryFolder work;
    // One whole run of either program. The salt set here has to be the one used for the link's
    // hash below.
    const auto run = [&](const std::string& program, const std::string& scene, const std::string& link) {
        ProgramRun run({"--data", Path(saves), "--scene", scene, "--shot", work / "shot.png", "--set",
                        "restore.levelSalt=salt", "--link", link},
                       {}, program);
        run.WaitForExit(); // 1, since each complains of the other's saves
    };
    // The hash is the MD5 of the level followed by the salt, here of "8salt".
    const std::string restoresLevel8 = "vorpex://launch?prgrst=8&prgrsth=" + Md5Hex("8salt");
    // Four runs: both games restore level 8 from the link, then both start again without it. The
    // second round shows whether a game still finds its progress after the other one wrote.
    for (const std::string& link : {restoresLevel8, std::string()}) {
        run("vorpex", "Main", link);
        run("sample", "Sample", link);
    }
    AllowAnyErrors();
    // The space after the 8 keeps a value such as 80 from matching.
    const std::pair<const char*, const char*> progress[] = {{"vorpex", "HighestLevelIndex : 8 "},
                                                            {"vorpex-sample", "Progression_Level : 8 "}};
    // The name is global to the test process and decides whose progress is loaded, so it is put
    // back after the loop. The checks inside are EXPECTs, which don't return early and skip that.
    const std::string usualName = gameName;
    for (const auto& [game, value] : progress) {
        gameName = game;
        KESPlayerPrefs save(Path(saves).string());
        save.LoadPrefs();
        EXPECT_THAT(save.Serialize(), HasSubstr(value));
    }
    gameName = usualName;
}

TEST(Program, EndsWhenNoDisplayAnswersInsteadOfPlayingUnseen)
{
    const TemporaryFolder saves;
    // Points both X11 and Wayland to displays that are not expected to exist.
    ProgramRun run({"--data", Path(saves)}, {"SDL_VIDEODRIVER=", "DISPLAY=:12345", "WAYLAND_DISPLAY=none"});
    EXPECT_EQ(run.WaitForExit(), 1);
    EXPECT_THAT(run.Log(), HasSubstr("No display can be used"));
}

// Without a data folder on the command line, a program that plays by itself must touch neither the
// player's folder nor leave its own temporary files behind, even when a signal ends it.
TEST(Program, PlaysByItselfAwayFromThePlayersSaveUntilItIsStopped)
{
    const TemporaryFolder home;
    const TemporaryFolder temporary;
    const TemporaryFolder work;
    // None of these nested folders exists yet, so the program has to create them.
    const Path pictures = work / "made/for/them";
    ProgramRun run({"--play", "1000", "--pictures", pictures},
                   {"XDG_DATA_HOME=" + Path(home).string(), "TMPDIR=" + Path(temporary).string()});
    run.WaitForFile(pictures / "play-000.png");
    run.Signal(SIGTERM);
    EXPECT_EQ(run.WaitForExit(), 1);
    EXPECT_THAT(run.Log(), HasSubstr("was stopped"));
    EXPECT_TRUE(std::filesystem::is_empty(home));
    EXPECT_TRUE(std::filesystem::is_empty(temporary));

    const PixelImage first = DecodeImage(ReadFile(pictures / "play-000.png").value(), "the first picture");
    // Adds up the three colours: (10, 10, 10) makes 30 and still counts as dark, (11, 10, 10) is
    // lit. More than half of the pixels must be lit, which a black or nearly empty picture fails.
    const auto isLit = [](Color32 pixel) { return pixel.r + pixel.g + pixel.b > 30; };
    EXPECT_GT(std::ranges::count_if(first.pixels, isLit), std::ssize(first.pixels) / 2);
}

TEST(Program, EndsInOrderWhenItsTerminalIsClosed)
{
    const TemporaryFolder saves;
    ProgramRun run({"--play", "1000", "--data", Path(saves)});
    run.WaitForFile(saves / KESFileSaveLoad::FILENAME_A);
    // By default either signal kills a process. Exit code 1 and the message show that the program
    // outlived SIGPIPE and took SIGHUP as a request to stop.
    for (const int signal : {SIGPIPE, SIGHUP})
        run.Signal(signal);
    EXPECT_EQ(run.WaitForExit(), 1);
    EXPECT_THAT(run.Log(), HasSubstr("was stopped"));
}

TEST(Program, DesignsAndTriesLevelsAwayFromThePlayersSave)
{
    const TemporaryFolder home;
    const TemporaryFolder work;
    const std::vector<std::string> environment = {"XDG_DATA_HOME=" + Path(home).string()};
    const Path level = work / "level.json";
    // Used twice: first while the level file is missing, which must fail with its name in the log,
    // then with the file in place.
    const std::vector<std::string> trial = {"--level", level, "--shot", work / "game.png", "--after", "0"};
    ProgramRun withoutLevel(trial, environment);
    EXPECT_EQ(withoutLevel.WaitForExit(), 1);
    EXPECT_THAT(withoutLevel.Log(), HasSubstr("level.json"));

    std::filesystem::copy_file(SourceFolder() / "assets/levels/level-002.json", level);
    EXPECT_EQ(ProgramRun(trial, environment).WaitForExit(), 0);
    EXPECT_TRUE(std::filesystem::is_empty(home));

    ProgramRun tool({"--scene", "tools/Generator", "--shot", work / "tool.png", "--after", "0"}, environment);
    EXPECT_EQ(tool.WaitForExit(), 0) << tool.Log();
    // The tool may write below the player's folder, but in its own subfolder alone. The iterator
    // throws if the tool made no folder at all.
    for (const auto& entry : std::filesystem::directory_iterator(home / "vorpex"))
        EXPECT_EQ(entry.path().filename(), "tools");
}

TEST(Program, LeavesOtherProgramsFilesInItsFolderAlone)
{
    const TemporaryFolder shared;
    // Compared as a whole after the run, so adding to them, replacing them or deleting them would
    // each be noticed.
    const char* const names[] = {"services.log", "notifications.json"};
    for (const char* name : names)
        ASSERT_TRUE(WriteFileAtomically(shared / name, "theirs"));
    ProgramRun run({"--play", "1", "--data", Path(shared)});
    EXPECT_EQ(run.WaitForExit(), 0) << run.Log();
    for (const char* name : names)
        EXPECT_EQ(ReadFile(shared / name), "theirs");
}

TEST(Program, FailsToPlayByItselfWhenNothingCanBeSaved)
{
    // Folders in the files' places stop root too, which a read-only folder doesn't.
    const TemporaryFolder saves;
    // Both save files and the preferences are blocked, so that none of the three can be written
    // instead of another.
    for (const char* file : {KESFileSaveLoad::FILENAME_A, KESFileSaveLoad::FILENAME_B, "preferences.json"})
        std::filesystem::create_directory(saves / file);
    ProgramRun run({"--play", "1", "--data", Path(saves)});
    EXPECT_EQ(run.WaitForExit(), 1);
    EXPECT_THAT(run.Log(), HasSubstr("All attempts to save have failed!"));
}

TEST(Program, EndsWithAMessageWhenTheSaveCannotBeRead)
{
    const TemporaryFolder saves;
    // Reading starts at address 0 of the reader's own memory, which isn't mapped. The file thus
    // exists and opens but can't be read, unlike a missing one, which would mean a new player.
    for (const char* file : {KESFileSaveLoad::FILENAME_A, KESFileSaveLoad::FILENAME_B})
        std::filesystem::create_symlink("/proc/self/mem", saves / file); // an I/O error for whoever reads it
    ProgramRun run({"--play", "1", "--data", Path(saves)});
    EXPECT_EQ(run.WaitForExit(), 1);
    EXPECT_THAT(run.Log(), HasSubstr("Your saved game can't be read right now."));
    // The links must still be there: a program that began afresh and saved over them would have
    // destroyed a game that may be readable later.
    for (const char* file : {KESFileSaveLoad::FILENAME_A, KESFileSaveLoad::FILENAME_B})
        EXPECT_TRUE(std::filesystem::is_symlink(saves / file));
}

} // namespace
} // namespace vorpex

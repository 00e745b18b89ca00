// Damaged, unreadable and copied saves, and a system that refuses to write: what is kept and what is
// reported.
#include "core/save/BackgroundSaver.h"
#include "core/save/KESPlayerPrefs.h"
#include "core/save/KESSaveLoadChain.h"
#include "platform/base/Log.h"
#include "platform/device/Crypto.h"
#include "platform/device/DataFolder.h"
#include "platform/device/KeyValueStore.h"
#include "platform/device/Settings.h"
#include "support/ExpectedErrors.h"
#include "support/TemporaryDataFolder.h"
#include "support/TemporaryDrive.h"

#include <gtest/gtest.h>

#include <linux/filter.h>
#include <linux/seccomp.h>
#include <sys/prctl.h>
#include <sys/resource.h>
#include <sys/syscall.h>

#include <atomic>
#include <fstream>
#include <set>
#include <thread>

namespace vorpex
{
namespace
{

/// Runs the work on a thread for which one system call always fails with this error. Unlike permissions, that
/// holds for root too.
void WithFailingCall(unsigned call, unsigned error, const std::function<void()>& work)
{
    // The temporary jthread is joined at the end of this statement, so the function returns after
    // the work is done and the captured references stay valid. A seccomp filter cannot be taken
    // off again, but it binds just the thread that installs it, so it goes when this thread ends.
    std::jthread([&] {
        // Loads the number of the system call and compares it. On a match the next rule returns
        // the error without running the call; otherwise one rule is skipped and the call is
        // allowed.
        sock_filter rules[] = {
            BPF_STMT(BPF_LD | BPF_W | BPF_ABS, offsetof(seccomp_data, nr)),
            BPF_JUMP(BPF_JMP | BPF_JEQ | BPF_K, call, 0, 1),
            BPF_STMT(BPF_RET | BPF_K, SECCOMP_RET_ERRNO | error),
            BPF_STMT(BPF_RET | BPF_K, SECCOMP_RET_ALLOW),
        };
        const sock_fprog filter{std::size(rules), rules};
        // Without this promise the kernel refuses a filter from a thread that has no special
        // rights.
        ASSERT_EQ(prctl(PR_SET_NO_NEW_PRIVS, 1, 0, 0, 0), 0);
        ASSERT_EQ(prctl(PR_SET_SECCOMP, SECCOMP_MODE_FILTER, &filter), 0);
        work();
    });
}

// Gives each test a data folder of its own and small helpers that load and save as separate starts
// of the game would. The key lives in the shared settings, so it has to be put back after a test
// that changes it.
struct SaveProtection : testing::Test {
    // The body of a destructor runs before the members are destroyed, so usualKey can still be
    // read here.
    ~SaveProtection() override { UseKey(usualKey); }

    static void UseKey(const std::string& key) { Settings::Shared().AddAssignment("save.key=" + key); }
    // Builds a new store from what lies in the data folder, like a fresh start. Exceptions from
    // LoadPrefs pass through, which the tests with UnreadableSave rely on.
    static KESPlayerPrefs Loaded()
    {
        KESPlayerPrefs store(DataFolder().string());
        store.LoadPrefs();
        return store;
    }
    // Zero stands for a start without a saved level, so the tests save levels from 1 upwards.
    static int LoadedLevel() { return Loaded().GetInt("level", 0); }
    // Takes the store by value, so a test can hand in a const store again and again and save from
    // the same starting state.
    static void SaveLevels(KESPlayerPrefs store, std::initializer_list<int> levels)
    {
        for (const int level : levels) {
            store.DeleteAll();
            // The level lies between two texts, so damage on either side of it can be noticed too.
            store.SetString("before", "some text");
            store.SetInt("level", level);
            store.SetString("after", "some more text");
            store.SavePrefs();
        }
    }

    // Members are made in the order of their declaration: the folder must come before the two
    // paths that are built from it.
    const TemporaryDataFolder folder;
    const Path fileA = folder / KESFileSaveLoad::FILENAME_A;
    const Path fileB = folder / KESFileSaveLoad::FILENAME_B;
    // Read while the fixture is being built, before a test body can change the key.
    const std::string usualKey = Settings::Shared().Text("save.key");
};

// Level 7 goes to file A and level 8 to file B. Then one character of B after another is changed,
// and the next start must show either the whole older save or the whole newer one, not a mixture.
TEST_F(SaveProtection, NoChangedCharacterGetsIntoTheGame)
{
    AllowAnyErrors();
    SaveLevels(Loaded(), {7});
    const std::string older = Loaded().Serialize();
    SaveLevels(Loaded(), {8});
    const std::string file = ReadFile(fileB).value();
    for (std::size_t place = 0; place < file.size(); ++place) {
        std::string damaged = file;
        // An 'A' becomes a 'B', so the character really changes in each round. Both letters belong
        // to the Base64 alphabet, so the damage is not given away by a foreign character.
        damaged[place] = damaged[place] == 'A' ? 'B' : 'A';
        // The stream is a temporary: it is closed at the end of this statement, so the whole text
        // is in the file before it is loaded.
        std::ofstream(fileB) << damaged;
        KESPlayerPrefs store = Loaded();
        // Damage to the digest's own key leaves a whole save without a digest, and one meaningless entry.
        const bool isWhole = store.Serialize() == older ||
                             (store.GetInt("level", 0) == 8 && store.GetString("before") == "some text" &&
                              store.GetString("after") == "some more text");
        ASSERT_TRUE(isWhole) << "character " << place << ": " << store.Serialize();
    }
}

TEST_F(SaveProtection, OnlyADigestThatDiffersRefusesAText)
{
    // This setting and the key passed to EncryptDes belong together: under it the store opens what
    // that key has enciphered. Changing one of them alone breaks the examples that should load.
    UseKey("bbccaaaa");
    const auto enciphered = [](const std::string& text) { return ToBase64(EncryptDes(text, "cccceaea")); };
    const std::string entries = "level : 7 : System.Int32 ; KES_SaveNumber : 5 : System.Int64";
    // The digest covers the text in front of it without the separator that joins the two.
    const auto digestOf = [](const std::string& text) {
        return " ; KES_SaveDigest : " + Md5Hex(text) + " : System.String";
    };
    // An empty expected text means that the save is refused. A text without a digest is accepted,
    // while one with entries behind the digest is not, since the digest has to be the end.
    const struct {
        const char* what;
        std::string text;
        const char* loaded;
    } examples[] = {
        {"no digest", entries, "level : 7 : System.Int32"},
        {"its own digest", entries + digestOf(entries), "level : 7 : System.Int32"},
        {"another text's digest", entries + digestOf("other"), ""},
        {"an entry behind the digest", entries + digestOf(entries) + " ; coins : 9 : System.Int32", ""},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.what);
        KESPlayerPrefs store("");
        // The first character of the expected text is the terminating zero exactly when the text
        // is empty, so this expects success for the first two examples and refusal for the last
        // two.
        EXPECT_EQ(store.DecryptAndDeserialize(enciphered(example.text)), *example.loaded != 0);
        // The save number and the digest are bookkeeping: they are read from the text but do not
        // show up among the entries.
        EXPECT_EQ(store.Serialize(), example.loaded);
    }
}

// The noise is enciphered with the matching key, so deciphering and its padding check succeed.
// What gives it away is that the deciphered text holds no entry, hence the report from
// deserializing.
TEST_F(SaveProtection, NoiseWithASoundPaddingIsNoSave)
{
    UseKey("bbccaaaa");
    ExpectError("DeserializeFail");
    EXPECT_FALSE(KESPlayerPrefs("").DecryptAndDeserialize(ToBase64(EncryptDes("q7#x~!k2", "cccceaea"))));
}

// The largest number would leave no higher one for the next save, so both extremes read as 0 while
// an ordinary 5 stays 5. The entries themselves are still loaded.
TEST_F(SaveProtection, ASaveNumberThatNoClockGivesCountsAsTheOldest)
{
    UseKey("bbccaaaa");
    const std::pair<std::int64_t, std::int64_t> examples[] = {{5, 5}, {INT64_MAX, 0}, {INT64_MIN, 0}};
    for (const auto& [written, read] : examples) {
        const std::string text =
            Format("level : 7 : System.Int32 ; KES_SaveNumber : {0} : System.Int64", written);
        KESPlayerPrefs store("");
        ASSERT_TRUE(store.DecryptAndDeserialize(ToBase64(EncryptDes(text, "cccceaea"))));
        EXPECT_EQ(store.SaveNumber(), read);
    }
}

// A save that cannot be deciphered is renamed instead of overwritten. This follows such files
// through two foreign keys, the return of the usual key, a disk that gives nonsense for a while,
// and finally the deletion of everything.
TEST_F(SaveProtection, FilesThatWereSetAsideCountAgainOnceTheyCanBeRead)
{
    AllowAnyErrors();
    SaveLevels(Loaded(), {7, 8});
    const LogCapture log;
    // Under the second key the files written with the first are unreadable as well, so they are
    // set aside in their turn and need names that are still free.
    for (const char* key : {"otherkey", "thirdkey"}) { // the second time must spare what the first has kept
        UseKey(key);
        SaveLevels(Loaded(), {1, 2});
        EXPECT_EQ(LoadedLevel(), 2);
    }
    // The file with level 8 was set aside first, so it has the number 1, and the report must name
    // exactly this place for the player to find it.
    const Path kept = fileB.string() + ".unreadable-1";
    EXPECT_TRUE(log.Text().find("It is kept as " + kept.string()) != std::string::npos) << log.Text();
    UseKey(usualKey);
    // The files under the plain names were written with the third key and cannot be read now, so
    // level 8 must come from a file that was set aside.
    EXPECT_EQ(LoadedLevel(), 8);
    SaveLevels(Loaded(), {9, 10});
    EXPECT_EQ(LoadedLevel(), 10);

    // A disk that gives nonsense for a while: the game that is begun meanwhile is newer, but has less to
    // lose.
    const std::string sound = ReadFile(fileA).value();
    // Removes the kept files of the first part. They would otherwise count again and take the name
    // that is needed below.
    RemoveFilesSetAside(fileA);
    RemoveFilesSetAside(fileB);
    for (const Path& file : {fileA, fileB})
        ASSERT_TRUE(WriteFileAtomically(file, "nonsense"));
    SaveLevels(Loaded(), {1, 2});
    SaveLevels(Loaded(), {3});
    EXPECT_EQ(LoadedLevel(), 3);
    // Puts the sound save back as a file that was set aside. It must win over level 3, although
    // that was saved later.
    ASSERT_TRUE(WriteFileAtomically(fileA.string() + ".unreadable-1", sound));
    EXPECT_GE(LoadedLevel(), 9);

    // Deleting must include the files set aside. The loop compares the beginning of the names, so
    // it notices a plain file as well as one with a suffix.
    KESFileSaveLoad::DeleteAllFilesOnDiskInKnownDirectories(); // the player asks to be forgotten
    for (const auto& file : std::filesystem::directory_iterator(folder))
        EXPECT_FALSE(file.path().filename().string().starts_with("KESPlayerPrefs")) << file.path();
}

TEST_F(SaveProtection, ADiskThatRefusesToReadEndsTheStartAndLosesNothing)
{
    SaveLevels(Loaded(), {7, 8});
    // Writes the key-value store out first, so its file is already among the names and does not
    // appear in between as a difference.
    KeyValueStore::Shared().Flush();
    const auto names = [this] {
        std::set<std::string> found;
        for (const auto& file : std::filesystem::directory_iterator(folder))
            found.insert(file.path().filename());
        return found;
    };
    const std::set<std::string> before = names();
    AllowAnyErrors();
    // With each open failing, the start must end with an exception. Taking the files for absent or
    // damaged would begin a new game over them or set them aside.
    WithFailingCall(SYS_openat, EIO, [] { EXPECT_THROW(Loaded(), UnreadableSave); });
    EXPECT_EQ(names(), before);
    EXPECT_EQ(LoadedLevel(), 8);
}

TEST_F(SaveProtection, ADiskThatRefusesOnlyForAMomentIsAskedAgain)
{
    SaveLevels(Loaded(), {7, 8});
    // The sanitizers open files too, at the first use of each class: so all are used once before.
    AllowAnyErrors();
    WithFailingCall(SYS_openat, EIO, [] { EXPECT_THROW(Loaded(), UnreadableSave); });
    rlimit usual{};
    getrlimit(RLIMIT_NOFILE, &usual);
    // A soft limit of 0 lets no further file be opened in the whole process, while files already
    // open go on working. The hard limit stays, so the soft one can be raised again without root.
    const rlimit full{0, usual.rlim_max};
    std::atomic<bool> isRunning = false;
    std::atomic<bool> isFull = false;
    // Declared after the limits and flags it uses, so it is joined before they go. It reports that
    // it is running, waits until the limit is in force, and lifts it 50 milliseconds later.
    const std::jthread others([&] { // close their files
        isRunning = true;
        isRunning.notify_one();
        isFull.wait(false);
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        setrlimit(RLIMIT_NOFILE, &usual);
    });
    isRunning.wait(false);
    setrlimit(RLIMIT_NOFILE, &full);
    isFull = true;
    isFull.notify_one();
    // Loading begins while no file can be opened, so it succeeds just by trying again until the
    // limit is lifted.
    EXPECT_EQ(LoadedLevel(), 8);
}

// Before the disk is mounted, its folder looks empty and a new game is begun there. Once the disk
// is back, that running game goes on saving and must not displace the older progress.
TEST_F(SaveProtection, ADiskThatIsMountedLateKeepsItsSaves)
{
    // Five saves lie on the disk, against two that the new game makes before the disk returns and
    // two after it.
    SaveLevels(Loaded(), {4, 5, 6, 7, 8});
    const Path& place = folder;
    const Path disk = place.string() + "-disk";
    std::filesystem::rename(place, disk);
    std::filesystem::create_directory(place);
    ExpectError("SavedFileNotFound");
    const KESPlayerPrefs begunAnew = Loaded();
    SaveLevels(begunAnew, {1, 1});
    std::filesystem::remove_all(place);
    std::filesystem::rename(disk, place);
    SaveLevels(begunAnew, {1, 1});
    EXPECT_EQ(LoadedLevel(), 8);
}

TEST_F(SaveProtection, TheClockNumbersOfOlderVersionsGiveWayToNewSaves)
{
    UseKey("bbccaaaa");
    const auto save = [](const Path& file, int level, int daysAgo) {
        const DateTime date = Clock::UtcNow() - TimeSpan::FromDays(daysAgo);
        const std::string text =
            Format("level : {0} : System.Int32 ; KES_SaveNumber : {1} : System.Int64", level, date.Ticks());
        ASSERT_TRUE(WriteFileAtomically(file, ToBase64(EncryptDes(text, "cccceaea"))));
    };
    save(fileA, 7, 2);
    // Opening this link works, but reading address 0 of the process's memory gives an input error.
    // So file B is there and cannot be read, unlike a missing or a damaged file.
    std::filesystem::create_symlink("/proc/self/mem", fileB);
    AllowAnyErrors();
    SaveLevels(Loaded(), {9});
    // This number is from yesterday and so higher than the one in file A, which was the readable
    // one when level 9 was saved. Level 9 wins if its own number lies above yesterday's clock too.
    save(fileB.string() + ".unreadable-1", 8, 1); // can be read again
    EXPECT_EQ(LoadedLevel(), 9);
}

TEST_F(SaveProtection, FilesThatATextEditorHasStoredAreSound)
{
    // Each way changes the bytes but not the Base64 text they stand for. None of the lambdas
    // captures anything, so they convert to plain function pointers.
    const std::pair<const char*, std::string (*)(const std::string&)> ways[] = {
        {"a line break at the end", [](auto& text) { return text + "\r\n"; }},
        {"short lines", [](auto& text) { return text.substr(0, 70) + "\n" + text.substr(70); }},
        {"a byte order mark", [](auto& text) { return "\xEF\xBB\xBF" + text; }},
        {"UTF-16",
         [](auto& text) {
             // The mark for little-endian UTF-16. The saved text is ASCII, so each letter becomes
             // its byte followed by a zero byte.
             std::string wide = "\xFF\xFE";
             for (const char letter : text)
                 wide += {letter, '\0'};
             return wide;
         }},
    };
    SaveLevels(Loaded(), {7, 8});
    const std::string older = ReadFile(fileA).value();
    const std::string newest = ReadFile(fileB).value();
    for (const auto& [name, store] : ways) {
        SCOPED_TRACE(name);
        // Both files are changed, so no untouched copy can stand in for one that fails to load.
        ASSERT_TRUE(WriteFileAtomically(fileA, store(older)) && WriteFileAtomically(fileB, store(newest)));
        EXPECT_EQ(LoadedLevel(), 8);
    }
}

TEST_F(SaveProtection, ARemovedFolderIsMadeAgain)
{
    // Loaded once while the folder still exists, so the later saves have to make the folder
    // themselves.
    const KESPlayerPrefs store = Loaded();
    for (const int level : {7, 8}) {
        std::filesystem::remove_all(static_cast<const Path&>(folder));
        SaveLevels(store, {level});
        EXPECT_EQ(LoadedLevel(), level);
    }
}

TEST_F(SaveProtection, AStartThatCannotSaveLeavesTheFilesWhereTheyAre)
{
    SaveLevels(Loaded(), {7, 8});
    for (const char* report : {"FileDecryptionException", "SavedFileNotFound", "SaveSerializationException"})
        ExpectError(report);
    // DES takes a key of eight bytes, so with these five neither reading nor writing works. Files
    // may be set aside to make room for a new save, but here no new save comes, so they must stay.
    UseKey("short");
    SaveLevels(Loaded(), {1});
    UseKey(usualKey);
    EXPECT_EQ(LoadedLevel(), 8);
}

TEST_F(SaveProtection, ACopiedFolderLeavesTheOriginalAlone)
{
    SaveLevels(Loaded(), {7, 8});
    const TemporaryFolder copy;
    std::filesystem::copy(folder, copy);
    // From here on the original is newer than its copy, which makes it visible which of the two
    // folders a start has read.
    SaveLevels(Loaded(), {9});

    SetDataFolder(copy);
    EXPECT_EQ(LoadedLevel(), 8);
    // A copied note can still name a file in the original folder. Deleting in the copy must not
    // follow it, or the original's save would be lost.
    KeyValueStore::Shared().SetText(KESFileSaveLoad::LAST_SAVE_FILE_KEY, fileA.string());
    KESFileSaveLoad::DeleteAllFilesOnDiskInKnownDirectories();
    EXPECT_FALSE(KESPlayerPrefs::DoesPlayerPrefsDataExist(DataFolder().string()));

    SetDataFolder(folder);
    EXPECT_EQ(LoadedLevel(), 9);
}

TEST_F(SaveProtection, ADriveThatDropsOutIsAwaited)
{
    TemporaryDrive drive;
    if (!drive.IsConnected())
        GTEST_SKIP() << "Only root can try this.";
    AllowAnyErrors();
    // Saves lie once at the top of the drive and once in a folder on it. The second case shows
    // that the folder is not made anew on the empty mount point.
    for (const Path& saves : {Path(drive), drive / "saves"}) {
        SCOPED_TRACE(saves);
        SetDataFolder(saves);
        KESPlayerPrefs run = Loaded();
        SaveLevels(run, {7, 8});
        drive.Disconnect();
        run.SetInt("level", 9);
        BackgroundSaver saver;
        // The failure happens in the background, so it becomes known when Finish has returned and
        // the outcome is taken.
        saver.Save(run);
        saver.Finish();
        EXPECT_EQ(run.TakeOutcome(), false);
        KeyValueStore::Shared().SetInt("note", 9);
        EXPECT_FALSE(KeyValueStore::Shared().Flush());
        // Whatever was written to the bare mount point would be hidden as soon as the drive is
        // back.
        EXPECT_TRUE(std::filesystem::is_empty(drive));
        drive.Connect();
        // The running game still holds level 9, so the same store can save it once the drive has
        // returned.
        run.SavePrefs();
        EXPECT_EQ(run.TakeOutcome(), true);
        EXPECT_TRUE(KeyValueStore::Shared().Flush());
        EXPECT_EQ(LoadedLevel(), 9);
    }
    SetDataFolder(folder);
    KeyValueStore::Shared();
}

// Makes one system call fail with one error at a time and expects the matching report. Except
// after a failing close, the earlier level 7 must still be in the files.
TEST_F(SaveProtection, EachFailureToWriteHasItsOwnReport)
{
    const struct {
        unsigned call;
        unsigned error;
        const char* report;
        // True where the failure comes too late to harm the save: closing comes after the data has
        // reached the disk, so level 8 counts although the error is reported.
        bool isSaved = false;
    } examples[] = {
        {SYS_openat, EMFILE, "FileSaveOpeningException"},
        {SYS_openat, EACCES, "FileSaveUnauthorizedAccessException"},
        {SYS_openat, EPERM, "FileSaveSecurityException"},
        {SYS_openat, ENOENT, "FileSaveDirectoryNotFoundException"},
        {SYS_openat, ENAMETOOLONG, "FileSaveException"},
        {SYS_fsync, EIO, "FileSaveWriteException"},
        {SYS_close, EIO, "FileSaveFlushException", true},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.report);
        SaveLevels(Loaded(), {7});
        // Loaded before the call is made to fail, because loading has to open files too.
        const KESPlayerPrefs store = Loaded();
        const LogCapture log;
        WithFailingCall(example.call, example.error, [&] { SaveLevels(store, {8}); });
        EXPECT_NE(log.Text().find(example.report), std::string::npos) << log.Text();
        EXPECT_EQ(log.Contains("All attempts to save have failed!"), !example.isSaved);
        KESPlayerPrefs inFiles(DataFolder().string());
        // Asks the files directly. LoadPrefs could also answer from the plain store and so hide
        // what the files hold.
        ASSERT_TRUE(KESFileSaveLoad(nullptr, DataFolder().string(), true).Load(inFiles));
        EXPECT_EQ(inFiles.GetInt("level", 0), example.isSaved ? 8 : 7);
    }
}

} // namespace
} // namespace vorpex

/*
 * Checks how saved values become text and how that text is kept on disk. A store turns typed
 * entries into enciphered text, and saving puts it into two files in turn, or into the key-value
 * store when neither file can be written. Loading goes the other way and falls back to the older
 * file if the newer one is damaged. The tests share a fixture that points the data folder to a
 * temporary place and captures the log, since the reports are part of what is checked.
 */
#include "core/save/KESPlayerPrefs.h"
#include "core/save/KESSaveLoadChain.h"
#include "platform/base/Log.h"
#include "platform/device/DataFolder.h"
#include "platform/device/KeyValueStore.h"
#include "support/ExpectedErrors.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <sys/resource.h>

#include <csignal>
#include <ctime>

namespace vorpex
{
namespace
{

// An object that saves itself and, if there is one, a second object under a further prefix.
struct Pouch : KESISaveable {
    int coins = 0;
    // Not owned: the test keeps both objects alive. Null ends the nesting.
    Pouch* inner = nullptr;
    bool isTorn = false;
    void SaveMyData(KESIStorageWriter& writer) override
    {
        writer.SetInt("coins", coins);
        if (inner)
            writer.SaveMyDataWithPrefix(*inner, "INNER_");
    }
    void LoadMyData(KESIStorageReader& reader) override
    {
        // Throws before a value is read, to show what an error deep inside the nesting leaves
        // behind.
        if (isTorn)
            throw std::runtime_error("torn");
        // The default differs from 0 and from the saved amounts, so a missing entry cannot pass
        // for a loaded one.
        coins = reader.GetInt("coins", -1);
        if (inner)
            reader.LoadMyDataWithPrefix(*inner, "INNER_");
    }
};

struct SaveStore : testing::Test {
    // The members are made before this body runs, so the folder already exists and the log is
    // already captured.
    SaveStore() { SetDataFolder(folder); }
    std::string Folder() const { return static_cast<const Path&>(folder).string(); }

    // Works like one whole run of the game: what was saved before is loaded first, so the turn of
    // the files goes on from there, and then the entries are replaced.
    void Save(int coins)
    {
        KESPlayerPrefs store(Folder());
        if (KESPlayerPrefs::DoesPlayerPrefsDataExist(Folder()))
            store.LoadPrefs();
        store.DeleteAll();
        store.SetInt("coins", coins);
        store.SavePrefs();
    }
    int Load()
    {
        KESPlayerPrefs store(Folder());
        store.LoadPrefs();
        return store.GetInt("coins", 0);
    }
    TemporaryFolder folder;
    LogCapture log;
};

TEST_F(SaveStore, KeepsEachValueWithItsKind)
{
    KESPlayerPrefs written(Folder());
    const DateTime date(2024, 2, 29, 12, 30, 0, DateTime::Kind::Local);
    // Key and text hold the very characters that separate entries and their parts, ready-made
    // escapes, and a letter outside ASCII. Unescaped, they would split the entry in the wrong
    // place.
    written.SetString("x:y", "a;b\\;\\: ; : \xC3\xA4");
    written.SetString("empty", "");
    written.SetInt("int", -5);
    // The large numbers do not fit the next smaller kind: 4,000,000,000 is beyond a signed 32-bit
    // number and 18,000,000,000,000,000,000 beyond a signed 64-bit one.
    written.SetUInt("uint", 4'000'000'000u);
    written.SetLong("long", -5'000'000'000);
    written.SetULong("ulong", 18'000'000'000'000'000'000u);
    written.SetBool("bool", true);
    written.SetFloat("float", 0.1f);
    written.SetDateTime("date", date);
    EXPECT_TRUE(written.dictionaryChanged);

    KESPlayerPrefs read(Folder());
    ASSERT_TRUE(read.DecryptAndDeserialize(written.SerializeAndEncrypt()));
    // Loading fills the entries but does not count as a change, so there is nothing new to save.
    EXPECT_FALSE(read.dictionaryChanged);
    EXPECT_EQ(read.GetString("x:y"), "a;b\\;\\: ; : \xC3\xA4");
    EXPECT_EQ(read.GetString("empty", "default"), "");
    EXPECT_EQ(read.GetInt("int", 0), -5);
    EXPECT_EQ(read.GetUInt("uint", 0), 4'000'000'000u);
    EXPECT_EQ(read.GetLong("long", 0), -5'000'000'000);
    EXPECT_EQ(read.GetULong("ulong", 0), 18'000'000'000'000'000'000u);
    EXPECT_TRUE(read.GetBool("bool", false));
    EXPECT_EQ(read.GetFloat("float", 0), 0.1f);
    EXPECT_EQ(read.GetDateTime("date", {}), date);
    EXPECT_EQ(read.GetDateTime("date", {}).GetKind(), DateTime::Kind::Local);
    EXPECT_EQ(log.Text(), "");

    EXPECT_EQ(read.GetInt("long", 7), 7); // another kind reads as the default, with a message
    EXPECT_TRUE(log.Contains("Exception while getting key=[long]"));
    // Asking for a date that is missing also stores the default, so the key exists afterwards.
    EXPECT_EQ(read.GetDateTime("new", date), date);
    EXPECT_TRUE(read.HasKey("new"));
}

// Pins the text down letter by letter, because saves that already exist are read by the same
// rules: order of insertion, escaped separators, and the name of the type behind each value.
TEST_F(SaveStore, WritesItsTextAsAlways)
{
    KESPlayerPrefs store(Folder());
    EXPECT_EQ(store.SerializeAndEncrypt(), "");
    store.SetInt("a", 1);
    store.SetBool("b", true);
    store.SetString("x:y", "a;b");
    store.SetString("k", "");
    EXPECT_EQ(store.Serialize(), "a : 1 : System.Int32 ; b : True : System.Boolean ; "
                                 "x\\:y : a\\;b : System.String ; k :  : System.String");
}

TEST_F(SaveStore, SkipsDamagedEntries)
{
    KESPlayerPrefs store(Folder());
    // The second entry lacks its type and the third has an unknown one. Both are reported, and the
    // sound entry behind them must still be read.
    store.Deserialize("a : 1 : System.Int32 ; b : 2 ; c : 3 : System.Int16 ; d : 4 : System.Int32");
    EXPECT_TRUE(log.Contains("parameterContent has 2 elements | String: b : 2 | Index: 1 | LastKey: a"));
    EXPECT_TRUE(log.Contains("Unsupported type: System.Int16"));
    ExpectError("Exception while getting key=[c]");
    EXPECT_EQ(store.GetInt("c", 9), 9);
    EXPECT_EQ(store.GetInt("d", 0), 4);
    // Unlike the damage above, a value that does not fit its type and a key that is already there
    // end the reading with an exception.
    EXPECT_THROW(store.Deserialize("e : many : System.Int32"), std::exception);
    EXPECT_THROW(store.Deserialize("a : 1 : System.Int32"), std::exception);
    ExpectError("error decoding the Base64 ciphertext");
    EXPECT_FALSE(store.DecryptAndDeserialize("no Base64!"));
}

TEST_F(SaveStore, ReportsThousandsOfDamagedEntriesWithoutHanging)
{
    std::string text = "a : 1 : System.Int32";
    for (int i = 0; i < 5000; ++i)
        text += " ; b";
    KESPlayerPrefs store(Folder());
    const std::clock_t start = std::clock();
    store.Deserialize(text);
    // Counts processor time, not time on the wall, so a busy machine does not spoil the result.
    // The limit is generous: it should catch work that grows much faster than the number of
    // entries.
    EXPECT_LT((std::clock() - start) / CLOCKS_PER_SEC, 5);
    EXPECT_TRUE(log.Contains("parameterContent has 1 elements"));
    EXPECT_EQ(store.GetInt("a", 0), 1);
}

TEST_F(SaveStore, NestsObjectsBehindTheirPrefix)
{
    Pouch inner;
    Pouch outer;
    inner.coins = 3;
    outer.coins = 8;
    outer.inner = &inner;
    KESPlayerPrefs store(Folder());
    store.SaveMyDataWithPrefix(outer, "ITEM_3");
    // Prefixes are joined just as they are, without a separator: ITEM_3, INNER_ and coins.
    EXPECT_EQ(store.GetInt("ITEM_3INNER_coins", 0), 3);
    inner.coins = outer.coins = 0;
    store.LoadMyDataWithPrefix(outer, "ITEM_3");
    EXPECT_EQ(outer.coins, 8);
    EXPECT_EQ(inner.coins, 3);
    inner.isTorn = true;
    EXPECT_THROW(store.LoadMyDataWithPrefix(outer, "ITEM_3"), std::runtime_error);
    // The exception came from two prefixes deep. Both must be taken off on the way out, or later
    // keys would land under ITEM_3INNER_.
    EXPECT_EQ(store.GetKeyWithCurrPrefix("x"), "x");
}

TEST_F(SaveStore, TakesTurnsBetweenTwoFiles)
{
    EXPECT_EQ(Load(), 0);
    EXPECT_EQ(log.Text(), ""); // a first start is nothing to report
    const Path a = folder / KESFileSaveLoad::FILENAME_A;
    const Path b = folder / KESFileSaveLoad::FILENAME_B;
    // Reads the note afresh at each call. The result is used without a check, so a save must have
    // come before.
    const auto last = [] { return Path(*KESFileSaveLoad::GetLastFileSavedPath()); };
    Save(1);
    EXPECT_EQ(last(), a);
    Save(2);
    EXPECT_EQ(last(), b);
    Save(3);
    EXPECT_EQ(last(), a);
    EXPECT_EQ(Load(), 3);

    ExpectError("Unable to decrypt string");
    // Twenty bytes are left of the newest save, too few to decipher it, so level of trust falls to
    // file B with 2 coins.
    std::filesystem::resize_file(a, 20);
    EXPECT_EQ(Load(), 2);
    EXPECT_TRUE(log.Contains("FileDecryption")) << log.Text();
    Save(4); // and the sound file is spared
    // The last load came from B, so the next save goes to the damaged A. Removing A afterwards
    // shows that B was left as it was.
    EXPECT_EQ(last(), a);
    std::filesystem::remove(a);
    EXPECT_EQ(Load(), 2);
}

TEST_F(SaveStore, FallsBackToThePlainStoreAndReportsWhenNothingIsLeft)
{
    // A folder that is not empty cannot be replaced by a file of the same name. With both names
    // blocked this way, the key-value store is what remains.
    std::filesystem::create_directories(folder / KESFileSaveLoad::FILENAME_A / "in the way");
    std::filesystem::create_directories(folder / KESFileSaveLoad::FILENAME_B / "in the way");
    ExpectError("Can't write");
    Save(5);
    EXPECT_EQ(KeyValueStore::Shared().GetText("KES_LastSaveMethod"), "EnginePlayerPrefsSave");
    EXPECT_EQ(Load(), 5);

    log.Clear();
    ExpectError("error decoding the Base64 ciphertext");
    // With the last place damaged too, loading gives the default and reports both this failure and
    // that nothing is left to try.
    KeyValueStore::Shared().SetText("PlayerPrefsStorage", "noise");
    EXPECT_EQ(Load(), 0);
    EXPECT_TRUE(log.Contains("PlayerPrefsLoadException"));
    EXPECT_TRUE(log.Contains("FailedToLoadAll"));
}

TEST_F(SaveStore, LosesNothingWhenTheDiskIsFull)
{
    Save(1);
    Save(2);
    KESPlayerPrefs store(Folder());
    store.LoadPrefs();
    store.SetInt("coins", 3);
    store.SetString("long", std::string(5000, 'x'));

    ExpectError("Can't write");
    // Going over the size limit sends this signal, which would end the process. When it is
    // ignored, the write returns an error instead, much like on a full disk.
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit usual{};
    getrlimit(RLIMIT_FSIZE, &usual);
    // Files may grow to 1000 bytes, while the store holds a text of 5000 letters. The hard limit
    // stays as it was, so the soft one can be raised again.
    const rlimit full{1000, usual.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    store.SavePrefs();
    setrlimit(RLIMIT_FSIZE, &usual);

    EXPECT_TRUE(log.Contains("All attempts to save have failed!")) << log.Text();
    // A failed save must leave the mark of unsaved changes in place. It is cleared by the later
    // save that succeeds.
    EXPECT_TRUE(store.dictionaryChanged);
    EXPECT_GE(Load(), 2);
    store.SavePrefs(); // there is room again
    EXPECT_FALSE(store.dictionaryChanged);
    EXPECT_EQ(Load(), 3);
}

// The save folder may hold files of others, so clearing must go by the saves' own names and not
// empty the folder.
TEST_F(SaveStore, DeletesOnlyItsOwn)
{
    const Path letter = folder / "letter.txt";
    ASSERT_TRUE(WriteFileAtomically(letter, "dear"));
    Save(1);
    KESPlayerPrefs::ClearAllPlayerPrefsSaveData(Folder());
    EXPECT_TRUE(std::filesystem::exists(letter));
    EXPECT_FALSE(KESPlayerPrefs::DoesPlayerPrefsDataExist(Folder()));
    EXPECT_EQ(Load(), 0);
}

} // namespace
} // namespace vorpex

/*
 * Writes small stores to a temporary folder, harms the files in various ways and opens them again
 * to see which values survive. Beside its file a store keeps the version before it as
 * "store.before", and falls back on that when the file is damaged or can't be read. Values reach
 * the disk on Flush or when the store is destroyed, so many checks open a second store on the same
 * path. Deleting everything must also remove the older versions and the copies of damaged files.
 */
#include "platform/device/KeyValueStore.h"

#include "platform/base/Log.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(KeyValueStore, KeepsEveryKindOfValue)
{
    const TemporaryFolder folder;
    // A control character, a line break, quotes and a letter outside ASCII, which a text format
    // has to escape or pass through unchanged.
    const std::string odd = "a\x02\n\"ß\"";
    {
        // Nothing calls Flush in this block; the destructor at its end has to write the values.
        KeyValueStore store(folder / "store");
        store.SetText("text", odd);
        store.SetInt("int", -7);
        store.SetFloat("float", 6.0f);
        store.SetInt("gone", 1);
        store.DeleteKey("gone");
    }
    KeyValueStore store(folder / "store");
    EXPECT_EQ(store.GetText("text"), odd);
    EXPECT_EQ(store.GetInt("int"), -7);
    EXPECT_EQ(store.GetFloat("float"), 6.0f);
    EXPECT_FALSE(store.HasKey("gone"));
    // A value of another kind counts as absent, so the caller's default is returned.
    EXPECT_EQ(store.GetInt("text", 5), 5);
    EXPECT_EQ(store.GetText("int", "other"), "other");

    store.DeleteAll();
    store.Flush();
    EXPECT_FALSE(KeyValueStore(folder / "store").HasKey("text"));
    for (const auto& file : std::filesystem::directory_iterator(folder)) // what was deleted is nowhere
        EXPECT_EQ(ReadFile(file.path())->find("text"), std::string::npos) << file.path();
}

TEST(KeyValueStore, HoldsMoreThanAnOlderFileThatIsPutBack)
{
    const TemporaryFolder folder;
    const Path file = folder / "store";
    KeyValueStore store(file);
    store.SetInt("old", 1);
    store.Flush();
    const std::string older = ReadFile(file).value();
    store.SetInt("new", 2);
    store.DeleteKey("old");
    store.Flush();
    // Changes the file behind the open store. The next Flush must write the store's full content,
    // not add "other" to what the file holds now.
    WriteFileAtomically(file, older);
    store.SetInt("other", 3);
    store.Flush();
    EXPECT_EQ(KeyValueStore(file).GetInt("new"), 2);
    EXPECT_FALSE(KeyValueStore(file).HasKey("old"));
}

TEST(KeyValueStore, AFileCutOffAnywhereLosesAtMostTheLastWrite)
{
    const TemporaryFolder folder;
    const Path file = folder / "store";
    KeyValueStore store(file);
    for (const int number : {1, 2, 3}) {
        store.SetInt("number", number);
        store.Flush();
    }
    const std::string whole = ReadFile(file).value();
    LogCapture log;
    // Stops before the length that lacks just the final line break, because the content would
    // still be complete there and would rightly give 3.
    for (std::size_t length = 0; length < whole.size() - 1; ++length) {
        std::filesystem::resize_file(file, length);
        KeyValueStore damaged(file);
        EXPECT_EQ(damaged.GetInt("number"), 2) << length;
        // Writing on must not replace the sound version by the damaged one.
        damaged.SetInt("other", 1);
        damaged.Flush();
        // Cuts the newly written file as well, so the 2 must come from the version before it. Had
        // the damaged file been moved there, the number would be gone.
        std::filesystem::resize_file(file, length);
        EXPECT_EQ(KeyValueStore(file).GetInt("number"), 2) << length;
        WriteFileAtomically(file, whole);
    }
    EXPECT_TRUE(log.Contains(file.string() + " is damaged"));
}

TEST(KeyValueStore, DamagedFilesAreKeptUntilEverythingIsDeleted)
{
    const TemporaryFolder folder;
    const Path file = folder / "store";
    const Path before = folder / "store.before";
    LogCapture log;
    // Each file's text contains its own name, so the copies checked below can't be mistaken for
    // each other.
    for (const Path& path : {file, before})
        WriteFileAtomically(path, "{ \"work\": " + path.filename().string());
    KeyValueStore store(file);
    for (const int number : {1, 2, 3}) {
        store.SetInt("number", number);
        store.Flush();
    }
    // Three writes have replaced both files by now, yet the damaged originals must still exist
    // byte for byte.
    for (const Path& path : {file, before})
        EXPECT_EQ(ReadFile(path.string() + ".unreadable-1"), "{ \"work\": " + path.filename().string());

    EXPECT_TRUE(log.Contains("is damaged"));

    store.DeleteAll();
    store.Flush();
    // One entry is left, the store's own file: the version before it and both unreadable copies
    // are gone.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 1);
}

TEST(KeyValueStore, AnUnreadableFileIsReplacedOnlyWithItsCopyAtHand)
{
    const TemporaryFolder folder;
    const Path file = folder / "store";
    const Path before = folder / "store.before";
    // The store is a temporary, so it is destroyed, and thereby written, before the lambda
    // returns.
    const auto setNumber = [&file](int number) { KeyValueStore(file).SetInt("number", number); };
    const auto hide = [](const Path& path) {
        std::filesystem::rename(path, path.string() + "-hidden");
        std::filesystem::create_symlink("/proc/self/mem", path); // an I/O error for whoever reads it
    };
    // The rename replaces the link, or whatever has been written at that path in the meantime.
    const auto bringBack = [](const Path& path) { std::filesystem::rename(path.string() + "-hidden", path); };
    LogCapture log;
    setNumber(1);
    hide(file);
    setNumber(5);
    bringBack(file);
    EXPECT_EQ(KeyValueStore(file).GetInt("number"), 1);
    setNumber(2);

    hide(file);
    // The file held 2 and can't be read, so the answer is the 1 from the version before it.
    EXPECT_EQ(KeyValueStore(file).GetInt("number"), 1);
    hide(before);
    // Neither version can be read now, so the 3 must not end up in place of values that may still
    // be there.
    setNumber(3);
    bringBack(file);
    bringBack(before);
    EXPECT_EQ(KeyValueStore(file).GetInt("number"), 2);

    hide(file);
    // The version before is readable this time, so the file may be replaced, and the new number is
    // found at its path.
    setNumber(4);
    EXPECT_EQ(KeyValueStore(file).GetInt("number"), 4);

    for (const Path& path : {file, before})
        hide(path);
    KeyValueStore store(file);
    store.DeleteAll(); // the player asks to be forgotten
    EXPECT_TRUE(store.Flush());
    EXPECT_EQ(ReadFile(file), "{}\n");
    // symlink_status looks at the link itself; following it would ask about the link's target
    // instead.
    EXPECT_FALSE(std::filesystem::exists(symlink_status(before)));
    EXPECT_TRUE(log.Contains("Can't read"));
}

} // namespace
} // namespace vorpex

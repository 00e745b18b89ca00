/*
 * Writes files into temporary folders and checks their content, their owner and the errors
 * reported on failure. A write either replaces the whole file and leaves nothing else behind, or
 * fails and leaves what was there.
 */
#include "platform/base/Files.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <sys/stat.h>
#include <unistd.h>

namespace vorpex
{
namespace
{

TEST(Files, AreReplacedWhole)
{
    const TemporaryFolder folder;
    // The length is given because the text contains a zero byte, at which the constructor would
    // otherwise stop.
    const std::string bytes("a\0b\n", 4);
    EXPECT_TRUE(WriteFileAtomically(folder / "file", "old"));
    EXPECT_TRUE(WriteFileAtomically(folder / "file", bytes));
    EXPECT_EQ(ReadFile(folder / "file"), bytes);
    const std::filesystem::directory_iterator files(static_cast<const Path&>(folder));
    EXPECT_EQ(std::distance(begin(files), end(files)), 1); // nothing temporary stays
}

TEST(Files, ThatRootWritesBelongToTheFoldersOwner)
{
    if (::geteuid() != 0)
        GTEST_SKIP() << "Only root can try this.";
    const TemporaryFolder folder;
    constexpr uid_t PLAYER = 12345;
    // The folder is handed to another user first. A file that root then writes would normally
    // belong to root, so the owner found below shows that it was passed on.
    ASSERT_EQ(::chown(Path(folder).c_str(), PLAYER, PLAYER), 0);
    EXPECT_TRUE(WriteFileAtomically(folder / "file", "saved"));
    struct stat facts;
    ASSERT_EQ(::stat((folder / "file").c_str(), &facts), 0);
    EXPECT_EQ(facts.st_uid, PLAYER);
}

TEST(Files, TellWhatWentWrong)
{
    const TemporaryFolder folder;
    FileResult result;
    EXPECT_FALSE(ReadFile(folder / "missing", &result));
    EXPECT_EQ(result.error, FileError::NotFound);
    EXPECT_NE(result.message.find("missing"), std::string::npos);
    EXPECT_EQ(WriteFileAtomically(folder / "no/file", "x").error, FileError::DirectoryMissing);

    // A folder with content stands where the file should go, so the write must fail without
    // removing it.
    std::filesystem::create_directories(folder / "taken/inside");
    EXPECT_FALSE(WriteFileAtomically(folder / "taken", "x"));
    EXPECT_TRUE(std::filesystem::exists(folder / "taken/inside"));
}

} // namespace
} // namespace vorpex

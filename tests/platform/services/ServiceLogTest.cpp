/*
 * Checks the log of service calls: its limit of two files, its recovery from a failed write, and
 * lines from two threads. Each test has its own temporary data folder. LogServiceCall hands over a
 * line, FlushServiceLog has it written, and the last test checks that it gets there without a
 * flush.
 */
#include "platform/services/ServiceLog.h"

#include "support/TemporaryDataFolder.h"

#include <gtest/gtest.h>

#include <sys/resource.h>

#include <csignal>
#include <thread>

namespace vorpex
{
namespace
{

TEST(ServiceLog, KeepsTheNewestLinesWithinTwoFilesOfBoundedSize)
{
    const TemporaryDataFolder folder;
    const std::string line(SERVICE_LOG_LIMIT_BYTES / 10, 'x');
    for (int number = 1; number <= 35; ++number) {
        LogServiceCall("test " + std::to_string(number), line);
        FlushServiceLog();
    }
    const std::string newer = ReadServiceLog();
    const std::string older = ReadFile(folder / "vorpex-services.old.log").value();
    EXPECT_LE(newer.size(), SERVICE_LOG_LIMIT_BYTES);
    EXPECT_LE(older.size(), SERVICE_LOG_LIMIT_BYTES);
    EXPECT_TRUE(older.starts_with("test 19: "));
    EXPECT_TRUE(newer.starts_with("test 28: "));
    EXPECT_NE(newer.find("test 35: "), newer.npos);
}

TEST(ServiceLog, GivesBackItsRoomWhenTheDiskIsFull)
{
    const TemporaryDataFolder folder;
    const std::string line(1000, 'x');
    LogServiceCall("test", line);
    EXPECT_GT(ReadServiceLog().size(), line.size());

    // By default this signal ends the process; ignored, it lets the write fail with an error.
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit usual{};
    getrlimit(RLIMIT_FSIZE, &usual);
    // The first line takes 1007 bytes, so a second goes past 1500. The hard limit stays as it was,
    // which allows the soft one to be raised again.
    const rlimit full{1500, usual.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    LogServiceCall("test", line);
    FlushServiceLog();
    setrlimit(RLIMIT_FSIZE, &usual);
    // The failed write empties the log, so the next line finds room.
    EXPECT_EQ(ReadServiceLog(), "");

    LogServiceCall("test", "room again");
    EXPECT_EQ(ReadServiceLog(), "test: room again\n");
}

TEST(ServiceLog, LinesOfSeveralThreadsReachTheFileWholeWithoutAFlush)
{
    const TemporaryDataFolder folder;
    const auto write = [] {
        for (int count = 0; count < 1000; ++count)
            LogServiceCall("test", "line");
    };
    std::thread other(write);
    write();
    other.join();

    std::string expected;
    // The lines are all alike, so the order of the threads doesn't matter, but a torn or lost line
    // does.
    for (int count = 0; count < 2000; ++count)
        expected += "test: line\n";
    // Waits for up to 2000 * 5 ms, about ten seconds, and stops as soon as the file is complete.
    for (int tries = 0; tries < 2000 && ReadFile(folder / "vorpex-services.log") != expected; ++tries)
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    EXPECT_TRUE(ReadFile(folder / "vorpex-services.log") == expected);
}

} // namespace
} // namespace vorpex

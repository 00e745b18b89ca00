/*
 * Checks that a logged error fails the running test unless it was expected, even from another
 * thread, and that a LogCapture hands errors on to the one around it.
 */
#include "platform/base/Log.h"

#include "support/ExpectedErrors.h"

#include <gtest/gtest-spi.h>

#include <thread>

namespace vorpex
{
namespace
{

TEST(Log, AnErrorFailsATestThatDoesNotExpectIt)
{
    EXPECT_NONFATAL_FAILURE(LogError("no ink"), "no ink");
    EXPECT_NONFATAL_FAILURE_ON_ALL_THREADS(std::thread([] { LogError("no pen"); }).join(), "no pen");

    ExpectError("ink");
    LogError("still no ink");
    EXPECT_NONFATAL_FAILURE(LogError("no paper"), "no paper");
}

TEST(Log, ACapturePassesOnTheErrorsThatNobodyRead)
{
    const LogCapture outer;
    {
        LogCapture inner;
        LogError("found");
        LogError("cleared");
        LogWarning("only a warning");
        EXPECT_TRUE(inner.Contains("found"));
        inner.Clear();
        LogError("read");
        EXPECT_EQ(inner.Text(), "error: read\n");
        LogError("left");
    }
    // Contains and Text mark what they find as read, but Clear doesn't. So "cleared" and "left"
    // reach the outer capture when the inner one ends, while the warning is dropped.
    EXPECT_EQ(outer.Text(), "error: cleared\nerror: left\n");
}

} // namespace
} // namespace vorpex

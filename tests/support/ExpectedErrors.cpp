/*
 * Receives every log line while the test program runs and turns errors that nobody announced into
 * test failures. Tests add their expectations to a shared list, which the log sink searches and
 * marks; at the end of each test the listener reports what never came and empties the list. One
 * mutex guards all of it.
 */
#include "support/ExpectedErrors.h"

#include "platform/base/Log.h"

#include <gtest/gtest.h>

#include <iostream>
#include <mutex>
#include <vector>

namespace vorpex
{
namespace
{

struct ExpectedError {
    std::string part;
    std::source_location place;
    bool isSatisfied = false;
};

/// Of the running test. Errors may come from any thread.
struct {
    std::mutex mutex;
    std::vector<ExpectedError> expected;
    int numUnexpected = 0;
} testErrors;

/// A fault in a frame callback repeats in every frame.
constexpr int MOST_REPORTED_ERRORS = 5;

void JudgeError(std::string_view text)
{
    const std::lock_guard lock(testErrors.mutex);
    bool isExpected = false;
    // Doesn't stop at the first match: one line satisfies each expectation whose text it contains.
    for (ExpectedError& error : testErrors.expected)
        if (text.find(error.part) != std::string_view::npos)
            isExpected = error.isSatisfied = true;
    // Errors beyond the limit are only counted. With 8 of them, five are reported singly and the
    // test's end adds the total.
    if (!isExpected && ++testErrors.numUnexpected <= MOST_REPORTED_ERRORS)
        ADD_FAILURE() << "Unexpected error in the log: " << text;
}

void ReceiveLine(LogLevel level, std::string_view text)
{
    if (level == LogLevel::Error)
        JudgeError(text);
    else
        std::cerr << (level == LogLevel::Warning ? "warning: " : "info: ") << text << '\n';
}

class LogWatcher : public testing::EmptyTestEventListener
{
    void OnTestProgramStart(const testing::UnitTest&) override { SetLogSink(&ReceiveLine); }
    void OnTestProgramEnd(const testing::UnitTest&) override { SetLogSink({}); }

    void OnTestEnd(const testing::TestInfo& test) override
    {
        const std::lock_guard lock(testErrors.mutex);
        // A skipped test may have left before the code that would log the error. The failure
        // points to the line that expected it.
        for (const ExpectedError& error : testErrors.expected)
            if (!error.isSatisfied && !test.result()->Skipped())
                ADD_FAILURE_AT(error.place.file_name(), static_cast<int>(error.place.line()))
                    << "No error in the log contains: " << error.part;
        if (testErrors.numUnexpected > MOST_REPORTED_ERRORS)
            ADD_FAILURE() << testErrors.numUnexpected << " unexpected errors in all.";
        testErrors.expected.clear();
        testErrors.numUnexpected = 0;
    }
};

} // namespace

void ExpectError(std::string part, std::source_location place)
{
    const std::lock_guard lock(testErrors.mutex);
    testErrors.expected.push_back({std::move(part), place});
}

void AllowAnyErrors()
{
    const std::lock_guard lock(testErrors.mutex);
    // Satisfied from the start, so a test that logs no error passes too.
    testErrors.expected.push_back({.part = "", .isSatisfied = true});
}

void FailTestsOnUnexpectedErrors()
{
    // Googletest calls end events in reverse order, so the last listener adds its failures before
    // the default printer sums up the test.
    testing::UnitTest::GetInstance()->listeners().Append(new LogWatcher); // which takes ownership
}

} // namespace vorpex

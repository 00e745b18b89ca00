// An error in the log fails the running test, unless the test expects it.
//
//     ExpectError("Shop.json");
//     EXPECT_FALSE(Load("Shop"));
//
// A test that must know when a line came, or reads warnings, uses a `LogCapture`: the errors that it finds
// there count as expected.
#pragma once

#include <source_location>
#include <string>

namespace vorpex
{

/// From here to its end, the test may log errors that contain this text, and must log at least one.
void ExpectError(std::string part, std::source_location place = std::source_location::current());

/// From here to its end, the test may log any error. Only for tests that feed the game random damage.
void AllowAnyErrors();

/// Starts watching the log for all tests of the program; `main` calls it.
void FailTestsOnUnexpectedErrors();

} // namespace vorpex

// The start of every test program.
#include "support/ExpectedErrors.h"

#include <gmock/gmock.h>

#include <cstdlib>

// GCC 12's sanitizer misjudges the size of a loaded library's thread-local data when that happens to lie 16
// bytes into a page. Its leak check then crashes, which the graphics driver provokes in about one run of a
// hundred.
extern "C" const char* __asan_default_options()
{
    return "intercept_tls_get_addr=0";
}

int main(int argumentCount, char** arguments)
{
    setenv("ASAN_OPTIONS", __asan_default_options(), false); // for the programs that tests start
    testing::InitGoogleMock(&argumentCount, arguments);
    vorpex::FailTestsOnUnexpectedErrors();
    return RUN_ALL_TESTS();
}

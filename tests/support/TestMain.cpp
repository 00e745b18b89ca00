// The start of every test program.
#include "support/ExpectedErrors.h"

#include <gmock/gmock.h>

int main(int numArguments, char** arguments)
{
    testing::InitGoogleMock(&numArguments, arguments);
    vorpex::FailTestsOnUnexpectedErrors();
    return RUN_ALL_TESTS();
}

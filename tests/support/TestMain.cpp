// The start of every test program.
#include "support/ExpectedErrors.h"

#include <gmock/gmock.h>

int main(int argumentCount, char** arguments)
{
    testing::InitGoogleMock(&argumentCount, arguments);
    vorpex::FailTestsOnUnexpectedErrors();
    return RUN_ALL_TESTS();
}

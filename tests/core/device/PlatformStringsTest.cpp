/*
 * Checks which text is picked from lists with entries for several platforms or stores, and what
 * validation finds wrong with such a list.
 */
#include "core/device/KESPlatformStrings.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(PlatformStrings, FallBackToTheLastOne)
{
    KESPlatformStrings strings;
    strings.values = {{BuildPlatform::Android, "a"}, {BuildPlatform::iOS, "i"}};
    EXPECT_EQ(strings.platformValue(), "a");
    strings.values.erase(strings.values.begin());
    EXPECT_EQ(strings.platformValue(), "i");

    using Entry = KESPlatformSchemeString;
    KESPlatformSchemeStrings schemes;
    schemes.platformSchemeStrings = {{"amazon", -1, Entry::Amazon, -1},
                                     {"google", -1, Entry::Google, Entry::Prod}};
    EXPECT_EQ(schemes.value(), "google");
    // Validation sets both flags, so it has to run before they are read.
    schemes.OnValidate();
    EXPECT_TRUE(schemes.lastValidationFailedWithMissingDevice());
    EXPECT_TRUE(schemes.lastValidationFailedWithDuplicateDevice()); // iOS takes both
}

} // namespace
} // namespace vorpex

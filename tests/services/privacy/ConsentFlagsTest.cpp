/*
 * Checks how the privacy handler picks GDPR or CCPA by country and keeps a separate consent for
 * each. StartIn sets the country and designates again on the same handler, so a test can move
 * between the two regimes. Consents of an older format are planted in the shared key-value store,
 * and the privacy string is read from the preferences file.
 */
#include "services/privacy/KESUserDataRightsFlagHandler.h"

#include "support/Restored.h"
#include "support/TemporaryDataFolder.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::HasSubstr;

struct ConsentFlags : testing::Test, ChangeableDevice {
    void StartIn(const std::string& country)
    {
        device->country = country;
        flags.DesignateByCountry();
    }
    // Reads the file and not the store in memory, so the checks prove that the choice was written
    // out. A missing file gives an empty text.
    std::string OnDisk() const { return ReadFile(data / "preferences.json").value_or(""); }

    TemporaryDataFolder data;
    KESUserDataRightsFlagHandler flags;
};

// An unknown country gets the stricter GDPR rules, and the case of the code doesn't matter.
// Whatever isn't GDPR falls under CCPA, not only the United States.
TEST_F(ConsentFlags, TheCountryChoosesTheRules)
{
    for (const auto& [country, isGDPR] :
         {std::pair("DE", true), {"gb", true}, {"", true}, {"US-CA", false}, {"CH", false}}) {
        StartIn(country);
        EXPECT_EQ(flags.IsGDPR(), isGDPR) << country;
        EXPECT_EQ(flags.IsCCPA(), !isGDPR) << country;
        EXPECT_FALSE(flags.HasUserConsented()) << country;
    }
}

TEST_F(ConsentFlags, AConsentOfAnOlderVersionIsTakenOverOnce)
{
    const struct {
        const char* why;
        // Nothing here leaves the key out of the store. Together with an earlier acceptance that
        // counts as a revoked consent.
        std::optional<int> revoked;
        int everAccepted;
        bool hasConsented;
    } examples[] = {
        {"never asked", 0, 0, false},
        {"revoked", 1, 1, false},
        {"counts as revoked", std::nullopt, 1, false},
        {"standing", 0, 1, true},
    };
    KeyValueStore& store = KeyValueStore::Shared();
    for (const auto& example : examples) {
        // Also clears what the previous example left behind. Otherwise the handler would have
        // taken over a consent already and would ignore this one.
        store.DeleteAll();
        // Deliberately the opposite of the expected result, so a handler that relied on this key
        // would fail every example.
        store.SetInt("UserDataRightsConsentAccepted", !example.hasConsented);
        store.SetInt("UserDataRightsConsentEverAccepted", example.everAccepted);
        if (example.revoked)
            store.SetInt("UserDataRightsConsentRevoked", *example.revoked);
        StartIn("DE");
        EXPECT_EQ(flags.HasUserConsented(), example.hasConsented) << example.why;
    }
    // The store isn't cleared this time. The standing consent of the last example was taken over,
    // so the old key no longer has an effect.
    store.SetInt("UserDataRightsConsentRevoked", 1);
    StartIn("DE");
    EXPECT_TRUE(flags.HasUserConsented());
}

TEST_F(ConsentFlags, EachRegimeKeepsItsOwnConsent)
{
    const auto state = [this] {
        return std::pair(flags.HasUserConsented(), flags.HasUserConsentBeenAcknowledged());
    };
    for (const char* country : {"DE", "US"}) {
        SCOPED_TRACE(country);
        StartIn(country);
        EXPECT_EQ(state(), std::pair(false, false));
        flags.UserConsentApproved();
        flags.UserConsentAcknowledged();
        // Approving again clears the acknowledgement of the consent before it.
        flags.UserConsentApproved();
        EXPECT_EQ(state(), std::pair(true, false)) << "a new consent goes to the server again";
        flags.UserConsentAcknowledged();
        EXPECT_EQ(state(), std::pair(true, true));
    }
    // The loop ended in the US, so this revokes the CCPA consent only, and the one given in
    // Germany is still there.
    flags.UserConsentRevoked();
    EXPECT_EQ(state(), std::pair(false, false));
    StartIn("DE");
    EXPECT_EQ(state(), std::pair(true, true));
}

// The third character tells whether the player has opted out: Y before any choice, N after opting
// in and Y again after opting out. Under GDPR dashes take the place of the answers.
TEST_F(ConsentFlags, ThePrivacyStringOnTheDiskFollowsTheChoice)
{
    StartIn("US");
    flags.SetIABUSPrivacyString(true);
    EXPECT_THAT(OnDisk(), HasSubstr("1YYN")) << "who never chose has opted out";
    flags.CCPA_UserOptIn();
    EXPECT_THAT(OnDisk(), HasSubstr("1YNN"));
    flags.CCPA_UserOptOut();
    EXPECT_THAT(OnDisk(), HasSubstr("1YYN"));

    StartIn("DE");
    flags.UserConsentApproved();
    EXPECT_FALSE(flags.CCPA_HasUserOptedOut());
    EXPECT_THAT(OnDisk(), HasSubstr("1---"));
}

} // namespace
} // namespace vorpex

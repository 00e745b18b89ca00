/*
 * Stores the player's privacy choices as integer flags and publishes the US privacy string.
 * DesignateByCountry has to run first, since the designation decides which flags the calls without
 * a prefix use and which string is written. An approval sets the accepted flag and clears the
 * acknowledged one, which is set again by a separate call once the server has confirmed. A
 * revocation clears both.
 */
#include "services/privacy/KESUserDataRightsFlagHandler.h"

#include "core/app/KESAppManager.h"
#include "core/device/KESUtilDevice.h"
#include "platform/device/KeyValueStore.h"

namespace vorpex
{
namespace
{

// These strings are the keys under which choices already lie on players' devices. With a changed
// key, a stored choice would read as missing.
constexpr const char* USER_DATA_RIGHTS_GDPR_CONSENT_LOGIC_MIGRATION = "UserDataRightsConsentGDPRMigration";
// This key and the next are read by the migration and written nowhere in this class.
constexpr const char* USER_DATA_RIGHTS_GDPR_CONSENT_EVER_ACCEPTED = "UserDataRightsConsentEverAccepted";
constexpr const char* USER_DATA_RIGHTS_GDPR_CONSENT_REVOKED = "UserDataRightsConsentRevoked";
constexpr const char* USER_DATA_RIGHTS_GDPR_CONSENT_ACCEPTED = "UserDataRightsConsentAccepted";
constexpr const char* USER_DATA_RIGHTS_GDPR_CONSENT_ACKNOWLEDGED = "UserDataRightsConsentAcknowledged";
constexpr const char* USER_DATA_RIGHTS_CCPA_CONSENT_ACCEPTED = "CCPA_UserDataRightsConsentAccepted";
constexpr const char* USER_DATA_RIGHTS_CCPA_CONSENT_ACKNOWLEDGED = "CCPA_UserDataRightsConsentAcknowledged";
constexpr const char* USER_DATA_RIGHTS_CCPA_OPT_OUT = "CCPA_UserDataRightsOptOut";
constexpr const char* USER_DATA_RIGHTS_CCPA_IAB_US_PRIVACY_STRING = "IABUSPrivacy_String";

bool IsFlagSet(const char* key, bool whenMissing = false)
{
    // Just the value 1 counts as set. whenMissing is the answer for a key that was never written.
    return KeyValueStore::Shared().GetInt(key, whenMissing ? 1 : 0) == 1;
}

void StoreFlags(std::initializer_list<std::pair<const char*, int>> flags)
{
    // All values are set before the single flush, so flags that belong together are written out
    // together.
    for (const auto& [key, value] : flags)
        KeyValueStore::Shared().SetInt(key, value);
    KeyValueStore::Shared().Flush();
}

void Revoke(const char* acceptedKey, const char* acknowledgedKey)
{
    // The deletion comes first, so the zeros below are stored whatever it does to these keys.
    // Without an app manager just the flags change.
    if (KESAppManager::instance)
        KESAppManager::instance->DeleteLocalData(false);
    StoreFlags({{acceptedKey, 0}, {acknowledgedKey, 0}});
}

} // namespace

KESUserDataRightsFlagHandler& KESUserDataRightsFlagHandler::instance()
{
    static KESUserDataRightsFlagHandler handler;
    return handler;
}

void KESUserDataRightsFlagHandler::DesignateByCountry()
{
    // The migration doesn't depend on the designation, so it runs for players of every country.
    PerformGDPRConsentLogicMigration();
    currentUserDataRightsDesignation = KESUtil::IsCountryInEU(true, true) ? UserDataRightsDesignation::GDPR
                                                                          : UserDataRightsDesignation::CCPA;
}

void KESUserDataRightsFlagHandler::PerformGDPRConsentLogicMigration()
{
    if (KeyValueStore::Shared().GetInt(USER_DATA_RIGHTS_GDPR_CONSENT_LOGIC_MIGRATION) != 0)
        return;
    // A missing revoked flag counts as revoked. Consent therefore needs a stored 0 there and a
    // stored 1 for ever accepted; a new installation, with neither key, ends up without consent.
    const bool hasConsented = !IsFlagSet(USER_DATA_RIGHTS_GDPR_CONSENT_REVOKED, true) &&
                              IsFlagSet(USER_DATA_RIGHTS_GDPR_CONSENT_EVER_ACCEPTED);
    // The marker is stored along with the result. On later starts it makes the method return
    // early, so that a choice made since then isn't overwritten by the old flags.
    StoreFlags({{USER_DATA_RIGHTS_GDPR_CONSENT_ACCEPTED, hasConsented ? 1 : 0},
                {USER_DATA_RIGHTS_GDPR_CONSENT_LOGIC_MIGRATION, 1}});
}

bool KESUserDataRightsFlagHandler::HasUserConsentBeenAcknowledged() const
{
    return IsGDPR() ? GDPR_HasUserConsentBeenAcknowledged() : CCPA_HasUserConsentBeenAcknowledged();
}

void KESUserDataRightsFlagHandler::UserConsentAcknowledged()
{
    IsGDPR() ? GDPR_UserConsentAcknowledged() : CCPA_UserConsentAcknowledged();
}

// GDPR.

bool KESUserDataRightsFlagHandler::GDPR_HasUserConsented() const
{
    return IsFlagSet(USER_DATA_RIGHTS_GDPR_CONSENT_ACCEPTED);
}

bool KESUserDataRightsFlagHandler::GDPR_HasUserConsentBeenAcknowledged() const
{
    return IsFlagSet(USER_DATA_RIGHTS_GDPR_CONSENT_ACKNOWLEDGED);
}

void KESUserDataRightsFlagHandler::GDPR_UserConsentApproved()
{
    // Clearing the acknowledgement marks this approval as not yet confirmed, even if an earlier
    // one was.
    StoreFlags(
        {{USER_DATA_RIGHTS_GDPR_CONSENT_ACCEPTED, 1}, {USER_DATA_RIGHTS_GDPR_CONSENT_ACKNOWLEDGED, 0}});
    // Under GDPR this writes "1---", which replaces a string left from a start under CCPA.
    SetIABUSPrivacyString(true);
}

void KESUserDataRightsFlagHandler::GDPR_UserConsentAcknowledged()
{
    StoreFlags({{USER_DATA_RIGHTS_GDPR_CONSENT_ACKNOWLEDGED, 1}});
}

void KESUserDataRightsFlagHandler::GDPR_UserConsentRevoked()
{
    Revoke(USER_DATA_RIGHTS_GDPR_CONSENT_ACCEPTED, USER_DATA_RIGHTS_GDPR_CONSENT_ACKNOWLEDGED);
}

// CCPA.

bool KESUserDataRightsFlagHandler::CCPA_HasUserConsented() const
{
    return IsFlagSet(USER_DATA_RIGHTS_CCPA_CONSENT_ACCEPTED);
}

bool KESUserDataRightsFlagHandler::CCPA_HasUserConsentBeenAcknowledged() const
{
    return IsFlagSet(USER_DATA_RIGHTS_CCPA_CONSENT_ACKNOWLEDGED);
}

void KESUserDataRightsFlagHandler::CCPA_UserConsentApproved()
{
    StoreFlags(
        {{USER_DATA_RIGHTS_CCPA_CONSENT_ACCEPTED, 1}, {USER_DATA_RIGHTS_CCPA_CONSENT_ACKNOWLEDGED, 0}});
}

void KESUserDataRightsFlagHandler::CCPA_UserConsentAcknowledged()
{
    StoreFlags({{USER_DATA_RIGHTS_CCPA_CONSENT_ACKNOWLEDGED, 1}});
}

void KESUserDataRightsFlagHandler::CCPA_UserConsentRevoked()
{
    Revoke(USER_DATA_RIGHTS_CCPA_CONSENT_ACCEPTED, USER_DATA_RIGHTS_CCPA_CONSENT_ACKNOWLEDGED);
}

void KESUserDataRightsFlagHandler::CCPA_ResetServerConsentAcknowledgement()
{
    // The accepted flag stays as it is, so the consent itself remains in force.
    StoreFlags({{USER_DATA_RIGHTS_CCPA_CONSENT_ACKNOWLEDGED, 0}});
}

bool KESUserDataRightsFlagHandler::CCPA_HasUserOptedOut() const
{
    // Under CCPA a player who has made no choice counts as opted out. Under another designation
    // the answer is false, even with a stored 1.
    return IsCCPA() && IsFlagSet(USER_DATA_RIGHTS_CCPA_OPT_OUT, true);
}

void KESUserDataRightsFlagHandler::CCPA_UserOptOut()
{
    // The flag must be stored before the string is built, because SetIABUSPrivacyString reads it
    // back. Here the result under CCPA is "1YYN".
    StoreFlags({{USER_DATA_RIGHTS_CCPA_OPT_OUT, 1}});
    SetIABUSPrivacyString(true);
}

void KESUserDataRightsFlagHandler::CCPA_UserOptIn()
{
    StoreFlags({{USER_DATA_RIGHTS_CCPA_OPT_OUT, 0}});
    SetIABUSPrivacyString(true);
}

void KESUserDataRightsFlagHandler::SetIABUSPrivacyString(bool savePlayerPrefs)
{
    // The IAB's US Privacy String: version, notice given, opted out of sale, covered by their agreement.
    const char* text = "1---";
    // The dashes stand for "not applicable" and remain for every designation but CCPA. Under CCPA
    // the third character carries the choice: "1YNN" after an opt-in.
    if (IsCCPA())
        text = CCPA_HasUserOptedOut() ? "1YYN" : "1YNN";
    KESUtil::SetAndroidDefaultSharedPreferencesString(USER_DATA_RIGHTS_CCPA_IAB_US_PRIVACY_STRING, text);
    if (savePlayerPrefs)
        KeyValueStore::Shared().Flush();
}

} // namespace vorpex

#pragma once

namespace vorpex
{

/// Which privacy rules hold for this player, and what the player chose. The choices are kept in the key-value
/// store, outside the save, since they are needed before it is loaded. Every change is on the disk when its
/// call returns. GDPR and CCPA have separate flags; the operations without a prefix use those of GDPR under
/// that designation, else those of CCPA.
class KESUserDataRightsFlagHandler
{
public:
    enum class UserDataRightsDesignation { None, GDPR, CCPA };

    static KESUserDataRightsFlagHandler& instance();

    // These two last for one run.
    UserDataRightsDesignation currentUserDataRightsDesignation = UserDataRightsDesignation::None;
    bool didDenyConsentOnInitialPopup = false;

    bool IsGDPR() const { return currentUserDataRightsDesignation == UserDataRightsDesignation::GDPR; }
    bool IsCCPA() const { return currentUserDataRightsDesignation == UserDataRightsDesignation::CCPA; }
    /// The first step of every start: migrates old flags, then chooses GDPR for its countries and for an
    /// unknown one, CCPA for all others.
    void DesignateByCountry();
    /// Once for each installation: derives the GDPR consent from the two flags of older versions.
    void PerformGDPRConsentLogicMigration();

    bool HasUserConsented() const { return IsGDPR() ? GDPR_HasUserConsented() : CCPA_HasUserConsented(); }
    /// The privacy server has confirmed the consent.
    bool HasUserConsentBeenAcknowledged() const;
    void UserConsentApproved() { IsGDPR() ? GDPR_UserConsentApproved() : CCPA_UserConsentApproved(); }
    void UserConsentAcknowledged();
    /// In a running game this deletes the player's local data too.
    void UserConsentRevoked() { IsGDPR() ? GDPR_UserConsentRevoked() : CCPA_UserConsentRevoked(); }

    bool GDPR_HasUserConsented() const;
    bool GDPR_HasUserConsentBeenAcknowledged() const;
    void GDPR_UserConsentApproved();
    void GDPR_UserConsentAcknowledged();
    void GDPR_UserConsentRevoked();

    bool CCPA_HasUserConsented() const;
    bool CCPA_HasUserConsentBeenAcknowledged() const;
    void CCPA_UserConsentApproved();
    void CCPA_UserConsentAcknowledged();
    void CCPA_UserConsentRevoked();
    /// The next start sends the consent again, unless a grant is confirmed before.
    void CCPA_ResetServerConsentAcknowledgement();

    /// Whether the player forbids the sale of personal data. Under CCPA only, and until the player opts in.
    bool CCPA_HasUserOptedOut() const;
    void CCPA_UserOptOut();
    void CCPA_UserOptIn();
    /// Writes the choice where advertising libraries on the device look for it.
    void SetIABUSPrivacyString(bool savePlayerPrefs);
};

} // namespace vorpex

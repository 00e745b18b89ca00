// The first thing at every start: the player's consent. There is no way past it.
#pragma once

#include "core/assets/KESStringBackedAsset.h"
#include "framework/privacy/consent/DOVUserDataRightsConsentPopup.h"

namespace vorpex
{

class AudioSource;

/// Stands below the loading scene's canvas (template "privacy/ConsentHandler"), and needs no manager.
///
/// GDPR: the player accepts, or declines and is led back. CCPA: the player accepts the notice, or follows its
/// link to a second popup, which accepts with an opt-out of the sale of personal data.
class DOVUserDataRightsConsentHandler : public Component
{
public:
    /// Chooses the rules by the device's country, and calls back once when the player has consented: inside
    /// this call if that was in an earlier run. Returns true when it has to ask.
    bool SettleConsent(const std::string& appName, Listener<> consentConfirmedAction);
    /// For a player who has switched the sounds off.
    void Mute();

    void Describe(FieldVisitor& fields) override;

private:
    using Popup = DOVUserDataRightsConsentPopup;

    static bool ShouldShowUserDataRightsConsent();
    void Init(const std::string& appName);
    Ref<Popup> MakePopup(const KESStringBackedAsset& argTemplate, const std::string& appName,
                         Popup::Actions actions);
    void ConsentApproved();
    void ConsentRevoked();
    void HideRevokedPopup();
    void CCPA_ShowOptOutPopup();
    void CCPA_HideOptOutPopup();
    void CCPA_ConsentAndOptIn();
    void CCPA_ConsentAndOptOut();

    KESStringBackedGameObjectAsset gdprConsentTemplate;
    KESStringBackedGameObjectAsset gdprConsentRevokedTemplate;
    KESStringBackedGameObjectAsset ccpaConsentTemplate;
    KESStringBackedGameObjectAsset ccpaConsentOptOutTemplate;

    Ref<AudioSource> tapSound; // there is no audio manager yet

    Listener<> consentApproveAction;
    Ref<Popup> consentPopup;
    Ref<Popup> secondPopup; // after a decline, or for the opt-out
};

} // namespace vorpex

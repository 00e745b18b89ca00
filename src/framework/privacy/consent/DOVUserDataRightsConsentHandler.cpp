/*
 * Settles the player's consent at launch, either at once from stored flags or through a pair of
 * popups. SettleConsent keeps the caller's action, and Init builds the GDPR or the CCPA pair and
 * shows the first popup. Every way of accepting ends in ConsentApproved, which hides both popups
 * and runs the kept action. Refusing only opens the second popup, so the caller goes on waiting.
 */
#include "framework/privacy/consent/DOVUserDataRightsConsentHandler.h"

#include "platform/audio/AudioSource.h"
#include "platform/scene/Template.h"
#include "services/privacy/KESUserDataRightsFlagHandler.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVUserDataRightsConsentHandler);

static KESUserDataRightsFlagHandler& Flags()
{
    return KESUserDataRightsFlagHandler::instance();
}

// On false, the action has already run before the return. On true, it waits for the player's
// approval.
bool DOVUserDataRightsConsentHandler::SettleConsent(const std::string& appName,
                                                    Listener<> consentConfirmedAction)
{
    // Comes before HasUserConsented and IsGDPR are read.
    Flags().DesignateByCountry();
    if (!ShouldShowUserDataRightsConsent()) {
        Flags().SetIABUSPrivacyString(true);
        consentConfirmedAction();
        return false;
    }
    consentApproveAction = std::move(consentConfirmedAction);
    Init(appName);
    return true;
}

void DOVUserDataRightsConsentHandler::Mute()
{
    // The popups stay bound to the source, so this works before and after they are made.
    tapSound->SetClip(nullptr);
}

bool DOVUserDataRightsConsentHandler::ShouldShowUserDataRightsConsent()
{
    return !Flags().HasUserConsented();
}

void DOVUserDataRightsConsentHandler::Init(const std::string& appName)
{
    using Self = DOVUserDataRightsConsentHandler;
    if (Flags().IsGDPR()) {
        consentPopup = MakePopup(
            gdprConsentTemplate, appName,
            {.accept = Bind<&Self::ConsentApproved>(*this), .back = Bind<&Self::ConsentRevoked>(*this)});
        // This popup gets no accept action. It only leads back to the first, where the player can
        // still approve.
        secondPopup =
            MakePopup(gdprConsentRevokedTemplate, appName, {.back = Bind<&Self::HideRevokedPopup>(*this)});
    } else {
        consentPopup = MakePopup(ccpaConsentTemplate, appName,
                                 {.accept = Bind<&Self::CCPA_ConsentAndOptIn>(*this),
                                  .ccpaLink = Bind<&Self::CCPA_ShowOptOutPopup>(*this)});
        secondPopup = MakePopup(ccpaConsentOptOutTemplate, appName,
                                {.accept = Bind<&Self::CCPA_ConsentAndOptOut>(*this),
                                 .back = Bind<&Self::CCPA_HideOptOutPopup>(*this)});
    }
    // The second popup is made up front and kept hidden, so the handlers only have to show and
    // hide.
    secondPopup->HidePopup();
    consentPopup->ShowPopup();
}

Ref<DOVUserDataRightsConsentPopup>
DOVUserDataRightsConsentHandler::MakePopup(const KESStringBackedAsset& argTemplate,
                                           const std::string& appName, Popup::Actions actions)
{
    // The template must load and carry a Popup, since the result is used right away. The new
    // object becomes a child of this one.
    const auto source = AssetLibrary::Shared().Load<Template>(argTemplate.GetFixedPath());
    const Ref<Popup> popup = source ? source->Instantiate<Popup>(&Object()) : nullptr;
    // Set here for all four popups. The actions came by value, so the addition touches only this
    // copy.
    actions.anyTap = Bind<&AudioSource::Play>(*tapSound);
    popup->Init(appName, actions);
    return popup;
}

void DOVUserDataRightsConsentHandler::ConsentApproved()
{
    // The approval is recorded before the action runs, so the caller's next steps already find it.
    Flags().UserConsentApproved();
    consentPopup->HidePopup();
    secondPopup->HidePopup();
    // The member is emptied before the action is called. If the action calls SettleConsent again,
    // the new one it stores isn't lost.
    std::exchange(consentApproveAction, {})();
}

void DOVUserDataRightsConsentHandler::ConsentRevoked()
{
    Flags().UserConsentRevoked();
    Flags().didDenyConsentOnInitialPopup = true;
    // The first popup isn't hidden, which is why HideRevokedPopup needs no call to show it again.
    secondPopup->ShowPopup(); // over the first
}

void DOVUserDataRightsConsentHandler::HideRevokedPopup()
{
    secondPopup->HidePopup();
}

void DOVUserDataRightsConsentHandler::CCPA_ShowOptOutPopup()
{
    // Here the popups take turns, so CCPA_HideOptOutPopup has to bring the first one back.
    consentPopup->HidePopup();
    secondPopup->ShowPopup();
}

void DOVUserDataRightsConsentHandler::CCPA_HideOptOutPopup()
{
    secondPopup->HidePopup();
    consentPopup->ShowPopup();
}

void DOVUserDataRightsConsentHandler::CCPA_ConsentAndOptIn()
{
    // The choice is stored first, because ConsentApproved runs the caller's action before it
    // returns.
    Flags().CCPA_UserOptIn();
    ConsentApproved();
}

void DOVUserDataRightsConsentHandler::CCPA_ConsentAndOptOut()
{
    Flags().CCPA_UserOptOut();
    ConsentApproved();
}

void DOVUserDataRightsConsentHandler::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, gdprConsentTemplate, gdprConsentRevokedTemplate, ccpaConsentTemplate,
                           ccpaConsentOptOutTemplate, tapSound);
}

} // namespace vorpex

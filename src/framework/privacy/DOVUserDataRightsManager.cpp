/*
 * Leads the player through chains of screens and server requests for a copy of the data, for
 * revocation, for deletion and for the choice about its sale. Await joins the steps: it turns the
 * loading indicator on, sends a request and either runs the next step or shows the error box. It
 * doesn't turn the indicator off on success, so each step that shows something does that, mostly
 * through MakeScreen. Revocation and deletion share one path, from WarnOfFarewell over
 * ConfirmFarewell to ShowLastWords, and differ only in their texts and in the request handed
 * along.
 */
#include "framework/privacy/DOVUserDataRightsManager.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "framework/privacy/screens/DOVUserDataRightsConfirmationController.h"
#include "framework/privacy/screens/DOVUserDataRightsOptOutController.h"
#include "framework/privacy/screens/DOVUserDataRightsRequestStatusController.h"
#include "framework/privacy/screens/DOVUserDataRightsRevokedController.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "services/privacy/KESUserDataRightsFlagHandler.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVUserDataRightsManager);

using LocStringExtentions::GetEnglish;

namespace
{

// The UI manager has to exist before any flow begins, as its instance is dereferenced here.
DOVStandardUIManager& Views()
{
    return *DOVStandardUIManager::dovInstance();
}

DOVMessageBoxController& MakeEnglishBox(LocKey title, LocKey text)
{
    const Ref<DOVMessageBoxController> box = Views().CreateMessageBox();
    return box->SetTitle(GetEnglish(title)).SetMainText(GetEnglish(text));
}

void ShowEnglishNotice(LocKey title, LocKey text, MessageBoxButtonColor buttonColor)
{
    DOVMessageBoxController& box = MakeEnglishBox(title, text);
    // The empty action means OK has nothing to run, and with the second button hidden it is the
    // only answer.
    box.SetButton1(GetEnglish(LocKey::DOV_OK), {}, buttonColor).SetButton2Active(false);
    Views().ShowView(box);
}

// Unknown reads as received, so a request whose progress isn't known still gets a text.
LocKey TextOf(KESPortabilityRequestStatuses status)
{
    switch (status) {
    case KESPortabilityRequestStatuses::Unknown:
    case KESPortabilityRequestStatuses::Received:
        break;
    case KESPortabilityRequestStatuses::Opened:
    case KESPortabilityRequestStatuses::InProgress:
        return LocKey::DOV_GDPR_PORTABILITY_STATUS_IN_PROGRESS;
    case KESPortabilityRequestStatuses::Completed:
        return LocKey::DOV_GDPR_PORTABILITY_STATUS_READY;
    }
    return LocKey::DOV_GDPR_PORTABILITY_STATUS_RECEIVED;
}

} // namespace

// Steps of all flows.

void DOVUserDataRightsManager::Await(Request request, std::function<void()> nextStep)
{
    StartLoadingIndicator();
    // nextStep is copied into the callback, because the answer can come after Await has returned.
    // It must not be empty: calling an empty std::function throws.
    const auto goOn = [this, nextStep](bool hasSucceeded) { hasSucceeded ? nextStep() : ShowErrorPopup(); };
    (this->*request)({*this, goOn});
}

void DOVUserDataRightsManager::StartLoadingIndicator()
{
    // Awaits can follow each other without a stop between them. The second start finds the first
    // operation's id and keeps it, so one stop ends the indicator for the whole chain.
    if (lastLoadingOperation == 0)
        lastLoadingOperation = Views().ShowLoadingIndicator({}, 0, false);
}

void DOVUserDataRightsManager::StopLoadingIndicator()
{
    // The id is set to 0 before the call goes out, so a further stop does nothing.
    if (lastLoadingOperation != 0)
        Views().DismissLoadingIndicator(std::exchange(lastLoadingOperation, 0));
}

template <class Screen> Screen& DOVUserDataRightsManager::MakeScreen(const KESStringBackedAsset& argTemplate)
{
    // Every flow screen made here ends the wait, so callers don't stop the indicator themselves.
    StopLoadingIndicator();
    return *Ref<Screen>(Views().InstantiateMultiLayoutUI<Screen>(argTemplate));
}

DOVUserDataRightsConfirmationController& DOVUserDataRightsManager::MakeConfirmation(LocKey title, LocKey text,
                                                                                    LocKey word)
{
    auto& screen = MakeScreen<DOVUserDataRightsConfirmationController>(userDataRightsConfirmationTemplate);
    screen.SetTitleText(GetEnglish(title));
    screen.SetMainText(GetEnglish(text));
    // The word the player has to enter is English like the text around it.
    screen.SetConfirmationCode(GetEnglish(word));
    return screen;
}

void DOVUserDataRightsManager::ShowErrorPopup()
{
    // Errors can come at any step, and the indicator may still be up from an earlier one.
    StopLoadingIndicator();
    ShowEnglishNotice(LocKey::DOV_GDPR_ERROR_HEADER, LocKey::DOV_GDPR_ERROR_BODY,
                      MessageBoxButtonColor::Blue);
}

// A copy of the player's data.

void DOVUserDataRightsManager::BeginPortabilityRequestFlow()
{
    Await(&KESUserDataRightsManager::DoCheckForGDPRAvailability, [this] {
        // With a valid request on record, the indicator stays on during the status fetch, and
        // ShowPortabilityStatus takes it down on success and on failure. Otherwise
        // MakeConfirmation does so.
        if (HasValidPortabilityRequest())
            DoFetchUsersPortabilityStatus(Bind<&DOVUserDataRightsManager::ShowPortabilityStatus>(*this));
        else
            ConfirmPortabilityRequest();
    });
}

void DOVUserDataRightsManager::ConfirmPortabilityRequest()
{
    auto& screen = MakeConfirmation(LocKey::DOV_GDPR_SETTINGS_PORTABILITY,
                                    LocKey::DOV_GDPR_CONFIRMATION_PORTABILITY_BODY,
                                    LocKey::DOV_GDPR_CCPA_CONFIRMATION_PORTABILITY_CODE);
    screen.SetCopyConfirmButton(Bind<&DOVUserDataRightsManager::SubmitPortabilityRequest>(*this));
    Views().ShowView(screen);
    // Fires once the screen has been handed over, so not when the availability check fails.
    onPortabilityRequestPromptShow.Trigger();
}

void DOVUserDataRightsManager::SubmitPortabilityRequest()
{
    // Consent goes first, and if it fails neither the request nor the event happens. The request's
    // own answer goes straight to ShowPortabilityStatus, which handles failure itself, while the
    // indicator from Await is still on.
    Await(&KESUserDataRightsManager::DoGrantConsent, [this] {
        DoMakePortabilityRequest(Bind<&DOVUserDataRightsManager::ShowPortabilityStatus>(*this));
        onPortabilityRequestSubmitted.Trigger();
    });
}

// Serves both the fetch of an old request's status and the answer to a new request.
void DOVUserDataRightsManager::ShowPortabilityStatus(bool hasSucceeded, KESPortabilityRequestStatuses status)
{
    if (!hasSucceeded)
        return ShowErrorPopup();
    auto& screen = MakeScreen<DOVUserDataRightsRequestStatusController>(userDataRightsRequestStatusTemplate);
    screen.SetStatusText(GetEnglish(TextOf(status)));
    screen.SetClaimCode(GetPortabilityRequestCode());
    Views().ShowView(screen);
}

// Revocation and deletion.

void DOVUserDataRightsManager::BeginRevocationRequestFlow()
{
    Await(&KESUserDataRightsManager::DoCheckForGDPRAvailability, [this] {
        WarnOfFarewell({.warningTitle = LocKey::DOV_GDPR_SETTINGS_REVOKE_CONSENT_TITLE,
                        .warning = LocKey::DOV_GDPR_REVOKE_WARNING_BODY,
                        .title = LocKey::DOV_GDPR_SETTINGS_REVOKE_CONSENT_TITLE,
                        .wordToType = LocKey::DOV_GDPR_SETTINGS_REVOKE_CONSENT,
                        .lastWords = LocKey::DOV_GDPR_REVOKED_FINAL_BODY},
                       &KESUserDataRightsManager::DoRevokeUserConsent);
        // Follows the warning box, not the player's decision: going back in the box doesn't undo
        // it.
        onRevocationPromptShown.Trigger();
    });
}

void DOVUserDataRightsManager::BeginDeleteMyDataFlow()
{
    Await(&KESUserDataRightsManager::DoCheckForGDPRAvailability, [this] {
        WarnOfFarewell({.warningTitle = LocKey::DOV_GDPR_RTBF_HEADER,
                        .warning = LocKey::DOV_GDPR_RTBF_BODY,
                        .title = LocKey::DOV_GDPR_SETTINGS_RTBF,
                        .wordToType = LocKey::DOV_GDPR_CONFIRMATION_RTBF_CODE,
                        .lastWords = LocKey::DOV_GDPR_RTBF_FINAL_BODY},
                       &KESUserDataRightsManager::DoDeleteMyData);
        onDeleteMyDataPromptShown.Trigger();
    });
}

void DOVUserDataRightsManager::WarnOfFarewell(const Farewell& texts, Request request)
{
    // The box doesn't come from MakeScreen, so the indicator left on by the availability check has
    // to be stopped here.
    StopLoadingIndicator();
    // The capture copies the texts, although they come in by reference. The caller's Farewell is a
    // temporary that is gone by the time the player presses a button.
    const auto confirm = [=, this] { ConfirmFarewell(texts, request); };
    Views().ShowView(
        MakeEnglishBox(texts.warningTitle, texts.warning)
            .SetButton1(GetEnglish(LocKey::DOV_GDPR_RTBF_GO_BACK), {}, MessageBoxButtonColor::Grey)
            .SetButton2(GetEnglish(LocKey::DOV_GDPR_RTBF_CONTINUE), {*this, confirm},
                        affirmativeButtonColor));
}

void DOVUserDataRightsManager::ConfirmFarewell(const Farewell& texts, Request request)
{
    // The steps are built from the last to the first. When the player confirms, grantThenRequest
    // sends the consent, then proceed sends the revocation or deletion, then ShowLastWords runs. A
    // failure at either request shows the error box and skips the rest.
    const auto proceed = [=, this] { Await(request, [=, this] { ShowLastWords(texts); }); };
    const auto grantThenRequest = [=, this] { Await(&KESUserDataRightsManager::DoGrantConsent, proceed); };
    auto& screen = MakeConfirmation(texts.title, LocKey::DOV_GDPR_CONFIRMATION_RTBF_BODY, texts.wordToType);
    // The button carries the same text as the screen's title.
    screen.SetDeleteConfirmButton(GetEnglish(texts.title), {*this, grantThenRequest});
    Views().ShowView(screen);
}

void DOVUserDataRightsManager::ShowLastWords(const Farewell& texts)
{
    auto& screen = MakeScreen<DOVUserDataRightsRevokedController>(userDataRightsRevokedTemplate);
    screen.SetTitleText(GetEnglish(texts.title));
    screen.SetMainText(GetEnglish(texts.lastWords));
    Views().ShowView(screen);
}

// The sale of personal data.

void DOVUserDataRightsManager::ShowCaliforniaRightsPopup()
{
    Views().ShowView(MakeScreen<DOVUserDataRightsOptOutController>(userDataRightsOptOutTemplate),
                     {.answersTaps = AnswersTaps::Soon});
}

void DOVUserDataRightsManager::OnCaliforniaRightsSettingChanged()
{
    onCaliforniaRightsSettingChanged.Trigger();
    // The acknowledgement is reset before the consent is sent. In the other order, the reset could
    // wipe out the answer to this very request.
    KESUserDataRightsFlagHandler::instance().CCPA_ResetServerConsentAcknowledgement();
    // Nobody waits for this answer: there is no indicator, a failure shows no error box, and the
    // notice below appears at once.
    DoGrantConsent({});
    ShowEnglishNotice(LocKey::DOV_CCPA_CALIFORNIA_RIGHTS_TITLE, LocKey::DOV_CCPA_CALIFORNIA_NEXT_LAUNCH_BODY,
                      MessageBoxButtonColor::Grey);
}

void DOVUserDataRightsManager::Describe(FieldVisitor& fields)
{
    KESUserDataRightsManager::Describe(fields);
    // The four screen templates are required, while the colour has a default.
    VORPEX_REQUIRED_FIELDS(fields, userDataRightsConfirmationTemplate, userDataRightsRequestStatusTemplate,
                           userDataRightsRevokedTemplate, userDataRightsOptOutTemplate);
    VORPEX_FIELDS(fields, affirmativeButtonColor);
}

} // namespace vorpex

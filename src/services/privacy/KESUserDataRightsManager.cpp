/*
 * Sends the player's consent, its revocation and requests for a copy of their data to the privacy
 * server, and records what the server confirms. Apart from the availability check, the requests go
 * through MakeGDPRServerAPICall, which adds identifiers gathered from the registered providers;
 * these must be registered first, or nothing is sent. Consent lives in the flag handler's stored
 * flags, while the claim code of a portability request and its time are kept in the save.
 * latestChoice lets a newer grant or revocation outdate the reply to an older grant.
 */
#include "services/privacy/KESUserDataRightsManager.h"

#include "core/device/KESUtilDevice.h"
#include "core/managers/Saved.h"
#include "core/time/KESDateTime.h"
#include "platform/base/Ranges.h"
#include "platform/device/MainThread.h"
#include "platform/device/Settings.h"
#include "platform/services/OpenAddress.h"
#include "services/privacy/KESUserDataRightsFlagHandler.h"
#include "services/web/KESNetworkingManager.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(KESUserDataRightsManager);

namespace
{

constexpr TimeSpan PORTABILITY_REQUEST_LIFE = TimeSpan::FromDays(365);

KESUserDataRightsFlagHandler& Flags()
{
    return KESUserDataRightsFlagHandler::instance();
}

std::string PrivacyAddress(const std::string& name)
{
    // "baseUrl" is looked up as the setting "web.privacy.baseUrl".
    return Settings::Shared().Text("web.privacy." + name);
}

/// Nothing when the request failed, or its reply has no such text.
std::optional<std::string> TextInReply(const KESRESTResponse& response, std::string_view member)
{
    const std::optional<Json> reply = response.IsOK() ? Json::TryParse(response.content) : std::nullopt;
    // The pointer leads into the parsed reply, which ends with this function, so the text is
    // copied on return.
    const std::string* text = reply ? (*reply)[member].AsText() : nullptr;
    return text ? std::optional(*text) : std::nullopt;
}

/// Escaping leaves dots as they are, and in a path these two would lead elsewhere.
bool IsUsableClaimCode(std::string_view code)
{
    return !code.empty() && code != "." && code != "..";
}

KESPortabilityRequestStatuses StatusFromText(std::string_view text)
{
    using enum KESPortabilityRequestStatuses;
    if (text == "Completed")
        return Completed;
    if (text == "In Progress")
        return InProgress;
    // Text that isn't recognised counts as Received. Unknown is left for replies without any
    // status.
    return text == "Opened" ? Opened : Received;
}

} // namespace

void KESUserDataRightsManager::RegisterUserDataIdentifierProvider(const IdentifierProvider& provider)
{
    // Registering the same provider again has no effect, so its identifiers aren't collected
    // twice.
    if (!Contains(userDataIdentifierProviders, provider))
        userDataIdentifierProviders.push_back(provider);
}

void KESUserDataRightsManager::Initialize(const OnDone& onServerResponse)
{
    // Sends a consent again whose confirmation hasn't arrived, for example because the last run
    // had no connection. When there is nothing to send, onServerResponse isn't called.
    if (Flags().HasUserConsented() && !Flags().HasUserConsentBeenAcknowledged())
        DoGrantConsent(onServerResponse);
}

JsonArray KESUserDataRightsManager::CollectIdentifiers() const
{
    JsonObject valuesByName;
    for (const IdentifierProvider& provider : userDataIdentifierProviders) {
        // A provider that throws is logged and the others still run. Whatever it had added before
        // the exception is kept.
        try {
            provider(valuesByName);
        } catch (const std::exception& error) {
            KESLogger::LogException(error);
        }
    }
    JsonArray identifiers;
    // An entry named "x" with the value "1" becomes an object with the value "1" and the type "x",
    // the form in which the request body lists identifiers.
    for (const auto& [name, value] : valuesByName)
        identifiers.push_back(JsonObject{{"value", value}, {"type", name}});
    return identifiers;
}

void KESUserDataRightsManager::MakeGDPRServerAPICall(KESRESTMethod method, std::string path,
                                                     RESTResponseHandler handler,
                                                     const KESRESTParameters& moreParameters)
{
    JsonArray identifiers = CollectIdentifiers();
    // Without its path the request would go to the base address, whose 200 confirms nothing.
    if (identifiers.empty() || path.empty())
        return AnswerLater(handler, KESRESTResponse());

    const Json body = JsonObject{{"identifiers", std::move(identifiers)}};
    KESRESTParameters parameters = {KESRESTParameter::Body("application/json", body.Write()),
                                    {"c", KESUtil::GetCountryCode(true)},
                                    {"r", Flags().IsCCPA() ? "CCPA" : "GDPR"}};
    parameters.insert(parameters.end(), moreParameters.begin(), moreParameters.end());
    KESNetworkingManager::ExecuteAsyncTarnwickRESTRequest(method, PrivacyAddress("baseUrl"), std::move(path),
                                                          std::move(handler), std::move(parameters));
}

void KESUserDataRightsManager::DoCheckForGDPRAvailability(const OnDone& callback)
{
    // Without a connection the answer is false and no request is made. Otherwise the status of the
    // reply decides, and its content isn't read.
    if (!KESUtil::IsInternetAvailable())
        return AnswerLater(callback, false);
    KESNetworkingManager::ExecuteAsyncRESTRequest(
        KESRESTMethod::GET, PrivacyAddress("baseUrl"), PrivacyAddress("versionPath"),
        [callback](const KESRESTResponse& response) { callback(response.IsOK()); });
}

void KESUserDataRightsManager::DoGrantConsent(const OnDone& callback)
{
    // The token stands for this grant and is outdated by the next Renew. If the player revokes
    // before the reply arrives, an OK reply no longer marks the consent as acknowledged, though
    // the callback still gets true.
    const Ref<const Referable> grant = latestChoice.Renew();
    const auto handle = [this, grant, callback](const KESRESTResponse& response) {
        if (response.IsOK() && grant) {
            // This test must come before the flag is set below. It limits the event to the first
            // confirmation of an approval, so a repeated grant doesn't trigger it again.
            if (!Flags().HasUserConsentBeenAcknowledged())
                onConsentAcknowledged.Trigger(Flags().didDenyConsentOnInitialPopup);
            Flags().UserConsentAcknowledged();
        }
        callback(response.IsOK());
    };
    KESRESTParameters choice;
    // The opt-out has a meaning under CCPA alone. A player who hasn't chosen is sent as "true",
    // since a missing flag counts as opted out.
    if (Flags().IsCCPA())
        choice.push_back({"optOut", Flags().CCPA_HasUserOptedOut() ? "true" : "false"});
    MakeGDPRServerAPICall(KESRESTMethod::POST, PrivacyAddress("consentPath"), {*this, handle}, choice);
}

void KESUserDataRightsManager::DoRevokeUserConsent(const OnDone& callback)
{
    latestChoice.Renew(); // ignores the reply to a grant that is still on its way
    const auto handle = [callback](const KESRESTResponse& response) {
        // The local consent and data go after the server has accepted the revocation. If the
        // request fails, both stay and the player can try again.
        if (response.IsOK())
            Flags().UserConsentRevoked();
        callback(response.IsOK());
    };
    MakeGDPRServerAPICall(KESRESTMethod::POST, PrivacyAddress("revokePath"), handle);
}

void KESUserDataRightsManager::DoMakePortabilityRequest(const OnStatus& callback)
{
    const auto handle = [this, callback](const KESRESTResponse& response) {
        const std::string code = TextInReply(response, "claimCode").value_or("");
        // A failed request or an unusable code leaves an earlier code and its date untouched. A
        // new code replaces both, which starts the request's 365 days afresh.
        if (IsUsableClaimCode(code)) {
            portabilityRequestClaimCode = code;
            portabilityRequestDateTime = KESDateTime::Now();
        }
        callback(IsUsableClaimCode(code), KESPortabilityRequestStatuses::Unknown);
    };
    MakeGDPRServerAPICall(KESRESTMethod::POST, PrivacyAddress("portabilityPath"), {*this, handle});
}

void KESUserDataRightsManager::DoFetchUsersPortabilityStatus(const OnStatus& callback)
{
    const auto handle = [callback](const KESRESTResponse& response) {
        const std::optional<std::string> status = TextInReply(response, "requestStatus");
        // The first argument says whether the reply held a status at all. An unfamiliar text
        // therefore still gives true, together with Received.
        callback(status.has_value(),
                 status ? StatusFromText(*status) : KESPortabilityRequestStatuses::Unknown);
    };
    MakeGDPRServerAPICall(KESRESTMethod::GET, WithClaimCode(PrivacyAddress("portabilityStatusPath")), handle);
}

bool KESUserDataRightsManager::HasValidPortabilityRequest() const
{
    // A request exactly 365 days old is still valid.
    return !portabilityRequestClaimCode.empty() &&
           KESDateTime::Since(portabilityRequestDateTime) <= PORTABILITY_REQUEST_LIFE;
}

std::string KESUserDataRightsManager::WithClaimCode(std::string_view pattern) const
{
    // The code comes from the server and is put into an address. Unescaped, a "/" or "?" in it
    // would change where that address leads.
    return Format(pattern, KESNetworkingManager::UrlEncode(portabilityRequestClaimCode));
}

void KESUserDataRightsManager::GoToPortabilityResultsWebSite() const
{
    // The page opens for any stored code, whatever its age; HasValidPortabilityRequest is the
    // check that includes the date.
    if (!portabilityRequestClaimCode.empty())
        OpenAddress(WithClaimCode(PrivacyAddress("resultsPage")));
}

void KESUserDataRightsManager::ShowPrivacyPolicy()
{
    OpenAddress(Settings::Shared().Text("addresses.privacyPolicy"));
}

void KESUserDataRightsManager::ShowTermsOfService()
{
    OpenAddress(Settings::Shared().Text("addresses.termsOfService"));
}

void KESUserDataRightsManager::ListSaved(Saved& save)
{
    // The code and its date are saved together, since the age check after a restart needs both.
    save("PortabilityRequestClaimCode", portabilityRequestClaimCode);
    save("PortabilityRequestDateTime", portabilityRequestDateTime);
}

} // namespace vorpex

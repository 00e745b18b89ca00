// Tells the maker's privacy server of the player's consent, and carries out the player's rights to their
// data.
#pragma once

#include "core/containers/KESEvent.h"
#include "core/managers/KESSingletonBehaviour.h"
#include "platform/base/Json.h"
#include "platform/base/Occasion.h"
#include "services/web/KESRESTResponse.h"

namespace vorpex
{

enum class KESPortabilityRequestStatuses { Unknown, Received, Opened, InProgress, Completed };

/// The server's addresses are under "web.privacy" in the settings. It knows the player by the identifiers of
/// the registered providers; without any, a request fails unsent. Every callback may be empty; it runs once,
/// in a later frame, and gets whether the request succeeded.
class KESUserDataRightsManager : public KESSingletonManagerBehaviour<KESUserDataRightsManager>
{
public:
    using IdentifierProvider = Listener<JsonObject&>; // adds texts by the identifiers' names
    using OnDone = Listener<bool>;
    using OnStatus = Listener<bool, KESPortabilityRequestStatuses>;

    /// The server has confirmed a consent for the first time. True when the player had declined at first.
    KESEvent<bool> onConsentAcknowledged;

    void RegisterUserDataIdentifierProvider(const IdentifierProvider& provider);
    /// Sends a consent that the server hasn't confirmed yet. With none, the callback is never called.
    void Initialize(const OnDone& onServerResponse = {});

    void DoCheckForGDPRAvailability(const OnDone& callback);
    /// Only the reply to the latest request counts: the player may have changed the choice meanwhile.
    void DoGrantConsent(const OnDone& callback);
    /// The local data is deleted only when the server confirms.
    void DoRevokeUserConsent(const OnDone& callback);
    /// The same request: the server deletes the data of who revokes.
    void DoDeleteMyData(const OnDone& callback) { DoRevokeUserConsent(callback); }

    // Portability: a copy of the player's data, to be fetched on the web with a claim code.
    void DoMakePortabilityRequest(const OnStatus& callback);
    void DoFetchUsersPortabilityStatus(const OnStatus& callback);
    /// One was made within the last 365 days.
    bool HasValidPortabilityRequest() const;
    const std::string& GetPortabilityRequestCode() const { return portabilityRequestClaimCode; }
    void GoToPortabilityResultsWebSite() const;

    static void ShowPrivacyPolicy();
    static void ShowTermsOfService();

    void DoFirstUpdate() override {}
    void DoUpdate(const KESTimeVals&) override {}
    void ListSaved(Saved& save) override;

private:
    JsonArray CollectIdentifiers() const;
    void MakeGDPRServerAPICall(KESRESTMethod method, std::string path, RESTResponseHandler handler,
                               const KESRESTParameters& moreParameters = {});
    std::string WithClaimCode(std::string_view pattern) const;

    std::vector<IdentifierProvider> userDataIdentifierProviders;
    Occasion latestChoice;
    std::string portabilityRequestClaimCode;
    DateTime portabilityRequestDateTime;
};

} // namespace vorpex

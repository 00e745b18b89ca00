#pragma once

#include "platform/base/DateTime.h"
#include "services/web/KESRESTRequest.h"

#include <optional>

namespace vorpex
{

class Settings;

/// The token by which the maker's servers know this app. Fetched on demand with a signed request, and kept in
/// memory only, until a minute before it expires.
class KESNetworkAppToken : public Referable
{
public:
    struct Identity {
        std::string baseUrl;
        std::string tokenPath;
        std::string appID;
        std::string appSharedKey;
        std::string semanticVersion;
        std::string secretKey; // signs, and is never sent

        /// From "web.identity", with id and keys in lower case, as the server has them. Nothing while the
        /// address or the secret key is empty.
        static std::optional<Identity> FromSettings(const Settings& settings);
    };

    explicit KESNetworkAppToken(Identity argIdentity) : identity(std::move(argIdentity)) {}

    /// Calls back at once with a token that is valid at this time, else after a refresh, which all callers
    /// share. After a failed refresh they get the old token, or an empty one.
    void GetTokenAsync(DateTime currentTime, const Listener<const std::string&>& callback);
    bool IsTokenValid(DateTime time) const;
    void ClearToken() { currentToken.clear(); }

    /// HMAC-SHA256 in Base64 over the texts joined by commas; key and message as UTF-16LE.
    static std::string GenerateIdentitySignature(std::string_view key, const std::vector<std::string>& texts);

private:
    void RequestToken();
    void HandleTokenRefreshResonse(const KESRESTResponse& response);
    void InitializeFromJson(std::string_view json);

    Identity identity;
    std::string currentToken;
    DateTime tokenExpiration; // UTC
    std::vector<Listener<const std::string&>> pendingRefreshCallbacks;
    std::shared_ptr<KESRESTRequest> pendingRefreshRequest;
};

} // namespace vorpex

/*
 * Fetches, keeps and hands out the app token. GetTokenAsync answers from memory while the token is
 * valid; otherwise it queues the caller and, if no refresh is under way, starts a signed request.
 * When the reply arrives, a usable one sets token and expiry, and then the whole queue is
 * answered, whether or not the refresh worked. A non-null pendingRefreshRequest is the mark of a
 * refresh under way, so it decides whether a new one may start.
 */
#include "services/web/KESNetworkAppToken.h"

#include "platform/base/Text.h"
#include "platform/device/Crypto.h"
#include "platform/device/Settings.h"
#include "platform/scene/World.h"
#include "services/web/IsoTime.h"
#include "services/web/KESNetworkingManager.h"

#include <random>
#include <utility>

namespace vorpex
{
namespace
{

// Taken off the expiry when it is stored, so IsTokenValid needs no margin of its own: a token that
// expires at 19:00:00 is refused from 18:59:00 on.
constexpr TimeSpan EXPIRY_MARGIN = TimeSpan::FromSeconds(60);

std::string Utf16LittleEndian(std::string_view text)
{
    std::string bytes;
    // Low byte first: "A", 0x0041, becomes the bytes 41 00. The signature changes with this order.
    for (const char16_t unit : ToUtf16(text))
        bytes += {static_cast<char>(unit & 0xFF), static_cast<char>(unit >> 8)};
    return bytes;
}

/// A random UUID. Not from the game's random source, which tests and replays seed.
std::string NewNonce()
{
    std::random_device source;
    // The fixed 4 is the UUID version, and y becomes 8, 9, a or b, which carries the variant. The
    // loop leaves the hyphens and the 4 alone.
    std::string nonce = "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";
    for (char& place : nonce) {
        if (place == 'x')
            place = "0123456789abcdef"[source() % 16];
        else if (place == 'y')
            place = "89ab"[source() % 4];
    }
    return nonce;
}

} // namespace

std::optional<KESNetworkAppToken::Identity>
KESNetworkAppToken::Identity::FromSettings(const Settings& settings)
{
    Identity identity{.baseUrl = settings.Text("web.identity.baseUrl"),
                      .tokenPath = settings.Text("web.identity.tokenPath"),
                      .appID = ToLowerAscii(settings.Text("web.identity.appId")),
                      .appSharedKey = ToLowerAscii(settings.Text("web.identity.sharedKey")),
                      .semanticVersion = settings.Text("web.identity.semanticVersion"),
                      .secretKey = ToLowerAscii(settings.Text("web.identity.secretKey"))};
    if (identity.baseUrl.empty() || identity.secretKey.empty())
        return std::nullopt;
    return identity;
}

bool KESNetworkAppToken::IsTokenValid(DateTime time) const
{
    // An empty token is invalid whatever the expiry says, which is why ClearToken needn't touch
    // tokenExpiration.
    return !currentToken.empty() && time.ToUniversalTime() < tokenExpiration;
}

void KESNetworkAppToken::GetTokenAsync(DateTime currentTime, const Listener<const std::string&>& callback)
{
    if (!callback)
        return;
    if (IsTokenValid(currentTime))
        return callback(currentToken);
    // Queued before the request starts, so the caller is in the list when the reply is handled.
    // While a request is pending, further callers just join the list.
    pendingRefreshCallbacks.push_back(callback);
    if (!pendingRefreshRequest)
        RequestToken();
}

void KESNetworkAppToken::RequestToken()
{
    // The nonce that is signed must also be the one that is sent. The order of the signed texts
    // counts too, as they are joined before hashing.
    const std::string nonce = NewNonce();
    const std::string signature = GenerateIdentitySignature(
        identity.secretKey, {identity.appID, identity.semanticVersion, identity.appSharedKey, nonce});
    pendingRefreshRequest = KESNetworkingManager::ExecuteAsyncRESTRequest(
        KESRESTMethod::GET, identity.baseUrl, identity.tokenPath,
        Bind<&KESNetworkAppToken::HandleTokenRefreshResonse>(*this),
        {{"applicationId", identity.appID},
         {"semanticVersion", identity.semanticVersion},
         {"sharedKey", identity.appSharedKey},
         {"nonce", nonce},
         {"signature", signature}});
}

std::string KESNetworkAppToken::GenerateIdentitySignature(std::string_view key,
                                                          const std::vector<std::string>& texts)
{
    return ToBase64(HmacSha256(Utf16LittleEndian(key), Utf16LittleEndian(Join(texts, ","))));
}

void KESNetworkAppToken::HandleTokenRefreshResonse(const KESRESTResponse& response)
{
    if (response.IsOK())
        InitializeFromJson(response.content);
    // A callback may ask for a token again, and then starts a refresh of its own.
    pendingRefreshRequest = nullptr;
    // A copy, since a callback may clear or renew currentToken while others still wait for their
    // turn. The list is emptied before the loop for a like reason: a callback that asks again
    // joins a fresh list, not the one being walked.
    const std::string token = currentToken;
    for (const auto& callback : std::exchange(pendingRefreshCallbacks, {}))
        World::Guarded("A caller that waited for the app token", [&] { callback(token); });
}

void KESNetworkAppToken::InitializeFromJson(std::string_view json)
{
    const Json reply = Json::TryParse(json).value_or(Json());
    const std::optional<DateTime> expiresAt = ParseIsoTime(reply["expiresAt"].TextOr(""));
    // Without a readable expiry the token is dropped as well, and the waiting callers get an empty
    // one.
    currentToken = expiresAt ? reply["token"].TextOr("") : "";
    if (expiresAt)
        tokenExpiration = *expiresAt - EXPIRY_MARGIN;
}

} // namespace vorpex

/*
 * Builds web requests from a method, an address and a list of parameters, and hands them to
 * KESRESTRequest or, for pictures, straight to HttpClient. Requests to the maker's servers first
 * wait for the app token, add it as a header and then go the common way through
 * ExecuteAsyncRESTRequest. Parameters are applied in list order, so a later one can replace a
 * header or body set before it. The functions for escaping and signing text need no instance and
 * keep no state.
 */
#include "services/web/KESNetworkingManager.h"

#include "core/device/KESUtilDevice.h"
#include "core/time/KESDateTime.h"
#include "core/util/KESUtilData.h"
#include "platform/base/Text.h"
#include "platform/device/HttpClient.h"
#include "platform/device/MainThread.h"
#include "platform/device/Settings.h"
#include "platform/draw/Texture.h"
#include "services/analytics/KESIAnalyticsEvent.h"
#include "services/web/KESNetworkAppToken.h"
#include "services/web/KESServerTimeManager.h"

#include <charconv>
#include <map>

namespace vorpex
{

VORPEX_COMPONENT(KESNetworkingManager);

namespace
{

// Used to send the token and also, in AddParameter, to recognise it; both places must agree, or
// the token lands among the ordinary headers.
constexpr const char* APP_TOKEN_HEADER = "ApplicationToken";

std::string MethodText(KESRESTMethod method)
{
    // There is no default case, so a compiler can warn when a new method has no text here.
    switch (method) {
    case KESRESTMethod::GET:
        return "GET";
    case KESRESTMethod::POST:
        return "POST";
    case KESRESTMethod::PUT:
        return "PUT";
    case KESRESTMethod::DELETE:
        return "DELETE";
    case KESRESTMethod::HEAD:
        return "HEAD";
    }
    KESLogger::LogErrorFormat("KESNetworkingManager - Unable to convert verb: {0}", method);
    return {}; // fails as an unknown method
}

std::string JoinUrl(std::string_view base, std::string_view path)
{
    // An empty path leaves the base as it is, with its closing slash if it has one. Otherwise one
    // slash at most is taken from each side: "base/" and "/path" give "base/path", but "base//"
    // and "path" keep both slashes.
    if (path.empty())
        return std::string(base);
    if (base.ends_with('/'))
        base.remove_suffix(1);
    if (path.starts_with('/'))
        path.remove_prefix(1);
    return std::string(base) + '/' + std::string(path);
}

void AddParameter(HttpRequest& request, const KESRESTParameter& parameter)
{
    switch (parameter.type) {
    case KESRESTParameter::KESParameterType::HttpHeader: {
        auto& headers =
            EqualsIgnoringCase(parameter.name, APP_TOKEN_HEADER) ? request.secretHeaders : request.headers;
        // Header names are compared without case, so "Accept" replaces an earlier "accept" instead
        // of being sent beside it.
        std::erase_if(headers,
                      [&](const auto& header) { return EqualsIgnoringCase(header.first, parameter.name); });
        headers.emplace_back(parameter.name, parameter.value);
        break;
    }
    case KESRESTParameter::KESParameterType::QueryString:
        // The first parameter opens the query and the next ones extend it: "path" with a=1 and b=2
        // becomes "path?a=1&b=2". A query already in the base address is extended in the same way.
        request.url += request.url.find('?') == std::string::npos ? '?' : '&';
        request.url += KESNetworkingManager::UrlEncode(parameter.name) + '=' +
                       KESNetworkingManager::UrlEncode(parameter.value);
        break;
    case KESRESTParameter::KESParameterType::UploadData:
        // Relies on the method being set before parameters are applied. For other methods the body
        // is dropped silently, and a body without a content type empties the one set earlier.
        if (request.method == "POST") {
            request.contentType = parameter.name;
            request.body = parameter.name.empty() ? "" : parameter.value;
        }
        break;
    }
}

void FailAsUnauthorized(const RESTResponseHandler& handler, const char* message)
{
    // Answered later rather than here, so that the handler doesn't run inside the caller's own
    // call, just as with a request that was sent.
    AnswerLater(handler, KESRESTResponse{.errorMessage = message,
                                         .responseStatus = KESResponseStatus::Error,
                                         .statusCode = KESHttpStatusCode::Unauthorized});
}

} // namespace

void KESNetworkingManager::OnCreated()
{
    KESSingletonBehaviour::OnCreated();
    // Without an identity the pointer stays null, and ExecuteAsyncTarnwickRESTRequest then answers
    // with 401 without sending anything.
    if (auto identity = KESNetworkAppToken::Identity::FromSettings(Settings::Shared()))
        tarnwickNetworkAppToken = std::make_shared<KESNetworkAppToken>(std::move(*identity));
}

std::shared_ptr<KESRESTRequest>
KESNetworkingManager::ExecuteAsyncRESTRequest(KESRESTMethod method, std::string_view baseUrl,
                                              std::string_view path, RESTResponseHandler handler,
                                              KESRESTParameters parameters, int timeoutSeconds)
{
    HttpRequest request{
        .url = JoinUrl(baseUrl, path), .method = MethodText(method), .timeoutSeconds = timeoutSeconds};
    // Added ahead of the parameters, so a "user-agent" header from the caller replaces it.
    if (std::string userAgent = KESUtil::GetUserAgentString(); !userAgent.empty())
        request.headers.emplace_back("user-agent", std::move(userAgent));
    for (const KESRESTParameter& parameter : parameters)
        AddParameter(request, parameter);
    // The parameters are moved only after the loop has read them. They travel on to come back in
    // the response as requestedParameters.
    return KESRESTRequest::Start(std::move(request), std::move(parameters), std::move(handler));
}

void KESNetworkingManager::ExecuteAsyncTarnwickRESTRequest(KESRESTMethod method, std::string baseUrl,
                                                           std::string path, RESTResponseHandler handler,
                                                           KESRESTParameters parameters, int timeoutSeconds)
{
    if (!instance || !instance->tarnwickNetworkAppToken)
        return FailAsUnauthorized(handler, "KESNetworkingManager is not initialized");

    // Captures copies, because the token may arrive long after this function has returned. With a
    // valid token in memory it runs at once, inside GetTokenAsync.
    const auto sendWithToken = [=](const std::string& token) {
        if (token.empty())
            return FailAsUnauthorized(handler, "Tarnwick AppToken is invalid and cannot be refreshed");
        // The captured list is const inside the lambda, so the token goes into a copy. It is put
        // first, which means that a header of the same name from the caller takes its place in
        // AddParameter.
        KESRESTParameters withToken = parameters;
        withToken.insert(withToken.begin(), KESRESTParameter::Header(APP_TOKEN_HEADER, token));
        ExecuteAsyncRESTRequest(method, baseUrl, path, handler, std::move(withToken), timeoutSeconds);
    };
    // The expiry was set by a server, so it is compared with server time where possible; a device
    // clock that is wrong would misjudge the token.
    const auto server = KESServerTimeManager::instance;
    instance->tarnwickNetworkAppToken->GetTokenAsync(
        server ? server->CurrentUtcTime() : KESDateTime::UtcNow(), sendWithToken);
}

KESRESTParameters KESNetworkingManager::DictionaryToRestParameters(const JsonObject& dictionary)
{
    KESRESTParameters parameters;
    // The type is left at its default, QueryString.
    for (const auto& [key, value] : dictionary)
        parameters.push_back({key, ParameterText(value)});
    return parameters;
}

void KESNetworkingManager::DownloadImageUrlToTexture(const std::string& url,
                                                     Listener<std::shared_ptr<Texture>> callback)
{
    const auto decode = [=](const HttpReply& reply) {
        // The query is cut off before the address goes to the decoder: "picture.png?size=2" is
        // passed as "picture.png".
        PixelImage image = reply ? DecodeImage(reply.body, url.substr(0, url.find('?'))) : PixelImage();
        // A failed download and a picture that can't be decoded both end with no pixels, and so
        // with null.
        callback(image.pixels.empty() ? nullptr : Texture::Create(std::move(image)));
    };
    HttpClient::Send({.url = url, .maximumBytes = MAX_IMAGE_BYTES}, decode);
}

void KESNetworkingManager::DownloadImageUrlToFile(const std::string& url, const std::string& filePath,
                                                  Listener<bool> callback)
{
    HttpClient::Send({.url = url, .file = filePath, .maximumBytes = MAX_IMAGE_BYTES},
                     [callback](const HttpReply& reply) { callback(bool(reply)); });
}

std::string KESNetworkingManager::UrlEncode(std::string_view text)
{
    constexpr std::string_view UNRESERVED =
        "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";
    constexpr std::string_view DIGITS = "0123456789ABCDEF";
    std::string encoded;
    for (const char character : text) {
        // Unsigned, because a char may be negative from 0x80 on and would then give a wrong index
        // into DIGITS. A space, 32, becomes "%20", and "é" in UTF-8 becomes "%C3%A9".
        const auto byte = static_cast<unsigned char>(character);
        if (UNRESERVED.find(character) != UNRESERVED.npos)
            encoded += character;
        else
            encoded += {'%', DIGITS[byte / 16], DIGITS[byte % 16]};
    }
    return encoded;
}

std::string KESNetworkingManager::UrlDecode(std::string_view text)
{
    std::string decoded;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // At the last character i + 1 equals the size, which substr still accepts; the view is
        // then empty and the escape counts as broken.
        const std::string_view digits = text.substr(i + 1, 2);
        unsigned char byte = 0;
        // Both digits must be used up. In "%2G" the reading stops after one, so the "%" is kept
        // and "2G" follows as plain text.
        if (text[i] == '%' &&
            std::from_chars(digits.begin(), digits.end(), byte, 16).ptr - digits.begin() == 2) {
            decoded += static_cast<char>(byte);
            // Together with the loop's own step this passes the three characters of the escape:
            // "%41+b" gives "A b".
            i += digits.size();
        } else {
            decoded += text[i] == '+' ? ' ' : text[i];
        }
    }
    return decoded;
}

std::string KESNetworkingManager::CalcServerSignatureFromDictionary(const JsonObject& dictionary,
                                                                    bool includeEncodedValues,
                                                                    std::string_view salt)
{
    // The map puts the keys in byte order, so the signature doesn't depend on the order of the
    // dictionary. For b=2, a=1 and the salt "s" the hashed text is "a=1&b=2s" with the flag and
    // "12s" without it.
    const std::map<std::string, Json> sorted(dictionary.begin(), dictionary.end());
    std::string text;
    for (const auto& [key, value] : sorted) {
        if (value.IsNull()) {
            if (includeEncodedValues)
                KESLogger::LogErrorFormat("The following dictionary value for the Server Signature is null "
                                          "and cannot be encoded: {0}",
                                          key);
            // A null value is skipped with or without the flag; only with it is an error logged.
            continue;
        }
        if (includeEncodedValues)
            text += (key == sorted.begin()->first ? "" : "&") + key + '=';
        text += UrlEncode(ParameterText(value));
    }
    return KESUtil::CalcMD5(text.append(salt));
}

} // namespace vorpex

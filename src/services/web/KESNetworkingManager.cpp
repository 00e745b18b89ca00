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

namespace
{

VORPEX_COMPONENT(KESNetworkingManager);

constexpr const char* APP_TOKEN_HEADER = "ApplicationToken";

std::string MethodText(KESRESTMethod method)
{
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
        std::erase_if(headers,
                      [&](const auto& header) { return EqualsIgnoringCase(header.first, parameter.name); });
        headers.emplace_back(parameter.name, parameter.value);
        break;
    }
    case KESRESTParameter::KESParameterType::QueryString:
        request.url += request.url.find('?') == std::string::npos ? '?' : '&';
        request.url += KESNetworkingManager::UrlEncode(parameter.name) + '=' +
                       KESNetworkingManager::UrlEncode(parameter.value);
        break;
    case KESRESTParameter::KESParameterType::UploadData:
        if (request.method == "POST") {
            request.contentType = parameter.name;
            request.body = parameter.name.empty() ? "" : parameter.value;
        }
        break;
    }
}

void FailAsUnauthorized(const RESTResponseHandler& handler, const char* message)
{
    AnswerLater(handler, KESRESTResponse{.errorMessage = message,
                                         .responseStatus = KESResponseStatus::Error,
                                         .statusCode = KESHttpStatusCode::Unauthorized});
}

} // namespace

void KESNetworkingManager::OnCreated()
{
    KESSingletonBehaviour::OnCreated();
    if (auto identity = KESNetworkAppToken::Identity::FromSettings(Settings::Shared()))
        tarnwickNetworkAppToken = std::make_shared<KESNetworkAppToken>(std::move(*identity));
}

std::shared_ptr<KESRESTRequest>
KESNetworkingManager::ExecuteAsyncRESTRequest(KESRESTMethod argMethod, std::string_view argBaseUrl,
                                              std::string_view argPath, RESTResponseHandler argHandler,
                                              KESRESTParameters argParameters, int argTimeoutSeconds)
{
    HttpRequest request{.url = JoinUrl(argBaseUrl, argPath),
                        .method = MethodText(argMethod),
                        .timeoutSeconds = argTimeoutSeconds};
    if (std::string userAgent = KESUtil::GetUserAgentString(); !userAgent.empty())
        request.headers.emplace_back("user-agent", std::move(userAgent));
    for (const KESRESTParameter& parameter : argParameters)
        AddParameter(request, parameter);
    return KESRESTRequest::Start(std::move(request), std::move(argParameters), std::move(argHandler));
}

void KESNetworkingManager::ExecuteAsyncTarnwickRESTRequest(KESRESTMethod argMethod, std::string argBaseUrl,
                                                           std::string argPath,
                                                           RESTResponseHandler argHandler,
                                                           KESRESTParameters argParameters,
                                                           int argTimeoutSeconds)
{
    if (!instance || !instance->tarnwickNetworkAppToken)
        return FailAsUnauthorized(argHandler, "KESNetworkingManager is not initialized");

    const auto sendWithToken = [=](const std::string& token) {
        if (token.empty())
            return FailAsUnauthorized(argHandler, "Tarnwick AppToken is invalid and cannot be refreshed");
        KESRESTParameters parameters = argParameters;
        parameters.insert(parameters.begin(), KESRESTParameter::Header(APP_TOKEN_HEADER, token));
        ExecuteAsyncRESTRequest(argMethod, argBaseUrl, argPath, argHandler, std::move(parameters),
                                argTimeoutSeconds);
    };
    const auto server = KESServerTimeManager::instance;
    instance->tarnwickNetworkAppToken->GetTokenAsync(
        server ? server->currentUtcTime() : KESDateTime::UtcNow(), sendWithToken);
}

KESRESTParameters KESNetworkingManager::DictionaryToRestParameters(const JsonObject& argDictionary)
{
    KESRESTParameters parameters;
    for (const auto& [key, value] : argDictionary)
        parameters.push_back({key, ParameterText(value)});
    return parameters;
}

void KESNetworkingManager::DownloadImageUrlToTexture(const std::string& argUrl,
                                                     Listener<std::shared_ptr<Texture>> argCallback)
{
    const auto decode = [=](const HttpReply& reply) {
        PixelImage image = reply ? DecodeImage(reply.body, argUrl.substr(0, argUrl.find('?'))) : PixelImage();
        argCallback(image.pixels.empty() ? nullptr : Texture::Create(std::move(image)));
    };
    HttpClient::Send({.url = argUrl, .maximumBytes = MAX_IMAGE_BYTES}, decode);
}

void KESNetworkingManager::DownloadImageUrlToFile(const std::string& argUrl, const std::string& argFilePath,
                                                  Listener<bool> argCallback)
{
    HttpClient::Send({.url = argUrl, .file = argFilePath, .maximumBytes = MAX_IMAGE_BYTES},
                     [argCallback](const HttpReply& reply) { argCallback(bool(reply)); });
}

std::string KESNetworkingManager::UrlEncode(std::string_view argText)
{
    constexpr std::string_view unreserved =
        "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";
    constexpr std::string_view digits = "0123456789ABCDEF";
    std::string encoded;
    for (const char character : argText) {
        const auto byte = static_cast<unsigned char>(character);
        if (unreserved.find(character) != unreserved.npos)
            encoded += character;
        else
            encoded += {'%', digits[byte / 16], digits[byte % 16]};
    }
    return encoded;
}

std::string KESNetworkingManager::UrlDecode(std::string_view argText)
{
    std::string decoded;
    for (std::size_t i = 0; i < argText.size(); ++i) {
        const std::string_view digits = argText.substr(i + 1, 2);
        unsigned char byte = 0;
        if (argText[i] == '%' &&
            std::from_chars(digits.begin(), digits.end(), byte, 16).ptr - digits.begin() == 2) {
            decoded += static_cast<char>(byte);
            i += digits.size();
        } else {
            decoded += argText[i] == '+' ? ' ' : argText[i];
        }
    }
    return decoded;
}

std::string KESNetworkingManager::CalcServerSignatureFromDictionary(const JsonObject& argDictionary,
                                                                    bool argIncludeEncodedValues,
                                                                    std::string_view argSalt)
{
    const std::map<std::string, Json> sorted(argDictionary.begin(), argDictionary.end());
    std::string text;
    for (const auto& [key, value] : sorted) {
        if (value.IsNull()) {
            if (argIncludeEncodedValues)
                KESLogger::LogErrorFormat("The following dictionary value for the Server Signature is null "
                                          "and cannot be encoded: {0}",
                                          key);
            continue;
        }
        if (argIncludeEncodedValues)
            text += (key == sorted.begin()->first ? "" : "&") + key + '=';
        text += UrlEncode(ParameterText(value));
    }
    return KESUtil::CalcMD5(text.append(argSalt));
}

} // namespace vorpex

// The one client for everything on the web.
#pragma once

#include "core/managers/KESSingletonBehaviour.h"
#include "platform/base/Json.h"
#include "services/web/KESRESTRequest.h"

namespace vorpex
{

class KESNetworkAppToken;
class Texture;

/// Every handler runs exactly once, on the main thread, in a later frame than the call; also for an empty
/// address or without a network. A handler may be empty. Nothing is retried.
///
/// All operations are static. The object in the scene only holds the app token.
class KESNetworkingManager : public KESSingletonManagerBehaviour<KESNetworkingManager>
{
public:
    static constexpr int DEFAULT_TIME_OUT_SECONDS = 60;
    static constexpr int INFINITE_TIME_OUT = -1;
    static constexpr std::size_t MAX_IMAGE_BYTES = 8 << 20;

    /// The path is joined to the base with one slash. Of several headers with one name, or several bodies,
    /// the last one counts.
    static std::shared_ptr<KESRESTRequest>
    ExecuteAsyncRESTRequest(KESRESTMethod method, std::string_view baseUrl, std::string_view path,
                            RESTResponseHandler handler, KESRESTParameters parameters = {},
                            int timeoutSeconds = DEFAULT_TIME_OUT_SECONDS);
    /// For the maker's own servers: gets a valid app token first and sends it along. Without one the handler
    /// gets an error with status 401.
    static void ExecuteAsyncTarnwickRESTRequest(KESRESTMethod method, std::string baseUrl, std::string path,
                                                RESTResponseHandler handler,
                                                KESRESTParameters parameters = {},
                                                int timeoutSeconds = DEFAULT_TIME_OUT_SECONDS);
    /// Each member becomes a query parameter.
    static KESRESTParameters DictionaryToRestParameters(const JsonObject& dictionary);

    // Pictures have no time limit, but end when the server stalls or sends more than MAX_IMAGE_BYTES.
    /// Null when it fails.
    static void DownloadImageUrlToTexture(const std::string& url,
                                          Listener<std::shared_ptr<Texture>> callback);
    /// The file is written whole or not at all.
    static void DownloadImageUrlToFile(const std::string& url, const std::string& filePath,
                                       Listener<bool> callback);

    /// Escapes all but ASCII letters, digits and "-._~" (RFC 3986).
    static std::string UrlEncode(std::string_view text);
    /// A broken escape stays as it is.
    static std::string UrlDecode(std::string_view text);
    /// The MD5 of the values in the order of their keys, followed by the salt. With the flag they are written
    /// as a query: "a=1&b=2".
    static std::string CalcServerSignatureFromDictionary(const JsonObject& dictionary,
                                                         bool includeEncodedValues, std::string_view salt);

    /// Null unless the settings under "web.identity" are filled in.
    std::shared_ptr<KESNetworkAppToken> tarnwickNetworkAppToken;

    void DoFirstUpdate() override {}
    void DoUpdate(const KESTimeVals&) override {}

protected:
    void OnCreated() override;
};

} // namespace vorpex

// The handle of a web request.
#pragma once

#include "services/web/KESRESTResponse.h"

#include <memory>

namespace vorpex
{

class HttpTransfer;
struct HttpRequest;

class KESINetworkRequest
{
public:
    virtual ~KESINetworkRequest() = default;
    virtual bool IsPending() const = 0;
    virtual void Cancel() = 0;
};

/// Pending until it has ended or is cancelled. Dropping the handle doesn't cancel it.
class KESRESTRequest : public KESINetworkRequest
{
public:
    static std::shared_ptr<KESRESTRequest> Start(HttpRequest request, KESRESTParameters parameters,
                                                 RESTResponseHandler handler);

    bool IsPending() const override { return restRequest != nullptr; }
    /// The handler is never called after this.
    void Cancel() override;
    void OnRequestComplete(const KESRESTResponse& response);

private:
    void CleanUp();

    std::shared_ptr<HttpTransfer> restRequest;
    RESTResponseHandler onCompleteCallBack;
};

} // namespace vorpex

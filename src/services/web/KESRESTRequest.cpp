/*
 * Ties one HTTP transfer to a handler that is called at most once. Start, the end of the transfer
 * and Cancel share restRequest and onCompleteCallBack, and CleanUp empties both, which makes the
 * handle no longer pending.
 */
#include "services/web/KESRESTRequest.h"

#include "platform/device/HttpClient.h"

#include <utility>

namespace vorpex
{

std::shared_ptr<KESRESTRequest> KESRESTRequest::Start(HttpRequest request, KESRESTParameters parameters,
                                                      RESTResponseHandler handler)
{
    const auto handle = std::make_shared<KESRESTRequest>();
    handle->onCompleteCallBack = std::move(handler);
    // The transfer keeps this listener, and with it the handle, until it ends or is cancelled.
    const auto complete = [handle, url = request.url,
                           parameters = std::move(parameters)](const HttpReply& reply) {
        handle->OnRequestComplete({
            .content = reply.body,
            .errorMessage = reply.error,
            .responseStatus = reply ? KESResponseStatus::Completed : KESResponseStatus::Error,
            .statusCode = static_cast<KESHttpStatusCode>(reply.status),
            .targetUrl = url,
            .requestedParameters = parameters,
        });
    };
    // Counts on the reply coming after Send has returned. One that came during Send would run
    // CleanUp first, and this assignment would then leave a finished handle pending.
    handle->restRequest = HttpClient::Send(std::move(request), complete);
    return handle;
}

void KESRESTRequest::Cancel()
{
    CleanUp();
}

void KESRESTRequest::OnRequestComplete(const KESRESTResponse& response)
{
    // Copied because CleanUp empties the member. Cleaning up comes first so that the handler
    // already sees the request as ended.
    const RESTResponseHandler handler = onCompleteCallBack;
    CleanUp();
    handler(response);
}

void KESRESTRequest::CleanUp()
{
    onCompleteCallBack = {};
    // The member is cleared before the transfer is cancelled, so a second call finds null and
    // cancels nothing.
    if (const auto transfer = std::exchange(restRequest, nullptr))
        transfer->Cancel();
}

} // namespace vorpex

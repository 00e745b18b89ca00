// How a web request ended.
#pragma once

#include "platform/base/Listener.h"
#include "services/web/KESHttpStatusCode.h"
#include "services/web/KESRESTParameter.h"

namespace vorpex
{

/// A time-out or an abort arrives as `Error`, like every other failure.
enum class KESResponseStatus { None, Completed, Error, TimedOut, Aborted };
VORPEX_ENUM_NAMES(KESResponseStatus, None, Completed, Error, TimedOut, Aborted);

struct KESRESTResponse {
    std::string content;      // also with an error status
    std::string errorMessage; // empty when it is completed
    KESResponseStatus responseStatus = KESResponseStatus::None;
    KESHttpStatusCode statusCode{};
    std::string targetUrl; // empty when nothing was sent
    KESRESTParameters requestedParameters;

    /// The whole reply arrived, with a status below 400.
    bool IsCompleted() const { return responseStatus == KESResponseStatus::Completed; }
    /// The whole reply arrived, with status 200. The status alone isn't enough: a reply that was cut off has
    /// it too.
    bool IsOK() const { return IsCompleted() && statusCode == KESHttpStatusCode::OK; }
    /// For logs, so the address loses its query.
    std::string ToString() const;
};

using RESTResponseHandler = Listener<const KESRESTResponse&>;

} // namespace vorpex

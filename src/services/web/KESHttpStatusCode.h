/*
 * Gives names to HTTP status numbers, as enumerators and as a list of names for text. The
 * underlying type is fixed to int, so a number without a name can be cast in and kept;
 * KESRESTRequest does this with the status of a reply. KESRESTResponse::IsOK compares with OK
 * alone, so a 204 is completed but not OK.
 */
#pragma once

#include "platform/base/EnumNames.h"

namespace vorpex
{

/// Any other number is possible too; 0 when no reply arrived.
enum class KESHttpStatusCode : int {
    Continue = 100,
    SwitchingProtocols = 101,
    OK = 200,
    Created = 201,
    Accepted = 202,
    NonAuthoritativeInformation = 203,
    NoContent = 204,
    ResetContent = 205,
    PartialContent = 206,
    MultipleChoices = 300,
    MovedPermanently = 301,
    Found = 302,
    SeeOther = 303,
    NotModified = 304,
    UseProxy = 305,
    Unused = 306,
    TemporaryRedirect = 307,
    BadRequest = 400,
    Unauthorized = 401,
    PaymentRequired = 402,
    Forbidden = 403,
    NotFound = 404,
    MethodNotAllowed = 405,
    NotAcceptable = 406,
    ProxyAuthenticationRequired = 407,
    RequestTimeout = 408,
    Conflict = 409,
    Gone = 410,
    LengthRequired = 411,
    PreconditionFailed = 412,
    RequestEntityTooLarge = 413,
    RequestUriTooLong = 414,
    UnsupportedMediaType = 415,
    RequestedRangeNotSatisfiable = 416,
    ExpectationFailed = 417,
    // The numbers jump here from 417 to 426; without a written value this one would become 418.
    UpgradeRequired = 426,
    InternalServerError = 500,
    NotImplemented = 501,
    BadGateway = 502,
    ServiceUnavailable = 503,
    GatewayTimeout = 504,
    HttpVersionNotSupported = 505,

    // Other names for codes above.
    Ambiguous = MultipleChoices,
    // An alias is the same value, not a second code: a switch with cases for both Moved and
    // MovedPermanently doesn't compile.
    Moved = MovedPermanently,
    Redirect = Found,
    RedirectMethod = SeeOther,
    RedirectKeepVerb = TemporaryRedirect,
};
// The aliases are left out, as they would give one number two names. A new code has to be added
// here as well as above.
VORPEX_ENUM_NAMES(KESHttpStatusCode, Continue, SwitchingProtocols, OK, Created, Accepted,
                  NonAuthoritativeInformation, NoContent, ResetContent, PartialContent, MultipleChoices,
                  MovedPermanently, Found, SeeOther, NotModified, UseProxy, Unused, TemporaryRedirect,
                  BadRequest, Unauthorized, PaymentRequired, Forbidden, NotFound, MethodNotAllowed,
                  NotAcceptable, ProxyAuthenticationRequired, RequestTimeout, Conflict, Gone, LengthRequired,
                  PreconditionFailed, RequestEntityTooLarge, RequestUriTooLong, UnsupportedMediaType,
                  RequestedRangeNotSatisfiable, ExpectationFailed, UpgradeRequired, InternalServerError,
                  NotImplemented, BadGateway, ServiceUnavailable, GatewayTimeout, HttpVersionNotSupported);

} // namespace vorpex

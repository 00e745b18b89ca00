/*
 * Writes a response as labelled lines for logs, with an extra error line when there is an error
 * message.
 */
#include "services/web/KESRESTResponse.h"

#include "platform/base/Format.h"

namespace vorpex
{

std::string KESRESTResponse::ToString() const
{
    constexpr const char* RESPONSE_STRING_FORMAT = "[Response]:{0}\n[Status]:{1}\n[URL]:{2}\n[Content]:{3}";
    constexpr const char* RESPONSE_STRING_ERROR_FORMAT =
        "[Response]:{0}\n[Status]:{1}\n[URL]:{2}\n[Error]:{3}\n[Content]:{4}";

    // Without a "?" find returns npos, and substr then keeps the whole address. The content below
    // is written in full.
    const std::string address = targetUrl.substr(0, targetUrl.find('?'));
    if (errorMessage.empty())
        return Format(RESPONSE_STRING_FORMAT, responseStatus, statusCode, address, content);
    return Format(RESPONSE_STRING_ERROR_FORMAT, responseStatus, statusCode, address, errorMessage, content);
}

} // namespace vorpex

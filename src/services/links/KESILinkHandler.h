#pragma once

#include "platform/base/EnumNames.h"

#include <string>

namespace vorpex
{

/// The moments at which a link may be acted on.
enum class LinkHandlingContext {
    BeforeDoFirstUpdate = 1,
    InterruptStartupPrompts = 2, // a handled link takes the place of the prompt
    AfterStartupPrompts = 4,
    ViewDismissed = 8,
    LinkReceived = 16, // one frame after it arrived
};
VORPEX_ENUM_NAMES(LinkHandlingContext, BeforeDoFirstUpdate, InterruptStartupPrompts, AfterStartupPrompts,
                  ViewDismissed, LinkReceived);

/// A component that acts on one parameter of a link; see KESLinkManager.
class KESILinkHandler
{
public:
    virtual ~KESILinkHandler() = default;
    /// False leaves the link pending for its next moment.
    virtual bool AttemptHandleLink(const std::string& link, const std::string& param,
                                   LinkHandlingContext context) = 0;
};

} // namespace vorpex

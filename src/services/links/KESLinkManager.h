#pragma once

#include "core/managers/KESSingletonBehaviour.h"
#include "services/links/KESILinkHandler.h"

#include <vector>

namespace vorpex
{

/// Keeps the parameters of links until their handlers are able to act on them. In
/// `vorpex://launch?reward=5&source=mail`, "reward" becomes a pending link if a handler is listed for it.
/// Pending links aren't saved. Test overrides and restore codes don't come through here: the application
/// manager reads them itself.
class KESLinkManager : public KESSingletonBehaviour<KESLinkManager>
{
public:
    using HandlingContext = LinkHandlingContext;

    struct LinkConfig {
        Ref<KESILinkHandler> linkHandler;
        std::string handledLink; // the parameter's name
        std::vector<HandlingContext> handledContexts;
        void Describe(FieldVisitor& fields);
    };
    std::vector<LinkConfig> linkHandlers;

    /// True when it added a pending link.
    bool OnLinkReceived(std::string_view link);
    /// Offers the pending links of this moment, oldest first, until a handler takes one.
    virtual bool AttemptHandleLink(HandlingContext context);
    bool IsLinkPending(std::string_view name, std::string_view value) const;

    /// The query's pieces between the "&".
    static std::vector<std::string> GetLinkParamPairs(std::string_view link);
    /// Name and value. Unless the first "=" has text on both sides, the whole pair is the name.
    static std::pair<std::string, std::string> GetSplitLink(const std::string& pair);
    static std::string GetLinkSource(const std::vector<std::string>& pairs);

    void Describe(FieldVisitor& fields) override;

protected:
    void OnStarted() override;
    virtual void OnLinkReady();
    virtual void OnViewDismissed() { AttemptHandleLink(HandlingContext::ViewDismissed); }

private:
    struct PendingLink {
        LinkConfig config;
        std::string param;
    };

    void DoFirstUpdate();

    std::vector<PendingLink> pendingLinks;
    bool initialized = false;
    bool handlingLink = false; // a handler may cause another moment, by dismissing a view
};

} // namespace vorpex

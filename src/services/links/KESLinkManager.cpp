/*
 * Turns the query parameters of a received link into pending entries and offers them to the
 * configured handlers at set moments. OnLinkReceived matches the parameters against linkHandlers
 * and queues the matches, then OnLinkReady has them offered: at once before the first update, one
 * frame later after it. An entry that its handler declines stays in pendingLinks until
 * AttemptHandleLink runs again for a moment listed in that entry's handledContexts.
 */
#include "services/links/KESLinkManager.h"

#include "core/app/KESAppManager.h"
#include "core/time/KESTimers.h"
#include "core/ui/KESUIManager.h"
#include "platform/base/Ranges.h"
#include "platform/base/Text.h"
#include "platform/scene/World.h"
#include "services/analytics/FixedEvents.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(KESLinkManager);

namespace
{

// OnLinkReceived passes the parameter's name as the destination and its value as the content. The
// source is empty when the link has no "source" pair.
struct LinkReceivedEvent : FixedTdEvent {
    LinkReceivedEvent(const std::string& linkDestination, const std::string& linkParams,
                      const std::string& linkSource)
        : FixedTdEvent("DeepLinkLaunched", {{"parameter_deep_link_destination", linkDestination},
                                            {"parameter_deep_link_content", linkParams},
                                            {"parameter_deep_link_source", linkSource}})
    {
    }
};

} // namespace

void KESLinkManager::OnStarted()
{
    KESAppManager::instance->onFirstUpdateFinished += Bind<&KESLinkManager::DoFirstUpdate>(*this);
}

void KESLinkManager::DoFirstUpdate()
{
    // The UI manager is optional. Without it the links still work, but this class gets no
    // ViewDismissed moment from it.
    if (KESUIManager::instance)
        KESUIManager::instance->OnViewDismissed += Bind<&KESLinkManager::OnViewDismissed>(*this);
    initialized = true;
}

std::vector<std::string> KESLinkManager::GetLinkParamPairs(std::string_view link)
{
    const std::size_t mark = link.find('?');
    if (mark == link.npos || mark + 1 == link.size())
        return {};
    return Split(link.substr(mark + 1), '&');
}

std::pair<std::string, std::string> KESLinkManager::GetSplitLink(const std::string& pair)
{
    const std::size_t equals = pair.find('=');
    // "a=b=c" splits into "a" and "b=c", while "reward=" and "=5" come back whole as names with an
    // empty value.
    if (equals == pair.npos || equals == 0 || equals + 1 == pair.size())
        return {pair, ""};
    return {pair.substr(0, equals), pair.substr(equals + 1)};
}

std::string KESLinkManager::GetLinkSource(const std::vector<std::string>& pairs)
{
    for (const std::string& pair : pairs)
        if (const auto [name, value] = GetSplitLink(pair); name == "source")
            return value;
    return {};
}

bool KESLinkManager::IsLinkPending(std::string_view name, std::string_view value) const
{
    return std::ranges::any_of(pendingLinks, [&](const PendingLink& link) {
        return link.config.handledLink == name && link.param == value;
    });
}

bool KESLinkManager::OnLinkReceived(std::string_view link)
{
    const std::vector<std::string> pairs = GetLinkParamPairs(link);
    // Comparing the sizes afterwards tells whether this link added something. A repeat of a link
    // that is still pending adds nothing, so it returns false and starts no new attempt.
    const std::size_t countBefore = pendingLinks.size();
    for (const LinkConfig& config : linkHandlers) {
        for (const std::string& pair : pairs) {
            const auto [name, value] = GetSplitLink(pair);
            if (!config.linkHandler || name != config.handledLink || IsLinkPending(name, value))
                continue;
            pendingLinks.push_back({config, value});
            LogAnalyticsEvent(LinkReceivedEvent(name, value, GetLinkSource(pairs)));
        }
    }
    if (pendingLinks.size() == countBefore)
        return false;
    OnLinkReady();
    return true;
}

void KESLinkManager::OnLinkReady()
{
    if (!initialized) {
        AttemptHandleLink(HandlingContext::BeforeDoFirstUpdate);
        return;
    }
    const Listener<> offer(*this, [this] { AttemptHandleLink(HandlingContext::LinkReceived); });
    std::make_shared<KESFrameTimer>(1, offer)->Start();
}

bool KESLinkManager::AttemptHandleLink(HandlingContext context)
{
    // A nested call leaves at once. If it erased an entry, the index of the outer loop would point
    // at a different link.
    if (std::exchange(handlingLink, true))
        return false;
    bool isHandled = false;
    for (std::size_t i = 0; i < pendingLinks.size() && !isHandled; ++i) {
        const PendingLink link = pendingLinks[i]; // the handler may add others
        if (!link.config.linkHandler || !Contains(link.config.handledContexts, context))
            continue;
        World::Guarded("Handling the link \"" + link.config.handledLink + "\"", [&] {
            isHandled =
                link.config.linkHandler->AttemptHandleLink(link.config.handledLink, link.param, context);
        });
        // Links added during the handler's call went to the end, so the index still names the
        // handled one.
        if (isHandled)
            pendingLinks.erase(pendingLinks.begin() + i);
    }
    handlingLink = false;
    return isHandled;
}

void KESLinkManager::LinkConfig::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, linkHandler, handledLink, handledContexts);
}

void KESLinkManager::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, linkHandlers);
}

} // namespace vorpex

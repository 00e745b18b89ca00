#pragma once

#include "platform/base/Listener.h"
#include "platform/base/OrderedMap.h"

#include <cstdint>
#include <string>

namespace vorpex
{

/// Tuning values set on a server. Fetched values take effect when they are activated.
class RemoteConfigurationService
{
public:
    enum class Source { Unknown, Remote, Default };
    struct Value {
        std::string text;
        Source source = Source::Unknown;
    };
    struct Answer {
        std::string text;
        std::string error; // empty when it worked
    };
    using OnDone = Listener<const std::string& /*error*/>;

    virtual ~RemoteConfigurationService() = default;

    virtual void Configure(std::uint64_t fetchTimeoutMs, std::uint64_t minimumFetchIntervalMs,
                           OnDone onDone) = 0;
    /// Asks the server only when the minimum interval has passed, unless told to do it anyway.
    enum class Interval { Respect, Ignore };
    virtual void Fetch(Interval interval, OnDone onDone) = 0;
    virtual void Activate(OnDone onDone) = 0;
    virtual OrderedMap<std::string, Value> Values() const = 0;
    virtual Value Get(const std::string& key) const = 0;

    virtual void RequestInstallationId(Listener<const Answer&> onAnswer) = 0;
    virtual void RequestToken(Listener<const Answer&> onAnswer) = 0;
};

} // namespace vorpex

// Turns the stages of a rewarded video into analytics events.
#pragma once

#include "services/ads/rewarded/KESRewardedAdEventParams.h"

#include <functional>

namespace vorpex
{

/// A request is followed by a failure, or by the start, any clicks, the result and last the completion. The
/// params may be null.
class KESIRewardedAdEventHandler
{
public:
    virtual ~KESIRewardedAdEventHandler() = default;
    virtual void OnAdRequested(const KESIAdEventParams* argParams) = 0;
    virtual void OnAdStarted(const KESIAdEventParams* argParams) = 0;
    virtual void OnAdCompleted(const KESIAdEventParams* argParams) = 0;
    virtual void OnAdRewarded(const KESIAdEventParams* argParams) = 0;
    virtual void OnAdSkipped(const KESIAdEventParams* argParams) = 0;
    virtual void OnAdFailed(const std::string& argErrorMessage, const KESIAdEventParams* argParams) = 0;
    virtual void OnAdClicked(const KESIAdEventParams* argParams) = 0;
};

/// For a game without a handler of its own. Counts the videos that were rewarded in this session.
class KESRewardedAdEventHandler : public KESIRewardedAdEventHandler
{
public:
    /// Set by a feature that has deals of its own, such as the weekly events: what every event adds about the
    /// current deal.
    static inline std::function<JsonObject()> getDealParams;

    void OnAdRequested(const KESIAdEventParams* argParams) override;
    void OnAdStarted(const KESIAdEventParams* argParams) override;
    void OnAdCompleted(const KESIAdEventParams* argParams) override;
    void OnAdRewarded(const KESIAdEventParams* argParams) override;
    void OnAdSkipped(const KESIAdEventParams* argParams) override;
    void OnAdFailed(const std::string& argErrorMessage, const KESIAdEventParams* argParams) override;
    void OnAdClicked(const KESIAdEventParams* argParams) override;

protected:
    /// Where a subclass adds its own parameters to those of the request.
    virtual JsonObject GetAdParams(JsonObject argParams) const { return argParams; }

private:
    JsonObject EventDictionary(const KESIAdEventParams* argParams) const;
};

} // namespace vorpex

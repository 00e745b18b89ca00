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
    virtual void OnAdRequested(const KESIAdEventParams* params) = 0;
    virtual void OnAdStarted(const KESIAdEventParams* params) = 0;
    virtual void OnAdCompleted(const KESIAdEventParams* params) = 0;
    virtual void OnAdRewarded(const KESIAdEventParams* params) = 0;
    virtual void OnAdSkipped(const KESIAdEventParams* params) = 0;
    virtual void OnAdFailed(const std::string& errorMessage, const KESIAdEventParams* params) = 0;
    virtual void OnAdClicked(const KESIAdEventParams* params) = 0;
};

/// For a game without a handler of its own. Counts the videos that were rewarded in this session.
class KESRewardedAdEventHandler : public KESIRewardedAdEventHandler
{
public:
    /// Set by a feature that has deals of its own, such as the weekly events: what every event adds about the
    /// current deal.
    static inline std::function<JsonObject()> getDealParams;

    void OnAdRequested(const KESIAdEventParams* params) override;
    void OnAdStarted(const KESIAdEventParams* params) override;
    void OnAdCompleted(const KESIAdEventParams* params) override;
    void OnAdRewarded(const KESIAdEventParams* params) override;
    void OnAdSkipped(const KESIAdEventParams* params) override;
    void OnAdFailed(const std::string& errorMessage, const KESIAdEventParams* params) override;
    void OnAdClicked(const KESIAdEventParams* params) override;

protected:
    /// Where a subclass adds its own parameters to those of the request.
    virtual JsonObject GetAdParams(JsonObject params) const { return params; }

private:
    JsonObject EventDictionary(const KESIAdEventParams* params) const;
};

} // namespace vorpex

#pragma once

#include "services/ads/rewarded/KESRewardedAdEventHandler.h"

namespace vorpex
{

/// Logs the game's own events, with the number of videos watched in this attempt and nothing about the
/// session.
class BubbleRewardedAdEventHandler : public KESRewardedAdEventHandler
{
public:
    void OnAdRequested(const KESIAdEventParams* params) override;
    void OnAdStarted(const KESIAdEventParams* params) override;
    void OnAdCompleted(const KESIAdEventParams* params) override;
    void OnAdRewarded(const KESIAdEventParams* params) override;
    void OnAdSkipped(const KESIAdEventParams* params) override;
    void OnAdFailed(const std::string& errorMessage, const KESIAdEventParams* params) override;
    void OnAdClicked(const KESIAdEventParams* params) override;

protected:
    JsonObject GetAdParams(JsonObject params) const override;

private:
    /// Empty for a request without params.
    JsonObject ParamsOf(const KESIAdEventParams* params) const;
};

} // namespace vorpex

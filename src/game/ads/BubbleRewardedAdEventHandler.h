#pragma once

#include "services/ads/rewarded/KESRewardedAdEventHandler.h"

namespace vorpex
{

/// Logs the game's own events, with the number of videos watched in this attempt and nothing about the
/// session.
class BubbleRewardedAdEventHandler : public KESRewardedAdEventHandler
{
public:
    void OnAdRequested(const KESIAdEventParams* argParams) override;
    void OnAdStarted(const KESIAdEventParams* argParams) override;
    void OnAdCompleted(const KESIAdEventParams* argParams) override;
    void OnAdRewarded(const KESIAdEventParams* argParams) override;
    void OnAdSkipped(const KESIAdEventParams* argParams) override;
    void OnAdFailed(const std::string& argErrorMessage, const KESIAdEventParams* argParams) override;
    void OnAdClicked(const KESIAdEventParams* argParams) override;

protected:
    JsonObject GetAdParams(JsonObject argParams) const override;

private:
    /// Empty for a request without params.
    JsonObject ParamsOf(const KESIAdEventParams* argParams) const;
};

} // namespace vorpex

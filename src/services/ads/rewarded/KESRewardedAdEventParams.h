#pragma once

#include "platform/base/Json.h"
#include "services/ads/rewarded/KESRewardedAdEventKeys.h"

namespace vorpex
{

/// What every analytics event of one video request carries.
class KESIAdEventParams
{
public:
    virtual ~KESIAdEventParams() = default;
    /// Replaces an earlier value.
    virtual void Add(std::string_view key, Json value) = 0;
    virtual JsonObject ToDictionary() const = 0;
};

class KESRewardedAdEventParams : public KESIAdEventParams
{
public:
    explicit KESRewardedAdEventParams(JsonObject params = {}) : adParams(std::move(params)) {}
    /// ("RVMoreBubbles", "BUBBLES", 5): where the video was offered, and for what.
    KESRewardedAdEventParams(std::string_view gameLocation, const std::string& rewardType, int rewardAmount)
    {
        using namespace KESRewardedAdEventKeys::Parameters;
        adParams = {{ENTRY_POINT, gameLocation},
                    {RV_REWARD_DETAIL, rewardType + "_" + std::to_string(rewardAmount)},
                    {RV_GAINED_REWARD_VAL, rewardAmount}};
    }

    void Add(std::string_view key, Json value) override { adParams[key] = std::move(value); }
    JsonObject ToDictionary() const override { return adParams; }

private:
    JsonObject adParams;
};

} // namespace vorpex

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
    explicit KESRewardedAdEventParams(JsonObject argParams = {}) : adParams(std::move(argParams)) {}
    /// ("RVMoreBubbles", "BUBBLES", 5): where the video was offered, and for what.
    KESRewardedAdEventParams(std::string_view argGameLocation, const std::string& argRewardType,
                             int argRewardAmount)
    {
        using namespace KESRewardedAdEventKeys::Parameters;
        adParams = {{ENTRY_POINT, argGameLocation},
                    {RV_REWARD_DETAIL, argRewardType + "_" + std::to_string(argRewardAmount)},
                    {RV_GAINED_REWARD_VAL, argRewardAmount}};
    }

    void Add(std::string_view key, Json value) override { adParams[key] = std::move(value); }
    JsonObject ToDictionary() const override { return adParams; }

private:
    JsonObject adParams;
};

} // namespace vorpex

// Bases for events whose own parameters are known when they are made, so that each takes a few lines.
#pragma once

#include "services/analytics/KESAnalyticsEventBases.h"

namespace vorpex
{

class FixedTdEvent : public KESTreasureDataEventBase
{
public:
    explicit FixedTdEvent(std::string argName, JsonObject params = {});
    void FillTreasureDataParams(JsonObject& params) const override;

protected:
    JsonObject tdParams;
};

class FixedFlurryTdEvent : public KESFlurryTdEventBase
{
public:
    /// Both services get the parameters: Flurry as texts.
    explicit FixedFlurryTdEvent(const std::string& argName, const JsonObject& params = {});
    FixedFlurryTdEvent(const std::string& argName, JsonObject argTdParams, JsonObject argFlurryParams);
    void FillTreasureDataParams(JsonObject& params) const override;
    void FillFlurryParameters(EventParameters& params) const override;

protected:
    /// Adds a parameter for both services.
    void Add(std::string_view key, const Json& value);

    JsonObject tdParams;
    JsonObject flurryParams;
};

class FixedAppsFlyerEvent : public KESAppsFlyerEventBase
{
public:
    explicit FixedAppsFlyerEvent(std::string argName, EventParameters argParams = {});
    void FillAppsFlyerParams(EventParameters& argParams) const override;

protected:
    EventParameters params;
};

/// A stage of a rewarded video. Treasure Data gets the parameters behind "parameter_", Flurry as they are.
class RewardedVideoEvent : public FixedFlurryTdEvent
{
public:
    enum class TdValues { Texts, Unchanged };
    RewardedVideoEvent(const std::string& argName, const JsonObject& adEventParams,
                       TdValues tdValues = TdValues::Texts);
};

} // namespace vorpex

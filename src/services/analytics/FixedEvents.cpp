#include "services/analytics/FixedEvents.h"

namespace vorpex
{

namespace
{

void CopyParameters(const auto& from, auto& to)
{
    for (const auto& [key, value] : from)
        to[key] = value;
}

} // namespace

FixedTdEvent::FixedTdEvent(std::string name, JsonObject params)
    : KESTreasureDataEventBase(std::move(name)), tdParams(std::move(params))
{
}

void FixedTdEvent::FillTreasureDataParams(JsonObject& params) const
{
    KESTreasureDataEventBase::FillTreasureDataParams(params);
    CopyParameters(tdParams, params);
}

FixedFlurryTdEvent::FixedFlurryTdEvent(const std::string& name, const JsonObject& params)
    : FixedFlurryTdEvent(name, params, params)
{
}

FixedFlurryTdEvent::FixedFlurryTdEvent(const std::string& name, JsonObject tdParams, JsonObject flurryParams)
    : KESFlurryTdEventBase(name), tdParams(std::move(tdParams)), flurryParams(std::move(flurryParams))
{
}

void FixedFlurryTdEvent::Add(std::string_view key, const Json& value)
{
    tdParams[key] = value;
    flurryParams[key] = value;
}

void FixedFlurryTdEvent::FillTreasureDataParams(JsonObject& params) const
{
    KESFlurryTdEventBase::FillTreasureDataParams(params);
    CopyParameters(tdParams, params);
}

void FixedFlurryTdEvent::FillFlurryParameters(EventParameters& params) const
{
    for (const auto& [key, value] : flurryParams)
        params[key] = ParameterText(value);
}

FixedAppsFlyerEvent::FixedAppsFlyerEvent(std::string name, EventParameters params)
    : KESAppsFlyerEventBase(std::move(name)), params(std::move(params))
{
}

void FixedAppsFlyerEvent::FillAppsFlyerParams(EventParameters& argParams) const
{
    CopyParameters(params, argParams);
}

RewardedVideoEvent::RewardedVideoEvent(const std::string& name, const JsonObject& adEventParams,
                                       TdValues tdValues)
    : FixedFlurryTdEvent(name, {}, adEventParams)
{
    for (const auto& [key, value] : adEventParams)
        tdParams["parameter_" + key] = tdValues == TdValues::Texts ? Json(ParameterText(value)) : value;
}

} // namespace vorpex

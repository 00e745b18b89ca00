/*
 * Implements events that store their parameters when made and copy them out whenever a provider
 * asks. Treasure Data values keep their JSON kinds, while Flurry values become texts at delivery.
 * Filling does not change the event, so several providers can ask in turn.
 */
#include "services/analytics/FixedEvents.h"

namespace vorpex
{

// A key already in `to` is overwritten, which lets an event's own values replace common ones.
static void CopyParameters(const auto& from, auto& to)
{
    for (const auto& [key, value] : from)
        to[key] = value;
}

FixedTdEvent::FixedTdEvent(std::string argName, JsonObject params)
    : KESTreasureDataEventBase(std::move(argName)), tdParams(std::move(params))
{
}

void FixedTdEvent::FillTreasureDataParams(JsonObject& params) const
{
    // The common parameters go in first; the other way round they would overwrite the event's own.
    KESTreasureDataEventBase::FillTreasureDataParams(params);
    CopyParameters(tdParams, params);
}

// Each service gets its own copy, so a subclass can later change one without the other.
FixedFlurryTdEvent::FixedFlurryTdEvent(const std::string& argName, const JsonObject& params)
    : FixedFlurryTdEvent(argName, params, params)
{
}

FixedFlurryTdEvent::FixedFlurryTdEvent(const std::string& argName, JsonObject argTdParams,
                                       JsonObject argFlurryParams)
    : KESFlurryTdEventBase(argName), tdParams(std::move(argTdParams)),
      flurryParams(std::move(argFlurryParams))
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

FixedAppsFlyerEvent::FixedAppsFlyerEvent(std::string argName, EventParameters argParams)
    : KESAppsFlyerEventBase(std::move(argName)), params(std::move(argParams))
{
}

void FixedAppsFlyerEvent::FillAppsFlyerParams(EventParameters& argParams) const
{
    CopyParameters(params, argParams);
}

// The base gets no Treasure Data parameters, as the loop adds them under prefixed keys. With
// {"count": 5}, Flurry gets "count" as "5", and Treasure Data gets "parameter_count" as "5", or as
// the number 5 with `Unchanged`.
RewardedVideoEvent::RewardedVideoEvent(const std::string& argName, const JsonObject& adEventParams,
                                       TdValues tdValues)
    : FixedFlurryTdEvent(argName, {}, adEventParams)
{
    for (const auto& [key, value] : adEventParams)
        tdParams["parameter_" + key] = tdValues == TdValues::Texts ? Json(ParameterText(value)) : value;
}

} // namespace vorpex

// What events derive from, one base for each choice of services. An event without parameters of its own may
// be an object of the base itself.
#pragma once

#include "services/analytics/KESIAnalyticsEvent.h"

namespace vorpex
{

class KESFlurryEventBase : public KESIFlurryEvent
{
public:
    explicit KESFlurryEventBase(std::string argName) : name(std::move(argName)) {}
    const std::string& flurryEventName() const override { return name; }
    void FillFlurryParameters(EventParameters&) const override {}

private:
    std::string name;
};

class KESTreasureDataEventBase : public KESITreasureDataEvent
{
public:
    explicit KESTreasureDataEventBase(std::string argName) : name(std::move(argName)) {}
    const std::string& tdEventName() const override { return name; }
    /// Adds the parameters that are common to all events. An override calls this first, so that its own keys
    /// win.
    void FillTreasureDataParams(JsonObject& params) const override;

private:
    std::string name;
};

class KESFirebaseAnalyticsEventBase : public KESIFirebaseAnalyticsEvent
{
public:
    explicit KESFirebaseAnalyticsEventBase(std::string argName) : name(std::move(argName)) {}
    const std::string& firebaseAnalyticsEventName() const override { return name; }
    void FillFirebaseAnalyticsParams(EventParameters&) const override {}

private:
    std::string name;
};

class KESAppsFlyerEventBase : public KESIAppsFlyerEvent
{
public:
    explicit KESAppsFlyerEventBase(std::string argName) : name(std::move(argName)) {}
    const std::string& appsFlyerEventName() const override { return name; }
    void FillAppsFlyerParams(EventParameters&) const override {}

private:
    std::string name;
};

class KESFlurryTdEventBase : public KESFlurryEventBase, public KESTreasureDataEventBase
{
public:
    KESFlurryTdEventBase(std::string flurryName, std::string tdName)
        : KESFlurryEventBase(std::move(flurryName)), KESTreasureDataEventBase(std::move(tdName))
    {
    }
    explicit KESFlurryTdEventBase(const std::string& argName) : KESFlurryTdEventBase(argName, argName) {}
};

class KESFaAfEventBase : public KESFirebaseAnalyticsEventBase, public KESAppsFlyerEventBase
{
public:
    KESFaAfEventBase(std::string firebaseName, std::string appsFlyerName)
        : KESFirebaseAnalyticsEventBase(std::move(firebaseName)),
          KESAppsFlyerEventBase(std::move(appsFlyerName))
    {
    }
};

} // namespace vorpex

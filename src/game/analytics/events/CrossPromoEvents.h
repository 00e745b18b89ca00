// The promotion of the maker's other apps. Only Treasure Data gets the parameters.
#pragma once

#include "platform/base/Text.h"
#include "services/analytics/FixedEvents.h"

namespace vorpex::BubbleAnalyticEvents
{

/// The assignments tell which app stands at which placement tag.
class TrayImpressionEvent : public FixedFlurryTdEvent
{
protected:
    // Protected, because the derived types supply the event name that tells the trays apart.
    TrayImpressionEvent(const std::string& argName, const EventParameters& assignments)
        : FixedFlurryTdEvent(argName)
    {
        // The whole key is lowered, so a tag "Slot1" is sent as "parameter_slot1". Tags that
        // differ only in case share one key, and the later one holds.
        for (const auto& [tag, appName] : assignments)
            tdParams[ToLowerAscii("parameter_" + tag)] = appName;
        // An assignment tagged "cp_animation", in any case, has set this key in the loop above.
        // The default fills in only when there was none.
        if (!tdParams.contains("parameter_cp_animation"))
            tdParams["parameter_cp_animation"] = "Scroll";
    }
};

struct CrossPromoTrayImpression : TrayImpressionEvent {
    explicit CrossPromoTrayImpression(const EventParameters& assignments)
        : TrayImpressionEvent("CP_Tray_Impression", assignments)
    {
    }
};

struct CrossPromoResultsTrayImpression : TrayImpressionEvent {
    explicit CrossPromoResultsTrayImpression(const EventParameters& assignments)
        : TrayImpressionEvent("CP_Results_Tray_Impression", assignments)
    {
    }
};

// The empty last list holds Flurry's parameters, so the tag and the app name stay out of them.
struct CrossPromoTrayClick : FixedFlurryTdEvent {
    CrossPromoTrayClick(std::string_view placementTag, std::string_view appName)
        : FixedFlurryTdEvent("CP_Tray_Click",
                             {{"parameter_placementtag", placementTag}, {"parameter_appname", appName}}, {})
    {
    }
};

// Has the same keys as CrossPromoTrayClick, so only the event name says which tray was tapped.
struct CrossPromoResultsTrayClick : FixedFlurryTdEvent {
    CrossPromoResultsTrayClick(std::string_view placementTag, std::string_view appName)
        : FixedFlurryTdEvent("CP_Results_Tray_Click",
                             {{"parameter_placementtag", placementTag}, {"parameter_appname", appName}}, {})
    {
    }
};

struct CrossPromoTrayScrolled : KESFlurryTdEventBase {
    CrossPromoTrayScrolled() : KESFlurryTdEventBase("TrayScroll") {}
};

struct CrossPromoBurstImpression : FixedFlurryTdEvent {
    explicit CrossPromoBurstImpression(std::string_view appName)
        : FixedFlurryTdEvent("CP_Prompt", {{"parameter_appname", appName}}, {})
    {
    }
};

// Uses the same key as CrossPromoBurstImpression, so prompts and taps can be compared for each
// app.
struct CrossPromoBurstTryNow : FixedFlurryTdEvent {
    explicit CrossPromoBurstTryNow(std::string_view appName)
        : FixedFlurryTdEvent("CP_Prompt_TryNow", {{"parameter_appname", appName}}, {})
    {
    }
};

} // namespace vorpex::BubbleAnalyticEvents

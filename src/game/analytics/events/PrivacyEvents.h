// Consent, and the player's requests about their data.
#pragma once

#include "services/analytics/FixedEvents.h"

namespace vorpex::BubbleAnalyticEvents
{

// `didDeclineFirst` travels as text: true gives "yes", false gives "no". LogConsentAcknowledged
// sends this event only when the flag handler doesn't report CCPA.
struct GdprConfirm : FixedFlurryTdEvent {
    explicit GdprConfirm(bool didDeclineFirst)
        : FixedFlurryTdEvent("gdpr_confirm",
                             {{"parameter_gdpr_declinefirst", didDeclineFirst ? "yes" : "no"}}, {})
    {
    }
};

struct CcpaConfirm : KESFlurryTdEventBase {
    CcpaConfirm() : KESFlurryTdEventBase("CCPAConfirm") {}
};

struct GdprPortabilitySubmit : KESFlurryTdEventBase {
    GdprPortabilitySubmit() : KESFlurryTdEventBase("gdpr_portability_submit") {}
};

// Goes out as "CCPADataRequest", so searching the reports for the type's name finds nothing.
struct CcpaPortabilitySubmit : KESFlurryTdEventBase {
    CcpaPortabilitySubmit() : KESFlurryTdEventBase("CCPADataRequest") {}
};

// The text runs opposite to the flag: an opt-out, true, gives "CCPANoData", and false gives
// "CCPAYesData".
struct CCPAStatusChange : FixedFlurryTdEvent {
    explicit CCPAStatusChange(bool hasUserOptedOut)
        : FixedFlurryTdEvent("CCPAStatusChange",
                             {{"data_rights", hasUserOptedOut ? "CCPANoData" : "CCPAYesData"}})
    {
    }
};

} // namespace vorpex::BubbleAnalyticEvents

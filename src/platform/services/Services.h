#pragma once

#include "platform/services/AdParameterService.h"
#include "platform/services/AdService.h"
#include "platform/services/AnalyticsServices.h"
#include "platform/services/AttributionService.h"
#include "platform/services/CrashReportService.h"
#include "platform/services/EventUploadService.h"
#include "platform/services/NotificationService.h"
#include "platform/services/RemoteConfigurationService.h"
#include "platform/services/StoreReviewService.h"
#include "platform/services/SupportDeskService.h"

#include <memory>

namespace vorpex
{

/// Everything outside the game that it talks to. Each service is reached through its interface alone.
/// Whatever a service answers arrives in a later frame, exactly once.
struct Services {
    std::unique_ptr<AdService> ads;
    std::unique_ptr<AdParameterService> adParameters;
    std::unique_ptr<EventUploadService> eventUpload;
    std::unique_ptr<RemoteConfigurationService> remoteConfiguration;
    std::unique_ptr<EventDataService> eventData;
    std::unique_ptr<SessionAnalyticsService> sessionAnalytics;
    std::unique_ptr<AppAnalyticsService> appAnalytics;
    std::unique_ptr<AttributionService> attribution;
    std::unique_ptr<CrashReportService> crashReports;
    std::unique_ptr<SupportDeskService> supportDesk;
    std::unique_ptr<NotificationService> notifications;
    std::unique_ptr<StoreReviewService> storeReview;

    /// Stand-ins on this machine: they need no network, do what "services" in the settings says, and write
    /// every call to `vorpex-services.log` in the data folder.
    static Services Local();

    /// The services that the game uses: the local stand-ins, unless a test replaces them.
    static Services& Current();
};

} // namespace vorpex

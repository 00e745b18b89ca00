// The stand-ins for analytics, attribution and crash reports.
//
// Each obeys a setting such as `services.eventData.behaviour` (StandInBehaviour.h), and answers on another
// thread.
#pragma once

#include "platform/services/AnalyticsServices.h"
#include "platform/services/AttributionService.h"
#include "platform/services/CrashReportService.h"

#include <memory>

namespace vorpex
{

std::unique_ptr<EventDataService> MakeLocalEventData();
std::unique_ptr<SessionAnalyticsService> MakeLocalSessionAnalytics();
std::unique_ptr<AppAnalyticsService> MakeLocalAppAnalytics();
std::unique_ptr<AttributionService> MakeLocalAttribution();
std::unique_ptr<CrashReportService> MakeLocalCrashReports();

} // namespace vorpex

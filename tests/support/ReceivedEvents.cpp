/*
 * Turns the service log into lists of calls and events for one service at a time. TakeCalls reads
 * the whole log, skips what it has already handed out for that service and keeps the lines with
 * its prefix; Take parses those into a name and parameters, and TakeNames drops the parameters. As
 * all three go through TakeCalls, they share one reading position per service, and what one has
 * taken the others no longer see.
 */
#include "support/ReceivedEvents.h"

#include "core/device/KESUserDeviceInfo.h"
#include "core/remote/KESFirebaseHandler.h"
#include "platform/base/Text.h"
#include "platform/device/MainThread.h"
#include "platform/services/LocalAnalytics.h"
#include "platform/services/ServiceLog.h"
#include "platform/services/Services.h"
#include "services/analytics/KESFirebaseCrashlytics.h"

#include <utility>

namespace vorpex
{

ReceivedEvents::ReceivedEvents()
{
    BeginNewRun();
}

ReceivedEvents::~ReceivedEvents()
{
    // The settings come last, so that changes made by answers still waiting in the main thread's
    // queue are overwritten too.
    BeginNewRun();
    Settings::Shared() = settingsBefore;
}

void ReceivedEvents::BeginNewRun()
{
    MainThread::RunPosted(); // answers that are meant for the run before
    KESFirebaseHandler::Reset();
    KESFirebaseCrashlytics::Reset();
    KESUserDeviceInfo::Reset();
    Services& services = Services::Current();
    services.eventData = MakeLocalEventData();
    services.sessionAnalytics = MakeLocalSessionAnalytics();
    services.appAnalytics = MakeLocalAppAnalytics();
    services.attribution = MakeLocalAttribution();
    services.crashReports = MakeLocalCrashReports();
}

void ReceivedEvents::StartBackEnd()
{
    KESFirebaseCrashlytics::Initialize();
    // Registered before Initialize, so that the crash reports can't miss the notification.
    KESFirebaseHandler::AddOnFirebaseInitializedListener(
        Bind<&KESFirebaseCrashlytics::OnFirebaseInitialized>());
    KESFirebaseHandler::Initialize();
}

std::vector<std::string> ReceivedEvents::TakeCalls(Service service)
{
    constexpr std::string_view PREFIXES[] = {
        "event data: ", "session analytics: ", "app analytics: ", "attribution: ", "crash reports: "};
    // The prefixes stand in the order of the enum Service, whose value is the index. A new service
    // needs its prefix at the same place.
    const std::string_view prefix = PREFIXES[static_cast<int>(service)];
    const std::string log = ReadServiceLog();
    std::vector<std::string> calls;
    // With 200 bytes taken and a log of 300, exchange returns 200 and stores 300, so only the last
    // 100 bytes are split. The log may only grow: substr throws when the stored position lies
    // beyond its end.
    for (const std::string& line : Split(log.substr(std::exchange(takenBytes[service], log.size())), '\n'))
        if (line.starts_with(prefix))
            calls.push_back(line.substr(prefix.size()));
    return calls;
}

std::vector<ReceivedEvents::Event> ReceivedEvents::Take(Service service)
{
    std::vector<Event> events;
    for (const std::string& call : TakeCalls(service)) {
        // `Start {"Games":"0"}` is cut into "Start" and the JSON after it. Calls without
        // parameters, such as "start session", are no events and are left out.
        const std::size_t nameEnd = call.find(" {");
        if (nameEnd == call.npos)
            continue;
        Json parameters = Json::Parse(call.substr(nameEnd));
        // A text under this key takes the place of the name before the brace.
        std::string name = parameters["td_session_event"].TextOr(call.substr(0, nameEnd));
        events.push_back({std::move(name), std::move(parameters)});
    }
    return events;
}

std::vector<std::string> ReceivedEvents::TakeNames(Service service)
{
    std::vector<std::string> names;
    for (const Event& event : Take(service))
        names.push_back(event.name);
    return names;
}

} // namespace vorpex

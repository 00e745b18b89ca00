// What the analytics services have received, read from the log of their stand-ins.
#pragma once

#include "platform/base/Json.h"
#include "platform/device/Settings.h"

#include <map>
#include <string>
#include <vector>

namespace vorpex
{

/// Make it before the game starts, and give the game a data folder of its own. The analytics services begin
/// anew, and the settings are put back at the end.
///
/// On a first start, events reach the services after seven seconds of game time: wait until
/// `KESAnalyticsManager::instance->IsInitialized()`.
class ReceivedEvents
{
public:
    enum class Service { TreasureData, Flurry, Firebase, AppsFlyer, CrashReports };
    struct Event {
        std::string name;
        Json parameters;
    };

    ReceivedEvents();
    ~ReceivedEvents();
    ReceivedEvents(const ReceivedEvents&) = delete;

    /// For a game that starts without its loading screen. Until the next frame, Firebase and the crash
    /// reports get nothing.
    static void StartBackEnd();
    /// Forgets what a program keeps until it ends, for its second start within one test.
    static void BeginNewRun();

    // Each answers what the service has got since one of them last asked for it.
    std::vector<Event> Take(Service service);
    std::vector<std::string> TakeNames(Service service);
    /// All calls, not only events: "start session", `Start {"Games":"0"}`.
    std::vector<std::string> TakeCalls(Service service);

private:
    Settings settingsBefore = Settings::Shared();
    std::map<Service, std::size_t> takenBytes;
};

} // namespace vorpex

/*
 * Asks a server for the time and keeps it running between answers. Each good answer is stored
 * along with the boot clock's reading at that moment, and CurrentUtcTime adds what has passed
 * since; before the first one it uses the device's time. _lastRequestSucceeded tells how the
 * latest request ended and decides whether callers are served at once or need a fetch.
 */
#include "services/web/KESServerTimeManager.h"

#include "core/time/KESDateTime.h"
#include "platform/base/Numbers.h"
#include "platform/device/Settings.h"
#include "services/web/KESNetworkingManager.h"

#include <ctime>

namespace vorpex
{

VORPEX_COMPONENT(KESServerTimeManager);

namespace
{

/// Unlike the frames' time, it goes on while the game is in the background and while the device sleeps.
TimeSpan TimeSinceBoot()
{
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    // A tick is 100 nanoseconds, so what is left below that is cut off.
    return {now.tv_sec * TimeSpan::TICKS_PER_SECOND + now.tv_nsec / 100};
}

/// "<string>1710097200</string>", with anything around it.
std::optional<std::int64_t> UnixSecondsIn(std::string_view reply)
{
    constexpr std::string_view OPENING_TAG = "<string>";
    const std::size_t opening = reply.find(OPENING_TAG);
    const std::size_t closing = reply.find("</string>");
    // A missing opening tag is caught here too, since npos is greater than any position.
    if (closing == reply.npos || opening > closing)
        return std::nullopt;
    // Cut at the closing tag first, while its position still holds, and then past the opening one:
    // in the example above closing is 18, and dropping 8 characters leaves the ten digits.
    return ParseLong(reply.substr(0, closing).substr(opening + OPENING_TAG.size()));
}

} // namespace

DateTime KESServerTimeManager::CurrentUtcTime() const
{
    // If 19:00:00 was stored at 500 seconds after boot, then at 530 seconds this gives 19:00:30,
    // even if the user has changed the device's clock.
    return serverTime ? *serverTime + (TimeSinceBoot() - lastServerRequestTime) : KESDateTime::UtcNow();
}

void KESServerTimeManager::FetchLatestTime(const TimeRequestCompleted& callback)
{
    const auto handle = [this, callback](const KESRESTResponse& response) {
        // Goes before the callback, which is given the state that this call updates. The callback
        // also runs after a failure, with false.
        HandleTimeRequestRESTResponse(response);
        callback(LocalServerTime(), _lastRequestSucceeded);
    };
    GetCurrentTimeAsynch({*this, handle});
}

void KESServerTimeManager::FetchLatestTimeIfNeeded()
{
    if (!_lastRequestSucceeded)
        FetchLatestTime();
}

void KESServerTimeManager::PerformTimeDependentAction(const TimeRequestCompleted& action)
{
    if (_lastRequestSucceeded)
        return action(LocalServerTime(), true);
    FetchLatestTime([action](DateTime time, bool hasSucceeded) {
        // After a failure the action gets an empty DateTime, not a time from an earlier answer or
        // the device.
        action(hasSucceeded ? time : DateTime(), hasSucceeded);
    });
}

std::shared_ptr<KESRESTRequest> KESServerTimeManager::GetCurrentTimeAsynch(RESTResponseHandler handler)
{
    const Settings& settings = Settings::Shared();
    return KESNetworkingManager::ExecuteAsyncRESTRequest(KESRESTMethod::GET,
                                                         settings.Text("web.time.baseUrl"),
                                                         settings.Text("web.time.path"), std::move(handler));
}

void KESServerTimeManager::HandleTimeRequestRESTResponse(const KESRESTResponse& response)
{
    const auto seconds = response.IsCompleted() ? UnixSecondsIn(response.content) : std::nullopt;
    // Set on failure as well, so a failed request makes the next time-dependent action fetch
    // again. The stored time stays, and CurrentUtcTime goes on from it.
    _lastRequestSucceeded = seconds.has_value();
    if (!seconds)
        return;
    serverTime = DateTime::FromUnixSeconds(*seconds);
    // Belongs to serverTime: the two must change together, or the time that has passed is counted
    // from the wrong moment.
    lastServerRequestTime = TimeSinceBoot();
}

} // namespace vorpex

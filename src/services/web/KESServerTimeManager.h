// The time by the maker's server, for what mustn't follow a clock that the player can set.
#pragma once

#include "core/managers/KESSingletonBehaviour.h"
#include "core/time/KESITimeProvider.h"
#include "services/web/KESRESTRequest.h"

#include <optional>

namespace vorpex
{

/// Asks once at the start, at the address under "web.time" in the settings, and counts on from the answer.
class KESServerTimeManager : public KESSingletonManagerBehaviour<KESServerTimeManager>,
                             public KESITimeProvider
{
public:
    /// Gets the server's time at its last answer, in local time, and whether the last request succeeded.
    using TimeRequestCompleted = Listener<DateTime, bool>;

    // The device's own time until the server has answered.
    DateTime currentTime() const override { return CurrentUtcTime().ToLocalTime(); }
    DateTime CurrentUtcTime() const;

    bool hasEverReceivedServerTime() const { return serverTime.has_value(); }
    bool lastRequestSucceeded() const { return _lastRequestSucceeded; }

    /// After a failure the earlier answer stays in use.
    void FetchLatestTime(const TimeRequestCompleted& callback = {});
    void FetchLatestTimeIfNeeded();
    /// Runs the action at once when the last request succeeded, else after a new one. A failure brings the
    /// zero date.
    void PerformTimeDependentAction(const TimeRequestCompleted& action);

    void DoFirstUpdate() override {}
    void DoUpdate(const KESTimeVals&) override {}

protected:
    void OnStarted() override { FetchLatestTimeIfNeeded(); }

private:
    static std::shared_ptr<KESRESTRequest> GetCurrentTimeAsynch(RESTResponseHandler handler);
    void HandleTimeRequestRESTResponse(const KESRESTResponse& response);
    DateTime LocalServerTime() const { return serverTime ? serverTime->ToLocalTime() : DateTime(); }

    std::optional<DateTime> serverTime; // UTC
    TimeSpan lastServerRequestTime;     // since the device was switched on
    bool _lastRequestSucceeded = false;
};

} // namespace vorpex

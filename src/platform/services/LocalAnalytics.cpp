/*
 * Stands in for five services by writing their calls to the log under a name for each service. A
 * shared base builds the settings key, asks for the behaviour anew whenever a call depends on it,
 * and sends the answers from another thread. Each class adds the little state that later calls
 * look at, such as a session id, or whether events are taken at the moment. An event therefore
 * passes first the check of that state and of the behaviour, then WriteEvent, and ends as one line
 * in the log. The functions at the end hand the classes out as their interfaces.
 */
#include "platform/services/LocalAnalytics.h"

#include "platform/base/DateTime.h"
#include "platform/base/Text.h"
#include "platform/device/DeviceFacts.h"
#include "platform/services/ServiceLog.h"
#include "platform/services/StandInBehaviour.h"

#include <atomic>

namespace vorpex
{
namespace
{

/// What the stand-ins of this file share: a name in the log, and a behaviour from the settings.
class AnalyticsStandIn : public Referable
{
protected:
    // The log name is kept as a view and not copied, so it must outlive the object; the classes
    // below pass literals. The settings name is built into a new string: "eventData" gives
    // "services.eventData.behaviour".
    AnalyticsStandIn(std::string_view argLogName, const std::string& settingsName)
        : logName(argLogName), behaviourKey("services." + settingsName + ".behaviour")
    {
    }

    bool Fails() const { return ReadStandInBehaviour(behaviourKey) == StandInBehaviour::Fails; }
    bool Answers() const { return DoesAnswer(ReadStandInBehaviour(behaviourKey)); }

    void Write(const std::string& call) const { LogServiceCall(logName, call); }
    // Writes the event's name, a space and the parameters as one JSON object, whose values are all
    // texts.
    void WriteEvent(const std::string& event, const EventParameters& parameters) const
    {
        JsonObject object;
        for (const auto& [name, value] : parameters)
            object[name] = value;
        Write(event + " " + Json(std::move(object)).Write());
    }
    // Picks the text now, on the caller's thread, so a setting that changes later doesn't alter an
    // answer under way. The listener and the text are captured as copies, because the references
    // may be gone when the other thread runs. An empty listener, or a behaviour that doesn't
    // answer, gets nothing.
    void Answer(const Listener<const std::string&>& listener, const std::string& whenWorking,
                const std::string& whenFailing) const
    {
        if (listener && Answers())
            AnswerFromOtherThread([listener, text = Fails() ? whenFailing : whenWorking] { listener(text); });
    }

private:
    std::string_view logName;
    std::string behaviourKey;
};

// Keeps one session for all tables: a second StartSession replaces the id, and EndSession clears
// it whatever table it names.
class LocalEventData : public EventDataService, public AnalyticsStandIn
{
public:
    LocalEventData() : AnalyticsStandIn("event data", "eventData") {}

    void Start(const std::string&) override { Write("start"); }
    void AppendColumn(Column column) override
    {
        // Indexed by the enumerator's value, so the names must stay in the order of Column, with
        // one for each: UserId is 2 and gives "user id".
        constexpr const char* NAMES[] = {"app information", "record id", "user id", "model information",
                                         "locale"};
        Write(std::string("append ") + NAMES[static_cast<int>(column)]);
    }
    void AppendUploadTime(const std::string& columnName) override { Write("append " + columnName); }
    void RetryFailedUploads() override { Write("retry failed uploads"); }
    void TrackAppLifecycle() override { Write("track the app's life cycle"); }
    void StartSession(const std::string& database, const std::string& table) override
    {
        // The counter keeps ids apart even if two sessions start at the same tick: the first ends
        // in "-1", the next in "-2". It isn't reset when a session ends.
        sessionId = std::to_string(Clock::UtcNow().Ticks()) + "-" + std::to_string(++numSessions);
        Write("start session " + sessionId + " for " + database + "." + table);
    }
    void EndSession(const std::string&, const std::string&) override
    {
        // Logged before the id is cleared, or the line would lack it. Afterwards SessionId() is
        // empty until the next start.
        Write("end session " + sessionId);
        sessionId.clear();
    }
    std::string SessionId() const override { return sessionId; }
    std::string UserId() const override { return DeviceFacts::Current().deviceId; }
    void AddRecord(const std::string& database, const std::string& table, const JsonObject& record,
                   Listener<const std::string&> onDone) override
    {
        // A refused record leaves no line in the log, but its listener still goes through
        // Answer(). There an empty text means stored, as the interface demands.
        if (!Fails())
            Write(database + "." + table + " " + Json(record).Write());
        Answer(onDone, "", "The record was refused.");
    }
    void Upload() override { Write("upload"); }
    void Stop() override { Write("stop, and forget what waits"); }

private:
    std::string sessionId;
    int numSessions = 0;
};

class LocalSessionAnalytics : public SessionAnalyticsService, public AnalyticsStandIn
{
public:
    LocalSessionAnalytics() : AnalyticsStandIn("session analytics", "sessionAnalytics") {}

    // The session isn't active yet when this returns. The flag is set later from the other thread,
    // and not at all if the behaviour doesn't answer; until then Log() returns false.
    void StartSession(const std::string&, Location location) override
    {
        Write(location == Location::Reported ? "start session" : "start session, without location");
        if (Answers())
            AnswerFromOtherThread({*this, [this] { isActive = true; }});
    }
    bool IsSessionActive() const override { return isActive; }
    bool Log(const std::string& event, const EventParameters& parameters) override
    {
        if (!isActive || Fails())
            return false;
        WriteEvent(event, parameters);
        return true;
    }
    void SetSaleOptOut(bool isOptedOut) override { Write(isOptedOut ? "forbid sale" : "allow sale"); }
    void Stop() override
    {
        isActive = false;
        Write("stop");
    }

private:
    // Atomic because the answering thread sets it while callers read it.
    std::atomic<bool> isActive = false;
};

class LocalAppAnalytics : public AppAnalyticsService, public AnalyticsStandIn
{
public:
    LocalAppAnalytics() : AnalyticsStandIn("app analytics", "appAnalytics") {}

    void SetCollecting(bool collecting) override
    {
        isCollecting = collecting;
        Write(isCollecting ? "collect" : "collect nothing");
    }
    void SetUserProperty(const std::string& name, const std::string& value) override
    {
        Write("user's " + name + " = " + value);
    }
    void AllowAdPersonalization(bool isAllowed) override
    {
        Write(isAllowed ? "personalize ads" : "don't personalize ads");
    }
    void ResetData() override { Write("forget what was collected"); }
    // Only events heed the collecting flag; properties and the other calls are logged regardless.
    void Log(const std::string& event, const EventParameters& parameters) override
    {
        if (isCollecting && !Fails())
            WriteEvent(event, parameters);
    }
    void RequestInstanceId(Listener<const std::string&> onAnswer) override
    {
        // A failing service answers with an empty id, which the interface defines as having none.
        Answer(onAnswer, DeviceFacts::Current().deviceId, "");
    }

private:
    bool isCollecting = true;
};

// Drops events until Start() and again after Stop(), without telling the caller.
class LocalAttribution : public AttributionService, public AnalyticsStandIn
{
public:
    LocalAttribution() : AnalyticsStandIn("attribution", "attribution") {}

    void Initialize(const std::string&, const std::string& appId) override
    {
        Write("initialize for " + appId);
    }
    void SetSharingFilter(const std::vector<std::string>& partners) override
    {
        Write("share nothing with: " + Join(partners, ", "));
    }
    void SetCustomerId(const std::string& id) override { Write("customer " + id); }
    void SetMinimumSecondsBetweenSessions(int seconds) override
    {
        Write("at least " + std::to_string(seconds) + " s between sessions");
    }
    void Start() override
    {
        isStopped = false;
        Write("start");
        // The list is chosen by the same question that Answer() asks for the text, so the two
        // match: a working service tells onConversionData "organic installation", a failing one
        // tells onConversionDataFailed that the server can't be reached. The captured reference is
        // to a member, so it is valid as long as this object.
        auto& event = Fails() ? onConversionDataFailed : onConversionData;
        Answer({*this, [&event](const std::string& text) { event(text); }}, "organic installation",
               "The server can't be reached.");
    }
    void Stop() override
    {
        isStopped = true;
        Write("stop");
    }
    bool IsStopped() const override { return isStopped; }
    void Send(const std::string& event, const EventParameters& parameters) override
    {
        if (!isStopped && !Fails())
            WriteEvent(event, parameters);
    }
    std::string Id() const override { return DeviceFacts::Current().deviceId; }
    void WriteLog(const std::string& tag, const std::string& text) override { Write(tag + ": " + text); }

private:
    bool isStopped = true;
};

class LocalCrashReports : public CrashReportService, public AnalyticsStandIn
{
public:
    LocalCrashReports() : AnalyticsStandIn("crash reports", "crashReports") {}

    void Start(Listener<const std::string&> onStarted) override { Answer(onStarted, "", "Unavailable"); }
    void SetCollecting(bool collecting) override { isCollecting = collecting; }
    // Exceptions and keys come through here as well, so none of them is written before
    // SetCollecting(true).
    void Log(const std::string& line) override
    {
        if (isCollecting)
            Write(line);
    }
    void RecordException(const std::string& description) override { Log("exception: " + description); }
    void SetKey(const std::string& key, const std::string& value) override { Log(key + " = " + value); }

private:
    std::atomic<bool> isCollecting = false; // errors of other threads are reported too
};

} // namespace

// The classes above are visible in this file only, so other code gets them through these
// functions. The caller owns the result and deletes it through the interface's virtual destructor.
std::unique_ptr<EventDataService> MakeLocalEventData()
{
    return std::make_unique<LocalEventData>();
}

std::unique_ptr<SessionAnalyticsService> MakeLocalSessionAnalytics()
{
    return std::make_unique<LocalSessionAnalytics>();
}

std::unique_ptr<AppAnalyticsService> MakeLocalAppAnalytics()
{
    return std::make_unique<LocalAppAnalytics>();
}

std::unique_ptr<AttributionService> MakeLocalAttribution()
{
    return std::make_unique<LocalAttribution>();
}

std::unique_ptr<CrashReportService> MakeLocalCrashReports()
{
    return std::make_unique<LocalCrashReports>();
}

} // namespace vorpex

/*
 * Answers for an ad parameter service and an event upload service without a network, and holds the
 * switch that they share. Parameters come from the settings, but only once a Fetch has been
 * answered; events are logged and counted, not kept. Both send their answers through
 * AnswerFromAdThread, which looks up the configured behaviour and drops the answer if that is
 * silent or hanging.
 */
#include "platform/services/ads/LocalAdvertising.h"

#include "platform/base/Numbers.h"
#include "platform/device/Settings.h"
#include "platform/services/ServiceLog.h"

namespace vorpex
{
namespace
{

class LocalAdParameters : public AdParameterService, public Referable
{
public:
    // Until the answer comes, the getters give their fallbacks, also during a second Fetch. If
    // advertising doesn't answer, `areThere` stays false and `onReady` is never called.
    void Fetch(const std::string& paramsName, Listener<> onReady) override
    {
        LogServiceCall("ad parameters", "fetch for " + paramsName);
        areThere = false;
        AnswerFromAdThread({*this, [this, onReady] {
                                areThere = true;
                                onReady();
                            }});
    }
    std::string Text(std::string_view key, std::string_view fallback) const override
    {
        // Null gives the fallback and text is returned as it is; other values are written out as
        // JSON, so the number 5 becomes "5".
        const Json& value = Value(key);
        return value.IsNull() || value.AsText() ? value.TextOr(fallback) : value.Write();
    }
    int Int(std::string_view key, int fallback) const override
    {
        // Numbers may also be given as text: "12" gives 12, and text that ParseInt turns down
        // gives the fallback.
        const Json& value = Value(key);
        return value.AsText() ? ParseInt(*value.AsText()).value_or(fallback) : value.IntOr(fallback);
    }
    bool Bool(std::string_view key, bool fallback) const override { return Value(key).BoolOr(fallback); }
    std::string ArrayText(std::string_view key, std::string_view fallback) const override
    {
        // An array is wrapped in an object: [1,2] becomes {"arraydata":[1,2]}. Anything else is
        // treated as plain text.
        const Json& value = Value(key);
        return value.AsArray() ? Json(JsonObject{{"arraydata", value}}).Write() : value.TextOr(fallback);
    }

private:
    const Json& Value(std::string_view key) const
    {
        // Static, because a reference to it is returned and has to outlive the call.
        static const Json none;
        return areThere ? Settings::Shared()["services.adParameters"][key] : none;
    }

    bool areThere = false;
};

class LocalEventUpload : public EventUploadService
{
public:
    void SetEndpoint(const std::string& address) override { Log("endpoint " + address); }
    void SetLogging(bool isOn) override { Log(isOn ? "logging on" : "logging off"); }
    // The size is threshold and switch in one: 0 or less turns automatic uploads off.
    void EnableAutoUpload(int maxCacheSize) override { numAutoUploads = maxCacheSize; }
    bool IsAutoUploadEnabled() const override { return numAutoUploads > 0; }
    bool Open(const std::string& database, const std::string& table, const std::string& appName) override
    {
        Log("open " + database + "." + table + " for " + appName);
        // Only failing makes this false; a silent or hanging service still opens.
        return CurrentAdBehaviour() != StandInBehaviour::Fails;
    }
    void SetUploadListener(Listener<bool> listener) override { onUploaded = std::move(listener); }
    void AddEvent(const std::string& table, const JsonObject& event) override
    {
        Log(table + " " + Json(event).Write());
        // The count comes first, so events also add up while automatic upload is off. With a limit
        // of 3, the third event uploads; if 5 were already waiting when the limit was set, the
        // next one does.
        if (++numWaiting >= numAutoUploads && IsAutoUploadEnabled())
            Upload();
    }
    void StartSession(const std::string& table) override { Log("start session in " + table); }
    void EndSession(const std::string& table) override { Log("end session in " + table); }
    void Upload() override
    {
        Log("upload");
        numWaiting = 0;
        // The outcome is settled now, not when the answer is delivered, and goes to the listener
        // set at this moment. The count restarts at 0 either way.
        const bool hasSucceeded = CurrentAdBehaviour() != StandInBehaviour::Fails;
        AnswerFromAdThread([listener = onUploaded, hasSucceeded] { listener(hasSucceeded); });
    }

private:
    static void Log(const std::string& call) { LogServiceCall("event upload", call); }

    Listener<bool> onUploaded;
    int numAutoUploads = 0;
    int numWaiting = 0;
};

} // namespace

std::unique_ptr<AdParameterService> MakeLocalAdParameters()
{
    return std::make_unique<LocalAdParameters>();
}

std::unique_ptr<EventUploadService> MakeLocalEventUpload()
{
    return std::make_unique<LocalEventUpload>();
}

StandInBehaviour CurrentAdBehaviour()
{
    return ReadStandInBehaviour("services.ads.behaviour");
}

bool DoesAdvertisingAnswer()
{
    return DoesAnswer(CurrentAdBehaviour());
}

// The behaviour is checked at the time of the call. An answer held back here is dropped, not
// delivered later.
void AnswerFromAdThread(Listener<> answer)
{
    if (DoesAdvertisingAnswer())
        AnswerFromOtherThread(std::move(answer));
}

} // namespace vorpex

#include "platform/services/ads/LocalAdvertising.h"

#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "platform/device/Settings.h"
#include "platform/services/ServiceLog.h"

#include <future>

namespace vorpex
{

namespace
{

class LocalAdParameters : public AdParameterService, public Referable
{
public:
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
        const Json& value = Value(key);
        return value.IsNull() || value.AsText() ? value.TextOr(fallback) : value.Write();
    }
    int Int(std::string_view key, int fallback) const override
    {
        const Json& value = Value(key);
        return value.AsText() ? ParseInt(*value.AsText()).value_or(fallback) : value.IntOr(fallback);
    }
    bool Bool(std::string_view key, bool fallback) const override { return Value(key).BoolOr(fallback); }
    std::string ArrayText(std::string_view key, std::string_view fallback) const override
    {
        const Json& value = Value(key);
        return value.AsArray() ? Json(JsonObject{{"arraydata", value}}).Write() : value.TextOr(fallback);
    }

private:
    const Json& Value(std::string_view key) const
    {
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
    void EnableAutoUpload(int maxCacheSize) override { autoUploadCount = maxCacheSize; }
    bool IsAutoUploadEnabled() const override { return autoUploadCount > 0; }
    bool Open(const std::string& database, const std::string& table, const std::string& appName) override
    {
        Log("open " + database + "." + table + " for " + appName);
        return CurrentAdBehaviour() != AdBehaviour::Fails;
    }
    void SetUploadListener(Listener<bool> listener) override { onUploaded = std::move(listener); }
    void AddEvent(const std::string& table, const JsonObject& event) override
    {
        Log(table + " " + Json(event).Write());
        if (++waitingCount >= autoUploadCount && IsAutoUploadEnabled())
            Upload();
    }
    void StartSession(const std::string& table) override { Log("start session in " + table); }
    void EndSession(const std::string& table) override { Log("end session in " + table); }
    void Upload() override
    {
        Log("upload");
        waitingCount = 0;
        const bool hasSucceeded = CurrentAdBehaviour() != AdBehaviour::Fails;
        AnswerFromAdThread([listener = onUploaded, hasSucceeded] { listener(hasSucceeded); });
    }

private:
    static void Log(const std::string& call) { LogServiceCall("event upload", call); }

    Listener<bool> onUploaded;
    int autoUploadCount = 0;
    int waitingCount = 0;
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

AdBehaviour CurrentAdBehaviour()
{
    const std::string name = Settings::Shared().Text("services.ads.behaviour", "works");
    for (const EnumName& row : EnumNames<AdBehaviour>::rows)
        if (EqualsIgnoringCase(row.name, name))
            return static_cast<AdBehaviour>(row.value);
    LogError("services.ads.behaviour is \"" + name + "\"; it can be works, silent, fails, skips or hangs.");
    Settings::Shared().Set("services.ads.behaviour", "works"); // told once
    return AdBehaviour::Works;
}

bool DoesAdvertisingAnswer()
{
    const AdBehaviour behaviour = CurrentAdBehaviour();
    return behaviour != AdBehaviour::Silent && behaviour != AdBehaviour::Hangs;
}

void AnswerFromAdThread(Listener<> answer)
{
    if (DoesAdvertisingAnswer())
        MainThread::Post([answer = std::move(answer)] { std::async(std::launch::async, answer).get(); });
}

} // namespace vorpex

#include "platform/services/Services.h"

#include "platform/device/DeviceFacts.h"
#include "platform/device/OpenAddress.h"
#include "platform/device/Settings.h"
#include "platform/services/LocalAnalytics.h"
#include "platform/services/LocalNotifications.h"
#include "platform/services/ServiceLog.h"
#include "platform/services/ads/LocalAdvertising.h"

namespace vorpex
{

namespace
{

/// "services.remoteConfiguration" holds plain values by key.
const JsonObject& ValuesFromSettings(std::string_view key)
{
    static const JsonObject none;
    const JsonObject* values = Settings::Shared()[key].AsObject();
    return values ? *values : none;
}

class LocalRemoteConfiguration : public RemoteConfigurationService
{
public:
    void Configure(std::uint64_t, std::uint64_t, OnDone onDone) override { Succeed("configure", onDone); }
    void Fetch(Interval, OnDone onDone) override { Succeed("fetch", onDone); }
    void Activate(OnDone onDone) override
    {
        active = ValuesFromSettings("services.remoteConfiguration");
        Succeed("activate", onDone);
    }
    OrderedMap<std::string, Value> Values() const override
    {
        OrderedMap<std::string, Value> values;
        for (const auto& [key, value] : active)
            values[key] = Get(key);
        return values;
    }
    Value Get(const std::string& key) const override
    {
        const Json* value = active.Find(key);
        if (!value)
            return {};
        return {value->AsText() ? *value->AsText() : value->Write(), Source::Remote};
    }
    void RequestInstallationId(Listener<const Answer&> onAnswer) override
    {
        AnswerLater(onAnswer, {DeviceFacts::Current().deviceId, {}});
    }
    void RequestToken(Listener<const Answer&> onAnswer) override { AnswerLater(onAnswer, {"local", {}}); }

private:
    static void Succeed(const char* call, const OnDone& onDone)
    {
        LogServiceCall("remote configuration", call);
        AnswerLater(onDone, {});
    }

    JsonObject active;
};

/// Opens the support page that the settings name.
class LocalSupportDesk : public SupportDeskService, public Referable
{
public:
    void Install(const std::string&, const std::string&, const JsonObject&) override { Log("install"); }
    void ShowFaqs(const JsonObject&) override { Show("questions"); }
    void ShowFaqSection(const std::string& section, const JsonObject&) override
    {
        Show("section " + section);
    }
    void ShowFaqPage(const std::string& page, const JsonObject&) override { Show("page " + page); }
    void ShowConversation(const JsonObject&) override { Show("conversation"); }
    void RequestUnreadCount() override
    {
        Report(unreadCountEvent, {{"count", Settings::Shared().Int("services.supportDesk.unreadCount")}});
    }

private:
    static void Log(const std::string& call) { LogServiceCall("support desk", call); }
    void Show(const std::string& what)
    {
        Log("show " + what);
        if (const std::string page = Settings::Shared().Text("services.supportDesk.page"); !page.empty())
            OpenAddress(page);
        Report(sessionStartedEvent);
        Report(sessionEndedEvent);
    }
    void Report(const char* event, const JsonObject& data = {})
    {
        AnswerLater(Listener<>(*this, [this, event, data] { onEvent(event, data); }));
    }
};

/// There is no store here, so the game asks by itself.
class LocalStoreReview : public StoreReviewService
{
public:
    void Prepare(Listener<Result> onPrepared) override { AnswerLater(onPrepared, Result::Unsupported); }
    void Launch(Listener<Result> onClosed) override { AnswerLater(onClosed, Result::Unsupported); }
};

} // namespace

Services Services::Local()
{
    return {MakeLocalAds(),
            MakeLocalAdParameters(),
            MakeLocalEventUpload(),
            std::make_unique<LocalRemoteConfiguration>(),
            MakeLocalEventData(),
            MakeLocalSessionAnalytics(),
            MakeLocalAppAnalytics(),
            MakeLocalAttribution(),
            MakeLocalCrashReports(),
            std::make_unique<LocalSupportDesk>(),
            std::make_unique<LocalNotifications>(),
            std::make_unique<LocalStoreReview>()};
}

Services& Services::Current()
{
    static Services services = Local();
    return services;
}

} // namespace vorpex

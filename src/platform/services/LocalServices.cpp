#include "platform/services/Services.h"

#include "platform/device/DeviceFacts.h"
#include "platform/device/OpenAddress.h"
#include "platform/device/Settings.h"
#include "platform/services/LocalAnalytics.h"
#include "platform/services/LocalNotifications.h"
#include "platform/services/ServiceLog.h"

namespace vorpex
{

namespace
{

/// "services.adParameters" and its like hold plain values by key.
const JsonObject& ValuesFromSettings(std::string_view key)
{
    static const JsonObject none;
    const JsonObject* values = Settings::Shared()[key].AsObject();
    return values ? *values : none;
}

/// Every ad is over in the next frame, and a rewarded one always pays.
class LocalAds : public AdService, public Referable
{
public:
    void Start(const std::string& appName, bool hasConsent, bool isGdprCountry) override
    {
        Log("start for " + appName + (hasConsent ? ", with consent" : ", without consent") +
            (isGdprCountry ? ", GDPR" : ""));
        if (IsInterstitialReady())
            AnswerLater(Listener<>(*this, [this] { onFirstInterstitialReady(); }));
    }
    bool IsInterstitialReady() const override
    {
        return Settings::Shared().Bool("services.ads.interstitials");
    }
    bool IsRewardedReady() const override { return Settings::Shared().Bool("services.ads.rewarded", true); }
    bool IsShowing() const override { return isShowing; }
    bool ShowInterstitial() override
    {
        if (isShowing || !IsInterstitialReady())
            return false;
        Log("show interstitial");
        lastInterstitial = ownNetwork;
        EndLater(false);
        return true;
    }
    bool ShowRewarded(const std::string& tier) override
    {
        if (isShowing || !IsRewardedReady())
            return false;
        Log("show rewarded ad \"" + tier + "\"");
        lastRewarded = ownNetwork;
        EndLater(true);
        return true;
    }
    bool ShowBuiltInRewarded() override { return ShowRewarded("built in"); }
    std::vector<std::string> RewardTiers() const override { return {"local"}; }
    void ActivateRewardTier(const std::string& tier) override { Log("activate tier " + tier); }
    void ShowBanner(BannerPosition) override { Log("show banner"); }
    void HideBanner() override { Log("hide banner"); }
    void SetSound(bool isOn) override { Log(isOn ? "sound on" : "sound off"); }
    void AllowDemographicAds() override { Log("allow demographic ads"); }
    void SetSaleOptOut(bool isOptedOut) override { Log(isOptedOut ? "forbid sale" : "allow sale"); }
    std::string Get(Fact fact) const override
    {
        switch (fact) {
        case Fact::Version:
            return "local";
        case Fact::LastInterstitialNetwork:
            return lastInterstitial;
        case Fact::LastRewardedNetwork:
        case Fact::LastRewardedSource:
            return lastRewarded;
        case Fact::PlayerId:
            return DeviceFacts::Current().deviceId;
        case Fact::LastNetworks:
        case Fact::CachedAds:
        case Fact::PlayerGender:
        case Fact::PlayerAgeRange:
            return {};
        }
        return {};
    }

private:
    static constexpr const char* ownNetwork = "Internal"; // the game tells these from paid ads

    static void Log(const std::string& call) { LogServiceCall("ads", call); }
    void EndLater(bool isRewarded)
    {
        isShowing = true;
        // Apart from each other: the game waits for the end, even when its reward fails.
        if (isRewarded)
            AnswerLater(Listener<>(*this, [this] { onRewarded(0); }));
        AnswerLater(Listener<>(*this, [this] {
            isShowing = false;
            onDismissed();
        }));
    }

    bool isShowing = false;
    std::string lastInterstitial;
    std::string lastRewarded;
};

class LocalAdParameters : public AdParameterService, public Referable
{
public:
    void Fetch(const std::string& appName, Listener<> onReady) override
    {
        LogServiceCall("ad parameters", "fetch for " + appName);
        AnswerLater(Listener<>(*this, [this, onReady] {
            isThere = true;
            onReady();
        }));
    }
    const Json& Get(std::string_view key) const override
    {
        static const Json null;
        const Json* value = isThere ? ValuesFromSettings("services.adParameters").Find(key) : nullptr;
        return value ? *value : null;
    }

private:
    bool isThere = false;
};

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
    return {std::make_unique<LocalAds>(),
            std::make_unique<LocalAdParameters>(),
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

#include "platform/services/ads/LocalAdvertising.h"

#include "platform/base/Format.h"
#include "platform/device/DeviceFacts.h"
#include "platform/device/Settings.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "platform/services/ServiceLog.h"
#include "platform/services/Services.h"
#include "platform/services/ads/LocalAdPanel.h"

#include <array>
#include <optional>

namespace vorpex
{

namespace
{

/// One ad network, "Local", that earns nothing. Its ads are plain panels; it has no offerwall and no native
/// ads.
class LocalAds : public AdService, public Referable
{
public:
    void Start(const Setup& setup, Ref<AdServiceListener> newListener) override
    {
        Log("start for " + setup.paramsName + (setup.hasConsent ? ", with consent" : ", without consent") +
            (setup.isGdprCountry ? ", GDPR" : "") + (setup.isTest ? ", test ads" : ""));
        listener = newListener;
        run = {};
        Services::Current().adParameters->Fetch(setup.paramsName, [newListener] {
            if (newListener)
                newListener->FireAdParamsReady();
        });
        Tell(&AdServiceListener::FireOnVQIDReceived, Get(Fact::PlayerId));
        if (IsInterstitialReady())
            Tell(&AdServiceListener::FireFirstInterstitialLoaded);
    }

    bool ShowInterstitial(const Request& request) override
    {
        if (!IsInterstitialReady() || IsShowing() || !HavePassedSinceLastAd(request.minimumSeconds))
            return false;
        Log("show interstitial");
        run.lastInterstitialNetwork = network;
        Play(AdType::Interstitial, request.placement, "Interstitial ad", "An ad between two levels.");
        return true;
    }
    bool ShowRewarded(const Request& request) override
    {
        if (!IsRewardedReady(request.tier) || IsShowing())
            return false;
        Log("show rewarded ad \"" + request.tier + "\"");
        run.lastRewardedNetwork = network;
        run.wasRewardedClicked = false;
        Play(AdType::Rewarded, request.placement, "Rewarded video", "Watch it to the end for the reward.");
        return true;
    }
    bool ShowBuiltInRewarded() override { return ShowRewarded({.tier = "built in"}); }
    bool ShowOfferwall() override { return false; }
    bool RequestFromSource(const std::string& source) override
    {
        const bool hasAd = source == network && IsInterstitialReady();
        Tell(hasAd ? &AdServiceListener::FireRequestSuccess : &AdServiceListener::FireRequestError);
        return hasAd;
    }
    void ActivateRewardTier(const std::string& tier) override { Log("activate tier " + tier); }

    bool IsInterstitialReady() const override
    {
        return HasAds() && Settings::Shared().Bool("services.ads.interstitials");
    }
    bool IsTimeForInterstitial() const override { return !IsShowing(); }
    bool IsRewardedReady(const std::string&) const override
    {
        return HasAds() && Settings::Shared().Bool("services.ads.rewarded", true);
    }
    bool IsOfferwallReady() const override { return false; }
    bool IsShowing() const override { return static_cast<bool>(run.panel); }

    void ShowBanner(BannerPosition position, const std::string&) override
    {
        Log(Format("show banner at {0}", NameOf(position)));
        constexpr Vector2 corners[] = {{0, 1}, {0.5f, 1}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {0.5f, 0}, {1, 0}};
        const Vector2 corner = corners[static_cast<int>(position)];
        const Rect area = Screen::SafeArea();
        PlaceBanner({area.x + area.width * corner.x, area.y + area.height * corner.y}, corner);
    }
    void ShowBannerAt(int x, int y, const std::string&) override
    {
        Log(Format("show banner at {0}, {1}", x, y));
        PlaceBanner({static_cast<float>(x), static_cast<float>(Screen::Height() - y)}, {0, 1});
    }
    void HideBanner() override
    {
        if (std::exchange(run.isBannerWanted, false))
            Log("hide banner");
        if (run.banner)
            run.banner->SetActive(false);
    }
    void SetBannerRefreshSeconds(int seconds) override { Log(Format("new banner every {0} s", seconds)); }

    void RequestNativeAd(const std::string&) override
    {
        Log("request native ad");
        run.nativeAdState = NativeAdState::Failed;
    }
    NativeAdState GetNativeAdState() const override { return run.nativeAdState; }
    NativeAd GetNativeAd() const override { return {}; }
    void Report(NativeAdEvent event) override { Log(Format("native ad: {0}", NameOf(event))); }

    void SetSound(bool isOn) override { Log(isOn ? "sound on" : "sound off"); }
    void SetLogging(bool isOn) override { Log(isOn ? "logging on" : "logging off"); }
    void SetListenerTimeout(int timeout) override { Log(Format("listener time-out {0}", timeout)); }
    void AllowDemographicAds() override { Log("allow demographic ads"); }
    void SetSaleOptOut(bool isOptedOut) override { Log(isOptedOut ? "forbid sale" : "allow sale"); }
    void RevokeConsent() override { Log("revoke consent"); }

    std::string Get(Fact fact) const override
    {
        switch (fact) {
        case Fact::Version:
            return "local";
        case Fact::RewardTiers:
            return R"({"arraydata":["local"]})";
        case Fact::LastInterstitialNetwork:
            return run.lastInterstitialNetwork;
        case Fact::LastRewardedNetwork:
        case Fact::LastRewardedSource:
            return run.lastRewardedNetwork;
        case Fact::LastNetworks:
            return run.lastAdSeconds ? network : "";
        case Fact::SourceNames:
            return network;
        case Fact::PlayerId:
            return DoesAdvertisingAnswer() ? DeviceFacts::Current().deviceId : "";
        case Fact::CachedAds:
        case Fact::LastError:
        case Fact::PlayerGender:
        case Fact::PlayerAgeRange:
            return {};
        }
        return {};
    }
    std::string DescribeSource(const std::string& source) const override
    {
        return source == network ? "Stands in for all ad networks." : "";
    }
    bool WasLastRewardedClicked() const override { return run.wasRewardedClicked; }
    Totals GetTotals() const override
    {
        Totals all;
        for (const int count : run.displayed)
            all.displayed += count;
        return all;
    }
    Totals GetTotals(AdType type) const override { return {run.displayed[static_cast<int>(type)]}; }

private:
    static constexpr const char* network = "Local";

    static void Log(const std::string& call) { LogServiceCall("ads", call); }
    static bool HasAds()
    {
        const AdBehaviour behaviour = CurrentAdBehaviour();
        return behaviour != AdBehaviour::Silent && behaviour != AdBehaviour::Fail;
    }
    static double Now() { return World::Exists() ? World::Current().Time().sinceStart : 0; }
    bool HavePassedSinceLastAd(int seconds) const
    {
        return !run.lastAdSeconds || Now() - *run.lastAdSeconds >= seconds;
    }

    template <class Report, class... Args> void Tell(Report report, Args... args)
    {
        AnswerFromAdThread([to = listener, report, args...] {
            if (to)
                std::invoke(report, *to, args...);
        });
    }

    void Play(AdType type, const std::string& placement, const char* title, const char* explanation)
    {
        if (CurrentAdBehaviour() == AdBehaviour::Hang)
            return;
        run.lastAdSeconds = Now();
        ++run.displayed[static_cast<int>(type)];
        Tell(&AdServiceListener::FireLogEvent, std::string("AdImp"), std::string("{}"));

        const auto click = [this, type, placement] {
            run.wasRewardedClicked |= type == AdType::Rewarded;
            Tell(&AdServiceListener::FireAdClick, network, network, placement);
        };
        const auto end = [this, type](LocalAdPanel::Ending ending) { End(type, ending); };
        const float seconds = Settings::Shared().Float("services.ads.seconds", 3);
        if (seconds > 0 && World::Exists())
            run.panel = LocalAdPanel::Show({title, explanation, seconds, {*this, click}, {*this, end}});
        if (!run.panel)
            End(type, LocalAdPanel::Ending::Watched);
    }

    void End(AdType type, LocalAdPanel::Ending ending)
    {
        const bool isRewarded = type == AdType::Rewarded;
        const bool isSkipped =
            ending == LocalAdPanel::Ending::ClosedEarly || CurrentAdBehaviour() == AdBehaviour::Skipped;
        Log(isRewarded && isSkipped ? "ad skipped" : "ad over");
        if (isRewarded)
            Tell(&AdServiceListener::FireAdRewarded, isSkipped ? 1 : 0);
        Tell(&AdServiceListener::FireAdDismissed);

        const auto entry = [](const char* key, const char* value) {
            return JsonObject{{"key", key}, {"value", value}};
        };
        const JsonArray report{entry("td_session_event", isRewarded ? "Rewarded" : "Ad"),
                               entry("tier", network)};
        Tell(&AdServiceListener::FireLogAdData, Json(JsonObject{{"eventdata", report}}).Write());
    }

    /// Puts the banner's `pivot` at a pixel of the screen.
    void PlaceBanner(Vector2 pixel, Vector2 pivot)
    {
        run.isBannerWanted = true;
        if (!HasAds() || !DoesAdvertisingAnswer() || !World::Exists())
            return;
        if (!run.banner) {
            const auto source = AssetLibrary::Shared().Load<Template>("ads/StandInBanner");
            if (!source)
                return;
            run.banner = source->Instantiate();
            ++run.displayed[static_cast<int>(AdType::Banner)];
        }
        run.banner->SetActive(true);

        const Vector2 screen{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
        const Vector2 points = Screen::IsTablet() ? Vector2{728, 90} : Vector2{320, 50}; // the usual formats
        const Vector2 size = points * (Screen::DotsPerInch() / 160);
        const Vector2 corner{pixel.x - size.x * pivot.x, pixel.y - size.y * pivot.y};
        RectTransform& strip = *run.banner->FindChild("Canvas/Strip")->GetRectTransform();
        strip.SetAnchors({corner.x / screen.x, corner.y / screen.y},
                         {(corner.x + size.x) / screen.x, (corner.y + size.y) / screen.y});
        Tell(&AdServiceListener::FireAdBannerReady);
    }

    /// Everything since Start.
    struct Run {
        Ref<LocalAdPanel> panel;
        Ref<SceneObject> banner;
        bool isBannerWanted = false;
        std::optional<double> lastAdSeconds;
        std::string lastInterstitialNetwork;
        std::string lastRewardedNetwork;
        bool wasRewardedClicked = false;
        NativeAdState nativeAdState = NativeAdState::NotReady;
        std::array<int, 4> displayed{}; // by AdType
    };
    Run run;
    Ref<AdServiceListener> listener;
};

} // namespace

std::unique_ptr<AdService> MakeLocalAds()
{
    return std::make_unique<LocalAds>();
}

} // namespace vorpex

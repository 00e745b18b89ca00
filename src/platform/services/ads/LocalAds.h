/*
 * Stands in for an ad network by keeping its own small record and logging calls that would need a
 * real one. Whether an ad is up is read off `run.panel`; the other queries answered here read
 * `run` too or give a fixed answer. Reports to the listener leave through Tell, which hands them
 * to AnswerFromAdThread, so a silent or hanging behaviour setting holds them back.
 */
#pragma once

#include "platform/base/Geometry.h"
#include "platform/services/StandInPanel.h"
#include "platform/services/ads/LocalAdvertising.h"

#include <array>
#include <optional>

namespace vorpex
{

/// One ad network, "Local", that earns nothing. Its ads are plain panels; it has no offerwall and no native
/// ads.
class LocalAds : public AdService, public Referable
{
public:
    void Start(const Setup& setup, Ref<AdServiceListener> argListener) override;

    bool ShowInterstitial(const Request& request) override;
    bool ShowRewarded(const Request& request) override;
    // Takes the same path as any rewarded ad and differs only in its tier, so a change to
    // ShowRewarded applies here too.
    bool ShowBuiltInRewarded() override { return ShowRewarded({.tier = "built in"}); }
    bool ShowOfferwall() override { return false; }
    bool RequestFromSource(const std::string& source) override;
    void ActivateRewardTier(const std::string& tier) override { Log("activate tier " + tier); }

    bool IsInterstitialReady() const override;
    // No waiting time counts here: the answer is yes as soon as no panel is up.
    bool IsTimeForInterstitial() const override { return !IsShowing(); }
    bool IsRewardedReady(const std::string&) const override;
    bool IsOfferwallReady() const override { return false; }
    // The panel reference doubles as the flag. It must be let go when an ad ends, or this stays
    // true and IsTimeForInterstitial stays false.
    bool IsShowing() const override { return static_cast<bool>(run.panel); }

    void ShowBanner(BannerPosition position, const std::string&) override;
    void ShowBannerAt(int x, int y, const std::string&) override;
    void HideBanner() override;
    void SetBannerRefreshSeconds(int seconds) override;

    void RequestNativeAd(const std::string&) override;
    NativeAdState GetNativeAdState() const override { return run.nativeAdState; }
    NativeAd GetNativeAd() const override { return {}; }
    void Report(NativeAdEvent event) override;

    void SetSound(bool isOn) override { Log(isOn ? "sound on" : "sound off"); }
    void SetLogging(bool isOn) override { Log(isOn ? "logging on" : "logging off"); }
    void SetListenerTimeout(int timeout) override;
    void AllowDemographicAds() override { Log("allow demographic ads"); }
    void SetSaleOptOut(bool isOptedOut) override { Log(isOptedOut ? "forbid sale" : "allow sale"); }
    void RevokeConsent() override { Log("revoke consent"); }

    std::string Get(Fact fact) const override;
    std::string DescribeSource(const std::string& source) const override;
    bool WasLastRewardedClicked() const override { return run.wasRewardedClicked; }
    Totals GetTotals() const override;
    // The type's number is the index, so it must lie between 0 and 3; a further AdType needs a
    // longer `displayed`.
    Totals GetTotals(AdType type) const override { return {run.displayed[static_cast<int>(type)]}; }

private:
    static constexpr const char* NETWORK = "Local";

    static void Log(const std::string& call);
    static bool HasAds();
    static double Now();
    bool HavePassedSinceLastAd(int seconds) const;

    // Listener and arguments are copied into the answer because it may run after this call has
    // returned. It therefore reaches the listener held at the time of the call, even if the member
    // changes in between; without a listener nothing is reported.
    template <class Method, class... Args> void Tell(Method report, Args... args)
    {
        AnswerFromAdThread([to = listener, report, args...] {
            if (to)
                std::invoke(report, *to, args...);
        });
    }

    void Play(AdType type, const std::string& placement, const char* title, const char* explanation);
    void End(AdType type, StandInPanel::Ending ending);
    /// Puts the banner's `pivot` at a pixel of the screen.
    void PlaceBanner(Vector2 pixel, Vector2 pivot);

    /// The state since Start.
    struct Run {
        Ref<StandInPanel> panel;
        Ref<SceneObject> banner;
        bool isBannerWanted = false;
        // Empty in a new Run, which keeps "no ad yet" apart from an ad at second 0.
        std::optional<double> lastAdSeconds;
        std::string lastInterstitialNetwork;
        std::string lastRewardedNetwork;
        bool wasRewardedClicked = false;
        NativeAdState nativeAdState = NativeAdState::NotReady;
        std::array<int, 4> displayed{}; // by AdType
    };
    // Assigning a fresh Run resets all of this state at once; the listener lies outside and is not
    // touched by that.
    Run run;
    Ref<AdServiceListener> listener;
};

} // namespace vorpex

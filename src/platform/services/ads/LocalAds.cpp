/*
 * Acts as an ad network on this machine, with panels and a banner in place of real ads. An
 * interstitial or rewarded request is checked first, then Play opens the panel and End reports the
 * outcome to the listener. The settings decide which ads are ready, how long they last and how
 * they misbehave. What has been shown since the last Start is kept in `run`, which the checks, the
 * facts and the totals read.
 */
#include "platform/services/ads/LocalAds.h"

#include "platform/base/Format.h"
#include "platform/device/DeviceFacts.h"
#include "platform/device/Settings.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "platform/services/ServiceLog.h"
#include "platform/services/Services.h"

namespace vorpex
{

void LocalAds::Start(const Setup& setup, Ref<AdServiceListener> argListener)
{
    Log("start for " + setup.paramsName + (setup.hasConsent ? ", with consent" : ", without consent") +
        (setup.isGdprCountry ? ", GDPR" : "") + (setup.isTest ? ", test ads" : ""));
    listener = argListener;
    // A new start forgets the display counts, the time of the last ad and the network names.
    run = {};
    // The callback holds its own reference to the listener and tests it, because the listener may
    // be gone when the parameters arrive.
    Services::Current().adParameters->Fetch(setup.paramsName, [argListener] {
        if (argListener)
            argListener->FireAdParamsReady();
    });
    Tell(&AdServiceListener::FireOnVQIDReceived, Get(Fact::PlayerId));
    if (IsInterstitialReady())
        Tell(&AdServiceListener::FireFirstInterstitialLoaded);
}

bool LocalAds::ShowInterstitial(const Request& request)
{
    // Only interstitials have to keep a minimum distance from the last ad; rewarded ads start
    // whenever one is ready and none is showing.
    if (!IsInterstitialReady() || IsShowing() || !HavePassedSinceLastAd(request.minimumSeconds))
        return false;
    Log("show interstitial");
    run.lastInterstitialNetwork = NETWORK;
    Play(AdType::Interstitial, request.placement, "Interstitial ad", "An ad between two levels.");
    return true;
}

bool LocalAds::ShowRewarded(const Request& request)
{
    if (!IsRewardedReady(request.tier) || IsShowing())
        return false;
    Log("show rewarded ad \"" + request.tier + "\"");
    run.lastRewardedNetwork = NETWORK;
    // Each rewarded ad starts unclicked; the click listener in Play sets this again.
    run.wasRewardedClicked = false;
    Play(AdType::Rewarded, request.placement, "Rewarded video", "Watch it to the end for the reward.");
    return true;
}

bool LocalAds::RequestFromSource(const std::string& source)
{
    const bool hasAd = source == NETWORK && IsInterstitialReady();
    Tell(hasAd ? &AdServiceListener::FireRequestSuccess : &AdServiceListener::FireRequestError);
    return hasAd;
}

bool LocalAds::IsInterstitialReady() const
{
    return HasAds() && Settings::Shared().Bool("services.ads.interstitials");
}

// The tier makes no difference here: either all tiers are ready or none is.
bool LocalAds::IsRewardedReady(const std::string&) const
{
    return HasAds() && Settings::Shared().Bool("services.ads.rewarded", true);
}

void LocalAds::ShowBanner(BannerPosition position, const std::string&)
{
    Log(Format("show banner at {0}", NameOf(position)));
    // Indexed by the value of BannerPosition, so the order must match that enum. The numbers are
    // fractions of the safe area from its lower left, with y = 1 at the top.
    constexpr Vector2 CORNERS[] = {{0, 1}, {0.5f, 1}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {0.5f, 0}, {1, 0}};
    const Vector2 corner = CORNERS[static_cast<int>(position)];
    const Rect area = Screen::SafeArea();
    // The same fractions serve as the banner's pivot, which keeps it inside the area: at the right
    // edge the pivot's x is 1, so the banner extends to the left.
    PlaceBanner({area.x + area.width * corner.x, area.y + area.height * corner.y}, corner);
}

void LocalAds::ShowBannerAt(int x, int y, const std::string&)
{
    Log(Format("show banner at {0}, {1}", x, y));
    // The caller counts y from the top, while PlaceBanner counts from the bottom: on a screen 1920
    // high, y = 100 becomes 1820. The pivot {0, 1} makes this the banner's upper left corner.
    PlaceBanner({static_cast<float>(x), static_cast<float>(Screen::Height() - y)}, {0, 1});
}

void LocalAds::HideBanner()
{
    if (std::exchange(run.isBannerWanted, false))
        Log("hide banner");
    // Only deactivated, so that PlaceBanner can show the same object again.
    if (run.banner)
        run.banner->SetActive(false);
}

void LocalAds::RequestNativeAd(const std::string&)
{
    Log("request native ad");
    run.nativeAdState = NativeAdState::Failed;
}

std::string LocalAds::Get(Fact fact) const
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
        return run.lastAdSeconds ? NETWORK : "";
    case Fact::SourceNames:
        return NETWORK;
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

std::string LocalAds::DescribeSource(const std::string& source) const
{
    return source == NETWORK ? "Stands in for all ad networks." : "";
}

AdService::Totals LocalAds::GetTotals() const
{
    Totals all;
    // Counts all types together, banners included.
    for (const int count : run.displayed)
        all.displayed += count;
    return all;
}

bool LocalAds::HasAds()
{
    // Skips and Hangs still offer ads; they differ only once an ad is played or over.
    const StandInBehaviour behaviour = CurrentAdBehaviour();
    return behaviour != StandInBehaviour::Silent && behaviour != StandInBehaviour::Fails;
}

bool LocalAds::HavePassedSinceLastAd(int seconds) const
{
    // Before the first ad there is no time to compare, so any minimum is met. After an ad at 100
    // s, a minimum of 30 refuses until 130 s.
    return !run.lastAdSeconds || Now() - *run.lastAdSeconds >= seconds;
}

void LocalAds::Play(AdType type, const std::string& placement, const char* title, const char* explanation)
{
    // The caller has already been promised an ad, but no panel, count or event follows.
    if (CurrentAdBehaviour() == StandInBehaviour::Hangs)
        return;
    // Taken when the ad starts, not when it ends, and for both types, so a rewarded ad also holds
    // back the next interstitial.
    run.lastAdSeconds = Now();
    ++run.displayed[static_cast<int>(type)];
    Tell(&AdServiceListener::FireLogEvent, std::string("AdImp"), std::string("{}"));

    const auto click = [this, type, placement] {
        run.wasRewardedClicked |= type == AdType::Rewarded;
        Tell(&AdServiceListener::FireAdClick, NETWORK, NETWORK, placement);
    };
    const auto end = [this, type](StandInPanel::Ending ending) { End(type, ending); };
    const float seconds = Settings::Shared().Float("services.ads.seconds", 3);
    if (seconds > 0)
        run.panel = StandInPanel::Show(
            {"AN ADVERTISEMENT", title, explanation, seconds, {*this, click}, {*this, end}});
    // No panel opens when the seconds are zero, or when the world or the template is missing. The
    // ad then counts as played to its end, so that a rewarded one still pays out unless the
    // behaviour is Skips.
    if (!run.panel)
        End(type, StandInPanel::Ending::TimeIsUp);
}

void LocalAds::End(AdType type, StandInPanel::Ending ending)
{
    const bool isRewarded = type == AdType::Rewarded;
    // With Skips, even a video watched to the end counts as skipped.
    const bool isSkipped =
        ending == StandInPanel::Ending::Closed || CurrentAdBehaviour() == StandInBehaviour::Skips;
    Log(isRewarded && isSkipped ? "ad skipped" : "ad over");
    if (isRewarded)
        Tell(&AdServiceListener::FireAdRewarded, isSkipped ? 1 : 0);
    Tell(&AdServiceListener::FireAdDismissed);

    const auto entry = [](const char* key, const char* value) {
        return JsonObject{{"key", key}, {"value", value}};
    };
    // Written as an object whose "eventdata" is a list of key and value pairs, the first being
    // "td_session_event" with "Rewarded" or "Ad".
    const JsonArray report{entry("td_session_event", isRewarded ? "Rewarded" : "Ad"), entry("tier", NETWORK)};
    Tell(&AdServiceListener::FireLogAdData, Json(JsonObject{{"eventdata", report}}).Write());
}

void LocalAds::PlaceBanner(Vector2 pixel, Vector2 pivot)
{
    // Set even when no banner can be shown, so that a later HideBanner still logs the call.
    run.isBannerWanted = true;
    if (!HasAds() || !DoesAdvertisingAnswer() || !World::Exists())
        return;
    if (!run.banner) {
        const auto source = AssetLibrary::Shared().Load<Template>("ads/StandInBanner");
        if (!source)
            return;
        run.banner = source->Instantiate();
        // Counted when the banner object is made, not each time it is moved or shown again.
        ++run.displayed[static_cast<int>(AdType::Banner)];
    }
    run.banner->SetActive(true);

    const Vector2 screen{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    // The usual formats, in points of a 160th inch.
    const float pixelsPerPoint = Screen::DotsPerInch() / 160;
    // At 320 dots per inch a point is 2 pixels, so the large format needs a shorter side of at
    // least 1456 pixels. A phone of 1080 by 1920 gets the small one, 640 by 100 pixels.
    const bool isLarge = Screen::IsTablet() || std::min(screen.x, screen.y) >= 728 * pixelsPerPoint;
    const Vector2 format = (isLarge ? Vector2{728, 90} : Vector2{320, 50}) * pixelsPerPoint;
    const Vector2 size{std::min(format.x, screen.x), format.y};
    const Vector2 corner{pixel.x - size.x * pivot.x, pixel.y - size.y * pivot.y};
    // The template must contain "Canvas/Strip", since the result is used without a check.
    RectTransform& strip = *run.banner->FindChild("Canvas/Strip")->GetRectTransform();
    // Anchors are fractions of the screen. On that phone, a banner at the bottom centre of a
    // full-screen safe area has its corner at (220, 0) and reaches from about 0.204 to 0.796
    // across and up to 0.052.
    strip.SetAnchors({corner.x / screen.x, corner.y / screen.y},
                     {(corner.x + size.x) / screen.x, (corner.y + size.y) / screen.y});
    Tell(&AdServiceListener::FireAdBannerReady);
}

void LocalAds::SetBannerRefreshSeconds(int seconds)
{
    Log(Format("new banner every {0} s", seconds));
}

void LocalAds::Report(NativeAdEvent event)
{
    Log(Format("native ad: {0}", NameOf(event)));
}

void LocalAds::SetListenerTimeout(int timeout)
{
    Log(Format("listener time-out {0}", timeout));
}

void LocalAds::Log(const std::string& call)
{
    LogServiceCall("ads", call);
}

double LocalAds::Now()
{
    return World::Exists() ? World::Current().Time().sinceStart : 0;
}

std::unique_ptr<AdService> MakeLocalAds()
{
    return std::make_unique<LocalAds>();
}

} // namespace vorpex

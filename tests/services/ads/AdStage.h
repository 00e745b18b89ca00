// The ad manager on the stand-in library, whose answers a test may change or give itself.
#pragma once

#include "core/managers/KESThreadManager.h"
#include "platform/device/MainThread.h"
#include "platform/services/ServiceLog.h"
#include "platform/services/Services.h"
#include "platform/services/ads/LocalAds.h"
#include "services/ads/KESAdManager.h"
#include "services/ads/KESIAdManagerAppDelegate.h"
#include "support/Restored.h"
#include "support/TemporaryDataFolder.h"
#include "support/ViewStage.h"

#include <gmock/gmock.h>

#include <map>

namespace vorpex
{

class ScriptedAds : public LocalAds
{
public:
    // Null until the library is started. Tests use it to send reports at moments of their own
    // choosing.
    Ref<AdServiceListener> reports;
    std::map<Fact, std::string> facts; // in place of the stand-in's
    std::vector<std::string> emptyTiers;
    std::vector<std::string> triedTiers;
    bool claimsToShow = false;

    void Start(const Setup& setup, Ref<AdServiceListener> argListener) override
    {
        reports = argListener;
        LocalAds::Start(setup, argListener);
    }
    bool ShowRewarded(const Request& request) override
    {
        // Noted before the check, so refused tiers are in the list too, in the order of the
        // attempts.
        triedTiers.push_back(request.tier);
        return std::ranges::count(emptyTiers, request.tier) == 0 && LocalAds::ShowRewarded(request);
    }
    // The claim can only add to the truth: a running ad can't be hidden by it.
    bool IsShowing() const override { return claimsToShow || LocalAds::IsShowing(); }
    std::string Get(Fact fact) const override
    {
        return facts.contains(fact) ? facts.at(fact) : LocalAds::Get(fact);
    }
};

class AdStage : ChangeableDevice, TemporaryDataFolder, public ViewStage<Stage>
{
public:
    struct App : KESIAdManagerAppDelegate {
        std::string crashKeys;
        bool IsRunningOnTablet() const override { return false; }
        bool IsAudioEnabled() const override { return false; }
        void LogAdCrashData(const KESAdCrashDataEventArgs& data) override
        {
            crashKeys += data.key + "=" + data.value;
        }
        std::string GetDebugAdParamUrl() const override { return {}; }
    };

    explicit AdStage(const Screen::Facts& screenFacts = {}) : ViewStage(screenFacts)
    {
        Set("interstitials", true);
        world.BeforeFrames(Bind<&MainThread::RunPosted>());
        world.BeforeFrames([this] { threads.DoUpdate({}); });
        Frames();
    }
    // Destroys the ScriptedAds, so library must not be used after this, and the next test begins
    // with plain local services.
    ~AdStage() override { Services::Current() = Services::Local(); }

    // Ad params live under services.adParameters, out of reach of this prefix; tests write those
    // through Settings.
    static void Set(const std::string& key, Json value)
    {
        Settings::Shared().Set("services.ads." + key, value);
    }
    /// As a game does it. The ad params arrive in the next frame.
    void Start(bool loadsAds = true)
    {
        ads.DoFirstUpdate();
        ads.InitializeAds(loadsAds, app);
        // Tiers become active only when the params are there, so a rewarded video needs a frame
        // after Start before it can use them.
        ads.RegisterOnAdParamsReadyCB(Bind<&KESAdManager::ActivateRewardedAds>(ads));
    }
    // Ten frames a second, so 2.5 seconds are 25 frames. Rounding keeps an inexact value such as
    // 1.9f from losing a frame.
    void Wait(float seconds) { Frames(static_cast<int>(std::lround(seconds * 10)), 0.1f); }

    /// A callback that writes its word into `heard`.
    Listener<> Note(const std::string& word)
    {
        // Holds the stage by pointer, so the stage must outlive whoever keeps the callback.
        return [this, word] { heard += (heard.empty() ? "" : ", ") + word; };
    }
    std::string TakeHeard() { return std::exchange(heard, {}); }
    bool AskForInterstitial() { return ads.DisplayAd(Note("started"), Note("finished"), Note("no ad")); }
    // Looks at what a touch near the corner would hit, so it is true only while the loading screen
    // lies on top there.
    bool IsCovered() const
    {
        const SceneObject* touched = EventSystem::ObjectAt({10, 10});
        return touched && touched->FullPath().starts_with("AdLoading");
    }

    // Must stay the first member: they are built in this order, and the library has to be in place
    // before the manager is created.
    ScriptedAds& library = Install();
    KESThreadManager& threads = SceneObject::Create("Threads").AddComponent<KESThreadManager>();
    KESAdManager& ads = SceneObject::Create("Ads").AddComponent<KESAdManager>();
    std::shared_ptr<App> app = std::make_shared<App>();

private:
    static ScriptedAds& Install()
    {
        Services::Current() = Services::Local();
        Services::Current().ads = std::make_unique<ScriptedAds>();
        return static_cast<ScriptedAds&>(*Services::Current().ads);
    }

    std::string heard;
};

} // namespace vorpex

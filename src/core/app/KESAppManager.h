// Drives the whole game: start, first update, frames, saves, links, the back key.
#pragma once

#include "core/app/KESFrameRateLimiter.h"
#include "core/containers/KESEvent.h"
#include "core/managers/KESICloudSaveable.h"
#include "core/managers/KESSingletonBehaviour.h"
#include "platform/base/EnumNames.h"
#include "platform/base/Geometry.h"

#include <memory>
#include <set>
#include <string>
#include <string_view>

namespace vorpex
{

enum class KESEnvType { Local, Dev, Test, Stage, Prod };
VORPEX_ENUM_NAMES(KESEnvType, Local, Dev, Test, Stage, Prod);

/// When a save during play is written. `WithinASecond` combines requests: at most one save a second.
enum class SaveTime { Now, WithinASecond };

/// The first frames run the system checks, then the first update of every manager. Both are retried in the
/// next frame when they fail, so they must be safe to run twice. Later frames update the managers in a fixed
/// order. The framework and the game subclass it; each override calls its base first.
class KESAppManager : public KESSingletonBehaviour<KESAppManager>,
                      public KESISaveable,
                      public KESICloudSaveable
{
public:
    static constexpr float MIN_SECONDS_BETWEEN_SAVES = 1;
    static constexpr float MAX_GAME_DELTA = 0.2f; // seconds; game time advances at most this much per frame

    static inline bool DEBUG = false;
    static inline KESEnvType ENV = KESEnvType::Prod;

    KESEvent<> onFirstUpdateFinished;
    KESEvent<const std::string&> OnLaunchedWithUrl;
    KESEvent<const std::string&> OnLaunchedWithSource;
    Listener<bool> OnApplicationFocusChangedEvt;

    KESAppManager() { RequestFrames(); }

    bool FirstUpdatePerformed() const { return hasDoFirstUpdateBeenCalled; }
    bool isPaused() const { return _isPaused; }
    /// Exists from this object's creation on.
    KESFrameRateLimiter& frameRateLimiter() { return *_frameRateLimiter; }
    const KESFrameRateTracker& frameRateTracker() const { return _frameRateTracker; }
    float debugTimeScale() const { return _debugTimeScale; }
    void SetDebugTimeScale(float scale);

    // Saving.
    /// Has all managers write their data, and returns once it is on the disk. It does nothing before
    /// the first update. With `WithinASecond`, a call that comes too soon is made up for when the second is
    /// over.
    void SaveApplicationState(SaveTime time, bool saveCloudData = false, bool ignoreInitializedRule = false);
    /// Like SaveApplicationState, but another thread writes: a kill in the next moments loses this save, as a
    /// whole. For all saves during play.
    void SaveApplicationStateInBackground(SaveTime time);
    /// Saves in the background at the end of this frame. The start and every view that closes call it, so
    /// what the player has answered, chosen or seen there needs no save of its own.
    void SaveAfterThisFrame();
    /// Ends the program and shows why: the player's save exists, but can't be read now.
    static void EndWithoutSave();
    void SetSavingIsAllowed(bool allowSaving) { savingIsAllowed = allowSaving; }
    /// Deletes, on the player's request, files, stored values and what analytics collected; in the framework
    /// also notifications.
    virtual void DeleteLocalData(bool allowSavingAfter);
    virtual void DeleteThirdPartyData();

    void SaveMyData(KESIStorageWriter& writer) override;
    void LoadMyData(KESIStorageReader& reader) override;
    void MergeNewDataFromCloud(KESIStorageReader&, KESIStorageReader&) override {} // no game has cloud saves

    // Links.
    static bool IsValidLaunchUrl(std::string_view url);
    virtual void LaunchUrl(const std::string& launchUrl);
    virtual void LaunchSource(const std::string& launchSource) = 0;

    virtual std::string GetAppTitle() const = 0;
    virtual std::string GetAppStoreID() const = 0;
    /// "Version 1.0.0", followed by the environment unless that is production.
    std::string GetVersionDescriptionLabel() const;
    static void NavigateToTarnwickWebsite();
    static void NavigateToFacebookLikePage();
    static void NavigateToTarnwickStorePage();

    /// Frees unused pictures and other assets after so many frames.
    virtual void ScheduleMemoryCleanup(int numFrames) { numFramesBeforeMemoryCleanup = numFrames; }

protected:
    // Hooks for subclasses.
    virtual void DoSystemChecks() {}
    /// The classes of the order tables that have no object in the scene.
    virtual std::set<std::string> FindMissingManagers() const;
    virtual void DoFirstUpdate();
    // The A/B tests and the link manager report to analytics, so the framework supplies these two.
    virtual void InitializeABTestManager() {}
    virtual void OnDeepLinkActivated(const std::string& /*link*/) {}
    virtual void OnFirstUpdateFinished();
    virtual void AttemptPendingRestore() {}
    virtual void RegisterFrameRateLimiterBlockers();
    virtual void DoUpdate(const KESTimeVals& timeVals);
    virtual void OnResume() {}
    virtual void OnPause() {}
    virtual void OnAndroidBackButtonPressed();
    virtual void OnAndroidBackButtonReleased() {}
    virtual void OnEngineSplashScreenDismissed() = 0;
    virtual void HandleLaunchFromNotification() = 0;
    virtual void PerformResourcesCleanup();
    virtual void OnFreshInstall() {}
    virtual void OnNewVersion() {}
    virtual void HandleSaveLoadFailure(const std::string& /*failType*/, const std::string& /*failDesc*/) {}
    /// False from a save that found no place until one that does.
    bool CanSave() const { return canSave; }
    /// Called for the first of several saves that found no place: further progress may be lost.
    virtual void OnNothingSaved() {}
    virtual void OnSavedAgain() {}

    // Callbacks of the frame loop.
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame(float seconds) override;
    void OnPause(bool isPausedNow) final;
    void OnFocus(bool hasFocus) final;
    void OnQuit() final;

private:
    void UpdateManagers(const KESTimeVals& timeVals);
    void FollowLink(const std::string& link);
    void LoadApplicationState();
    bool MaySaveByTime() const;
    /// Fills the store. False when the rules allow no save now.
    bool CollectSave(bool ignoreMinTimeBetweenSavesRule, bool ignoreInitializedRule);
    void UpdateSaves();
    void FollowOutcome(bool isSaved);
    void FinishBackgroundSaves();
    void ResetFrameRateOnTouch(Vector2) { _frameRateLimiter->ResetTimer(1); }
    void ResetFrameRateOnDrag() { _frameRateLimiter->ResetTimer(1); }

    std::unique_ptr<KESFrameRateLimiter> _frameRateLimiter;
    KESFrameRateTracker _frameRateTracker;
    std::string lastLaunchUrl;
    float _debugTimeScale = 1;
    int numFramesBeforeMemoryCleanup = -1; // none pending
    bool _isPaused = false;
    bool haveSystemChecksBeenCompleted = false;
    bool hasDoFirstUpdateBeenCalled = false;
    bool wasSplashScreenDismissed = false;
    static constexpr float SECONDS_BEFORE_ANOTHER_TRY = 5; // after a save that found no place
    static constexpr double LONG_AGO = -MIN_SECONDS_BETWEEN_SAVES;
    double timeOfLastSave = LONG_AGO; // real seconds since the start
    bool savingIsAllowed = true;
    bool isSaveDue = false; // at the end of this frame, but not within a second of the last save
    bool canSave = true;
};

} // namespace vorpex

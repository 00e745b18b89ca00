#pragma once

#include "core/app/KESPerformanceMonitor.h"
#include "framework/app/DOVStandardAppManager.h"
#include "framework/app/DOVUpdateAppPrompt.h"
#include "platform/base/Occasion.h"

namespace vorpex
{

class BubbleFirebaseRemoteConfig;
class KESAppRater;
class KESSurveyPrompter;

/// The game's application manager: which managers there are, and in which order they work.
class BubbleAppManager : public DOVStandardAppManager
{
public:
    static Ref<BubbleAppManager> gameInstance() { return dynamic_cast<BubbleAppManager*>(instance.Get()); }

    /// The clock as this frame began, in UTC.
    DateTime cachedDateTimeForFrame() const { return _cachedDateTimeForFrame; }

    /// The player tapped a reminder of new goals, and hasn't seen them yet.
    bool enteredFromGoalsNotification() const { return _enteredFromGoalsNotification; }

    DOVUpdateAppPrompt updateAppPrompt;
    KESAppRater& appRater() const { return *_appRater; }
    BubbleFirebaseRemoteConfig& firebaseRemoteConfig() const { return *_firebaseRemoteConfig; }
    KESSurveyPrompter& surveyPrompter() const { return *_surveyPrompter; }
    /// "key=value" lines for crash reports: the support desk's metadata, and the level in progress.
    static std::string GetCustomerSupportInfoString();

    /// These show and hide the busy overlay.
    void ShowLoading();
    void HideLoading();
    /// The prompts wait for their turn among the popups of the start: see AskingQueue. Those that depend on
    /// the ad params get another turn if these arrive a little later.
    void AttemptToShowStartupPrompts() override;

    std::string GetAppTitle() const override { return "Vorpex!"; }
    /// The link may bring back lost progress.
    void LaunchUrl(const std::string& launchUrl) override;
    static void AttemptMultiRestoreFromUrl(std::string_view appLaunchUrl);
    /// `c:100|pu2:3`: a hundred coins, three rainbow shots. Links need the setting `restore.dataSalt`.
    void AttemptMultiDataRestore(std::string restoreData, std::string_view restoreHash);

    void SaveMyData(KESIStorageWriter& writer) override;
    void LoadMyData(KESIStorageReader& reader) override;

protected:
    void OnCreated() override;
    std::set<std::string> FindMissingManagers() const override;
    void DoFirstUpdate() override;
    bool ShowStartupPrompts() override;
    void AttemptPendingRestore() override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void OnPause() override;
    void OnResume() override;
    void OnFreshInstall() override;
    void OnNothingSaved() override;
    void HandleSaveLoadFailure(const std::string& failType, const std::string& failDesc) override;
    void HandleLaunchFromNotification() override;
    void UpdateCrashReporterKeyValues() override;

private:
    static constexpr const char* BUBBLE_LOADING_LOCATION = "Prefabs/UI_Loading/Bubble_UI_Loading";
    static constexpr int PROCESS_KILLER_DEFAULT_SECONDS = 600;

    void MakeLoadingOverlay();
    void MakeAppRater();
    void MakeSurveyPrompter();
    void StartPerformanceMonitor();
    void ApplyWaitingRestore();
    static void StartDataRights();
    void StartComeBackNotifications();
    static void SendStartAnalyticEvent();
    static void OnDevicePerformanceLow();

    DateTime _cachedDateTimeForFrame;
    bool _enteredFromGoalsNotification = false;
    Occasion startOfGame; // lasts while ad params that arrive late may still cause a prompt
    Ref<SceneObject> loadingScreen;
    std::unique_ptr<KESPerformanceMonitor> performanceMonitor;
    std::shared_ptr<KESSurveyPrompter> _surveyPrompter;
    std::shared_ptr<KESAppRater> _appRater;
    std::shared_ptr<BubbleFirebaseRemoteConfig> _firebaseRemoteConfig;

    // A support link that came before the first update.
    static inline std::string multiRestoreCode;
    static inline std::string multiRestoreHash;
};

} // namespace vorpex

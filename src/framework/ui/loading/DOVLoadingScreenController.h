// The start of the program, from the player's consent to the fade into the game.
#pragma once

#include "platform/base/Geometry.h"
#include "platform/base/Listener.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

#include <deque>
#include <optional>

namespace vorpex
{

class ClipPlayer;
class DOVTextHintsLoader;
class DOVUserDataRightsConsentHandler;

/// Stands in a small scene of its own, which covers the main scene while that starts:
///
/// 1. The consent. Until it is given, no service is started and no manager exists.
/// 2. The back end starts, and the main scene is loaded. If that fails, the program ends.
/// 3. It waits for the first update, and on the very first start briefly for the ad params.
/// 4. It waits for the tip's time and for even frames, fades out, and destroys its scene.
class DOVLoadingScreenController : public Component
{
public:
    /// From the consent until the fade begins. Toasts and banners wait meanwhile.
    static inline bool isLoadingScreenVisible = false;
    /// Null once the screen has gone.
    static inline Ref<DOVLoadingScreenController> instance;

    DOVLoadingScreenController() { RequestFrames(); }

    void Describe(FieldVisitor& fields) override;

protected:
    virtual std::string GetAppName() const = 0;
    /// Asked before any manager has loaded the save, and only when the consent popups show.
    virtual bool WereSoundsEnabled() const = 0;
    virtual void DoAnimateLoadingScreen();
    virtual void OnMainSceneLoaded();
    virtual void DoDismissLoadingScreen(Listener<> argOnDismissed);
    virtual void OnLoadingScreenDismissed();
    virtual void SetPortraitOrientation();
    void SetLandscapeOrientation();
    bool isTablet() const { return _isTablet; }

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame(float seconds) override;
    void OnDestroyed() override;

private:
    enum class Phase { Starting, ShowingTip, Settling, Fading };

    void FollowOrientation();
    void SetTextSizes(float phoneMargin);
    void OnDataRightsConsentGranted();
    void LoadMainScene();
    void OnFirstUpdateFinished();
    void OnReadyToDismiss();
    bool IsTipTimeOver() const;
    bool HaveFramesSettled(float frameSeconds);

    Ref<SceneObject> sceneRootObject;
    Ref<CanvasScaler> canvasScaler;
    Ref<CanvasGroup> canvasGroup;
    Ref<TextLabel> loadingText;
    Ref<ClipPlayer> loadingAnimation;
    Ref<DOVTextHintsLoader> loadingScreenTips;
    Ref<DOVUserDataRightsConsentHandler> consentHandler;
    Ref<SceneObject> AA_developerSplashScreenRoot; // for designers only; hidden at the start
    Vector2 targetResolution{2048, 2732};          // canvas units, upright
    float phonePortraitTipsLabelMargin = 0;
    float phoneLandscapeTipsLabelMargin = 0;
    float tabletTipsLabelMargin = 0;
    std::string sceneNameToLoad;
    bool showATTPromptOverLoadingScreen = true;
    // Seconds.
    float minimumLoadTime = 0; // while a tip shows
    float fadeTime = 1;
    float frameAverageTolerance = 0.1f; // between the longest and the shortest of the last frames
    float maxFrameStabilizationWaitTime = 2;
    float maxTimeToWaitForAdParams = 2;

    bool _isTablet = false;
    std::optional<bool> isLaidOutForLandscape;
    Phase phase = Phase::Starting;
    double mainSceneLoadTimeStamp = 0; // real seconds since the start, as is the next
    double settlingTimeStamp = 0;
    std::deque<float> frameCollection;
    Listener<> onDismissed;
};

} // namespace vorpex

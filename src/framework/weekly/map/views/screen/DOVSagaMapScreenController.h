// The event map's screen. It shows the map's world for as long as it is on the view stack.
#pragma once

#include "core/ui/KESMultiLayoutUI.h"
#include "framework/weekly/map/views/screen/DOVSagaMapProgressionElement.h"
#include "framework/weekly/map/views/screen/DOVSagaMapScreenElements.h"
#include "platform/draw/Camera.h"

namespace vorpex
{

/// Made for one showing; it destroys itself afterwards.
class DOVSagaMapScreenController : public KESMultiLayoutUI<DOVSagaMapScreenElements>,
                                   public KESIPresentableUIView,
                                   public KESIFullScreenCover
{
public:
    /// Call it before the screen is shown.
    void Configure(DOVSagaMapWorldSpaceController& worldSpaceController, const Listener<>& onViewDismiss);
    bool isShowing() const { return _isShowing; }

    void SetPlayButtonEnabled(bool isEnabled, bool shouldGleam);
    void UpdatePlayButtonText(const std::string& buttonText, bool isLevelBlocked);
    /// Takes the text only when the seconds have changed.
    void UpdateTimeLeftLabel(int secondsLeftToRefreshTime, const std::string& formattedTimeLeftString);
    void SetSagaMapToLevel(int level, bool sagaMapShown, bool updateElementPositions = true);
    void SetSagaMapLevelMarkerToLevel(int markerLevel);
    /// Calls back once: at once with false unless the level has a badge.
    void AttemptShowBadgeEarnedAnimation(int levelWon, const EarnedBadge& badge,
                                         const Listener<bool>& onAnimationCompleted);
    virtual void HomeButtonPressed();
    // For a look at the game behind the map.
    void HideTemporarily() { ShowWorldInPlaceOfGame(false); }
    void ShowTemporarily() { ShowWorldInPlaceOfGame(true); }

    void HandleLayoutChanged(const KESLayout& layout) override;
    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;
    std::shared_ptr<KESPresentationParams> GetPresentationParams() override
    {
        return DisplayedLayout().GetPresentationParams();
    }
    Transform* GetPresentationTarget() override { return DisplayedLayout().GetPresentationTarget(); }
    bool IsCovering() override { return DisplayedLayout().isCovering(); }
    void Describe(FieldVisitor& fields) override;

protected:
    virtual void OnPlayButtonClicked();
    virtual void OnPlayButtonLongPress() {}
    virtual void ShowSettings();
    virtual void ShowBadgesScreen();
    virtual void ShowGoals();
    /// The game's cameras, which must draw nothing while the map shows.
    virtual std::vector<Ref<Camera>> GetGameCameras() const { return {}; }

private:
    struct CameraDefaultSettings {
        Ref<Camera> camera;
        std::uint32_t layerMask;
        Camera::ClearMode clearMode;
    };

    void ConfigureButtons(Elements& layout);
    void FitScrollAreaMask();
    void SetSagaCamerasActive(bool isActive);
    void HideGameCameras();
    void RestoreGameCameras();
    void ShowWorldInPlaceOfGame(bool isShown);

    Ref<RectTransform> scrollAreaMask; // optional; for what a game draws over the map only

    Ref<DOVSagaMapWorldSpaceController> sagaMapWorldSpaceController;
    DOVSagaMapProgressionElementsDataSource progressionDataSource;
    Listener<> viewDismissCallback;
    std::vector<CameraDefaultSettings> gameCamerasDefaultSettings;
    bool buttonsConfigured = false;
    bool _isShowing = false;
    int prevTimeLeftSeconds = 0;
};

} // namespace vorpex

// The persistent bar at the top of the screen.
#pragma once

#include "core/containers/KESEvent.h"
#include "core/ui/Animate.h"
#include "core/ui/KESMultiLayoutUI.h"
#include "framework/ui/header/DOVHeaderElements.h"

namespace vorpex
{

/// What changes its looks goes to every layout; questions go to the displayed one. DOVHeaderElements explains
/// the operations.
class DOVHeaderController : public KESMultiLayoutUI<DOVHeaderElements>,
                            public KESIPersistentUI,
                            public KESIHandednessChangedHandler
{
public:
    KESEvent<> onFloatingButtonRepositioned;

    // Buttons.

    Button* GetButton(HeaderButton button) const;
    void SetButtonVisible(HeaderButton button, bool isVisible);
    void SetButtonCallback(HeaderButton button, Listener<> action);
    void SetButtonSprite(HeaderButton button, std::shared_ptr<Sprite> sprite);
    void AttachButtonBadge(HeaderButton button, const std::shared_ptr<Template>& badgePrefab);
    void RemoveButtonBadge(HeaderButton button);
    void SetAllButtonsInteractable(bool allow);
    /// Mirrors the buttons of the layouts that are made for portrait only.
    void SwapPortraitButtonPositions();
    /// Moves the buttons in the displayed layout.
    void SetFloatingButtonPosition(Vector3 worldPosition, PivotPreset pivot);

    // Statistics. They are hidden until the game shows them.

    void AddField(int id, const std::string& name, const std::string& value);
    void SetFieldValue(int id, const std::string& value);
    void SetFieldVisibility(int id, bool isVisible);
    void SetStatsContainerVisiblity(bool show, Animate animate);
    void SetHeaderContentMode(HeaderContentMode mode);
    HeaderContentMode CurrentHeaderContentMode() const { return currentHeaderContentMode; }

    // A weekly event's objective, in DOVHeaderControllerObjective.cpp; see DOVObjectiveHeaderElements.
    // Layouts without one are passed over.

    void ConfigureObjectiveDisplay(const DOVObjectiveGoal& goal, bool isAchieved);
    void UpdateObjectiveProgressDisplay(const DOVObjectiveGoal& goal);
    void SetObjectiveDisplayAchievedState(bool isAchieved);
    void SetObjectiveDecorationImages(const std::shared_ptr<Sprite>& left,
                                      const std::shared_ptr<Sprite>& right);
    void SetObjectiveContainerVisibility(bool isVisible);
    void ResetObjectiveContainerState();
    /// Cancels the intro, too.
    void CleanUpObjectiveCompleteAnimation();
    // These concern the displayed layout only.
    void PrepareForObjectiveIntroAnimation();
    void PlayObjectiveIntroAnimation();
    void PlayObjectiveCompleteAnimation(Listener<> onComplete);
    bool IsObjectiveHeaderAnimationPlaying() const;

    // The advertising banner. It follows views and the ads' state by itself.

    void UpdateBannerAdVisibility();
    void HideInternalBannerAd();

    // The whole bar.

    /// The callback comes once for each layout.
    void SetVisibility(bool show, Animate animate, const Listener<>& onComplete = {});
    float GetHeight() const { return DisplayedLayout().GetHeight(); }
    float GetWidth() const { return DisplayedLayout().GetWidth(); }
    float GetTopPanelSize() const { return DisplayedLayout().GetTopPanelSize(); }
    float GetLeftPanelSize() const { return DisplayedLayout().GetLeftPanelSize(); }
    float GetRightPanelSize() const { return DisplayedLayout().GetRightPanelSize(); }
    bool BlocksScreenPoint(Vector2 screenPoint, const Camera& uiCamera) const;

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals&) override {}
    void HandleLayoutChanged(const KESLayout& layout) override;
    void HandleHandednessChanged(KESHandedness handedness) override;
    void Describe(FieldVisitor& fields) override;

private:
    Ref<KESBackgroundDimmer> dimmer; // behind the objective while it moves
    HeaderContentMode currentHeaderContentMode = HeaderContentMode::Stats;
};

} // namespace vorpex

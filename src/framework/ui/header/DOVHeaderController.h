// The persistent bar at the top of the screen.
#pragma once

#include "core/containers/KESEvent.h"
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

    Button* GetButton(HeaderButton argButton) const;
    void SetButtonVisible(HeaderButton argButton, bool argIsVisible);
    void SetButtonCallback(HeaderButton argButton, Listener<> argAction);
    void SetButtonSprite(HeaderButton argButton, std::shared_ptr<Sprite> argSprite);
    void AttachButtonBadge(HeaderButton argButton, const std::shared_ptr<Template>& argBadgePrefab);
    void RemoveButtonBadge(HeaderButton argButton);
    void SetAllButtonsInteractable(bool argAllow);
    /// Mirrors the buttons of the layouts that are made for portrait only.
    void SwapPortraitButtonPositions();
    /// Moves the buttons in the displayed layout.
    void SetFloatingButtonPosition(Vector3 argWorldPosition, PivotPreset argPivot);

    // Statistics. They are hidden until the game shows them.

    void AddField(int argId, const std::string& argName, const std::string& argValue);
    void SetFieldValue(int argId, const std::string& argValue);
    void SetFieldVisibility(int argId, bool argIsVisible);
    void SetStatsContainerVisiblity(bool argShow, bool argAnimated);
    void SetHeaderContentMode(HeaderContentMode argMode);
    HeaderContentMode CurrentHeaderContentMode() const { return currentHeaderContentMode; }

    // A weekly event's objective, in DOVHeaderControllerObjective.cpp; see DOVObjectiveHeaderElements.
    // Layouts without one are passed over.

    void ConfigureObjectiveDisplay(const DOVObjectiveGoal& argGoal, bool argIsAchieved);
    void UpdateObjectiveProgressDisplay(const DOVObjectiveGoal& argGoal);
    void SetObjectiveDisplayAchievedState(bool argIsAchieved);
    void SetObjectiveDecorationImages(const std::shared_ptr<Sprite>& argLeft,
                                      const std::shared_ptr<Sprite>& argRight);
    void SetObjectiveContainerVisibility(bool argIsVisible);
    void ResetObjectiveContainerState();
    /// Cancels the intro, too.
    void CleanUpObjectiveCompleteAnimation();
    // These concern the displayed layout only.
    void PrepareForObjectiveIntroAnimation();
    void PlayObjectiveIntroAnimation();
    void PlayObjectiveCompleteAnimation(Listener<> argOnComplete);
    bool IsObjectiveHeaderAnimationPlaying() const;

    // The advertising banner. It follows views and the ads' state by itself.

    void UpdateBannerAdVisibility();
    void HideInternalBannerAd();

    // The whole bar.

    /// The callback comes once for each layout.
    void SetVisibility(bool argShow, bool argAnimated, const Listener<>& argOnComplete = {});
    float GetHeight() const { return DisplayedLayout().GetHeight(); }
    float GetWidth() const { return DisplayedLayout().GetWidth(); }
    float GetTopPanelSize() const { return DisplayedLayout().GetTopPanelSize(); }
    float GetLeftPanelSize() const { return DisplayedLayout().GetLeftPanelSize(); }
    float GetRightPanelSize() const { return DisplayedLayout().GetRightPanelSize(); }
    bool BlocksScreenPoint(Vector2 argScreenPoint, const Camera& argUICamera) const;

    void Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts) override;
    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals&) override {}
    void HandleLayoutChanged(const KESLayout& argLayout) override;
    void HandleHandednessChanged(KESHandedness argHandedness) override;
    void Describe(FieldVisitor& fields) override;

private:
    Ref<KESBackgroundDimmer> dimmer; // behind the objective while it moves
    HeaderContentMode currentHeaderContentMode = HeaderContentMode::Stats;
};

} // namespace vorpex

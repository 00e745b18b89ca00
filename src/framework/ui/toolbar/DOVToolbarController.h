// The persistent bar of buttons at the bottom of the screen, or at its side.
#pragma once

#include "core/tween/Forward.h"
#include "core/ui/KESMultiLayoutUI.h"
#include "framework/ui/toolbar/DOVToolbarElements.h"

namespace vorpex
{

/// Setters go to every layout, questions to the displayed one. DOVToolbarElements explains the buttons.
class DOVToolbarController : public KESMultiLayoutUI<DOVToolbarElements>,
                             public KESIPersistentUI,
                             public KESIHandednessChangedHandler
{
public:
    using Slot = DOVToolbarButtonSlot;
    static constexpr float TOGGLE_ANIMATION_DURATION = 0.25f; // seconds

    // Buttons.

    void SetButton(Slot slot, const std::shared_ptr<Sprite>& sprite, const std::string& text,
                   const Listener<>& callback);
    void SetButtonCallback(Slot slot, const Listener<>& callback);
    void SetButtonSprite(Slot slot, const std::shared_ptr<Sprite>& sprite);
    void SetButtonInteractable(Slot slot, bool isInteractable);
    void SetAllButtonsInteractable(bool isInteractable);
    void SetPressReleaseToolbarButtonCallbacks(Slot slot, const Listener<>& onPress,
                                               const Listener<>& onRelease);
    void ShowToolbarButton(Slot slot, bool show);
    void SetButtonFlashing(Slot slot, bool isFlashing);
    void SetButtonFlashData(Slot slot, const Elements::ButtonFlashData& data);
    void AttachButtonBadge(Slot slot, const std::shared_ptr<Template>& badgePrefab);
    void RemoveButtonBadge(Slot slot);

    // The whole bar. Sizes are canvas units.

    virtual bool IsToolbarShowing() const { return isShowing; }
    /// Slides it in or out. A running slide turns back where it is, and calls its callback at once.
    virtual void ToggleToolbar(Listener<> onCompletion = {});
    virtual float GetWidth() const;
    /// From the bottom of the screen, while it shows.
    virtual float GetTopPosition() const { return TopOf(DisplayedLayout(), currentOrientation); }
    float GetTopPositionForLayout(const KESLayout& layout);
    virtual float GetSidePanelSize() const
    {
        return GetWidth() + GetOffsetForOrientation(currentOrientation).x;
    }
    virtual bool BlocksScreenPoint(Vector2 screenPoint, const Camera& uiCamera) const;
    /// The designers' distance from the bottom, or more where the safe area asks for it.
    virtual Vector2 GetOffsetForOrientation(KESLayout::LayoutOrientations orientation) const;

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KESLayout& layout) override;
    void HandleHandednessChanged(KESHandedness handedness) override;
    void Describe(FieldVisitor& fields) override;

protected:
    virtual void ApplyOffsetToCurrentLayout();

private:
    float TopOf(const Elements& elements, KESLayout::LayoutOrientations orientation) const;
    void CleanupRunningToggleTween();
    void SetVisibility(bool isVisible);

    float landscapeOffset = 0;
    float portraitOffset = 0;
    float tabletLandscapeOffset = 0;
    float tabletPortraitOffset = 0;
    float androidSafeAreaBufferOffset = 20; // kept free above the unsafe margin
    bool fadeInAndOut = false;

    KESLayout::LayoutOrientations currentOrientation = KESLayout::LayoutOrientations::Portrait;
    std::shared_ptr<KESTweenerBase> toggleAnimation;
    bool isShowing = true;
    bool wasToggleInterrupted = false;
};

} // namespace vorpex

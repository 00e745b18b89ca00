#pragma once

#include "core/tween/Forward.h"
#include "core/ui/KESMultiLayoutElementBase.h"
#include "framework/weekly/Forward.h"
#include "platform/base/Listener.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// The button stands in one of two corners; in portrait these ride on the toolbar.
class DOVWeeklyEventsPlayfieldButtonElements : public KESMultiLayoutElementBase
{
public:
    void SetEvent(const DOVWeeklyEventDefinition* definition);
    /// The timer hides when the time is up.
    void SetBadgeTimerText(const std::string& text);
    void SetButtonVisible(bool isVisible);
    void SetButtonInteractable(bool interactable);
    void SetOnEventButtonPressedCallback(const Listener<>& action);

    /// Puts the button where the player's hand and the toolbar want it.
    void UpdateLayout();
    void AnimateToolbarToggled(bool isToolbarShowing);
    float GetHeightAboveToolbar() const;

    void Describe(FieldVisitor& fields) override;

private:
    bool IsPortrait() const;
    static float GetTargetHeightWithToolbar(bool isToolbarShowing);

    Ref<RectTransform> buttonRoot;
    Ref<RectTransform> groupContainer; // of both corners
    Ref<RectTransform> leftButtonContainer;
    Ref<RectTransform> rightButtonContainer;
    Ref<RectTransform> heightReference;
    Ref<DOVEventBadgeWidget> badgeWidget;
    Ref<Button> playfieldButton;
    std::shared_ptr<KESTweenerBase> toggleAnimation;
};

} // namespace vorpex

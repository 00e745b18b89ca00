// The button over the playfield that leads to the weekly event, with its badge and the time that is left.
#pragma once

#include "core/ui/KESMultiLayoutUI.h"
#include "framework/weekly/views/DOVWeeklyEventsPlayfieldButtonElements.h"

namespace vorpex
{

/// The standard UI manager makes it, updates it and keeps it in step with the HUD.
class DOVWeeklyEventsPlayfieldButtonController
    : public KESMultiLayoutUI<DOVWeeklyEventsPlayfieldButtonElements>,
      public KESIPersistentUI,
      public KESIHandednessChangedHandler
{
public:
    void UpdateEventBadge(const DOVWeeklyEventDefinition* definition);
    void UpdateBadgeTimerText();
    /// The button shows only if the weekly events' manager agrees.
    void SetButtonVisible(bool isVisible);
    void SetButtonInteractable(bool interactable)
    {
        ForEachLayout(&Elements::SetButtonInteractable, interactable);
    }
    void OnToolbarToggled(bool isToolbarShowing);
    /// Canvas units; 0 in landscape.
    float GetHeightAboveToolbar() const { return DisplayedLayout().GetHeightAboveToolbar(); }

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void DoUpdate(const KESTimeVals&) override { UpdateBadgeTimerText(); }
    void HandleLayoutChanged(const KESLayout& layout) override;
    void HandleHandednessChanged(KESHandedness) override { ForEachLayout(&Elements::UpdateLayout); }

protected:
    virtual void OnEventButtonPressed();
};

} // namespace vorpex

#pragma once

#include "platform/ui/controls/Button.h"
#include "tools/generator/Phase.h"
#include "tools/scenes/Forward.h"

#include <optional>

namespace vorpex
{

/// Offers one phase, or one out of a sub-group's drop-down. The wheel steps through its drop-downs.
class GeneratorPhaseButton : public Component
{
public:
    Ref<Button> button;
    std::vector<Ref<DropDown>> dropdowns;

    void Offer(const PhasePtr& phase);
    void Offer(const PhaseSubGroup& subGroup);
    /// Null for a placement button, which offers neither.
    PhasePtr CurrentPhase() const;

    /// How long the pointer has been over the button or its open list; nothing after a click.
    std::optional<double> SecondsHovered() const;
    /// Of the list's entry under the pointer, else of the current phase.
    std::string GetCurrDescription() const;

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;

private:
    void ShowCaption(const std::string& caption);
    void OnMouseWheelScrolled(DropDown& dropdown, float scrollDelta);

    Ref<Image> backgroundImage;
    Ref<TextLabel> label;

    PhaseList phases;
    bool pointerIsWithin = false;
    double pointerEnteredTime = 0;
    double lastTimeCycledFromMouseWheel = -1;
};

} // namespace vorpex

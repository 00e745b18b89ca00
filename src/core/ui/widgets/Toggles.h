// Switches with icons and colours of their own, and tab bars made of them.
#pragma once

#include "platform/ui/controls/Toggle.h"

#include <memory>
#include <string>
#include <vector>

namespace vorpex
{

/// A graphic whose colour follows a switch. Active means interactable.
struct KESToggleColorTarget {
    enum class ColorState { ActiveOn, ActiveOff, InactiveOn, InactiveOff };

    Ref<Graphic> graphic;
    Color activeOnColor = Color::White();
    Color activeOffColor = Color::White();
    Color inactiveOnColor = Color::White();
    Color inactiveOffColor = Color::White();

    void SetColorForState(bool interactable, bool isOn);
    Color GetColorForState(bool interactable, bool isOn) const;
    Color GetColor(ColorState state) const;
    bool UpdateColors(ColorState state, Color color);
    Graphic* GetGraphic() const { return graphic.Get(); }
    void Describe(FieldVisitor& fields);

private:
    Color KESToggleColorTarget::* FieldFor(ColorState state) const;
};

class KESToggle : public Toggle
{
public:
    Listener<KESToggle&, bool> onToggleValueChanged;
    Ref<Image> targetIcon;
    std::shared_ptr<Sprite> iconOff;
    std::shared_ptr<Sprite> iconOn;
    Ref<TextLabel> label;
    std::vector<KESToggleColorTarget> colorTargets;

    void SetIsOn(bool argIsOn);
    void UpdateColorTargets();
    void InitializeDynamicToggle(const std::string& text, std::shared_ptr<Sprite> argIconOn = nullptr,
                                 std::shared_ptr<Sprite> argIconOff = nullptr);
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void ApplyState(State state, Fade fade) override;

private:
    void HandleValueChanged(bool argIsOn);
};

/// A tab bar. Exactly one tab is chosen; it can't be tapped again.
class KESToggleGroup : public Component
{
public:
    Listener<int> onSelectionChanged;

    /// Makes the bar from its templates: one for each end and one that is copied between them. With fewer
    /// tabs than `minWidthInToggles` they widen, so that the bar stays as wide as that many.
    void Populate(const std::vector<std::string>& options, int startIndex = 0, int minWidthInToggles = 0);
    /// Makes tabs with placeholder texts; the caller sets texts and icons afterwards.
    void PopulateDynamicTabs(int tabCount, int startTabIndex);
    void SetToggleActive(int index); // clamped
    void SetInteractable(bool isInteractable);
    KESToggle* GetToggleAtIndex(int index) const;
    bool IsInitialized() const { return !activeToggles.empty(); }
    void Describe(FieldVisitor& fields) override;

private:
    void HandleToggleChanged(KESToggle& toggle, bool isOn);

    Ref<KESToggle> leftEndToggle;
    Ref<KESToggle> middleToggle;
    Ref<KESToggle> rightEndToggle;
    std::vector<Ref<KESToggle>> activeToggles;
};

} // namespace vorpex

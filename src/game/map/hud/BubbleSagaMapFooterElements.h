#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "game/Forward.h"
#include "platform/base/Listener.h"

namespace vorpex
{

/// The button below the level map that opens the highest unlocked level, on one kind of screen. A new fade
/// replaces the running one, so the last call wins.
class BubbleSagaMapFooterElements : public KESMultiLayoutElementBase
{
public:
    void DoFirstUpdate();

    /// With a fade, it takes touches only when that has ended.
    void ShowCurrentLevelButton(bool animate);
    void HideCurrentLevelButton(bool animate);
    void ToggleScreenImmediately(bool isShown);
    void UpdateCurrentLevelButtonText();
    void UpdateCurrentLevelButtonPosition();
    RectTransform& GetCurrentLevelButtonRectTransform() const;

    void Describe(FieldVisitor& fields) override;

private:
    void SetInteractable(bool isInteractable);
    void TweenCurrentButtonGroupAlphaTo(float alpha, const Listener<>& onComplete = {});
    void SetAlphaImmediately(float alpha);
    void OnCurrentLevelButtonClicked();
    void OnScreenSizeChanged(int, int) { UpdateCurrentLevelButtonPosition(); }

    Ref<Button> currentLevelButton;
    Ref<CanvasGroup> currentLevelButtonGroup;
    Ref<TextLabel> currentLevelButtonText;
    float currentButtonYOffset = 0; // canvas units

    TweenerPtr currentLevelButtonGroupAlphaTween; // the last fade
};

} // namespace vorpex

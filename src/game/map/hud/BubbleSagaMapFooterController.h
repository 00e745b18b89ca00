#pragma once

#include "core/ui/KESMultiLayoutUI.h"
#include "game/map/hud/BubbleSagaMapFooterElements.h"

namespace vorpex
{

/// What stands below the level map: the button that opens the highest unlocked level.
class BubbleSagaMapFooterController : public KESMultiLayoutUI<BubbleSagaMapFooterElements>
{
public:
    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals&) override {}

    void ToggleScreenImmediately(bool isShown);
    void ShowCurrentLevelButton(); // fades it in
    void HideCurrentLevelButton(bool animate = true);
    void UpdateCurrentLevelButtonText();
    void UpdateCurrentLevelButtonPosition();

    float GetCurrentLevelButtonHeight() const; // canvas units
    RectTransform& GetCurrentLevelButtonRectTransform() const;
};

} // namespace vorpex

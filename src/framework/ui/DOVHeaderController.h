// The persistent bar at the top of the screen.
#pragma once

#include "core/ui/KESMultiLayoutUI.h"
#include "framework/ui/DOVHeaderElements.h"

namespace vorpex
{

/// What changes its looks goes to every layout; questions go to the displayed one.
class DOVHeaderController : public KESMultiLayoutUI<DOVHeaderElements>,
                            public KESIPersistentUI,
                            public KESIHandednessChangedHandler
{
public:
    void SetButtonVisible(HeaderButton argButton, bool argIsVisible);
    void SetButtonCallback(HeaderButton argButton, Listener<> argAction);
    void SetButtonSprite(HeaderButton argButton, std::shared_ptr<Sprite> argSprite);
    void SetAllButtonsInteractable(bool argAllow);
    Button* GetButton(HeaderButton argButton) const;
    bool BlocksScreenPoint(Vector2 argScreenPoint, const Camera& argUICamera) const;

    void DoFirstUpdate() override {}
    void DoUpdate(const KESTimeVals&) override {}
    void HandleLayoutChanged(const KESLayout& argLayout) override;
    void HandleHandednessChanged(KESHandedness argHandedness) override;
};

} // namespace vorpex

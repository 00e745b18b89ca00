// The bar at the top of the screen, as it looks on one kind of screen.
#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "core/ui/Views.h"
#include "platform/base/EnumNames.h"
#include "platform/ui/Forward.h"

#include <array>

namespace vorpex
{

enum class HeaderButton { Left, Right, MidLeft, MidRight };
VORPEX_ENUM_NAMES(HeaderButton, Left, Right, MidLeft, MidRight);

/// Up to four buttons, each at one of four anchors, which follow the player's hand. Any may be missing.
class DOVHeaderElements : public KESMultiLayoutElementBase, public KESIHandednessChangedHandler
{
public:
    /// Null when this layout has no such button.
    Button* GetButton(HeaderButton argButton) const;
    void SetButtonVisible(HeaderButton argButton, bool argIsVisible);
    /// In place of the action that it had.
    void SetButtonCallback(HeaderButton argButton, Listener<> argAction);
    void SetButtonImage(HeaderButton argButton, std::shared_ptr<Sprite> argSprite);
    void SetAllButtonsInteractable(bool argAllow);
    void UpdateButtonPositions();

    /// On a button or on the bar's background.
    virtual bool BlocksScreenPoint(Vector2 argScreenPoint, const Camera& argUICamera) const;
    virtual void HandleLayoutChanged(const KESLayout& argLayout);
    void HandleHandednessChanged(KESHandedness argHandedness) override;
    void Describe(FieldVisitor& fields) override;

protected:
    static constexpr int BUTTON_COUNT = 4;

private:
    std::array<Ref<Button>, BUTTON_COUNT> buttons;          // by HeaderButton
    std::array<Ref<RectTransform>, BUTTON_COUNT> positions; // anchors, by HeaderButton
    Ref<Graphic> bannerBG;
    bool buttonsSwapWithHandedness = true;
    KESHandedness currentHandedness = KESHandedness::Right;
};

} // namespace vorpex

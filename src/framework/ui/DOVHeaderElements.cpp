/*
 * Keeps the buttons of one header layout and moves them among the anchors. A change of visibility,
 * of layout or of hand ends in UpdateButtonPositions, which works out the anchors afresh from what
 * is shown and which hand is set. Buttons and anchors are both indexed by the value of
 * HeaderButton, and one that the template lacks is skipped.
 */
#include "framework/ui/DOVHeaderElements.h"

#include "core/ui/KESUIManager.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/controls/Button.h"

#include <algorithm>

namespace vorpex
{
namespace
{
VORPEX_COMPONENT(DOVHeaderElements);

/// As templates name them, in the order of HeaderButton.
constexpr const char* buttonFields[] = {"leftButton", "rightButton", "midLeftButton", "midRightButton"};
// Both name arrays must stay as long as the button array, since Describe walks them all with one
// index.
constexpr const char* positionFields[] = {"leftButtonPosition", "rightButtonPosition",
                                          "midLeftButtonPosition", "midRightButtonPosition"};
} // namespace

Button* DOVHeaderElements::GetButton(HeaderButton argButton) const
{
    return buttons[static_cast<std::size_t>(argButton)].Get();
}

void DOVHeaderElements::SetButtonVisible(HeaderButton argButton, bool argIsVisible)
{
    if (Button* button = GetButton(argButton)) {
        // The switch comes before the placing, which asks what is shown: hiding Left moves Right
        // to the far anchor.
        button->Object().SetActive(argIsVisible);
        UpdateButtonPositions();
    }
}

void DOVHeaderElements::SetButtonCallback(HeaderButton argButton, Listener<> argAction)
{
    if (Button* button = GetButton(argButton))
        button->onClick.Set(std::move(argAction));
}

void DOVHeaderElements::SetButtonImage(HeaderButton argButton, std::shared_ptr<Sprite> argSprite)
{
    const Button* button = GetButton(argButton);
    // A button whose target graphic is no Image keeps its look.
    if (auto* image = button ? dynamic_cast<Image*>(button->targetGraphic.Get()) : nullptr)
        image->SetSprite(std::move(argSprite));
}

void DOVHeaderElements::SetAllButtonsInteractable(bool argAllow)
{
    for (const Ref<Button>& button : buttons)
        if (button)
            button->SetInteractable(argAllow);
}

void DOVHeaderElements::UpdateButtonPositions()
{
    if (!buttonsSwapWithHandedness)
        return;
    using enum HeaderButton;
    const auto isShown = [this](HeaderButton button) {
        return GetButton(button) && GetButton(button)->Object().IsSwitchedOn();
    };
    const auto place = [this](HeaderButton button, HeaderButton position) {
        const Ref<RectTransform>& anchor = positions[static_cast<std::size_t>(position)];
        if (!GetButton(button) || !anchor)
            return;
        // The button keeps its pose relative to the new parent, then its position is zeroed, so it
        // lands on the anchor's origin.
        GetButton(button)->Object().SetParent(&anchor->Object(), SceneObject::Pose::KeepLocal);
        GetButton(button)->GetTransform().SetLocalPosition({});
    };
    const bool isRightHanded = currentHandedness == KESHandedness::Right;
    const HeaderButton near = isRightHanded ? Right : Left;
    const HeaderButton far = isRightHanded ? Left : Right;
    // A single outer button stands at the far side; the middle ones trade places while both may show.
    place(Left, isShown(Left) ? far : near);
    // For the right hand, near is Right and far is Left: with both shown, Left stands left and
    // Right stands right; with Left hidden, Right moves to the left anchor. The left hand mirrors
    // this. The two never get the same anchor.
    place(Right, isShown(Left) ? near : far);
    place(MidLeft, isShown(MidLeft) ? MidRight : MidLeft);
    place(MidRight, isShown(MidLeft) ? MidLeft : MidRight);
}

bool DOVHeaderElements::BlocksScreenPoint(Vector2 argScreenPoint, const Camera& argUICamera) const
{
    const auto isHit = [&](const auto& part) {
        // A missing or inactive part blocks nothing.
        return part && part->IsActive() &&
               RectangleContainsScreenPoint(part->GetRectTransform(), argScreenPoint, argUICamera);
    };
    return isHit(bannerBG) || std::any_of(buttons.begin(), buttons.end(), isHit);
}

void DOVHeaderElements::HandleLayoutChanged(const KESLayout&)
{
    UpdateButtonPositions();
}

void DOVHeaderElements::HandleHandednessChanged(KESHandedness argHandedness)
{
    // The hand starts as Right, so a first report of Right moves nothing.
    if (currentHandedness == argHandedness)
        return;
    currentHandedness = argHandedness;
    UpdateButtonPositions();
}

void DOVHeaderElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        fields(buttonFields[i], buttons[i]);
        fields(positionFields[i], positions[i]);
    }
    VORPEX_FIELDS(fields, bannerBG, buttonsSwapWithHandedness);
}

} // namespace vorpex

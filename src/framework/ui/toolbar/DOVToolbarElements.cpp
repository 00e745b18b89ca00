/*
 * Drives the buttons of one layout and rearranges it for the player's hand. Methods find a button
 * through GetToolbarButton, which takes an unknown slot for the centre and gives null for a button
 * the template leaves out. A flash needs both a wish, kept in isFlashing, and an enabled button:
 * SetButtonFlashing and SetButtonInteractable each check the other's half before FlashButton
 * starts it. A row swaps its buttons' places, whereas a vertical bar moves to the other edge.
 */
#include "framework/ui/toolbar/DOVToolbarElements.h"

#include "core/ui/badges/KESBadge.h"
#include "core/ui/widgets/Buttons.h"
#include "core/ui/widgets/KESImageFlasher.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"

#include <cmath>

namespace vorpex
{

VORPEX_COMPONENT(DOVToolbarElements);
VORPEX_COMPONENT(DOVVerticalToolbarElements);

namespace
{

Image* PictureOf(const KESTMPButton* button)
{
    // A button without a graphic, or with one that isn't an Image, also gives null, so callers
    // need one test.
    return button ? dynamic_cast<Image*>(button->targetGraphic.Get()) : nullptr;
}

void ExchangePlaces(RectTransform& a, RectTransform& b)
{
    const Vector2 min = a.AnchorMin();
    const Vector2 max = a.AnchorMax();
    const Vector2 position = a.AnchoredPosition();
    // The anchors go before the position, which is measured from them. Sizes and pivots stay with
    // their own rectangles.
    a.SetAnchors(b.AnchorMin(), b.AnchorMax());
    a.SetAnchoredPosition(b.AnchoredPosition());
    b.SetAnchors(min, max);
    b.SetAnchoredPosition(position);
}

} // namespace

KESTMPButton* DOVToolbarElements::GetToolbarButton(Slot slot) const
{
    return buttons[IndexOfToolbarSlot(slot)].Get();
}

bool DOVToolbarElements::GetButtonIsInteractable(Slot slot) const
{
    const KESTMPButton* button = GetToolbarButton(slot);
    return button && button->IsSwitchedOn();
}

DOVToolbarElements::ButtonFlashData& DOVToolbarElements::GetButtonFlashData(Slot slot)
{
    // A negative slot becomes a huge index in the cast, so one comparison rejects both ends.
    if (const auto index = static_cast<std::size_t>(slot); index < flashData.size())
        return flashData[index];
    KESLogger::LogErrorFormat("DOVToolbarElements - Unable to get flash data for button: {0}",
                              static_cast<int>(slot));
    return flashData.front();
}

void DOVToolbarElements::SetButton(Slot slot, const std::shared_ptr<Sprite>& sprite, const std::string& text,
                                   const Listener<>& callback)
{
    KESTMPButton* button = GetToolbarButton(slot);
    SetButtonImage(slot, sprite);
    // Without a sprite there are no proportions to take, so the width stays. Otherwise a height of
    // 80 and a sprite of 2 by 1 units give a width of 160.
    if (Image* picture = PictureOf(button); picture && sprite) {
        RectTransform& rect = picture->GetRectTransform();
        const Vector2 size = sprite->SizeInUnits();
        rect.SetSizeAlong(RectTransform::Axis::Horizontal, rect.Size().y * size.x / size.y);
    }
    if (button && button->label)
        button->label->SetText(text);
    SetButtonCallback(slot, callback);
}

void DOVToolbarElements::SetButtonCallback(Slot slot, const Listener<>& callback)
{
    if (KESTMPButton* button = GetToolbarButton(slot))
        button->onClick.Set(callback);
}

void DOVToolbarElements::SetButtonImage(Slot slot, const std::shared_ptr<Sprite>& sprite)
{
    if (Image* picture = PictureOf(GetToolbarButton(slot)))
        picture->SetSprite(sprite);
}

void DOVToolbarElements::SetButtonInteractable(Slot slot, bool isInteractable)
{
    KESTMPButton* button = GetToolbarButton(slot);
    if (!button)
        return;
    button->SetInteractable(isInteractable);
    // Disabling leaves isFlashing alone, so a flash that was asked for earlier starts here.
    if (isInteractable && isFlashing[IndexOfToolbarSlot(slot)])
        FlashButton(slot);
}

void DOVToolbarElements::SetToolbarButtonPressReleaseCallback(Slot slot, const Listener<>& onPress,
                                                              const Listener<>& onRelease)
{
    if (auto* button = dynamic_cast<KESPressReleaseTMPButton*>(GetToolbarButton(slot))) {
        button->onPress.Set(onPress);
        button->onRelease.Set(onRelease);
    }
}

void DOVToolbarElements::ShowToolbarButton(Slot slot, bool show)
{
    if (KESTMPButton* button = GetToolbarButton(slot))
        button->Object().SetActive(show);
}

void DOVToolbarElements::SetButtonFlashing(Slot slot, bool argIsFlashing)
{
    KESTMPButton* button = GetToolbarButton(slot);
    if (!button)
        return;
    isFlashing[IndexOfToolbarSlot(slot)] = argIsFlashing;
    if (argIsFlashing && button->IsSwitchedOn())
        FlashButton(slot);
    if (auto* flasher = button->Object().GetComponent<KESImageFlasher>(); flasher && !argIsFlashing)
        flasher->SetFlashing(false);
}

// The button must exist, and both callers have tested it. The flash data goes to the flasher here,
// so a change made during a flash counts from the next start.
void DOVToolbarElements::FlashButton(Slot slot)
{
    auto* flasher = GetToolbarButton(slot)->Object().GetComponent<KESImageFlasher>();
    if (!flasher)
        return KESLogger::LogError("Attempted to flash a button that has no KESImageFlasher component.");
    const ButtonFlashData& flash = GetButtonFlashData(slot);
    flasher->SetFlashing(true, flash.fullIntensity, flash.flashCycleDurSecs, flash.flashFullIntesityTime,
                         false);
}

void DOVToolbarElements::AttachButtonBadge(Slot slot, const std::shared_ptr<Template>& badgePrefab)
{
    KESBadge::Attach(badgePrefab, GetToolbarButton(slot));
}

void DOVToolbarElements::RemoveButtonBadge(Slot slot)
{
    KESBadge::Remove(GetToolbarButton(slot));
}

void DOVToolbarElements::HandleHandednessChanged(KESHandedness handedness)
{
    // A repeated report must not swap again, or the row would return to its old order. The row
    // counts as right-handed at first.
    if (std::exchange(currentHandedness, handedness) == handedness)
        return;
    const std::vector<Ref<SceneObject>> places = buttonParent->Object().Children();
    // Pairs go from the outside in: of five places 0 changes with 4 and 1 with 3, while 2 stays.
    // The list of children keeps its order, so a second swap restores the row.
    for (std::size_t i = 0; i < places.size() / 2; ++i)
        ExchangePlaces(*places[i]->GetRectTransform(), *places[places.size() - 1 - i]->GetRectTransform());
}

void DOVToolbarElements::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    fields("layoutType", _layoutType);
    VORPEX_REQUIRED_FIELDS(fields, toolbarContainerRect, buttonParent);
    // These follow the order of the slots, since the index into buttons is the slot's number.
    constexpr const char* NAMES[] = {"farLeftButton", "midLeftButton", "centerButton", "midRightButton",
                                     "farRightButton"};
    for (std::size_t i = 0; i < buttons.size(); ++i)
        fields(NAMES[i], buttons[i]);
}

// Leaves out the base method, so the buttons keep their order. It places the bar at each call,
// even for the same hand, since the result also depends on the current layout and the banner.
void DOVVerticalToolbarElements::HandleHandednessChanged(KESHandedness handedness)
{
    const KESLayout& layout = KESUIManager::currentLayout;
    const bool standsBelowBanner =
        DOVStandardUIManager::dovInstance()->ShouldCurrentLayoutEnableHeaderBannerAds() &&
        layout.device == KESLayout::LayoutDevices::Tablet &&
        layout.orientation == KESLayout::LayoutOrientations::Landscape;
    const bool isLeft = handedness == KESHandedness::Left;
    const float side = isLeft ? 0 : 1;

    RectTransform& bar = Container();
    const Vector2 position = bar.AnchoredPosition();
    bar.SetPivot({side, 0.5f});
    bar.SetAnchors({side, bar.AnchorMin().y},
                   {side, standsBelowBanner ? VERTICAL_TOOLBAR_CONTAINER_OFFSET : bar.AnchorMax().y});
    // The sign is set afresh rather than flipped: 24 gives 24 on the left and -24 on the right,
    // also when the call is repeated.
    bar.SetAnchoredPosition({isLeft ? std::fabs(position.x) : -std::fabs(position.x), position.y});
}

} // namespace vorpex

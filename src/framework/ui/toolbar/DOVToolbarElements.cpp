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
namespace
{
VORPEX_COMPONENT(DOVToolbarElements);
VORPEX_COMPONENT(DOVVerticalToolbarElements);

Image* PictureOf(const KESTMPButton* button)
{
    return button ? dynamic_cast<Image*>(button->targetGraphic.Get()) : nullptr;
}

void ExchangePlaces(RectTransform& a, RectTransform& b)
{
    const Vector2 min = a.AnchorMin();
    const Vector2 max = a.AnchorMax();
    const Vector2 position = a.AnchoredPosition();
    a.SetAnchors(b.AnchorMin(), b.AnchorMax());
    a.SetAnchoredPosition(b.AnchoredPosition());
    b.SetAnchors(min, max);
    b.SetAnchoredPosition(position);
}
} // namespace

KESTMPButton* DOVToolbarElements::GetToolbarButton(Slot argSlot) const
{
    return buttons[IndexOfToolbarSlot(argSlot)].Get();
}

bool DOVToolbarElements::GetButtonIsInteractable(Slot argSlot) const
{
    const KESTMPButton* button = GetToolbarButton(argSlot);
    return button && button->IsSwitchedOn();
}

DOVToolbarElements::ButtonFlashData& DOVToolbarElements::GetButtonFlashData(Slot argSlot)
{
    if (const auto index = static_cast<std::size_t>(argSlot); index < flashData.size())
        return flashData[index];
    KESLogger::LogErrorFormat("DOVToolbarElements - Unable to get flash data for button: {0}",
                              static_cast<int>(argSlot));
    return flashData.front();
}

void DOVToolbarElements::SetButton(Slot argSlot, const std::shared_ptr<Sprite>& argSprite,
                                   const std::string& argText, const Listener<>& argCallback)
{
    KESTMPButton* button = GetToolbarButton(argSlot);
    SetButtonImage(argSlot, argSprite);
    if (Image* picture = PictureOf(button); picture && argSprite) {
        RectTransform& rect = picture->GetRectTransform();
        const Vector2 size = argSprite->SizeInUnits();
        rect.SetSizeAlong(RectTransform::Axis::Horizontal, rect.Size().y * size.x / size.y);
    }
    if (button && button->label)
        button->label->SetText(argText);
    SetButtonCallback(argSlot, argCallback);
}

void DOVToolbarElements::SetButtonCallback(Slot argSlot, const Listener<>& argCallback)
{
    if (KESTMPButton* button = GetToolbarButton(argSlot))
        button->onClick.Set(argCallback);
}

void DOVToolbarElements::SetButtonImage(Slot argSlot, const std::shared_ptr<Sprite>& argSprite)
{
    if (Image* picture = PictureOf(GetToolbarButton(argSlot)))
        picture->SetSprite(argSprite);
}

void DOVToolbarElements::SetButtonInteractable(Slot argSlot, bool argIsInteractable)
{
    KESTMPButton* button = GetToolbarButton(argSlot);
    if (!button)
        return;
    button->SetInteractable(argIsInteractable);
    if (argIsInteractable && isFlashing[IndexOfToolbarSlot(argSlot)])
        FlashButton(argSlot);
}

void DOVToolbarElements::SetToolbarButtonPressReleaseCallback(Slot argSlot, const Listener<>& argOnPress,
                                                              const Listener<>& argOnRelease)
{
    if (auto* button = dynamic_cast<KESPressReleaseTMPButton*>(GetToolbarButton(argSlot))) {
        button->onPress.Set(argOnPress);
        button->onRelease.Set(argOnRelease);
    }
}

void DOVToolbarElements::ShowToolbarButton(Slot argSlot, bool argShow)
{
    if (KESTMPButton* button = GetToolbarButton(argSlot))
        button->Object().SetActive(argShow);
}

void DOVToolbarElements::SetButtonFlashing(Slot argSlot, bool argIsFlashing)
{
    KESTMPButton* button = GetToolbarButton(argSlot);
    if (!button)
        return;
    isFlashing[IndexOfToolbarSlot(argSlot)] = argIsFlashing;
    if (argIsFlashing && button->IsSwitchedOn())
        FlashButton(argSlot);
    if (auto* flasher = button->Object().GetComponent<KESImageFlasher>(); flasher && !argIsFlashing)
        flasher->SetFlashing(false);
}

void DOVToolbarElements::FlashButton(Slot argSlot)
{
    auto* flasher = GetToolbarButton(argSlot)->Object().GetComponent<KESImageFlasher>();
    if (!flasher)
        return KESLogger::LogError("Attempted to flash a button that has no KESImageFlasher component.");
    const ButtonFlashData& flash = GetButtonFlashData(argSlot);
    flasher->SetFlashing(true, flash.fullIntensity, flash.flashCycleDurSecs, flash.flashFullIntesityTime,
                         false);
}

void DOVToolbarElements::AttachButtonBadge(Slot argSlot, const std::shared_ptr<Template>& argBadgePrefab)
{
    KESBadge::Attach(argBadgePrefab, GetToolbarButton(argSlot));
}

void DOVToolbarElements::RemoveButtonBadge(Slot argSlot)
{
    KESBadge::Remove(GetToolbarButton(argSlot));
}

void DOVToolbarElements::HandleHandednessChanged(KESHandedness argHandedness)
{
    if (std::exchange(currentHandedness, argHandedness) == argHandedness)
        return;
    const std::vector<Ref<SceneObject>> places = buttonParent->Object().Children();
    for (std::size_t i = 0; i < places.size() / 2; ++i)
        ExchangePlaces(*places[i]->GetRectTransform(), *places[places.size() - 1 - i]->GetRectTransform());
}

void DOVToolbarElements::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    fields("layoutType", _layoutType);
    VORPEX_REQUIRED_FIELDS(fields, toolbarContainerRect, buttonParent);
    constexpr const char* names[] = {"farLeftButton", "midLeftButton", "centerButton", "midRightButton",
                                     "farRightButton"};
    for (std::size_t i = 0; i < buttons.size(); ++i)
        fields(names[i], buttons[i]);
}

void DOVVerticalToolbarElements::HandleHandednessChanged(KESHandedness argHandedness)
{
    const KESLayout& layout = KESUIManager::currentLayout;
    const bool standsBelowBanner =
        DOVStandardUIManager::dovInstance()->ShouldCurrentLayoutEnableHeaderBannerAds() &&
        layout.device == KESLayout::LayoutDevices::Tablet &&
        layout.orientation == KESLayout::LayoutOrientations::Landscape;
    const bool isLeft = argHandedness == KESHandedness::Left;
    const float side = isLeft ? 0 : 1;

    RectTransform& bar = Container();
    const Vector2 position = bar.AnchoredPosition();
    bar.SetPivot({side, 0.5f});
    bar.SetAnchors({side, bar.AnchorMin().y},
                   {side, standsBelowBanner ? VERTICAL_TOOLBAR_CONTAINER_OFFSET : bar.AnchorMax().y});
    bar.SetAnchoredPosition({isLeft ? std::fabs(position.x) : -std::fabs(position.x), position.y});
}

} // namespace vorpex

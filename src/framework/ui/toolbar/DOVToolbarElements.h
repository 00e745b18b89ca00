#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "core/ui/Views.h"
#include "framework/ui/toolbar/DOVToolbarIconSet.h"
#include "platform/base/Listener.h"

namespace vorpex
{

class KESTMPButton;
class Template;

/// A row of up to five buttons. What concerns a button that the template leaves out does nothing.
class DOVToolbarElements : public Component,
                           public KESIMultiLayoutElement,
                           public KESIHandednessChangedHandler
{
public:
    using Slot = DOVToolbarButtonSlot;
    struct ButtonFlashData {
        float fullIntensity = 0.7f;
        float flashCycleDurSecs = 1.5f;
        float flashFullIntesityTime = 0.2f;
    };

    KESTMPButton* GetToolbarButton(Slot slot) const;
    bool GetButtonIsInteractable(Slot slot) const;
    ButtonFlashData& GetButtonFlashData(Slot slot);
    /// Active while the bar is on the screen.
    RectTransform& Container() const { return *toolbarContainerRect; }

    /// The picture keeps its height and takes the sprite's proportions.
    void SetButton(Slot slot, const std::shared_ptr<Sprite>& sprite, const std::string& text,
                   const Listener<>& callback);
    void SetButtonCallback(Slot slot, const Listener<>& callback);
    void SetButtonImage(Slot slot, const std::shared_ptr<Sprite>& sprite);
    void SetButtonInteractable(Slot slot, bool isInteractable);
    /// Only for a KESPressReleaseTMPButton.
    void SetToolbarButtonPressReleaseCallback(Slot slot, const Listener<>& onPress,
                                              const Listener<>& onRelease);
    void ShowToolbarButton(Slot slot, bool show);
    /// A disabled button begins to flash when it is enabled.
    void SetButtonFlashing(Slot slot, bool argIsFlashing);
    void SetButtonFlashData(Slot slot, const ButtonFlashData& data) { GetButtonFlashData(slot) = data; }
    void AttachButtonBadge(Slot slot, const std::shared_ptr<Template>& badgePrefab);
    void RemoveButtonBadge(Slot slot);

    /// Mirrors the row of buttons.
    void HandleHandednessChanged(KESHandedness handedness) override;
    const KESLayout& layoutType() const override { return _layoutType; }
    void Describe(FieldVisitor& fields) override;

private:
    void FlashButton(Slot slot);

    KESLayout _layoutType;
    Ref<RectTransform> toolbarContainerRect;
    Ref<Transform> buttonParent; // its children are the buttons' places, from left to right
    std::array<Ref<KESTMPButton>, TOOLBAR_SLOT_COUNT> buttons;
    std::array<ButtonFlashData, TOOLBAR_SLOT_COUNT> flashData;
    std::array<bool, TOOLBAR_SLOT_COUNT> isFlashing{};
    KESHandedness currentHandedness = KESHandedness::Right;
};

/// The toolbar as it looks on one kind of screen. A column at the side of the player's hand.
class DOVVerticalToolbarElements : public DOVToolbarElements
{
public:
    /// Where it ends below a banner ad, as a part of the screen's height.
    static constexpr float VERTICAL_TOOLBAR_CONTAINER_OFFSET = 0.85f;
    void HandleHandednessChanged(KESHandedness handedness) override;
};

} // namespace vorpex

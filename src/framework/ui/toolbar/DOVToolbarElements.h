// The toolbar as it looks on one kind of screen.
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

    KESTMPButton* GetToolbarButton(Slot argSlot) const;
    bool GetButtonIsInteractable(Slot argSlot) const;
    ButtonFlashData& GetButtonFlashData(Slot argSlot);
    /// Active while the bar is on the screen.
    RectTransform& Container() const { return *toolbarContainerRect; }

    /// The picture keeps its height and takes the sprite's proportions.
    void SetButton(Slot argSlot, const std::shared_ptr<Sprite>& argSprite, const std::string& argText,
                   const Listener<>& argCallback);
    void SetButtonCallback(Slot argSlot, const Listener<>& argCallback);
    void SetButtonImage(Slot argSlot, const std::shared_ptr<Sprite>& argSprite);
    void SetButtonInteractable(Slot argSlot, bool argIsInteractable);
    /// Only for a KESPressReleaseTMPButton.
    void SetToolbarButtonPressReleaseCallback(Slot argSlot, const Listener<>& argOnPress,
                                              const Listener<>& argOnRelease);
    void ShowToolbarButton(Slot argSlot, bool argShow);
    /// A disabled button begins to flash when it is enabled.
    void SetButtonFlashing(Slot argSlot, bool argIsFlashing);
    void SetButtonFlashData(Slot argSlot, const ButtonFlashData& argData)
    {
        GetButtonFlashData(argSlot) = argData;
    }
    void AttachButtonBadge(Slot argSlot, const std::shared_ptr<Template>& argBadgePrefab);
    void RemoveButtonBadge(Slot argSlot);

    /// Mirrors the row of buttons.
    void HandleHandednessChanged(KESHandedness argHandedness) override;
    const KESLayout& layoutType() const override { return _layoutType; }
    void Describe(FieldVisitor& fields) override;

private:
    void FlashButton(Slot argSlot);

    KESLayout _layoutType;
    Ref<RectTransform> toolbarContainerRect;
    Ref<Transform> buttonParent; // its children are the buttons' places, from left to right
    std::array<Ref<KESTMPButton>, TOOLBAR_SLOT_COUNT> buttons;
    std::array<ButtonFlashData, TOOLBAR_SLOT_COUNT> flashData;
    std::array<bool, TOOLBAR_SLOT_COUNT> isFlashing{};
    KESHandedness currentHandedness = KESHandedness::Right;
};

/// A column at the side of the player's hand.
class DOVVerticalToolbarElements : public DOVToolbarElements
{
public:
    /// Where it ends below a banner ad, as a part of the screen's height.
    static constexpr float VERTICAL_TOOLBAR_CONTAINER_OFFSET = 0.85f;
    void HandleHandednessChanged(KESHandedness argHandedness) override;
};

} // namespace vorpex

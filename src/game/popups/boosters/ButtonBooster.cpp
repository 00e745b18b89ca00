/*
 * Runs one booster's toggle. A tap arrives in OnButtonToggle, which either passes the new state to
 * SetToggled or opens the purchase popup, whose callback ends in ManuallyModifyToggle. SetToggled
 * is where the toggle, the inventory's active flag, the badges, the animation and the sound are
 * brought together. The stock and the unlimited state are read from the inventory each time and
 * not stored here.
 */
#include "game/popups/boosters/ButtonBooster.h"

#include "core/localization/KESLocalization.h"
#include "core/time/KESUtilCalendar.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/scene/Clip.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Toggle.h"

namespace vorpex
{

VORPEX_COMPONENT(ButtonBooster);

void ButtonBooster::Init()
{
    boosterToggleComponent->onValueChanged += Bind<&ButtonBooster::OnButtonToggle>(*this);
}

BubblePreLevelBoosterItemData& ButtonBooster::GetBoosterData() const
{
    // Requires item data for this type; BubblePreLevelBoostersView::Init removes the buttons that
    // have none.
    return *BubbleInventoryManager::instance->GetPreLevelBoosterItemDataForType(boosterType);
}

bool ButtonBooster::IsUnlimited() const
{
    return BubbleInventoryManager::instance->IsBoosterInfinite(boosterType);
}

void ButtonBooster::DoUpdate(const KESTimeVals&)
{
    const bool isUnlimited = IsUnlimited();
    timerContainer->SetActive(isUnlimited);
    if (!isUnlimited)
        return;
    const int seconds =
        BubbleInventoryManager::instance->GetTotalSecondsRemainingForUnlimitedBooster(boosterType);
    timerText->SetText(KESUtil::GetUserFriendlyTimeString(seconds, KESLocalization::currentCulture()));
}

// Switching.

void ButtonBooster::OnButtonToggle(bool isOn)
{
    const bool isUnlimited = IsUnlimited();
    // The toggle has already flipped when this runs. Switching off an unlimited booster therefore
    // sets it on again, and switching on with a stock of 2 goes straight through. Only switching
    // on with no stock and no unlimited period leads to the offer.
    if (!isOn || isUnlimited || GetBoosterData().itemCount > 0)
        return SetToggled(isOn || isUnlimited);
    // The stock decides, not a result from the popup: if it is still 0 when the callback runs, the
    // toggle goes off again.
    BubbleUIManager::gameInstance()->ShowBoosterPurchasePopup(
        boosterType, {*this, [this] { ManuallyModifyToggle(GetBoosterData().itemCount > 0); }});
}

void ButtonBooster::ManuallyModifyToggle(bool purchaseCompleted)
{
    if (purchaseCompleted)
        SetToggled(true);
    else
        boosterToggleComponent->SetIsOnSilently(false);
}

void ButtonBooster::SetToggled(bool isOn)
{
    // Read before both are overwritten. After a player's tap the toggle is already off and only
    // the active flag tells that it was on; after an unlimited period the flag is false and only
    // the toggle tells. If neither is set, switching off makes no sound.
    const bool wasOn = boosterToggleComponent->IsOn() || GetBoosterData().isCurrentlyActive;
    // Silent, so that this doesn't call OnButtonToggle again.
    boosterToggleComponent->SetIsOnSilently(isOn);
    // An unlimited booster leaves the flag false, so nothing remains chosen when its period ends.
    GetBoosterData().isCurrentlyActive = isOn && !IsUnlimited();
    UpdateBadges();
    UpdateButtonCountText();
    if (isOn) {
        boosterAnimation->Play(BOOSTER_ON_ANIM_NAME);
        PlaySelectedSound();
    } else if (wasOn) {
        boosterAnimation->Play(BOOSTER_OFF_ANIM_NAME);
        BubbleAudioHooks::instance().bubbleBoosterGeneralDeselectSound.Play();
    }
}

void ButtonBooster::PlaySelectedSound() const
{
    using Type = BubblePreLevelBoosterType;
    // Pairs each type with a pointer to its sound member; a type that isn't listed plays nothing.
    constexpr std::pair<Type, DOVAudioHook BubbleAudioHooks::*> SOUNDS[] = {
        {Type::ThirdBubbleSwap, &BubbleAudioHooks::bubbleBoosterThirdBubbleSelectSwapSound},
        {Type::ExtraShots, &BubbleAudioHooks::bubbleBoosterExtraShotsSelectSound},
        {Type::PopulateBombs, &BubbleAudioHooks::bubbleBoosterPopulateBombSelectSound},
        {Type::FireFlies, &BubbleAudioHooks::bubbleBoosterFireFliesSelectSound},
    };
    for (const auto& [type, sound] : SOUNDS)
        if (type == boosterType)
            (BubbleAudioHooks::instance().*sound).Play();
}

// Looks.

void ButtonBooster::SetLocked(bool isLocked)
{
    boosterLockContainer->SetActive(isLocked);
    textContentCountIfExists->SetEnabled(!isLocked); // the lock would cover half of it
    boosterToggleComponent->SetInteractable(!isLocked);
    // Has to follow the change of the lock container, whose state UpdateBadges reads.
    UpdateBadges();
}

void ButtonBooster::UpdateBadges()
{
    // Check mark and count badge exclude each other. An unlimited booster that is on shows no
    // check but keeps the badge, which then reads "∞"; a locked one that is off shows neither.
    const bool isChecked = boosterToggleComponent->IsOn() && !IsUnlimited();
    boosterToggleCheck->SetActive(isChecked);
    boosterInventoryContainer->SetActive(!isChecked && !boosterLockContainer->IsSwitchedOn());
}

void ButtonBooster::UpdateButtonCountText()
{
    const int stock = GetBoosterData().itemCount;
    const bool isUnlimited = IsUnlimited();
    // Unlimited goes before stock: 3 in stock reads "∞" during the period and "3" after it, and an
    // empty stock reads "+".
    textCount->SetText(isUnlimited ? "∞" : stock > 0 ? std::to_string(stock) : "+");
    boosterBadgeImage->color =
        isUnlimited || stock > 0 ? boosterBadgeColorHasInventory : boosterBadgeColorNoInventory;
}

void ButtonBooster::SetUpButtonForExtraShotsBoosterType()
{
    const auto* definition = BubbleInventoryManager::instance->GetPreLevelBoosterDefinitionDataForType(
        BubblePreLevelBoosterType::ExtraShots);
    // This activates the whole object, while SetLocked only enables or disables the label on it,
    // so a locked button still hides the text.
    textContentCountIfExists->Object().SetActive(true);
    textContentCountIfExists->SetText(Format("+{0}", definition ? definition->boosterExtraShots : 0));
}

void ButtonBooster::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, boosterType, boosterBadgeColorNoInventory, boosterBadgeColorHasInventory);
    VORPEX_REQUIRED_FIELDS(fields, boosterToggleComponent, boosterAnimation, boosterInventoryContainer,
                           boosterToggleCheck, boosterLockContainer, textCount, textContentCountIfExists,
                           boosterBadgeImage, timerContainer, timerText);
}

} // namespace vorpex

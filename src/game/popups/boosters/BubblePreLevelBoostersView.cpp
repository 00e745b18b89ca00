/*
 * Keeps a row of booster toggles in step with the inventory. Init drops the buttons that have no
 * item data, connects the rest and sets their first state; it must run before DoUpdate, which
 * relies on the shortened list. From then on DoUpdate refreshes counts and locks on every call,
 * but switches a toggle only when an unlimited period starts or ends.
 */
#include "game/popups/boosters/BubblePreLevelBoostersView.h"

#include "game/economy/BubbleInventoryManager.h"
#include "game/popups/boosters/ButtonBooster.h"

namespace vorpex
{

VORPEX_COMPONENT(BubblePreLevelBoostersView);

void BubblePreLevelBoostersView::Init()
{
    // The button of a booster that the catalogue doesn't list stays locked and does nothing.
    std::erase_if(boosterButtons, [](const Ref<ButtonBooster>& button) {
        // Locked inside the test, since an erased button is out of reach afterwards. For the
        // buttons that stay, SetButtonLockedState decides again below. The unlisted ones must go
        // before the counts are shown, because ButtonBooster dereferences its item data unchecked.
        button->SetButtonLocked();
        return !BubbleInventoryManager::instance->GetPreLevelBoosterItemDataForType(button->BoosterType());
    });
    for (const Ref<ButtonBooster>& button : boosterButtons) {
        button->Init();
        if (button->BoosterType() == BubblePreLevelBoosterType::ExtraShots)
            button->SetUpButtonForExtraShotsBoosterType();
    }
    UpdateButtonCounts();
    SetButtonLockedState();
    SetSelectedBoosters();
}

void BubblePreLevelBoostersView::UpdateButtonCounts()
{
    for (const Ref<ButtonBooster>& button : boosterButtons)
        button->UpdateButtonCountText();
}

void BubblePreLevelBoostersView::SetButtonLockedState()
{
    for (const Ref<ButtonBooster>& button : boosterButtons)
        if (BubbleInventoryManager::instance->IsPreLevelBoosterUnlocked(button->BoosterType()))
            button->SetButtonUnlocked();
        else
            button->SetButtonLocked();
}

void BubblePreLevelBoostersView::SetSelectedBoosters()
{
    BubbleInventoryManager& inventory = *BubbleInventoryManager::instance;
    for (const Ref<ButtonBooster>& button : boosterButtons) {
        const BubblePreLevelBoosterType type = button->BoosterType();
        const bool isUnlimited = inventory.IsBoosterInfinite(type);
        // Remembered here so that the first DoUpdate doesn't take the period for a new one and
        // play the animation and sound again.
        if (isUnlimited)
            selectedInfiniteTypes.insert(type);
        // An active flag alone isn't enough: with a count of 0 the toggle goes off, and SetToggled
        // clears the flag as well.
        const bool isStillChosen = inventory.IsPreLevelBoosterActive(type) &&
                                   inventory.IsPreLevelBoosterUnlocked(type) &&
                                   inventory.GetCountForPreLevelBoosterType(type) > 0;
        button->SetToggled(isUnlimited || isStillChosen);
    }
}

void BubblePreLevelBoostersView::DoUpdate(const KESTimeVals& timeVals)
{
    for (const Ref<ButtonBooster>& button : boosterButtons) {
        button->DoUpdate(timeVals);
        const BubblePreLevelBoosterType type = button->BoosterType();
        const bool isUnlimited = BubbleInventoryManager::instance->IsBoosterInfinite(type);
        // True only on a change: insert reports success on the first update of a period, and erase
        // removes something on the first update after it. In between the toggle is left alone, so
        // a player's own choice isn't overwritten.
        const bool hasChanged =
            isUnlimited ? selectedInfiniteTypes.insert(type).second : selectedInfiniteTypes.erase(type) > 0;
        if (hasChanged)
            button->SetToggled(isUnlimited);
    }
    // A gift or a restored level may come at any time.
    UpdateButtonCounts();
    SetButtonLockedState();
}

void BubblePreLevelBoostersView::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, boosterButtons);
}

} // namespace vorpex

/*
 * Fills in one layout of the popup that offers more shots, and connects its buttons. The
 * controller calls these setters for each layout it supports, so a change of layout finds texts
 * and callbacks in place. No state is kept here beyond the references that Describe names.
 */
#include "game/popups/level/BubbleContinueScreenElements.h"

#include "core/localization/GroupedNumber.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/ui/widgets/Buttons.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleContinueScreenElements);

void BubbleContinueScreenElements::SetRVRewardAmount(int shots)
{
    moreBubblesButton->label->SetText(LocStringExtentions::Format(LocKey::PLUS_X_BUBBLES, shots));
}

// The cost comes before the shots, and both are plain ints, so a swapped call would still compile.
// For 10 shots the large text reads \"+10\", while the button's label uses the localized format.
void BubbleContinueScreenElements::SetExtraBubbleCoinAmountTextAndCostText(int cost, int shots)
{
    largeRewardAmountText->SetText(Format("+{0}", shots));
    coinsPlayOnButton->label->SetText(LocStringExtentions::Format(LocKey::PLUS_X_BUBBLES, shots));
    playOnCoinCostLabel->SetText(GroupedNumber(cost));
}

void BubbleContinueScreenElements::SetShowRVButton(bool isShown)
{
    moreBubblesButton->Object().SetActive(isShown);
}

// Like the other two callback setters it adds a listener and replaces none, so calling it twice
// would make one tap call back twice.
void BubbleContinueScreenElements::SetExitButtonCallback(const Listener<>& callback)
{
    exitButton->onClick += callback;
}

void BubbleContinueScreenElements::SetMoreBubblesButtonCallback(const Listener<>& callback)
{
    moreBubblesButton->onClick += callback;
}

void BubbleContinueScreenElements::SetPlayOnWithCoinsButtonCallback(const Listener<>& callback)
{
    coinsPlayOnButton->onClick += callback;
}

void BubbleContinueScreenElements::Describe(FieldVisitor& fields)
{
    BubbleLevelPopupElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, largeRewardAmountText, exitButton, moreBubblesButton, coinsPlayOnButton,
                           playOnCoinCostLabel);
}

} // namespace vorpex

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

void BubbleContinueScreenElements::SetRVRewardAmount(int argShots)
{
    moreBubblesButton->label->SetText(LocStringExtentions::Format(LocKey::PLUS_X_BUBBLES, argShots));
}

void BubbleContinueScreenElements::SetExtraBubbleCoinAmountTextAndCostText(int argCost, int argShots)
{
    largeRewardAmountText->SetText(Format("+{0}", argShots));
    coinsPlayOnButton->label->SetText(LocStringExtentions::Format(LocKey::PLUS_X_BUBBLES, argShots));
    playOnCoinCostLabel->SetText(GroupedNumber(argCost));
}

void BubbleContinueScreenElements::SetShowRVButton(bool argIsShown)
{
    moreBubblesButton->Object().SetActive(argIsShown);
}

void BubbleContinueScreenElements::SetExitButtonCallback(const Listener<>& argCallback)
{
    exitButton->onClick += argCallback;
}

void BubbleContinueScreenElements::SetMoreBubblesButtonCallback(const Listener<>& argCallback)
{
    moreBubblesButton->onClick += argCallback;
}

void BubbleContinueScreenElements::SetPlayOnWithCoinsButtonCallback(const Listener<>& argCallback)
{
    coinsPlayOnButton->onClick += argCallback;
}

void BubbleContinueScreenElements::Describe(FieldVisitor& fields)
{
    BubbleLevelPopupElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, largeRewardAmountText, exitButton, moreBubblesButton, coinsPlayOnButton,
                           playOnCoinCostLabel);
}

} // namespace vorpex

// The parts of the popup that offers more shots.
#pragma once

#include "game/popups/level/BubbleLevelPopupElements.h"
#include "platform/ui/Forward.h"

namespace vorpex
{
class KESTMPButton;

class BubbleContinueScreenElements : public BubbleLevelPopupElements
{
public:
    void SetRVRewardAmount(int argShots);
    void SetExtraBubbleCoinAmountTextAndCostText(int argCost, int argShots);
    void SetShowRVButton(bool argIsShown);
    void SetExitButtonCallback(const Listener<>& argCallback);
    void SetMoreBubblesButtonCallback(const Listener<>& argCallback);
    void SetPlayOnWithCoinsButtonCallback(const Listener<>& argCallback);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<TextLabel> largeRewardAmountText;
    Ref<Button> exitButton;
    Ref<KESTMPButton> moreBubblesButton; // for a video
    Ref<KESTMPButton> coinsPlayOnButton;
    Ref<TextLabel> playOnCoinCostLabel;
};

} // namespace vorpex

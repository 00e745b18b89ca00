/*
 * Declares what one layout of the offer for more shots can display and report. It takes ready
 * amounts and listeners, and leaves prices, payment and videos to the controller.
 */
#pragma once

#include "game/popups/level/BubbleLevelPopupElements.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class KESTMPButton;

/// The parts of the popup that offers more shots.
class BubbleContinueScreenElements : public BubbleLevelPopupElements
{
public:
    void SetRVRewardAmount(int shots);
    void SetExtraBubbleCoinAmountTextAndCostText(int cost, int shots);
    void SetShowRVButton(bool isShown);
    void SetExitButtonCallback(const Listener<>& callback);
    void SetMoreBubblesButtonCallback(const Listener<>& callback);
    void SetPlayOnWithCoinsButtonCallback(const Listener<>& callback);

    void Describe(FieldVisitor& fields) override;

private:
    // Shows the number of shots sold for coins, not the video's reward.
    Ref<TextLabel> largeRewardAmountText;
    Ref<Button> exitButton;
    Ref<KESTMPButton> moreBubblesButton; // for a video
    Ref<KESTMPButton> coinsPlayOnButton;
    Ref<TextLabel> playOnCoinCostLabel;
};

} // namespace vorpex

// The program is killed while coins and goods are still on their way across the screen.
#include "core/app/KESAppManager.h"
#include "core/save/KESStorageManager.h"
#include "game/economy/BubbleDailyBonusManager.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/popups/daily/BubbleDailyBonusMenuController.h"
#include "game/popups/prizes/BubblePrizeBoxPopupController.h"
#include "game/popups/shop/BubblePurchasePopup.h"
#include "game/screens/BubbleScreenController.h"
#include "game/ui/BubbleUIManager.h"
#include "play/RunningGame.h"
#include "support/Restored.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

// The counts follow the order of the item IDs, so two lists can be compared as a whole, also
// across a restart.
std::vector<int> AllItemCounts()
{
    std::vector<int> counts;
    for (const int itemID : BubbleInventoryManager::instance->GetAllItemIDs())
        counts.push_back(BubbleInventoryManager::instance->GetCountForItemID(itemID));
    return counts;
}

// Turns a button handler of a popup into a plain function of the UI manager, so that the examples
// can store it. The popup must be showing when it is called.
template <class Popup, auto Press> void PressIn(BubbleUIManager& ui)
{
    (ui.GetShowingUI<Popup>()->*Press)();
}

constexpr int LEVEL_WITH_BOX = 10;

/// Without opening the box.
void GoToMapAtLevelWithBox()
{
    // The level is dealt and then lost, which leads to the map at that level with its box still
    // closed.
    RunningGame::session().DealGame(LEVEL_WITH_BOX, true);
    RunningGame::session().OnGameLost();
    BubbleScreenController::instance()->TransitionToSagaMapScreen(Animate::No, true);
    // Clears away whatever the arrival on the map has opened, so that each example starts with its
    // own popup.
    KESUIManager::instance->DismissAllViewsImmediately();
}

// Each example presses a button that grants something, kills the program as soon as the first
// count changes and starts it again on the same saves. The counts must then be equal: fewer would
// be a loss, more a reward paid twice.
TEST(KilledWhileRewarded, ThePlayerKeepsWhatWasClaimedOrBoughtAndGetsItOnlyOnce)
{
    using PrizeBox = BubblePrizeBoxPopupController;
    using DailyBonus = BubbleDailyBonusMenuController;
    constexpr auto BUY = PressIn<BubblePurchasePopup, &BubblePurchasePopup::OnPurchaseButtonPressed>;
    const auto openBox = [](BubbleUIManager& ui) { ui.ShowPrizeBoxPopupForLevel(LEVEL_WITH_BOX, {}); };
    // The box counts as used once the highest awarded level has reached its own, 10.
    const auto isBoxSpent = [] {
        return BubbleScreenController::instance()->HighestPrizeBoxAwardedLevelIndex() == LEVEL_WITH_BOX;
    };
    // Video alone gets a check of its own below.
    enum class Cost { Free, Coins, Video };
    const struct {
        const char* what;
        Cost cost;
        std::function<void(BubbleUIManager&)> open;
        std::function<void(BubbleUIManager&)> press;
        // A purchase leaves nothing behind that could be claimed again, so the default has nothing
        // to check.
        std::function<bool()> isSpent = [] { return true; };
    } examples[] = {
        {"a power-up", Cost::Coins,
         [](auto& ui) { ui.ShowPurchasePowerUpPopup(BulletBubbleType::Rainbow, {}); }, BUY},
        {"a booster", Cost::Coins,
         [](auto& ui) { ui.ShowBoosterPurchasePopup(BubblePreLevelBoosterType::ThirdBubbleSwap, {}); }, BUY},
        {"a prize box", Cost::Free, openBox, PressIn<PrizeBox, &PrizeBox::HandleClaimButtonPressed>,
         isBoxSpent},
        {"a doubled one", Cost::Video, openBox, PressIn<PrizeBox, &PrizeBox::HandleRewardButtonPressed>,
         isBoxSpent},
        {"the daily bonus", Cost::Free, [](auto& ui) { ui.ShowDailyBonusMenu(6, {}); },
         PressIn<DailyBonus, &DailyBonus::OnCloseButtonPressed>,
         [] {
             // The day shown in the menu, 6, must be recorded as well, or the next start would
             // count from the wrong day.
             const BubbleDailyBonusManager& bonus = *BubbleDailyBonusManager::instance;
             return !bonus.ShouldShowDailyBonusReward() && bonus.ConsecutivePlayedDays() == 6;
         }},
    };
    const ChangeableDevice device;
    // With a network assumed and ads of no length, the doubled box is paid without a real video.
    device.settings->Set("services.assumeNetwork", true);
    device.settings->Set("services.ads.seconds", 0);
    // A fixed time keeps the daily bonus independent of the day on which the test runs.
    Clock::Set(DateTime(2024, 5, 17, 12));
    for (const auto& example : examples) {
        SCOPED_TRACE(example.what);
        const TemporaryFolder saves;
        // Outlives the game below, to be compared with the next one.
        std::vector<int> owned;
        {
            RunningGame game(saves);
            BubbleUIManager& ui = *BubbleUIManager::gameInstance();
            GoToMapAtLevelWithBox();
            example.open(ui);
            const std::vector<int> before = AllItemCounts();
            KESAppManager::instance->SaveApplicationState(SaveTime::Now); // so another one would have to wait
            example.press(ui);
            // Returns at the first difference, while the goods may still be flying across the
            // screen.
            game.WaitUntil([&before] { return AllItemCounts() != before; });
            owned = AllItemCounts();
            if (example.cost == Cost::Video) { // a real kill gives coins back, but not the time
                // The save must be finished when the reward shows, as time spent on a video can't
                // be refunded.
                EXPECT_FALSE(KESStorageManager::IsWritingInBackground());
            }
            game.Kill();
        }
        const RunningGame game(saves);
        EXPECT_EQ(AllItemCounts(), owned);
        EXPECT_TRUE(example.isSpent());
    }
}

// The box is left closed and the game saved and killed. The next start must bring the box up by
// itself, and the daily bonus has to wait its turn.
TEST(KilledWhileRewarded, AnUnclaimedBoxOpensAtTheNextStartBeforeTheDailyBonus)
{
    const TemporaryFolder saves;
    {
        RunningGame game(saves);
        GoToMapAtLevelWithBox();
        KESAppManager::instance->SaveApplicationState(SaveTime::Now);
        game.Kill();
    }
    RunningGame game(saves);
    const BubbleUIManager& ui = *BubbleUIManager::gameInstance();
    // A Ref turns false once its popup is destroyed, which the last check relies on.
    const Ref box = ui.GetShowingUI<BubblePrizeBoxPopupController>();
    ASSERT_TRUE(box);
    game.PlayUntil([&ui] { return ui.IsDailyBonusUIShowing(); }, 20);
    EXPECT_FALSE(box) << "its items have landed";
}

} // namespace
} // namespace vorpex

/*
 * Compares the numbers on the screen with those the game reckons with: score, stars, bubbles,
 * shots, coins and power-ups. Most are handed to NumbersAreRight as pairs of functions, one for
 * what is shown and one for what is true, where an empty reading means that there is nothing to
 * compare. IsBusy tells when a difference may be due to an animation. Power-ups have a watcher of
 * their own, because their buttons show a count together with a ring for the charge.
 */
#include "GameWatchers.h"

#include "../NumbersAreRight.h"
#include "game/board/BubbleBoardView.h"
#include "game/data/BubblePowerUpDefinitionData.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/hud/BubbleGameScreenFooterController.h"
#include "game/hud/BubbleGameScreenHeaderController.h"
#include "game/hud/ButtonPowerUp.h"
#include "game/map/BubbleSagaMap.h"
#include "game/map/BubbleSagaMapLevelNode.h"
#include "game/popups/coins/BubbleInventoryHeaderController.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "game/shooter/ShootingWidgetView.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/base/Format.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/ui/Image.h"

namespace vorpex
{
namespace
{

using Number = NumbersAreRight::Number;

BubbleGameLogic& Session()
{
    return *BubbleGameLogic::instance;
}

BubbleGameScreenHeaderController& Header()
{
    return *BubbleUIManager::gameInstance()->GameScreenHeader();
}

// Empty outside a level, so that what an old header still shows isn't compared with anything.
std::optional<int> InHeader(std::string_view part)
{
    return Session().IsGameInProgress() ? NumbersAreRight::In(Header().Object(), part) : std::nullopt;
}

std::optional<int> StarsInHeader()
{
    // The score serves as the sign that the header can be read. Without this, a hidden header
    // would count as 0 stars instead of as no reading.
    if (!InHeader("Score"))
        return std::nullopt;
    int count = 0;
    for (int star = 0; star < BubbleGameScreenHeaderController::NUM_STARS; ++star)
        count += Header().GetStarImageForIndex(star)->Object().IsActiveInScene();
    return count;
}

/// In the last levels before the highest.
template <class Count> int SumOfLevels(const Count& count)
{
    constexpr int LEVELS = 5;
    int sum = 0;
    const int highest = Session().HighestUnlockedLevelIndex();
    // Leaves out the highest level itself: with 12 as the highest index it sums 7 to 11, with 3
    // only 0 to 2, and with 0 the sum is 0. Both sides of the comparison of stars on the map go
    // through here, so they cover the same levels.
    for (int level = std::max(highest - LEVELS, 0); level < highest; ++level)
        sum += count(level);
    return sum;
}

std::optional<int> StarsOnMap()
{
    // While the map comes in or goes out its nodes may not be ready, so there is no reading then.
    const BubbleScreenController& screens = *BubbleScreenController::instance();
    if (!screens.IsSagaMapCurrent() || screens.IsAnimatingScreenTransition())
        return std::nullopt;
    return SumOfLevels([](int level) {
        const BubbleSagaMapLevelNode* node = BubbleSagaMap::instance()->GetNodeForLevelIndex(level);
        // Nodes go by an index from 0, star counts by a level number from 1, hence the added one.
        const int stars = Session().LevelSagaData().GetStarCountForLevel(level + 1);
        // Counting the true stars for a missing node makes both sums agree, so a level out of
        // sight can't cause a complaint.
        if (!node)
            return stars; // out of sight
        int shown = 0;
        for (int star = 0; star < stars; ++star)
            shown += node->GetStarContainerByIndex(star, stars)->Object().IsActiveInScene();
        return shown;
    });
}

/// A shot plays, or a level comes in.
bool IsBusy()
{
    return BubbleGameplayScreen::instance()->GameBoardView()->IsAnimatingSequence() ||
           (Session().IsGameInProgress() && !Session().AllIntroPopupsComplete());
}

int BubblesOnBoard()
{
    int count = 0;
    Session().ActiveBoardModel()->ForEachBubble([&count](const BubblePtr&) { ++count; });
    return count;
}

std::vector<Number> Numbers()
{
    // In each entry the name comes first, then what is shown, then what is true. The names end up
    // in front of the player's numbers, so the order of the two functions matters.
    return {
        {"score", [] { return InHeader("Score"); }, [] { return Session().Score().currentTotalScore(); }},
        {"number of stars", &StarsInHeader, [] { return Session().Score().GetCurrentStarCount(); }},
        {"number of stars on the map", &StarsOnMap,
         [] {
             return SumOfLevels(
                 [](int level) { return Session().LevelSagaData().GetStarCountForLevel(level + 1); });
         }},
        {"number of bubbles", [] { return InHeader("BubblesLeft"); }, &BubblesOnBoard},
        {"number of shots",
         [] {
             const Ref shooter = BubbleGameplayScreen::instance()->GetShootingWidgetView();
             return Session().IsGameInProgress() ? NumbersAreRight::In(shooter->Object(), "Count")
                                                 : std::nullopt;
         },
         [] { return Session().CurrentNumOfBullets(); }},
        {"number of coins",
         [] { return NumbersAreRight::In(BubbleInventoryHeaderController::instance()->Object(), "Number"); },
         [] { return BubbleInventoryManager::instance->GetCurrentCoinCount(); }},
    };
}

/// "It showed me a laser, but I had none."
class PowerUpsAreRight : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        constexpr double SECONDS_TO_FILL = 5;
        if (senses.screen != "level" || !Session().IsGameInProgress())
            return {};
        for (const ButtonPowerUp* button : BubbleGameplayScreen::instance()
                                               ->GameScreenFooterController()
                                               ->Object()
                                               .GetComponentsInChildren<ButtonPowerUp>()) {
            const BulletBubbleType type = button->GetBulletBubbleType();
            const BubblePowerUpItemData* item = BubbleInventoryManager::instance->GetPowerUpDataForType(type);
            const std::optional<int> count = NumbersAreRight::In(button->Object(), "Badge");
            // Without an item or a readable badge there is nothing to compare, and an unlimited
            // power-up has no count that could be wrong.
            if (!item || !count || item->isInfiniteForCurrentLevel())
                continue;
            // Shots, and as a fraction the charge of the next one.
            const BubblePowerUpDefinitionData& kind = *item->powerUpDefinitionData();
            // At the maximum no further charge is gathered, so the ring is left out on both sides.
            const bool isCharging = kind.isChargeable() && item->itemCount < kind.maxAmountOfCharges();
            const auto chargeNeeded = static_cast<float>(kind.chargeNeeded(Session().LevelIndex()));
            // With 2 items and 30 of 40 points it is 2 + 30 / 40 = 2.75, and a badge of 2 with a
            // ring three quarters full matches it.
            const float owned =
                item->itemCount + (isCharging ? item->currentChargeProgress / chargeNeeded : 0);
            const float shown = *count + (isCharging ? button->CurrentRectFillPercent() : 0);

            constexpr float TOLERANCE = 0.06f; // the ring only closes with the last point
            // Looks at whole shots only. A badge that promises more than there are gets no excuse
            // from an animation or a touch, while one that lags behind does.
            const bool isTooMany = *count > item->itemCount;
            if (std::abs(shown - owned) < TOLERANCE || (!isTooMany && (IsBusy() || senses.IsTouched())))
                wrongSince[type] = senses.now;
            // Keeps the time already noted, if there is one, so the wait runs from the last moment
            // when the button was right or excused. A button that is wrong when first seen starts
            // its wait now.
            const auto [since, isNew] = wrongSince.try_emplace(type, senses.now);
            // A shot too many is reported after 1 second, while other differences get 5 for the
            // button to fill.
            if (senses.now < since->second + (isTooMany ? 1 : SECONDS_TO_FILL))
                continue;
            since->second = senses.now + 60; // told once in a while
            return Format("the button shows {0:0.00} {1}, but there are {2:0.00}", shown, NameOf(type),
                          owned);
        }
        return {};
    }

    // When each type was last right, or up to 60 seconds ahead after a complaint. A match sets it
    // back to the present, so a new fault is then reported without that delay.
    std::map<BulletBubbleType, double> wrongSince;
};

} // namespace

// The power-up watcher calls IsBusy itself, while NumbersAreRight gets it as a function beside the
// numbers.
Watchers MakeShownWatchers()
{
    Watchers watchers = MakeWatchers<PowerUpsAreRight>();
    watchers.push_back(std::make_unique<NumbersAreRight>(Numbers(), &IsBusy));
    return watchers;
}

} // namespace vorpex

/*
 * Shows one day of the daily bonus and animates its reward. Init fills the cell from the bonus
 * definition, and SetNumConsecutivePlayedDays marks it as past, current or still to come. The
 * reward animation combines the clearing clip with coins that fly to the inventory header. Its end
 * and its cancellation both go through CompleteRewardAnimation, which hands the stored callback
 * out once.
 */
#include "game/popups/daily/BubbleDailyBonusMenuItem.h"

#include "core/localization/GroupedNumber.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/tween/KESTweenSequencer.h"
#include "core/tween/ValueTweeners.h"
#include "engine/bubbles/BulletBubble.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/economy/BubbleDailyBonusManager.h"
#include "game/hud/BubbleGameScreenFooterController.h"
#include "game/popups/coins/BubbleInventoryHeaderController.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/screens/BubbleScreenController.h"
#include "platform/scene/Clip.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleDailyBonusMenuItem);

namespace
{

// Each position here belongs to the icon at the same position in boosterIcons, and the list below
// to powerupIcons. Reordering one side alone would show the wrong picture.
constexpr std::array DAILY_BOOSTER_ICONS{
    BubblePreLevelBoosterType::ThirdBubbleSwap, BubblePreLevelBoosterType::PopulateBombs,
    BubblePreLevelBoosterType::ExtraShots, BubblePreLevelBoosterType::FireFlies};
constexpr std::array DAILY_POWER_UP_ICONS{BulletBubbleType::Rainbow, BulletBubbleType::Sideways,
                                          BulletBubbleType::Fireball, BulletBubbleType::Glitter};

const BubbleDailyBonusRowDefinition& RewardsOfDay(int dayIndex)
{
    // The index counts from 0 and must have a row in the definition.
    return BubbleDailyBonusManager::instance->DailyBonusDefinition().rowDefinitions.at(dayIndex);
}

int CountOfRewards(int dayIndex, DailyBonusItemCategory category)
{
    // Adds up repeated items: two coin entries of 50 and 100 give 150. A category that the day
    // lacks gives 0.
    int sum = 0;
    for (const BubbleDailyBonusItemDefinition& item : RewardsOfDay(dayIndex).itemDefinitions)
        sum += item.itemCategory == category ? item.itemCount : 0;
    return sum;
}

} // namespace

void BubbleDailyBonusMenuItem::Init(int argDayIndex)
{
    dayIndex = argDayIndex;
    // Days count from 0 inside and from 1 on screen.
    dayText->SetText(LocStringExtentions::Format(LocKey::DAILY_BONUS_DAY_NUMBER, dayIndex + 1));
    // Hides the container of a category without a prize and returns null for it, which the icon
    // loop below relies on to switch off all of that category's icons.
    const auto show = [this](DailyBonusItemCategory category, SceneObject& container, TextLabel& amount) {
        const BubbleDailyBonusItemDefinition* item = RewardsOfDay(dayIndex).GetPrizeOfCategoryIfAny(category);
        container.SetActive(item != nullptr);
        if (item)
            amount.SetText(GroupedNumber(item->itemCount));
        return item;
    };
    show(DailyBonusItemCategory::Coins, *coinsIcon, *coinsAmountText);
    const auto* booster =
        show(DailyBonusItemCategory::PreLevelBooster, *boostersContainer, *boosterAmountText);
    const auto* powerUp = show(DailyBonusItemCategory::Powerup, *powerupsContainer, *powerupAmountText);
    // One index serves both icon arrays and both type lists, so all four must have the same
    // length.
    for (std::size_t icon = 0; icon < boosterIcons.size(); ++icon) {
        boosterIcons[icon]->SetActive(booster && booster->BoosterType() == DAILY_BOOSTER_ICONS[icon]);
        powerupIcons[icon]->SetActive(powerUp && powerUp->PowerUpType() == DAILY_POWER_UP_ICONS[icon]);
    }
}

void BubbleDailyBonusMenuItem::SetNumConsecutivePlayedDays(int currentDayIndex)
{
    // With a current day of 2, days 0 and 1 show as cleared, day 2 gets the overlay and the rays,
    // and later days get neither.
    SetAwardedState(dayIndex < currentDayIndex);
    rewardCurrentDayOverlay->SetActive(dayIndex == currentDayIndex);
    currentDayGodRaysEffect->SetActive(dayIndex == currentDayIndex);
}

void BubbleDailyBonusMenuItem::SetAwardedState(bool isAwarded)
{
    rewardClearedOverlay->SetActive(isAwarded);
}

void BubbleDailyBonusMenuItem::PerformRewardAnimationForDay(int argDayIndex, Listener<> onComplete)
{
    constexpr float SECONDS_AFTER_LAST_COIN = 0.2f;
    onRewardAnimationCompleteCallback = std::move(onComplete);
    const BubbleScreenController& screens = *BubbleScreenController::instance();
    // The menu claims the bonus before it calls this, so the footer can take the new power-ups
    // into account. It is only refreshed while the gameplay screen is the current one.
    if (CountOfRewards(argDayIndex, DailyBonusItemCategory::Powerup) > 0 &&
        screens.CurrentScreen() == screens.GameplayScreen())
        screens.GameplayScreen()->GameScreenFooterController()->UpdatePowerUpInteractivity();

    // From here until CompleteRewardAnimation a cancel has an effect.
    isAnimatingReward = true;
    SetAwardedState(true);
    claimBonusAnimator->Play("dailyBonus_dayClear");
    BubbleAudioHooks::instance().dailyBonusClaimSound.Play();

    const auto sequence = std::make_shared<KESTweenSequencer>();
    // Added with or without coins, so that a day without them still gives the clip its time before
    // the menu goes.
    sequence->AddTweener(KESGenericTweener::CreateDelay(claimBonusAnimationDuration));
    if (const int coins = CountOfRewards(argDayIndex, DailyBonusItemCategory::Coins); coins > 0) {
        coinsVfx->SetActive(true);
        // The header takes these coins out of its count as soon as the tweener is made, before the
        // sequence starts.
        sequence->AddTweener(BubbleInventoryHeaderController::instance()->GetCollectCoinsTween(
            coins, *coinsIconImage, SECONDS_AFTER_LAST_COIN));
    }
    sequence->onSequenceCompleted +=
        Listener<bool, bool>(*this, [this](bool, bool) { CompleteRewardAnimation(); });
    sequence->StartSequence();
}

void BubbleDailyBonusMenuItem::CancelCurrentRewardAnimation()
{
    // Cancels reach the current cell of each layout, though only the displayed one was animated.
    // Without this check the others would complete too.
    if (!isAnimatingReward)
        return;
    BubbleInventoryHeaderController::instance()->CancelCurrentCollectCoinsAnimation();
    CompleteRewardAnimation();
}

void BubbleDailyBonusMenuItem::CompleteRewardAnimation()
{
    // The flag is reset and the callback taken out before it is called, so a cancel from within
    // does nothing, and a later end of the sequence only calls an empty listener.
    isAnimatingReward = false;
    std::exchange(onRewardAnimationCompleteCallback, {})();
}

void BubbleDailyBonusMenuItem::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, dayText, rewardClearedOverlay, rewardCurrentDayOverlay,
                           currentDayGodRaysEffect, coinsVfx, coinsIcon, coinsIconImage, coinsAmountText,
                           boostersContainer, boosterIcons, boosterAmountText, powerupsContainer,
                           powerupIcons, powerupAmountText, claimBonusAnimator);
    VORPEX_FIELDS(fields, claimBonusAnimationDuration);
}

} // namespace vorpex

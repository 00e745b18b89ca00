#pragma once

#include "game/Forward.h"
#include "platform/base/Listener.h"
#include "platform/scene/Component.h"

#include <array>

namespace vorpex
{

class ClipPlayer;

/// One day in the calendar of the daily bonus.
class BubbleDailyBonusMenuItem : public Component
{
public:
    /// Shows the rewards of this day.
    void Init(int argDayIndex);
    int DayIndex() const { return dayIndex; }
    /// Days before this one are ticked off; this one shines.
    void SetNumConsecutivePlayedDays(int currentDayIndex);
    void SetAwardedState(bool isAwarded);

    /// Ticks the day off and flies its coins, which the player has already, to the counter.
    void PerformRewardAnimationForDay(int argDayIndex, Listener<> onComplete);
    /// Calls the callback now. The coins fly on.
    void CancelCurrentRewardAnimation();

    void Describe(FieldVisitor& fields) override;

private:
    using Icons = std::array<Ref<SceneObject>, 4>;

    void CompleteRewardAnimation();

    Ref<TextLabel> dayText;
    Ref<SceneObject> rewardClearedOverlay;
    Ref<SceneObject> rewardCurrentDayOverlay;
    Ref<SceneObject> currentDayGodRaysEffect;
    Ref<SceneObject> coinsVfx;
    Ref<SceneObject> coinsIcon;
    Ref<Image> coinsIconImage;
    Ref<TextLabel> coinsAmountText;
    Ref<SceneObject> boostersContainer;
    Icons boosterIcons; // third bubble, bombs, extra shots, fireflies
    Ref<TextLabel> boosterAmountText;
    Ref<SceneObject> powerupsContainer;
    Icons powerupIcons; // rainbow, sideways, fireball, glitter
    Ref<TextLabel> powerupAmountText;
    Ref<ClipPlayer> claimBonusAnimator;
    float claimBonusAnimationDuration = 1; // seconds

    int dayIndex = 0;
    bool isAnimatingReward = false;
    Listener<> onRewardAnimationCompleteCallback;
};

} // namespace vorpex

#pragma once

#include "core/tween/Forward.h"
#include "game/popups/level/BubbleLevelPopupElements.h"
#include "platform/draw/Forward.h"
#include "platform/ui/Forward.h"

#include <string>
#include <vector>

namespace vorpex
{

/// The parts of the popup after a won level, and the animation of its stars and coins.
class BubbleResultsScreenElements : public BubbleLevelPopupElements
{
public:
    static constexpr float RESULTS_ANIMATION_END_DELAY = 0.3f; // seconds

    void Init();
    void SetHeaderText(const std::string& text);
    void SetSubHeaderText(const std::string& text);
    void SetScore(int score);
    void SetCoinsEarned(int coins);
    void SetFilledStarAmount(int count);
    void SetReplayButtonCallback(const Listener<>& callback);
    void SetNextButtonCallback(const Listener<>& callback);

    /// Shows the first frame of the animation.
    void PrepareForResultsAnimation(int stars);
    /// The stars one by one, then the coins. The callback also comes when it is cancelled.
    void PlayResultsAnimation(int stars, int coins, const Listener<>& onComplete);
    void CancelResultsAnimation();
    bool IsResultsAnimationRunning() const;
    /// Fades Replay and Next in. They take taps even before, from the end of the stars' and coins' animation
    /// on.
    void LightUpButtons();

    void Describe(FieldVisitor& fields) override;

private:
    /// Null for no stars.
    std::shared_ptr<Clip> ClipFor(int stars) const;

    Ref<TextLabel> headerLabel;
    Ref<TextLabel> subHeaderLabel;
    Ref<TextLabel> scoreLabel;
    Ref<TextLabel> coinsEarned;
    Ref<Image> coinRewardSourceImage;
    std::vector<Ref<Image>> containerStarImages;
    std::vector<Ref<Image>> filledStarImages;
    std::shared_ptr<Sprite> containerStarSprite;
    std::shared_ptr<Sprite> filledStarSprite;
    Ref<Button> replayButton;
    Ref<Button> nextButton;
    Ref<SceneObject> buttons;          // holds both
    std::shared_ptr<Clip> buttonsClip; // from waiting to ready
    Ref<ClipPlayer> animationComponent;
    std::vector<std::shared_ptr<Clip>> starResultAnimationClips; // for one star, two, three
    Ref<SceneObject> raysEffect;
    Ref<SceneObject> glowEffect;
    Ref<SceneObject> sparksEffect;

    std::shared_ptr<KESTweenSequencer> resultsAnimation;
};

} // namespace vorpex

// The score meter with its stars, the score and the bubbles left, on one kind of screen.
#pragma once

#include "game/Forward.h"
#include "game/hud/BubbleHeaderElements.h"

#include <array>
#include <memory>
#include <string>

namespace vorpex
{

class BubbleGameScreenHeaderElements : public BubbleHeaderElements
{
public:
    static constexpr int NUM_STARS = 3;
    using StarPositions = std::array<float, NUM_STARS>;

    void Attach(BubbleGameScreenHeaderController& argController);

    /// While the meter counts, a new value is where it will end. False when it doesn't count.
    bool CountToScore(int argScore);
    bool CountToBubbles(int argBubbles);
    void StopCounting() { count = nullptr; }

    void SetScoreMeterFill(float argFraction);
    void SetScoreMeterNumStars(int argCount);
    void SetScoreText(int argScore);
    void SetBubblesRemainingText(const std::string& argText);
    /// Parts of the meter's width.
    void UpdateScoreMeterStarPositions(const StarPositions& argPositions);
    void ResetStarContainers();
    void UpdateForColorScheme(const BubbleScreenColorScheme& argScheme);
    RectTransform* GetStarContainerTransformForIndex(int argStarIndex) const;
    Image* GetStarImageForIndex(int argStarIndex) const;
    TweenerPtr GetScoreMeterTween(int argFromScore, int argToScore, int argFromBubbles, int argToBubbles,
                                  float argDelay, float argDuration);

    void Describe(FieldVisitor& fields) override;

private:
    struct Count;
    void BeginCount(const std::shared_ptr<Count>& argCount);
    void EndCount(const std::shared_ptr<Count>& argCount);
    TweenerPtr GetStarEarnedCelebrationTween(int argStarIndex, float argDelay);

    Ref<TextLabel> scoreText;
    Ref<Image> meterFillImage;
    std::array<Ref<RectTransform>, NUM_STARS> starContainers; // slots along the meter
    std::array<Ref<Image>, NUM_STARS> starImages;             // earned stars in them
    Ref<TextLabel> bubblesRemainingText;
    Ref<Image> backgroundImage; // takes the colour scheme's tint
    Ref<BubbleGameScreenHeaderController> headerController;
    std::shared_ptr<Count> count; // of the latest shot; an earlier one shows nothing any more
};

} // namespace vorpex

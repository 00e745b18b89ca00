#pragma once

#include "game/Forward.h"
#include "game/hud/BubbleHeaderElements.h"

#include <array>
#include <string>

namespace vorpex
{

/// The score meter with its stars, the score and the bubbles left, on one kind of screen.
class BubbleGameScreenHeaderElements : public BubbleHeaderElements
{
public:
    static constexpr int NUM_STARS = 3;
    using StarPositions = std::array<float, NUM_STARS>;

    void SetScoreMeterFill(float fraction);
    void SetScoreMeterNumStars(int count);
    void SetScoreText(int score);
    void SetBubblesRemainingText(const std::string& text);
    /// Parts of the meter's width.
    void UpdateScoreMeterStarPositions(const StarPositions& argPositions);
    void ResetStarContainers();
    void UpdateForColorScheme(const BubbleScreenColorScheme& scheme);
    RectTransform* GetStarContainerTransformForIndex(int starIndex) const;
    Image* GetStarImageForIndex(int starIndex) const;

    void Describe(FieldVisitor& fields) override;

private:
    Ref<TextLabel> scoreText;
    Ref<Image> meterFillImage;
    std::array<Ref<RectTransform>, NUM_STARS> starContainers; // slots along the meter
    std::array<Ref<Image>, NUM_STARS> starImages;             // earned stars in them
    Ref<TextLabel> bubblesRemainingText;
    Ref<Image> backgroundImage; // takes the colour scheme's tint
};

} // namespace vorpex

#pragma once

#include "game/hud/BubbleGameScreenHeaderElements.h"
#include "game/hud/BubbleHeaderController.h"
#include "game/session/stage/SessionHeader.h"

namespace vorpex
{

/// The bar above the board: score, stars, bubbles left, settings and goals.
class BubbleGameScreenHeaderController : public BubbleHeaderController, public SessionHeader
{
public:
    using Elements = BubbleGameScreenHeaderElements;
    static constexpr int NUM_STARS = Elements::NUM_STARS;
    using StarPositions = Elements::StarPositions;

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KESLayout& layout) override;
    void SetHeaderHeight(float totalHeight, float safeAreaTopOffset) override;

    // What the session says now.

    void SetupForNewBoard();
    void UpdateScoreMeter() override;
    void UpdateBubblesRemainingValue() override;

    // Showing other values, for animations.

    void SetScoreMeterValue(int score); // fill, stars and text
    void ResetScoreMeter();
    void SetScoreMeterFill(float fraction);
    void SetScoreMeterNumStars(int count);
    void SetScoreText(int score);
    void SetBubblesRemainingText(const std::string& text);

    /// From one score and number of bubbles to others, with a celebration for each star at the moment when it
    /// is reached. Unstarted.
    TweenerPtr GetScoreMeterTween(int fromScore, int toScore, int fromBubbles, int toBubbles, float delay,
                                  float duration);

    /// Score at which the meter is full; above 0 also without a level.
    int FullScaleOfScoreMeter() const;
    StarPositions GetNormalizedScoreMeterStarPositions() const;
    void UpdateScoreMeterStarPositions();
    void ResetScoreMeterStarContainers();
    RectTransform* GetStarContainerTransformForIndex(int starIndex) const;
    Image* GetStarImageForIndex(int starIndex) const;

    void UpdateForColorScheme(const BubbleScreenColorScheme& scheme);
    bool BlocksButtons(float screenX, float screenY, const Camera& uiCamera) const;
    void Describe(FieldVisitor& fields) override;

private:
    int scoreMeterEndBufferPoints = 0; // beyond the third star
};

} // namespace vorpex

// The bar above the board: score, stars, bubbles left, settings and goals.
#pragma once

#include "game/hud/BubbleGameScreenHeaderElements.h"
#include "game/hud/BubbleHeaderController.h"
#include "game/session/stage/SessionHeader.h"

namespace vorpex
{

class BubbleGameScreenHeaderController : public BubbleHeaderController, public SessionHeader
{
public:
    using Elements = BubbleGameScreenHeaderElements;
    static constexpr int NUM_STARS = Elements::NUM_STARS;
    using StarPositions = Elements::StarPositions;

    void Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts) override;
    void HandleLayoutChanged(const KESLayout& argLayout) override;
    void SetHeaderHeight(float argTotalHeight, float argSafeAreaTopOffset) override;

    // What the session says now.

    void SetupForNewBoard();
    void UpdateScoreMeter() override;
    void UpdateBubblesRemainingValue() override;

    // Showing other values, for animations.

    void SetScoreMeterValue(int argScore); // fill, stars and text
    void ResetScoreMeter();
    void SetScoreMeterFill(float argFraction);
    void SetScoreMeterNumStars(int argCount);
    void SetScoreText(int argScore);
    void SetBubblesRemainingText(const std::string& argText);

    /// From one score and number of bubbles to others, with a celebration for each star at the moment when it
    /// is reached. Unstarted.
    TweenerPtr GetScoreMeterTween(int argFromScore, int argToScore, int argFromBubbles, int argToBubbles,
                                  float argDelay, float argDuration);

    /// Score at which the meter is full; above 0 also without a level.
    int FullScaleOfScoreMeter() const;
    StarPositions GetNormalizedScoreMeterStarPositions() const;
    void UpdateScoreMeterStarPositions();
    void ResetScoreMeterStarContainers();
    RectTransform* GetStarContainerTransformForIndex(int argStarIndex) const;
    Image* GetStarImageForIndex(int argStarIndex) const;

    void UpdateForColorScheme(const BubbleScreenColorScheme& argScheme);
    bool BlocksButtons(float argScreenX, float argScreenY, const Camera& argUICamera) const;
    void Describe(FieldVisitor& fields) override;

private:
    int scoreMeterEndBufferPoints = 0; // beyond the third star
};

} // namespace vorpex

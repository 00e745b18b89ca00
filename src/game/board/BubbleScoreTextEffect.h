#pragma once

#include "game/Forward.h"
#include "game/board/BubblePooledEffectBase.h"
#include "platform/text/WorldText.h"

namespace vorpex
{

/// The points that rise from a bubble and fade.
class BubbleScoreTextEffect : public BubblePooledEffectBase<BubbleScoreTextEffect>
{
public:
    static constexpr const char* EFFECT_NAME = "ScoreTextEffect";
    static constexpr int INITIAL_POOL_COUNT = 10;
    static const Template* GetEffectPrefab();

    /// Null when the board has no such texts.
    static TweenerPtr GetScoreTextTween(BubbleView& originBubbleView, int numPoints, float delay);

    void Describe(FieldVisitor& fields) override;

private:
    void ShowAt(BubbleView& origin, int points);
    void Rise(float factor);

    Ref<WorldText> scoreText;
};

} // namespace vorpex

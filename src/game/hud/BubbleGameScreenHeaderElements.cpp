#include "game/hud/BubbleGameScreenHeaderElements.h"

#include "core/localization/GroupedNumber.h"
#include "core/tween/KESTweenSequencer.h"
#include "core/tween/ValueTweeners.h"
#include "game/data/BubbleColorDefinitions.h"
#include "game/data/BubbleUIAnimationParameters.h"
#include "game/hud/BubbleGameScreenHeaderController.h"
#include "game/hud/BubbleStarEarnedAnimation.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/base/Numbers.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"

#include <algorithm>

namespace vorpex
{
VORPEX_COMPONENT(BubbleGameScreenHeaderElements);

void BubbleGameScreenHeaderElements::Attach(BubbleGameScreenHeaderController& argController)
{
    headerController = argController;
}

void BubbleGameScreenHeaderElements::SetScoreMeterFill(float argFraction)
{
    meterFillImage->fillAmount = Clamp01(argFraction);
}

void BubbleGameScreenHeaderElements::SetScoreMeterNumStars(int argCount)
{
    for (int i = 0; i < NUM_STARS; ++i)
        starImages[i]->Object().SetActive(i < argCount);
}

void BubbleGameScreenHeaderElements::SetScoreText(int argScore)
{
    scoreText->SetText(GroupedNumber(argScore));
}

void BubbleGameScreenHeaderElements::SetBubblesRemainingText(const std::string& argText)
{
    bubblesRemainingText->SetText(argText);
}

void BubbleGameScreenHeaderElements::UpdateScoreMeterStarPositions(const StarPositions& argPositions)
{
    const float width = meterFillImage->GetRectTransform().Size().x;
    for (int i = 0; i < NUM_STARS; ++i)
        starContainers[i]->SetAnchoredPosition({width * argPositions[i], 0});
}

void BubbleGameScreenHeaderElements::ResetStarContainers()
{
    for (const Ref<RectTransform>& container : starContainers)
        container->Object().SetActive(true);
}

void BubbleGameScreenHeaderElements::UpdateForColorScheme(const BubbleScreenColorScheme& argScheme)
{
    backgroundImage->color = argScheme.gameplayHeaderBackgroundColor;
}

RectTransform* BubbleGameScreenHeaderElements::GetStarContainerTransformForIndex(int argStarIndex) const
{
    return starContainers.at(argStarIndex).Get();
}

Image* BubbleGameScreenHeaderElements::GetStarImageForIndex(int argStarIndex) const
{
    return starImages.at(argStarIndex).Get();
}

/// A score that counts up while bubbles go.
struct BubbleGameScreenHeaderElements::Count {
    BubbleGameScreenHeaderElements& header;
    float fullScale;
    int fromScore;
    int toScore;
    int fromBubbles;
    int toBubbles;
    // Texts are made anew only when their number changes.
    int shownScore = -1;
    int shownBubbles = -1;

    /// Goes on from where the count of the shot before is.
    void Follow(const Count& earlier)
    {
        fromScore = earlier.shownScore;
        fromBubbles = earlier.shownBubbles;
    }
    void Show(float factor)
    {
        const auto between = [t = Clamp01(factor)](int from, int to) {
            return static_cast<float>(from) + t * static_cast<float>(to - from);
        };
        header.SetScoreMeterFill(between(fromScore, toScore) / fullScale);
        const int score = static_cast<int>(between(fromScore, toScore));
        if (std::exchange(shownScore, score) != score)
            header.SetScoreText(score);
        const int bubbles = RoundToInt(between(fromBubbles, toBubbles));
        if (std::exchange(shownBubbles, bubbles) != bubbles)
            header.SetBubblesRemainingText(std::to_string(bubbles));
    }
};

bool BubbleGameScreenHeaderElements::CountToScore(int argScore)
{
    if (count)
        count->toScore = argScore;
    return count != nullptr;
}

bool BubbleGameScreenHeaderElements::CountToBubbles(int argBubbles)
{
    if (count)
        count->toBubbles = argBubbles;
    return count != nullptr;
}

void BubbleGameScreenHeaderElements::BeginCount(const std::shared_ptr<Count>& argCount)
{
    if (count)
        argCount->Follow(*count);
    count = argCount;
}

void BubbleGameScreenHeaderElements::EndCount(const std::shared_ptr<Count>& argCount)
{
    if (count != argCount)
        return;
    count = nullptr;
    headerController->SetScoreMeterValue(argCount->toScore); // in all layouts
    headerController->SetBubblesRemainingText(std::to_string(argCount->toBubbles));
}

TweenerPtr BubbleGameScreenHeaderElements::GetScoreMeterTween(int argFromScore, int argToScore,
                                                              int argFromBubbles, int argToBubbles,
                                                              float argDelay, float argDuration)
{
    const auto shotCount =
        std::make_shared<Count>(Count{*this, static_cast<float>(headerController->FullScaleOfScoreMeter()),
                                      argFromScore, argToScore, argFromBubbles, argToBubbles});
    const auto sequence = std::make_shared<KESTweenSequencer>();
    const Listener<float> show(*this, [this, shotCount](float factor) {
        if (count == shotCount)
            shotCount->Show(factor);
    });
    const TweenerPtr counting = KESGenericTweener::Create(show, {.duration = argDuration});
    counting->onTweenBegan += Listener<>(*this, [this, shotCount] { BeginCount(shotCount); });
    counting->onTweenCleanup +=
        Listener<KESTweenerBase&>(*this, [this, shotCount](KESTweenerBase&) { EndCount(shotCount); });
    sequence->AddTweener(counting);

    const BubbleScore& score = BubbleGameLogic::instance->Score();
    const BubbleScore::StarThresholds thresholds = score.GetStarThresholds();
    for (int star = score.GetStarCountForScore(argFromScore); star < score.GetStarCountForScore(argToScore);
         ++star) {
        const float crossing = static_cast<float>(thresholds[star] - argFromScore) /
                               static_cast<float>(argToScore - argFromScore);
        if (const TweenerPtr celebration =
                GetStarEarnedCelebrationTween(star, Clamp01(crossing) * argDuration))
            sequence->AddTweener(celebration);
    }
    return std::make_shared<KESSequenceTweener>(sequence, argDelay);
}

TweenerPtr BubbleGameScreenHeaderElements::GetStarEarnedCelebrationTween(int argStarIndex, float argDelay)
{
    const auto& prefab = BubbleUIAnimationParameters::instance().starEarnedAnimationPrefab;
    auto* star = prefab ? prefab->Instantiate<BubbleStarEarnedAnimation>() : nullptr;
    return star ? star->GetStarEarnedTween(argStarIndex, argDelay) : nullptr;
}

void BubbleGameScreenHeaderElements::Describe(FieldVisitor& fields)
{
    BubbleHeaderElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, scoreText, meterFillImage, starContainers, starImages,
                           bubblesRemainingText, backgroundImage);
}

} // namespace vorpex

#include "game/hud/BubbleGameScreenHeaderElements.h"

#include "core/localization/GroupedNumber.h"
#include "game/data/BubbleColorDefinitions.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{
VORPEX_COMPONENT(BubbleGameScreenHeaderElements);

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

void BubbleGameScreenHeaderElements::Describe(FieldVisitor& fields)
{
    BubbleHeaderElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, scoreText, meterFillImage, starContainers, starImages,
                           bubblesRemainingText, backgroundImage);
}

} // namespace vorpex

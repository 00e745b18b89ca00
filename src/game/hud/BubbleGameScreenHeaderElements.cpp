/*
 * Shows on one layout the values that the header controller hands down, without knowing the
 * session. Fractions of the meter become a fill amount and star offsets here, so both rely on the
 * same meter image.
 */
#include "game/hud/BubbleGameScreenHeaderElements.h"

#include "core/localization/GroupedNumber.h"
#include "game/data/BubbleColorDefinitions.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleGameScreenHeaderElements);

void BubbleGameScreenHeaderElements::SetScoreMeterFill(float fraction)
{
    // Scores beyond the full scale arrive as more than 1 and leave the meter full.
    meterFillImage->fillAmount = Clamp01(fraction);
}

void BubbleGameScreenHeaderElements::SetScoreMeterNumStars(int count)
{
    // A count of 2 shows images 0 and 1 and hides image 2. Counts outside 0 to 3 simply show none
    // or all.
    for (int i = 0; i < NUM_STARS; ++i)
        starImages[i]->Object().SetActive(i < count);
}

void BubbleGameScreenHeaderElements::SetScoreText(int score)
{
    scoreText->SetText(GroupedNumber(score));
}

void BubbleGameScreenHeaderElements::SetBubblesRemainingText(const std::string& text)
{
    bubblesRemainingText->SetText(text);
}

void BubbleGameScreenHeaderElements::UpdateScoreMeterStarPositions(const StarPositions& argPositions)
{
    // The width is read on each call because it changes with the layout. At 400 units, a position
    // of 0.75 puts the star at 300.
    const float width = meterFillImage->GetRectTransform().Size().x;
    for (int i = 0; i < NUM_STARS; ++i)
        starContainers[i]->SetAnchoredPosition({width * argPositions[i], 0});
}

void BubbleGameScreenHeaderElements::ResetStarContainers()
{
    for (const Ref<RectTransform>& container : starContainers)
        container->Object().SetActive(true);
}

void BubbleGameScreenHeaderElements::UpdateForColorScheme(const BubbleScreenColorScheme& scheme)
{
    backgroundImage->color = scheme.gameplayHeaderBackgroundColor;
}

RectTransform* BubbleGameScreenHeaderElements::GetStarContainerTransformForIndex(int starIndex) const
{
    // An index outside 0 to 2 throws std::out_of_range.
    return starContainers.at(starIndex).Get();
}

Image* BubbleGameScreenHeaderElements::GetStarImageForIndex(int starIndex) const
{
    return starImages.at(starIndex).Get();
}

void BubbleGameScreenHeaderElements::Describe(FieldVisitor& fields)
{
    BubbleHeaderElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, scoreText, meterFillImage, starContainers, starImages,
                           bubblesRemainingText, backgroundImage);
}

} // namespace vorpex

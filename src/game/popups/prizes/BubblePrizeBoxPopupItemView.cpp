/*
 * Fills in one prize of a popup: its picture, its amount and its effects. SetAmount picks between
 * a count and a duration by countIsTimeMinutes, and sets both labels and the timer's visibility
 * each time, so a view reused for another prize keeps nothing of the last amount.
 */
#include "game/popups/prizes/BubblePrizeBoxPopupItemView.h"

#include "core/localization/GroupedNumber.h"
#include "core/localization/KESLocalization.h"
#include "core/time/KESUtilCalendar.h"
#include "game/economy/BubblePrizeBox.h"
#include "platform/draw/ParticleSystem.h"
#include "platform/scene/Clip.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(BubblePrizeBoxPopupItemView);

void BubblePrizeBoxPopupItemView::SetItemImage(std::shared_ptr<Sprite> sprite)
{
    itemImage->SetSprite(std::move(sprite));
}

void BubblePrizeBoxPopupItemView::SetAmount(const BubblePrizeBoxItemData& item)
{
    SetTimerVisible(item.countIsTimeMinutes);
    // A time prize of 90 sends -1 here, which empties the count, and 90 to the timer, which
    // formats 5400 seconds. A count prize of 3 shows 3, and its hidden timer gets 0.
    SetItemCount(item.countIsTimeMinutes ? -1 : item.count);
    SetTimerDuration(item.countIsTimeMinutes ? item.count : 0);
}

void BubblePrizeBoxPopupItemView::SetTimerVisible(bool isVisible)
{
    timerContainer->SetActive(isVisible);
}

void BubblePrizeBoxPopupItemView::SetItemCount(int count)
{
    itemCountText->SetText(count < 0 ? "" : GroupedNumber(count));
}

void BubblePrizeBoxPopupItemView::SetTimerDuration(int minutes)
{
    timerText->SetText(KESUtil::GetUserFriendlyTimeString(minutes * 60, KESLocalization::currentCulture()));
}

void BubblePrizeBoxPopupItemView::PlayItemAppearParticles()
{
    // Made active before Play, so the effect doesn't depend on how the scene left the object.
    // Nothing here switches it off again.
    itemAppearParticles->Object().SetActive(true);
    itemAppearParticles->Play();
}

void BubblePrizeBoxPopupItemView::PlayBurstParticles()
{
    burstParticles->Object().SetActive(true);
    burstParticles->Play();
}

void BubblePrizeBoxPopupItemView::CancelItemHoverAnimation()
{
    itemHoverAnimation->SetEnabled(false);
}

void BubblePrizeBoxPopupItemView::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, itemParentIcon, itemImage, itemImageCanvasGroup, itemCountText,
                           timerContainer, timerText, itemCircleOutline, itemHoverAnimation,
                           itemAppearParticles, burstParticles);
}

} // namespace vorpex

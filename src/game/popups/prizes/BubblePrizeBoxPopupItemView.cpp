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

void BubblePrizeBoxPopupItemView::SetItemImage(std::shared_ptr<Sprite> argSprite)
{
    itemImage->SetSprite(std::move(argSprite));
}

void BubblePrizeBoxPopupItemView::SetAmount(const BubblePrizeBoxItemData& argItem)
{
    SetTimerVisible(argItem.countIsTimeMinutes);
    SetItemCount(argItem.countIsTimeMinutes ? -1 : argItem.count);
    SetTimerDuration(argItem.countIsTimeMinutes ? argItem.count : 0);
}

void BubblePrizeBoxPopupItemView::SetTimerVisible(bool argIsVisible)
{
    timerContainer->SetActive(argIsVisible);
}

void BubblePrizeBoxPopupItemView::SetItemCount(int argCount)
{
    itemCountText->SetText(argCount < 0 ? "" : GroupedNumber(argCount));
}

void BubblePrizeBoxPopupItemView::SetTimerDuration(int argMinutes)
{
    timerText->SetText(
        KESUtil::GetUserFriendlyTimeString(argMinutes * 60, KESLocalization::currentCulture()));
}

void BubblePrizeBoxPopupItemView::PlayItemAppearParticles()
{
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

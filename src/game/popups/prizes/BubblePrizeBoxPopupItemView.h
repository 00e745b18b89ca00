#pragma once

#include "game/Forward.h"
#include "platform/scene/Component.h"

namespace vorpex
{

class ClipPlayer;
struct BubblePrizeBoxItemData;

/// One prize out of a box, with its count or its minutes.
class BubblePrizeBoxPopupItemView : public Component
{
public:
    void SetItemImage(std::shared_ptr<Sprite> sprite);
    /// The prize's count, or the timer for minutes of unlimited use.
    void SetAmount(const BubblePrizeBoxItemData& item);
    void SetTimerVisible(bool isVisible);
    void SetItemCount(int count); // negative: no text
    void SetTimerDuration(int minutes);

    void PlayItemAppearParticles();
    void PlayBurstParticles();
    void CancelItemHoverAnimation();

    /// The amount is its child, and flies with it.
    Image& ItemImage() const { return *itemImage; }
    CanvasGroup& ItemImageCanvasGroup() const { return *itemImageCanvasGroup; }
    Image& ItemCircleOutline() const { return *itemCircleOutline; }
    Transform& ItemParentIcon() const { return *itemParentIcon; }

    void Describe(FieldVisitor& fields) override;

private:
    Ref<Transform> itemParentIcon;
    Ref<Image> itemImage;
    Ref<CanvasGroup> itemImageCanvasGroup;
    Ref<TextLabel> itemCountText;
    Ref<SceneObject> timerContainer;
    Ref<TextLabel> timerText;
    Ref<Image> itemCircleOutline;
    Ref<ClipPlayer> itemHoverAnimation;
    Ref<ParticleSystem> itemAppearParticles;
    Ref<ParticleSystem> burstParticles;
};

} // namespace vorpex

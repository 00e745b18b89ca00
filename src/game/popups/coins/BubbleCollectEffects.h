// Coins and power-ups that fly, above the interface, to where they are counted.
#pragma once

#include "core/tween/TweenEasing.h"
#include "game/Forward.h"
#include "game/board/BubblePooledEffectBase.h"
#include "game/popups/coins/CollectPath.h"
#include "platform/base/Listener.h"

#include <vector>

namespace vorpex
{

/// However large the amount, only a few sprites fly; each carries a share of it. Their copies are pooled like
/// the effects, under `T::SPRITE_NAME`.
template <class T> class BubbleCollectEffectBase : public BubblePooledEffectBase<T>
{
public:
    static constexpr int INITIAL_POOL_COUNT = 3;
    static constexpr int SPRITE_POOL_INITIAL_COUNT = 10;

    /// Null without a template. It returns to its pool when its tweener has ended, in whichever way.
    static T* GetEffectInstance();

    /// Not started. `onLanded` gets each sprite's share. A negative amount counts as 0: nothing flies.
    TweenerPtr GetEffectTweener(int amount, const CollectSpot& start, const CollectSpot& end,
                                const Listener<int>& onLanded = {}, const Listener<>& onComplete = {});

protected:
    void OnReturnedToPool() override { ReleaseCloneInstances(); }

    Ref<SpriteRenderer> spriteRenderer; // the hidden model of those that fly
    int maxNumToAnimate = 10;
    float delayPerSprite = 0.1f; // seconds
    float moveTweenDuration = 1;
    TweenEasing moveTweenEasing = TweenEasing::QuadInOut;

private:
    static KESPool<Ref<SpriteRenderer>>& SpritePool();
    static SceneObject& SpritePoolRoot();
    /// The flight and fade of one sprite, in the effect's own space.
    void AddFlight(KESTweenSequencer& sequence, const CollectSpot& start, const CollectSpot& end,
                   const Listener<>& onLanded);
    SpriteRenderer& FetchClone();
    void ReleaseCloneInstances();

    std::vector<Ref<SpriteRenderer>> cloneInstances;
};

class BubbleCollectCoinEffect : public BubbleCollectEffectBase<BubbleCollectCoinEffect>
{
public:
    static constexpr const char* EFFECT_NAME = "CollectCoinEffect";
    static constexpr const char* SPRITE_NAME = "Coin";
    static constexpr bool SHOWS_FIRST_SPRITE_AT_ONCE = false;
    static const Template* GetEffectPrefab();

    void Describe(FieldVisitor& fields) override;
};

class BubbleCollectItemEffect : public BubbleCollectEffectBase<BubbleCollectItemEffect>
{
public:
    static constexpr const char* EFFECT_NAME = "CollectItemEffect";
    static constexpr const char* SPRITE_NAME = "Item Sprite";
    static constexpr bool SHOWS_FIRST_SPRITE_AT_ONCE = true; // in place of the picture in the leaving popup
    static const Template* GetEffectPrefab();

    /// Call it before GetEffectTweener.
    void SetItemSpriteImage(std::shared_ptr<Sprite> sprite);

    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex

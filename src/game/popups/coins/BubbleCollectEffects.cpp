/*
 * Lets a number of coins or items fly from one spot to another as pooled sprites.
 * GetEffectInstance readies the pools and fetches an effect; GetEffectTweener then attaches it to
 * the current screen's camera, splits the amount over the sprites and returns one tweener for the
 * whole flight. AddFlight gives each sprite a movement and a fade in that sequence. When the
 * tweener is cleaned up the effect goes back to its pool, and the sprites it still holds are
 * released at its next use.
 */
#include "game/popups/coins/BubbleCollectEffects.h"

#include "core/tween/KESTweenSequencer.h"
#include "core/tween/ValueTweeners.h"
#include "game/data/BubbleUIAnimationParameters.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/screens/BubbleScreenController.h"
#include "platform/base/Format.h"
#include "platform/draw/Camera.h"
#include "platform/draw/SpriteRenderer.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(BubbleCollectCoinEffect);
VORPEX_COMPONENT(BubbleCollectItemEffect);

// The pools.

template <class T> SceneObject& BubbleCollectEffectBase<T>::SpritePoolRoot()
{
    // A static in a template member exists once per T, so coins and items have separate roots and
    // pools. The root is made anew when the reference has become empty.
    static Ref<SceneObject> root;
    if (!root)
        root = SceneObject::Create(Format("[{0} Sub-Pool]", T::SPRITE_NAME));
    return *root;
}

template <class T> KESPool<Ref<SpriteRenderer>>& BubbleCollectEffectBase<T>::SpritePool()
{
    static KESPool<Ref<SpriteRenderer>> pool([] {
        SceneObject& clone = SceneObject::Create(Format("[New {0}]", T::SPRITE_NAME), &SpritePoolRoot());
        // Pooled sprites wait inactive, and a flight switches its sprite on when it begins.
        clone.SetActive(false);
        return Ref(clone.AddComponent<SpriteRenderer>());
    });
    return pool;
}

template <class T> T* BubbleCollectEffectBase<T>::GetEffectInstance()
{
    static Ref<SceneObject> filledFor; // the pools go with their scene
    // Empty on the first call and again once the root is gone. The sprite pool is then cleared
    // before it is refilled, so that it hands out no sprites of the old scene.
    if (!filledFor) {
        filledFor = SpritePoolRoot();
        T::InitializePool();
        SpritePool().Clear();
        SpritePool().Prepopulate(SPRITE_POOL_INITIAL_COUNT);
    }
    return T::FetchEffectInstance();
}

template <class T> SpriteRenderer& BubbleCollectEffectBase<T>::FetchClone()
{
    // Recorded in cloneInstances, from which ReleaseCloneInstances later gives the sprites back.
    SpriteRenderer& clone = *cloneInstances.emplace_back(SpritePool().Fetch());
    clone.Object().SetName(Format("[Fetched {0}]", T::SPRITE_NAME));
    clone.Object().SetParent(&this->Object());
    clone.Object().SetLayer(BubbleScreenController::FOREGROUND_LAYER_INDEX);
    clone.sprite = spriteRenderer->sprite;
    clone.material = spriteRenderer->material;
    // The fade of the former flight left the alpha at 0, so the colour has to be reset.
    clone.color = Color::White();
    return clone;
}

template <class T> void BubbleCollectEffectBase<T>::ReleaseCloneInstances()
{
    // The exchange empties the member before the loop, so no sprite can be returned twice by a
    // repeated call.
    for (const Ref<SpriteRenderer>& clone : std::exchange(cloneInstances, {})) {
        clone->Object().SetName(Format("[Pooled {0}]", T::SPRITE_NAME));
        clone->Object().SetActive(false);
        clone->Object().SetParent(&SpritePoolRoot());
        clone->sprite = nullptr;
        SpritePool().Return(clone);
    }
}

// The flight.

template <class T>
TweenerPtr BubbleCollectEffectBase<T>::GetEffectTweener(int amount, const CollectSpot& start,
                                                        const CollectSpot& end, const Listener<int>& onLanded,
                                                        const Listener<>& onComplete)
{
    const BubbleScreenController& screens = *BubbleScreenController::instance();
    // A reused effect may still hold the sprites of its last flight. They must go first, because
    // AddFlight takes its index from the number held.
    ReleaseCloneInstances();
    // The effect's own sprite is just the pattern that FetchClone copies picture and material
    // from.
    spriteRenderer->Object().SetActive(false);
    // Below the camera, so that the sprites stay with the interface when the world scrolls.
    this->Object().SetParent(&screens.CurrentScreen()->ScreenCamera().Object(), SceneObject::Pose::KeepLocal);
    this->GetTransform().SetLocalPosition({});
    this->Object().SetActive(true);
    // Converted only after the effect has its new parent and position, since the local coordinates
    // depend on both.
    CollectSpot from{this->GetTransform().WorldToLocal(start.position), start.size};
    const CollectSpot to{this->GetTransform().WorldToLocal(end.position), end.size};
    // The flight starts half a unit behind its end in depth, whatever depth the start spot had.
    from.position.z = to.position.z + 0.5f;

    const auto sequence = std::make_shared<KESTweenSequencer>();
    const int count = std::min(amount, maxNumToAnimate);
    for (int index = 0; index < count; ++index) {
        // The last sprite carries the remainder: 23 coins on 10 sprites give nine times 2 and once
        // 5. With an amount of 0 the loop doesn't run, so nothing is divided by zero.
        const int share = amount / count + (index == count - 1 ? amount % count : 0);
        AddFlight(*sequence, from, to, [onLanded, share] { onLanded(share); });
    }
    // The other sprites stay hidden until their own delay is over.
    if (count > 0 && T::SHOWS_FIRST_SPRITE_AT_ONCE)
        cloneInstances.front()->Object().SetActive(true);

    // The map has a foreground camera of its own.
    const Ref<BubbleGameplayScreen> gameplay =
        screens.IsGameplayCurrent() ? screens.GameplayScreen() : nullptr;
    if (gameplay)
        gameplay->AddForegroundCameraUser();
    // Both cleanup events below call this. The flag is shared by all copies of the listener, so
    // only the first call returns the effect and takes back the camera user added above.
    const Listener<> finish(*this, [this, gameplay, isOver = std::make_shared<bool>(false)] {
        if (std::exchange(*isOver, true))
            return; // by now the effect may serve somebody else
        this->ReturnToPool();
        if (gameplay)
            gameplay->RemoveForegroundCameraUser();
    });
    sequence->onSequenceCleanup += [finish](bool, bool) { finish(); };
    // Completion alone triggers onComplete; a cleanup without it just runs finish.
    sequence->onSequenceCompleted += [onComplete](bool, bool) { onComplete(); };
    const auto tweener = std::make_shared<KESSequenceTweener>(sequence);
    tweener->onTweenCleanup += [finish](KESTweenerBase&) { finish(); }; // if it is stopped during its delay
    return tweener;
}

template <class T>
void BubbleCollectEffectBase<T>::AddFlight(KESTweenSequencer& sequence, const CollectSpot& start,
                                           const CollectSpot& end, const Listener<>& onLanded)
{
    // Taken before FetchClone adds to the list, so the first sprite has index 0 and no delay.
    const float index = static_cast<float>(cloneInstances.size()); // in the row of those that fly
    SpriteRenderer& clone = FetchClone();
    // Scales by the shorter side: a sprite of 2 by 4 units gets a factor of 1/2, and at size 3 it
    // measures 3 by 6. The sprite must be set by now, as its size is read here.
    const Vector2 own = clone.sprite->SizeInUnits();
    const auto fly = [&clone, start, end, index, unitScale = 1 / std::min(own.x, own.y),
                      curve = CalculatePathCurve(start.position, end.position, 1)](float factor) {
        // Sprite 2 starts 0.02 further back than sprite 0, and the gap closes towards the end.
        // Depth and scale use the clamped factor, while the curve gets the raw one, so an easing
        // that overshoots affects the path only.
        const Vector3 behindTheOneBefore{0, 0, 0.01f * index * (1 - Clamp01(factor))};
        clone.GetTransform().SetLocalPosition(curve.GetPointAlongCurve(factor) + behindTheOneBefore);
        clone.GetTransform().SetLocalScale(unitScale * Lerp(start.size, end.size, Clamp01(factor)));
    };
    // Puts the sprite at the start right away, because one that is shown at once would otherwise
    // wait out the delay in a stale place.
    fly(0);

    const float delay = index * delayPerSprite;
    const auto flight =
        KESGenericTweener::Create(Listener<float>(clone, fly),
                                  {.duration = moveTweenDuration, .delay = delay, .easing = moveTweenEasing});
    flight->onTweenBegan += {clone, [&clone] { clone.Object().SetActive(true); }};
    flight->onTweenCompleted += {clone, [&clone, onLanded] {
                                     // Hidden before the landing is reported, so the listener runs
                                     // with this sprite already gone from view.
                                     clone.Object().SetActive(false);
                                     onLanded();
                                 }};
    sequence.AddTweener(flight);

    // The fade ends together with the flight: with a delay of 0.2 and a move of 0.5 it starts at
    // 0.6 and lasts 0.1. A move shorter than 0.1 fades all the way.
    const float fadeSeconds = std::min(moveTweenDuration, 0.1f);
    sequence.AddTweener(KESGenericTweener::Create(
        Listener<float>(clone, [&clone](float factor) { clone.color.a = 1 - Clamp01(factor); }),
        {.duration = fadeSeconds,
         .delay = delay + moveTweenDuration - fadeSeconds,
         .easing = TweenEasing::QuadOut}));
}

// The template's bodies live in this source file, so each kind must be instantiated here for other
// files to link with it.
template class BubbleCollectEffectBase<BubbleCollectCoinEffect>;
template class BubbleCollectEffectBase<BubbleCollectItemEffect>;

// The two kinds.

const Template* BubbleCollectCoinEffect::GetEffectPrefab()
{
    return BubbleUIAnimationParameters::instance().collectCoinEffectPrefab.get();
}

void BubbleCollectCoinEffect::Describe(FieldVisitor& fields)
{
    // The members are shared by both kinds, but each kind describes them under field names of its
    // own.
    fields.Required("coinSpriteRenderer", spriteRenderer);
    fields("maxNumCoinsToAnimate", maxNumToAnimate);
    fields("delayPerCoin", delayPerSprite);
    VORPEX_FIELDS(fields, moveTweenDuration, moveTweenEasing);
}

const Template* BubbleCollectItemEffect::GetEffectPrefab()
{
    return BubbleUIAnimationParameters::instance().collectItemEffectPrefab.get();
}

void BubbleCollectItemEffect::SetItemSpriteImage(std::shared_ptr<Sprite> sprite)
{
    // Set it before GetEffectTweener, which copies the picture into the clones while it builds the
    // flights.
    spriteRenderer->sprite = std::move(sprite);
}

void BubbleCollectItemEffect::Describe(FieldVisitor& fields)
{
    fields.Required("itemSpriteRenderer", spriteRenderer);
    fields("maxNumItemsToAnimate", maxNumToAnimate);
    fields("delayPerItem", delayPerSprite);
    VORPEX_FIELDS(fields, moveTweenDuration, moveTweenEasing);
}

} // namespace vorpex

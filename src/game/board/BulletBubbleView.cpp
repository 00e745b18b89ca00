/*
 * Shows one shot from loading to landing. Initialize binds a model, and UpdateBubbleView derives
 * sprites, trail colours and the power-up's sub view from it and the bubble definitions. A launch
 * then switches the trail on, bounces add corners to it, and the landing hides the sprites and
 * shortens the trail; another Initialize undoes this for the next shot. Shadow, trail colours and
 * trail time go back to values noted in OnCreated, which must therefore have run before the view
 * is used.
 */
#include "game/board/BulletBubbleView.h"

#include "core/tween/ValueTweeners.h"
#include "engine/bubbles/BulletBubble.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/board/BoardSurroundings.h"
#include "game/board/SubBubbleViewBase.h"
#include "game/data/BubbleDefinitions.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/BubbleUserSettings.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"

namespace vorpex
{

VORPEX_COMPONENT(BulletBubbleView);

// Needs a running game: the instance is dereferenced without a test.
static const BubbleDefinitions& BulletDefinitions()
{
    return BubbleGameLogic::instance->GetBubbleDefinitions();
}

// Must run before the setters below touch these values, since SetAlpha, UpdateTrailRenderer and
// OnBulletLanded overwrite them in the renderers.
void BulletBubbleView::OnCreated()
{
    originalShadowAlpha = shadowSpriteRenderer->color.a;
    originalTrailGradient = trailRenderer->gradient;
    originalTrailTime = trailRenderer->time;
}

bool BulletBubbleView::IsPowerUpBullet() const
{
    return bulletBubbleModel && bulletBubbleModel->IsPowerUp();
}

void BulletBubbleView::Initialize(const BulletBubblePtr& model)
{
    bulletBubbleModel = model;
    spriteRoot->SetActive(true);
    UpdateBubbleView();
    // The trail stays off until the launch, so moving a loaded shot draws nothing. Its time is
    // restored because a landing shortens it.
    trailRenderer->Object().SetActive(false);
    trailRenderer->time = originalTrailTime;
}

void BulletBubbleView::UpdateBubbleView()
{
    const BubbleDefinitions& definitions = BulletDefinitions();
    spriteRenderer->sprite = definitions.GetSpriteForBulletBubble(bulletBubbleModel.get());
    spriteRenderer->material = definitions.GetMaterialForBulletBubble(bulletBubbleModel.get());
    spriteRenderer->color = Color::White();
    overlaySpriteRenderer->sprite = spriteRenderer->sprite;
    overlaySpriteRenderer->Object().SetActive(false);
    symbolSpriteRenderer->sprite = definitions.GetSymbolSpriteForBulletBubble(bulletBubbleModel.get());
    // Has to follow the assignment of the symbol sprite, which decides whether there is anything
    // to show.
    UpdateBubbleSymbolVisibility();
    shadowSpriteRenderer->sprite = definitions.GetShadowSprite(BoardSurroundings::BubbleWidthOnScreen());
    UpdateTrailRenderer();
    UpdateSubBubble();
}

void BulletBubbleView::UpdateBubbleSymbolVisibility()
{
    symbolSpriteRenderer->Object().SetActive(symbolSpriteRenderer->sprite &&
                                             BubbleUserSettings::instance().areBubbleSymbolsEnabled);
}

void BulletBubbleView::UpdateTrailRenderer()
{
    // Starting from the template's gradient removes the last shot's colour, which a power-up would
    // otherwise inherit. Below, only the colours of the keys are replaced.
    trailRenderer->gradient = originalTrailGradient;
    if (!syncTrailColorWithBullet || IsPowerUpBullet())
        return;
    const Color color = BulletDefinitions().GetColorForBulletBubble(bulletBubbleModel.get());
    for (Gradient::ColorKey& key : trailRenderer->gradient.colors)
        key.color = color;
}

// Rebuilds the sub view from nothing each time. Ordinary shots, and power-ups without a prefab,
// end up with none, so the other methods test for null.
void BulletBubbleView::UpdateSubBubble()
{
    if (subBubble)
        subBubble->Object().Destroy();
    subBubble = nullptr;
    const BubblePowerUpDefinitionData* powerUp =
        IsPowerUpBullet() ? BulletDefinitions().GetPowerUpDefinitionData(bulletBubbleModel->GetBulletType())
                          : nullptr;
    if (!powerUp || !powerUp->subPrefab())
        return;
    subBubble = powerUp->subPrefab()->Instantiate<SubBulletBubbleView>(&spriteRenderer->Object());
    if (subBubble)
        subBubble->Initialize(nullptr);
}

void BulletBubbleView::SetChargedState(bool charged)
{
    if (subBubble)
        subBubble->ToggleAura(charged);
}

void BulletBubbleView::SetAlpha(float alpha)
{
    spriteRenderer->color.a = alpha;
    symbolSpriteRenderer->color.a = alpha;
    // The shadow keeps its share of the opacity: a template alpha of 0.4 at alpha 0.5 gives 0.2.
    shadowSpriteRenderer->color.a = Clamp01(alpha) * originalShadowAlpha;
    if (subBubble)
        subBubble->SetAlpha(alpha);
}

TweenerPtr BulletBubbleView::GetPowerUpFlashTweener(float pulseScaleFactor, float duration, float delay)
{
    const Listener<float> flashAndGrow(*this, [this, pulseScaleFactor](float factor) {
        overlaySpriteRenderer->color.a = Clamp01(factor);
        spriteRenderer->GetTransform().SetLocalScale(Lerp(1.0f, pulseScaleFactor, factor));
    });
    const Listener<> restore(*this, [this] {
        overlaySpriteRenderer->Object().SetActive(false);
        spriteRenderer->GetTransform().SetLocalScale(1);
    });
    // The tween runs there and back, hence half the duration for each way: 0.4 s means 0.2 s up to
    // full flash and size, and 0.2 s back.
    const TweenerPtr flash = KESGenericTweener::Create(
        flashAndGrow,
        {.duration = duration / 2, .delay = delay, .onComplete = restore, .style = PlayStyle::PingPongOnce});
    flash->onTweenBegan += Listener<>(*this, [this] { overlaySpriteRenderer->Object().SetActive(true); });
    return flash;
}

void BulletBubbleView::OnBulletLaunched()
{
    if (subBubble)
        subBubble->OnBulletLaunched();
    trailRenderer->Object().SetActive(true);
    // Drops points left from an earlier flight, which would otherwise be joined to the new one.
    trailRenderer->Clear();
}

void BulletBubbleView::OnBulletBounced(Vector3 place)
{
    trailRenderer->AddCorner(place.XY());
    BubbleAudioHooks::instance().bubbleBounceSounds.PlayNextRandom();
}

void BulletBubbleView::OnBulletLanded()
{
    spriteRoot->SetActive(false);
    // Nobody keeps this tween, so its listener checks the trail itself: after Initialize has
    // switched the trail off, it no longer writes over the restored time. From 0.5 s towards 0.14
    // s, the halfway value is 0.32 s.
    KESGenericTweener::Create(Listener<float>(*this,
                                              [this, startTime = trailRenderer->time](float factor) {
                                                  if (trailRenderer && trailRenderer->IsActive())
                                                      trailRenderer->time =
                                                          Lerp(startTime, trailPostLandFadeTime, factor);
                                              }),
                              {.duration = trailFadeTimeBlendDuration})
        ->Start();
}

BulletBubbleView* BulletBubbleView::InstantiateClone(SceneObject& parent)
{
    SceneObject& copy = Object().Clone();
    copy.SetParent(&parent, SceneObject::Pose::KeepWorld);
    auto* view = copy.GetComponent<BulletBubbleView>();
    view->bulletBubbleModel = bulletBubbleModel;
    // The noted originals are handed over, because the renderers being copied may be faded or
    // shortened at this moment.
    view->originalShadowAlpha = originalShadowAlpha;
    view->originalTrailGradient = originalTrailGradient;
    view->originalTrailTime = originalTrailTime;
    // Finds the copied sub view, even an inactive one, so that UpdateSubBubble can destroy it;
    // otherwise the copy would carry two. The model must already be set, as the new one is chosen
    // by it.
    view->subBubble = copy.GetComponentInChildren<SubBulletBubbleView>(SceneObject::Inactive::Include);
    view->UpdateSubBubble(); // the copied one hasn't noted down its colours
    // The rebuilt sub view knows nothing of the aura, so its state is taken from this view.
    view->SetChargedState(subBubble && subBubble->IsAuraOn());
    return view;
}

// Model, sub view and noted originals are not listed here; InstantiateClone passes them on itself.
void BulletBubbleView::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, spriteRoot, spriteRenderer, symbolSpriteRenderer, overlaySpriteRenderer,
                           shadowSpriteRenderer, trailRenderer);
    VORPEX_FIELDS(fields, syncTrailColorWithBullet, trailPostLandFadeTime, trailFadeTimeBlendDuration);
}

} // namespace vorpex

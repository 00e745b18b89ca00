/*
 * Shows one bubble of the board and lets it wobble. SetBubbleModel binds a model and rebuilds just
 * those parts of the look that its change calls for, while Reset empties the view for another use.
 * The sprites come from the definitions of the running game, and extra looks are sub views made
 * from templates, one for the bubble's type and one for its effector. Pushes go into a spring, and
 * DoFixedUpdate carries its offset over to the bubble root, so the object itself stays in its
 * cell.
 */
#include "game/board/BubbleView.h"

#include "core/scene/extensions/ParticleSystemExtensions.h"
#include "game/board/BoardSurroundings.h"
#include "game/board/BubbleAnimationParameters.h"
#include "game/board/BubbleBoardView.h"
#include "game/board/EffectorSubBubbles.h"
#include "game/data/BubbleColorDefinitions.h"
#include "game/data/BubbleDefinitions.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/BubbleUserSettings.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleView);

namespace
{

/// A sub view of its own below a renderer; null without a template.
template <class T>
T* MakeSubView(const std::shared_ptr<Template>& prefab, SpriteRenderer& wearer, BubbleView& owner)
{
    T* subView = prefab ? prefab->Instantiate<T>(&wearer.Object()) : nullptr;
    // The sub view learns its owner here, before anything else can use it.
    if (subView)
        subView->Initialize(&owner);
    return subView;
}

template <class T> void DestroySubView(Ref<T>& subView)
{
    if (subView)
        subView->Object().Destroy();
    // Cleared as well, so that later calls skip the destroyed view.
    subView = nullptr;
}

} // namespace

// Filled from the start, so the first use has a value before any Reset.
BubbleView::BubbleView() : currentUse(std::in_place) {}
BubbleView::~BubbleView() = default;

Transform& BubbleView::BubbleRoot() const
{
    return bubbleRoot->GetTransform();
}

// Binding.

void BubbleView::Initialize(const BubblePtr& model)
{
    // The model comes first. The spring is cleared afterwards, so that no wobble of an earlier
    // bubble is carried over.
    SetBubbleModel(model);
    spriteRenderer->SetEnabled(true);
    ResetPhysics();
}

void BubbleView::SetBubbleModel(const BubblePtr& model)
{
    // The old model is kept for the comparisons below. The new one must not be null, as its
    // position is read at once.
    const BubblePtr before = std::exchange(bubbleModel, model);
    position = model->position;
    // The first model since construction or Reset: there is nothing to compare with, so everything
    // is built.
    if (!before) {
        UpdateBubbleView(true, true);
        return;
    }
    // Before the look is updated, so that an old animation can't write over the new one.
    CancelCurrentAnimation();
    // The same object may have changed since it was shown, so it is always updated.
    const bool hasNewEffectors = before == model || before->GetTopEffector() != model->GetTopEffector();
    UpdateBubbleView(before->GetBubbleType() != model->GetBubbleType(), hasNewEffectors);
    SetBubbleAlpha(1); // a pop may have been under way
}

void BubbleView::Reset()
{
    // Destroys the value of the last use and makes a fresh one.
    currentUse.emplace();
    CancelCurrentAnimation();
    // Must be null before the two updates below, which then remove their sub views and make no new
    // ones.
    bubbleModel = nullptr;
    position = RowCol::INVALID;
    spriteRenderer->sprite = nullptr;
    spriteRenderer->material = nullptr;
    SetBubbleAlpha(1);
    UpdateBubbleTypeSubBubble();
    UpdateEffector();
}

// The look.

void BubbleView::UpdateBubbleView(bool bubbleTypeChanged, bool effectorsChanged)
{
    UpdateBubbleColorsForModel(*bubbleModel);
    UpdateShadowSprite();
    if (bubbleTypeChanged)
        UpdateBubbleTypeSubBubble();
    if (effectorsChanged)
        UpdateEffector();
}

void BubbleView::UpdateBubbleColorsForModel(const Bubble& bubble)
{
    const BubbleDefinitions& definitions = BubbleGameLogic::instance->GetBubbleDefinitions();
    spriteRenderer->sprite = definitions.GetSpriteForBubble(bubble, BoardSurroundings::BubbleWidthOnScreen());
    spriteRenderer->material = definitions.GetMaterialForBubble(bubble);
    symbolSpriteRenderer->sprite = definitions.GetSymbolSpriteForBubble(bubble);
    // Depends on the sprite that was just set.
    UpdateBubbleSymbolVisibility();
    SetPopEffectElementColor(definitions.GetColorForBubble(bubble));
}

void BubbleView::UpdateBubbleSymbolVisibility()
{
    // Both are needed: a symbol for this bubble and the player's setting.
    symbolSpriteRenderer->Object().SetActive(symbolSpriteRenderer->sprite &&
                                             BubbleUserSettings::instance().areBubbleSymbolsEnabled);
}

void BubbleView::UpdateSymbolPlace()
{
    // Needs a running BubbleGameLogic even without a bubble, so Reset needs one too.
    const BubbleDefinitions& definitions = BubbleGameLogic::instance->GetBubbleDefinitions();
    const BubbleTypeViewData* overlay =
        bubbleModel ? definitions.GetEffectorViewDataForBubble(*bubbleModel) : nullptr;
    Transform& symbol = symbolSpriteRenderer->GetTransform();
    // An overlay may move and shrink the symbol to make room. Without one it goes back to the
    // middle at full size, and z is kept in both cases.
    symbol.SetLocalPosition({overlay ? overlay->symbolOffset : Vector2(), symbol.LocalPosition().z});
    symbol.SetLocalScale(overlay ? overlay->symbolScale : 1);
}

void BubbleView::SetPopEffectElementColor(Color color)
{
    popEffectSpriteRenderer->color = color;
    // The particles take over the colour but keep their own alpha.
    ParticleSystemExtensions::SetColor(
        *popEffectParticleSystem,
        color.WithAlpha(ParticleSystemExtensions::GetAlpha(*popEffectParticleSystem)));
}

void BubbleView::UpdateShadowSprite()
{
    dropShadowSpriteRenderer->sprite = BubbleGameLogic::instance->GetBubbleDefinitions().GetShadowSprite(
        BoardSurroundings::BubbleWidthOnScreen());
}

void BubbleView::UpdateBubbleTypeSubBubble()
{
    // Removed even without a model, which is how Reset gets rid of it.
    DestroySubView(bubbleTypeSubBubble);
    if (!bubbleModel)
        return;
    const BubbleDefinitions& definitions = BubbleGameLogic::instance->GetBubbleDefinitions();
    if (const BubbleTypeViewData* look = definitions.GetViewDataForBubble(*bubbleModel))
        bubbleTypeSubBubble = MakeSubView<SubBubbleViewBase>(look->subPrefab, *spriteRenderer, *this);
}

void BubbleView::UpdateEffector()
{
    DestroySubView(effectorSubBubble);
    // The symbol's place comes from the same overlay, so it changes together with it.
    UpdateSymbolPlace();
    const BubbleDefinitions& definitions = BubbleGameLogic::instance->GetBubbleDefinitions();
    const BubbleTypeViewData* look =
        bubbleModel ? definitions.GetEffectorViewDataForBubble(*bubbleModel) : nullptr;
    overlaySpriteRenderer->sprite =
        look ? look->GetSprite(BoardSurroundings::BubbleWidthOnScreen()) : nullptr;
    // Undoes a fade that SetBubbleAlpha may have left on the overlay.
    overlaySpriteRenderer->color = Color::White();
    overlaySpriteRenderer->Object().SetActive(look != nullptr);
    if (look)
        effectorSubBubble =
            MakeSubView<EffectorSubBubbleBase>(look->subPrefab, *overlaySpriteRenderer, *this);
}

void BubbleView::ForEachSubBubble(void (SubBubbleViewBase::*action)())
{
    if (bubbleTypeSubBubble)
        ((*bubbleTypeSubBubble).*action)();
    if (effectorSubBubble)
        ((*effectorSubBubble).*action)();
}

void BubbleView::SetBubbleAlpha(float alpha)
{
    // Replaces the whole colour, so a tint on these sprites would be lost. The drop shadow isn't
    // faded.
    for (const Ref<SpriteRenderer>& part : {spriteRenderer, overlaySpriteRenderer, symbolSpriteRenderer})
        part->color = Color::White().WithAlpha(alpha);
    if (bubbleTypeSubBubble)
        bubbleTypeSubBubble->SetAlpha(alpha);
    if (effectorSubBubble)
        effectorSubBubble->SetAlpha(alpha);
}

void BubbleView::SetDropShadowEnabled(bool argEnabled)
{
    dropShadowSpriteRenderer->SetEnabled(argEnabled);
}

void BubbleView::SetRootActive(bool active)
{
    bubbleRoot->SetActive(active);
}

void BubbleView::SetRenderLayer(int layer)
{
    Object().SetLayerRecursively(layer);
}

// The spring.

bool BubbleView::CanBubbleTypeReactToPhysics() const
{
    // A view without a model doesn't react either.
    return bubbleModel && bubbleModel->GetBubbleType() != BubbleType::ObstacleDiamond &&
           bubbleModel->GetBubbleType() != BubbleType::ObstacleBlackHole;
}

void BubbleView::EnablePhysics()
{
    if (CanBubbleTypeReactToPhysics())
        spring.Start();
}

void BubbleView::AddImpulseForce(Vector2 impulse, float fastest)
{
    // For a bubble that can't react the spring stays off, but the push still changes the velocity
    // that its neighbours are given.
    EnablePhysics();
    spring.Push(impulse, BubbleAnimationParameters::Current(), fastest);
}

void BubbleView::ResetPhysics()
{
    // Takes velocity, offset and any raised limit away. The root must then be shown again, or it
    // would stay where the last step left it.
    spring = {};
    ShowSpring();
}

void BubbleView::DoFixedUpdate(float seconds)
{
    if (!spring.IsMoving())
        return;
    spring.Step(seconds, BubbleAnimationParameters::Current());
    // Also runs after the step in which the spring comes to rest, which puts the root back in the
    // middle and at its normal depth.
    ShowSpring();
}

void BubbleView::ShowSpring()
{
    constexpr float SIMULATED_BUBBLE_Z_OFFSET = -0.1f; // before its neighbours
    BubbleRoot().SetLocalPosition({spring.Offset(), spring.IsMoving() ? SIMULATED_BUBBLE_Z_OFFSET : 0});
}

void BubbleView::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, bubbleRoot, spriteRenderer, overlaySpriteRenderer, symbolSpriteRenderer,
                           dropShadowSpriteRenderer, popEffectSpriteRenderer, popEffectParticleSystem,
                           powerUpChargeParticleSystem);
}

} // namespace vorpex

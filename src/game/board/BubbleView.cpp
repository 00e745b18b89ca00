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

namespace
{
VORPEX_COMPONENT(BubbleView);

/// A sub view of its own below a renderer; null without a template.
template <class T>
T* MakeSubView(const std::shared_ptr<Template>& prefab, SpriteRenderer& wearer, BubbleView& owner)
{
    T* subView = prefab ? prefab->Instantiate<T>(&wearer.Object()) : nullptr;
    if (subView)
        subView->Initialize(&owner);
    return subView;
}

template <class T> void DestroySubView(Ref<T>& subView)
{
    if (subView)
        subView->Object().Destroy();
    subView = nullptr;
}
} // namespace

BubbleView::BubbleView() : currentUse(std::in_place) {}
BubbleView::~BubbleView() = default;

Transform& BubbleView::BubbleRoot() const
{
    return bubbleRoot->GetTransform();
}

// Binding.

void BubbleView::Initialize(const BubblePtr& argModel)
{
    SetBubbleModel(argModel);
    spriteRenderer->SetEnabled(true);
    ResetPhysics();
}

void BubbleView::SetBubbleModel(const BubblePtr& argModel)
{
    const BubblePtr before = std::exchange(bubbleModel, argModel);
    position = argModel->position;
    if (!before) {
        UpdateBubbleView(true, true);
        return;
    }
    CancelCurrentAnimation();
    // The same object may have changed since it was shown, so it is always updated.
    const bool hasNewEffectors = before == argModel || before->GetTopEffector() != argModel->GetTopEffector();
    UpdateBubbleView(before->GetBubbleType() != argModel->GetBubbleType(), hasNewEffectors);
    SetBubbleAlpha(1); // a pop may have been under way
}

void BubbleView::Reset()
{
    currentUse.emplace();
    CancelCurrentAnimation();
    bubbleModel = nullptr;
    position = RowCol::INVALID;
    spriteRenderer->sprite = nullptr;
    spriteRenderer->material = nullptr;
    SetBubbleAlpha(1);
    UpdateBubbleTypeSubBubble();
    UpdateEffector();
}

// The look.

void BubbleView::UpdateBubbleView(bool argBubbleTypeChanged, bool argEffectorsChanged)
{
    UpdateBubbleColorsForModel(*bubbleModel);
    UpdateShadowSprite();
    if (argBubbleTypeChanged)
        UpdateBubbleTypeSubBubble();
    if (argEffectorsChanged)
        UpdateEffector();
}

void BubbleView::UpdateBubbleColorsForModel(const Bubble& argBubble)
{
    const BubbleDefinitions& definitions = BubbleGameLogic::instance->GetBubbleDefinitions();
    spriteRenderer->sprite =
        definitions.GetSpriteForBubble(argBubble, BoardSurroundings::BubbleWidthOnScreen());
    spriteRenderer->material = definitions.GetMaterialForBubble(argBubble);
    symbolSpriteRenderer->sprite = definitions.GetSymbolSpriteForBubble(argBubble);
    UpdateBubbleSymbolVisibility();
    SetPopEffectElementColor(definitions.GetColorForBubble(argBubble));
}

void BubbleView::UpdateBubbleSymbolVisibility()
{
    symbolSpriteRenderer->Object().SetActive(symbolSpriteRenderer->sprite &&
                                             BubbleUserSettings::instance().areBubbleSymbolsEnabled);
}

void BubbleView::UpdateSymbolPlace()
{
    const BubbleDefinitions& definitions = BubbleGameLogic::instance->GetBubbleDefinitions();
    const BubbleTypeViewData* overlay =
        bubbleModel ? definitions.GetEffectorViewDataForBubble(*bubbleModel) : nullptr;
    Transform& symbol = symbolSpriteRenderer->GetTransform();
    symbol.SetLocalPosition({overlay ? overlay->symbolOffset : Vector2(), symbol.LocalPosition().z});
    symbol.SetLocalScale(overlay ? overlay->symbolScale : 1);
}

void BubbleView::SetPopEffectElementColor(Color argColor)
{
    popEffectSpriteRenderer->color = argColor;
    ParticleSystemExtensions::SetColor(
        *popEffectParticleSystem,
        argColor.WithAlpha(ParticleSystemExtensions::GetAlpha(*popEffectParticleSystem)));
}

void BubbleView::UpdateShadowSprite()
{
    dropShadowSpriteRenderer->sprite = BubbleGameLogic::instance->GetBubbleDefinitions().GetShadowSprite(
        BoardSurroundings::BubbleWidthOnScreen());
}

void BubbleView::UpdateBubbleTypeSubBubble()
{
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
    UpdateSymbolPlace();
    const BubbleDefinitions& definitions = BubbleGameLogic::instance->GetBubbleDefinitions();
    const BubbleTypeViewData* look =
        bubbleModel ? definitions.GetEffectorViewDataForBubble(*bubbleModel) : nullptr;
    overlaySpriteRenderer->sprite =
        look ? look->GetSprite(BoardSurroundings::BubbleWidthOnScreen()) : nullptr;
    overlaySpriteRenderer->color = Color::White();
    overlaySpriteRenderer->Object().SetActive(look != nullptr);
    if (look)
        effectorSubBubble =
            MakeSubView<EffectorSubBubbleBase>(look->subPrefab, *overlaySpriteRenderer, *this);
}

void BubbleView::ForEachSubBubble(void (SubBubbleViewBase::*argAction)())
{
    if (bubbleTypeSubBubble)
        ((*bubbleTypeSubBubble).*argAction)();
    if (effectorSubBubble)
        ((*effectorSubBubble).*argAction)();
}

void BubbleView::SetBubbleAlpha(float argAlpha)
{
    for (const Ref<SpriteRenderer>& part : {spriteRenderer, overlaySpriteRenderer, symbolSpriteRenderer})
        part->color = Color::White().WithAlpha(argAlpha);
    if (bubbleTypeSubBubble)
        bubbleTypeSubBubble->SetAlpha(argAlpha);
    if (effectorSubBubble)
        effectorSubBubble->SetAlpha(argAlpha);
}

void BubbleView::SetDropShadowEnabled(bool argEnabled)
{
    dropShadowSpriteRenderer->SetEnabled(argEnabled);
}

void BubbleView::SetRootActive(bool argActive)
{
    bubbleRoot->SetActive(argActive);
}

void BubbleView::SetRenderLayer(int argLayer)
{
    Object().SetLayerRecursively(argLayer);
}

// The spring.

bool BubbleView::CanBubbleTypeReactToPhysics() const
{
    return bubbleModel && bubbleModel->GetBubbleType() != BubbleType::ObstacleDiamond &&
           bubbleModel->GetBubbleType() != BubbleType::ObstacleBlackHole;
}

void BubbleView::EnablePhysics()
{
    if (CanBubbleTypeReactToPhysics())
        spring.Start();
}

void BubbleView::AddImpulseForce(Vector2 argImpulse, float argFastest)
{
    EnablePhysics();
    spring.Push(argImpulse, BubbleAnimationParameters::Current(), argFastest);
}

void BubbleView::ResetPhysics()
{
    spring = {};
    ShowSpring();
}

void BubbleView::DoFixedUpdate(float argSeconds)
{
    if (!spring.IsMoving())
        return;
    spring.Step(argSeconds, BubbleAnimationParameters::Current());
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

/*
 * Shows one level on the scrolling map and takes on another when it is reused. Init comes first:
 * it finds the map's controller, from which later calls read the current level, the definitions
 * and whether an unlock transition is running. SetLevelData and SetNodeButton both end in
 * UpdateNodeButton, which picks the locked, unlocked or achieved state and highlights the current
 * level. The delayed part of a highlight is held in pendingHighlight and must be dropped when the
 * level or the button changes, or it would light up the wrong one.
 */
#include "framework/weekly/map/views/nodes/DOVSagaMapLevelNode.h"

#include "core/localization/GroupedNumber.h"
#include "core/tween/TransformTweeners.h"
#include "core/tween/ValueTweeners.h"
#include "framework/map/NodeStars.h"
#include "framework/weekly/map/views/DOVSagaMapWorldSpaceController.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Template.h"
#include "platform/text/WorldText.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVSagaMapLevelNode);

void DOVSagaMapLevelNode::Init()
{
    map = DOVSagaMapWorldSpaceController::Around(*this);
    // The template's own button is entered under its kind, so SetNodeButton finds it instead of
    // making a second one.
    buttons = {{button->type(), button}};
    levelIndex = -1;
    ToggleStarsVisibility(false);
}

void DOVSagaMapLevelNode::SetLevelData(int argLevelIndex)
{
    // The same level given again isn't by itself a reason to stop a highlight that is under way.
    if (std::exchange(levelIndex, argLevelIndex) != argLevelIndex)
        DropPendingHighlight();
    if (numberText) {
        numberText->SetText(GroupedNumber(LevelNumber()));
        numberText->ChangeStyle().maximumSize =
            map->sagaMapConfigData()->sagaMapDefinitions->GetNodeFontSize(LevelNumber());
    }
    UpdateNodeButton({.isTransition = map->isUnlockNextLevelTransitionInProgress});
}

// Buttons.

void DOVSagaMapLevelNode::SetNodeButton(NodeType type, bool sagaMapShown)
{
    // An entry may be null where a template was absent or failed. The present button then stays,
    // and only its state is updated.
    if (type != button->type())
        if (DOVSagaMapLevelNodeButton* next =
                buttons.contains(type) ? buttons[type].Get() : CreateButton(type)) {
            // Comes before the swap, because the pending tween scales the old button while its
            // callback would act on the new one.
            DropPendingHighlight();
            std::exchange(button, next)->Object().SetActive(false);
            button->Object().SetActive(true);
        }
    UpdateNodeButton(
        {.isTransition = map->isUnlockNextLevelTransitionInProgress, .isSagaMapShown = sagaMapShown});
}

DOVSagaMapLevelNodeButton* DOVSagaMapLevelNode::CreateButton(NodeType type)
{
    const DOVSagaMapDefinitions& definitions = *map->sagaMapConfigData()->sagaMapDefinitions;
    // Indexed by the value of NodeType, so the order here has to follow that enum, and a new kind
    // needs its own entry.
    const Template* sources[] = {definitions.nodeButton.get(), definitions.nodeButtonBadge.get(),
                                 definitions.nodeButtonDecoration.get()};
    const Template* source = sources[static_cast<int>(type)];
    auto* created = source ? source->Instantiate<DOVSagaMapLevelNodeButton>(&Object()) : nullptr;
    buttons[type] = created; // a template that failed isn't tried again
    if (created) {
        created->Object().SetLayerRecursively(Object().Layer());
        created->Object().MoveBehindSiblings();
        // A button made late gets the listeners that HookIntoPointerEvents has stored.
        AssignCallbacks(*created);
    }
    return created;
}

void DOVSagaMapLevelNode::RefreshAllNodeButtonTypeStates()
{
    for (const auto& [type, made] : buttons)
        if (made)
            made->UpdateState(LevelNumber(), DOVSagaMapLevelNodeButton::NodeState::Default, true);
}

// Its state.

void DOVSagaMapLevelNode::UpdateNodeButton(Occasion occasion)
{
    using NodeState = DOVSagaMapLevelNodeButton::NodeState;
    // With 5 as the current level, 4 is achieved, 5 unlocked and 6 locked. During the transition 5
    // falls through to the next call and, not being below itself, shows as locked until
    // PlayUnlockAnimation has finished.
    if (LevelNumber() == map->currentLevel() && !occasion.isTransition) {
        button->UpdateState(LevelNumber(), NodeState::Unlocked, false);
        return HighlightAsCurrent(occasion);
    }
    button->UpdateState(LevelNumber(),
                        LevelNumber() < map->currentLevel() ? NodeState::Achieved : NodeState::Locked, false);
    // Undoes what an earlier highlight left behind, since this node may have stood for the current
    // level before.
    DropPendingHighlight();
    button->SetNodeButtonLocalScale(1);
    button->ToggleHighestLevelEffect(false, true);
}

void DOVSagaMapLevelNode::HighlightAsCurrent(Occasion occasion)
{
    constexpr float NODE_SCALE_DURATION = 0.2f;
    const float scale = button->SelectedNodeScale();
    if (!occasion.animate)
        button->SetNodeButtonLocalScale(scale);
    // There are three ways to light up. With neither flag, size and effect are set at once; on a
    // map that is being shown, the size is set at once and the effect follows after 0.2 seconds;
    // with animate, the button grows for 0.2 seconds and then the effect starts.
    if (!occasion.animate && !occasion.isSagaMapShown)
        return button->ToggleHighestLevelEffect(button->DoesHighestLevelEffectRepeat(), true);

    DropPendingHighlight();
    const Listener<> showEffect(*this, [this] { button->ToggleHighestLevelEffect(true, false); });
    Transform& scaled = button->GetNodeButtonScaleTweenTransform();
    if (occasion.animate)
        pendingHighlight =
            KESScaleTweener::Create(scaled.LocalScale(), {scale, scale, 1}, scaled,
                                    {.duration = NODE_SCALE_DURATION, .onComplete = showEffect});
    else
        pendingHighlight = KESGenericTweener::CreateDelay(NODE_SCALE_DURATION, showEffect);
    pendingHighlight->Start();
}

void DOVSagaMapLevelNode::DropPendingHighlight()
{
    RemoveAndForget(pendingHighlight);
}

void DOVSagaMapLevelNode::PlayUnlockAnimation(const Listener<>& completed)
{
    constexpr float COMPLETION_DELAY_SECONDS = 0.5f;
    button->PlayUnlockAnimation(COMPLETION_DELAY_SECONDS, {*this, [this, completed] {
                                                               // The transition flag is left false here, so the
                                                               // current level shows as unlocked even if the map
                                                               // still has its transition marked as running. The
                                                               // update precedes the callback, which therefore
                                                               // finds the new state in place.
                                                               UpdateNodeButton({.animate = true});
                                                               completed();
                                                           }});
}

// Touches.

void DOVSagaMapLevelNode::HookIntoPointerEvents(OnPointer argOnPointerDown, OnPointer argOnPointerUp,
                                                OnPointer argOnDrag, const Listener<int>& onNodeClicked)
{
    // Kept as well as assigned, because buttons of other kinds may be made later and need the same
    // listeners.
    onPointerDown = argOnPointerDown;
    onPointerUp = argOnPointerUp;
    onDrag = argOnDrag;
    buttonClickedCallback = onNodeClicked;
    AssignCallbacks(*button);
}

void DOVSagaMapLevelNode::AssignCallbacks(DOVSagaMapLevelNodeButton& target)
{
    target.AddScrollListeners(onPointerDown, onPointerUp, onDrag);
    // The number is read at the click, not when the listener is added, so a reused node reports
    // its present level without being hooked up again.
    target.AddOnClickListener({*this, [this](Vector2) { buttonClickedCallback(LevelNumber()); }});
}

// Stars.

void DOVSagaMapLevelNode::ToggleStarsVisibility(bool isVisible)
{
    if (starGroupContainer)
        starGroupContainer->SetActive(isVisible);
}

void DOVSagaMapLevelNode::SetNumStarsVisible(int count)
{
    // The container stands for all three stars, which are used without checks of their own. The
    // layout comes from starsRewarded, so SetStarsRewardedCount has to be called before this.
    if (starGroupContainer)
        NodeStars{leftStarSpriteContainer->Object(), centerStarSpriteContainer->Object(),
                  rightStarSpriteContainer->Object()}
            .Show(count, starsRewarded);
}

void DOVSagaMapLevelNode::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, button);
    VORPEX_FIELDS(fields, numberText, starGroupContainer, leftStarSpriteContainer, centerStarSpriteContainer,
                  rightStarSpriteContainer);
}

} // namespace vorpex

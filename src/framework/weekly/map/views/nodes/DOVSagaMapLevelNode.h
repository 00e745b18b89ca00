#pragma once

#include "core/tween/Forward.h"
#include "framework/weekly/map/views/nodes/DOVSagaMapLevelNodeButton.h"

#include <map>

namespace vorpex
{

/// One level on the event map. It stands for one level after the other as the map scrolls.
class DOVSagaMapLevelNode : public Component
{
public:
    using NodeType = DOVSagaMapLevelNodeButton::NodeType;
    using OnPointer = const Listener<Vector2>&;
    /// How the current level is shown.
    struct Occasion {
        bool isTransition = false;   // still locked
        bool animate = false;        // grows, then lights up
        bool isSagaMapShown = false; // lights up in a moment
    };

    int LevelIndex() const { return levelIndex; } // -1 until it is given a level
    int LevelNumber() const { return levelIndex + 1; }
    DOVSagaMapLevelNodeButton& GetButton() const { return *button; }
    Transform& GetMarkerPosition() const { return button->GetMarkerPosition(); }

    void Init();
    void SetLevelData(int argLevelIndex);
    /// Makes each kind of button when it is first wanted, and keeps it.
    void SetNodeButton(NodeType type, bool sagaMapShown);
    void UpdateNodeButton(Occasion occasion);
    /// All its buttons take the present theme; the next update shows their state again.
    void RefreshAllNodeButtonTypeStates();
    void PlayUnlockAnimation(const Listener<>& completed);
    /// A click comes with the level's number.
    void HookIntoPointerEvents(OnPointer argOnPointerDown, OnPointer argOnPointerUp, OnPointer argOnDrag,
                               const Listener<int>& onNodeClicked);

    // Stars, for a game whose events award them.
    void ToggleStarsVisibility(bool isVisible);
    /// Decides their layout: one stands in the middle, two stand closer together than three.
    void SetStarsRewardedCount(int count) { starsRewarded = count; }
    void SetNumStarsVisible(int count);

    void Describe(FieldVisitor& fields) override;

private:
    DOVSagaMapLevelNodeButton* CreateButton(NodeType type);
    void AssignCallbacks(DOVSagaMapLevelNodeButton& target);
    void HighlightAsCurrent(Occasion occasion);
    void DropPendingHighlight();

    // Set by the template.
    Ref<DOVSagaMapLevelNodeButton> button; // the one that shows
    Ref<WorldText> numberText;             // optional
    Ref<SceneObject> starGroupContainer;   // optional, with its three stars
    Ref<SpriteRenderer> leftStarSpriteContainer;
    Ref<SpriteRenderer> centerStarSpriteContainer;
    Ref<SpriteRenderer> rightStarSpriteContainer;

    Ref<DOVSagaMapWorldSpaceController> map;
    std::map<NodeType, Ref<DOVSagaMapLevelNodeButton>> buttons;
    int levelIndex = -1;
    int starsRewarded = 0;
    std::shared_ptr<KESTweenerBase> pendingHighlight;
    Listener<Vector2> onPointerDown;
    Listener<Vector2> onPointerUp;
    Listener<Vector2> onDrag;
    Listener<int> buttonClickedCallback;
};

} // namespace vorpex

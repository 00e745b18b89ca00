#pragma once

#include "game/Forward.h"
#include "game/map/Forward.h"
#include "platform/base/Geometry.h"
#include "platform/scene/Component.h"
#include "platform/text/Forward.h"

namespace vorpex
{

struct ColorBlock;
struct NodeStars;

/// One level on the map: its number, stars and prize box, and the button that opens it.
class BubbleSagaMapLevelNode : public Component
{
public:
    /// -1 until it is given a level.
    int LevelIndex() const { return levelIndex; }
    WorldSpaceButton2D& GetButton() const;

    void Init();
    /// Shows this level, with what the player has reached on it.
    void SetLevelData(int argLevelIndex);
    void UpdateNodeColorForLevel();
    void UpdateNumberFontSize();
    static ColorBlock MultiplyColorBlock(const ColorBlock& block, Color color);

    /// The current level's node is larger and has an effect.
    void SetCurrentLevelMode(bool isCurrent);
    void ToggleCurrentLevelEffect(bool isShown);
    void SetPrizeBoxVisible(bool isVisible);
    void SetPrizeBoxOpen(bool isOpen);

    // Stars, in BubbleSagaMapLevelNodeStars.cpp.

    /// Decides their layout: one stands in the middle, two stand closer together than three.
    void SetStarsRewardedCount(int count) { starsRewarded = count; }
    /// Shows the first stars of that layout: see NodeStars::Show.
    void SetNumStarsVisible(int count);
    void ToggleStarsVisibility(bool isVisible);
    /// Null for a star that this layout doesn't have.
    SpriteRenderer* GetStarContainerByIndex(int starIndex, int numStarsAwarded) const;
    /// New stars fly in from the gameplay header, each in its own time slot. Not started. With
    /// `cleanupSelf` it also puts the node and the header in order afterwards.
    TweenerPtr GetAwardStarsSequenceTween(int numStarsAwarded, int numStarsBefore, float durationPerStar,
                                          bool cleanupSelf, float delay);

    void Describe(FieldVisitor& fields) override;

private:
    void OnNodePressed(Vector2 position);
    static void OnLockedNodePressed();
    void UpdatePrizeBox();
    void ShowUnlocked(bool isUnlocked);
    NodeStars Stars() const;
    TweenerPtr GetStarFlightTween(int starIndex, float seconds);

    // Set by the template.
    // Tints the bottom, the top, the challenge sprite and the number.
    Ref<WorldSpaceButton2D> worldSpaceButton2D;
    Ref<WorldText> numberText;
    Ref<SceneObject> challengeLevelEffect; // optional
    Ref<SceneObject> currentLevelEffect;
    Ref<SceneObject> lockedCover; // optional; shown while the button isn't interactable
    Ref<SceneObject> starGroupContainer;
    Ref<SpriteRenderer> leftStarSpriteContainer;
    Ref<SpriteRenderer> centerStarSpriteContainer;
    Ref<SpriteRenderer> rightStarSpriteContainer;
    Ref<SceneObject> prizeBoxContainer;
    Ref<SceneObject> prizeBoxClosedContainer;
    Ref<SceneObject> prizeBoxOpenImage;

    int levelIndex = -1;
    bool isChallengeLevel = false;
    int starsRewarded = 0;
};

} // namespace vorpex

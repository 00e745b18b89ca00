#pragma once

#include "game/Forward.h"
#include "platform/base/Geometry.h"
#include "platform/scene/Component.h"

namespace vorpex
{

class SpriteRenderer;
class WorldSpaceButton2D;
class WorldText;

/// An arrow and a text beside the shooter that invite the player to swap shots.
class BubbleSwapTutorialController : public Component
{
public:
    /// Records where the arrow rests and how large the text is. Safe to call twice.
    void Init();
    void Show(bool animate);
    void Hide(bool animate);
    /// Call it in every frame.
    void UpdateSwapTutorialPulseAnimation();

    /// "Tap here": the words take the tap, too.
    WorldSpaceButton2D& WordsButton() const { return *wordsButton; }

    void Describe(FieldVisitor& fields) override;

private:
    void EndFade();
    void SetAlpha(float alpha);

    Ref<SpriteRenderer> arrowSpriteRenderer;
    Ref<WorldText> instructionText;
    Ref<WorldSpaceButton2D> wordsButton;
    // Seconds.
    float fadeInDuration = 0.5f;
    float fadeInDelay = 0.15f;
    float fadeOutDuration = 0.2f;
    float pulseCycleDuration = 1.2f;
    float arrowBouncePositionDelta = 0.15f; // up and down, in local units
    float textPulseScaleDelta = 0.007f;

    TweenerPtr swapTutorialFadeTweener;
    Vector3 swapTutorialArrowStartPosition;
    Vector3 swapTutorialTextStartScale;
    bool isInitialized = false;
    bool isShowing = false;
};

} // namespace vorpex

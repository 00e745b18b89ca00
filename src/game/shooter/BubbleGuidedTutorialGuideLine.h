#pragma once

#include "core/managers/KESTimeVals.h"
#include "game/Forward.h"
#include "platform/scene/Clip.h"
#include "platform/scene/Component.h"

#include <vector>

namespace vorpex
{

class SpriteRenderer;

/// Dots that flow along a path of straight pieces, to show a player where to aim.
class BubbleGuidedTutorialGuideLine : public Component
{
public:
    /// Makes the dots; the line stays hidden.
    void Init();
    void Show(bool animate);
    void Hide(bool animate);
    bool IsShowing() const { return isShowing; }
    void DoUpdate(const KESTimeVals& timeVals);

    /// The line is shown while the board reaches this row.
    int GuideRowLimit() const { return guideRowLimit; }
    /// Places a line with a `shotAngle` along the loaded shot's path. False when that shot would bounce
    /// differently or pop nothing.
    bool FollowLoadedShot();
    /// World place at a part (0..1) of the path's length.
    Vector3 GetPointAtTimeOnPath(float normalizedTime) const;
    float GetTotalDistance() const;

    void Describe(FieldVisitor& fields) override;

protected:
    void OnDisabled() override { EndFade(); }

private:
    void EndFade();
    void FadeTo(float target);
    /// The last dot rests at the path's end.
    float RestOf(std::size_t dot) const;

    int guideRowLimit = 0;
    float shotAngle = 0; // degrees on the screen, as in the shooter; 0: the path stays where it was drawn
    Ref<SpriteRenderer> guideDotRef;
    int numGuideDots = 13;
    std::vector<Ref<Transform>> pathNodes;
    float cycleDuration = 4.5f;       // seconds that a dot takes for the whole path
    Curve fadeCurve;                  // a dot's alpha by its place on the path; without keys 1 everywhere
    Ref<SpriteRenderer> endCapObject; // marks the path's end
    bool shouldFlash = false;
    float flashSpeed = 5; // radians a second

    float fadeFactor = 1;
    std::vector<Ref<SpriteRenderer>> guideDots;
    bool isInitialized = false;
    bool isShowing = false;
    TweenerPtr fadeTweener;
};

} // namespace vorpex

#pragma once

#include "core/tween/KESTweenSequenceController.h"
#include "core/ui/Forward.h"
#include "platform/draw/Forward.h"
#include "platform/scene/DataAsset.h"
#include "platform/scene/Transform.h"

namespace vorpex
{

/// How the objective comes into the header, and how it is celebrated. The designers' record holds the
/// timings; each header works on a copy that also knows its parts.
class DOVObjectiveHeaderAnimations : public DataAsset
{
public:
    using Sequence = std::shared_ptr<KESTweenSequenceController>;

    /// Seconds. Without keys the curve is a straight line.
    struct Timing {
        float duration = 0;
        float delay = 0;
        Curve curve;
        void Describe(FieldVisitor& fields);
    };
    Timing objectiveTransitionIn{1.5f, 0.05f}; // from the side to the middle of the screen
    Timing objectiveRiseAnim{1, 2.5f};         // from there into the header; the delay counts from the start
    Timing objectiveCompleteAnim{1.5f, 0.05f}; // from the header to the middle
    Timing completedMessage;
    Timing gleamAnimation{0.5f, 0.1f};
    Timing objectiveContainerScaleUpAnim;
    Vector2 objectiveContainerScaleUp;
    PlayStyle scaleUpPlayStyle = PlayStyle::Once;
    float extraDelayAtEnd = 1;      // seconds
    float fastForwardTimeScale = 4; // after a tap

    struct Parts {
        Ref<RectTransform> container; // moves
        Ref<RectTransform> bar;       // swells
        Ref<RectTransform> gleam;
        Ref<RectTransform> completedMessage;
        Ref<ParticleSystem> particles;
    };
    /// Where the parts stand now is where they rest.
    void SetElements(Parts argParts);
    void ResetObjectiveContainerState();
    /// Puts the objective beside the screen.
    void PrepareForObjectiveIntroAnimation();
    void PrepareForObjectiveCompleteAnimation();

    // Not yet started. Both clear the dimmer, which may be null, however they end.
    Sequence GetIntroTweenSequenceController(const Ref<KESBackgroundDimmer>& dimmer);
    Sequence GetObjectiveCompleteTweenSequenceController(const Ref<KESBackgroundDimmer>& dimmer);

    void Describe(FieldVisitor& fields) override;

private:
    using Tweener = TweenGroup::Tweener;
    // Each adds the offset to the delay of its timing.
    Tweener GetGleamPositionTweener(float offset);
    Tweener PlayScaleUpAnimation(float offset) const;
    Tweener ShowCompletedMessage(float offset);
    Tweener PlayCompletedParticles(float offset);
    void HideGleam();
    Vector3 GetScreenToWorldCenterPosition() const;
    /// The anchored position that puts the container there.
    Vector2 GetCenterAnchoredPosition() const;
    static float GetOffscreenPositionX();

    Parts parts;
    Vector2 containerRestingPosition;
    Vector2 messageRestingPosition;
};

} // namespace vorpex

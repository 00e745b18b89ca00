#pragma once

#include "core/tween/TransformTweeners.h"
#include "platform/scene/Clip.h"

#include <vector>

namespace vorpex
{

/// Shakes the target around its current position, and ends there.
class KESShakeTween : public TweenerKind<KESShakeTween, KESTweenerBase, int, Vector3, Ref<Transform>>,
                      public KESITargetTweener<Transform>
{
public:
    void Init(int argShakeCount, Vector3 distanceFromCenter, Ref<Transform> argTarget,
              const TweenSettings& settings = {});

protected:
    void PerformTween(float tweenFactor, bool isFinished) override;

private:
    int shakeCount = 0;
    Vector3 startingPoint;
    Vector3 minExtent;
    Vector3 maxExtent;
};

/// Full turns about z, the only axis about which objects turn.
class KESSpinTween : public TweenerKind<KESSpinTween, KESTweenerBase, float, Ref<Transform>, TweenIn>,
                     public KESITargetTweener<Transform>
{
public:
    void Init(float argRevolutions, Ref<Transform> argTarget, TweenIn argSpace,
              const TweenSettings& settings = {});

protected:
    void PerformTween(float tweenFactor, bool isFinished) override;

private:
    float revolutions = 0;
    TweenIn space = TweenIn::LocalSpace;
};

/// Tweens with a movement of their own: shakes, spins, bounces and designers' clips.
struct BounceKey {
    float time = 0;
    Vector3 scale{1, 1, 1}; // of the scale that the target had at first
};

/// Squashes and stretches the target about the scale that it has now.
class KESBounceTweener
    : public TweenerKind<KESBounceTweener, KESTweenerBase, std::vector<BounceKey>, Ref<Transform>>,
      public KESITargetTweener<Transform>
{
public:
    static const std::vector<BounceKey> DEFAULT_KEYS_AND_VALUES;

    void Init(std::vector<BounceKey> argBounceValues, Ref<Transform> argTarget,
              const TweenSettings& settings = {});
    void CleanupTweenForReuse() override;

protected:
    void PerformTween(float tweenFactor, bool isFinished) override;

private:
    std::vector<BounceKey> bounceValues;
    Vector3 startingScale{1, 1, 1};
};

/// Plays an animation clip as a tween, so that it can be timed, eased and sequenced like any other. The clip
/// defaults to the player's default one, and the duration to the clip's length.
class KESEngineAnimationTweener
    : public TweenerKind<KESEngineAnimationTweener, KESTweenerBase, Ref<ClipPlayer>, std::shared_ptr<Clip>>,
      public KESITargetTweener<ClipPlayer>
{
public:
    /// Null, and an error, when there is no clip at all.
    static std::shared_ptr<KESEngineAnimationTweener> GetPooledTween(Ref<ClipPlayer> target,
                                                                     std::shared_ptr<Clip> argAnimationClip,
                                                                     const TweenSettings& settings = {});
    void Init(Ref<ClipPlayer> argTarget, std::shared_ptr<Clip> argAnimationClip,
              const TweenSettings& argSettings = {});
    void CleanupTweenForReuse() override;

protected:
    void PerformTween(float tweenFactor, bool isFinished) override;

private:
    std::shared_ptr<Clip> animationClip;
};

} // namespace vorpex

/*
 * Turns an eased factor into movement: to-and-fro shifts, turns, keyed scaling and the sampling of
 * an animation clip. Init stores the arguments and, for shakes and bounces, reads the target's
 * present position or scale, so the target must exist by then. PerformTween computes the pose
 * afresh from the factor and that stored state, not from the previous frame, so uneven frame times
 * don't add up to an error. It writes nothing once the target is gone.
 */
#include "core/tween/MotionTweeners.h"

#include "core/containers/KESLogger.h"

#include <cmath>

namespace vorpex
{

void KESShakeTween::Init(int argShakeCount, Vector3 distanceFromCenter, Ref<Transform> argTarget,
                         const TweenSettings& settings)
{
    KESTweenerBase::Init(settings);
    shakeCount = argShakeCount;
    target = std::move(argTarget);
    startingPoint = target->LocalPosition();
    minExtent = startingPoint - distanceFromCenter;
    maxExtent = startingPoint + distanceFromCenter;
}

void KESShakeTween::PerformTween(float tweenFactor, bool isFinished)
{
    if (!target)
        return;
    // At factor 1 the swing is back at minExtent (3 shakes give ways = 6 and inPair = 0), so the
    // finish has to put the target back itself.
    if (isFinished) {
        target->SetLocalPosition(startingPoint);
        return;
    }
    // Each shake is two ways, from minExtent to maxExtent and back. With 3 shakes at factor 0.25,
    // ways and inPair are both 1.5, which makes the Lerp factor 0.5: halfway back, at the starting
    // point.
    const float ways = static_cast<float>(shakeCount) * 2 * tweenFactor;
    const float inPair = ways - 2 * std::floor(ways / 2); // 0..1 there, 1..2 back
    target->SetLocalPosition(Lerp(minExtent, maxExtent, 1 - std::fabs(inPair - 1)));
}

void KESSpinTween::Init(float argRevolutions, Ref<Transform> argTarget, TweenIn argSpace,
                        const TweenSettings& settings)
{
    KESTweenerBase::Init(settings);
    revolutions = argRevolutions;
    target = std::move(argTarget);
    space = argSpace;
}

void KESSpinTween::PerformTween(float tweenFactor, bool /*isFinished*/)
{
    if (!target)
        return;
    // The angle is absolute and replaces the target's rotation. 2.5 revolutions at factor 0.5 make
    // 450, thus 90 degrees; a whole number of revolutions ends at 0.
    const float degrees = std::fmod(revolutions * 360 * tweenFactor, 360.0f);
    if (space == TweenIn::WorldSpace)
        target->SetRotation(degrees);
    else
        target->SetLocalRotation(degrees);
}

const std::vector<BounceKey> KESBounceTweener::DEFAULT_KEYS_AND_VALUES = {
    {0, {1.2f, 0.9f, 1}},      {0.35f, {0.9f, 1.2f, 1}}, {0.7f, {1.1f, 0.933f, 1}},
    {0.9f, {0.933f, 1.1f, 1}}, {1, {1, 1, 1}},
};

void KESBounceTweener::Init(std::vector<BounceKey> argBounceValues, Ref<Transform> argTarget,
                            const TweenSettings& settings)
{
    KESTweenerBase::Init(settings);
    bounceValues = std::move(argBounceValues);
    target = std::move(argTarget);
    // The fixed base for all keys. Multiplying the current scale instead would compound from frame
    // to frame.
    startingScale = target->LocalScale();
}

void KESBounceTweener::CleanupTweenForReuse()
{
    KESTweenerBase::CleanupTweenForReuse();
    bounceValues.clear();
    target = nullptr;
    startingScale = {1, 1, 1};
}

void KESBounceTweener::PerformTween(float tweenFactor, bool /*isFinished*/)
{
    if (!target || bounceValues.empty())
        return;
    // Easings may lead beyond the last key, and designers may put keys at equal times or start late.
    const BounceKey* before = &bounceValues.front();
    const BounceKey* after = before;
    // Finds the keys on either side of the factor, which works only if they are sorted by time. A
    // key at time 0 never ends the search, so at factor 0 the defaults give the keys at 0 and
    // 0.35. Past the last key, both pointers end on it.
    for (const BounceKey& key : bounceValues) {
        after = &key;
        if (key.time != 0 && key.time >= tweenFactor)
            break;
        before = &key;
    }
    const float between = after->time - before->time;
    // If both pointers are on one key, before a late first key or past the last, a t of 1 avoids
    // the division by zero. At factor 0.525, between the defaults at 0.35 and 0.7, t is 0.5 and
    // scale.x is 1.
    const float t = between > 0 ? IOSEaseInOut(Clamp01((tweenFactor - before->time) / between)) : 1;
    const Vector3 scale = Lerp(before->scale, after->scale, t);
    target->SetLocalScale(
        Vector3{scale.x * startingScale.x, scale.y * startingScale.y, scale.z * startingScale.z});
}

std::shared_ptr<KESEngineAnimationTweener>
KESEngineAnimationTweener::GetPooledTween(Ref<ClipPlayer> target, std::shared_ptr<Clip> argAnimationClip,
                                          const TweenSettings& settings)
{
    // Checked before a tweener is fetched from the pool, so a failure takes none out.
    if (!argAnimationClip && !target->GetClip()) {
        KESLogger::LogError("Failed to create animation tweener. No clip and no default clip on animation");
        return nullptr;
    }
    return TweenerKind::GetPooledTween(std::move(target), std::move(argAnimationClip), settings);
}

void KESEngineAnimationTweener::Init(Ref<ClipPlayer> argTarget, std::shared_ptr<Clip> argAnimationClip,
                                     const TweenSettings& argSettings)
{
    target = std::move(argTarget);
    // The player must not advance the clip by itself, since PerformTween sets the pose.
    target->SetPlaysAutomatically(false);
    target->Stop();
    if (argAnimationClip)
        target->AddClip(argAnimationClip->AssetName(), argAnimationClip);
    else
        argAnimationClip = target->GetClip();
    if (!argAnimationClip)
        KESLogger::LogError("KESEngineAnimationTweener - The clip is missing!");
    animationClip = std::move(argAnimationClip);

    TweenSettings settings = argSettings;
    // A missing or negative duration becomes the clip's length, while an explicit 0 stays. The
    // base Init needs the result, so here it comes last.
    if (!settings.duration || *settings.duration < 0)
        settings.duration = animationClip ? animationClip->Length() : 0;
    KESTweenerBase::Init(settings);
}

void KESEngineAnimationTweener::CleanupTweenForReuse()
{
    KESTweenerBase::CleanupTweenForReuse();
    target = nullptr;
}

void KESEngineAnimationTweener::PerformTween(float tweenFactor, bool /*isFinished*/)
{
    // The factor picks a point in the clip: with a length of 2, factor 0.25 samples at 0.5. A
    // tween duration of 4 would thus play that clip at half speed.
    if (target && animationClip)
        animationClip->Sample(target->Object(), tweenFactor * animationClip->Length());
}

} // namespace vorpex

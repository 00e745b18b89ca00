/*
 * Runs the gate on a blocked level: where it stands, its countdown, and how it closes and opens.
 * ConfigureBlocker comes first, since it stores the callback for the countdown and the scale that
 * PlayBlockAnimation grows back to, and leaves the gate hidden. OnSegmentUpdated shows it on a
 * node, SetUnblockTime shows the countdown, and UpdateTimer rewrites the text and reports when the
 * time has run out.
 */
#include "framework/weekly/map/views/nodes/DOVSagaMapBlocker.h"

#include "core/localization/KESLocalization.h"
#include "core/time/KESDateTime.h"
#include "core/tween/MotionTweeners.h"
#include "framework/audio/DOVAudioManager.h"
#include "framework/weekly/map/views/nodes/DOVSagaMapLevelNode.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/text/WorldText.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(DOVSagaMapBlocker);

void DOVSagaMapBlocker::ConfigureBlocker(const Listener<>& onBlockerTimerFinished)
{
    Reset();
    onBlockerTimerReachedZero = onBlockerTimerFinished;
    // PlayBlockAnimation starts from zero and needs this as its goal. Configuring while it runs
    // would store a half-grown scale.
    blockerScale = GetTransform().LocalScale();
    Object().SetActive(false);
}

void DOVSagaMapBlocker::Reset()
{
    if (blockerDisappearAnimationClip)
        blockerDisappearAnimationClip->Sample(blockerAnimation->Object(), 0);
    CancelUnblockTimer();
}

void DOVSagaMapBlocker::OnSegmentUpdated(const DOVSagaMapLevelNode* blockedNode)
{
    Object().SetActive(blockedNode != nullptr);
    if (!blockedNode)
        return;
    // Joins the node's parent so that the gate moves along with it. The position is set
    // afterwards, because a new parent would shift it.
    if (SceneObject* element = blockedNode->Object().Parent(); element != Object().Parent())
        Object().SetParent(element, SceneObject::Pose::KeepLocal);
    GetTransform().SetPosition(blockedNode->GetTransform().Position());
}

void DOVSagaMapBlocker::SetUnblockTime(DateTime nextUnblockTime)
{
    unblockTime = nextUnblockTime;
    timerObjectContainer->SetActive(true);
}

void DOVSagaMapBlocker::CancelUnblockTimer()
{
    timerObjectContainer->SetActive(false);
}

void DOVSagaMapBlocker::UpdateTimer()
{
    // While the text isn't active in the scene, neither the text nor the callback is served.
    if (!timerText->Object().IsActiveInScene())
        return;
    DateTime end = KESDateTime::EndAtLatest(unblockTime, TimeSpan::FromDays(1));
    // An end that had to be changed is cut to the start of its date: 15:00 on the 5th becomes
    // 00:00 on the 5th.
    if (end != unblockTime) // which a wrong clock has left
        end = end.Date();
    const double seconds = (end - KESDateTime::Now()).TotalSeconds();
    if (seconds <= 0)
        onBlockerTimerReachedZero();
    timeText.clear();
    // A time already past shows as zero, and the upper limit keeps the conversion to int in range.
    KESLocalization::AppendTimeStringHours(
        static_cast<int>(std::clamp<double>(seconds, 0, std::numeric_limits<int>::max())), timeText);
    timerText->SetText(timeText);
}

void DOVSagaMapBlocker::PlayUnblockAnimation(const Listener<>& onComplete)
{
    CancelUnblockTimer();
    DOVAudioManager::Sounds().sagaMapBlockerBreak.Play();
    if (!blockerDisappearAnimationClip)
        return onComplete();
    // The callback runs before Reset, so it can hide or move the gate before it is whole again.
    const Listener<> finish(*this, [this, onComplete] {
        onComplete();
        Reset();
    });
    KESEngineAnimationTweener::GetPooledTween(blockerAnimation, blockerDisappearAnimationClip,
                                              {.onComplete = finish})
        ->Start();
}

void DOVSagaMapBlocker::PlayBlockAnimation(const Listener<>& onComplete)
{
    GetTransform().SetLocalScale(0);
    KESScaleTweener::GetPooledTween(
        {0, 0, 1}, blockerScale, GetTransform(),
        {.duration = blockAnimationDuration, .easing = blockAnimationEasing, .onComplete = onComplete})
        ->Start();
}

void DOVSagaMapBlocker::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, timerText, timerObjectContainer, blockerAnimation);
    VORPEX_FIELDS(fields, blockerDisappearAnimationClip, blockAnimationEasing, blockAnimationDuration);
}

} // namespace vorpex

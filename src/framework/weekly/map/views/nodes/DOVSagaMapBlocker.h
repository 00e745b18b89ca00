#pragma once

#include "core/tween/TweenEasing.h"
#include "framework/weekly/Forward.h"
#include "platform/base/DateTime.h"
#include "platform/base/Geometry.h"
#include "platform/base/Listener.h"
#include "platform/scene/Component.h"
#include "platform/text/Forward.h"

namespace vorpex
{

class Clip;
class ClipPlayer;

/// The gate on a blocked level, with the time until it opens.
class DOVSagaMapBlocker : public Component
{
public:
    /// The callback comes in every frame in which the countdown shows and has run out.
    void ConfigureBlocker(const Listener<>& onBlockerTimerFinished);
    virtual void UpdateBlockerTheme(const DOVSagaMapBlockerTheme&) {}
    /// The blocker stands on the node; without one it hides.
    void OnSegmentUpdated(const DOVSagaMapLevelNode* blockedNode);

    /// Local time, at most a day ahead. Shows the countdown.
    void SetUnblockTime(DateTime nextUnblockTime);
    void CancelUnblockTimer();
    void UpdateTimer();

    /// It breaks apart, calls back, and is whole again for its next level.
    void PlayUnblockAnimation(const Listener<>& onComplete);
    void PlayBlockAnimation(const Listener<>& onComplete);

    void Describe(FieldVisitor& fields) override;

private:
    void Reset();

    Ref<WorldText> timerText;
    Ref<SceneObject> timerObjectContainer;
    Ref<ClipPlayer> blockerAnimation;
    std::shared_ptr<Clip> blockerDisappearAnimationClip; // optional; begins with the whole gate
    TweenEasing blockAnimationEasing = TweenEasing::Linear;
    float blockAnimationDuration = 0;

    Listener<> onBlockerTimerReachedZero;
    DateTime unblockTime;
    std::string timeText; // kept for its memory
    Vector3 blockerScale;
};

} // namespace vorpex

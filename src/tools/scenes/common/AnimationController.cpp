#include "tools/scenes/common/AnimationController.h"

#include "platform/scene/World.h"

#include <list>

namespace vorpex
{

VORPEX_COMPONENT(AnimationController);

namespace
{

struct Animator {
    float delayCountdown = 0;
    float currTimeElapsed = 0;
    float totalDuration = 0;
    Listener<float> onUpdateAction;
};

struct Timer {
    float delayCountdown = 0;
    Listener<> action;
};

// Lists, because callbacks append to them during the walk; what they append runs in the same frame.
std::list<Animator> activeAnimators;
std::list<Timer> activeTimers;

/// False once it has ended.
bool Advance(Animator& animator, float seconds)
{
    animator.delayCountdown -= seconds;
    if (animator.delayCountdown > 0)
        return true;
    animator.currTimeElapsed += seconds;
    animator.onUpdateAction(animator.totalDuration > 0 ? animator.currTimeElapsed / animator.totalDuration
                                                       : 1);
    return animator.currTimeElapsed <= animator.totalDuration;
}

} // namespace

void AnimationController::Animate(float duration, float delay, Listener<float> onUpdate)
{
    activeAnimators.push_back(
        {.delayCountdown = delay, .totalDuration = duration, .onUpdateAction = std::move(onUpdate)});
}

void AnimationController::PerformAfter(float delay, Listener<> action)
{
    activeTimers.push_back({delay, std::move(action)});
}

void AnimationController::OnFrame(float seconds)
{
    for (auto animator = activeAnimators.begin(); animator != activeAnimators.end();)
        animator = Advance(*animator, seconds) ? std::next(animator) : activeAnimators.erase(animator);

    // A timer is removed before its action runs, so the walk goes on from the list's front.
    std::list<Timer> waiting;
    while (!activeTimers.empty()) {
        Timer timer = std::move(activeTimers.front());
        activeTimers.pop_front();
        timer.delayCountdown -= seconds;
        if (timer.delayCountdown > 0)
            waiting.push_back(std::move(timer));
        else
            World::Guarded("A tool's delayed action", timer.action);
    }
    activeTimers = std::move(waiting);
}

} // namespace vorpex

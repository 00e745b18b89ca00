/*
 * Keeps the tweens and sounds of a sequence together. Each added tweener reports its completion to
 * CheckIfAllTweensCompleted, which subclasses define, as they do the playing itself.
 */
#include "core/tween/TweenGroup.h"

#include "core/audio/KESAudioManager.h"
#include "core/audio/KESAudioRequest.h"

#include <algorithm>
#include <utility>

namespace vorpex
{

void TweenGroup::AddTweener(Tweener tweener)
{
    if (!tweener)
        return;
    tweener->onTweenCompleted += Bind<&TweenGroup::CheckIfAllTweensCompleted>(*this);
    tweeners.push_back(std::move(tweener));
}

void TweenGroup::AddAudioRequest(std::shared_ptr<KESAudioRequest> request, bool isInterruptible)
{
    sequenceAudioRequests.push_back({std::move(request), isInterruptible});
}

void TweenGroup::AddAudioRequests(const std::vector<std::shared_ptr<KESAudioRequest>>& requests,
                                  bool isInterruptible)
{
    for (const auto& request : requests)
        AddAudioRequest(request, isInterruptible);
}

float TweenGroup::CalculateTotalDuration() const
{
    float total = 0;
    for (const Tweener& tweener : tweeners) {
        const float ways = tweener->style == PlayStyle::PingPongOnce ? 2 : 1;
        // Members are measured side by side, so the longest counts, not the sum. A delay of 0.5
        // and a PingPongOnce of 1 give 2.5; the delay counts once. An empty group gives 0.
        total = std::max(total, tweener->delay + tweener->duration * ways);
    }
    return total;
}

void TweenGroup::StopAllAudioRequests()
{
    // The list is emptied before the first stop, so calls back into the group can't disturb the
    // loop. Uninterruptible sounds that have begun are forgotten here but not stopped.
    for (const auto& [request, isInterruptible] : std::exchange(sequenceAudioRequests, {}))
        if (request && (isInterruptible || request->remainingDelay > 0) && KESAudioManager::instance)
            KESAudioManager::instance->StopRequest(request, true);
}

} // namespace vorpex

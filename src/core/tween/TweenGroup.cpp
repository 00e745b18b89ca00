#include "core/tween/TweenGroup.h"

#include "core/audio/KESAudioManager.h"
#include "core/audio/KESAudioRequest.h"

#include <algorithm>
#include <utility>

namespace vorpex
{

void TweenGroup::AddTweener(Tweener argTweener)
{
    if (!argTweener)
        return;
    argTweener->onTweenCompleted += Bind<&TweenGroup::CheckIfAllTweensCompleted>(*this);
    tweeners.push_back(std::move(argTweener));
}

void TweenGroup::AddAudioRequest(std::shared_ptr<KESAudioRequest> argRequest, bool argIsInterruptible)
{
    sequenceAudioRequests.push_back({std::move(argRequest), argIsInterruptible});
}

void TweenGroup::AddAudioRequests(const std::vector<std::shared_ptr<KESAudioRequest>>& argRequests,
                                  bool argIsInterruptible)
{
    for (const auto& request : argRequests)
        AddAudioRequest(request, argIsInterruptible);
}

float TweenGroup::CalculateTotalDuration() const
{
    float total = 0;
    for (const Tweener& tweener : tweeners) {
        const float ways = tweener->style == PlayStyle::PingPongOnce ? 2 : 1;
        total = std::max(total, tweener->delay + tweener->duration * ways);
    }
    return total;
}

void TweenGroup::StopAllAudioRequests()
{
    for (const auto& [request, isInterruptible] : std::exchange(sequenceAudioRequests, {}))
        if (request && (isInterruptible || request->remainingDelay > 0) && KESAudioManager::instance)
            KESAudioManager::instance->StopRequest(request, true);
}

} // namespace vorpex

// What both kinds of tween sequences share: their members and the sounds that go with them.
#pragma once

#include "core/tween/KESTweenerBase.h"

#include <memory>
#include <vector>

namespace vorpex
{

class KESAudioRequest;

struct KESTweenSequenceAudioRequest {
    std::shared_ptr<KESAudioRequest> request;
    bool isInterruptible = false;
};

class TweenGroup : public Referable
{
public:
    using Tweener = std::shared_ptr<KESTweenerBase>;

    /// Ignores a null tweener, which some factories return on failure.
    virtual void AddTweener(Tweener tweener);
    template <class Tweeners> void AddTweeners(const Tweeners& argTweeners)
    {
        for (const auto& tweener : argTweeners)
            AddTweener(tweener);
    }
    /// The sound stops with the group if it is interruptible or hasn't begun yet.
    void AddAudioRequest(std::shared_ptr<KESAudioRequest> request, bool isInterruptible);
    void AddAudioRequests(const std::vector<std::shared_ptr<KESAudioRequest>>& requests,
                          bool isInterruptible);

    bool IsPlaying() const { return isPlaying; }
    /// The largest delay plus duration of any member, including the return trip of a PingPongOnce.
    float CalculateTotalDuration() const;

    virtual void CheckIfAllTweensCompleted() = 0;

protected:
    void StopAllAudioRequests();

    std::vector<Tweener> tweeners; // not yet ended, in the order added
    bool isPlaying = false;

private:
    std::vector<KESTweenSequenceAudioRequest> sequenceAudioRequests;
};

} // namespace vorpex

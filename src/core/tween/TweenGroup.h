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

    /// Ignores a missing one: not every kind can always be made.
    virtual void AddTweener(Tweener argTweener);
    template <class Tweeners> void AddTweeners(const Tweeners& argTweeners)
    {
        for (const auto& tweener : argTweeners)
            AddTweener(tweener);
    }
    /// The group's end stops the sound when it may be interrupted or hasn't begun.
    void AddAudioRequest(std::shared_ptr<KESAudioRequest> argRequest, bool argIsInterruptible);
    void AddAudioRequests(const std::vector<std::shared_ptr<KESAudioRequest>>& argRequests,
                          bool argIsInterruptible);

    bool IsPlaying() const { return isPlaying; }
    /// The largest delay and duration together; the way back of a PingPongOnce counts too.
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

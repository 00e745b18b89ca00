#pragma once

#include "Watcher.h"

#include <deque>
#include <functional>

namespace vorpex
{

/// Who watches a video to its end gets what was promised for it, once. "I have watched it all, and got
/// nothing." However late the library tells the result, and whatever the player does meanwhile.
class VideosPay : public Watcher
{
public:
    /// A count of all that videos are watched for: each must make it grow, unless the attempt that the video
    /// was for has ended with one of these events.
    explicit VideosPay(std::function<int()> argPossessions, std::string argEndOfAttempt = {})
        : possessions(std::move(argPossessions)), endOfAttempt(std::move(argEndOfAttempt))
    {
    }
    std::string Watch(const Senses& senses) override;

private:
    std::function<int()> possessions;
    std::string endOfAttempt;
    int before = 0;
    int rewards = 0;
    bool isForfeited = false;
    std::optional<double> lastEnd; // of a video
    std::deque<double> due;        // when each video must have paid
};

} // namespace vorpex

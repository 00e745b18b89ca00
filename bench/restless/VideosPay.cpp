/*
 * Sets rewards against videos: one that was watched to its end puts a deadline into a queue, and a
 * reward event takes the oldest one out. A deadline that passes is a complaint, as is a reward too
 * many or one that adds nothing.
 */
#include "VideosPay.h"

#include "platform/base/Format.h"
#include "platform/device/Settings.h"
#include "platform/services/ads/LocalAdvertising.h"

namespace vorpex
{

std::string VideosPay::Watch(const Senses& senses)
{
    constexpr double SECONDS_TO_PAY = 4;
    const int count = possessions();
    const bool hasGrown = count > std::exchange(before, count);
    if (senses.ad && senses.ad->began == senses.now)
        isForfeited = false;
    for (const Senses::Event& event : senses.events) {
        isForfeited |= event.name == endOfAttempt;
        if (event.name != "RVRewarded")
            continue;
        if (!due.empty())
            due.pop_front();
        // The exchange lowers the count again, so that one surplus reward isn't reported at each
        // later one.
        if (++rewards > senses.videosWatched)
            return Format("{0} videos were paid for, and {1} watched",
                          std::exchange(rewards, senses.videosWatched), senses.videosWatched);
        if (!hasGrown && !isForfeited)
            return "a video was rewarded with nothing";
    }

    const std::optional<double> end = senses.ad && senses.ad->isVideo ? senses.ad->ended : std::nullopt;
    // With answers that take 2 s, an end seen at 100 is due at 106.
    if (end != std::exchange(lastEnd, end) && end && senses.ad->wasWatched &&
        CurrentAdBehaviour() == StandInBehaviour::Works)
        due.push_back(senses.now + Settings::Shared().Float("services.answerSeconds") + SECONDS_TO_PAY);
    if (due.empty() || senses.now < due.front())
        return {};
    due.pop_front();
    return "a video was watched to its end, and no reward came";
}

} // namespace vorpex

#include "VideosPay.h"

#include "platform/device/Settings.h"
#include "platform/scene/SceneObject.h"
#include "platform/services/ads/LocalAdvertising.h"

namespace vorpex
{

std::string VideosPay::Watch(const Senses& senses)
{
    constexpr double SECONDS_TO_PAY = 4;
    const int count = possessions();
    if (count > std::exchange(before, count))
        due.reset();
    if (!senses.ad || !senses.ad->isVideo)
        return {};
    if (senses.ad->began == senses.now)
        offer = senses.views.empty() ? nullptr : senses.views.back().object;
    if (senses.ad->ended == senses.now && senses.ad->wasWatched &&
        CurrentAdBehaviour() == StandInBehaviour::Works)
        due = senses.now + Settings::Shared().Float("services.answerSeconds") + SECONDS_TO_PAY;
    const auto isOffer = [this](const Senses::View& view) { return !view.isLeaving && view.object == offer; };
    if (std::ranges::none_of(senses.views, isOffer))
        due.reset(); // the player has turned away
    if (!due || senses.now < *due)
        return {};
    due.reset();
    return "a video was watched to its end, and nothing was given for it";
}

} // namespace vorpex

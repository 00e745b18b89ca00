// The popups at a level's start and end, as the level session opens them (BubbleUIManager).
#pragma once

#include "platform/base/Listener.h"

namespace vorpex
{

class SessionPopups
{
public:
    enum class AdProblem { NoInternet, ActivitiesNotKept, VideoSkipped, NoAdShown };

    virtual ~SessionPopups() = default;

    /// `argOnDismiss` also runs when the level has no popup.
    virtual void AttemptToShowLevelStartPopups(Listener<> argOnDismiss) = 0;
    /// At the start, over the map: the popup before a level, if one was open at the last save.
    virtual void ReopenLevelStartPopup() = 0;
    virtual void ShowContinuePopup(bool argOffersVideo) = 0;
    virtual void ShowLevelFailedPopup() = 0;
    virtual void ShowResultsPopup(Listener<> argOnShown) = 0;
    /// Tells why a video gave no reward.
    virtual void ShowAdProblem(AdProblem argProblem, Listener<> argOnDismiss) = 0;
};

} // namespace vorpex

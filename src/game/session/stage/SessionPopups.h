#pragma once

#include "engine/Forward.h"
#include "game/session/stage/Asking.h"
#include "platform/base/Listener.h"

namespace vorpex
{

/// The popups at a level's start and end, as the level session opens them (BubbleUIManager).
class SessionPopups
{
public:
    enum class AdProblem { NoInternet, ActivitiesNotKept, VideoSkipped, NoAdShown };

    virtual ~SessionPopups() = default;

    /// `open` runs when it is this popup's turn to ask the player.
    virtual void Ask(Asking what, Listener<> open) = 0;
    /// At the start, over the map: the popup before a level, if one was open at the last save.
    virtual void ReopenLevelStartPopup() = 0;
    /// True when the level has a popup. `onDismiss` also runs when it has none.
    virtual bool AttemptToShowLevelStartPopups(Listener<> onDismiss) = 0;
    virtual void ShowContinueLevelScreen(const BubbleBoard& board, bool showRVButton) = 0;
    virtual void ShowLevelFailedScreen(const BubbleBoard& board) = 0;
    virtual void ShowResultsScreen(const BubbleBoard& board, Listener<> onAnimationComplete) = 0;
    /// An advertisement of other games, a survey, or a request to rate this one. True when one showed.
    virtual bool TryToShowEndGamePrompt() = 0;
    virtual void AskForNotifications() = 0;
    /// Explains why a video gave no reward. Does nothing and returns false when the popup that offered it is
    /// closing.
    virtual bool ShowAdProblem(AdProblem problem, Listener<> onDismiss) = 0;
    /// What the player has opened from the header has no place over a level that has ended.
    virtual void DismissHeaderMenus() = 0;
    /// Recommends the colour symbols; true when it showed.
    virtual bool ShowSymbolsInfoPopup() = 0;
    /// Over the results, when the level has completed a goal.
    virtual void ShowGoals() = 0;
    /// The player switched the colour symbols.
    virtual void UpdateBubbleSpriteTextIcons() = 0;
};

} // namespace vorpex

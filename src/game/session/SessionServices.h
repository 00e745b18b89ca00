// Goals as the level session sees them. The class is its own stand-in, and does nothing.
#pragma once

#include "engine/actions/BoardAction.h"
#include "engine/level/BubbleLevelSagaData.h"
#include "game/Forward.h"
#include "platform/base/Json.h"
#include "platform/base/Listener.h"

namespace vorpex
{
struct BubbleScoreData;

/// What happens in a level and counts for the player's daily goals.
class SessionGoals : public Referable
{
public:
    virtual void OnGameDealt() {}
    virtual void OnShotMade(const BubbleScoreData& /*argScoreDelta*/, const BoardActionList& /*argActions*/,
                            const BoardActionBubbleLaunch& /*argLaunch*/)
    {
    }
    virtual void OnBulletsSwapped() {}
    struct Win {
        int levelNumber;
        const BubbleBoard& board;
        const BubbleLevelPlayData* earlierPlays; // null for a level that was never recorded
        const BubbleLevelPlayedResults& results;
        int bulletsLeft;
    };
    virtual void OnGameWon(const Win&) {}
    virtual void OnGameLost() {}
    virtual void ProcessCompletedGoals() {}
    virtual bool IsAnyGoalAwarded() const { return false; }
    /// Before a level's first deal: goals may become available.
    virtual void UnlockGoalsIfDue() {}
};

/// The services in use. Replace them before the session's first update.
struct SessionServices {
    std::shared_ptr<SessionGoals> goals = std::make_shared<SessionGoals>();

    static SessionServices& Current();
};

} // namespace vorpex

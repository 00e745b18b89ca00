// Goals and advertisements as the level session sees them. Each class is its own stand-in: it does
// nothing, and answers what was asked in a later frame.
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

/// Advertisements between and after levels.
class SessionAds : public Referable
{
public:
    virtual bool ShouldShowAdOnNewGameAfterRewardedVideo() const { return false; }
    virtual void OnAdShownForNewGame() {}
    struct InterstitialAnswers {
        Listener<> onShowStarted;
        // Exactly one of these follows.
        Listener<> onFinished;
        Listener<> onNoAdShown;
    };
    virtual void DisplayInterstitial(InterstitialAnswers argAnswers);
    enum class RewardedVideoResult { Rewarded, Skipped, NoAdShown };
    virtual void DisplayRewardedVideo(const JsonObject& argAdEventParams,
                                      Listener<RewardedVideoResult> argOnDone);

    virtual int VideosWatchedInCurrentGame() const { return 0; }
    virtual void ResetVideosWatchedInGame() {}

    virtual void SetAdAudioEnabled(bool) {}
};

/// The services in use. Replace them before the session's first update.
struct SessionServices {
    std::shared_ptr<SessionGoals> goals = std::make_shared<SessionGoals>();
    std::shared_ptr<SessionAds> ads = std::make_shared<SessionAds>();

    static SessionServices& Current();
};

} // namespace vorpex

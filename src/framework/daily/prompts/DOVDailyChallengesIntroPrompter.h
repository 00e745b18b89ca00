#pragma once

#include "core/containers/KESEvent.h"
#include "core/managers/KESISaveable.h"
#include "platform/base/DateTime.h"

namespace vorpex
{

/// Invites a player who has won a few games, once a week until a challenge has been attempted.
class DOVDailyChallengesIntroPrompter : public KESISaveable, public Referable
{
public:
    static constexpr int NORMAL_GAMES_WON_REQ = 3;
    static constexpr int DAYS_BETWEEN_PROMPTS = 7;
    enum class IntroAnalytic { Prompted, Play, Dismissed };

    KESEvent<IntroAnalytic> triggerAnalytic;

    bool AttemptToShowDailyChallengeIntroPrompt(int numGamesWon);
    void ShowDailyChallengeIntroPrompt();
    /// The next prompt may come a week from now.
    void SetNextShowDateTime();
    void PlayDailyChallenge();

    void ListSaved(Saved& save) override;

private:
    DateTime nextShowDateTime; // UTC
};

} // namespace vorpex

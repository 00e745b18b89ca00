/*
 * Invites a player with enough wins to the daily challenge, until the archives show that one has
 * been played. The attempt checks the wins, the wait and the archives; showing the prompt starts
 * the next wait, reports it and opens the box, whose buttons each report their answer. The date of
 * the next prompt is saved, so the wait carries over to later runs.
 */
#include "framework/daily/prompts/DOVDailyChallengesIntroPrompter.h"

#include "core/localization/LocKeys.h"
#include "core/managers/Saved.h"
#include "core/time/KESDateTime.h"
#include "core/ui/KESUIManager.h"
#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/daily/prompts/DailyPrompt.h"

namespace vorpex
{

bool DOVDailyChallengesIntroPrompter::AttemptToShowDailyChallengeIntroPrompt(int numGamesWon)
{
    // The limit is the same seven days that SetNextShowDateTime adds, so a stored date lies within
    // it unless the clock was set back.
    const DateTime next =
        KESDateTime::EndAtLatest(nextShowDateTime, TimeSpan::FromDays(DAYS_BETWEEN_PROMPTS));
    // Both bounds are inclusive: 3 wins are enough where 2 are not, and so is the very moment of
    // next.
    if (numGamesWon < NORMAL_GAMES_WON_REQ || KESDateTime::UtcNow() < next ||
        DOVDailyChallengeManager::instance->archives().HasPlayedAnyChallenge())
        return false;
    ShowDailyChallengeIntroPrompt();
    return true;
}

void DOVDailyChallengesIntroPrompter::ShowDailyChallengeIntroPrompt()
{
    // Done on showing, not on an answer, so the wait runs even if the player leaves the box
    // unanswered.
    SetNextShowDateTime();
    triggerAnalytic.Trigger(IntroAnalytic::Prompted);
    const Listener<> decline(*this, [this] { triggerAnalytic.Trigger(IntroAnalytic::Dismissed); });
    const Listener<> accept(*this, [this] {
        triggerAnalytic.Trigger(IntroAnalytic::Play);
        PlayDailyChallenge();
    });
    DailyPrompt{.header = LocKey::DOV_DAILY_CHALLENGE_INTRO_TITLE,
                .body = LocStringExtentions::Get(LocKey::DOV_DAILY_CHALLENGE_INTRO_BODY),
                .icon = DOVDailyChallengeManager::instance->jeweledCrownMessageBoxIcon(),
                .button1 = {LocKey::DOV_DAILY_CHALLENGE_INTRO_NO, DailyPrompt::GREY, decline},
                .button2 = {LocKey::DOV_DAILY_CHALLENGE_INTRO_YES, DailyPrompt::GREEN, accept}}
        .Show();
}

void DOVDailyChallengesIntroPrompter::SetNextShowDateTime()
{
    nextShowDateTime = KESDateTime::UtcNow().AddDays(DAYS_BETWEEN_PROMPTS);
}

void DOVDailyChallengesIntroPrompter::PlayDailyChallenge()
{
    // Must come before the deal; in the other order, views that the deal opens would be dismissed
    // too.
    KESUIManager::instance->DismissAllViewsImmediately();
    DOVDailyChallengeManager::instance->DealNextBestDailyChallengeGame();
}

void DOVDailyChallengesIntroPrompter::ListSaved(Saved& save)
{
    save("DailyChallengeIntro_StartDate", nextShowDateTime, KESDateTime::UtcNow());
}

} // namespace vorpex

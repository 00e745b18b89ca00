// The bots' daily games among themselves, and the weekly replacement of the top tier's last bot.
#include "framework/leagues/DOVLeaguesManager.h"

#include "core/containers/ListExtensions.h"
#include "core/time/KESDateTime.h"
#include "platform/base/Numbers.h"

namespace vorpex
{
namespace
{

/// In the top tier the bots play only to catch up with a player of this rank or better.
constexpr int LOWEST_CHASED_RANK = 3;

} // namespace

void DOVLeaguesManager::UpdateDailyBotProgressIfNeeded()
{
    if (lastDailyBotProgressDateTime.Date() == KESDateTime::Today() ||
        numGamesPlayedSinceLastDailyBotProgression <= 0)
        return;
    const DOVLeaguesTierDefinition& tier = GetCurrentLeagueTier();
    const std::int64_t wanted = std::int64_t{numGamesPlayedSinceLastDailyBotProgression} *
                                ToInt(tier.botDailyProgressionGamesModifier);
    const std::int64_t games =
        wanted < 1 ? 1 : std::min<std::int64_t>(wanted, tier.botDailyProgressionGamesMax);
    if (!IsAtMaxLeagueTier() || humanPlayerParticipantData->currentRankInTier <= LOWEST_CHASED_RANK)
        for (int game = 0; game < games; ++game)
            SimulateDailyBotProgressGame();
    UpdateRanking();
    CheckForWeeklyGrandMasterTierBotReplacement();
    MarkBotUpdateAsHavingHappenedToday();
    numGamesPlayedSinceLastDailyBotProgression = 0;
}

void DOVLeaguesManager::MarkBotUpdateAsHavingHappenedToday()
{
    lastDailyBotProgressDateTime = KESDateTime::Today();
}

void DOVLeaguesManager::SimulateDailyBotProgressGame()
{
    AssignPointsToRankedParticipants(GetBotsForDailyProgressGame());
    PromoteBots();
}

/// In the order of their placements. The player's next opponents sit out.
DOVLeaguesManager::Participants DOVLeaguesManager::GetBotsForDailyProgressGame()
{
    Participants bots = sortedParticipantsInTier;
    std::erase_if(bots, [this](const Participant& bot) { return bot->isHumanPlayer || IsInLineUp(*bot); });
    ListExtensions::SortShuffle(bots, random);
    return ListExtensions::GetSubRange(bots, 0, PlayersPerGame());
}

void DOVLeaguesManager::CheckForWeeklyGrandMasterTierBotReplacement()
{
    DOVLeaguesParticipantData& last = *sortedParticipantsInTier.back();
    const DateTime scheduled =
        KESDateTime::EndAtLatest(scheduledWeeklyGrandMasterBotReplacementDateTime, TimeSpan::FromDays(7));
    if (!IsAtMaxLeagueTier() || last.isHumanPlayer || IsInLineUp(last) ||
        KESDateTime::Today() < scheduled.Date())
        return;
    Bots unseen = GetUnseenBots();
    for (Bots* source : {&unseen, &botsPromotedSeenByPlayer, &botsSeenByPlayer}) {
        if (source->empty())
            continue;
        const auto* replacement = ListExtensions::Pop(*source);
        botsSeenByPlayer.insert(botsSeenByPlayer.begin(), last.GetParticipantDefinition());
        last.SetParticipantDefinition(*replacement);
        scheduledWeeklyGrandMasterBotReplacementDateTime = {};
        ScheduleWeeklyGrandMasterBotReplacement();
        return;
    }
}

/// For the coming Sunday, never for today.
void DOVLeaguesManager::ScheduleWeeklyGrandMasterBotReplacement()
{
    const DateTime today = KESDateTime::Today();
    if (scheduledWeeklyGrandMasterBotReplacementDateTime == DateTime())
        scheduledWeeklyGrandMasterBotReplacementDateTime =
            today.AddDays(7 - static_cast<int>(today.DayOfWeek()));
}

} // namespace vorpex

// Who is in the player's tier: promotion, a new tier's bots, and those that replace leavers.
#include "framework/leagues/DOVLeaguesManager.h"

#include "core/containers/ListExtensions.h"
#include "core/localization/LocKeys.h"
#include "platform/base/Numbers.h"
#include "platform/base/Ranges.h"

#include <cmath>
#include <ranges>

namespace vorpex
{
namespace
{

using Bots = DOVLeaguesManager::Bots;

/// How far a bot's starting points stray, as a part of the distance between two bots.
constexpr float POINTS_VARIANCE_RATIO = 0.5f;

// TakeNewest and TakeOldest remove up to `count` bots and return them, the newer ones first.
Bots TakeNewest(Bots& bots, std::ptrdiff_t count)
{
    // The memories keep their oldest bot in front and their newest at the back. A count of 0 or
    // less takes nothing, which callers rely on when there is no room.
    Bots taken;
    while (std::ssize(taken) < count && !bots.empty())
        taken.push_back(ListExtensions::Pop(bots));
    return taken;
}

Bots TakeOldest(Bots& bots, std::ptrdiff_t count)
{
    // From the list A, B, C a count of 2 returns B, A and leaves C. The clamp lets callers pass a
    // negative count or one larger than the list.
    const auto end = bots.begin() + std::clamp<std::ptrdiff_t>(count, 0, std::ssize(bots));
    const Bots taken(std::make_reverse_iterator(end), bots.rend());
    bots.erase(bots.begin(), end);
    return taken;
}

void AppendRecords(DOVLeaguesManager::Participants& tier, const Bots& bots)
{
    // Each bot gets a fresh record with no points and no ranks, even if it has been in a tier
    // before, so the callers set its points afterwards.
    for (const auto* bot : bots)
        tier.push_back(std::make_shared<DOVLeaguesParticipantData>(*bot));
}

} // namespace

// Promotion.

bool DOVLeaguesManager::ShouldPromoteParticipant(const DOVLeaguesParticipantData& participant) const
{
    // In the highest tier nobody is promoted, however many points they have; this also ends the
    // loop in PromoteLeaguesTier.
    return !IsAtMaxLeagueTier() && participant.currentPoints >= GetRequiredProgressForNextTier();
}

void DOVLeaguesManager::PromoteLeaguesTier()
{
    // Each pass asks again with the raised tier, so one result can cross several. If tier 0 asks
    // for 100 points, tier 1 for 250 and tier 2 for 400, a player with 300 goes from 0 to 2.
    while (humanPlayerParticipantData->ShouldPromote())
        ++humanPlayerCurrentLeagueTier;
    GenerateNewActiveParticipantsForTierPromotion();
    if (IsAtMaxLeagueTier()) {
        RefreshHub(); // the highest league's table has twice the rows
        ScheduleWeeklyGrandMasterBotReplacement();
    }
    LogPromoteLeaguesTier();
}

void DOVLeaguesManager::UpdateLeaguesPromotionParticipantLogic()
{
    PromoteLeaguesTier();
    // A bot that moved up with the player may already have enough points to leave the new tier
    // too. Since this can replace bots, the line-up that PromoteLeaguesTier drew is drawn again.
    PromoteBots();
    SetActivePlayers(GetNewActiveLeaguesPlayers());
}

// A new tier.

DOVLeaguesManager::Participant DOVLeaguesManager::GenerateHumanParticipant() const
{
    return std::make_shared<DOVLeaguesParticipantData>(
        true, 0, LocStringExtentions::Get(LocKey::DOV_LEAGUES_PARTICIPANT_NAME_YOU),
        DOVLeaguesParticipantDefinition::HUMAN_ID, GetUsersCurrAvatar());
}

void DOVLeaguesManager::GenerateNewActiveParticipantsForTierPromotion()
{
    // At the lowest tier this is a new player's first table, not a promotion.
    humanPlayerParticipantData->isPromoting = !IsAtMinLeagueTier();
    // The unseen bots are gathered while the old tier is still in place, so its bots don't pass
    // for new ones. GetShouldPromoteBotsData must precede AddSeenBots, which leaves out the bots
    // it marks.
    const Bots unseen = GetUnseenBots();
    const Participants withPlayer = GetShouldPromoteBotsData();
    UpdateRanking();
    AddSeenBots(sortedParticipantsInTier);

    sortedParticipantsInTier = GetNewOrderedLeaguesParticipants(unseen, withPlayer);
    // Row i gets entry i. The human and the bots that moved up keep the points they earned, so
    // their entries go unused.
    const std::vector<int> points = GetPointDistributionForCurrentTier();
    for (std::size_t i = 0; i < sortedParticipantsInTier.size(); ++i)
        if (auto& participant = *sortedParticipantsInTier[i];
            !participant.isHumanPlayer && !participant.isPromoting)
            participant.SetPoints(points[i]);
    // Kept points and random variation can break the order of the rows, so the tier is ranked
    // before a line-up is drawn by rank.
    UpdateRanking();
    UpdatePreviousRanks();
    SetActivePlayers(GetNewActiveLeaguesPlayers());
}

DOVLeaguesManager::Bots DOVLeaguesManager::GetUnseenBots()
{
    Bots unseen;
    // The loop needs a reference because the address is kept: it points into the configuration,
    // whose list must not change while bots are in use.
    for (const auto& bot : leaguesConfiguration->participantDefinitions)
        if (!IsParticipantDefinitionInCurrentActiveTier(bot))
            unseen.push_back(&bot);
    ListExtensions::RemoveAll(unseen, botsSeenByPlayer);
    ListExtensions::RemoveAll(unseen, botsPromotedSeenByPlayer);
    ListExtensions::SortShuffle(unseen, random);
    return unseen;
}

/// Marks the bots of the old tier that have reached the new floor. They keep their records and points.
DOVLeaguesManager::Participants DOVLeaguesManager::GetShouldPromoteBotsData()
{
    Participants promoted;
    for (const Participant& bot : sortedParticipantsInTier) {
        if (bot->isHumanPlayer)
            continue;
        // The player's tier has already been raised, so this is the new tier's floor. If it is
        // 500, a bot with 500 points comes along and one with 499 stays. The assignment also
        // clears an old mark.
        bot->isPromoting = bot->currentPoints >= GetPreviousPointsToCompleteTier();
        if (bot->isPromoting)
            promoted.push_back(bot);
    }
    return promoted;
}

void DOVLeaguesManager::AddSeenBots(const Participants& participants)
{
    // Going from the bottom up puts the best-placed bots at the back of the memory, where they
    // count as the newest.
    for (const Participant& bot : participants | std::views::reverse)
        if (!bot->isHumanPlayer && !bot->isPromoting &&
            !Contains(botsSeenByPlayer, bot->GetParticipantDefinition()))
            botsSeenByPlayer.push_back(bot->GetParticipantDefinition());
}

/// Starting points rise along this order: old acquaintances near the floor, the special bots at the top.
DOVLeaguesManager::Participants
DOVLeaguesManager::GetNewOrderedLeaguesParticipants(Bots unseen, const Participants& withPlayer)
{
    const int size = NUM_PARTICIPANTS_IN_LEAGUE_TIER();
    const Bots special = GetSpecialBots();
    Participants tier{humanPlayerParticipantData};
    tier.insert(tier.end(), withPlayer.begin(), withPlayer.end());
    // Places for the special bots are held back from the start because they are added last. The
    // room is worked out anew at each call, so each source fills just what the ones before it
    // left.
    const auto room = [&] { return size - std::ssize(tier) - std::ssize(special); };

    // Bots that the player knows from the old tier fill the places for which there are no new ones.
    const auto acquaintances = std::max<std::ptrdiff_t>(NUM_PROMOTED_BOTS_ADDED(),
                                                        size - 1 - std::ssize(special) - std::ssize(unseen));
    // Take 20 places, 2 special bots, 3 that moved up, 10 unseen and a minimum of 5 acquaintances.
    // The larger of 5 and 20 - 1 - 2 - 10 = 7 is 7, so 4 come from this memory. That makes 8, the
    // 10 unseen make 18, and the special bots fill the tier.
    AppendRecords(tier, TakeNewest(botsPromotedSeenByPlayer, acquaintances - std::ssize(withPlayer)));
    AppendRecords(tier, TakeNewest(unseen, room()));
    // Used if places are still open; the oldest go first, so the bots met most recently are the
    // last to return.
    AppendRecords(tier, TakeOldest(botsSeenByPlayer, room()));
    AppendRecords(tier, special);
    while (std::ssize(tier) > size) {
        KESLogger::LogError("Generation of leagues participants resulted in extraneous players. Could be due "
                            "to improperly calling the method.");
        // Too many bots moving up can cause this. Cutting from the back removes the special bots
        // first and never the human in front.
        tier.pop_back();
    }
    return tier;
}

std::vector<int> DOVLeaguesManager::GetPointDistributionForCurrentTier()
{
    const int size = NUM_PARTICIPANTS_IN_LEAGUE_TIER();
    const int floor = GetPreviousPointsToCompleteTier();
    // With a floor of 100, a next requirement of 500 and 20 places, the step is 20 and the
    // variance 10. Place 1 then gets about 110 to 130 points and place 19 about 470 to 490.
    const float step =
        static_cast<float>(GetRequiredProgressForNextTier() - floor) / static_cast<float>(size);
    const float variance = std::ceil(step * POINTS_VARIANCE_RATIO);
    std::vector points{floor};
    for (int i = 1; i < size; ++i) {
        const float even = step * static_cast<float>(i) + static_cast<float>(floor);
        // Rounding the variance up can make it larger than half a step, so near a floor of 0 the
        // sum may fall below 0; the maximum keeps points from going negative.
        points.push_back(std::max(0, ToInt(std::floor(even + random.Range(-variance, variance)))));
    }
    return points;
}

// A running tier.

void DOVLeaguesManager::PromoteBots()
{
    // Leavers go first, since their places are the ones to be filled.
    UpdateShouldPromoteBots();
    AddBotsToLeaguesParticipantsUntilFull();
}

void DOVLeaguesManager::UpdateShouldPromoteBots()
{
    const auto leaves = [this](const Participant& bot) {
        return !bot->isHumanPlayer && ShouldPromoteParticipant(*bot);
    };
    // The definitions are noted before the records are erased. Walking from the bottom up leaves
    // the best-placed leaver as the newest in the memory.
    for (const Participant& bot : sortedParticipantsInTier | std::views::reverse)
        if (leaves(bot))
            botsPromotedSeenByPlayer.push_back(bot->GetParticipantDefinition());
    std::erase_if(sortedParticipantsInTier, leaves);
}

void DOVLeaguesManager::AddBotsToLeaguesParticipantsUntilFull()
{
    Participants& tier = sortedParticipantsInTier;
    const int size = NUM_PARTICIPANTS_IN_LEAGUE_TIER();
    if (const std::size_t stayed = tier.size(); std::ssize(tier) < size) {
        Bots unseen = GetUnseenBots();
        AppendRecords(tier, TakeNewest(botsSeenByPlayer, size - std::ssize(tier)));
        AppendRecords(tier, TakeNewest(unseen, size - std::ssize(tier)));
        // The bots that have just left are at the back, so taking the oldest brings them back only
        // when nothing else is left.
        AppendRecords(tier, TakeOldest(botsPromotedSeenByPlayer, size - std::ssize(tier)));
        for (const Participant& newcomer : tier | std::views::drop(stayed)) {
            // In a tier of 20 a newcomer's previous rank is 21, below the table. Bots with equal
            // points are ordered by previous rank, so newcomers line up behind those already
            // there.
            newcomer->previousRankInTier = size + 1;
            newcomer->SetPoints(GetPreviousPointsToCompleteTier());
        }
    }
    // This runs even when no place was open, because RepairLoadedTier depends on it for its
    // ranking.
    UpdateRanking();
}

} // namespace vorpex

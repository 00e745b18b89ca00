// A league game: its line-up, the placements and their points.
#include "framework/leagues/DOVLeaguesManager.h"

#include "core/containers/ListExtensions.h"
#include "core/managers/KESIStorage.h"

#include <numeric>

namespace vorpex
{
namespace
{
// A good opponent's rank less the player's.
constexpr int IDEAL_RANK_ABOVE_MIN = -5;
constexpr int IDEAL_RANK_ABOVE_MAX = -3;
constexpr int IDEAL_RANK_BELOW_MIN = 1;
constexpr int IDEAL_RANK_BELOW_MAX = 5;
constexpr int LAST_TIER_WITH_IDEAL_RANKS = 3;

template <class T> int PlaceIn(const std::vector<T>& list, const T& element)
{
    const auto found = std::ranges::find(list, element);
    return found != list.end() ? static_cast<int>(found - list.begin()) : -1;
}
} // namespace

// The line-up.

DOVLeaguesManager::Participant DOVLeaguesManager::GetActiveLeaguesPlayer(int argIndex) const
{
    return ListExtensions::GetIndexOrDefault(activeLeaguesPlayers, argIndex);
}

DOVLeaguesManager::Participants DOVLeaguesManager::GetActiveOpponentParticipants() const
{
    Participants opponents = activeLeaguesPlayers;
    std::erase(opponents, humanPlayerParticipantData);
    return opponents;
}

bool DOVLeaguesManager::IsInLineUp(const DOVLeaguesParticipantData& argParticipant) const
{
    return std::ranges::count(activeLeaguesPlayers, argParticipant.uniqueId,
                              &DOVLeaguesParticipantData::uniqueId) > 0;
}

bool DOVLeaguesManager::IsIdealPlayerForNextGame(const DOVLeaguesParticipantData& argParticipant) const
{
    const int distance = argParticipant.currentRankInTier - humanPlayerParticipantData->currentRankInTier;
    return humanPlayerCurrentLeagueTier > LAST_TIER_WITH_IDEAL_RANKS ||
           (distance >= IDEAL_RANK_ABOVE_MIN && distance <= IDEAL_RANK_ABOVE_MAX) ||
           (distance >= IDEAL_RANK_BELOW_MIN && distance <= IDEAL_RANK_BELOW_MAX);
}

DOVLeaguesManager::Participants DOVLeaguesManager::GetNewActiveLeaguesPlayers()
{
    std::vector<Participants> idealAndOthers(2);
    for (const Participant& bot : sortedParticipantsInTier)
        if (!bot->isHumanPlayer)
            idealAndOthers[IsIdealPlayerForNextGame(*bot) ? 0 : 1].push_back(bot);
    Participants lineUp{humanPlayerParticipantData};
    lineUp.resize(PlayersPerGame());
    std::vector<bool> didShuffle(idealAndOthers.size());
    AssignLeaguesPlayers(lineUp, idealAndOthers, didShuffle, {});
    return lineUp;
}

void DOVLeaguesManager::AssignLeaguesPlayers(Participants& argNewLeaguesPlayers,
                                             std::vector<Participants>& argPrioritizedPlayerLists,
                                             std::vector<bool>& argDidShufflePlayerList,
                                             const Participants& argInvalidatedPlayers)
{
    std::size_t slot = 0;
    for (std::size_t i = 0; i < argPrioritizedPlayerLists.size() && slot < argNewLeaguesPlayers.size(); ++i) {
        if (!argDidShufflePlayerList[i])
            ListExtensions::SortShuffle(argPrioritizedPlayerLists[i], random);
        argDidShufflePlayerList[i] = true;
        slot = AssignLeaguesPlayersFromAvailablePlayerSet(
            slot, argNewLeaguesPlayers, argPrioritizedPlayerLists[i], argInvalidatedPlayers);
    }
    if (std::erase(argNewLeaguesPlayers, nullptr) > 0)
        KESLogger::LogError("Ran out of players while assigning the new leagues game.");
}

std::size_t DOVLeaguesManager::AssignLeaguesPlayersFromAvailablePlayerSet(
    std::size_t argCurrentParticipantIndex, Participants& argNewLeaguesPlayers,
    const Participants& argAvailablePlayers, const Participants& argInvalidatedPlayers)
{
    std::size_t slot = argCurrentParticipantIndex;
    auto next = argAvailablePlayers.begin();
    while (slot < argNewLeaguesPlayers.size() && next != argAvailablePlayers.end()) {
        if (argNewLeaguesPlayers[slot])
            ++slot;
        else if (const Participant& candidate = *next++; PlaceIn(argInvalidatedPlayers, candidate) < 0)
            argNewLeaguesPlayers[slot++] = candidate;
    }
    return slot;
}

DOVLeaguesManager::BotTunings DOVLeaguesManager::GetRandomBotParameters(int argNum)
{
    return GetCurrentLeagueTier().GetRandomBotParameters(argNum, random);
}

// The result.

DOVLeaguesManager::Participants
DOVLeaguesManager::GetRankedLeaguesPlayersByTotalScores(const Players& argPlayers) const
{
    if (argPlayers.empty())
        return {humanPlayerParticipantData};
    const auto placesBefore = [&](std::size_t first, std::size_t second) {
        const DOVILeaguesPlayer& a = *argPlayers[first];
        const DOVILeaguesPlayer& b = *argPlayers[second];
        if (a.GetTotalScore() == b.GetTotalScore())
            return a.IsHumanPlayer() && !b.IsHumanPlayer();
        return (a.GetTotalScore() < b.GetTotalScore()) == leaguesConfiguration->doesLowestScoreWin;
    };
    std::vector<std::size_t> order(std::min(argPlayers.size(), activeLeaguesPlayers.size()));
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, placesBefore);

    Participants ranked;
    for (const std::size_t index : order)
        ranked.push_back(activeLeaguesPlayers[index]);
    return ranked;
}

int DOVLeaguesManager::GetPlacementByPlayerFromRankedLeaguesPlayers(const Participant& argPlayer,
                                                                    const Participants& argRanked) const
{
    return PlaceIn(argRanked, argPlayer);
}

int DOVLeaguesManager::GetPlayerIndex(const DOVILeaguesPlayer& argPlayer, const Players& argPlayers)
{
    return PlaceIn(argPlayers, &argPlayer);
}

int DOVLeaguesManager::GetPointsForGameResultPlacement(int argPlacement) const
{
    const std::vector<int>& points = leaguesConfiguration->pointsForGamePlacement;
    if (argPlacement >= 0 && argPlacement < std::ssize(points))
        return points[argPlacement];
    KESLogger::LogError(
        "Placement exceeds number of placements set by game points. It is likely that you need "
        "to override the placement settings.");
    return 0;
}

int DOVLeaguesManager::GetPointsForPlayer(const DOVILeaguesPlayer& argPlayer, const Players& argPlayers) const
{
    return GetPointsForGameResultPlacement(GetPlacementByPlayerFromRankedLeaguesPlayers(
        GetActiveLeaguesPlayer(GetPlayerIndex(argPlayer, argPlayers)),
        GetRankedLeaguesPlayersByTotalScores(argPlayers)));
}

void DOVLeaguesManager::AssignPointsToParticipant(const Participant& argParticipant,
                                                  const Participants& argRanked)
{
    const int points = GetPointsForGameResultPlacement(
        GetPlacementByPlayerFromRankedLeaguesPlayers(argParticipant, argRanked));
    argParticipant->currentPoints =
        std::clamp(argParticipant->currentPoints + points, 0, KESIStorageReader::MAX_COUNT);
    argParticipant->pointsReceivedInLastGame = points;
    if (argParticipant->isHumanPlayer)
        UpdateHumanPlayerHighestRatingIfNeeded();
}

void DOVLeaguesManager::AssignPointsToRankedParticipants(const Participants& argRanked)
{
    for (const Participant& participant : argRanked)
        AssignPointsToParticipant(participant, argRanked);
}

void DOVLeaguesManager::UpdateLeaguesPointsForGameResult(const Players& argPlayers)
{
    RefreshPointsAndRanks();
    AssignPointsToRankedParticipants(GetRankedLeaguesPlayersByTotalScores(argPlayers));
    UpdateRanking();
}

void DOVLeaguesManager::OnLeaguesGameCompleted()
{
    if (lastDailyBotProgressDateTime == DateTime())
        MarkBotUpdateAsHavingHappenedToday();
    // A promotion does both in the new tier; until then the hub shows the old one as the game left it.
    if (!ShouldPromoteParticipant(*humanPlayerParticipantData)) {
        PromoteBots();
        SetActivePlayers(GetNewActiveLeaguesPlayers());
    }
    ++numGamesPlayedSinceLastDailyBotProgression;
}

} // namespace vorpex

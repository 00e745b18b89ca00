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
// Both bands are inclusive at each end, and the gap between them takes in the player's own rank
// and the two ranks just above it.
constexpr int IDEAL_RANK_ABOVE_MAX = -3;
constexpr int IDEAL_RANK_BELOW_MIN = 1;
constexpr int IDEAL_RANK_BELOW_MAX = 5;
// Tiers count from 0, so tiers 0 to 3 use the rank bands; from tier 4 up every bot counts as
// ideal.
constexpr int LAST_TIER_WITH_IDEAL_RANKS = 3;

// Gives the index from 0, or -1 when the element is absent. The lists searched here hold pointers,
// so a match means the very same object, not one with an equal id.
template <class T> int PlaceIn(const std::vector<T>& list, const T& element)
{
    const auto found = std::ranges::find(list, element);
    return found != list.end() ? static_cast<int>(found - list.begin()) : -1;
}

} // namespace

// The line-up.

DOVLeaguesManager::Participant DOVLeaguesManager::GetActiveLeaguesPlayer(int index) const
{
    return ListExtensions::GetIndexOrDefault(activeLeaguesPlayers, index);
}

DOVLeaguesManager::Participants DOVLeaguesManager::GetActiveOpponentParticipants() const
{
    // The list is a copy, but its entries still point to the manager's own records, so a change
    // made through them is a change to the participant itself.
    Participants opponents = activeLeaguesPlayers;
    std::erase(opponents, humanPlayerParticipantData);
    return opponents;
}

bool DOVLeaguesManager::IsInLineUp(const DOVLeaguesParticipantData& participant) const
{
    // Ids are compared instead of pointers because LoadLineUp can make a separate record for a bot
    // outside the tier. The entries are dereferenced, so the line-up must hold no null.
    return std::ranges::count(activeLeaguesPlayers, participant.uniqueId,
                              &DOVLeaguesParticipantData::uniqueId) > 0;
}

bool DOVLeaguesManager::IsIdealPlayerForNextGame(const DOVLeaguesParticipantData& participant) const
{
    // Rank 1 is the top, so a negative distance means that the bot stands higher. For a player at
    // rank 10 the ideal ranks are 5 to 7 and 11 to 15; 8, 9 and 16 are not. At rank 1 just 2 to 6
    // are left.
    const int distance = participant.currentRankInTier - humanPlayerParticipantData->currentRankInTier;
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
    // The added slots are null, which marks them as open for AssignLeaguesPlayers. The human stays
    // in slot 0, and RepairLoadedTier counts on that.
    lineUp.resize(PlayersPerGame());
    std::vector<bool> didShuffle(idealAndOthers.size());
    AssignLeaguesPlayers(lineUp, idealAndOthers, didShuffle, {});
    return lineUp;
}

void DOVLeaguesManager::AssignLeaguesPlayers(Participants& newLeaguesPlayers,
                                             std::vector<Participants>& prioritizedPlayerLists,
                                             std::vector<bool>& didShufflePlayerList,
                                             const Participants& invalidatedPlayers)
{
    std::size_t slot = 0;
    // The slot carries over from list to list, so a later list supplies just what the earlier ones
    // could not. With 4 slots, the human in slot 0 and 2 ideal bots, slots 1 and 2 come from the
    // ideal list and slot 3 from the others.
    for (std::size_t i = 0; i < prioritizedPlayerLists.size() && slot < newLeaguesPlayers.size(); ++i) {
        if (!didShufflePlayerList[i])
            ListExtensions::SortShuffle(prioritizedPlayerLists[i], random);
        didShufflePlayerList[i] = true;
        slot = AssignLeaguesPlayersFromAvailablePlayerSet(slot, newLeaguesPlayers, prioritizedPlayerLists[i],
                                                          invalidatedPlayers);
    }
    // Slots that are still open are removed, so the line-up can end up shorter than
    // PlayersPerGame() but holds no null.
    if (std::erase(newLeaguesPlayers, nullptr) > 0)
        KESLogger::LogError("Ran out of players while assigning the new leagues game.");
}

std::size_t DOVLeaguesManager::AssignLeaguesPlayersFromAvailablePlayerSet(
    std::size_t currentParticipantIndex, Participants& newLeaguesPlayers,
    const Participants& availablePlayers, const Participants& invalidatedPlayers)
{
    std::size_t slot = currentParticipantIndex;
    auto next = availablePlayers.begin();
    while (slot < newLeaguesPlayers.size() && next != availablePlayers.end()) {
        // A filled slot is passed over without using up a candidate, while an invalidated
        // candidate is used up without filling the slot. The returned slot is where the next list
        // goes on.
        if (newLeaguesPlayers[slot])
            ++slot;
        else if (const Participant& candidate = *next++; PlaceIn(invalidatedPlayers, candidate) < 0)
            newLeaguesPlayers[slot++] = candidate;
    }
    return slot;
}

DOVLeaguesManager::BotTunings DOVLeaguesManager::GetRandomBotParameters(int num)
{
    return GetCurrentLeagueTier().GetRandomBotParameters(num, random);
}

// The result.

DOVLeaguesManager::Participants
DOVLeaguesManager::GetRankedLeaguesPlayersByTotalScores(const Players& players) const
{
    // Without players the human is ranked alone and so has placement 0.
    if (players.empty())
        return {humanPlayerParticipantData};
    const auto placesBefore = [&](std::size_t first, std::size_t second) {
        const DOVILeaguesPlayer& a = *players[first];
        const DOVILeaguesPlayer& b = *players[second];
        // The human wins a tie. Two tied bots count as equal here, and the stable sort then keeps
        // their line-up order, so tied players still get separate placements.
        if (a.GetTotalScore() == b.GetTotalScore())
            return a.IsHumanPlayer() && !b.IsHumanPlayer();
        // For scores of 40 and 55 the left side is true: 40 places first if the lowest score wins,
        // and 55 does if the highest wins.
        return (a.GetTotalScore() < b.GetTotalScore()) == leaguesConfiguration->doesLowestScoreWin;
    };
    // Indexes are sorted because the same index stands for the same participant in both lists;
    // `players` must therefore be in line-up order. The shorter list sets the length, so neither
    // is read past its end.
    std::vector<std::size_t> order(std::min(players.size(), activeLeaguesPlayers.size()));
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, placesBefore);

    Participants ranked;
    for (const std::size_t index : order)
        ranked.push_back(activeLeaguesPlayers[index]);
    return ranked;
}

int DOVLeaguesManager::GetPlacementByPlayerFromRankedLeaguesPlayers(const Participant& player,
                                                                    const Participants& ranked) const
{
    return PlaceIn(ranked, player);
}

int DOVLeaguesManager::GetPlayerIndex(const DOVILeaguesPlayer& player, const Players& players)
{
    return PlaceIn(players, &player);
}

int DOVLeaguesManager::GetPointsForGameResultPlacement(int placement) const
{
    const std::vector<int>& points = leaguesConfiguration->pointsForGamePlacement;
    // Placements count from 0. The test also catches the -1 of a participant who isn't in the
    // ranking: that is logged and earns 0 points.
    if (placement >= 0 && placement < std::ssize(points))
        return points[placement];
    KESLogger::LogError(
        "Placement exceeds number of placements set by game points. It is likely that you need "
        "to override the placement settings.");
    return 0;
}

int DOVLeaguesManager::GetPointsForPlayer(const DOVILeaguesPlayer& player, const Players& players) const
{
    // Changes nothing: the player's index picks the line-up record, and that record's place in a
    // fresh ranking picks the points.
    return GetPointsForGameResultPlacement(
        GetPlacementByPlayerFromRankedLeaguesPlayers(GetActiveLeaguesPlayer(GetPlayerIndex(player, players)),
                                                     GetRankedLeaguesPlayersByTotalScores(players)));
}

void DOVLeaguesManager::AssignPointsToParticipant(const Participant& participant, const Participants& ranked)
{
    const int points =
        GetPointsForGameResultPlacement(GetPlacementByPlayerFromRankedLeaguesPlayers(participant, ranked));
    // A total of 5 with a result of -8 stops at 0, while pointsReceivedInLastGame below keeps the
    // full -8.
    participant->currentPoints =
        std::clamp(participant->currentPoints + points, 0, KESIStorageReader::MAX_COUNT);
    participant->pointsReceivedInLastGame = points;
    if (participant->isHumanPlayer)
        UpdateHumanPlayerHighestRatingIfNeeded();
}

void DOVLeaguesManager::AssignPointsToRankedParticipants(const Participants& ranked)
{
    for (const Participant& participant : ranked)
        AssignPointsToParticipant(participant, ranked);
}

void DOVLeaguesManager::UpdateLeaguesPointsForGameResult(const Players& players)
{
    // This has to run while the records still hold the points from before the game. The ranking
    // comes last because it needs the new totals.
    RefreshPointsAndRanks();
    AssignPointsToRankedParticipants(GetRankedLeaguesPlayersByTotalScores(players));
    UpdateRanking();
}

void DOVLeaguesManager::OnLeaguesGameCompleted()
{
    // A default date means that no daily update has been recorded yet, so the first completed game
    // starts that clock.
    if (lastDailyBotProgressDateTime == DateTime())
        MarkBotUpdateAsHavingHappenedToday();
    // A promotion does both in the new tier; until then the hub shows the old one as the game left it.
    if (!ShouldPromoteParticipant(*humanPlayerParticipantData)) {
        // Bots leave the tier before the line-up is drawn; in the other order, the next game could
        // include a bot that has just left.
        PromoteBots();
        SetActivePlayers(GetNewActiveLeaguesPlayers());
    }
    ++numGamesPlayedSinceLastDailyBotProgression;
}

} // namespace vorpex

/*
 * Keeps a participant's identity and score together, though they come from different places.
 * Points, ranks and the id are saved; the name and avatar are looked up again on loading, from the
 * bot's definition or from the manager for the human. DOVLeaguesManager::instance must therefore
 * exist before a record is loaded or the human's points are set. The comparison at the end defines
 * the order of a ranking.
 */
#include "framework/leagues/DOVLeaguesParticipantData.h"

#include "core/managers/Saved.h"
#include "framework/leagues/DOVLeaguesManager.h"

namespace vorpex
{

DOVLeaguesParticipantData::DOVLeaguesParticipantData(const DOVLeaguesParticipantDefinition& definition)
{
    SetParticipantDefinition(definition);
}

DOVLeaguesParticipantData::DOVLeaguesParticipantData(bool argIsHumanPlayer, int points, std::string argName,
                                                     int argUniqueId, std::shared_ptr<Sprite> argAvatar)
    : name(std::move(argName)), uniqueId(argUniqueId), avatar(std::move(argAvatar)),
      isHumanPlayer(argIsHumanPlayer), previousPoints(points), currentPoints(points)
{
}

void DOVLeaguesParticipantData::SetParticipantDefinition(const DOVLeaguesParticipantDefinition& definition)
{
    // The record keeps just a pointer, so the definition must outlive it.
    participantDefinition = &definition;
    uniqueId = definition.GetUniqueID();
    avatar = definition.GetAvatar();
    if (definition.GetName().IsValid())
        name = LocStringExtentions::Get(definition.GetName());
    else
        KESLogger::LogErrorFormat("Leagues participant name was not set for participant ID: {0}", uniqueId);
}

void DOVLeaguesParticipantData::SetPoints(int points)
{
    previousPoints = currentPoints = points;
    pointsReceivedInLastGame = 0;
    if (isHumanPlayer)
        DOVLeaguesManager::instance->UpdateHumanPlayerHighestRatingIfNeeded();
}

bool DOVLeaguesParticipantData::ShouldPromote() const
{
    // Before the manager exists nobody is due for promotion.
    return DOVLeaguesManager::instance && DOVLeaguesManager::instance->ShouldPromoteParticipant(*this);
}

int DOVLeaguesParticipantData::ComparisonCurrentPoints(const DOVLeaguesParticipantData& a,
                                                       const DOVLeaguesParticipantData& b)
{
    // Points don't go below 0, so the subtraction can't overflow.
    if (a.currentPoints != b.currentPoints)
        return b.currentPoints - a.currentPoints;
    // At 30 points each, the human comes before the bot; at 0 each, the bot comes first.
    if (a.isHumanPlayer != b.isHumanPlayer)
        return a.isHumanPlayer == (a.currentPoints != 0) ? -1 : 1;
    return a.previousRankInTier - b.previousRankInTier;
}

void DOVLeaguesParticipantData::ListSaved(Saved& save)
{
    save("IsHumanPlayer", isHumanPlayer);
    save("PreviousRank", previousRankInTier);
    save("CurrentRank", currentRankInTier);
    save("PreviousPoints", previousPoints);
    save("CurrentPoints", currentPoints);
    save.AnyInt("ParticipantID", uniqueId);
}

void DOVLeaguesParticipantData::LoadMyData(KESIStorageReader& reader)
{
    // The saved values come first, since the flag and the id decide where the identity is taken
    // from.
    KESISaveable::LoadMyData(reader);
    const DOVLeaguesManager& leagues = *DOVLeaguesManager::instance;
    if (isHumanPlayer) {
        uniqueId = DOVLeaguesParticipantDefinition::HUMAN_ID;
        name = leagues.GetUsersCurrentName();
        avatar = leagues.GetUsersCurrAvatar();
    } else if (const auto* definition = leagues.FindParticipantDefinitionFromConfig(uniqueId)) {
        SetParticipantDefinition(*definition);
    } else {
        KESLogger::LogErrorFormat("Failed to load participant definition with ID of {0}", uniqueId);
    }
}

} // namespace vorpex

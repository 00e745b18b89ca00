#include "framework/leagues/DOVLeaguesParticipantData.h"

#include "core/managers/KESIStorage.h"
#include "framework/leagues/DOVLeaguesManager.h"

namespace vorpex
{
namespace
{
constexpr const char* IS_HUMAN_PLAYER_KEY = "IsHumanPlayer";
constexpr const char* PREVIOUS_RANK_KEY = "PreviousRank";
constexpr const char* CURRENT_RANK_KEY = "CurrentRank";
constexpr const char* PREVIOUS_POINTS_KEY = "PreviousPoints";
constexpr const char* CURRENT_POINTS_KEY = "CurrentPoints";
constexpr const char* PARTICIPANT_ID_KEY = "ParticipantID";
} // namespace

DOVLeaguesParticipantData::DOVLeaguesParticipantData(const DOVLeaguesParticipantDefinition& argDefinition)
{
    SetParticipantDefinition(argDefinition);
}

DOVLeaguesParticipantData::DOVLeaguesParticipantData(bool argIsHumanPlayer, int argPoints,
                                                     std::string argName, int argUniqueId,
                                                     std::shared_ptr<Sprite> argAvatar)
    : name(std::move(argName)), uniqueId(argUniqueId), avatar(std::move(argAvatar)),
      isHumanPlayer(argIsHumanPlayer), previousPoints(argPoints), currentPoints(argPoints)
{
}

void DOVLeaguesParticipantData::SetParticipantDefinition(const DOVLeaguesParticipantDefinition& argDefinition)
{
    participantDefinition = &argDefinition;
    uniqueId = argDefinition.GetUniqueID();
    avatar = argDefinition.GetAvatar();
    if (argDefinition.GetName().IsValid())
        name = LocStringExtentions::Get(argDefinition.GetName());
    else
        KESLogger::LogErrorFormat("Leagues participant name was not set for participant ID: {0}", uniqueId);
}

void DOVLeaguesParticipantData::SetPoints(int argPoints)
{
    previousPoints = currentPoints = argPoints;
    pointsReceivedInLastGame = 0;
    if (isHumanPlayer)
        DOVLeaguesManager::instance->UpdateHumanPlayerHighestRatingIfNeeded();
}

bool DOVLeaguesParticipantData::ShouldPromote() const
{
    return DOVLeaguesManager::instance && DOVLeaguesManager::instance->ShouldPromoteParticipant(*this);
}

int DOVLeaguesParticipantData::ComparisonCurrentPoints(const DOVLeaguesParticipantData& a,
                                                       const DOVLeaguesParticipantData& b)
{
    if (a.currentPoints != b.currentPoints)
        return b.currentPoints - a.currentPoints;
    if (a.isHumanPlayer != b.isHumanPlayer)
        return a.isHumanPlayer == (a.currentPoints != 0) ? -1 : 1;
    return a.previousRankInTier - b.previousRankInTier;
}

void DOVLeaguesParticipantData::SaveMyData(KESIStorageWriter& argWriter)
{
    argWriter.SetBool(IS_HUMAN_PLAYER_KEY, isHumanPlayer);
    argWriter.SetInt(PREVIOUS_RANK_KEY, previousRankInTier);
    argWriter.SetInt(CURRENT_RANK_KEY, currentRankInTier);
    argWriter.SetInt(PREVIOUS_POINTS_KEY, previousPoints);
    argWriter.SetInt(CURRENT_POINTS_KEY, currentPoints);
    argWriter.SetInt(PARTICIPANT_ID_KEY, uniqueId);
}

void DOVLeaguesParticipantData::LoadMyData(KESIStorageReader& argReader)
{
    isHumanPlayer = argReader.GetBool(IS_HUMAN_PLAYER_KEY, false);
    previousRankInTier = argReader.GetCount(PREVIOUS_RANK_KEY);
    currentRankInTier = argReader.GetCount(CURRENT_RANK_KEY);
    previousPoints = argReader.GetCount(PREVIOUS_POINTS_KEY);
    currentPoints = argReader.GetCount(CURRENT_POINTS_KEY);
    uniqueId =
        isHumanPlayer ? DOVLeaguesParticipantDefinition::HUMAN_ID : argReader.GetInt(PARTICIPANT_ID_KEY, 0);

    const DOVLeaguesManager& leagues = *DOVLeaguesManager::instance;
    if (isHumanPlayer) {
        name = leagues.GetUsersCurrentName();
        avatar = leagues.GetUsersCurrAvatar();
    } else if (const auto* definition = leagues.FindParticipantDefinitionFromConfig(uniqueId)) {
        SetParticipantDefinition(*definition);
    } else {
        KESLogger::LogErrorFormat("Failed to load participant definition with ID of {0}", uniqueId);
    }
}

} // namespace vorpex

// Questions about tiers and points, the ranking, sounds and analytics.
#include "framework/leagues/DOVLeaguesManager.h"

#include "core/containers/ListExtensions.h"
#include "core/localization/GroupedNumber.h"
#include "framework/leagues/DOVLeaguesAnalyticsEvents.h"
#include "framework/leagues/data/DOVLeaguesAudioHooks.h"

namespace vorpex
{

// Tiers and points.

const DOVLeaguesTierDefinition& DOVLeaguesManager::GetCurrentLeagueTier() const
{
    return leaguesConfiguration->tierDefinitions.at(humanPlayerCurrentLeagueTier);
}

const DOVLeaguesTierDefinition& DOVLeaguesManager::GetPreviousLeagueTier() const
{
    return leaguesConfiguration->tierDefinitions.at(std::max(0, humanPlayerCurrentLeagueTier - 1));
}

const DOVLeaguesTierDefinition& DOVLeaguesManager::GetLastSeenLeagueTier() const
{
    return humanPlayerParticipantData->isPromoting ? GetPreviousLeagueTier() : GetCurrentLeagueTier();
}

std::string DOVLeaguesManager::GetCurrentLeagueTierName() const
{
    return LocStringExtentions::Get(GetCurrentLeagueTier().tierTitle);
}

int DOVLeaguesManager::GetPointsRequiredToReachTier(int tierNumber) const
{
    if (tierNumber > TierCount())
        KESLogger::LogErrorFormat("Requesting a tier that does not exist: {0}.", tierNumber);
    const int tier = std::min(tierNumber, TierCount());
    return tier > 0 ? leaguesConfiguration->tierDefinitions[tier - 1].pointsToCompleteTier : 0;
}

float DOVLeaguesManager::GetPercentageProgressForNextTier() const
{
    const int threshold = GetRequiredProgressForNextTier();
    if (threshold <= 0)
        return 0;
    return static_cast<float>(std::clamp(GetPlayerCurrentPoints(), 0, threshold)) /
           static_cast<float>(threshold);
}

std::string DOVLeaguesManager::GetProgressForNextTierFormattedText() const
{
    if (IsAtMaxLeagueTier())
        return LocStringExtentions::Get(leaguesConfiguration->hubNextTierFinalTierText);
    return LocStringExtentions::Format(leaguesConfiguration->hubNextTierRequiredPointsText.locKey(),
                                       GroupedNumber(GetRequiredProgressForNextTier()));
}

std::string DOVLeaguesManager::GetPlayerHighestEarnedTierName() const
{
    for (const auto& tier : leaguesConfiguration->tierDefinitions)
        if (tier.pointsToCompleteTier > humanPlayerHighestRatingEarned ||
            &tier == &leaguesConfiguration->tierDefinitions.back())
            return LocStringExtentions::Get(tier.tierTitle);
    KESLogger::LogError("Unable to find tier name for this rating!");
    return {};
}

void DOVLeaguesManager::UpdateHumanPlayerHighestRatingIfNeeded()
{
    humanPlayerHighestRatingEarned = std::max(humanPlayerHighestRatingEarned, GetPlayerCurrentPoints());
}

// The table.

DOVLeaguesManager::Participant DOVLeaguesManager::GetActiveParticipant(int position) const
{
    return ListExtensions::GetIndexOrDefault(sortedParticipantsInTier, position - 1);
}

const DOVLeaguesParticipantDefinition*
DOVLeaguesManager::FindParticipantDefinitionFromConfig(int uniqueId) const
{
    const Bots bots = leaguesConfiguration->AllBots();
    const auto found = std::ranges::find(bots, uniqueId, &DOVLeaguesParticipantDefinition::uniqueId);
    return found != bots.end() ? *found : nullptr;
}

bool DOVLeaguesManager::IsParticipantDefinitionInCurrentActiveTier(
    const DOVLeaguesParticipantDefinition& definition) const
{
    return std::ranges::count(sortedParticipantsInTier, &definition,
                              &DOVLeaguesParticipantData::GetParticipantDefinition) > 0;
}

DOVLeaguesManager::Bots DOVLeaguesManager::GetSpecialBots() const
{
    Bots bots;
    for (const auto& bot : GetCurrentLeagueTier().GetSpecialBotDefinitions())
        bots.push_back(&bot);
    return bots;
}

void DOVLeaguesManager::UpdateRanking()
{
    std::ranges::stable_sort(sortedParticipantsInTier, [](const Participant& a, const Participant& b) {
        return DOVLeaguesParticipantData::ComparisonCurrentPoints(*a, *b) < 0;
    });
    int rank = 0;
    for (const Participant& participant : sortedParticipantsInTier)
        participant->currentRankInTier = ++rank;
}

void DOVLeaguesManager::UpdatePreviousPoints()
{
    for (const Participant& participant : sortedParticipantsInTier) {
        participant->previousPoints = participant->currentPoints;
        participant->pointsReceivedInLastGame = 0;
    }
}

void DOVLeaguesManager::UpdatePreviousRanks()
{
    for (const Participant& participant : sortedParticipantsInTier)
        participant->SetRanks(participant->currentRankInTier);
}

void DOVLeaguesManager::RefreshPointsAndRanks()
{
    UpdatePreviousPoints();
    UpdatePreviousRanks();
}

void DOVLeaguesManager::RefreshIsPromoting()
{
    for (const Participant& participant : sortedParticipantsInTier)
        participant->isPromoting = false;
}

void DOVLeaguesManager::ForgetMovement()
{
    RefreshPointsAndRanks();
    RefreshIsPromoting();
}

// Sounds.

DOVLeaguesAudioHooks* DOVLeaguesManager::GetAudioHooks() const
{
    if (!leaguesAudioHooks)
        KESLogger::LogError("Leagues | Audio hooks are not defined.");
    return leaguesAudioHooks.get();
}

void DOVLeaguesManager::PlayAudio(LeaguesAudioType type) const
{
    if (!GetAudioHooks())
        return;
    if (DOVAudioHook* hook = leaguesAudioHooks->GetHook(type))
        hook->Play();
    else
        KESLogger::LogError("Leagues | Audio hook undefined.");
}

void DOVLeaguesManager::PlayAudioIndex(LeaguesAudioType type, int index, BeyondLast beyondLast) const
{
    if (index < 0 || !GetAudioHooks())
        return;
    std::vector<DOVAudioHook>* hooks = leaguesAudioHooks->GetHookArray(type);
    if (!hooks)
        KESLogger::LogError("Leagues | Audio hook array undefined.");
    else if (index < std::ssize(*hooks))
        (*hooks)[index].Play();
    else if (beyondLast == BeyondLast::RepeatLast && !hooks->empty())
        hooks->back().Play();
}

// Analytics.

void DOVLeaguesManager::LogLeaguesHubUIShown()
{
    LogAnalyticsEvent(DOVLeaguesAnalyticsEvents::DOVLeaguesHubShowEvent());
}

void DOVLeaguesManager::LogLeaguesFTUEShown()
{
    LogAnalyticsEvent(DOVLeaguesAnalyticsEvents::DOVLeaguesFTUEShowEvent());
}

void DOVLeaguesManager::LogLeaguesPromoted()
{
    LogAnalyticsEvent(DOVLeaguesAnalyticsEvents::DOVLeaguesLevelUpShownEvent());
}

void DOVLeaguesManager::LogDismissLeaguesPromotedPopup()
{
    LogAnalyticsEvent(DOVLeaguesAnalyticsEvents::DOVLeaguesLevelUpClickEvent());
}

void DOVLeaguesManager::LogPromoteLeaguesTier()
{
    LogAnalyticsEvent(DOVLeaguesAnalyticsEvents::DOVLeaguesAdvanceEvent());
}

void DOVLeaguesManager::PopulateTreasureDataParameters(JsonObject& parameters) const
{
    parameters["parameter_leaguetier"] = humanPlayerCurrentLeagueTier;
    parameters["parameter_competetivepoints"] = GetPlayerCurrentPoints(); // spelled as the reports have it
    parameters["parameter_leagueposition"] = humanPlayerParticipantData->currentRankInTier;
}

} // namespace vorpex

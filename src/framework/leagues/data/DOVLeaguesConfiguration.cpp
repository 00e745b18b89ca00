/*
 * Answers questions about the designers' league settings: the layers of a tier's badge, tunings
 * for a number of bots, and the list of every bot. It also checks the settings and reports
 * mistakes as texts. The bot list points into the configuration's own vectors, so it must not be
 * kept across a change to them.
 */
#include "framework/leagues/data/DOVLeaguesConfiguration.h"

#include "core/containers/KESLogger.h"
#include "core/containers/ListExtensions.h"
#include "platform/draw/Texture.h"

#include <set>

namespace vorpex
{

VORPEX_DATA_ASSET(DOVLeaguesConfiguration);

void DOVLeaguesParticipantDefinition::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, name, uniqueId);
    VORPEX_REQUIRED_FIELDS(fields, avatar);
}

std::vector<std::shared_ptr<Sprite>> DOVLeaguesTierDefinition::GetBadgeSprites() const
{
    // The base goes in unchecked and so keeps index 0 even when null. The list has one to three
    // entries.
    std::vector sprites{baseSprite};
    for (const auto& layer : {prizeSprite, laurelSprite})
        if (layer)
            sprites.push_back(layer);
    return sprites;
}

std::vector<const DOVILeaguesBotParameters*>
DOVLeaguesTierDefinition::GetRandomBotParameters(int num, Random& random) const
{
    // A negative number counts as zero. The entries start as null, which is what the caller gets
    // when there are no tunings.
    std::vector<const DOVILeaguesBotParameters*> tunings(std::max(num, 0));
    if (botsParameters.empty()) {
        KESLogger::LogError("Leagues: No bot parameters to pull from, unable to build game.");
        return tunings;
    }
    // Shuffles a copy, since the method is const and the designers' order must stay.
    auto pool = botsParameters;
    ListExtensions::SortShuffle(pool, random);
    // The remainder wraps around the shuffled pool: 3 tunings for 5 bots give positions 0, 1, 2,
    // 0, 1. An entry of the pool must not be null. The results refer to what the assets hand out,
    // not to the local pool.
    for (std::size_t i = 0; i < tunings.size(); ++i)
        tunings[i] = &pool[i % pool.size()]->GetBotParameters();
    return tunings;
}

void DOVLeaguesTierDefinition::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, tierTitle, pointsToCompleteTier, botDailyProgressionGamesModifier,
                  botDailyProgressionGamesMax, prizeSprite, laurelSprite, specialBotDefinitions);
    VORPEX_REQUIRED_FIELDS(fields, botsParameters, baseSprite, pointsBadgeSprite);
}

std::vector<const DOVLeaguesParticipantDefinition*> DOVLeaguesConfiguration::AllBots() const
{
    std::vector<const DOVLeaguesParticipantDefinition*> bots;
    for (const auto& bot : participantDefinitions)
        bots.push_back(&bot);
    for (const auto& tier : tierDefinitions)
        for (const auto& bot : tier.specialBotDefinitions)
            bots.push_back(&bot);
    return bots;
}

void DOVLeaguesConfiguration::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, participantDefinitions, tierDefinitions, numPlayersPerLeagueGame,
                  pointsForGamePlacement, doesLowestScoreWin, ftueImageDefault, ftueImageLandscape);
    VORPEX_FIELDS(fields, nextGameWaitingStatusText, nextGameReadyStatusText, nextGameResumeStatusText,
                  nextGameResumeButtonText, hubNextTierFinalTierText, hubNextTierRequiredPointsText,
                  reachedNewTierText, howToPlayPopupBodyText);
}

std::vector<std::string> DOVLeaguesConfiguration::FindMistakes() const
{
    // Mistakes are gathered, not stopped at the first. With thresholds 100, 250, 250 the loop
    // compares 100 with 0 and 250 with 100, then leaves out the last tier.
    std::vector<std::string> mistakes;
    if (tierDefinitions.empty())
        mistakes.push_back("there must be a tier");
    if (numPlayersPerLeagueGame < 1)
        mistakes.push_back("a game needs a player");
    // The top tier's threshold only spreads its bots, so it may equal its floor.
    for (std::size_t i = 0; i + 1 < tierDefinitions.size(); ++i)
        if (tierDefinitions[i].pointsToCompleteTier <= (i ? tierDefinitions[i - 1].pointsToCompleteTier : 0))
            mistakes.push_back(Format("tier {0} must take more points than the one below it", i));
    // Starting with the human's id makes a bot with id 1 fail the insertion just as a duplicate
    // does. Of the ids 2, 3, 3 the second 3 is reported.
    std::set<int> taken{DOVLeaguesParticipantDefinition::HUMAN_ID};
    for (const auto* bot : AllBots())
        if (bot->uniqueId <= 0 || !taken.insert(bot->uniqueId).second)
            mistakes.push_back(Format("the bot id {0} must be above 1 and used once", bot->uniqueId));
    return mistakes;
}

} // namespace vorpex

// The tiers, the bots and the texts of the leagues, as designers set them.
#pragma once

#include "core/assets/KESStringBackedAsset.h"
#include "core/localization/LocString.h"
#include "framework/leagues/data/LeaguesPlayers.h"

namespace vorpex
{

class Random;

/// A simulated player, as designers define it.
struct DOVLeaguesParticipantDefinition {
    static constexpr int HUMAN_ID = 1;

    LocString name;
    int uniqueId = 0; // saves know a bot by it: never change it or use it again
    std::shared_ptr<Sprite> avatar;

    const LocString& GetName() const { return name; }
    int GetUniqueID() const { return uniqueId; }
    const std::shared_ptr<Sprite>& GetAvatar() const { return avatar; }
    void Describe(FieldVisitor& fields);
};

struct DOVLeaguesTierDefinition {
    LocString tierTitle;
    /// The total that promotes out of this tier. It is the next tier's floor.
    int pointsToCompleteTier = 0;
    /// Games among the bots for each game of the player; only the whole part counts.
    float botDailyProgressionGamesModifier = 0;
    int botDailyProgressionGamesMax = 0;
    std::vector<std::shared_ptr<DOVLeaguesBotParametersAsset>> botsParameters;
    std::shared_ptr<Sprite> baseSprite;
    std::shared_ptr<Sprite> prizeSprite;  // optional
    std::shared_ptr<Sprite> laurelSprite; // optional
    std::shared_ptr<Sprite> pointsBadgeSprite;
    /// These bots always join when the player enters the tier.
    std::vector<DOVLeaguesParticipantDefinition> specialBotDefinitions;

    /// Base, prize and laurel, without those that aren't set.
    std::vector<std::shared_ptr<Sprite>> GetBadgeSprites() const;
    const std::shared_ptr<Sprite>& GetPointsBadgeSprite() const { return pointsBadgeSprite; }
    const auto& GetSpecialBotDefinitions() const { return specialBotDefinitions; }
    /// None comes twice before all have come. Nulls, and an error, when the tier has no tunings.
    std::vector<const DOVILeaguesBotParameters*> GetRandomBotParameters(int num, Random& random) const;
    void Describe(FieldVisitor& fields);
};

class DOVLeaguesConfiguration : public DataAsset
{
public:
    /// The bots that any tier may draw.
    std::vector<DOVLeaguesParticipantDefinition> participantDefinitions;
    /// From the lowest tier to the highest.
    std::vector<DOVLeaguesTierDefinition> tierDefinitions;
    int numPlayersPerLeagueGame = 2; // with the human
    /// From first place on; may be negative.
    std::vector<int> pointsForGamePlacement;
    bool doesLowestScoreWin = false;

    KESStringBackedTextureAsset ftueImageDefault;
    KESStringBackedTextureAsset ftueImageLandscape; // optional
    LocString nextGameWaitingStatusText;
    LocString nextGameReadyStatusText;
    LocString nextGameResumeStatusText;
    LocString nextGameResumeButtonText;
    LocString hubNextTierFinalTierText;
    LocString hubNextTierRequiredPointsText; // {0} is the threshold
    LocString reachedNewTierText;
    LocString howToPlayPopupBodyText;

    int NUM_PLAYERS_PER_LEAGUE_GAME() const { return numPlayersPerLeagueGame; }
    /// The ordinary bots, then the special ones tier by tier.
    std::vector<const DOVLeaguesParticipantDefinition*> AllBots() const;

    void Describe(FieldVisitor& fields) override;
    std::vector<std::string> FindMistakes() const override;
};

} // namespace vorpex

#pragma once

#include "core/managers/KESISaveable.h"
#include "platform/draw/Forward.h"

#include <memory>
#include <string>

namespace vorpex
{

struct DOVLeaguesParticipantDefinition;

/// One row of the player's tier: the human or a bot.
class DOVLeaguesParticipantData : public KESISaveable
{
public:
    std::string name;
    int uniqueId = 0;
    std::shared_ptr<Sprite> avatar;
    bool isHumanPlayer = false;

    int previousRankInTier = 0;
    int currentRankInTier = 0; // from 1
    int previousPoints = 0;
    int currentPoints = 0;            // never below 0
    int pointsReceivedInLastGame = 0; // in full, even where the total stopped at 0
    /// The human has just been promoted, or the bot has moved up with the human.
    bool isPromoting = false;

    DOVLeaguesParticipantData() = default;
    explicit DOVLeaguesParticipantData(const DOVLeaguesParticipantDefinition& definition);
    DOVLeaguesParticipantData(bool argIsHumanPlayer, int points, std::string argName, int argUniqueId,
                              std::shared_ptr<Sprite> argAvatar);

    /// Takes that bot's id, name and avatar; points and ranks stay.
    void SetParticipantDefinition(const DOVLeaguesParticipantDefinition& definition);
    /// Null for the human.
    const DOVLeaguesParticipantDefinition* GetParticipantDefinition() const { return participantDefinition; }
    // These two leave no movement to show.
    void SetPoints(int points);
    void SetRanks(int rank) { previousRankInTier = currentRankInTier = rank; }
    bool ShouldPromote() const;

    /// Below 0 when `a` ranks higher. The human wins ties, except at 0 points; bots keep their last order.
    static int ComparisonCurrentPoints(const DOVLeaguesParticipantData& a,
                                       const DOVLeaguesParticipantData& b);

    void ListSaved(Saved& save) override;
    /// A bot that the configuration no longer has is left without a definition.
    void LoadMyData(KESIStorageReader& reader) override;

private:
    const DOVLeaguesParticipantDefinition* participantDefinition = nullptr; // in the manager's configuration
};

} // namespace vorpex

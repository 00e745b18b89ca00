// A league against players that the device simulates: the player earns points in league games, climbs the
// table of a tier, and moves up to the next tier at its threshold.
#pragma once

#include "core/app/RestoreLinks.h"
#include "core/managers/KESSingletonBehaviour.h"
#include "framework/leagues/DOVLeaguesParticipantData.h"
#include "framework/leagues/data/DOVLeaguesConfiguration.h"
#include "platform/base/DateTime.h"
#include "platform/base/Json.h"
#include "platform/base/Random.h"

namespace vorpex
{

class DOVLeaguesAudioHooks;
class DOVLeaguesTemplateDefinitions;
class DOVLeaguesUIManager;
enum class LeaguesAudioType;

/// A game switches the leagues on by deriving from it. One league game goes:
///  1. The hub calls DealNextLeaguesGame. The game plays the line-up, with GetBotsForNewGame.
///  2. The game calls UpdateLeaguesPointsForGameResult and OnLeaguesGameCompleted, and shows its results.
///  3. The game calls OnEndGameFlowFinishedForLeaguesDeal: the hub shows what changed, and promotes.
///
/// A bot is in one place at most: the tier, or one of the two memories. Its place in the tier is a record.
class DOVLeaguesManager : public KESSingletonManagerBehaviour<DOVLeaguesManager>
{
public:
    using Participant = std::shared_ptr<DOVLeaguesParticipantData>;
    using Participants = std::vector<Participant>;
    using Bots = std::vector<const DOVLeaguesParticipantDefinition*>;
    using BotTunings = std::vector<const DOVILeaguesBotParameters*>;
    /// The players of a finished game, in the order of the line-up.
    using Players = std::vector<const DOVILeaguesPlayer*>;

    std::shared_ptr<DOVLeaguesConfiguration> leaguesConfiguration;
    std::shared_ptr<DOVLeaguesAudioHooks> leaguesAudioHooks;
    std::shared_ptr<DOVLeaguesUIManager> uiManager;
    /// All draws of the leagues come from it.
    Random random;

    static bool IsLeaguesEnabled() { return instance && instance->IsLeaguesAvailable(); }

    // What a game supplies.
    virtual bool IsLeaguesAvailable() const { return true; }
    virtual void DealNextLeaguesGame() = 0;
    virtual void ResumeGame() {}
    virtual bool CanForfeitLeaguesGame() const { return false; }
    virtual void ForfeitLeaguesGame() {}
    virtual bool IsLeaguesGameActive() const = 0;
    /// Stays true when that deal is over.
    virtual bool IsCurrentDealLeaguesGame() const = 0;
    virtual void ShowAvatarSelectorView() = 0;
    virtual std::string GetUsersCurrentName() const = 0;
    virtual std::shared_ptr<Sprite> GetUsersCurrAvatar() const = 0;
    virtual std::shared_ptr<Sprite> GetAvatarForUniqueBotId(int id) const = 0;

    // Tiers, counted from 0.
    int GetCurrentLeagueTierId() const { return humanPlayerCurrentLeagueTier; }
    const DOVLeaguesTierDefinition& GetCurrentLeagueTier() const;
    const DOVLeaguesTierDefinition& GetPreviousLeagueTier() const;
    /// The previous one while a promotion is being shown.
    const DOVLeaguesTierDefinition& GetLastSeenLeagueTier() const;
    std::string GetCurrentLeagueTierName() const;
    static bool IsTierMaxLeague(int tier) { return tier + 1 == instance->TierCount(); }
    bool IsAtMinLeagueTier() const { return humanPlayerCurrentLeagueTier == 0; }
    bool IsAtMaxLeagueTier() const { return IsTierMaxLeague(humanPlayerCurrentLeagueTier); }
    static int GetNumParticipantsInLeagueTier(int tier) { return IsTierMaxLeague(tier) ? 20 : 10; }
    int NUM_PARTICIPANTS_IN_LEAGUE_TIER() const
    {
        return GetNumParticipantsInLeagueTier(GetCurrentLeagueTierId());
    }

    // Points. They add up over all tiers, and no loss costs a tier.
    int GetPlayerCurrentPoints() const { return humanPlayerParticipantData->currentPoints; }
    int GetPointsRequiredToReachTier(int tierNumber) const;
    /// The current tier's floor.
    int GetPreviousPointsToCompleteTier() const
    {
        return GetPointsRequiredToReachTier(GetCurrentLeagueTierId());
    }
    int GetRequiredProgressForNextTier() const { return GetCurrentLeagueTier().pointsToCompleteTier; }
    /// 0 to 1, measured from 0 points and not from the floor.
    float GetPercentageProgressForNextTier() const;
    std::string GetProgressForNextTierFormattedText() const;
    int GetPlayersHighestEarnedRating() const { return humanPlayerHighestRatingEarned; }
    std::string GetPlayerHighestEarnedTierName() const;
    void ResetPlayersHighestEarnedRating() { humanPlayerHighestRatingEarned = 0; }
    void UpdateHumanPlayerHighestRatingIfNeeded();

    // The table.
    const Participants& GetSortedParticipantsInTier() const { return sortedParticipantsInTier; }
    /// By rank, from 1. Null beyond a tier that is short of bots.
    Participant GetActiveParticipant(int position) const;
    const Participant& GetHumanPlayerParticipantData() const { return humanPlayerParticipantData; }
    const DOVLeaguesParticipantDefinition* FindParticipantDefinitionFromConfig(int uniqueId) const;
    bool IsParticipantDefinitionInCurrentActiveTier(const DOVLeaguesParticipantDefinition& definition) const;
    Bots GetSpecialBots() const;
    void UpdateRanking();
    // These forget the last game's movement, once it has been shown.
    void UpdatePreviousPoints();
    void UpdatePreviousRanks();
    void RefreshPointsAndRanks();
    void RefreshIsPromoting();
    /// Does all of the above.
    void ForgetMovement();

    // Promotion, in DOVLeaguesManagerTiers.cpp.
    bool ShouldPromoteParticipant(const DOVLeaguesParticipantData& participant) const;
    /// Climbs as many tiers as the points allow, and fills the last one.
    virtual void PromoteLeaguesTier();
    void UpdateLeaguesPromotionParticipantLogic();
    /// Bots at the threshold leave upwards, and others take their places.
    void PromoteBots();

    // League games, in DOVLeaguesManagerGames.cpp.
    /// The line-up of the next game: the human, then the opponents.
    const Participants& GetActiveParticipants() const { return activeLeaguesPlayers; }
    Participant GetActiveLeaguesPlayer(int index) const;
    Participants GetActiveOpponentParticipants() const;
    void SetActivePlayers(Participants participants) { activeLeaguesPlayers = std::move(participants); }
    Participants GetNewActiveLeaguesPlayers();
    bool IsIdealPlayerForNextGame(const DOVLeaguesParticipantData& participant) const;
    BotTunings GetBotsForNewGame() { return GetRandomBotParameters(PlayersPerGame() - 1); }
    /// The line-up by placement, each once. Ties go to the human.
    virtual Participants GetRankedLeaguesPlayersByTotalScores(const Players& players) const;
    /// 0 is first place; -1: not there.
    virtual int GetPlacementByPlayerFromRankedLeaguesPlayers(const Participant& player,
                                                             const Participants& ranked) const;
    static int GetPlayerIndex(const DOVILeaguesPlayer& player, const Players& players);
    int GetPointsForGameResultPlacement(int placement) const;
    /// The points that the player's placement brings. Doesn't award them.
    int GetPointsForPlayer(const DOVILeaguesPlayer& player, const Players& players) const;
    void UpdateLeaguesPointsForGameResult(const Players& players);
    void OnLeaguesGameCompleted();

    // What the bots do while the player is away, in DOVLeaguesManagerBots.cpp. Loading calls it.
    void UpdateDailyBotProgressIfNeeded();

    // What opens a screen, in DOVLeaguesManagerScreens.cpp.
    const std::shared_ptr<DOVLeaguesTemplateDefinitions>& GetLeaguesTemplateDefs() const
    {
        return leaguesTemplateDefs;
    }
    void OnEndGameFlowFinishedForLeaguesDeal();
    void UpdateLeaguesPromotionDataAndDisplayPopup();
    /// Catches up on a promotion that was earned but never shown.
    void CheckForMissedPromotionFlow();
    void ShowLeaguesInfoPopupIfNeeded();

    // Restore links, in DOVLeaguesManagerSaves.cpp.
    /// `…?lrst=TIER&lrsth=HASH`, signed with the setting `restore.leaguesSalt`. Waits for the first update.
    static void AttemptRestoreFromUrl(const std::string& appLaunchUrl);
    /// Only ever raises the tier.
    void AttemptLeaguesRestoreFromUrl(const std::string& restoreLeaguesTier,
                                      const std::string& restoreLeaguesHash);
    /// False once after a restore.
    bool ShouldShowAdForDeal() { return !std::exchange(willDisableNextAdDueToRestore, false); }

    // Sounds and analytics.
    DOVLeaguesAudioHooks* GetAudioHooks() const;
    void PlayAudio(LeaguesAudioType type) const;
    enum class BeyondLast { Silence, RepeatLast };
    void PlayAudioIndex(LeaguesAudioType type, int index, BeyondLast beyondLast) const;
    virtual void LogLeaguesHubUIShown();
    virtual void LogLeaguesFTUEShown();
    virtual void LogLeaguesPromoted();
    virtual void LogDismissLeaguesPromotedPopup();
    virtual void LogPromoteLeaguesTier();
    /// For the game's analytics manager, when it gathers the common parameters.
    virtual void PopulateTreasureDataParameters(JsonObject& parameters) const;

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals&) override {}
    void ListSaved(Saved& save) override;
    void SaveMyData(KESIStorageWriter& writer) override;
    /// Starts a league when none is saved, and repairs one that can't be played.
    void LoadMyData(KESIStorageReader& reader) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    virtual BotTunings GetRandomBotParameters(int num);
    /// Fills the null slots from the lists, the first list first, shuffling each unless its flag is set.
    /// Slots that stay empty are removed.
    virtual void AssignLeaguesPlayers(Participants& newLeaguesPlayers,
                                      std::vector<Participants>& prioritizedPlayerLists,
                                      std::vector<bool>& didShufflePlayerList,
                                      const Participants& invalidatedPlayers);
    /// Returns the first slot that it hasn't dealt with.
    static std::size_t AssignLeaguesPlayersFromAvailablePlayerSet(std::size_t currentParticipantIndex,
                                                                  Participants& newLeaguesPlayers,
                                                                  const Participants& availablePlayers,
                                                                  const Participants& invalidatedPlayers);

private:
    int TierCount() const { return static_cast<int>(leaguesConfiguration->tierDefinitions.size()); }
    int PlayersPerGame() const { return leaguesConfiguration->NUM_PLAYERS_PER_LEAGUE_GAME(); }

    // Filling a tier.
    int NUM_PROMOTED_BOTS_ADDED() const { return IsAtMaxLeagueTier() ? 8 : 4; }
    Participant GenerateHumanParticipant() const;
    /// The ordinary bots that are neither in the tier nor in a memory, in random order.
    Bots GetUnseenBots();
    Participants GetShouldPromoteBotsData();
    void AddSeenBots(const Participants& participants);
    void GenerateNewActiveParticipantsForTierPromotion();
    Participants GetNewOrderedLeaguesParticipants(Bots unseen, const Participants& withPlayer);
    std::vector<int> GetPointDistributionForCurrentTier();
    void UpdateShouldPromoteBots();
    void AddBotsToLeaguesParticipantsUntilFull();

    // Games.
    void AssignPointsToParticipant(const Participant& participant, const Participants& ranked);
    void AssignPointsToRankedParticipants(const Participants& ranked);
    bool IsInLineUp(const DOVLeaguesParticipantData& participant) const;
    Participants GetBotsForDailyProgressGame();
    void SimulateDailyBotProgressGame();
    void MarkBotUpdateAsHavingHappenedToday();
    void CheckForWeeklyGrandMasterTierBotReplacement();
    void ScheduleWeeklyGrandMasterBotReplacement();

    // Loading.
    void LoadAllParticipantData(KESIStorageReader& reader);
    void LoadLineUp(KESIStorageReader& reader);
    void LoadMemory(KESIStorageReader& reader, const char* countKey, const char* entryKey, Bots& memory);
    void RepairLoadedTier();
    void ClearTier();
    void RefreshHub();
    void ApplyPendingRestore();

    std::shared_ptr<DOVLeaguesTemplateDefinitions> leaguesTemplateDefs;
    bool shouldAutoShowLeaguesInfoPopup = true; // for a new player

    int humanPlayerCurrentLeagueTier = 0;
    Participant humanPlayerParticipantData;
    Participants sortedParticipantsInTier;
    Participants activeLeaguesPlayers;
    // The memories, the newest last.
    Bots botsSeenByPlayer;         // left behind by the player's promotions
    Bots botsPromotedSeenByPlayer; // moved up ahead of the player

    // Local days; zero: never.
    DateTime lastDailyBotProgressDateTime;
    DateTime scheduledWeeklyGrandMasterBotReplacementDateTime;
    int numGamesPlayedSinceLastDailyBotProgression = 0;
    int humanPlayerHighestRatingEarned = 0;
    bool autoShowLeaguesInfoPopup = true;

    static inline RestoreLink restoreLink{"lrst"};
    bool hasBeenInitialized = false;
    bool willDisableNextAdDueToRestore = false;
};

} // namespace vorpex

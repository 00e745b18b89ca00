// Saving, loading with its repairs, and restore links.
#include "framework/leagues/DOVLeaguesManager.h"

#include "core/app/RestoreLinks.h"
#include "core/managers/KESIStorage.h"
#include "core/managers/Saved.h"
#include "core/time/KESDateTime.h"
#include "platform/base/Numbers.h"

#include <algorithm>
#include <set>

namespace vorpex
{
namespace
{

// Saves are read back by these exact strings, so a changed key makes the value in an existing save
// look absent. {0} takes an index from 0.
constexpr const char* CURRENT_TIER_INDEX_KEY = "CurrentTierIndex";
constexpr const char* CURRENT_TIER_PARTICIPANT_DATA_KEY_PREFIX = "CurrentTierParticipantData_{0}";
constexpr const char* CURRENT_LEAGUES_GAME_PLAYER_IDS_KEY_PREFIX = "CurrentLeaguesGamePlayerIDs_{0}";
constexpr const char* BOTS_SEEN_BY_PLAYER_COUNT_KEY = "BotsSeenByPlayerCount";
constexpr const char* BOTS_SEEN_BY_PLAYER_LIST_KEY_PREFIX = "BotsSeenByPlayerList_{0}";
constexpr const char* BOTS_PROMOTED_ABOVE_PLAYER_COUNT_KEY = "BotsPromotedAbovePlayerCount";
constexpr const char* BOTS_PROMOTED_ABOVE_PLAYER_LIST_KEY_PREFIX = "BotsPromotedAbovePlayerList_{0}";
constexpr const char* LEAGUES_DAILY_BOT_PROGRESS_DATE = "LeaguesDailyBotProgressDate";
constexpr const char* LEAGUES_WEEKLY_GRAND_MASTER_REPLACEMENT_DATE =
    "LeaguesWeeklyGrandMasterReplacementDate";
constexpr const char* LEAGUES_GAMES_PLAYED_SINCE_LAST_DAILY_UPDATE = "LeaguesGamesPlayedSinceLastDailyUpdate";
constexpr const char* LEAGUES_PLAYER_HIGHEST_RATING_EARNED = "LeaguesPlayerHighestRatingEarned";
constexpr const char* LEAGUES_AUTO_SHOW_INFO_POPUP = "LeaguesAutoShowLeaguesInfoPopup";

constexpr const char* LEAGUES_RESTORE_SALT_SETTING = "restore.leaguesSalt";

void SaveMemory(KESIStorageWriter& writer, const char* countKey, const char* entryKey,
                const DOVLeaguesManager::Bots& memory)
{
    // The ids are written oldest first, an order that TakeNewest and TakeOldest depend on after
    // loading. The count bounds the reading, so entries beyond it are ignored.
    writer.SetInt(countKey, static_cast<int>(memory.size()));
    for (std::size_t i = 0; i < memory.size(); ++i)
        writer.SetInt(Format(entryKey, i), memory[i]->uniqueId);
}

} // namespace

void DOVLeaguesManager::SaveMyData(KESIStorageWriter& writer)
{
    // Loading takes the presence of this key as the sign that there is a saved league, so it must
    // be written on every save.
    writer.SetInt(CURRENT_TIER_INDEX_KEY, humanPlayerCurrentLeagueTier);
    for (std::size_t i = 0; i < sortedParticipantsInTier.size(); ++i)
        writer.SaveMyDataWithPrefix(*sortedParticipantsInTier[i],
                                    Format(CURRENT_TIER_PARTICIPANT_DATA_KEY_PREFIX, i));
    // Ids are enough for the line-up and the two bot memories: points and ranks are in the tier's
    // records above, and names and avatars come from the configuration.
    for (std::size_t i = 0; i < activeLeaguesPlayers.size(); ++i)
        writer.SetInt(Format(CURRENT_LEAGUES_GAME_PLAYER_IDS_KEY_PREFIX, i),
                      activeLeaguesPlayers[i]->uniqueId);
    SaveMemory(writer, BOTS_SEEN_BY_PLAYER_COUNT_KEY, BOTS_SEEN_BY_PLAYER_LIST_KEY_PREFIX, botsSeenByPlayer);
    SaveMemory(writer, BOTS_PROMOTED_ABOVE_PLAYER_COUNT_KEY, BOTS_PROMOTED_ABOVE_PLAYER_LIST_KEY_PREFIX,
               botsPromotedSeenByPlayer);
    KESISaveable::SaveMyData(writer);
}

void DOVLeaguesManager::ListSaved(Saved& save)
{
    // Only values with a fixed key can be listed here. The tier, the line-up and the memories have
    // indexed keys, so SaveMyData and LoadAllParticipantData handle them one by one.
    save(LEAGUES_DAILY_BOT_PROGRESS_DATE, lastDailyBotProgressDateTime);
    save(LEAGUES_WEEKLY_GRAND_MASTER_REPLACEMENT_DATE, scheduledWeeklyGrandMasterBotReplacementDateTime);
    save(LEAGUES_GAMES_PLAYED_SINCE_LAST_DAILY_UPDATE, numGamesPlayedSinceLastDailyBotProgression);
    save(LEAGUES_PLAYER_HIGHEST_RATING_EARNED, humanPlayerHighestRatingEarned);
    save(LEAGUES_AUTO_SHOW_INFO_POPUP, autoShowLeaguesInfoPopup, shouldAutoShowLeaguesInfoPopup);
}

// Loading.

void DOVLeaguesManager::LoadMyData(KESIStorageReader& reader)
{
    // The loaders below append to these lists, so a second load would otherwise mix with the
    // first.
    ClearTier();
    if (reader.HasKey(CURRENT_TIER_INDEX_KEY)) {
        LoadAllParticipantData(reader);
    } else {
        // The human must exist before the tier is generated, because that step writes to the
        // human's record and puts it first in the new tier.
        humanPlayerCurrentLeagueTier = 0;
        humanPlayerParticipantData = GenerateHumanParticipant();
        GenerateNewActiveParticipantsForTierPromotion();
    }
    KESISaveable::LoadMyData(reader);

    // The repair goes first so that the daily progress finds a ranked tier with a human in it.
    // ForgetMovement follows the steps that can still change points and ranks.
    RepairLoadedTier();
    UpdateDailyBotProgressIfNeeded();
    ForgetMovement();
}

void DOVLeaguesManager::ClearTier()
{
    // The human's record and the tier index are kept on purpose: AttemptLeaguesRestoreFromUrl goes
    // on using both after this call.
    sortedParticipantsInTier.clear();
    activeLeaguesPlayers.clear();
    botsSeenByPlayer.clear();
    botsPromotedSeenByPlayer.clear();
}

void DOVLeaguesManager::LoadAllParticipantData(KESIStorageReader& reader)
{
    // With 10 tiers, a saved 12 becomes 9 and a saved -2 becomes 0. The tier must be set before
    // the loop, which asks for the tier's number of participants.
    humanPlayerCurrentLeagueTier = std::clamp(reader.GetInt(CURRENT_TIER_INDEX_KEY, 0), 0, TierCount() - 1);
    // Stays null if no usable record is the human's, which is how RepairLoadedTier finds out.
    humanPlayerParticipantData = nullptr;
    std::set<int> ids;
    for (int i = 0; i < NUM_PARTICIPANTS_IN_LEAGUE_TIER(); ++i) {
        const auto record = std::make_shared<DOVLeaguesParticipantData>();
        reader.LoadMyDataWithPrefix(*record, Format(CURRENT_TIER_PARTICIPANT_DATA_KEY_PREFIX, i));
        const bool isKnown = record->isHumanPlayer || record->GetParticipantDefinition();
        // The first record with an id wins. A human record takes HUMAN_ID on loading, so a second
        // human is dropped here as a duplicate. Skipped records leave the tier short, and
        // RepairLoadedTier fills it up.
        if (!isKnown || !ids.insert(record->uniqueId).second) {
            KESLogger::LogError("Participant was unusable. Unable to add to sorted participants in tier.");
            continue;
        }
        sortedParticipantsInTier.push_back(record);
        if (record->isHumanPlayer)
            humanPlayerParticipantData = record;
    }
    // The line-up and the memories come after the tier because both are checked against its
    // records.
    LoadLineUp(reader);
    LoadMemory(reader, BOTS_SEEN_BY_PLAYER_COUNT_KEY, BOTS_SEEN_BY_PLAYER_LIST_KEY_PREFIX, botsSeenByPlayer);
    LoadMemory(reader, BOTS_PROMOTED_ABOVE_PLAYER_COUNT_KEY, BOTS_PROMOTED_ABOVE_PLAYER_LIST_KEY_PREFIX,
               botsPromotedSeenByPlayer);
}

void DOVLeaguesManager::LoadLineUp(KESIStorageReader& reader)
{
    for (int i = 0; i < PlayersPerGame(); ++i) {
        const int id = reader.GetInt(Format(CURRENT_LEAGUES_GAME_PLAYER_IDS_KEY_PREFIX, i), -1);
        // One absent entry discards the whole line-up. Its size is then wrong, so RepairLoadedTier
        // draws a new one.
        if (id == -1) {
            KESLogger::LogError("Loaded Active Player was invalid (-1)");
            activeLeaguesPlayers.clear();
            return;
        }
        // The line-up has to share the tier's own record; with a copy, points won in a game would
        // never reach the table.
        const auto inTier =
            std::ranges::find(sortedParticipantsInTier, id, &DOVLeaguesParticipantData::uniqueId);
        Participant player = inTier != sortedParticipantsInTier.end() ? *inTier : nullptr;
        if (!player) {
            KESLogger::LogErrorFormat("Loaded Active Player wasn't in current tier data: playerID={0}", id);
            // A bot that is no longer in the tier gets a new record with 0 points, so the saved
            // game can keep its opponent. That record stays out of the table.
            if (const auto* bot = FindParticipantDefinitionFromConfig(id))
                player = std::make_shared<DOVLeaguesParticipantData>(*bot);
        }
        // A skipped duplicate or unknown id leaves the line-up short, which also leads to a new
        // draw.
        if (player && !IsInLineUp(*player))
            activeLeaguesPlayers.push_back(player);
    }
}

/// Leaves out bots that are unknown or have a place already: these would come to stand in a tier twice.
void DOVLeaguesManager::LoadMemory(KESIStorageReader& reader, const char* countKey, const char* entryKey,
                                   Bots& memory)
{
    const int count = reader.GetCount(countKey);
    // The loop ends at the first absent key, so a count that is too high does no harm.
    for (int i = 0; i < count && reader.HasKey(Format(entryKey, i)); ++i) {
        const auto* bot = FindParticipantDefinitionFromConfig(reader.GetInt(Format(entryKey, i), 0));
        // Both memories are searched, whichever is being filled, so this also catches a repeat
        // within the same list.
        if (bot && !IsParticipantDefinitionInCurrentActiveTier(*bot) &&
            std::ranges::count(botsSeenByPlayer, bot) + std::ranges::count(botsPromotedSeenByPlayer, bot) ==
                0)
            memory.push_back(bot);
    }
}

void DOVLeaguesManager::RepairLoadedTier()
{
    Participants& tier = sortedParticipantsInTier;
    if (!humanPlayerParticipantData) {
        KESLogger::LogError("Leagues data was unplayable. Generating new human player.");
        humanPlayerParticipantData = GenerateHumanParticipant();
        // The saved tier index still holds, so the new human starts at that tier's floor instead
        // of at 0 points.
        humanPlayerParticipantData->SetPoints(GetPreviousPointsToCompleteTier());
        KESLogger::LogError(
            "Leagues data was unplayable. Adding human player to sorted participants in tier.");
        tier.insert(tier.begin(), humanPlayerParticipantData);
    }
    if (const int size = NUM_PARTICIPANTS_IN_LEAGUE_TIER(); std::ssize(tier) != size) {
        KESLogger::LogError(
            "Leagues data was unplayable. Generating new participants for tier and next game.");
        // If a full tier of 20 bots loads without a human, the insertion makes 21 and the last bot
        // is cut. The human must stand in front to be spared.
        if (std::ssize(tier) > size) // only by a new human, who stands in front
            tier.resize(size);
    }
    AddBotsToLeaguesParticipantsUntilFull(); // it also ranks
    // The size is tested first, so an empty line-up is not indexed. The pointer test catches a
    // line-up that still refers to something other than the current human record, such as one
    // loaded before a new human was made.
    if (std::ssize(activeLeaguesPlayers) != PlayersPerGame() ||
        activeLeaguesPlayers[0] != humanPlayerParticipantData)
        SetActivePlayers(GetNewActiveLeaguesPlayers());
}

// Restore links.

void DOVLeaguesManager::AttemptRestoreFromUrl(const std::string& appLaunchUrl)
{
    // The link is read even if the manager isn't ready yet; DoFirstUpdate then applies what is
    // pending.
    if (restoreLink.Read(appLaunchUrl) && instance && instance->hasBeenInitialized)
        instance->ApplyPendingRestore();
}

void DOVLeaguesManager::ApplyPendingRestore()
{
    restoreLink.Apply([this](const std::string& code, const std::string& hash) {
        AttemptLeaguesRestoreFromUrl(code, hash);
    });
}

void DOVLeaguesManager::AttemptLeaguesRestoreFromUrl(const std::string& restoreLeaguesTier,
                                                     const std::string& restoreLeaguesHash)
{
    // Text that isn't a number becomes -1, which the range check below turns away. Until ClearTier
    // each exit leaves the league as it was.
    const int target = ParseInt(restoreLeaguesTier).value_or(-1);
    if (!IsRestoreHashValid(restoreLeaguesTier, restoreLeaguesHash, LEAGUES_RESTORE_SALT_SETTING))
        return KESLogger::LogErrorFormat(
            "Leagues restore hash code does not match. Leagues restore tier = {0}, restore hash = {1}.",
            restoreLeaguesTier, restoreLeaguesHash);
    if (!IsLeaguesAvailable())
        return KESLogger::LogError("Leagues is not available.");
    if (IsAtMaxLeagueTier())
        return KESLogger::LogError("Skipping Leagues Restore: user is already at the max league tier.");
    if (target < 0 || target >= TierCount())
        return KESLogger::LogErrorFormat(
            "Skipping Leagues Restore: Tier restore index invalid. Restore tier = {0}.", restoreLeaguesTier);
    // A restore can only move the player up, so opening the same link again changes nothing.
    if (target <= humanPlayerCurrentLeagueTier)
        return;

    // With the old tier and the memories empty, no bot moves up with the player and the configured
    // bots all count as unseen.
    ClearTier();
    // The points drive the climb: PromoteLeaguesTier raises the tier for as long as they meet the
    // next requirement. For target 3 from tier 0, it passes 0, 1 and 2.
    humanPlayerParticipantData->SetPoints(GetPointsRequiredToReachTier(target));
    PromoteLeaguesTier();
    ForgetMovement();
    RefreshHub(); // it may be open
    autoShowLeaguesInfoPopup = false;
    willDisableNextAdDueToRestore = true;
    // Saving comes last so that the stored state includes the new tier and the cleared popup flag.
    SaveRestoredProgress();
}

} // namespace vorpex

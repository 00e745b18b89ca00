// The player's experience, level and title, for games that have them.
#pragma once

#include "core/app/RestoreLinks.h"
#include "core/containers/KESEvent.h"
#include "core/managers/KESICloudSaveable.h"
#include "core/managers/KESSingletonBehaviour.h"
#include "core/util/KESGender.h"
#include "framework/progression/DOVProgressionDelta.h"
#include "framework/progression/DOVProgressionLevelData.h"
#include "framework/progression/DOVProgressionTitleData.h"
#include "platform/draw/Forward.h"

#include <deque>
#include <optional>
#include <set>

namespace vorpex
{

/// An award changes level and experience at once. It can also be queued, so that the views play it back
/// later.
class DOVProgressionManager : public KESSingletonManagerBehaviour<DOVProgressionManager>,
                              public KESICloudSaveable
{
public:
    static constexpr std::uint32_t MAX_PLAYER_LEVEL = 100'000;

    /// True once the manager has its tables and its first update has run.
    static bool IsInitialized();
    static bool IsProgressionEnabled() { return IsInitialized() && instance->IsProgressionAvailable(); }
    virtual bool IsProgressionAvailable() const { return true; }

    // Designers' data.
    std::shared_ptr<DOVProgressionLevelData> levelData;
    std::shared_ptr<DOVProgressionTitleData> titles;

    // Experience and levels.

    std::uint32_t playerLevel = 1;
    std::uint32_t exp = 0; // within the level
    int numWinsForCurrentDay = 0;
    /// Whether the last award raised the level.
    bool newLevelGained() const { return _newLevelGained; }

    DOVProgressionDelta AddExpToPlayer(std::uint32_t argExp, bool queueDelta);
    /// The award is queued, with the bonuses that the win earns.
    virtual DOVGameWonExpResult AddExpForGameWon(bool isPerfectGame);
    DOVGameWonExpResult AddExpForGameWon(std::uint32_t baseExp, bool isPerfectGame);
    virtual std::uint32_t GetExpEarnedOnGameWon() const { return levelData->GetExpEarnedOnGameWon(); }
    /// Resets all but the set of new titles.
    void ResetAllProgression();

    std::uint32_t GetTotalPlayerExp() const;
    std::uint32_t GetExpThresholdForLevel(std::uint32_t level) const;
    std::uint32_t GetExpThresholdForNextPlayerLevel() const
    {
        return GetExpThresholdForLevel(playerLevel + 1);
    }
    /// 0 for a level that the player has reached.
    std::uint32_t GetRemainingExpThresholdForPlayerLevel(std::uint32_t level) const;
    std::uint32_t GetRemainingExpThresholdForNextPlayerLevel() const;
    /// UINT32_MAX when wins bring no experience.
    std::uint32_t GetNumStandardGamesToWinBeforeReachingLevel(std::uint32_t level) const;
    std::uint32_t GetNumStandardGamesToWinBeforeNextLevel() const;
    virtual bool GetIsOnSignificantLevel(std::uint32_t level) const;

    // Queued awards. The readers tell the state before the oldest one.

    std::optional<DOVProgressionDelta> PeekProgressionDeltaQueue() const;
    /// A player who had the newest title selected gets the new one now.
    std::optional<DOVProgressionDelta> DequeueProgressionDeltaQueue();
    void ClearProgressionDeltaQueue() { progressionDeltaQueue.clear(); }
    std::uint32_t GetDeltaExpSinceLevel() const;
    std::uint32_t GetDeltaCurrentLevel() const;
    std::uint32_t GetDeltaNextLevel() const;
    bool GetDeltaWillLevel() const;

    // Titles, in DOVProgressionManagerTitles.cpp. `titles` tells which belongs to which level.

    static constexpr KESGender FALLBACK_GENDER = KESGender::Male; // until the player has chosen
    int titleId = 0; // the selected one; an unknown id stands for the first title
    KESGender titleGender = KESGender::Unknown;
    KESEvent<> onLogTitleSet;
    /// Call it when the player chooses a title.
    void SetSelectedTitleID(int argTitleId);
    void SetTitleGender(KESGender gender) { titleGender = gender; }

    LocString GetPlayerTitle() const;
    /// How often the player has earned a title.
    std::uint32_t GetTitleLevel(int argTitleId) const;
    std::uint32_t GetTitleLevel() const { return GetTitleLevel(titleId); }
    // With the numeral: "Champion II".
    std::string GetPlayerTitleWithLevel(bool inEnglish) const;
    std::string GetTitleWithLevelNumeral(const std::string& titleText) const;
    std::string GetPlayerTitleForData(const DOVTitleData& title) const;
    std::uint32_t CountUnlockedTitles(bool countCycles) const;
    /// Nothing for a level without a title.
    std::optional<bool> TitlesForLevelAreGenderNeutral(std::uint32_t level) const;

    // Earned, and not seen yet.
    bool IsTitleNew(int argTitleId) const { return newTitleIds.contains(argTitleId); }
    int GetNumNewTitles() const { return static_cast<int>(newTitleIds.size()); }
    void MarkTitleAsSeen(int argTitleId) { newTitleIds.erase(argTitleId); }
    void MarkAllTitlesAsSeen() { newTitleIds.clear(); }

    // For the level-up popup; both are empty for a level without a reward.
    virtual std::string GetRewardTextForPlayerLevel(std::uint32_t level) const;
    virtual std::shared_ptr<Sprite> GetRewardImageForPlayerLevel(std::uint32_t) const { return nullptr; }

    // A level from a support link.

    /// Before the first update, it waits for that.
    static void AttemptRestoreFromUrl(std::string_view appLaunchUrl);
    virtual void AttemptProgressionRestore(std::string_view restoreLevel, std::string_view restoreHash);

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals&) override {}
    void ListSaved(Saved& save) override;
    void SaveMyData(KESIStorageWriter& writer) override;
    void LoadMyData(KESIStorageReader& reader) override;
    void MergeNewDataFromCloud(KESIStorageReader&, KESIStorageReader&) override {} // each device has its own
    void Describe(FieldVisitor& fields) override;

protected:
    /// Called before playerLevel rises. True when the level brings something.
    virtual bool GrantRewardsForLevel(std::uint32_t level, bool queueDelta);
    /// Called after every award.
    virtual void ReportProgressionLeaderboardData() {}

private:
    void ApplyPendingRestore();
    DOVProgressionDelta ApplyExp(std::uint64_t argExp, bool queueDelta);
    std::uint64_t TotalExp() const;
    std::uint64_t ExpMissingForLevel(std::uint32_t level) const;
    bool IsFirstWinOfTheDay() const;
    void AdvanceTitleAutomatically(std::uint32_t oldLevel, std::uint32_t newLevel);
    const DOVTitleData* FindTitle(int argTitleId) const;
    LocString WordingOf(const DOVTitleData& title) const;

    std::set<int> newTitleIds;
    std::deque<DOVProgressionDelta> progressionDeltaQueue;
    DateTime lastFirstWinOfTheDayTime;
    bool _newLevelGained = false;
    bool hasBeenInitialized = false;

    static inline RestoreLink restoreLink{"prgrst"};
};

} // namespace vorpex

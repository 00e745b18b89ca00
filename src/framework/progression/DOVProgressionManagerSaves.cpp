// Progression in the save, and from a support link.
#include "core/app/RestoreLinks.h"
#include "core/managers/KESIStorage.h"
#include "core/time/KESDateTime.h"
#include "framework/progression/DOVProgressionManager.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"

namespace vorpex
{

namespace
{
constexpr std::string_view LEVEL_KEY = "Progression_Level";
constexpr std::string_view EXP_KEY = "Progression_Exp";
constexpr std::string_view TITLE_ID_KEY = "Progression_Title_ID";
constexpr std::string_view TITLE_GENDER_KEY = "Progression_Title_Gender";
constexpr std::string_view NEW_TITLES_KEY = "PROGRESSION_NEW_TITLES";
constexpr std::string_view FIRST_WIN_TIME_KEY = "LastFirstWinOfTheDayTime";
constexpr std::string_view WINS_TODAY_KEY = "numWinsForCurrentDay";
} // namespace

void DOVProgressionManager::SaveMyData(KESIStorageWriter& writer)
{
    std::string newTitles;
    for (const int id : newTitleIds)
        newTitles += Format("{0},", id);
    writer.SetUInt(LEVEL_KEY, playerLevel);
    writer.SetUInt(EXP_KEY, exp);
    // The queue isn't saved, so the title is saved as its awards will leave it.
    const int shownTitleId = titleId;
    for (const DOVProgressionDelta& delta : progressionDeltaQueue)
        AdvanceTitleAutomatically(delta.startingLevel, delta.endingLevel);
    writer.SetInt(TITLE_ID_KEY, std::exchange(titleId, shownTitleId));
    writer.SetInt(TITLE_GENDER_KEY, static_cast<int>(titleGender));
    writer.SetString(NEW_TITLES_KEY, newTitles);
    writer.SetDateTime(FIRST_WIN_TIME_KEY, lastFirstWinOfTheDayTime);
    writer.SetInt(WINS_TODAY_KEY, numWinsForCurrentDay);
}

void DOVProgressionManager::LoadMyData(KESIStorageReader& reader)
{
    playerLevel = std::clamp(reader.GetUInt(LEVEL_KEY, 1), 1u, MAX_PLAYER_LEVEL);
    exp = reader.GetUInt(EXP_KEY, 0);
    titleId = reader.GetInt(TITLE_ID_KEY, 0);
    titleGender = static_cast<KESGender>(
        reader.GetIntInRange(TITLE_GENDER_KEY, 0, 0, static_cast<int>(KESGender::Male)));
    if (const std::string newTitles = reader.GetString(NEW_TITLES_KEY); !newTitles.empty()) {
        newTitleIds.clear();
        for (const std::string& piece : Split(newTitles, ','))
            if (const std::optional<int> id = ParseInt(piece))
                newTitleIds.insert(*id);
    }
    lastFirstWinOfTheDayTime = reader.GetDateTime(FIRST_WIN_TIME_KEY, {});
    numWinsForCurrentDay = IsFirstWinOfTheDay() ? 0 : reader.GetCount(WINS_TODAY_KEY);
}

void DOVProgressionManager::AttemptRestoreFromUrl(std::string_view appLaunchUrl)
{
    if (restoreLink.Read(appLaunchUrl) && IsInitialized())
        instance->ApplyPendingRestore();
}

void DOVProgressionManager::ApplyPendingRestore()
{
    restoreLink.Apply(
        [this](const std::string& code, const std::string& hash) { AttemptProgressionRestore(code, hash); });
}

void DOVProgressionManager::AttemptProgressionRestore(std::string_view restoreLevel,
                                                      std::string_view restoreHash)
{
    const std::optional<int> level =
        CheckedRestoreLevel("Progression", restoreLevel, restoreHash, MAX_PLAYER_LEVEL);
    if (!level || std::cmp_greater_equal(playerLevel, *level))
        return;
    ApplyExp(ExpMissingForLevel(static_cast<std::uint32_t>(*level)), false);
    MarkAllTitlesAsSeen();
    SaveRestoredProgress();
}

} // namespace vorpex

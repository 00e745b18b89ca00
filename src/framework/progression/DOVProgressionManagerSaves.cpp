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

void DOVProgressionManager::SaveMyData(KESIStorageWriter& argWriter)
{
    std::string newTitles;
    for (const int id : newTitleIds)
        newTitles += Format("{0},", id);
    argWriter.SetUInt(LEVEL_KEY, playerLevel);
    argWriter.SetUInt(EXP_KEY, exp);
    // The queue isn't saved, so the title is saved as its awards will leave it.
    const int shownTitleId = titleId;
    for (const DOVProgressionDelta& delta : progressionDeltaQueue)
        AdvanceTitleAutomatically(delta.startingLevel, delta.endingLevel);
    argWriter.SetInt(TITLE_ID_KEY, std::exchange(titleId, shownTitleId));
    argWriter.SetInt(TITLE_GENDER_KEY, static_cast<int>(titleGender));
    argWriter.SetString(NEW_TITLES_KEY, newTitles);
    argWriter.SetDateTime(FIRST_WIN_TIME_KEY, lastFirstWinOfTheDayTime);
    argWriter.SetInt(WINS_TODAY_KEY, numWinsForCurrentDay);
}

void DOVProgressionManager::LoadMyData(KESIStorageReader& argReader)
{
    playerLevel = std::clamp(argReader.GetUInt(LEVEL_KEY, 1), 1u, MAX_PLAYER_LEVEL);
    exp = argReader.GetUInt(EXP_KEY, 0);
    titleId = argReader.GetInt(TITLE_ID_KEY, 0);
    titleGender = static_cast<KESGender>(
        argReader.GetIntInRange(TITLE_GENDER_KEY, 0, 0, static_cast<int>(KESGender::Male)));
    if (const std::string newTitles = argReader.GetString(NEW_TITLES_KEY); !newTitles.empty()) {
        newTitleIds.clear();
        for (const std::string& piece : Split(newTitles, ','))
            if (const std::optional<int> id = ParseInt(piece))
                newTitleIds.insert(*id);
    }
    lastFirstWinOfTheDayTime = argReader.GetDateTime(FIRST_WIN_TIME_KEY, {});
    numWinsForCurrentDay = IsFirstWinOfTheDay() ? 0 : argReader.GetCount(WINS_TODAY_KEY);
}

void DOVProgressionManager::AttemptRestoreFromUrl(std::string_view argAppLaunchUrl)
{
    if (restoreLink.Read(argAppLaunchUrl) && IsInitialized())
        instance->ApplyPendingRestore();
}

void DOVProgressionManager::ApplyPendingRestore()
{
    restoreLink.Apply(
        [this](const std::string& code, const std::string& hash) { AttemptProgressionRestore(code, hash); });
}

void DOVProgressionManager::AttemptProgressionRestore(std::string_view argRestoreLevel,
                                                      std::string_view argRestoreHash)
{
    const std::optional<int> level =
        CheckedRestoreLevel("Progression", argRestoreLevel, argRestoreHash, MAX_PLAYER_LEVEL);
    if (!level || std::cmp_greater_equal(playerLevel, *level))
        return;
    ApplyExp(ExpMissingForLevel(static_cast<std::uint32_t>(*level)), false);
    MarkAllTitlesAsSeen();
    SaveRestoredProgress();
}

} // namespace vorpex

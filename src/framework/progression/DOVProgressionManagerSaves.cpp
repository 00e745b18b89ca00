// Progression in the save, and from a support link.
#include "framework/progression/DOVProgressionManager.h"

#include "core/app/RestoreLinks.h"
#include "core/managers/KESIStorage.h"
#include "core/managers/Saved.h"
#include "core/time/KESDateTime.h"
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

void DOVProgressionManager::ListSaved(Saved& save)
{
    save(LEVEL_KEY, playerLevel, 1);
    save(EXP_KEY, exp);
    save.AnyInt(TITLE_ID_KEY, titleId);
    save(TITLE_GENDER_KEY, titleGender);
    // The set of new titles is saved as text: {3, 7} becomes "3,7,". It is then rebuilt from what
    // newTitles holds after the call, so writing gives back the same set and loading replaces it.
    // A piece that isn't a number is skipped.
    std::string newTitles;
    for (const int id : newTitleIds)
        newTitles += Format("{0},", id);
    save(NEW_TITLES_KEY, newTitles, newTitles);
    newTitleIds.clear();
    for (const std::string& piece : Split(newTitles, ','))
        if (const std::optional<int> id = ParseInt(piece))
            newTitleIds.insert(*id);
    save(FIRST_WIN_TIME_KEY, lastFirstWinOfTheDayTime);
    save(WINS_TODAY_KEY, numWinsForCurrentDay);
}

void DOVProgressionManager::SaveMyData(KESIStorageWriter& writer)
{
    // The queue isn't saved, so the title is saved as its awards will leave it.
    const int shownTitleId = titleId;
    // The oldest award goes first, since each step needs the title that the step before left. With
    // titles at levels 5 and 10 and awards from 9 to 10 and from 10 to 15, the selection goes from
    // the first title to the second and back; in reverse it would stop at the second.
    for (const DOVProgressionDelta& delta : progressionDeltaQueue)
        AdvanceTitleAutomatically(delta.startingLevel, delta.endingLevel);
    KESISaveable::SaveMyData(writer);
    titleId = shownTitleId;
}

void DOVProgressionManager::LoadMyData(KESIStorageReader& reader)
{
    KESISaveable::LoadMyData(reader);
    playerLevel = std::clamp(playerLevel, 1u, MAX_PLAYER_LEVEL);
    // Has to follow the load, which brings back the count that is reset here.
    if (IsFirstWinOfTheDay())
        numWinsForCurrentDay = 0;
}

void DOVProgressionManager::AttemptRestoreFromUrl(std::string_view appLaunchUrl)
{
    // Read comes first in the condition, so that a link is taken in even while there is no
    // initialized manager to apply it.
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
    // A restore only ever raises the level: at level 12, a code for 10 or 12 does nothing. The
    // comparison keeps the sign, so a negative level counts as reached instead of turning into a
    // huge unsigned one.
    if (!level || std::cmp_greater_equal(playerLevel, *level))
        return;
    ApplyExp(ExpMissingForLevel(static_cast<std::uint32_t>(*level)), false);
    // Has to follow the award, whose level rewards add to the new titles. It also clears those
    // that were unseen before.
    MarkAllTitlesAsSeen();
    SaveRestoredProgress();
}

} // namespace vorpex

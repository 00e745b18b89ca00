#include "framework/daily/views/room/DOVSelectedTrophyOverview.h"

#include "core/localization/KESLocalization.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/daily/art/DOVTrophyMonthConfig.h"
#include "framework/daily/views/trophies/DOVTrophyViewProxy.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVSelectedTrophyOverview);

/// Empty when there is nothing more to say.
static std::string TrophyOutlook(DateTime firstDay)
{
    using enum DOVDailyChallengeTrophyType;
    const DOVDailyChallengeManager& daily = *DOVDailyChallengeManager::instance;
    const DOVDailyChallengeTrophyType earned = daily.GetTrophyTypeEarnedInMonth(firstDay);
    // A month that can't be played can't gain crowns, so no next trophy is promised. It gets a
    // message only if nothing was earned.
    if (!daily.IsDateAvailableForPlay(firstDay))
        return earned == None ? LocStringExtentions::Get(LocKey::DOV_NO_TROPHY) : "";
    if (earned == Gold)
        return {};
    // Relies on the trophy types being numbered one apart in rising order. Gold has returned
    // above, so the step can't pass it. With 12 crowns and 20 needed for the next type, missing is
    // 8.
    const auto next = static_cast<DOVDailyChallengeTrophyType>(static_cast<int>(earned) + 1);
    const int missing =
        daily.GetNumCrownsNeededForTrophyType(next, firstDay) - daily.GetNumCrownsEarnedInMonth(firstDay);
    return LocStringExtentions::Format(LocKey::DOV_TROPHY_OVERVIEW_UNTIL_NEXT_TROPHY_FORMAT, missing,
                                       DOVTrophyMonthConfig::GetNameForTrophyType(next));
}

void DOVSelectedTrophyOverview::SetSelectedMonth(int year, int month)
{
    const DOVDailyChallengeManager& daily = *DOVDailyChallengeManager::instance;
    const DateTime firstDay(year, month, 1);
    const std::string monthName = KESLocalization::GetMonthName(month, KESLocalization::LetterCase::Title);
    monthYearText->SetText(
        LocStringExtentions::Format(LocKey::DOV_TROPHY_OVERVIEW_DATE_FORMAT, monthName, year));
    solvedText->SetText(LocStringExtentions::Format(LocKey::DOV_TROPHY_OVERVIEW_SOLVED_TEXT_FORMAT,
                                                    daily.GetNumCrownsEarnedInMonth(firstDay),
                                                    daily.GetMaxNumCrownsInMonth(firstDay)));
    const std::string outlook = TrophyOutlook(firstDay);
    numberUntilNextText->SetText(outlook);
    // The object is switched both ways on each call, since the previous month may have hidden it.
    numberUntilNextText->Object().SetActive(!outlook.empty());

    const DOVDailyChallengeTrophyType earned = daily.GetTrophyTypeEarnedInMonth(firstDay);
    const bool hasTrophy = earned != DOVDailyChallengeTrophyType::None;
    trophyEmptyView->SetActive(!hasTrophy);
    trophyAnimVisibility->SetActive(hasTrophy);
    if (hasTrophy)
        trophy.Show(month, earned);
    else
        trophy.Hide();
}

void DOVSelectedTrophyOverview::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, trophyAnimVisibility, trophyEmptyView, monthYearText, solvedText,
                           numberUntilNextText);
    fields("trophyMonthView", trophy.proxy);
    fields("trophyMonthImage", trophy.image);
}

} // namespace vorpex

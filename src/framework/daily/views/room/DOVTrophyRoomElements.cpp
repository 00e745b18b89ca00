/*
 * Holds the controls of one layout of the trophy room and reflects the year and month it is given.
 * The controller passes in the time and the button actions through Init, which must come before a
 * selection because the next-year check compares with the stored time. SetSelectedMonth updates
 * the year controls first and then hands the month to the large overview.
 */
#include "framework/daily/views/room/DOVTrophyRoomElements.h"

#include "core/scene/extensions/ScrollRectExtensions.h"
#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/daily/views/room/DOVSelectedTrophyOverview.h"
#include "framework/daily/views/room/DOVTrophyRoomMonthButton.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/controls/ScrollView.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVTrophyRoomElements);

void DOVTrophyRoomElements::Init(DateTime now, const Actions& actions)
{
    currDateTime = now;
    closeButton->onClick.Set(actions.close);
    previousYearButton->onClick.Set(actions.previousYear);
    nextYearButton->onClick.Set(actions.nextYear);
}

void DOVTrophyRoomElements::SetHelpButtonCallback(const Listener<>& action)
{
    helpButton->onClick += action;
}

void DOVTrophyRoomElements::SetTrophyRoomButtons(std::span<const Ref<DOVTrophyRoomMonthButton>> tiles)
{
    for (const Ref<DOVTrophyRoomMonthButton>& tile : tiles) {
        tile->Object().SetParent(monthTrophyParent.Get(), SceneObject::Pose::KeepLocal);
        // Each tile goes behind those placed before it, which reverses the order: January,
        // February, March end up as March, February, January.
        tile->Object().MoveBehindSiblings();
    }
}

void DOVTrophyRoomElements::SetSelectedMonth(int year, int month, Scroll scroll)
{
    SetSelectedYear(year, scroll);
    selectedTrophyOverview->SetSelectedMonth(year, month);
}

void DOVTrophyRoomElements::SetSelectedYear(int year, Scroll scroll)
{
    // With an oldest archived month in 2022 and a current year of 2024, 2022 allows only next,
    // 2023 both, and 2024 only previous.
    nextYearButton->SetInteractable(IsNextYearButtonEnabled(year));
    previousYearButton->SetInteractable(IsPreviousYearButtonEnabled(year));
    yearText->SetText(std::to_string(year));
    if (scroll == Scroll::ToTop)
        ScrollRectExtensions::ResetToTop(*scrollRect);
}

bool DOVTrophyRoomElements::IsPreviousYearButtonEnabled(int year)
{
    return DOVDailyChallengeManager::instance->archives().GetOldestMonth().Year() < year;
}

void DOVTrophyRoomElements::Describe(FieldVisitor& fields)
{
    BannerAdElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, monthTrophyParent, scrollRect, selectedTrophyOverview, yearText,
                           previousYearButton, nextYearButton, closeButton, helpButton);
}

} // namespace vorpex

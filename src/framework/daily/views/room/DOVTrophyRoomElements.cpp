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

void DOVTrophyRoomElements::Init(DateTime argCurrDateTime, const Actions& argActions)
{
    currDateTime = argCurrDateTime;
    closeButton->onClick.Set(argActions.close);
    previousYearButton->onClick.Set(argActions.previousYear);
    nextYearButton->onClick.Set(argActions.nextYear);
}

void DOVTrophyRoomElements::SetHelpButtonCallback(const Listener<>& argAction)
{
    helpButton->onClick += argAction;
}

void DOVTrophyRoomElements::SetTrophyRoomButtons(std::span<const Ref<DOVTrophyRoomMonthButton>> argTiles)
{
    for (const Ref<DOVTrophyRoomMonthButton>& tile : argTiles) {
        tile->Object().SetParent(monthTrophyParent.Get(), SceneObject::Pose::KeepLocal);
        tile->Object().MoveBehindSiblings();
    }
}

void DOVTrophyRoomElements::SetSelectedMonth(int argYear, int argMonth, Scroll argScroll)
{
    SetSelectedYear(argYear, argScroll);
    selectedTrophyOverview->SetSelectedMonth(argYear, argMonth);
}

void DOVTrophyRoomElements::SetSelectedYear(int argYear, Scroll argScroll)
{
    nextYearButton->SetInteractable(IsNextYearButtonEnabled(argYear));
    previousYearButton->SetInteractable(IsPreviousYearButtonEnabled(argYear));
    yearText->SetText(std::to_string(argYear));
    if (argScroll == Scroll::ToTop)
        ScrollRectExtensions::ResetToTop(*scrollRect);
}

bool DOVTrophyRoomElements::IsPreviousYearButtonEnabled(int argYear)
{
    return DOVDailyChallengeManager::instance->archives().GetOldestMonth().Year() < argYear;
}

void DOVTrophyRoomElements::Describe(FieldVisitor& fields)
{
    BannerAdElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, monthTrophyParent, scrollRect, selectedTrophyOverview, yearText,
                           previousYearButton, nextYearButton, closeButton, helpButton);
}

} // namespace vorpex

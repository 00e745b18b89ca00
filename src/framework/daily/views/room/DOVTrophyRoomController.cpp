#include "framework/daily/views/room/DOVTrophyRoomController.h"

#include "core/time/KESDateTime.h"
#include "core/time/KESITimeProvider.h"
#include "core/time/KESUtilCalendar.h"
#include "framework/audio/DOVAudioManager.h"
#include "framework/daily/views/room/DOVTrophyRoomMonthButton.h"

#include <algorithm>

namespace vorpex
{
VORPEX_COMPONENT(DOVTrophyRoomController);

void DOVTrophyRoomController::Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts,
                                   const KESITimeProvider* argTimeProvider, Listener<> argDismiss)
{
    serverTimeProvider = argTimeProvider;
    dismissCallback = std::move(argDismiss);
    Init(argCurrentLayout, argSupportedLayouts);
}

void DOVTrophyRoomController::Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts)
{
    if (!currentlyDisplayedElement()) {
        DailyScreen::Init(argCurrentLayout, argSupportedLayouts);
        for (Ref<DOVTrophyRoomMonthButton>& tile : trophyMonthButtons)
            tile = trophyMonthButtonTemplate->Instantiate<DOVTrophyRoomMonthButton>(&Object());
    }
    currDateTime = GetServerDateTime();
    const Elements::Actions actions{
        .close = dismissCallback,
        .previousYear = {*this, [this] { SetYear(currDisplayedYear - 1); }},
        .nextYear = {*this, [this] { SetYear(currDisplayedYear + 1); }},
    };
    ForEachLayout(&Elements::Init, currDateTime, actions);
    int month = 0;
    for (const Ref<DOVTrophyRoomMonthButton>& tile : trophyMonthButtons) {
        tile->Init(++month, currDateTime);
        tile->SetSelectedCallback(Bind<&DOVTrophyRoomController::SelectMonth>(*this));
    }
    ResetTrophyRoom();
}

void DOVTrophyRoomController::DoUpdate(const KESTimeVals&)
{
    if (KESUtil::GetMonthDifference(GetServerDateTime(), currDateTime) != 0)
        Init(KESUIManager::currentLayout, KESUIManager::instance->supportedLayouts);
}

DateTime DOVTrophyRoomController::GetServerDateTime() const
{
    return serverTimeProvider ? serverTimeProvider->currentTime() : KESDateTime::Now();
}

void DOVTrophyRoomController::ResetTrophyRoom()
{
    const DateTime now = GetServerDateTime();
    SetTrophyRoomButtonsToLayout();
    ShowYear(now.Year());
    ShowMonth(now.Month(), Elements::Scroll::ToTop);
}

void DOVTrophyRoomController::SetYear(int argYear)
{
    DOVAudioManager::Sounds().defaultButtonTapSound.Play();
    ShowYear(argYear);
    const auto firstShown = std::ranges::find_if(
        trophyMonthButtons, [](const auto& tile) { return tile->itemMonthTileEnabled(); });
    const int firstMonth = firstShown == trophyMonthButtons.end() ? 1 : (*firstShown)->month();
    ShowMonth(argYear == currDateTime.Year() ? currDateTime.Month() : firstMonth, Elements::Scroll::ToTop);
}

void DOVTrophyRoomController::SelectMonth(int argMonth)
{
    DOVAudioManager::Sounds().defaultButtonTapSound.Play();
    ShowMonth(argMonth, Elements::Scroll::Keep);
}

void DOVTrophyRoomController::ShowYear(int argYear)
{
    currDisplayedYear = argYear;
    for (const Ref<DOVTrophyRoomMonthButton>& tile : trophyMonthButtons)
        tile->SetYear(argYear, false);
}

void DOVTrophyRoomController::ShowMonth(int argMonth, Elements::Scroll argScroll)
{
    for (const Ref<DOVTrophyRoomMonthButton>& tile : trophyMonthButtons)
        tile->SetSelected(tile->month() == argMonth);
    ForEachLayout(&Elements::SetSelectedMonth, currDisplayedYear, argMonth, argScroll);
}

void DOVTrophyRoomController::HandleLayoutChanged(const KESLayout& argLayout)
{
    DailyScreen::HandleLayoutChanged(argLayout);
    SetTrophyRoomButtonsToLayout();
}

bool DOVTrophyRoomController::HandleBackButtonPressed()
{
    dismissCallback();
    return true;
}

void DOVTrophyRoomController::Describe(FieldVisitor& fields)
{
    DailyScreen::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, trophyMonthButtonTemplate);
}

} // namespace vorpex

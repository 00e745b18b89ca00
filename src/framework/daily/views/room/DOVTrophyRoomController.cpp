/*
 * Runs the trophy room: it creates twelve month tiles, keeps the displayed year, and passes the
 * selected month to the layouts. A tap on a year button goes through SetYear and a tap on a tile
 * through SelectMonth, and both end in ShowMonth, which updates tiles and layouts together. The
 * tiles are shared by the layouts and are moved to the displayed one. DoUpdate repeats the setup
 * when the month changes.
 */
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

void DOVTrophyRoomController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts,
                                   const KESITimeProvider* timeProvider, Listener<> dismiss)
{
    // Both members must be stored before the plain Init runs, because it reads the time and hands
    // the dismiss action to the close buttons.
    serverTimeProvider = timeProvider;
    dismissCallback = std::move(dismiss);
    Init(currentLayout, supportedLayouts);
}

void DOVTrophyRoomController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    // Init can run again, from the other overload or from DoUpdate. The base setup and the tiles
    // are made only the first time; what follows is refreshed on each run.
    if (!currentlyDisplayedElement()) {
        DailyScreen::Init(currentLayout, supportedLayouts);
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
    // Init stores the new time in currDateTime, which brings the difference back to zero, so one
    // change of month causes one restart.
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
    // The year goes first: ShowMonth reads currDisplayedYear, and ShowYear clears the selection of
    // the tiles.
    ShowYear(now.Year());
    ShowMonth(now.Month(), Elements::Scroll::ToTop);
}

void DOVTrophyRoomController::SetYear(int year)
{
    DOVAudioManager::Sounds().defaultButtonTapSound.Play();
    ShowYear(year);
    // ShowYear has just recalculated which tiles are enabled. If a past year's months start in
    // April, the search stops at that tile and month 4 is selected; with no enabled tile it falls
    // back to 1.
    const auto firstShown = std::ranges::find_if(
        trophyMonthButtons, [](const auto& tile) { return tile->itemMonthTileEnabled(); });
    const int firstMonth = firstShown == trophyMonthButtons.end() ? 1 : (*firstShown)->month();
    ShowMonth(year == currDateTime.Year() ? currDateTime.Month() : firstMonth, Elements::Scroll::ToTop);
}

void DOVTrophyRoomController::SelectMonth(int month)
{
    DOVAudioManager::Sounds().defaultButtonTapSound.Play();
    ShowMonth(month, Elements::Scroll::Keep);
}

void DOVTrophyRoomController::ShowYear(int year)
{
    currDisplayedYear = year;
    for (const Ref<DOVTrophyRoomMonthButton>& tile : trophyMonthButtons)
        tile->SetYear(year, false);
}

void DOVTrophyRoomController::ShowMonth(int month, Elements::Scroll scroll)
{
    for (const Ref<DOVTrophyRoomMonthButton>& tile : trophyMonthButtons)
        tile->SetSelected(tile->month() == month);
    ForEachLayout(&Elements::SetSelectedMonth, currDisplayedYear, month, scroll);
}

void DOVTrophyRoomController::HandleLayoutChanged(const KESLayout& layout)
{
    DailyScreen::HandleLayoutChanged(layout);
    // The tiles still hang in the layout that was left, so they are moved after the base has
    // handled the change.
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

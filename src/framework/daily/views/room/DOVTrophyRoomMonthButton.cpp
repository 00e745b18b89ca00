/*
 * Shows one month of the displayed year as a tile with its name, crown count and trophy. SetYear
 * fetches the month's data into members, and SetSelected redraws from those members without asking
 * the manager again. A tap selects the tile and then reports the month through the callback, where
 * the controller deselects the other tiles. How the trophy is drawn is left to the two subclasses.
 */
#include "framework/daily/views/room/DOVTrophyRoomMonthButton.h"

#include "core/localization/KESLocalization.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "framework/daily/DOVDailyChallengeManager.h"
#include "framework/daily/views/trophies/DOVTrophyViewProxy.h"
#include "platform/draw/Texture.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVTrophyRoomImageButton);
VORPEX_COMPONENT(DOVTrophyRoomProxyButton);

void DOVTrophyRoomMonthButton::Init(int month, DateTime now)
{
    // Month and time must be set before SetYear, which uses both to decide whether the tile is
    // enabled.
    _month = month;
    currDateTime = now;
    button->onClick.Set(Bind<&DOVTrophyRoomMonthButton::MonthSelected>(*this));
    SetYear(currDateTime.Year(), month == currDateTime.Month());
}

void DOVTrophyRoomMonthButton::SetYear(int argYear, bool isSelected)
{
    year = argYear;
    // The data must be fetched before SetSelected redraws, or the tile would show the previous
    // year's crowns and trophy.
    UpdateInformation();
    SetSelected(isSelected);
}

void DOVTrophyRoomMonthButton::SetSelected(bool isSelected)
{
    _selected = isSelected;
    UpdateView();
}

void DOVTrophyRoomMonthButton::MonthSelected()
{
    SetSelected(true);
    selectedCallback(_month);
}

void DOVTrophyRoomMonthButton::UpdateInformation()
{
    const DOVDailyChallengeManager& daily = *DOVDailyChallengeManager::instance;
    const DateTime firstDay(year, _month, 1);
    completedDays = daily.GetNumCrownsEarnedInMonth(firstDay);
    currTrophy = daily.GetTrophyTypeEarnedInMonth(firstDay);
    const DateTime oldest =
        std::min(daily.archives().GetOldestMonth(), daily.GetFurthestPlayableDateInThePast());
    // Both ends are inclusive. If oldest is 1 November 2023 and now is 14 March 2024, November to
    // March are shown, while 1 October and 1 April fall outside.
    monthTileEnabled = firstDay >= oldest && firstDay <= currDateTime;
    button->SetInteractable(monthTileEnabled);
    Object().SetActive(monthTileEnabled);
}

void DOVTrophyRoomMonthButton::UpdateView()
{
    bgImage->SetSprite(_selected ? bgSelected : bgNotSelected);
    headerLabel->SetText(KESLocalization::GetMonthName(_month, KESLocalization::LetterCase::Title));
    headerLabel->color = _selected ? headerLabelColorSelected : headerLabelColorNotSelected;
    // The total is the calendar length of the month, so February shows 29 in 2024 and 28 in 2023.
    countLabel->SetText(LocStringExtentions::Format(LocKey::DOV_TROPHY_MONTH_TILE_CROWN_COUNT_FORMAT,
                                                    completedDays, DateTime::DaysInMonth(year, _month)));
    countLabel->color = _selected ? countLabelColorSelected : countLabelColorNotSelected;

    const bool hasTrophy = currTrophy != DOVDailyChallengeTrophyType::None;
    const Ref<SceneObject>& placeholder = _selected ? noTrophySelected : noTrophyNotSelected;
    // Comparing each object with the chosen placeholder also works when both fields name the same
    // object: it gets the same answer twice. Switching one on and the other off would hide it
    // again.
    for (const Ref<SceneObject>& object : {noTrophySelected, noTrophyNotSelected})
        if (object)
            object->SetActive(!hasTrophy && object == placeholder);
    if (hasTrophy)
        ShowTrophy(currTrophy);
    else
        HideTrophyView();
}

void DOVTrophyRoomMonthButton::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, button, headerLabel, countLabel, bgImage, bgSelected, bgNotSelected);
    VORPEX_FIELDS(fields, headerLabelColorSelected, headerLabelColorNotSelected, countLabelColorSelected,
                  countLabelColorNotSelected, noTrophySelected, noTrophyNotSelected,
                  trophyTintColorNotSelected);
}

// The two forms.

void DOVTrophyRoomImageButton::Describe(FieldVisitor& fields)
{
    DOVTrophyRoomMonthButton::Describe(fields);
    fields.Required("trophyImage", trophy.image);
}

void DOVTrophyRoomProxyButton::ShowTrophy(DOVDailyChallengeTrophyType type)
{
    trophy.Show(month(), type);
    // SetSelected stores the new state before it redraws, so selected() is current here. Changing
    // the selection comes through this method again and renews the tint.
    trophy.proxy->SetTintColor(selected() ? Color::White() : trophyTintColorNotSelected);
}

void DOVTrophyRoomProxyButton::Describe(FieldVisitor& fields)
{
    DOVTrophyRoomMonthButton::Describe(fields);
    fields.Required("trophyProxy", trophy.proxy);
}

} // namespace vorpex

#pragma once

#include "platform/base/DateTime.h"
#include "platform/ui/Forward.h"
#include "services/ads/views/BannerAdElements.h"

#include <span>

namespace vorpex
{

class DOVSelectedTrophyOverview;
class DOVTrophyRoomMonthButton;

/// The trophy room on one kind of device: a year's column of months, and the selected one in large.
class DOVTrophyRoomElements : public BannerAdElements
{
public:
    struct Actions {
        Listener<> close, previousYear, nextYear;
    };
    enum class Scroll { Keep, ToTop };

    void Init(DateTime now, const Actions& actions);
    /// Earlier actions of the button stay.
    void SetHelpButtonCallback(const Listener<>& action);
    /// Takes the tiles into its column, the last at the top.
    void SetTrophyRoomButtons(std::span<const Ref<DOVTrophyRoomMonthButton>> tiles);
    void SetSelectedMonth(int year, int month, Scroll scroll);
    void SetSelectedYear(int year, Scroll scroll);
    bool IsNextYearButtonEnabled(int year) const { return year < currDateTime.Year(); }
    static bool IsPreviousYearButtonEnabled(int year);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<SceneObject> monthTrophyParent;
    Ref<ScrollView> scrollRect;
    Ref<DOVSelectedTrophyOverview> selectedTrophyOverview;
    Ref<TextLabel> yearText;
    Ref<Button> previousYearButton;
    Ref<Button> nextYearButton;
    Ref<Button> closeButton;
    Ref<Button> helpButton;
    DateTime currDateTime;
};

} // namespace vorpex

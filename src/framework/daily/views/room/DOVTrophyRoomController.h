#pragma once

#include "framework/daily/Forward.h"
#include "framework/daily/views/DailyScreen.h"
#include "framework/daily/views/room/DOVTrophyRoomElements.h"

#include <array>

namespace vorpex
{

/// The trophy room: the player's months, year by year. Made for one visit, it shows the manager's archives
/// and destroys itself afterwards.
class DOVTrophyRoomController : public DailyScreen<DOVTrophyRoomElements>
{
public:
    /// May follow the plain Init. The action is for the close button and the back key, and dismisses the
    /// room.
    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts,
              const KESITimeProvider* timeProvider, Listener<> dismiss);
    void SetHelpButtonCallback(const Listener<>& action)
    {
        ForEachLayout(&Elements::SetHelpButtonCallback, action);
    }

    /// Selects the current month in the current year, and in another year the first month that is shown.
    void SetYear(int year);
    void SelectMonth(int month);
    /// Back to the current month.
    void ResetTrophyRoom();
    /// The time provider's time; without one, the device's.
    DateTime GetServerDateTime() const;

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    /// Starts over when a new month begins.
    void DoUpdate(const KESTimeVals& timeVals) override;
    void HandleLayoutChanged(const KESLayout& layout) override;
    void ViewWasDismissed() override { Object().Destroy(); }
    bool HandleBackButtonPressed() override;
    void Describe(FieldVisitor& fields) override;

private:
    void ShowYear(int year);
    void ShowMonth(int month, Elements::Scroll scroll);
    /// The twelve tiles exist once, and stand in the displayed layout.
    void SetTrophyRoomButtonsToLayout() { DisplayedLayout().SetTrophyRoomButtons(trophyMonthButtons); }

    std::shared_ptr<Template> trophyMonthButtonTemplate;
    std::array<Ref<DOVTrophyRoomMonthButton>, 12> trophyMonthButtons; // from January
    const KESITimeProvider* serverTimeProvider = nullptr;
    Listener<> dismissCallback;
    DateTime currDateTime; // at Init
    int currDisplayedYear = 0;
};

} // namespace vorpex

// The sample at a known date, with the steps of a weekly event.
#pragma once

#include "core/time/KESDateTime.h"
#include "framework/weekly/DOVWeeklyEventsManager.h"
#include "framework/weekly/map/views/screen/DOVSagaMapScreenController.h"
#include "platform/ui/EventSystem.h"
#include "samples/SampleStage.h"

namespace vorpex
{

/// A base, so that the clock is set before the sample starts.
struct MondayInMay {
    MondayInMay() { Clock::Set(DateTime(2024, 5, 6, 10).ToUniversalTime()); }
};

/// A new player in the week of "Bird week".
class WeeklyEventsStage : private MondayInMay, public SampleStage
{
public:
    using SampleStage::SampleStage;

    static DOVWeeklyEventsManager& weekly() { return *DOVWeeklyEventsManager::instance; }
    static DOVHeaderController& header() { return *ui().Header(); }

    /// Without waiting for the event or going by its map. The objective is still flying in.
    void BeginDeal()
    {
        weekly().ForceDelayedStartHasPassed();
        weekly().DealWeeklyEventGame();
    }
    void UntilObjectiveRests()
    {
        Until([] { return !ui().IsViewDisplayed() && !header().IsObjectiveHeaderAnimationPlaying(); });
        Pass(0.4f); // the dimmer takes touches a little longer
    }
    static bool IsMapUp() { return ui().IsShowingUI<DOVSagaMapScreenController>(); }
    /// Through all that follows a won deal.
    void UntilMapIsUp()
    {
        Until([] { return !header().IsObjectiveHeaderAnimationPlaying(); });
        for (int attempts = 0; !IsMapUp() && attempts < 100; ++attempts) {
            ui().GetTopDisplayedView() ? LeaveTopView() : deal().SkipEnding();
            UntilViewsRest();
        }
    }
    void UntilMapRests()
    {
        UntilMapIsUp();
        Until([] { return IsMapUp() && EventSystem::Current() && !ui().IsViewAnimating(); });
        Pass(0.4f);
    }

private:
    void LeaveTopView()
    {
        const Ref<KESIPresentableUIView> view = ui().GetTopDisplayedView();
        SkipUntil([view] { return view.Get() != ui().GetTopDisplayedView(); });
    }
};

} // namespace vorpex

#pragma once

#include "core/ui/KESPopup.h"
#include "framework/weekly/views/prompts/DOVWeeklyEventsPromptElements.h"

#include <optional>

namespace vorpex
{

/// What both prompts of the weekly events share: the countdown, and the words that announce an event.
class WeeklyEventsPromptBase : public KESPopup<DOVWeeklyEventsPromptElements>
{
public:
    void ViewWillBeShown() override { UpdateCountdown(); }
    void DoUpdate(const KESTimeVals&) override { UpdateCountdown(); }
    bool HandleBackButtonPressed() override { return false; }

protected:
    /// Fills the title and the main text.
    void AnnounceCurrentEvent();
    void ShowBadgeOf(const DOVWeeklyEventDefinition* event, DateTime start);

    bool showTimer = true;

private:
    void UpdateCountdown();

    std::optional<int> prevTimeLeftSeconds;
};

} // namespace vorpex

#pragma once

#include "framework/weekly/views/prompts/WeeklyEventsPromptBase.h"

namespace vorpex
{

using DOVWeeklyEventsNewEventPromptElements = DOVWeeklyEventsPromptElements;

/// Announces the current event with texts and analytics of its own, for a game that wants to keep one prompt
/// and show it again. The badge stays as its template has it.
class DOVWeeklyEventsNewEventPromptController : public WeeklyEventsPromptBase
{
public:
    /// In place of the one before. The prompt stays open.
    void SetOnPlayButtonPressed(Listener<> action) { onPlayButtonPressedCallback = std::move(action); }

    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWasDismissed() override {}

private:
    void OnPlayButtonPressed();
    void OnCloseButtonPressed();

    Listener<> onPlayButtonPressedCallback;
};

} // namespace vorpex

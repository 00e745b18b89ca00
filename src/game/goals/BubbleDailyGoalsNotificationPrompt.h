#pragma once

#include "framework/goals/DOVDailyGoalsNotificationPrompt.h"

namespace vorpex
{

/// The invitation to reminders with a single button: closing the box declines.
class BubbleDailyGoalsNotificationPrompt : public DOVDailyGoalsNotificationPrompt
{
protected:
    DOVMessageBoxController* CreateMessageBox(Listener<> onDismissedCallback) override;
};

} // namespace vorpex

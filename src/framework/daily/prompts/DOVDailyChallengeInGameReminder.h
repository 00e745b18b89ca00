#pragma once

#include "core/managers/KESISaveable.h"
#include "platform/base/DateTime.h"

namespace vorpex
{

/// Reminds a player who is in the game anyway, ahead of the day's notification. At most once a day.
class DOVDailyChallengeInGameReminder : public KESISaveable
{
public:
    bool AttemptToShow();
    bool ShouldShow() const;
    void Show();

    void ListSaved(Saved& save) override;

private:
    DateTime lastDisplayedDate;
};

} // namespace vorpex

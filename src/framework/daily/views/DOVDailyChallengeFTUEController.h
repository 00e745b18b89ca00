#pragma once

#include "framework/ui/paged/DOVPaginatedPopupController.h"

namespace vorpex
{

/// The help that greets the first visit to the calendar. Its pages stand in its template.
class DOVDailyChallengeFTUEController : public DOVPaginatedPopupController
{
};

} // namespace vorpex

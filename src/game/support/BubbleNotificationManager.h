#pragma once

#include "services/notifications/KESNotificationManager.h"

namespace vorpex
{

/// The main scene's notification manager.
class BubbleNotificationManager : public KESNotificationManager
{
};

} // namespace vorpex

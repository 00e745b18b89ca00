#pragma once

#include "platform/services/RemoteConfigurationService.h"

#include <memory>

namespace vorpex
{

/// The server's values are the setting `services.remoteConfiguration`; it needs no network. As with the real
/// service, they count once activated, and then also in the next run. `services.remoteConfigurationBehaviour`
/// can be "fails" or "hangs".
std::unique_ptr<RemoteConfigurationService> MakeLocalRemoteConfiguration();

} // namespace vorpex

// What a player of the sample would complain about.
#pragma once

#include "../Watcher.h"

namespace vorpex
{

Watchers MakeSampleWatchers();

} // namespace vorpex

// What a player of the bubble shooter would complain about.
#pragma once

#include "../Watcher.h"

namespace vorpex
{

Watchers MakeLevelWatchers();    // the course of levels, and what stands over them
Watchers MakeTouchWatchers();    // shots and payments
Watchers MakeShownWatchers();    // what shows is what is so
Watchers MakeBoardWatchers();    // the bubbles
Watchers MakeProgressWatchers(); // what was reached is kept

} // namespace vorpex

// What a player of the bubble shooter would complain about.
#pragma once

#include "../Watcher.h"

namespace vorpex
{

Watchers MakeLevelWatchers();    // the course of levels, and what stands over them
Watchers MakeTouchWatchers();    // shots and payments
Watchers MakeShownWatchers();    // what shows is what is so
Watchers MakeBoardWatchers();    // the bubbles
Watchers MakeProgressWatchers(); // prize boxes and goals
Watchers MakeOwedWatchers();     // what the player has or is due, also after the next start

} // namespace vorpex

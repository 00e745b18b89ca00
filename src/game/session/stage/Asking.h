#pragma once

namespace vorpex
{

/// What opens without having been asked for, in the order in which it opens (game/ui/AskingQueue.h).
enum class Asking {
    Unsaved,       // not a question, but what the player does may be lost
    Startup,       // the terms, an update, an offer, or the goals whose reminder was tapped
    Instruction,   // in a level that goes on, when the program was closed before its first shot
    PrizeBox,      // on the map
    LevelStart,    // on the map; the daily bonus and new boosters open over it
    LevelEnd,      // over the results: the goals, or else an offer, a survey or a request to rate the game
    Notifications, // over the results
    NextLevel,     // not a question: on the map and the results, the way on shows once nothing else asks
};

} // namespace vorpex

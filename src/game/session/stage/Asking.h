#pragma once

namespace vorpex
{

/// Popups that open by themselves, in this order: see game/ui/AskingQueue.h.
enum class Asking {
    Unsaved,       // a warning that progress can't be saved
    Startup,       // the terms, an update, an offer, or the goals whose reminder was tapped
    Instruction,   // in a level that is resumed before its first shot
    PrizeBox,      // on the map
    Reopening,     // on the map, of the level popup that was open when the game was left
    LevelStart,    // on the map; the daily bonus and new boosters open over it
    LevelEnd,      // over the results: the goals, or else an offer, a survey or a request to rate the game
    Notifications, // over the results
    NextLevel,     // the buttons that lead on, once nothing else is waiting
};

} // namespace vorpex

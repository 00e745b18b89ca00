// Which tools hold work that lies in no file. Each tool has one piece of work, also while it is closed.
//
// Work that is handed to another tool and comes back goes on: the generator's level may be replaced by what
// the editor has made of it. Anything else in its place would lose it.
#pragma once

#include <string_view>

namespace vorpex::UnsavedWork
{

/// What a tool holds now, as a text that changes with it; empty when there is nothing to lose.
void Note(std::string_view tool, std::string_view work);

// Each of these tells something of what was noted last.

/// It has just been loaded from a file, or is a fresh start.
void NoteFresh(std::string_view tool);
/// It has been written to a file. The other tool's level from which it was made is safe with it.
void NoteSaved(std::string_view tool);
/// It was made anew, not out of the level that the tool was handed.
void NoteRemade(std::string_view tool);
/// The receiver takes a copy of the giver's, and notes it next.
void NoteHandedOver(std::string_view giver, std::string_view receiver);

/// Whether a tool's work would be lost if that of `source` took its place. A tool is its own source when it
/// loads a file or clears its board.
bool WouldBeLost(std::string_view tool, std::string_view source);

} // namespace vorpex::UnsavedWork

// Which tools hold work that would be lost. Each tool has one piece of work, also while it is closed.
//
// Work is safe while this very content lies in a file. The generator's is safe, too, while the editor holds a
// copy, but not the other way round: there, any phase changes it.
//
// A level that went to the other tool may be replaced by what has been made of it there. If the editor's
// level is lost by that, its "Undo" brings it back. The generator's gives way as it is, also to a file: in
// the editor, each change could be undone.
#pragma once

#include "engine/Forward.h"
#include "tools/scenes/common/WorkFile.h"

#include <string_view>

namespace vorpex::UnsavedWork
{

/// A level as the functions below know it. Both tools that share levels describe them by this.
std::string TextOf(const BubbleBoard& board, std::string_view generatorData);

/// Records a tool's current work, as a text that changes with it; empty when there is nothing to lose.
void Note(std::string_view tool, std::string_view work);
/// Records that the file contains this work of a tool. Work without a file stays safe: an empty board, or a
/// level of the picker's collection.
void NoteSafe(std::string_view tool, std::string_view work, const WorkFile& file);
/// Records that the receiver's next work is made from the giver's current work. Without a giver it is made
/// from none.
void NoteOrigin(std::string_view receiver, std::string_view giver = {});

/// Whether a tool's work would be lost if that of `source` took its place. A tool is its own source when it
/// loads a file or clears its board.
bool WouldBeLost(std::string_view tool, std::string_view source);

} // namespace vorpex::UnsavedWork

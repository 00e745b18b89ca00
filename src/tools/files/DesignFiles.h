// Levels, segments, placement definitions and logic tests as files. Any thread may call.
//
// A file loads whole or not at all, into a fresh record, so a damaged one can't harm the open work. A failure
// logs nothing: it leaves one sentence in `problem`, for the caller to show.
#pragma once

#include "engine/level/BubblePlacement.h"
#include "engine/level/Scoring.h"
#include "engine/solver/BoardLogicValidator.h"
#include "tools/files/DesignFolders.h"

namespace vorpex
{

/// A level or a segment. Its file is the level's text as the game reads it, with the generator's parameters
/// under a key of their own; a phase list written by hand needs only that key, "generatorParams".
struct LevelFile {
    BubbleBoard board{11, 6};
    std::string generatorData; // the text of a GeneratorParams; empty for a level drawn by hand
};

namespace DesignFiles
{

std::optional<LevelFile> LoadLevel(const Path& file, std::string& problem);
bool SaveLevel(const Path& file, const BubbleBoard& board, std::string_view generatorData,
               std::string& problem);
/// A level's text from a collection, another tool or a download, checked like a file. `source` names it in
/// the problem.
std::optional<BubbleBoard> ReadLevelText(std::string_view text, const std::string& source,
                                         std::string& problem);

/// Has at least one pattern.
std::optional<BubblePlacementDefinition> LoadPlacementDefinition(const Path& file, std::string& problem);
bool SavePlacementDefinition(const Path& file, const BubblePlacementDefinition& definition,
                             std::string& problem);

std::optional<BoardLogicValidator> LoadLogicTest(const Path& file, std::string& problem);
bool SaveLogicTest(const Path& file, const BoardLogicValidator& test, std::string& problem);

/// A name, a text or a broken number that stands in a record, or in the texts in it, but not in what is kept
/// of it.
std::optional<std::string> FindLoss(const Json& source, const Json& kept);

/// The game's scoring parameters, for programs without an asset library.
std::optional<ScoringValues> LoadScoringValues(std::string& problem);

} // namespace DesignFiles

} // namespace vorpex

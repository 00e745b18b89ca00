// The registry of all phases, and the operations that they share. Any thread may call.
//
// Beside the fixed phases there are composite ones, which their keys describe in full:
//     PickRandom_ExpandPhase#ContractPhase@                  one of the members; picks may be nested
//     ApplySegmentPhases_NAME, ApplySegmentOnly_NAME         a segment's phases, or its bubbles
//     SpecialObstaclesPlacement_ObstacleIron_TopHalf_NAME    one placement by a placement definition
#pragma once

#include "tools/generator/GeneratorState.h"

namespace vorpex::GeneratorPhases
{

inline constexpr char APPLY_SEGMENT_PHASES_KEY[] = "ApplySegmentPhases";
inline constexpr char APPLY_SEGMENT_ONLY_KEY[] = "ApplySegmentOnly";
inline constexpr char SPECIALS_OBSTACLES_PLACEMENT_KEY[] = "SpecialObstaclesPlacement";
inline constexpr char PICK_RANDOM_PHASE_KEY[] = "PickRandom";
inline constexpr char CLEAR_BOARD_PHASE_KEY[] = "ClearBoardPhase";
inline constexpr char STACK_PUSH_AND_CLEAR_PHASE_KEY[] = "StackPushAndClearPhase";
inline constexpr char SHIFT_UP_PHASE_KEY[] = "ShiftUpPhase";
inline constexpr char SHIFT_DOWN_PHASE_KEY[] = "ShiftDownPhase";
inline constexpr char SHIFT_LEFT_PHASE_KEY[] = "ShiftLeftPhase";
inline constexpr char SHIFT_RIGHT_PHASE_KEY[] = "ShiftRightPhase";
inline constexpr char SHIFT_UP_RIGHT_PHASE_KEY[] = "ShiftUpRightPhase";
inline constexpr char SHIFT_UP_LEFT_PHASE_KEY[] = "ShiftUpLeftPhase";
inline constexpr char SHIFT_DOWN_RIGHT_PHASE_KEY[] = "ShiftDownRightPhase";
inline constexpr char SHIFT_DOWN_LEFT_PHASE_KEY[] = "ShiftDownLeftPhase";
inline constexpr char ROTATE_RIGHT_PHASE_KEY[] = "RotateRightPhase";
inline constexpr char ROTATE_LEFT_PHASE_KEY[] = "RotateLeftPhase";
inline constexpr char MIRROR_HORIZ_PHASE_KEY[] = "MirrorHorizontalPhase";
inline constexpr char MIRROR_VERT_PHASE_KEY[] = "MirrorVerticalPhase";

// The registry. It builds itself when first asked.

/// A refresh makes all phases anew, in the colours of this thread's scene, and forgets the composite ones.
void SetupAllPhases(bool forceRefresh);
/// The fixed phases in the panel's order, then the composite ones that have been asked for.
PhaseList allPhases();
std::vector<PhaseGroup> phaseGroups();
/// The same object for the same key. Null, with an error in the log, for a key that describes no phase.
PhasePtr GetPhaseFromKey(std::string_view key);
PhasePtr FindPhaseThatStartsWith(std::string_view keyPrefix);

// Composite phases.

/// Empty for fewer than two phases.
std::string GetPhaseKeyForRandomPhaseList(const PhaseList& phases);
/// The members' keys; none for a key that isn't a whole, balanced pick.
std::vector<std::string> GetPhaseNameListFromRandomKey(std::string_view key);
std::string GetPrettyNameForPhase(const Phase& phase);

/// Segments that have nothing of the wanted kind, phases or bubbles, are left out.
std::vector<std::string> GetAllSegmentCatalogueFilenames(bool applyingSegmentOnly);
std::vector<std::string> GetAllPlacementDefinitionFilenames();
// Both note the segment in the board's `generatorSegmentsUsed`. One that is missing or damaged, or that would
// apply itself, logs one error and changes nothing.
/// Runs its phases, with the heights and colours in force, not its own.
void PerformApplySegmentPhases(BubbleBoard& board, const std::string& segmentFilename);
/// Lays its bubbles over the board.
void PerformApplySegmentOnly(BubbleBoard& board, const std::string& segmentFilename);
/// Has the scene ask for a placement definition, and run the phase: ("ObstacleIron", "TopHalf").
void PerformSpecialsObstaclesPlacement(const std::string& typeKeySuffix, const std::string& windowKeySuffix);

// This thread's state.

/// The override, else the scene's, else null: then there is no height limit, and all colours are active.
const GeneratorParams* GetParameters();
/// The lowest bubble's row, but at least the parameters' `minHeight`.
int GetLevelHeight(const BubbleBoard& board);
GeneratorState::LevelStack& levelStack();
/// Empties the level stack.
void Clear();

/// Ascending.
std::vector<int> GetActiveColorList();
/// Counts round and round through the active colours; the current colour when none is active.
int GetActiveColorFromIndex(std::uint64_t index);
/// The next active colour; the same one when none is active.
int GetNextColorInCycle(int colorIndex);
/// Moves the current colour on in the cycle.
void ChangeColor();

// Both leave an occupied cell, and one outside the board, alone.
/// A basic bubble of the current colour.
void CreateNewBubble(BubbleBoard& board, RowCol position);
/// A basic bubble takes the colour, unless that is negative.
void CreateNewBubble(BubbleBoard& board, const BubblePtr& bubble, int colorIndex);

// Operations that also serve outside their phases.

/// The free cells that line holes, which are closed on all sides.
std::vector<RowCol> GetAllInnerEdgeEmptyPositions(const BubbleBoard& board);
void PerformMirrorHoriz(BubbleBoard& board);
/// Rows keep their parity, so a lowest row that is odd is lost.
void PerformMirrorVert(BubbleBoard& board);
/// Clockwise by 60 degrees for each rotation, about the middle of the filled rows.
void PerformRotation(BubbleBoard& board, int numRotations);

} // namespace vorpex::GeneratorPhases

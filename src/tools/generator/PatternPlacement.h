// Puts special bubbles and obstacles where a designer's pattern fits the board.
#pragma once

#include "engine/level/BubblePlacement.h"

namespace vorpex
{

/// A band of the filled rows. None includes the roof row or the lowest one.
enum class PlacementWindow { EntireBoard, TopHalf, BottomHalf, TopThird, MiddleThird, BottomThird };

VORPEX_ENUM_NAMES(PlacementWindow, EntireBoard, TopHalf, BottomHalf, TopThird, MiddleThird, BottomThird);

namespace GeneratorPhases
{

/// Picks one of the patterns that fit, in any of their turns and mirrors, then one of its places, and puts
/// the type on its targets. False, and nothing changed, when none fits.
bool AttemptSpecialsObstaclesPlacement(BubbleBoard& board, BubbleType bubbleType,
                                       const BubblePlacementDefinition& placementDefinition,
                                       PlacementWindow placementWindow);

/// Whether all cells meet their conditions, and all targets lie on the board and in the window.
bool PositionMatchesPattern(const BubbleBoard& board, RowCol topLeftPatternPosOnBoard,
                            BubbleType typeBeingPlaced, const BubbleBoard& patternBoard,
                            PlacementWindow placementWindow);
/// One cell's condition, except for its colour.
bool BoardBubbleMatchesPatternBubble(const BubbleBoard& board, RowCol boardPosition,
                                     const BubblePlacementInfo& patternBubble, BubbleType typeBeingPlaced);
bool IsPositionInsidePlacementWindow(const BubbleBoard& board, RowCol position,
                                     PlacementWindow placementWindow);
/// A bubble replaces what is there. An effector becomes the only one of a basic bubble, which is made if need
/// be.
void PlaceBubbleType(BubbleBoard& board, BubbleType bubbleType, RowCol position);

} // namespace GeneratorPhases

} // namespace vorpex

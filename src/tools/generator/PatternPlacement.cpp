/*
 * Finds where a drawn pattern fits a board and puts a bubble type on its target cells. The
 * patterns are cloned into turned and mirrored candidates, each is tried at a range of anchors,
 * and one fitting pair is drawn and carried out. An anchor is the shift from pattern cell to board
 * cell, and matching and placing share one walk that applies it, so they agree on where a cell
 * lies. Matching first tests each cell alone, then looks for one colour A that suits the whole
 * pattern.
 */
#include "tools/generator/PatternPlacement.h"

#include "engine/RandomPicks.h"
#include "engine/level/BoardEdits.h"
#include "tools/generator/GeneratorPhases.h"

namespace vorpex::GeneratorPhases
{
namespace
{

/// Of a row's number divided by the lowest row's; both ends are excluded. In the order of PlacementWindow.
constexpr std::pair<float, float> WINDOW_BOUNDS[] = {{0, 1},      {0, 0.5f},        {0.5f, 1},
                                                     {0, 0.333f}, {0.333f, 0.666f}, {0.666f, 1}};

bool IsTarget(const Bubble& patternBubble)
{
    return patternBubble.HasEffectorOfBubbleType(BubbleType::PlacementTarget);
}

/// Calls `test(info, boardCell)` for the drawn cells of a pattern until it answers false.
template <class Test>
bool HoldsForAllPatternCells(const BubbleBoard& patternBoard, RowCol anchor, Test&& test)
{
    return std::ranges::all_of(patternBoard.bubbleGrid.GetEntriesList(), [&](const BubblePtr& bubble) {
        // Other bubbles on the pattern board set no condition, and passing over them is what makes
        // the static_cast below valid.
        if (bubble->GetBubbleType() != BubbleType::PlacementInfo)
            return true;
        // With row 1 short and row 2 long, anchor (1, 2) and pattern cell (1, 0) sum to (2, 2),
        // but their shifts of 2.5 and 0.5 cells make 3, so the column becomes 3.
        RowCol cell = bubble->position + anchor;
        // Two half cells to the right make a whole one.
        if (anchor.IsRowShort() && cell.IsRowLong())
            ++cell.col;
        return test(static_cast<const BubblePlacementInfo&>(*bubble), cell);
    });
}

bool MatchesColorA(const BubbleBoard& board, RowCol anchor, const BubbleBoard& patternBoard, int colorA)
{
    return HoldsForAllPatternCells(patternBoard, anchor, [&](const BubblePlacementInfo& info, RowCol cell) {
        const BubblePtr& bubble = board.GetBubbleAt(cell);
        const BubbleBasic* basic = bubble ? bubble->AsBasic() : nullptr;
        if (!basic)
            return info.canBeEmpty;
        // With colorA 3, a bubble of colour 3 passes unless its cell asks for not-A, and one of
        // colour 1 passes unless its cell asks for A.
        return basic->colorIndex == colorA ? !info.canBeNotColorA : !info.canBeColorA;
    });
}

/// The patterns with their turns and mirrors, except those without a target, which would place nothing.
std::vector<BubbleBoard> CandidatesOf(const BubblePlacementDefinition& definition)
{
    std::vector<BubbleBoard> candidates;
    for (const BubblePlacementPattern& pattern : definition.patterns) {
        // The reference holds only until the next copy, which may make the vector move its boards,
        // so each copy is turned or mirrored at once.
        const auto addCopy = [&]() -> BubbleBoard& { return candidates.emplace_back(pattern.board.Clone()); };
        addCopy();
        int numRotations = 0;
        for (const bool isEnabled :
             {pattern.rotation60Enabled, pattern.rotation120Enabled, pattern.rotation180Enabled,
              pattern.rotation240Enabled, pattern.rotation300Enabled}) {
            // Counts disabled turns too, because the place in the list gives the number of 60
            // degree steps: 180 degrees is third, so 3.
            ++numRotations;
            if (isEnabled)
                PerformRotation(addCopy(), numRotations);
        }
        if (pattern.mirrorHorizEnabled)
            PerformMirrorHoriz(addCopy());
        if (pattern.mirrorVertEnabled)
            PerformMirrorVert(addCopy());
    }
    // A candidate without a target could otherwise be drawn, and the caller would report success
    // with nothing placed.
    std::erase_if(candidates, [](const BubbleBoard& candidate) {
        return std::ranges::none_of(candidate.bubbleGrid.GetEntriesList(), [](const BubblePtr& bubble) {
            return bubble->GetBubbleType() == BubbleType::PlacementInfo && IsTarget(*bubble);
        });
    });
    return candidates;
}

std::vector<RowCol> FindAnchors(const BubbleBoard& board, BubbleType type, const BubbleBoard& patternBoard,
                                PlacementWindow window)
{
    int lastRow = GetLevelHeight(board) + 1;
    if (const GeneratorParams* parameters = GetParameters())
        lastRow = std::min(lastRow, parameters->maxHeight);
    std::vector<RowCol> anchors;
    // Starts where the pattern's highest row meets row 0. Columns start below zero because the
    // drawn cells may lie right of the pattern's origin: 11 columns give shifts from -10 to 10.
    for (int row = -patternBoard.bubbleGrid.GetHighestRow(); row <= lastRow; ++row) {
        for (RowCol anchor(row, 1 - board.numCols); anchor.col < board.numCols; ++anchor.col) {
            const BubblePtr& there = board.GetBubbleAt(anchor);
            if ((!there || there->GetBubbleType() != type) &&
                PositionMatchesPattern(board, anchor, type, patternBoard, window))
                anchors.push_back(anchor);
        }
    }
    return anchors;
}

void ReplacePlacementTargets(RowCol anchor, BubbleBoard& board, const BubbleBoard& patternBoard,
                             BubbleType type, const BubblePlacementDefinition& definition)
{
    bool& areCagesOpen = GeneratorState::Current().booleanBubbleState;
    // Flips once per call, whatever the type, so cages of one call share a state and a twin placed
    // by a second call gets the opposite one.
    areCagesOpen = !areCagesOpen;
    const auto place = [&](RowCol cell) {
        PlaceBubbleType(board, type, cell);
        if (type == BubbleType::ObstacleBoolean)
            board.GetBubbleAt(cell)->GetEffector<BubbleEffectorBoolean>()->canBeMatched = areCagesOpen;
    };
    HoldsForAllPatternCells(patternBoard, anchor, [&](const BubblePlacementInfo& info, RowCol cell) {
        if (IsTarget(info)) {
            place(cell);
            if (definition.symmetryType == PlacementSymmetryType::ForcedVertical)
                place(MirrorCellOf(board, cell));
        }
        return true;
    });
}

} // namespace

bool AttemptSpecialsObstaclesPlacement(BubbleBoard& board, BubbleType bubbleType,
                                       const BubblePlacementDefinition& placementDefinition,
                                       PlacementWindow placementWindow)
{
    std::vector<BubbleBoard> candidates = CandidatesOf(placementDefinition);
    // Points into candidates, which must not grow from here on. Each fitting candidate enters once
    // with one drawn anchor, so a pattern with 50 places has no more entries than one with a
    // single place.
    std::vector<std::pair<BubbleBoard*, RowCol>> fits;
    for (BubbleBoard& candidate : candidates)
        if (const auto anchors = FindAnchors(board, bubbleType, candidate, placementWindow); !anchors.empty())
            fits.emplace_back(&candidate, SelectRandom(anchors));
    if (fits.empty())
        return false;
    const auto [pattern, anchor] = SelectRandom(fits);
    ReplacePlacementTargets(anchor, board, *pattern, bubbleType, placementDefinition);

    if (placementDefinition.symmetryType == PlacementSymmetryType::AttemptVertical) {
        // Mirrors the candidate, which is a clone, so the definition stays as drawn. The shift is
        // mirrored too: column 2 in a short row means 2.5 cells right, so the twin gets column -3,
        // 2.5 cells left.
        GetPhaseFromKey(MIRROR_HORIZ_PHASE_KEY)->ExecuteOnBoard(*pattern);
        // An anchor in a short row moves the pattern half a cell further right, so its twin goes further
        // left.
        const RowCol twin(anchor.row, -anchor.col - anchor.IsRowShort());
        // Judged on the board with the first placement already in it. A twin that does not fit is
        // left out, and the result is still true.
        if (PositionMatchesPattern(board, twin, bubbleType, *pattern, placementWindow))
            ReplacePlacementTargets(twin, board, *pattern, bubbleType, placementDefinition);
    }
    return true;
}

bool PositionMatchesPattern(const BubbleBoard& board, RowCol topLeftPatternPosOnBoard,
                            BubbleType typeBeingPlaced, const BubbleBoard& patternBoard,
                            PlacementWindow placementWindow)
{
    bool hasColorA = false;
    const auto fits = [&](const BubblePlacementInfo& info, RowCol cell) {
        hasColorA |= info.canBeColorA;
        // A target that accepts anything would otherwise match outside the board.
        if (IsTarget(info) &&
            !(HasCell(board, cell) && IsPositionInsidePlacementWindow(board, cell, placementWindow)))
            return false;
        return BoardBubbleMatchesPatternBubble(board, cell, info, typeBeingPlaced);
    };
    if (!HoldsForAllPatternCells(patternBoard, topLeftPatternPosOnBoard, fits))
        return false;
    if (!hasColorA)
        return true;
    // One colour has to suit all cells at once, so each is tried over the whole pattern.
    for (int color = 0; color < BubbleBoard::NUM_COLORS; ++color)
        if (MatchesColorA(board, topLeftPatternPosOnBoard, patternBoard, color))
            return true;
    return false;
}

bool BoardBubbleMatchesPatternBubble(const BubbleBoard& board, RowCol boardPosition,
                                     const BubblePlacementInfo& patternBubble, BubbleType typeBeingPlaced)
{
    const BubblePlacementInfo& info = patternBubble;
    // Colour cells pass whatever they hold, since one cell cannot tell which colour A is.
    if (info.CanBeAnything() || info.canBeColorA || info.canBeNotColorA)
        return true;
    if (const BubblePtr& bubble = board.GetBubbleAt(boardPosition)) {
        const bool isSelf =
            bubble->GetBubbleType() == typeBeingPlaced || bubble->HasEffectorOfBubbleType(typeBeingPlaced);
        return (info.canBeBasic && bubble->IsBasicBubble() && bubble->effectors.empty()) ||
               (info.canBeSelf && isSelf) || (info.canBeSpecial && bubble->IsSpecialBubble()) ||
               (info.canBeObstacle && bubble->IsObstacleBubble());
    }
    // Reached for cells without a bubble. With 11 columns, a long row has its walls at -1 and 11,
    // a short one at -1 and 10.
    const int rowLength = board.numCols - boardPosition.IsRowShort();
    const bool isInWall = boardPosition.col == -1 || boardPosition.col == rowLength;
    return (info.canBeEmpty && board.IsValid(boardPosition)) || (info.canBeSideWall && isInWall);
}

bool IsPositionInsidePlacementWindow(const BubbleBoard& board, RowCol position,
                                     PlacementWindow placementWindow)
{
    const int lowestRow = board.bubbleGrid.GetLowestRow();
    // Without this the ratio below would divide by 0.
    if (lowestRow == 0)
        return false;
    // With a lowest row of 8, row 4 gives 0.5, which is in MiddleThird but in neither half.
    const float ratio = static_cast<float>(position.row) / static_cast<float>(lowestRow);
    const auto [lower, upper] = WINDOW_BOUNDS[static_cast<int>(placementWindow)];
    return lower < ratio && ratio < upper;
}

void PlaceBubbleType(BubbleBoard& board, BubbleType bubbleType, RowCol position)
{
    if (!HasCell(board, position))
        return;
    const BubblePtr& there = board.GetBubbleAt(position);
    // A basic bubble passes its colour on, so it is read before SetBubble replaces the bubble.
    const int color = there && there->IsBasicBubble() ? there->AsBasic()->colorIndex
                                                      : board.GetMostCommonNeighborColor(position);
    // Types that are effectors get a new host, so the old bubble's effectors are gone. A type that
    // yields neither effector nor bubble leaves the cell alone.
    if (const BubbleEffectorPtr effector = BubbleEffector::NewEffectorOfBubbleType(bubbleType)) {
        const auto host = std::make_shared<BubbleBasic>(position, color);
        host->AddEffector(effector);
        board.SetBubble(host);
    } else if (const BubblePtr bubble = Bubble::NewBubbleOfBubbleType(bubbleType, position, color)) {
        board.SetBubble(bubble);
    }
}

} // namespace vorpex::GeneratorPhases

/*
 * Keeps at most one aim path in view. A request to show tests the lines in list order, takes the
 * first that fits the board and the loaded shot, and hides the others. The chosen index is
 * remembered, so that the later check needs to look at that line alone. Init has to come first,
 * because the other methods use the entries without a null test.
 */
#include "game/shooter/BubbleGuidedTutorialController.h"

#include "engine/level/BubbleBoard.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/scene/Describe.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(BubbleGuidedTutorialController);

/// -1 while there is no bubble.
static int LowestOccupiedRow()
{
    const BubbleBoard* board = BubbleGameLogic::instance->ActiveBoardModel();
    return board ? board->bubbleGrid.GetLowestRow() : -1;
}

void BubbleGuidedTutorialController::Init()
{
    std::erase(guideLines, nullptr);
    for (const auto& line : guideLines) {
        line->Init();
        line->Hide(false);
    }
    currentGuideLineIndex = 0;
}

void BubbleGuidedTutorialController::DoUpdate(const KESTimeVals& timeVals)
{
    for (const auto& line : guideLines)
        line->DoUpdate(timeVals);
}

void BubbleGuidedTutorialController::ShowCurrentGuideLine(bool animate)
{
    const int row = LowestOccupiedRow();
    // The row test stands first, so a shot is tried out only for lines the board still reaches.
    // With the lowest row at 7, a limit of 9 is passed over and a limit of 7 qualifies. If none
    // fits, `current` is the end and the loop below hides every line.
    const auto current = std::find_if(guideLines.begin(), guideLines.end(), [row](const auto& line) {
        return row >= line->GuideRowLimit() && line->FollowLoadedShot();
    });
    for (auto line = guideLines.begin(); line != guideLines.end(); ++line) {
        if (line != current) {
            (*line)->Hide(animate);
            continue;
        }
        currentGuideLineIndex = static_cast<int>(line - guideLines.begin());
        (*line)->Show(animate);
    }
}

void BubbleGuidedTutorialController::HideCurrentGuideLineIfNecessary(bool animate)
{
    if (guideLines.empty())
        return;
    BubbleGuidedTutorialGuideLine& current = *guideLines[currentGuideLineIndex];
    if (LowestOccupiedRow() < current.GuideRowLimit())
        current.Hide(animate);
}

void BubbleGuidedTutorialController::HideAllGuideLines(bool animate)
{
    for (const auto& line : guideLines)
        line->Hide(animate);
}

void BubbleGuidedTutorialController::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, guideLines);
}

} // namespace vorpex

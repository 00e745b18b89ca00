#include "game/shooter/BubbleGuidedTutorialController.h"

#include "engine/level/BubbleBoard.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/scene/Describe.h"

#include <algorithm>

namespace vorpex
{
namespace
{
VORPEX_COMPONENT(BubbleGuidedTutorialController);

/// -1 while there is no bubble.
int LowestOccupiedRow()
{
    const BubbleBoard* board = BubbleGameLogic::instance->ActiveBoardModel();
    return board ? board->bubbleGrid.GetLowestRow() : -1;
}
} // namespace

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

void BubbleGuidedTutorialController::ShowCurrentGuideLine(bool argAnimate)
{
    const int row = LowestOccupiedRow();
    const auto current = std::find_if(guideLines.begin(), guideLines.end(), [row](const auto& line) {
        return row >= line->GuideRowLimit() && line->FollowLoadedShot();
    });
    for (auto line = guideLines.begin(); line != guideLines.end(); ++line) {
        if (line != current) {
            (*line)->Hide(argAnimate);
            continue;
        }
        currentGuideLineIndex = static_cast<int>(line - guideLines.begin());
        (*line)->Show(argAnimate);
    }
}

void BubbleGuidedTutorialController::HideCurrentGuideLineIfNecessary(bool argAnimate)
{
    if (guideLines.empty())
        return;
    BubbleGuidedTutorialGuideLine& current = *guideLines[currentGuideLineIndex];
    if (LowestOccupiedRow() < current.GuideRowLimit())
        current.Hide(argAnimate);
}

void BubbleGuidedTutorialController::HideAllGuideLines(bool argAnimate)
{
    for (const auto& line : guideLines)
        line->Hide(argAnimate);
}

void BubbleGuidedTutorialController::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, guideLines);
}

} // namespace vorpex

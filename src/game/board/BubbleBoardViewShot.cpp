// What a shot did, on the screen.
#include "game/board/BubbleBoardView.h"

namespace vorpex
{

void BubbleBoardView::PerformBubbleShotAnimationSequence(const BoardActionList& argActionList,
                                                         const BubbleBoard& argPrevBoardState)
{
    SyncBoardWithModel();
    SessionBoard::PerformBubbleShotAnimationSequence(argActionList, argPrevBoardState);
}

} // namespace vorpex

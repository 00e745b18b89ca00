// Which popup may open by itself, and when.
#include "game/ui/BubbleUIManager.h"

#include "core/ui/KESUIManager.h"
#include "game/popups/level/BubbleResultsScreenController.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/device/Input.h"

namespace vorpex
{

// Decides whether a popup that wants to open unprompted gets its turn. Ask puts a request into the
// asking queue, and the place is checked by IsPlaceFor only when the request is answered, so a
// request answered on the wrong screen doesn't open. HasRoomToAsk judges the moment instead: the
// stack, the level, the screens, ads and touches.
void BubbleUIManager::Ask(Asking what, Listener<> open)
{
    asking.Add(what, {*this, [this, what, open] {
                          if (IsPlaceFor(what))
                              open();
                      }});
}

bool BubbleUIManager::IsPlaceFor(Asking what) const
{
    switch (what) {
    case Asking::Unsaved:
    case Asking::Startup:
        return true;
    case Asking::Instruction:
        return BubbleGameLogic::instance->IsGameInProgress();
    case Asking::PrizeBox:
    case Asking::Reopening:
    case Asking::LevelStart:
        return BubbleScreenController::instance()->IsSagaMapCurrent();
    case Asking::LevelEnd:
    case Asking::Notifications:
        return IsShowingUI<BubbleResultsScreenController>();
    case Asking::NextLevel:
        // Results ask for this on their own screen, but the map will do as well.
        return BubbleScreenController::instance()->IsSagaMapCurrent() ||
               IsShowingUI<BubbleResultsScreenController>();
    }
    return false;
}

bool BubbleUIManager::HasRoomToAsk() const
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    const BubbleScreenController& screens = *BubbleScreenController::instance();
    // Results at rest leave the stack free. Other views don't, because IsResultsScreenInputBlocked
    // is true unless the results screen is on top.
    const bool isStackFree = !IsViewDisplayed() || !IsResultsScreenInputBlocked();
    // Once a level has ended, its own popup comes first.
    const bool isLevelAtRest =
        session.IsGameInProgress() ? session.CanShoot() : IsViewDisplayed() || screens.IsSagaMapCurrent();
    return isStackFree && isLevelAtRest && !screens.IsBetweenStates() && !IsAnAdShowing() &&
           Input::Touches().empty();
}

} // namespace vorpex

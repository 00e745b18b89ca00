/*
 * Turns touches into aiming and firing for the current session. Init subscribes the three
 * handlers; a touch must begin on the open playfield, is judged again with each move, and fires on
 * release through TryLaunchBullet. The flags carry that judgement from one handler to the next and
 * are cleared at the end of the touch.
 */
#include "game/session/BubbleInputProcessor.h"

#include "core/device/KESAppScreenManager.h"
#include "core/device/KESInputManager.h"
#include "core/ui/KESUIManager.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/stage/SessionPlayfield.h"
#include "game/session/stage/SessionShooter.h"
#include "platform/device/Input.h"
#include "platform/scene/World.h"
#include "platform/ui/EventSystem.h"
#include "services/ads/KESAdManager.h"

#include <algorithm>

namespace vorpex
{

void BubbleInputProcessor::Init()
{
    // The first handler stands for all three, so calling this again doesn't subscribe them twice.
    const Ref<KESInputManager> input = KESInputManager::instance;
    if (!input || input->onTouchStarted.Contains(Bind<&BubbleInputProcessor::OnTouchStarted>()))
        return;
    isTouching = isPerformingValidTouch = false; // a touch may have been cut off when the last scene ended
    input->onTouchStarted += Bind<&BubbleInputProcessor::OnTouchStarted>();
    input->onTouchHappening += Bind<&BubbleInputProcessor::OnTouchHappening>();
    input->onTouchEnded += Bind<&BubbleInputProcessor::OnTouchEnded>();
}

bool BubbleInputProcessor::IsBoardCovered()
{
    const Ref<KESUIManager> views = KESUIManager::instance;
    const Ref<KESAdManager> ads = KESAdManager::instance;
    return (views && views->IsViewDisplayed()) || (ads && ads->ShouldIgnoreInputBelowAd()) ||
           !World::Current().HasFocus();
}

// True also means that the session exists, which OnTouchEnded relies on when it dereferences the
// instance.
bool BubbleInputProcessor::CanProcessTouches()
{
    const Ref<BubbleGameLogic> session = BubbleGameLogic::instance;
    return session && !IsBoardCovered() && session->CanShoot();
}

// Dereferences the session unchecked, so callers must have made sure that there is one.
bool BubbleInputProcessor::IsScreenPositionBlocked(Vector2 point)
{
    const SessionPlayfield& playfield = BubbleGameLogic::instance->Playfield();
    const Ref<KESAppScreenManager> screenManager = KESAppScreenManager::instance;
    const bool isInSafeArea = !screenManager || screenManager->GetSafeAreaRect().Contains(point);
    return !(isInSafeArea && playfield.IsScreenPointWithinPlayfieldInputArea(point) &&
             !playfield.IsScreenPointBlockedByHeader(point) &&
             !playfield.IsScreenPointBlockedByButtons(point));
}

void BubbleInputProcessor::OnTouchStarted(Vector2 point)
{
    if (!BubbleGameLogic::instance)
        return;
    if (const Ref<KESAdManager> ads = KESAdManager::instance)
        ads->OnTouchCheckCancelAdShowing(); // an ad that really covers the game would have taken this touch
    isTouching = true;
    // Kept apart from isPerformingValidTouch: a touch that begins while a shot is still animating
    // can't aim yet, but becomes valid in OnTouchHappening once CanShoot allows it.
    beganOnPlayfield =
        !IsBoardCovered() && !EventSystem::IsInterfaceAt(point) && !IsScreenPositionBlocked(point);
    if (!beganOnPlayfield || !CanProcessTouches())
        return;
    isPerformingValidTouch = true;
    lastValidTouchPosition = point;
}

void BubbleInputProcessor::OnTouchHappening(Vector2 point)
{
    if (!BubbleGameLogic::instance)
        return;
    isTouching = true;
    BubbleGameLogic& session = *BubbleGameLogic::instance;
    // Judged afresh on each move, so dragging onto the swap circle suspends the aim and dragging
    // back resumes it.
    isPerformingValidTouch = beganOnPlayfield && CanProcessTouches() &&
                             session.Playfield().IsScreenPointWithinPlayfieldInputArea(point) &&
                             !session.Shooter().IsScreenPointBlockedBySwapCircle(point);
    if (isPerformingValidTouch)
        lastValidTouchPosition = point;
}

static bool WasTouchTakenAway()
{
    const std::vector<Touch>& touches = Input::Touches();
    const auto touch = std::ranges::find(touches, false, &Touch::isTaken); // the one that aims
    // If touches exist but all are taken, the aiming one was taken too. An empty list counts as a
    // normal release.
    return touch == touches.end() ? !touches.empty() : touch->phase == TouchPhase::Cancelled;
}

void BubbleInputProcessor::OnTouchEnded(Vector2 point)
{
    isTouching = false;
    if (CanProcessTouches()) {
        lastValidTouchPosition = point;
        if (isPerformingValidTouch && !WasTouchTakenAway())
            BubbleGameLogic::instance->TryLaunchBullet();
    }
    // Cleared even when no shot was possible, so the next touch must qualify by itself.
    beganOnPlayfield = false;
    isPerformingValidTouch = false;
}

} // namespace vorpex

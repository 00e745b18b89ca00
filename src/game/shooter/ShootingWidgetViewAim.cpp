// From the player's finger to the angle that fires.
#include "game/shooter/ShootingWidgetView.h"

#include "core/tween/KESTweenerBase.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BubbleBoard.h"
#include "game/board/BubbleBoardView.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/BubbleInputProcessor.h"
#include "game/shooter/BubbleFingerSwipeHintEffect.h"
#include "game/shooter/BubbleSwapTutorialController.h"
#include "game/shooter/GuideLineView.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/draw/Camera.h"
#include "platform/scene/World.h"

#include <cmath>

namespace vorpex
{

// Both ends count: -90 ± 75 allows -165 to -15. The value 0, which stands for no aim, lies
// outside, so a reset angle is refused without a flag of its own.
bool ShootingWidgetView::IsWithinAngleLimits(float angle)
{
    return angle >= MIN_SHOOTING_ANGLE_UP && angle <= MAX_SHOOTING_ANGLE_UP;
}

float ShootingWidgetView::GetTrueShootingAngle(Vector2 screenPosition, Vector3 origin)
{
    constexpr float DEGREES_PER_RADIAN = 57.29578f;
    const Camera& camera = BubbleGameplayScreen::instance()->ScreenCamera();
    const Vector3 offset = camera.ScreenToWorld(screenPosition) - origin;
    // The minus turns atan2's counterclockwise angles into the widget's: a point straight above
    // gives 90, hence -90, and one straight below gives +90. Positive results therefore mean below
    // the shooter.
    return std::atan2(offset.y, offset.x) * -DEGREES_PER_RADIAN;
}

float ShootingWidgetView::GetModifiedShootingAngle(float angle) const
{
    // Works in double so that the scaling adds no float error. Halves go to the even neighbour in
    // the default rounding mode: -72.5 in whole steps becomes -72.
    const auto round = [](double value, double steps) { return std::nearbyint(value * steps) / steps; };
    switch (precisionMode) {
    case ShotPrecisionMode::Regular:
        break;
    case ShotPrecisionMode::HalfDecimal:
        // Two steps per degree: -72.3 becomes -144.6, then -145, then -72.5.
        return static_cast<float>(round(angle, 2));
    case ShotPrecisionMode::Rounding:
        // A limit of 1 gives ten steps per degree, so -72.34 becomes -72.3; a limit of 0 leaves
        // whole degrees.
        return static_cast<float>(round(angle, std::pow(10.0, roundingDecimalLimit)));
    }
    return angle;
}

ShootingWidgetView::LandingPath ShootingWidgetView::GetGuideLineLandingPath(float angle)
{
    BubbleGameLogic& session = *BubbleGameLogic::instance;
    if (!session.ActiveBoardModel() || !session.CurrentBulletModel())
        return {};
    // Lets the board work out the launch in aim mode and picks the landing and the path from its
    // answer. The list belongs to the board, but the results share ownership of their actions, so
    // one result can still be used after the next call.
    const BoardActionList& requests = session.ActiveBoardModel()->ExecuteBoardAction(
        std::make_shared<BoardActionBubbleLaunch>(session.CurrentBulletModel(), angle), MoveMode::Aim);
    return {requests.FindFirstOfType<BoardActionBubbleLand>(),
            requests.FindFirstOfType<BoardActionBulletBubblePath>()};
}

void ShootingWidgetView::DoUpdate(const KESTimeVals& timeVals)
{
    swapTutorialController->UpdateSwapTutorialPulseAnimation();
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    if (!session.IsGameInProgress())
        return;

    const Vector3 origin = BubbleBoardView::GetVorpexOrigin();
    // The true angle is kept beside the folded aim: a finger at 100, below the shooter, aims at
    // -80, the opposite way, yet 100 still fails the limits. A finger at 10 aims at -170.
    trueShootingAngle = GetTrueShootingAngle(BubbleInputProcessor::lastValidTouchPosition, origin);
    // Below the shooter the aim turns round. The true angle shows that nothing may be fired from there.
    const float aim = trueShootingAngle > 0 ? -std::fabs(180 - trueShootingAngle) : trueShootingAngle;

    if (BubbleInputProcessor::isTouching && session.CanShoot()) {
        const float rounded = GetModifiedShootingAngle(aim);
        // Worked out once for the rounded angle and shared by the guide line and the angle that
        // fires, so both speak of the same landing.
        const LandingPath fired = GetGuideLineLandingPath(rounded);
        if (BubbleInputProcessor::isPerformingValidTouch && IsTrueShotAngleValid()) {
            ShowGuideLine(aim, fired);
            fingerSwipeHintEffect->Hide();
            if (const Ref<BubbleUIManager> ui = BubbleUIManager::gameInstance())
                ui->StopMovesLeftWarningSequence();
        } else {
            guideLineView->TurnOffGuideLine();
        }
        // Also runs when the line is hidden, so that an aim beyond the limits clears the angle
        // instead of leaving the last good one.
        UpdateCurrentShootingAngle(rounded, fired, timeVals.deltaGameTime);
    } else if (fingerSwipeHintEffect->IsAnimating()) {
        // With no shot being aimed, the line follows the hint's moving finger.
        guideLineView->UpdateGuideLine(fingerSwipeHintEffect->AnimationPosition(),
                                       fingerSwipeHintEffect->guideLineOffsetDistance);
    } else {
        guideLineView->TurnOffGuideLine();
    }
}

void ShootingWidgetView::ShowGuideLine(float aim, const LandingPath& fired)
{
    // A second path, for the finger's unrounded angle, is combined with the one that fires. The
    // landing comes from the rounded shot alone, so the line's end marks the cell that this angle
    // hits.
    const LandingPath aimed = GetGuideLineLandingPath(aim);
    if (!aimed.path || !fired.path) {
        guideLineView->TurnOffGuideLine();
        return;
    }
    guideLineView->UpdateGuideLine(
        fired.land.get(), BoardActionBulletBubblePath(GetGuidePath(aimed.path->path, fired.path->path)), aim);
}

// The angle given is the folded, rounded one, so it can pass the limits when the finger's own
// doesn't: 100 folds to -80. The firing angle is then still updated, but no cells are marked.
void ShootingWidgetView::UpdateCurrentShootingAngle(float angle, const LandingPath& fired, float frameSeconds)
{
    if (!IsWithinAngleLimits(angle)) {
        StopAimingAtCells();
        return;
    }
    currentShootingAngle = stickyAim.Aim(fired.land ? fired.land->position : RowCol::INVALID, angle,
                                         frameSeconds, World::Current().Time().gameSinceStart);
    // When the sticky aim holds another angle than the finger's, the marked cells must match that one.
    if (IsTrueShotAngleValid())
        UpdatePowerUpEffectArea(
            currentShootingAngle == angle ? fired.land : GetGuideLineLandingPath(currentShootingAngle).land);
    else
        BubbleBoardView::instance->DisableGuideEffectArea();
}

void ShootingWidgetView::UpdatePowerUpEffectArea(const std::shared_ptr<BoardActionBubbleLand>& land)
{
    BubbleBoardView& board = *BubbleBoardView::instance;
    // Cells are marked only for an active power-up under a valid touch; otherwise the marks of an
    // earlier frame are taken away.
    if (!IsWithinAngleLimits(currentShootingAngle) ||
        !BubbleInventoryManager::instance->IsAnyPowerUpActive() ||
        !BubbleInputProcessor::isPerformingValidTouch) {
        board.DisableGuideEffectArea();
        return;
    }
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    BulletBubble& bullet = *session.CurrentBulletModel();
    const RowCol landing = land ? land->position : RowCol::INVALID;
    std::vector<RowCol> cells =
        bullet.GetAffectedArea(*session.ActiveBoardModel(), landing, currentShootingAngle);
    // The landing cell is marked only when no guide bubble already stands in it. A laser flies
    // straight on, so it has no such cell to mark.
    if (land && !guideLineView->guideBubbleEnabled && bullet.GetBulletType() != BulletBubbleType::Laser)
        cells.push_back(landing);
    board.EnableGuideEffectArea(cells);
}

void ShootingWidgetView::StopAimingAtCells()
{
    // Forgets the held cell and angle, so that the next touch doesn't stick to the aim of the last
    // one.
    stickyAim.Clear();
    currentShootingAngle = 0;
    BubbleBoardView::instance->DisableGuideEffectArea();
}

void ShootingWidgetView::ResetInputData()
{
    // Makes the true angle invalid until the next update of a running game works it out again from
    // the last valid touch.
    trueShootingAngle = 0;
    guideLineView->TurnOffGuideLine();
    StopAimingAtCells();
}

} // namespace vorpex

/*
 * Places the shooter and bumper for the tool's present board and draws where a shot would go. The
 * dots are made once in OnCreated; each new guide line hides them all and then places the ones it
 * needs, so nothing of an earlier aim stays visible. A normal shot gets its path and landing place
 * from a launch run on the board in aiming mode, while the laser's edges are plain geometry from
 * the shooter's origin. Positions on the board pass through the tool's conversions before they
 * reach a transform.
 */
#include "tools/scenes/validator/ValidatorShotView.h"

#include "engine/actions/BoardActions.h"
#include "platform/base/Numbers.h"
#include "tools/scenes/common/AnimationController.h"
#include "tools/scenes/common/BubbleToolsDefinitions.h"

namespace vorpex
{

VORPEX_COMPONENT(ValidatorShotView);

void ValidatorShotView::OnCreated()
{
    for (int i = 0; i < GUIDE_DOT_POOL_SIZE; ++i)
        poolOfGuideDots.emplace_back(guideDotTemplate->Instantiate(guideDotContainer.Get()));
    shooter->GetTransform().SetLocalScale(tool->BUBBLE_DIAMETER());
    guideBubble->GetTransform().SetLocalScale(tool->BUBBLE_DIAMETER());
    HideGuideLine();
}

Vector3 ValidatorShotView::ShooterOrigin() const
{
    return tool->ConvertBubbleSpaceToWorldPos(tool->gameBoard.GetBubbleSpaceShooterOrigin());
}

// Only the bumper's height changes. The shooter starts from where it stands now, so a move that
// interrupts another goes on without a jump, towards a target fixed at this call.
void ValidatorShotView::PlaceShooter(float seconds)
{
    Vector3 bumper = bumperTransform->Position();
    bumper.y = tool->ConvertBubbleSpaceToWorldPos({0, tool->gameBoard.GetBubbleSpaceBumperHeight()}).y;
    bumperTransform->SetPosition(bumper);

    const Vector3 from = shooter->GetTransform().Position();
    const Vector3 to = ShooterOrigin();
    // Each call takes a new number, and callbacks with an older one do nothing. A jump runs
    // through the same function, so it also stops an animation under way. From t = 1 on the exact
    // target is used, whatever the easing curve returns there.
    const auto move = [this, from, to, number = ++numShooterMoves](float t) {
        if (number == numShooterMoves)
            shooter->GetTransform().SetPosition(
                t >= 1 ? to : Lerp(from, to, BubbleToolsControllerBase::ExpoInOut(t)));
    };
    if (seconds > 0)
        AnimationController::Animate(seconds, 0, {*this, move});
    else
        move(1);
}

void ValidatorShotView::ShowBullet(BulletBubbleType type, int colorIndex)
{
    shooter->sprite = guideBubble->sprite = tool->definitions->GetTextureForBulletType(type, colorIndex);
}

// The guide line.

void ValidatorShotView::HideGuideLine()
{
    for (const Ref<SceneObject>& dot : poolOfGuideDots)
        dot->SetActive(false);
    guideBubble->Object().SetActive(false);
}

void ValidatorShotView::ShowGuideLine(BulletBubbleType type, float angle)
{
    HideGuideLine();
    if (type == BulletBubbleType::Laser)
        UpdateGuideLineLaser(angle);
    else
        UpdateGuideLineNormal(angle);
}

// `index` must be below GUIDE_DOT_POOL_SIZE. The given depth is dropped: all dots lie at z = -1.
void ValidatorShotView::ShowDot(int index, Vector3 position)
{
    poolOfGuideDots[index]->SetActive(true);
    poolOfGuideDots[index]->GetTransform().SetPosition({position.x, position.y, -1});
}

void ValidatorShotView::UpdateGuideLineNormal(float angle)
{
    // Diameters; on a path too long for the pool the dots lie further apart.
    constexpr float DOT_SPACING = 0.3f;

    const auto launch =
        std::make_shared<BoardActionBubbleLaunch>(std::make_shared<BulletBubbleBasic>(0), angle);
    const BoardActionList& requests = tool->gameBoard.ExecuteBoardAction(launch, MoveMode::Aim);
    if (const auto path = requests.FindFirstOfType<BoardActionBulletBubblePath>()) {
        // A path of 12.1 diameters gets 40 dots; one of 90 would need about 300 and gets the
        // pool's 200. The shares run from 0 to 1, so the first and last dots mark the path's two
        // ends. With a single dot, the lower limit of 1 on the divisor prevents 0 / 0.
        const int numDots = std::min(ToInt(path->GetTotalDistance(false) / DOT_SPACING), GUIDE_DOT_POOL_SIZE);
        for (int i = 0; i < numDots; ++i) {
            const float share = static_cast<float>(i) / static_cast<float>(std::max(numDots - 1, 1));
            ShowDot(i, tool->ConvertBubbleSpaceToWorldPos(path->GetPointAtTimeOnPath(share, false).point));
        }
    }
    // Without a landing in the list the guide bubble stays hidden, as HideGuideLine left it.
    if (const auto landing = requests.FindFirstOfType<BoardActionBubbleLand>()) {
        guideBubble->Object().SetActive(true);
        guideBubble->GetTransform().SetPosition(tool->GetPositionForGridCoordinates(landing->position));
    }
}

// Uses dots 0 to 59, so the pool must hold at least twice NUM_PAIRS. `side` is `step` turned by a
// quarter: straight up, {0, 1}, gives {-1, 0} times the half width. A bubble diameter of 1 makes
// that half width 0.175.
void ValidatorShotView::UpdateGuideLineLaser(float angle)
{
    constexpr int NUM_PAIRS = 30; // one world unit apart
    const float halfWidth = tool->BUBBLE_DIAMETER() * 0.6f * 0.5f - 0.125f;

    const Vector2 aim = GetBubbleSpaceVectorFromAngleInDegrees(angle);
    const Vector3 step{aim.x, -aim.y, 0};
    const Vector3 side = Vector3{-step.y, step.x, 0} * halfWidth;
    for (int pair = 0; pair < NUM_PAIRS; ++pair) {
        const Vector3 middle = ShooterOrigin() + step * static_cast<float>(pair);
        ShowDot(2 * pair, middle + side);
        ShowDot(2 * pair + 1, middle - side);
    }
}

void ValidatorShotView::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, tool, shooter, guideBubble, bumperTransform, guideDotContainer,
                           guideDotTemplate);
}

} // namespace vorpex

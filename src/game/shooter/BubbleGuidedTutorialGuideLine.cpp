/*
 * Makes a row of dots stream along a chain of nodes and fade in and out as a whole. Show and Hide
 * only steer `fadeFactor`, directly or through a tween; DoUpdate turns it into each dot's alpha
 * while it moves the dots by game time. Before a line is shown, its nodes can be moved onto the
 * course that the loaded shot would really take. Init has to run before the dots exist and
 * DoUpdate does anything.
 */
#include "game/shooter/BubbleGuidedTutorialGuideLine.h"

#include "core/tween/ValueTweeners.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BubbleBoard.h"
#include "game/board/BubbleBoardView.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/draw/SpriteRenderer.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <algorithm>
#include <cmath>

namespace vorpex
{

VORPEX_COMPONENT(BubbleGuidedTutorialGuideLine);

// The path.

float BubbleGuidedTutorialGuideLine::GetTotalDistance() const
{
    float total = 0;
    for (std::size_t i = 1; i < pathNodes.size(); ++i)
        total += (pathNodes[i]->Position() - pathNodes[i - 1]->Position()).Length();
    return total;
}

Vector3 BubbleGuidedTutorialGuideLine::GetPointAtTimeOnPath(float normalizedTime) const
{
    if (pathNodes.empty())
        return {};
    // Walks the pieces and uses up the distance. With pieces 3 and 1 long and a time of 0.875, 3.5
    // is left at first; the first piece takes 3, and the remaining 0.5 gives the middle of the
    // second.
    float left = normalizedTime * GetTotalDistance();
    for (std::size_t i = 1; i < pathNodes.size(); ++i) {
        const Vector3 start = pathNodes[i - 1]->Position();
        const Vector3 end = pathNodes[i]->Position();
        const float length = (end - start).Length();
        // Two nodes in the same place make a piece of length 0, which must not become a divisor.
        if (left <= length)
            return length > 0 ? Lerp(start, end, left / length) : start;
        left -= length;
    }
    // Reached when rounding leaves a little distance over, or when there is a single node.
    return pathNodes.back()->Position();
}

bool BubbleGuidedTutorialGuideLine::FollowLoadedShot()
{
    constexpr float FIRST_DOT = 1; // from the shooter's centre, so that the loaded shot doesn't cover it
    if (shotAngle == 0)
        return true;
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    if (!session.ActiveBoardModel() || !session.CurrentBulletModel())
        return false;
    // The shot is fired on a copy of the board, with a copy of the bullet, so the trial leaves the
    // running game as it is.
    BubbleBoard board = session.ActiveBoardModel()->Clone();
    const BoardActionList& actions = board.ExecuteBoardAction(
        std::make_shared<BoardActionBubbleLaunch>(session.CurrentBulletModel()->Clone(), shotAngle),
        MoveMode::Fire);
    const auto flight = actions.FindFirstOfType<BoardActionBulletBubblePath>();
    const auto landing = actions.FindFirstOfType<BoardActionBubbleLand>();
    // Corners are handed to nodes one to one below, so their numbers must match. A shot with one
    // more bounce than the drawn path is refused here, before any node has moved.
    if (!flight || !landing || !actions.ContainsType<BoardActionBubblePop>() ||
        flight->path.size() != pathNodes.size())
        return false;

    std::vector<Vector2> corners = flight->path;
    corners.front() += (corners[1] - corners[0]).Normalized() * FIRST_DOT;
    // The path ends at the cell where the shot comes to rest, not at the point where its flight
    // stopped.
    corners.back() = ConvertGridPositionToBubbleSpace(landing->position);
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const Vector2 place = BubbleBoardView::ConvertBubbleSpaceToWorldPos(corners[i]).XY();
        // Only x and y follow the shot; each node keeps its own depth.
        pathNodes[i]->SetPosition({place, pathNodes[i]->Position().z});
    }
    return true;
}

float BubbleGuidedTutorialGuideLine::RestOf(std::size_t dot) const
{
    // With 13 dots, dot 6 rests at 6 / 12 = 0.5 and dot 12 at 1. The lower bound of 1 keeps a
    // single dot from dividing by zero; it rests at 0.
    return static_cast<float>(dot) / static_cast<float>(std::max<std::size_t>(guideDots.size() - 1, 1));
}

// Showing and hiding.

void BubbleGuidedTutorialGuideLine::Init()
{
    guideDots.resize(std::max(numGuideDots, 0));
    for (std::size_t i = 0; i < guideDots.size(); ++i) {
        SceneObject& dot = guideDotRef->Object().Clone(&Object());
        dot.SetActive(true);
        dot.GetTransform().SetPosition(GetPointAtTimeOnPath(RestOf(i)));
        guideDots[i] = dot.GetComponent<SpriteRenderer>();
        guideDots[i]->color.a = 0;
    }
    fadeFactor = 0;
    isInitialized = true;
    isShowing = false;
}

void BubbleGuidedTutorialGuideLine::EndFade()
{
    RemoveAndForget(fadeTweener);
}

void BubbleGuidedTutorialGuideLine::FadeTo(float target)
{
    constexpr float SECONDS = 0.5f;
    // The fade sets out from the present value: a line hidden at 0.4 goes from 0.4 to 0 without a
    // jump to full brightness.
    const float start = fadeFactor; // an earlier fade may be unfinished
    fadeTweener = KESGenericTweener::Create(
        Listener<float>(*this,
                        [this, start, target](float factor) { fadeFactor = Lerp(start, target, factor); }),
        {.duration = SECONDS, .onComplete = {*this, [this] { fadeTweener = nullptr; }}});
    fadeTweener->Start();
}

void BubbleGuidedTutorialGuideLine::Show(bool animate)
{
    // A repeated call changes nothing, so asking again in the middle of a fade doesn't restart it.
    if (std::exchange(isShowing, true))
        return;
    EndFade();
    if (animate)
        FadeTo(1);
    else
        fadeFactor = 1;
    if (endCapObject)
        endCapObject->Object().SetActive(true);
}

void BubbleGuidedTutorialGuideLine::Hide(bool animate)
{
    if (!std::exchange(isShowing, false))
        return;
    EndFade();
    if (animate) {
        FadeTo(0);
    } else {
        fadeFactor = 0;
        // Without a fade the dots are put back and made clear right here, so they vanish without
        // waiting for the next DoUpdate.
        for (std::size_t i = 0; i < guideDots.size(); ++i) {
            guideDots[i]->GetTransform().SetPosition(GetPointAtTimeOnPath(RestOf(i)));
            guideDots[i]->color.a = 0;
        }
    }
    if (endCapObject)
        endCapObject->Object().SetActive(false);
}

void BubbleGuidedTutorialGuideLine::DoUpdate(const KESTimeVals&)
{
    if (!isInitialized || !IsActive())
        return;
    const double time = World::Current().Time().gameSinceStart;
    // Maps the sine from -1..1 to 0..1 and overrides a fade-in. Once the line is being hidden,
    // `isShowing` is false and the fade-out has the value to itself.
    if (shouldFlash && isShowing)
        fadeFactor = (static_cast<float>(std::sin(time * flashSpeed)) + 1) / 2;

    const float flow = static_cast<float>(std::fmod(time, cycleDuration)) / cycleDuration;
    for (std::size_t i = 0; i < guideDots.size(); ++i) {
        // Dots that pass the end re-enter at the start: a flow of 0.75 and a rest of 0.5 give
        // 1.25, which becomes 0.25.
        float place = flow + RestOf(i);
        place -= std::floor(place);
        guideDots[i]->GetTransform().SetPosition(GetPointAtTimeOnPath(place));
        guideDots[i]->color.a = (fadeCurve.keys.empty() ? 1 : fadeCurve.Evaluate(place)) * fadeFactor;
    }
    if (endCapObject)
        endCapObject->color = Color::White().WithAlpha(fadeFactor);
}

void BubbleGuidedTutorialGuideLine::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, guideRowLimit, shotAngle, guideDotRef, numGuideDots, pathNodes, cycleDuration,
                  fadeCurve, endCapObject, shouldFlash, flashSpeed);
}

} // namespace vorpex

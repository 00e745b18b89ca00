// The launch of a shot and its path.
#include "engine/actions/BoardActions.h"

#include "engine/EngineHost.h"
#include "engine/actions/ActionFields.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/bubbles/ShotFlight.h"
#include "engine/level/BubbleBoard.h"
#include "engine/records/SaveLoadKeys.h"

#include <algorithm>

namespace vorpex
{

// Flies a launched bubble across the board in one go and hands the outcome on as further actions.
// Executing the launch steps a flight until an end condition or the step cap stops it, collecting
// points on the way. It requests the path action first and the landing, if there is one, second.
// The path action derives lengths, bounce counts and places along the way from those points.
BoardActionBubbleLaunch::BoardActionBubbleLaunch(BulletBubblePtr argBubbleLaunched, float argShotAngle)
    : BoardAction(KIND), bubbleLaunched(std::move(argBubbleLaunched)), shotAngle(argShotAngle)
{
}

void BoardActionBubbleLaunch::Execute(BubbleBoard& board, BoardActionList& requests)
{
    const EngineHost& host = EngineHost::Current();
    const bool isFireball = host.IsLoadedShotFireball();
    const int bounceLimit = isFireball ? host.GetFireballBounceLimit() : 0;

    ShotFlight flight(board, shotAngle);
    std::vector<Vector2> path{flight.Position()};
    int bounces = 0;
    int maxPathCount = 0;
    bool hasLanding = true;
    bool endsOnBubble = false;
    for (int numSteps = 0; numSteps < ShotFlight::MAX_STEPS; ++numSteps) {
        if (flight.Advance()) {
            path.push_back(flight.Position());
            ++bounces;
        }
        if (flight.BounceOffCeiling()) {
            path.push_back(flight.Position());
            ++bounces;
        }
        if (flight.IsBelowShooter()) {
            // A bounce in this same step has already stored the position, and a repeat would add a
            // segment of length zero.
            if (path.back() != flight.Position())
                path.push_back(flight.Position());
            hasLanding = false;
            break;
        }
        const bool touches = flight.TouchesBubble();
        if (touches) {
            if (ConvertBubbleSpaceToGridPosition(path.back()) != flight.Cell())
                path.push_back(flight.Position());
            if (!isFireball)
                break;
            // Holds the number of points up to the first bubble a fireball touches; later touches
            // leave it alone.
            if (maxPathCount == 0)
                maxPathCount = static_cast<int>(path.size());
        }
        flight.FinishStep();
        // With a limit of 2, a fireball flies on after the second bounce and ends in the step that
        // counts the third.
        if (isFireball && bounces > bounceLimit) {
            if (path.back() != flight.Position() && board.IsValid(flight.Cell()))
                path.push_back(flight.Position());
            endsOnBubble = touches;
            break;
        }
    }
    requests.Request<BoardActionBulletBubblePath>(std::move(path), maxPathCount);
    // A fireball gets a landing even after falling below the shooter; an ordinary shot that does
    // so gets none.
    if (hasLanding || isFireball)
        requests.Request<BoardActionBubbleLand>(
            bubbleLaunched, endsOnBubble ? RowCol::zero : flight.LastValidCell(), shotAngle);
}

void BoardActionBubbleLaunch::Describe(ActionFields& fields)
{
    fields(SaveLoadKeys::ANGLE, shotAngle);
    fields(SaveLoadKeys::BULLET_BUBBLE, bubbleLaunched);
}

BoardActionBulletBubblePath::BoardActionBulletBubblePath(std::vector<Vector2> argPath, int argMaxPathCount)
    : BoardAction(KIND), path(std::move(argPath)), maxPathCount(argMaxPathCount)
{
}

float BoardActionBulletBubblePath::GetTotalDistance(bool limitedPath) const
{
    // A negative count would become a huge one once unsigned, hence the floor of 0.
    const std::size_t limit = std::max(maxPathCount, 0);
    const std::size_t count = limitedPath ? std::min(limit, path.size()) : path.size();
    float distance = 0;
    for (std::size_t i = 1; i < count; ++i)
        distance += Distance(path[i - 1], path[i]);
    return distance;
}

BoardActionBulletBubblePath::PointOnPath
BoardActionBulletBubblePath::GetPointAtTimeOnPath(float normalizedTime, bool unclamped) const
{
    const double total = GetTotalDistance(false);
    if (path.size() < 2 || total == 0)
        return {path.empty() ? Vector2() : path.front(), 0};
    double shareBefore = 0;
    double share = 0;
    std::size_t end = 0; // of the segment
    // Stops at the segment that holds the wanted time, or at the last one. With segment lengths 3
    // and 1 and time 0.875, the shares are 0.75 and 0.25, so it stops at end 2 with a fraction of
    // (0.875 - 0.75) / 0.25 = 0.5.
    do {
        shareBefore += share;
        ++end;
        share = Distance(path[end - 1], path[end]) / total;
    } while (end < path.size() - 1 && shareBefore + share < normalizedTime);
    const double fraction = share == 0 ? 0 : (normalizedTime - shareBefore) / share;
    const auto t = static_cast<float>(unclamped ? fraction : std::clamp(fraction, 0.0, 1.0));
    return {LerpUnclamped(path[end - 1], path[end], t), static_cast<int>(end)};
}

BoardActionBulletBubblePath::Bounces BoardActionBulletBubblePath::GetNumberOfBounces() const
{
    Bounces bounces;
    // The two end points are no bounces. Heights 10, 6, 0, 5 give a wall bounce at 6 and a roof
    // bounce at 0.
    for (std::size_t i = 1; i + 1 < path.size(); ++i) {
        // The first point after which the shot comes down lies at the ceiling.
        if (bounces.numRoofBounces == 0 && path[i + 1].y > path[i].y)
            ++bounces.numRoofBounces;
        else
            ++bounces.numWallBounces;
    }
    return bounces;
}

void BoardActionBulletBubblePath::Describe(ActionFields& fields)
{
    fields(SaveLoadKeys::X, SaveLoadKeys::Y, path);
}

} // namespace vorpex

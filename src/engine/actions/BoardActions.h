// The sixteen kinds of actions. Most make one change to the board and leave the rules to a bubble's hook.
#pragma once

#include "engine/actions/BoardAction.h"
#include "engine/bubbles/BubbleAttributes.h"
#include "engine/grid/RowCol.h"
#include "platform/base/Geometry.h"

namespace vorpex
{

/// Computes a shot's flight without changing the board, so it also serves the aiming preview.
class BoardActionBubbleLaunch final : public BoardAction
{
public:
    static constexpr BoardActionKind KIND = BoardActionKind::Launch;
    BulletBubblePtr bubbleLaunched;
    float shotAngle; // degrees; -90 is straight up, -165 low to the left, -15 low to the right

    explicit BoardActionBubbleLaunch(BulletBubblePtr argBubbleLaunched = {}, float argShotAngle = 0);
    /// Requests the path and the landing. Of shots that fall back below the shooter, only fireballs land.
    void Execute(BubbleBoard& board, BoardActionList& requests) override;

protected:
    void Describe(ActionFields& fields) override;
};

/// The path of a shot, for animations and the guide line.
class BoardActionBulletBubblePath final : public BoardAction
{
public:
    static constexpr BoardActionKind KIND = BoardActionKind::BulletPath;
    /// Start, bounces and end in bubble space.
    std::vector<Vector2> path;
    /// For a fireball the number of points up to its first touch, else 0.
    int maxPathCount;

    explicit BoardActionBulletBubblePath(std::vector<Vector2> argPath = {}, int argMaxPathCount = 0);
    void Execute(BubbleBoard&, BoardActionList&) override {}

    /// `limitedPath` measures the first `maxPathCount` points only.
    float GetTotalDistance(bool limitedPath) const;
    struct PointOnPath {
        Vector2 point;
        int pathIndex; // of the segment's end; 0 without segments
    };
    /// The point at a fraction of the whole length. `unclamped` goes on in a straight line beyond the ends.
    PointOnPath GetPointAtTimeOnPath(float normalizedTime, bool unclamped) const;
    struct Bounces {
        int numWallBounces = 0;
        int numRoofBounces = 0;
    };
    Bounces GetNumberOfBounces() const;

protected:
    void Describe(ActionFields& fields) override;
};

/// A shot comes to rest.
class BoardActionBubbleLand final : public BoardAction
{
public:
    static constexpr BoardActionKind KIND = BoardActionKind::Land;
    BulletBubblePtr bulletBubble;
    /// A fireball that ends on a bubble lands at (0, 0), which stands for no cell.
    RowCol position;
    float angle;

    explicit BoardActionBubbleLand(BulletBubblePtr argBulletBubble = {}, RowCol argPosition = {},
                                   float argAngle = 0);

    RowCol GetCellNoticedByNeighbors() const override;
    bool CanExecute(const BubbleBoard& board) const override;
    void Execute(BubbleBoard& board, BoardActionList& requests) override;

protected:
    void Describe(ActionFields& fields) override;
};

class BoardActionBubbleAdd final : public BoardAction
{
public:
    static constexpr BoardActionKind KIND = BoardActionKind::Add;
    BubblePtr bubble;

    explicit BoardActionBubbleAdd(BubblePtr argBubble = {});
    RowCol GetCellNoticedByNeighbors() const override;
    bool CanExecute(const BubbleBoard& board) const override;
    void Execute(BubbleBoard& board, BoardActionList& requests) override;

protected:
    void Describe(ActionFields& fields) override;
};

class BoardActionBubblePop final : public BoardAction
{
public:
    static constexpr BoardActionKind KIND = BoardActionKind::Pop;
    BubblePtr bubble;

    explicit BoardActionBubblePop(BubblePtr argBubble = {});
    RowCol GetCellNoticedByNeighbors() const override;
    bool CanExecute(const BubbleBoard& board) const override;
    void Execute(BubbleBoard& board, BoardActionList& requests) override;

protected:
    void Describe(ActionFields& fields) override;
};

/// A bubble that has lost its connection to the roof falls off the board.
class BoardActionBubbleDrop final : public BoardAction
{
public:
    static constexpr BoardActionKind KIND = BoardActionKind::Drop;
    BubblePtr bubbleDropped;

    explicit BoardActionBubbleDrop(BubblePtr argBubbleDropped = {});
    bool CanExecute(const BubbleBoard& board) const override;
    void Execute(BubbleBoard& board, BoardActionList& requests) override;

protected:
    void Describe(ActionFields& fields) override;
};

/// A black hole swallows a bubble.
class BoardActionBubbleEaten final : public BoardAction
{
public:
    static constexpr BoardActionKind KIND = BoardActionKind::Eaten;
    BubblePtr bubbleEating;
    BubblePtr bubbleBeingEaten;

    explicit BoardActionBubbleEaten(BubblePtr argBubbleEating = {}, BubblePtr argBubbleBeingEaten = {});
    bool CanExecute(const BubbleBoard& board) const override;
    void Execute(BubbleBoard& board, BoardActionList& requests) override;

protected:
    void Describe(ActionFields& fields) override;
};

/// Recolours a basic bubble, and makes the new colour that of the next shot.
class BoardActionBubbleColorChange final : public BoardAction
{
public:
    static constexpr BoardActionKind KIND = BoardActionKind::ColorChange;
    BubblePtr bubbleColorChanged;
    int newColor;

    explicit BoardActionBubbleColorChange(BubblePtr bubbleToChangeColorOf = {}, int argNewColor = 0);
    bool CanExecute(const BubbleBoard& board) const override;
    void Execute(BubbleBoard& board, BoardActionList& requests) override;

protected:
    void Describe(ActionFields& fields) override;
};

/// Puts another bubble into a bubble's place.
class BoardActionBubbleMorph final : public BoardAction
{
public:
    static constexpr BoardActionKind KIND = BoardActionKind::Morph;
    BubblePtr bubbleBefore;
    BubblePtr bubbleAfter;

    explicit BoardActionBubbleMorph(BubblePtr argBubbleBefore = {}, BubblePtr argBubbleAfter = {});
    bool CanExecute(const BubbleBoard& board) const override;
    void Execute(BubbleBoard& board, BoardActionList& requests) override;

protected:
    void Describe(ActionFields& fields) override;
};

/// Sets a bubble off: most pop, some do something else.
class BoardActionBubbleTrigger final : public BoardAction
{
public:
    static constexpr BoardActionKind KIND = BoardActionKind::Trigger;
    BubblePtr bubbleTriggered;
    BubblePtr bubbleTriggeredBy; // empty when no bubble did it
    TriggeredBy triggeredBy;

    explicit BoardActionBubbleTrigger(BubblePtr argBubbleTriggered = {}, BubblePtr argBubbleTriggeredBy = {},
                                      TriggeredBy argTriggeredBy = TriggeredBy::Invalid);
    RowCol GetCellNoticedByNeighbors() const override;
    bool CanExecute(const BubbleBoard& board) const override;
    void Execute(BubbleBoard& board, BoardActionList& requests) override;

protected:
    void Describe(ActionFields& fields) override;
};

/// A blast or a power-up shot reaches a bubble.
class BoardActionBubbleSpecialDamage final : public BoardAction
{
public:
    static constexpr BoardActionKind KIND = BoardActionKind::SpecialDamage;
    BubblePtr giverOfSpecialDamage; // empty for shots
    BubblePtr takerOfSpecialDamage;

    explicit BoardActionBubbleSpecialDamage(BubblePtr argGiverOfSpecialDamage = {},
                                            BubblePtr argTakerOfSpecialDamage = {});
    bool CanExecute(const BubbleBoard& board) const override;
    void Execute(BubbleBoard& board, BoardActionList& requests) override;

protected:
    void Describe(ActionFields& fields) override;
};

class BoardActionBubbleEffectorRemove final : public BoardAction
{
public:
    static constexpr BoardActionKind KIND = BoardActionKind::EffectorRemove;
    BubblePtr bubble;
    BubbleEffectorPtr effector;

    explicit BoardActionBubbleEffectorRemove(BubblePtr argBubble = {}, BubbleEffectorPtr argEffector = {});
    bool CanExecute(const BubbleBoard& board) const override;
    void Execute(BubbleBoard& board, BoardActionList& requests) override;

protected:
    void Describe(ActionFields& fields) override;
};

/// Lays a copy of an effector over a bubble that has none of its kind.
class BoardActionBubbleEffectorSpread final : public BoardAction
{
public:
    static constexpr BoardActionKind KIND = BoardActionKind::EffectorSpread;
    BubblePtr destBubble;
    BubbleEffectorPtr sourceEffector;

    explicit BoardActionBubbleEffectorSpread(BubblePtr argDestBubble = {},
                                             BubbleEffectorPtr argSourceEffector = {});
    bool CanExecute(const BubbleBoard& board) const override;
    void Execute(BubbleBoard& board, BoardActionList& requests) override;

protected:
    void Describe(ActionFields& fields) override;
};

/// Tells the view that an effector of the bubble looks different now.
class BoardActionBubbleInternalStateChange final : public BoardAction
{
public:
    static constexpr BoardActionKind KIND = BoardActionKind::InternalStateChange;
    BubblePtr bubbleAffected;

    explicit BoardActionBubbleInternalStateChange(BubblePtr affectedBubble = {});
    bool CanExecute(const BubbleBoard& board) const override;
    void Execute(BubbleBoard&, BoardActionList&) override {}

protected:
    void Describe(ActionFields& fields) override;
};

/// Runs a popped bubble's delayed effect after all drops are over.
class BoardActionBubbleExecuteAfterDrops final : public BoardAction
{
public:
    static constexpr BoardActionKind KIND = BoardActionKind::ExecuteAfterDrops;
    BubblePtr bubbleAffected;

    explicit BoardActionBubbleExecuteAfterDrops(BubblePtr affectedBubble = {});
    void Execute(BubbleBoard& board, BoardActionList& requests) override;

protected:
    void Describe(ActionFields& fields) override;
};

/// Tells the view which way a lightning took.
class BoardActionBubbleChainPath final : public BoardAction
{
public:
    using ChainPaths = std::vector<std::shared_ptr<BubbleChainPath>>;
    static constexpr BoardActionKind KIND = BoardActionKind::ChainPath;
    BubblePtr originBubble;
    ChainPaths chainPaths;

    explicit BoardActionBubbleChainPath(BubblePtr argOriginBubble = {}, ChainPaths argChainPaths = {});
    void Execute(BubbleBoard&, BoardActionList&) override {}

protected:
    void Describe(ActionFields& fields) override;
};

} // namespace vorpex

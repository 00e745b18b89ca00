/*
 * Names the engine's types without their bodies, so that headers can refer to them by pointer or
 * reference without including one another. The handle aliases work with these incomplete types
 * too; code that looks inside an object needs the full definition.
 */
#pragma once

#include <memory>
#include <vector>

namespace vorpex
{

struct RowCol;
template <class Handle> class HexGrid;

class Bubble;
class BubbleBasic;
class BubbleBoard;
class BubbleChainPath;
class BubbleEffector;
class BulletBubble;
class BulletColors;

class ActionFields;
class BoardAction;
class BoardActionList;
class BoardActionBubbleAdd;
class BoardActionBubbleChainPath;
class BoardActionBubbleColorChange;
class BoardActionBubbleDrop;
class BoardActionBubbleEaten;
class BoardActionBubbleEffectorRemove;
class BoardActionBubbleEffectorSpread;
class BoardActionBubbleExecuteAfterDrops;
class BoardActionBubbleInternalStateChange;
class BoardActionBubbleLand;
class BoardActionBubbleLaunch;
class BoardActionBubbleMorph;
class BoardActionBubblePop;
class BoardActionBubbleSpecialDamage;
class BoardActionBubbleTrigger;
class BoardActionBulletBubblePath;

struct BubbleBoardAnalysis;
struct BubbleBoardSolverData;
struct EngineHost;

// A scoped enum is an int unless it says otherwise, so these can already be held by value. A
// definition with another underlying type would clash.
enum class BubbleType;
enum class BulletBubbleType;
enum class InstructionPopupType;
enum class TriggeredBy;

// Shared by boards, actions and views, so that a view can keep a popped bubble alive.
using BubblePtr = std::shared_ptr<Bubble>;
using BubbleEffectorPtr = std::shared_ptr<BubbleEffector>;
using BulletBubblePtr = std::shared_ptr<BulletBubble>;
using BoardActionPtr = std::shared_ptr<BoardAction>;
using BubbleList = std::vector<BubblePtr>;

} // namespace vorpex

// Every key and type name of the board's JSON records.
#pragma once

#include <string_view>

namespace vorpex::SaveLoadKeys
{

// Boards and played levels.
inline constexpr std::string_view NUM_COLUMNS = "numCols";
// The quoted text is what stands in the records; the constant is only its name in the code. A
// constant can be renamed freely, but with a changed text the values of records written before are
// no longer found, and lenient readers such as GetIntValue then give their defaults.
inline constexpr std::string_view SHOOTER_TO_BOTTOM_ROW_DIST = "shooterToBottomRowDist";
inline constexpr std::string_view IS_CHALLENGE_LEVEL = "isChallengeLevel";
inline constexpr std::string_view SHOULD_USE_ORIGINAL_COLORS = "shouldUseOriginalColors";
inline constexpr std::string_view INSTRUCTION_POPUP_TYPE = "instructionPopupType";
inline constexpr std::string_view NUM_BULLETS = "numBullets";
// This text and the next four begin with a capital, unlike the other keys of this group. The
// capital is part of the key.
inline constexpr std::string_view KEY_STARTING_BULLETS_INDEX = "StartingBulletsIndex";
inline constexpr std::string_view KEY_REPEATED_BULLET_COLOR_INDEX = "RepeatedBulletColorIndex";
inline constexpr std::string_view KEY_REPEATED_BULLET_COLOR_COUNT = "RepeatedBulletColorCount";
inline constexpr std::string_view KEY_BULLET_COLOR_WEIGHTS = "BulletColorWeights";
inline constexpr std::string_view KEY_BULLET_COLOR_BAG = "BulletColorBag";
// The texts of these three are shorter than their constants: the word threshold doesn't appear in
// the records.
inline constexpr std::string_view STAR_THRESHOLD_1_OVERRIDE = "star1Override";
inline constexpr std::string_view STAR_THRESHOLD_2_OVERRIDE = "star2Override";
inline constexpr std::string_view STAR_THRESHOLD_3_OVERRIDE = "star3Override";
inline constexpr std::string_view CACHED_ANALYSIS = "cachedAnalysis";
inline constexpr std::string_view GENERATOR_SEGMENTS_USED = "generatorSegmentsUsed";
inline constexpr std::string_view FORCED_LEVEL_NUMBER = "forcedLevelNumber";
// Not to be mixed up with "StartingBulletsIndex" above, which differs in its first letter as well
// as its ending.
inline constexpr std::string_view STARTING_BULLETS = "startingBullets";
inline constexpr std::string_view BUBBLE_GRID = "bubbleGrid";
inline constexpr std::string_view BUBBLE_DICTIONARY = "bubbleDictionary";
// The plural is a key of its own beside "bubble" further down.
inline constexpr std::string_view BUBBLES = "bubbles";
inline constexpr std::string_view STARS_EARNED = "starsEarned";
inline constexpr std::string_view TOTAL_SCORE = "totalScore";

// Bubbles, effectors, shot bubbles and actions.
inline constexpr std::string_view TYPE = "type";
inline constexpr std::string_view POSITION = "position";
inline constexpr std::string_view HAS_BEEN_SEEN = "hasBeenSeen";
// The plural key; "bubbleEffector" below is a separate one.
inline constexpr std::string_view EFFECTORS = "effectors";
inline constexpr std::string_view COLOR = "color";
inline constexpr std::string_view COUNT = "count";
inline constexpr std::string_view ENABLED = "enabled";
inline constexpr std::string_view X = "x";
inline constexpr std::string_view Y = "y";
inline constexpr std::string_view ANGLE = "angle";
inline constexpr std::string_view ACTION = "action";
// This and the next are separate from "bubbleBefore" and "bubbleAfter" below, and a value stored
// under one isn't found under the other.
inline constexpr std::string_view BEFORE = "before";
inline constexpr std::string_view AFTER = "after";
// Shortened in the text: a search through records for "description" doesn't find this key.
inline constexpr std::string_view DESCRIPTION = "desc";
inline constexpr std::string_view BUBBLE = "bubble";
inline constexpr std::string_view BUBBLE_AFTER = "bubbleAfter";
inline constexpr std::string_view BUBBLE_BEFORE = "bubbleBefore";
// Eaten and eating name the two sides of one event. All constants here have the same type, so the
// compiler can't notice when such a pair is swapped; the same goes for giver and taker.
inline constexpr std::string_view BUBBLE_EATEN = "bubbleEaten";
inline constexpr std::string_view BUBBLE_EATING = "bubbleEating";
inline constexpr std::string_view BUBBLE_EFFECTOR = "bubbleEffector";
inline constexpr std::string_view BUBBLE_GIVER = "bubbleGiver";
inline constexpr std::string_view BUBBLE_TAKER = "bubbleTaker";
// Three texts lie close together here: "bubbleTriggered", "bubbleTriggeredBy" and "triggeredBy".
// Each is a key of its own.
inline constexpr std::string_view BUBBLE_TRIGGERED = "bubbleTriggered";
inline constexpr std::string_view BUBBLE_TRIGGERED_BY = "bubbleTriggeredBy";
inline constexpr std::string_view TRIGGERED_BY = "triggeredBy";
inline constexpr std::string_view BULLET_BUBBLE = "bulletBubble";
// The same text as TYPE_ACTION_CHAIN_PATH at the end, but here it is a key and there the name of a
// kind of action. They are independent constants, so changing one leaves the other as it was. This
// text and the next three begin with a capital, unlike the rest of the group.
inline constexpr std::string_view CHAIN_PATH = "ChainPath";
inline constexpr std::string_view PATH_POINTS = "PathPoints";
inline constexpr std::string_view PARENT_INDEX = "ParentIndex";
inline constexpr std::string_view FORK_POINT = "ForkPoint";

// Level analysis, solvers and placement patterns.
inline constexpr std::string_view AVG_COLOR_GROUP_SIZE = "avgColorGroupSize";
inline constexpr std::string_view BUBBLES_POPPED_PER_MOVE = "bubblesPoppedPerMove";
inline constexpr std::string_view BUBBLES_DROPPED_PER_MOVE = "bubblesDroppedPerMove";
inline constexpr std::string_view HEIGHT = "height";
// Okay and good form a pair here, and again in the two solver keys below.
inline constexpr std::string_view MAX_SHOTS_FOR_OKAY_SOLUTION = "maxShotsForOkaySolution";
inline constexpr std::string_view MAX_SHOTS_FOR_GOOD_SOLUTION = "maxShotsForGoodSolution";
inline constexpr std::string_view MOVE_LIST = "moveList";
inline constexpr std::string_view NUM_COLORS = "numColors";
inline constexpr std::string_view NUM_CONNECTED_BUBBLES = "numConnectedBubbles";
inline constexpr std::string_view NUM_EMPTY_SPACES = "numEmptySpaces";
// The constants of this pair speak of solver data, while the records say "solutions".
inline constexpr std::string_view SOLVER_DATA_GOOD = "solutionsGood";
inline constexpr std::string_view SOLVER_DATA_OKAY = "solutionsOkay";
// The eight texts from here to the end of the group are the keys of BubblePlacementInfo's flags,
// tied to its members by the FLAGS table in BubblePlacement.cpp. An absent key loads as false, so
// a changed text would clear that flag in stored patterns without any log line.
inline constexpr std::string_view CAN_BE_EMPTY = "canBeEmpty";
inline constexpr std::string_view CAN_BE_BASIC = "canBeBasic";
inline constexpr std::string_view CAN_BE_SELF = "canBeSelf";
// The order of these lines has no effect on the records; a cell's flags are written in the order
// of the FLAGS table.
inline constexpr std::string_view CAN_BE_SIDE_WALL = "canBeSideWall";
inline constexpr std::string_view CAN_BE_SPECIAL = "canBeSpecial";
inline constexpr std::string_view CAN_BE_OBSTACLE = "canBeObstacle";
inline constexpr std::string_view CAN_BE_COLOR_A = "canBeColorA";
inline constexpr std::string_view CAN_BE_NOT_COLOR_A = "canBeNotColorA";

// Kinds of bubbles.
inline constexpr std::string_view TYPE_BUBBLE_BASIC = "BubbleBasic";
// The texts from here on are values that name a kind, not keys. The middle word, Special or
// Obstacle, is part of the name.
inline constexpr std::string_view TYPE_BUBBLE_SPECIAL_RADIUS = "BubbleSpecialRadius";
inline constexpr std::string_view TYPE_BUBBLE_SPECIAL_SIDEWAYS = "BubbleSpecialSideways";
inline constexpr std::string_view TYPE_BUBBLE_SPECIAL_UPWARD = "BubbleSpecialUpward";
inline constexpr std::string_view TYPE_BUBBLE_SPECIAL_DOWNWARD = "BubbleSpecialDownward";
inline constexpr std::string_view TYPE_BUBBLE_SPECIAL_PAINT_BOMB = "BubbleSpecialPaintBomb";
inline constexpr std::string_view TYPE_BUBBLE_SPECIAL_LIGHTNING = "BubbleSpecialLightning";
inline constexpr std::string_view TYPE_BUBBLE_OBSTACLE_DIAMOND = "BubbleObstacleDiamond";
inline constexpr std::string_view TYPE_BUBBLE_OBSTACLE_SPONGE = "BubbleObstacleSponge";
inline constexpr std::string_view TYPE_BUBBLE_OBSTACLE_BLACK_HOLE = "BubbleObstacleBlackHole";
inline constexpr std::string_view TYPE_BUBBLE_OBSTACLE_IRON = "BubbleObstacleIron";
inline constexpr std::string_view TYPE_BUBBLE_OBSTACLE_CLEAR = "BubbleObstacleClear";
inline constexpr std::string_view TYPE_BUBBLE_OBSTACLE_RANDOM = "BubbleObstacleRandom";
// Spelled like the class BubblePlacementInfo, but a literal of its own: renaming the class doesn't
// change the records.
inline constexpr std::string_view TYPE_BUBBLE_PLACEMENT_INFO = "BubblePlacementInfo";

// Kinds of effectors.
inline constexpr std::string_view TYPE_BUBBLE_EFFECTOR_ARMOR = "BubbleEffectorArmor";
// Contains the name of the plain armour's kind only in part, since Heavy stands in the middle; the
// two have no common beginning beyond "BubbleEffector".
inline constexpr std::string_view TYPE_BUBBLE_EFFECTOR_HEAVY_ARMOR = "BubbleEffectorHeavyArmor";
inline constexpr std::string_view TYPE_BUBBLE_EFFECTOR_BOOLEAN = "BubbleEffectorBoolean";
inline constexpr std::string_view TYPE_BUBBLE_EFFECTOR_COUNTER = "BubbleEffectorCounter";
inline constexpr std::string_view TYPE_BUBBLE_EFFECTOR_FIREFLY = "BubbleEffectorFirefly";
inline constexpr std::string_view TYPE_BUBBLE_EFFECTOR_WATER = "BubbleEffectorWater";
// Like the pattern cell's name above, this matches a class name, here
// BubbleEffectorPlacementTarget, and doesn't follow it when the class is renamed.
inline constexpr std::string_view TYPE_BUBBLE_EFFECTOR_PLACEMENT_TARGET = "BubbleEffectorPlacementTarget";

// Kinds of shot bubbles.
inline constexpr std::string_view TYPE_BULLET_BASIC = "BulletBasic";
// Radius, paint bomb and sideways exist both as bubbles on the board and as shots. The beginnings
// keep them apart: "BubbleSpecialRadius" there, "BulletRadius" here.
inline constexpr std::string_view TYPE_BULLET_RADIUS = "BulletRadius";
inline constexpr std::string_view TYPE_BULLET_PAINT_BOMB = "BulletPaintBomb";
inline constexpr std::string_view TYPE_BULLET_SIDEWAYS = "BulletSideways";
inline constexpr std::string_view TYPE_BULLET_LASER = "BulletLaser";
inline constexpr std::string_view TYPE_BULLET_RAINBOW = "BulletRainbow";
inline constexpr std::string_view TYPE_BULLET_GLITTER = "BulletGlitter";
inline constexpr std::string_view TYPE_BULLET_FIREBALL = "BulletFireball";

// Kinds of actions.
inline constexpr std::string_view TYPE_ACTION_ADD = "Add";
// Names of actions carry no common beginning in the text, unlike the bubbles, effectors and shots
// above. A record says just "Pop" or "Drop", so a search for "Action" doesn't find them.
inline constexpr std::string_view TYPE_ACTION_COLOR_CHANGE = "ColorChange";
inline constexpr std::string_view TYPE_ACTION_DROP = "Drop";
inline constexpr std::string_view TYPE_ACTION_EATEN = "Eaten";
// Here Effector is part of the text itself, which sets removing and spreading an effector apart
// from the actions on bubbles.
inline constexpr std::string_view TYPE_ACTION_EFFECTOR_REMOVE = "EffectorRemove";
inline constexpr std::string_view TYPE_ACTION_EFFECTOR_SPREAD = "EffectorSpread";
inline constexpr std::string_view TYPE_ACTION_LAND = "Land";
inline constexpr std::string_view TYPE_ACTION_LAUNCH = "Launch";
inline constexpr std::string_view TYPE_ACTION_MORPH = "Morph";
inline constexpr std::string_view TYPE_ACTION_POP = "Pop";
inline constexpr std::string_view TYPE_ACTION_SPECIAL_DAMAGE = "SpecialDamage";
inline constexpr std::string_view TYPE_ACTION_TRIGGER = "Trigger";
inline constexpr std::string_view TYPE_ACTION_BUBBLE_PATH = "BubblePath";
inline constexpr std::string_view TYPE_ACTION_INTERNAL_STATE_CHANGE = "InternalStateChange";
inline constexpr std::string_view TYPE_ACTION_EXECUTE_AFTER_DROPS = "ExecuteAfterDrops";
// Equal in text to the key CHAIN_PATH, so a search through records for "ChainPath" can find both
// the key and this kind of action.
inline constexpr std::string_view TYPE_ACTION_CHAIN_PATH = "ChainPath";

} // namespace vorpex::SaveLoadKeys

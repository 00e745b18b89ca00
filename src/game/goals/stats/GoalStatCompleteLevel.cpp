/*
 * Counts won levels that meet the conditions a template sets on the level, the result and the
 * final shot. The draw fixes the values that differ from goal to goal, such as a digit or a level
 * to replay. AmountFor then remembers each shot and judges each win, using the latest shot as the
 * final one. IsRequiredLevel serves both this count and the search for a level to deal, so the two
 * agree. Level numbers count from one and indexes from zero, hence the many steps of one between
 * them.
 */
#include "game/goals/stats/GoalStatCompleteLevel.h"

#include "core/localization/GroupedNumber.h"
#include "game/goals/BubbleLevelToDeal.h"
#include "game/goals/GoalIcons.h"
#include "game/session/BubbleGameLogic.h"
#include "game/session/GoalTriggers.h"
#include "platform/base/Random.h"

namespace vorpex
{

VORPEX_DATA_ASSET(GoalStatCompleteLevel);

namespace
{

constexpr std::string_view ENDING_DIGIT_KEY = "requiredLevelNumEndingDigit";
constexpr std::string_view REPLAY_LEVEL_KEY = "requiredReplayLevelNum";
constexpr std::string_view LEVEL_TO_REACH_KEY = "requiredLevelNumToReach";
constexpr std::string_view FINAL_SHOT_TYPE_KEY = "finalShotRequiredBulletType";

} // namespace

std::vector<std::string> GoalStatCompleteLevel::FindMistakes() const
{
    // IsRequiredLevel compares the replay level only when both flags are set. With the specific
    // flag alone, a level would be drawn and shown but not demanded.
    if (requireSpecificLevelCompletedPreviously && !requireLevelCompletedPreviously)
        return {"requireSpecificLevelCompletedPreviously needs requireLevelCompletedPreviously"};
    return {};
}

// The draw.

int GoalStatCompleteLevel::GetClosest1StarredLevelToReplay(bool isChallengeLevel)
{
    constexpr int WINDOW_SIZE_FOR_LEVEL_SEARCHING = 20;
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    const int lastWon = session.HighestUnlockedLevelIndex(); // as a number, the level below the highest
    // With 30 as the last won level, this tries the levels 30 down to 11. With 5 it tries 5 down
    // to 1, as the lower bound stops at 0.
    for (int levelNum = lastWon; levelNum > std::max(lastWon - WINDOW_SIZE_FOR_LEVEL_SEARCHING, 0);
         --levelNum) {
        const BubbleLevelPlayData* plays = session.LevelSagaData().GetPlayDataForLevel(levelNum);
        // A level without play data is passed over. The challenge flag must match both ways, so a
        // goal that does not ask for a challenge level gets an ordinary one.
        if (plays && plays->bestPlayResults.starsEarned < 2 &&
            session.IsChallengeLevel(levelNum - 1) == isChallengeLevel)
            return levelNum;
    }
    // Levels are numbered from one, so 0 can mean that none was found.
    return 0;
}

bool GoalStatCompleteLevel::RequirementsForAllowingGoalMet() const
{
    // Runs the same search as the draw, so a goal is offered only when there is a level to replay.
    return !requireSpecificLevelCompletedPreviously ||
           GetClosest1StarredLevelToReplay(requireChallengeLevel) != 0;
}

void GoalStatCompleteLevel::DrawRequirements()
{
    Random& random = Random::Shared();
    // The upper bound is exclusive, which gives the digits 0 to 9 that ListSaved accepts.
    if (requireLevelNumEndingInSpecificDigit)
        requiredLevelNumEndingDigit = random.Range(0, 10);
    // With level 12 as the highest unlocked and an offset of 3, the goal is to reach level 15.
    if (requireSpecificLevelNumToReach)
        requiredLevelNumToReach =
            BubbleGameLogic::instance->HighestUnlockedLevelIndex() + 1 + requireSpecificLevelNumToReachOffset;
    if (finalShotRequirement == FinalShot::UsePowerup)
        finalShotRequiredBulletType =
            random.Range(0, 2) == 0 ? BulletBubbleType::Radius : BulletBubbleType::Laser;
    if (requireSpecificLevelCompletedPreviously)
        requiredReplayLevelNum = GetClosest1StarredLevelToReplay(requireChallengeLevel);
}

// Counting.

int GoalStatCompleteLevel::AmountFor(const DOVGoalTrigger& trigger)
{
    // A win is judged by the shot remembered here, so the final shot has to be reported before the
    // win that it brings.
    if (const auto* shot = TriggerAs<BubbleShotMadeTrigger>(&trigger)) {
        lastShotScoreData = shot->scoreDataDelta;
        lastBulletTypeShot = shot->bulletType();
    }
    const auto* win = TriggerAs<BubbleGameWonTrigger>(&trigger);
    return win && IsRequiredLevel(win->levelNum, win->currBoardState.isChallengeLevel, win->levelPlayData) &&
                   IsGoodEnough(*win) && IsFinalShotAsRequired()
               ? 1
               : 0;
}

bool GoalStatCompleteLevel::IsRequiredLevel(int levelNum, bool isChallengeLevel,
                                            const BubbleLevelPlayData& plays) const
{
    if (requireChallengeLevel && !isChallengeLevel)
        return false;
    // Level 27 fits the digit 7, and level 30 fits the digit 0.
    if (requireLevelNumEndingInSpecificDigit && levelNum % 10 != requiredLevelNumEndingDigit)
        return false;
    if (requireLevelCompletedPreviously && !plays.bestPlayResults.HasBeenWon())
        return false;
    if (requireLevelCompletedPreviously && requireSpecificLevelCompletedPreviously &&
        levelNum != requiredReplayLevelNum)
        return false;
    // The attempt being judged is already counted, so a first play has the value 1, not 0.
    if (requireLevelNeverPlayed && plays.numAttemptsPlayed > 1)
        return false;
    // Winning a level unlocks the next one: to reach level 15 it is enough to win level 14, as 14
    // + 1 >= 15.
    return !requireSpecificLevelNumToReach || levelNum + 1 >= requiredLevelNumToReach;
}

DOVDealDescriptionPtr GoalStatCompleteLevel::GetRequiredDealDescription() const
{
    const BubbleGameLogic& session = *BubbleGameLogic::instance;
    const int highest = session.HighestUnlockedLevelIndex();
    // Goes down from the highest unlocked level, so the player is sent back no further than
    // necessary.
    for (int index = highest; index >= 0; --index) {
        const BubbleLevelPlayData* earlier = session.LevelSagaData().GetPlayDataForLevel(index + 1);
        // This is a copy, so the attempt added below does not touch the player's record. A level
        // without a record starts from an empty one.
        BubbleLevelPlayData plays = earlier ? *earlier : BubbleLevelPlayData();
        plays.IncrementAttemptsPlayed(); // as it will be once the level is dealt
        // The highest level needs no description of its own, since DealGameForDealDescription
        // deals the next game when it gets null.
        if (IsRequiredLevel(index + 1, session.IsChallengeLevel(index), plays))
            return index == highest ? nullptr : std::make_shared<BubbleLevelToDeal>(index);
    }
    return nullptr; // the player reaches such a level by playing on
}

bool GoalStatCompleteLevel::IsGoodEnough(const BubbleGameWonTrigger& win) const
{
    // All three minimums must be met by the same win, and each is inclusive: with 2 stars
    // required, 2 are enough.
    return win.playedResults.scoreEarned >= requiredMinimumScore &&
           win.playedResults.starsEarned >= requiredMinimumStarsEarned &&
           win.shotsRemaining >= requiredMinimumShotsRemaining;
}

bool GoalStatCompleteLevel::IsFinalShotAsRequired() const
{
    // The values tested here are those AmountFor kept from the latest shot, not ones that the win
    // brings along.
    switch (finalShotRequirement) {
    case FinalShot::None:
        break;
    case FinalShot::PopXBubbles:
        return lastShotScoreData.totalNumPoppedBubbles() >= requiredQuantityForFinalShot;
    case FinalShot::DropXBubbles:
        return lastShotScoreData.totalNumDroppedBubbles() >= requiredQuantityForFinalShot;
    case FinalShot::UsePowerup:
        return lastBulletTypeShot == finalShotRequiredBulletType;
    }
    return true;
}

// For the screen. On the way to a level, the bar shows the levels unlocked since the draw.

int GoalStatCompleteLevel::GetGoalStatMaxProgress() const
{
    // The count itself only records wins, so a goal to reach a level takes its length from the
    // offset instead.
    return requireSpecificLevelNumToReach ? requireSpecificLevelNumToReachOffset : progressMaxVal();
}

int GoalStatCompleteLevel::GetGoalStatCurrentProgress() const
{
    if (!requireSpecificLevelNumToReach)
        return progressCurVal();
    // Drawn at level 12 with an offset of 3, the goal is level 15. Once level 14 is unlocked, one
    // level is left and the bar shows 3 - 1 = 2 of 3.
    const int levelsToGo =
        requiredLevelNumToReach - (BubbleGameLogic::instance->HighestUnlockedLevelIndex() + 1);
    return requireSpecificLevelNumToReachOffset - levelsToGo;
}

std::vector<BubbleGoalStat::Parameter> GoalStatCompleteLevel::Parameters() const
{
    // The order of these entries is that of the placeholders, and an entry that is not shown
    // leaves no gap. Moving a line would put values into the wrong places of existing texts.
    std::vector<Parameter> parameters;
    // The flag only governs what is added. The value is worked out by the caller either way, so it
    // must be harmless to compute for a condition that is not in use.
    const auto addIf = [&parameters](bool isShown, std::string label, const FormatArgument& value) {
        if (isShown)
            parameters.push_back({std::move(label), ToText(value)});
    };
    // A target of one is left out. A goal to reach a level leaves it out too, and gives the level
    // number further down.
    addIf(progressMaxVal() > 1 && !requireSpecificLevelNumToReach, GetBackingLogicalOpName(),
          progressMaxVal());
    addIf(requireSpecificLevelCompletedPreviously, "Level Num", requiredReplayLevelNum);
    addIf(requireLevelNumEndingInSpecificDigit, "Required digit", requiredLevelNumEndingDigit);
    addIf(requiredMinimumScore > 0, "Required score", GroupedNumber(requiredMinimumScore));
    addIf(requiredMinimumStarsEarned > 0, "Stars required", requiredMinimumStarsEarned);
    addIf(finalShotRequirement == FinalShot::PopXBubbles || finalShotRequirement == FinalShot::DropXBubbles,
          "Quantity", requiredQuantityForFinalShot);
    addIf(requiredMinimumShotsRemaining > 0, "Required shots left", requiredMinimumShotsRemaining);
    addIf(requireSpecificLevelNumToReach, "Level number", requiredLevelNumToReach);
    addIf(finalShotRequirement == FinalShot::UsePowerup, "Powerup type",
          GetFontSpriteTagForBulletType(finalShotRequiredBulletType));
    return parameters;
}

void GoalStatCompleteLevel::GetStringEditorDisplayParameters(std::vector<std::string>& labels) const
{
    // Added before the base class appends the labels of the parameters, so it stands first in the
    // designers' list.
    if (requireSpecificLevelNumToReach && GetGoalStatMaxProgress() > 1)
        labels.push_back(GetBackingLogicalOpName()); // it has no placeholder
    BubbleGoalStat::GetStringEditorDisplayParameters(labels);
}

// Saves.

void GoalStatCompleteLevel::ListSaved(Saved& save)
{
    BubbleGoalStat::ListSaved(save);
    // The remainder of a level number by ten lies between 0 and 9, so a digit outside that range
    // could not be met by any level.
    save.InRange(ENDING_DIGIT_KEY, requiredLevelNumEndingDigit, 0, 0, 9);
    // These values are saved whatever the flags say, unlike in BubbleShotGoalStat, where the mode
    // decides which keys are used.
    save(REPLAY_LEVEL_KEY, requiredReplayLevelNum);
    save(LEVEL_TO_REACH_KEY, requiredLevelNumToReach);
    save(FINAL_SHOT_TYPE_KEY, finalShotRequiredBulletType);
}

void GoalStatCompleteLevel::Describe(FieldVisitor& fields)
{
    BubbleGoalStat::Describe(fields);
    // Lists the template's settings only. What DrawRequirements fills in differs between goals of
    // one template and is kept by ListSaved.
    VORPEX_FIELDS(fields, requireChallengeLevel, requireLevelNumEndingInSpecificDigit,
                  requireLevelCompletedPreviously, requireSpecificLevelCompletedPreviously,
                  requireLevelNeverPlayed, requireSpecificLevelNumToReach,
                  requireSpecificLevelNumToReachOffset);
    VORPEX_FIELDS(fields, requiredMinimumScore, requiredMinimumStarsEarned, requiredMinimumShotsRemaining,
                  finalShotRequirement, requiredQuantityForFinalShot);
}

} // namespace vorpex

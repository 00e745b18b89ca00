#pragma once

#include "game/goals/stats/GoalStatCompleteLevel.h"
#include "game/session/GoalTriggers.h"
#include "game/session/SessionFixture.h"

namespace vorpex
{

/// A player without a screen who goes for the daily goals. Picks levels and shots with the goals in mind,
/// uses the bombs and lasers that play charges, and aims up to two degrees off. Buys nothing, and takes no
/// continue.
class GoalPlayer
{
public:
    explicit GoalPlayer(SessionFixture& argGame) : game(argGame), session(argGame.session()) {}

    std::vector<DOVGoalPtr> OpenGoals() const
    {
        std::vector<DOVGoalPtr> open;
        for (int slot = 0; slot < game.goals().numGoalSlots(); ++slot)
            if (const DOVGoalPtr goal = game.goals().GetActiveGoalAtIndex(slot); goal && !goal->WasAwarded())
                open.push_back(goal);
        return open;
    }

    /// To its end, or for so many shots. One that is under way is played on.
    void PlayLevel(int maxShots = 1000)
    {
        if (!session.IsGameInProgress()) {
            session.DealGame(ChooseLevel());
            game.Step();
        }
        for (int shot = 0; shot < maxShots && session.IsGameInProgress(); ++shot) {
            if (session.HasAmmo())
                Shoot();
            else
                session.EndTheGame();
        }
        game.goals().ProcessCompletedGoals(); // as a look at the goals screen does
    }

private:
    struct Shot {
        BulletBubblePtr bullet;
        float angle = -90;
        float worth = -1000;
    };

    /// The next level, unless the first open goal needs another.
    int ChooseLevel() const
    {
        const int highest = session.HighestUnlockedLevelIndex();
        const std::vector<DOVGoalPtr> open = OpenGoals();
        const auto* wanted = open.empty() ? nullptr : open[0]->GetGoalStatOfType<GoalStatCompleteLevel>();
        if (!wanted)
            return highest;
        if (wanted->requireSpecificLevelCompletedPreviously)
            return wanted->requiredReplayLevelNum - 1;
        if (wanted->requireLevelCompletedPreviously)
            return highest - Random::Shared().Range(1, 3); // one of the last two
        for (int index = highest; index >= 0; --index)
            if ((!wanted->requireChallengeLevel || session.IsChallengeLevel(index)) &&
                (!wanted->requireLevelNumEndingInSpecificDigit ||
                 (index + 1) % 10 == wanted->requiredLevelNumEndingDigit))
                return index;
        return highest;
    }

    void Shoot()
    {
        const std::vector<DOVGoalPtr> open = OpenGoals();
        Shot best;
        const auto consider = [&](const BulletBubblePtr& bullet, float cost) {
            constexpr int STEP = 5;
            for (int angle = -165 + Random::Shared().Range(0, STEP); bullet && angle <= -15; angle += STEP)
                if (const float worth = WorthOf(bullet, static_cast<float>(angle), open) - cost;
                    worth > best.worth)
                    best = {bullet, static_cast<float>(angle), worth};
        };
        consider(session.CurrentBulletModel(), 0);
        consider(session.SecondBulletModel(), 0.5f);
        // The last charge is kept for a good occasion.
        for (const BulletBubbleType type : {BulletBubbleType::Radius, BulletBubbleType::Laser})
            if (const int charges = game.inventory().GetCurrentPowerUpChargeCount(type); charges > 0)
                consider(BulletBubble::NewBulletOfBulletType(type), charges > 1 ? 8.0f : 20.0f);

        if (best.bullet->IsPowerUp())
            session.OnPowerUpToggled(true, best.bullet->GetBulletType());
        else if (best.bullet != session.CurrentBulletModel())
            session.SwapBullets({});
        game.Shoot(std::clamp(best.angle + Random::Shared().Range(-2.0f, 2.0f), -165.0f, -15.0f));
    }

    /// In bubbles cleared; a whole goal is worth sixty.
    float WorthOf(const BulletBubblePtr& bullet, float angle, const std::vector<DOVGoalPtr>& open) const
    {
        BubbleBoard board = session.ActiveBoardModel()->Clone();
        const auto launch = std::make_shared<BoardActionBubbleLaunch>(bullet->Clone(), angle);
        const BoardActionList& actions = board.ExecuteBoardAction(launch, MoveMode::Fire);
        if (IsShotWasted(actions))
            return -1;
        const BubbleScoreData score = BubbleScore::GetScoreDataDeltasForShot(actions);
        const BubbleShotMadeTrigger shot(score, actions, *launch);
        const BubbleGameWonTrigger win(session.LevelIndex() + 1, board, {}, {}, 0);

        float worth = static_cast<float>(score.totalNumPoppedOrDropped()) - std::abs(angle + 90) / 1000;
        if (score.totalNumPoppedOrDropped() == 0 && LandsBesideItsColor(board, actions))
            worth += 1;
        for (const DOVGoalPtr& goal : open) {
            for (const auto& stat : goal->stats) {
                const auto trial = std::static_pointer_cast<DOVGoalStatBase>(stat->Copy());
                trial->Evaluate(&shot);
                if (board.GetNumBubblesWithColor() == 0)
                    trial->Evaluate(&win);
                worth += 60 * (ShareDone(*trial) - ShareDone(*stat));
            }
        }
        return worth;
    }

    static bool LandsBesideItsColor(const BubbleBoard& after, const BoardActionList& actions)
    {
        const auto added = actions.FindFirstOfType<BoardActionBubbleAdd>();
        const BubbleBasic* landed = added ? added->bubble->AsBasic() : nullptr;
        return landed && std::ranges::any_of(after.bubbleGrid.GetNeighborsOf(landed->position, 1),
                                             [&](const BubblePtr& other) {
                                                 return other->MatchesWithColors({landed->colorIndex});
                                             });
    }

    /// Part of what must happen at once is worth nothing.
    static float ShareDone(const DOVGoalStatBase& stat)
    {
        if (stat.IsAchieved() || !stat.ShouldUseForGoalProgress())
            return stat.IsAchieved() ? 1.0f : 0.0f;
        return static_cast<float>(stat.progressCurVal()) / static_cast<float>(stat.progressMaxVal());
    }

    SessionFixture& game;
    BubbleGameLogic& session;
};

} // namespace vorpex

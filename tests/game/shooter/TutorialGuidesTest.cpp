/*
 * Builds boards of a chosen depth and checks which guide line of the laser tutorial is showing and
 * how its dots move. The fixture loads the tutorial from its template and collects its lines. The
 * tests then change the board, ask the controller to show or hide, and drive tweens and controller
 * by hand with fixed time steps, so nothing depends on real time.
 */
#include "engine/level/BoardPicture.h"
#include "game/session/SessionFixture.h"
#include "game/shooter/BubbleGuidedTutorialController.h"
#include "platform/draw/SpriteRenderer.h"
#include "support/Tweens.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

/// The laser tutorial has lines for boards that reach down to row 12, 11, 10 and 0.
struct AGuidedTutorial : testing::Test {
    // The order of these members matters: the session and the tween manager exist before the
    // template is instantiated, and the list of lines is read from the finished guides.
    SessionFixture game;
    KESTweenManager& tweens = SceneObject::Create("Tweens").AddComponent<KESTweenManager>();
    BubbleGuidedTutorialController& guides = *AssetLibrary::Shared()
                                                  .Load<Template>("game/shooter/LaserTutorial")
                                                  ->Instantiate<BubbleGuidedTutorialController>();
    std::vector<BubbleGuidedTutorialGuideLine*> lines =
        guides.Object().GetComponentsInChildren<BubbleGuidedTutorialGuideLine>();

    AGuidedTutorial() { guides.Init(); }
    void ReachDownTo(int row)
    {
        // Without clearing first, a board could only grow: going from row 11 to row 10 has to take
        // the bubble in row 11 away.
        game.session().ActiveBoardModel()->ClearEntireBoard();
        for (int i = 0; i <= row; ++i)
            game.session().ActiveBoardModel()->SetBubble(std::make_shared<BubbleBasic>(RowCol(i, 4), 0));
    }
    // Lists the row limits of all showing lines, each followed by a space, so two lines showing at
    // once would give a text such as "11 10 " and fail the comparison with "11 ".
    std::string Showing() const
    {
        std::string rows;
        for (const auto* line : lines)
            if (line->IsShowing())
                rows += std::to_string(line->GuideRowLimit()) + " ";
        return rows;
    }
    /// Where the uppermost dot of the first line is seen; far below when there is none.
    float HighestDot() const
    {
        float height = -100;
        for (const auto* dot : lines[0]->Object().GetComponentsInChildren<SpriteRenderer>())
            if (dot->color.a > 0.5f && dot->IsActive())
                height = std::max(height, dot->GetTransform().Position().y);
        return height;
    }
};

TEST_F(AGuidedTutorial, ShowsTheLineThatTheBoardReaches)
{
    ReachDownTo(11);
    guides.ShowCurrentGuideLine(false);
    EXPECT_EQ(Showing(), "11 ");
    ReachDownTo(10);
    guides.HideCurrentGuideLineIfNecessary(false);
    EXPECT_EQ(Showing(), "") << "the next one waits for the shot's end";
    guides.ShowCurrentGuideLine(true);
    EXPECT_EQ(Showing(), "10 ");
    guides.HideAllGuideLines(true);
    EXPECT_EQ(Showing(), "");
}

TEST_F(AGuidedTutorial, StaysWhenItIsShownAgainWhileItFades)
{
    ReachDownTo(12);
    guides.ShowCurrentGuideLine(false);
    guides.HideAllGuideLines(true);
    // The step of 0.2 s lets the fade begin. The later step of 1 s gives a fade that was not
    // cancelled time to go on and take the dots away, after the line was shown again.
    tweens.DoUpdate({0.2f, 0.2f});
    guides.ShowCurrentGuideLine(false);
    tweens.DoUpdate({1, 1});
    guides.DoUpdate({0.1f, 0.1f});
    EXPECT_GT(HighestDot(), -100);
}

TEST_F(AGuidedTutorial, LetsDotsFlowToTheTarget)
{
    EXPECT_EQ(HighestDot(), -100) << "hidden at first";
    ReachDownTo(12);
    guides.ShowCurrentGuideLine(false);
    // After each step of 0.1 s the uppermost visible dot must be less than 2 units below the end
    // of the path and never beyond it.
    for (int i = 0; i < 3; ++i) {
        World::Current().Step(0.1f);
        guides.DoUpdate({0.1f, 0.1f});
        const float end = lines[0]->GetPointAtTimeOnPath(1).y;
        EXPECT_GT(HighestDot(), end - 2);
        EXPECT_LE(HighestDot(), end);
    }
    EXPECT_NEAR(lines[0]->GetPointAtTimeOnPath(0.5f).y,
                (lines[0]->GetPointAtTimeOnPath(0).y + lines[0]->GetPointAtTimeOnPath(1).y) / 2, 0.001f);
}

} // namespace
} // namespace vorpex

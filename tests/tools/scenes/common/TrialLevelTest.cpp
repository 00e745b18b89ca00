// What the game does with a level that a tool asks it to play.
#include "game/data/BubbleLevelsManager.h"
#include "platform/ui/TextLabel.h"
#include "support/GameStage.h"
#include "support/Restored.h"
#include "support/ShownParts.h"
#include "tools/scenes/common/LevelSheet.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(TrialLevel, IsDealtAtOnceWithItsOwnShots)
{
    BubbleBoard level = BoardFrom("R R B B\n G G");
    // Set to a number of its own, so the check at the end shows that the shots come from this
    // level.
    level.totalBulletsAllowed = 7;
    // The trial level is static, so its old value is put back at the end, or later tests would
    // start with this one.
    const Restored before(BubbleLevelsManager::trialLevel);
    BubbleLevelsManager::trialLevel = SaveDataToJson(level);

    // Has to come after the trial level is set, as the stage starts the game with it.
    GameStage<Stage> game(0);
    EXPECT_EQ(PictureOf(*game.session().ActiveBoardModel()), PictureOf(level));
    EXPECT_EQ(game.session().CurrentNumOfBullets(), 7);
}

TEST(TrialLevel, ItsArrivalIsToldInABoxWithOneButton)
{
    GameStage<Stage> game(0);
    BubbleToolsUtil::ShowLevelDownloadedConfirmationBox();
    // Gives the box time to appear before its labels are read.
    game.Frames(40);
    std::set<std::string> texts;
    for (const TextLabel* label : TopView().GetComponentsInChildren<TextLabel>())
        texts.insert(label->Text());
    // The set has to match exactly, so the label of a second button would make the test fail.
    EXPECT_EQ(texts, (std::set<std::string>{"Level Downloaded", "Level has arrived!", "Play"}));
}

} // namespace
} // namespace vorpex

// One level's way through all five tools and into the game, as docs/levels.md tells it. Its pictures come
// from here.
#include "PaintingStage.h"
#include "game/data/BubbleLevelsManager.h"
#include "platform/base/AssetFiles.h"
#include "support/GameStage.h"

namespace vorpex
{
namespace
{

// Plays the designer, with one method for each tool. The methods have to be called in the order in
// which they stand, since each works with what the one before has saved or left open.
struct Designer : PaintingStage {
    Designer() : PaintingStage(BubbleToolsUtil::PLACEMENT_EDITOR_SCENE_PATH)
    {
        // The parent folder has to exist first, because std::filesystem::copy creates only the
        // last folder of its target.
        std::filesystem::create_directories(designRoot / "design");
        for (const char* folder : {"design/segments", "design/placements"})
            std::filesystem::copy(SourceAssetsFolder() / folder, designRoot / folder);
    }

    bool HasDiamond() const
    {
        return tool().gameBoard.GetContainingBubbleTypes().contains(BubbleType::ObstacleDiamond);
    }

    std::ptrdiff_t NumBombs() const
    {
        return std::ranges::count(tool().gameBoard.GetAllBubbles(), BubbleType::SpecialRadius,
                                  &Bubble::GetBubbleType);
    }

    void DrawPattern()
    {
        // Cell (4, 5) and its six neighbours. The middle one then becomes the target, so whatever
        // is placed there is surrounded on all sides.
        Paint({{3, 4}, {3, 5}, {4, 4}, {4, 5}, {4, 6}, {5, 4}, {5, 5}});
        Click("Placement Target");
        PaintAt(4, 5);
        Click("AttemptSymmetry");
        Click("LoadPhases");
        AnswerFileDialog("lattice");
        Click("SaveAs");
        AnswerFileDialog("buried");
        Picture("tool-patterns");
    }

    void FillCollection()
    {
        Click("GeneratorTab");
        Click("File");
        Click("FileMenu/LoadSegment");
        AnswerFileDialog("lattice");
        Choose("PlaceObstacles/Choice", "Diamond");
        Tap(Part("PlaceObstacles/Label"));
        // The pattern that DrawPattern has saved under this name.
        Choose("Names", "buried");
        Click("SelectFromList/Apply");
        Click("Generate");
        Fill("LevelsWanted", "2");
        Click("ConfigPopup/Apply");
        // Generating takes a while; the popup closes when it is done, and only then does the
        // picker have its two levels.
        Until([this] { return !Shows("ConfigPopup"); });
    }

    void PickLevel()
    {
        Click("LevelPickerTab");
        EXPECT_EQ(TextOf("Position"), "1 of 2");
        Key("A");
        Key("Tab");
        EXPECT_EQ(TextOf("Position"), "1 of 1");
        // The obstacle chosen in the generator has to have come through to the picked level.
        EXPECT_TRUE(HasDiamond());
        Picture("tool-picker");
    }

    void EditLevel()
    {
        // The generated level may contain bombs already, so only the increase is checked.
        const auto numPicked = NumBombs();
        Click("EditLevel");
        Click("Symmetry");
        Click("Specials/Bomb");
        PaintAt(0, 2); // no pattern places anything in the roof row
        // With symmetry on, a bomb at column 2 of the eleven in this row brings another at column
        // 8.
        EXPECT_EQ(NumBombs(), numPicked + 2);
        // The game at the end counts on this number: one shot leaves 16.
        Fill("Shots", "17");
        Click("Analyze");
        UntilAnalysed();
        Click("SaveAs");
        AnswerFileDialog("my-level");
        Picture("tool-editor");
    }

    void RecordTest()
    {
        Click("ValidatorTab");
        Click("LoadLevel");
        AnswerFileDialog("my-level");
        Hover("BoardViewport");
        Wheel(-50); // down to the shooter
        Tap(MiddleOf(Part("Angle")) + Vector2{60, 0});
        // A new test has no matching expectation yet. Copying the result makes the actual outcome
        // the expected one, so the stored test passes afterwards.
        EXPECT_EQ(TextOf("VerdictText"), "Test is Failing");
        Click("CopyResult");
        Fill("TestName", "off-the-wall");
        Click("Save");
        Key("A");
        EXPECT_EQ(TextOf("Status"), "1 of 1 stored tests pass.");
        Picture("tool-validator");
    }

    /// The level that the game is started with.
    BubbleBoard Play()
    {
        Click("LevelEditorTab");
        EXPECT_TRUE(HasDiamond());
        Click("Play");
        std::string problem;
        // The third entry of the first program's command line is the path of the level to play. It
        // has to be the level as it was saved.
        BubbleBoard level = DesignFiles::LoadLevel(startedPrograms.at(0).at(2), problem).value().board;
        EXPECT_EQ(PictureOf(level), PictureOf(SavedLevel("my-level").board));
        return level;
    }
};

TEST(DesignersWay, LeadsFromAPatternThroughAllToolsIntoTheGame)
{
    // Lives outside the block because the designer's stage and its files end with the block,
    // before the game's stage begins.
    BubbleBoard level;
    {
        Designer designer;
        designer.DrawPattern();
        designer.FillCollection();
        designer.PickLevel();
        designer.EditLevel();
        designer.RecordTest();
        level = designer.Play();
    }

    // Puts the static trial level back when the test ends, so it doesn't reach other tests.
    const Restored before(BubbleLevelsManager::trialLevel);
    BubbleLevelsManager::trialLevel = SaveDataToJson(level);
    GameStage<Stage> game(0);
    EXPECT_EQ(PictureOf(*game.session().ActiveBoardModel()), PictureOf(level));
    game.Tap({static_cast<float>(Screen::Width()) / 2, static_cast<float>(Screen::Height()) * 0.6f});
    // The shot is off when 17 has become 16. The board has to look different by then, so the tap
    // did play the level.
    game.Until([&] { return game.session().CurrentNumOfBullets() == 16; });
    EXPECT_NE(PictureOf(*game.session().ActiveBoardModel()), PictureOf(level));
}

} // namespace
} // namespace vorpex

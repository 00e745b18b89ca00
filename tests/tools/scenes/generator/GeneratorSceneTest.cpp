// The generator's board, parameters and files.
#include "GeneratorStage.h"
#include "engine/solver/BubbleBoardAnalysis.h"
#include "platform/device/KeyValueStore.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/controls/Toggle.h"
#include "support/ExpectedErrors.h"
#include "support/WebPeer.h"
#include "tools/files/DesignFiles.h"
#include "tools/scenes/common/ToolsBubbleView.h"
#include "tools/scenes/widgets/BoardViewport.h"

namespace vorpex
{
namespace
{

using testing::HasSubstr;

// Drives the generator through its buttons, fields and keys and compares boards as text. A check
// can look at three places: the board in memory, the bubbles on screen and the level file on disk.
// Comparing them shows whether an edit was drawn, whether a preview stayed out of the real board
// and whether a save took place. Analysis arrives later than the edit that causes it, so tests
// wait for it before they read its results.
struct GeneratorWindow : GeneratorStage {
    // The path is relative to the design root. A level that can't be loaded makes value() throw,
    // which fails the test at once.
    LevelFile Saved(const Path& file) const
    {
        std::string problem;
        return DesignFiles::LoadLevel(designRoot / file, problem).value();
    }
    /// The bubbles that are drawn.
    std::string ShownBoard() const
    {
        // Rebuilt from the views in the scene and not from the generator's board, so a missing or
        // stale view shows up as a difference. Clones keep this board from sharing bubbles with
        // the views.
        BubbleBoard shown(11, 6);
        for (const SceneObject* root : world.Roots())
            for (const ToolsBubbleView* view : root->GetComponentsInChildren<ToolsBubbleView>())
                shown.SetBubble(view->model->Clone());
        return Cells(shown);
    }
};

TEST_F(GeneratorWindow, PhasesBuildALevelThatIsShownAndAnalysed)
{
    // The same phase twice in a row becomes one line with "x2", so seven clicks and the
    // recolouring give seven lines.
    for (const char* phase : {"Symmetric Diagonals", "Symmetric Diagonals", "Line", "Expand",
                              "Vert. Symmetry", "Attach Roof", "Remove Disconnected"})
        ClickPhase(phase);
    Choose("Recolor", "Radial");
    ClickPhase("Recolor");
    EXPECT_EQ(Lines(),
              "0. Symmetric Diagonals x2, 1. Line Vertical x1, 2. Expand 1 x1, 3. Vert. Symmetry x1, "
              "4. Attach Roof x1, 5. Remove Disconnected x1, 6. Recolor Radial x1");
    EXPECT_GT(generator().gameBoard.GetNumBubbles(), 0);
    EXPECT_EQ(ShownBoard(), Board());

    // The cached analysis is empty until this returns, and the next line dereferences it.
    UntilAnalysed();
    const BubbleBoardAnalysis& analysis = *generator().gameBoard.cachedAnalysis;
    EXPECT_EQ(TextOf("AnalysisText"), analysis.ToString());
    EXPECT_EQ(Part("Graph").ChildCount(), analysis.GetBubblesClearedGraph().size());
    Picture("tool-generator");
}

TEST_F(GeneratorWindow, OnlyTheLastBoardsAnalysisCountsAndSetsItsShots)
{
    Given("R B G Y R B G Y R B G\n Y R B G Y R B G Y R");
    // Given straight after the larger board, with no wait between them. A late result for the
    // first board must not be taken for this one, whose two bubbles need one shot.
    Given("R R");
    UntilAnalysed();
    EXPECT_EQ(generator().gameBoard.cachedAnalysis->numConnectedBubbles, 2);
    EXPECT_EQ(generator().gameBoard.totalBulletsAllowed, 1);
    EXPECT_THAT(TextOf("QuickAnalysis"), HasSubstr("Rejected\nReason: Throwing out level, num bubbles of 2"));

    generator().RunSinglePhase(GeneratorPhases::GetPhaseFromKey("ExpandPhase"));
    // Any result kept here would describe the board before the phase ran.
    EXPECT_FALSE(generator().gameBoard.cachedAnalysis);
    EXPECT_EQ(TextOf("AnalysisText"), "Analyzing...");
}

TEST_F(GeneratorWindow, KeysEditTheLevelUnlessTheyAreTyped)
{
    Given("I", {"DoNothingPhase", "CreateVerticalLinePhase", "MirrorHorizontalPhase"});
    // Up to the board check, each shortcut letter is pressed where it must not act: in a field,
    // behind the open popup, or together with Ctrl.
    Click("Bucket");
    Key("C");
    Key("Return");
    Click("Generate");
    Key("R");
    Key("Escape");
    Click("Bucket");
    // C goes down while the field is edited and is still held when Return ends the edit. It
    // belongs to the typing and must not clear the board afterwards.
    Input::PostKey("C", true);
    Frames();
    Key("Return"); // before the letter is released
    Input::PostKey("C", false);
    Frames();
    Input::PostKey("Left Ctrl", true);
    Key("C");
    Input::PostKey("Left Ctrl", false);
    Frames();
    EXPECT_EQ(Board(), Cells("I"));

    // Outside a field the same keys act: R runs the phases, U takes off the last one, and C clears
    // both phases and board.
    Key("R");
    EXPECT_GT(generator().gameBoard.GetNumBubbles(), 1);
    Key("U");
    EXPECT_EQ(Lines(), "0. Do Nothing x1, 1. Line Vertical x1");
    Key("C");
    // Joined so that one comparison covers both: a leftover phase line would spoil the match as
    // much as a leftover bubble.
    EXPECT_EQ(Lines() + ShownBoard(), Cells(""));
}

TEST_F(GeneratorWindow, TheCameraKeepsRoofAndShooterInView)
{
    const BoardViewport& viewport = Get<BoardViewport>("BoardViewport");
    // Rows 5 and 32 share the size 17.5. Row 40 lies 8 rows below 32, which adds 8.15 * 8 / 19,
    // about 3.43, for a size of about 20.93.
    for (const auto& [lowestRow, size] : {std::pair(40, 17.5f + 8.15f * 8 / 19), {32, 17.5f}, {5, 17.5f}}) {
        BubbleBoard board(11, 6);
        board.SetBubble(std::make_shared<BubbleBasic>(RowCol(lowestRow, 0), 0));
        generator().LoadSerializedData(SaveDataToJson(board), "");
        // Gives the camera time to settle on its new size before it is measured.
        Frames(5, 0.25f);
        EXPECT_FLOAT_EQ(viewport.camera->size, size);
        // The top edge and the shooter are the two ends that must stay visible. Each is mapped to
        // the screen and back, so both directions of the conversion are checked.
        for (const Vector2 point : {Vector2{0, -0.5f}, board.GetBubbleSpaceShooterOrigin()}) {
            const Vector3 place = generator().ConvertBubbleSpaceToWorldPos(point);
            Hover(viewport.WorldToScreen(place));
            EXPECT_TRUE(viewport.IsUnderPointer()) << lowestRow;
            EXPECT_NEAR(viewport.ScreenToWorld(Input::PointerPosition()).y, place.y, 0.01);
        }
    }
}

TEST_F(GeneratorWindow, AStackEntryIsPreviewedButNeverSaved)
{
    Given("R B");
    EXPECT_EQ(TextOf("StackTop"), "Empty");
    ClickPhase("Push");
    // Changes the board after the push, so that the stack entry and the real board can be told
    // apart.
    ClickPhase("Mirror Horiz.");
    const std::string real = Board();
    EXPECT_EQ(TextOf("StackTop"), "Top");
    EXPECT_FALSE(Shows("Stack1"));

    Hover("Stack0");
    EXPECT_EQ(ShownBoard(), Cells("R B"));
    Hover("File");
    EXPECT_EQ(ShownBoard(), real);
    Hover("Stack0");
    // The scene is reopened while the preview is still on screen. What gets remembered has to be
    // the real board, not the hovered entry.
    Open(BubbleToolsUtil::GENERATOR_SCENE_PATH);
    EXPECT_EQ(Board(), real);

    for (int i = 0; i < 7; ++i)
        ClickPhase("Push");
    EXPECT_EQ(TextOf("StackTop"), ".....");
}

TEST_F(GeneratorWindow, HeightsStayInOrderAndRivalColoursApart)
{
    const GeneratorParams& parameters = generator().parameters;
    const auto heights = [&] { return TextOf("MinHeight/Input") + "-" + TextOf("MaxHeight/Input"); };
    // Raising the minimum above the maximum pulls the maximum up with it.
    Fill("MinHeight/Input", "40");
    EXPECT_EQ(heights(), "40-40");
    Click("MinHeight/Input");
    Key("Tab");
    // On the way to 50 the field briefly reads 5, which is below the minimum of 40. The order must
    // not be enforced before the edit ends, or the second digit would land behind a corrected
    // number.
    Type("5");
    Type("0");
    Key("Return");
    EXPECT_EQ(parameters.maxHeight, 50);
    // A word leaves the maximum at 50. With steps of two, More then gives 52, while Less takes the
    // minimum from 2 to 1 and holds it there.
    Fill("MaxHeight/Input", "tall");
    Fill("MinHeight/Input", "2");
    Click("MinHeight/Less");
    Click("MinHeight/Less");
    Click("MaxHeight/More");
    EXPECT_EQ(heights(), "1-52");

    EXPECT_THAT(GeneratorPhases::GetActiveColorList(), testing::ElementsAre(0, 1, 2, 3, 5, 7));
    // Colours 4 and 0 exclude each other, so switching 4 on switches 0 off. Colour 7 was on and is
    // simply switched off.
    Click("Color 4");
    Click("Color 7");
    EXPECT_THAT(GeneratorPhases::GetActiveColorList(), testing::ElementsAre(1, 2, 3, 4, 5));
    EXPECT_FALSE(Get<Toggle>("Color 0").IsOn());
}

TEST_F(GeneratorWindow, NewBubblesHaveOnlyTheLoadedLevelsColours)
{
    // Two rounds with different colours, so that a colour kept from the load before would be
    // noticed.
    for (const int color : {0, 1}) {
        GeneratorParams parameters;
        parameters.basicColorsActive = {color == 0, color == 1};
        ASSERT_TRUE(
            generator().LoadSerializedData(SaveDataToJson(BoardFrom("")), SaveDataToJson(parameters)));
        ClickPhase("Line");
        EXPECT_THAT(generator().gameBoard.GetAllUniqueColorsOnBoard(false), testing::ElementsAre(color));
    }
}

TEST_F(GeneratorWindow, ALevelIsSavedWithItsPhasesAndLoadedAgain)
{
    Given("R B", {"InvertPhase"});
    EXPECT_FALSE(Get<Button>("Toolbar/Save").IsInteractable());
    Click("Toolbar/SaveAs");
    // A name that leads out of the folder is refused with a notice. The dialog stays open, so the
    // next answer goes to the same one.
    AnswerFileDialog("../outside");
    EXPECT_NE(TextOf("FileDialog/Notice"), "");
    AnswerFileDialog("first");
    EXPECT_EQ(TextOf("LoadedFile"), "first.json");

    // Makes the open level differ from its file, so that the checks below can tell whether the
    // file was written.
    ClickPhase("Mirror Horiz.");
    const std::string mirrored = Board();
    // Saving under the name already in use asks first. The first Escape closes just that question
    // and the second the file dialog, and the file still holds the old board.
    Key("F6");
    Key("Return");
    EXPECT_TRUE(Shows("DiscardDialog"));
    Key("Escape");
    Picture("tool-file-dialog");
    Key("Escape");
    EXPECT_EQ(Cells(Saved("levels/first.json").board), Cells("R B"));
    // Saves to the loaded file without asking. The mirrored board loaded further down comes from
    // this save.
    Key("F5");

    Click("ClearAll");
    EXPECT_EQ(TextOf("LoadedFile"), "");
    Click("File");
    Picture("tool-file-menu");
    Click("FileMenu/Load");
    Click("FileDialog/first");
    Click("FileDialog/Apply");
    EXPECT_EQ(ShownBoard(), mirrored);
    EXPECT_EQ(Lines(), "0. Invert x1, 1. Mirror Horiz. x1");
    // Running phases on a loaded level records the name of its file, without the extension, among
    // the segments used.
    Key("R");
    EXPECT_THAT(generator().gameBoard.generatorSegmentsUsed, testing::ElementsAre("first"));
}

TEST_F(GeneratorWindow, ADamagedFileLeavesTheOpenWorkAlone)
{
    Given("R B", {"InvertPhase"});
    // JSON that breaks off in the middle of a string, as a half-written file would.
    designRoot.Put(DesignFolder::Levels, "cut", R"({"bubbleGrid": ["r)");
    Click("File");
    Click("FileMenu/Load");
    AnswerFileDialog("cut");
    EXPECT_THAT(TextOf("Status"), HasSubstr("cut.json"));

    // One good half and one broken half, then the other way round. Both are refused as a whole: a
    // good board must not be applied before the parameters turn out to be unreadable.
    EXPECT_FALSE(generator().LoadSerializedData(SaveDataToJson(BoardFrom("G")), "{"));
    EXPECT_FALSE(generator().LoadSerializedData("[", Recipe({})));
    EXPECT_EQ(Board(), Cells("R B"));
    EXPECT_EQ(Lines(), "0. Invert x1");
    EXPECT_EQ(TextOf("LoadedFile"), "");
}

TEST_F(GeneratorWindow, RemembersItsWorkAndTakesALevelFromAnotherTool)
{
    Given("R B", {"InvertPhase"});
    Fill("Bucket", "abc");
    Click("Tooltips");
    // Has to be announced before the attempt. Failing to open a scene must not cost the work that
    // is open.
    ExpectError("tools/Missing");
    EXPECT_FALSE(BubbleToolsUtil::OpenScene("tools/Missing"));
    Open(BubbleToolsUtil::GENERATOR_SCENE_PATH);
    EXPECT_EQ(ShownBoard(), Cells("R B"));
    EXPECT_EQ(Lines(), "0. Invert x1");
    // "abc" is no bucket number and comes back as -1.
    EXPECT_EQ(TextOf("Bucket"), "-1");
    EXPECT_FALSE(Get<Toggle>("Tooltips").IsOn());

    // Leaves a choice open for a line that the incoming level is about to remove, so the dialog
    // has to go too.
    Click("Line 0/Insert");
    KeyValueStore::Shared().SetText(BubbleToolsUtil::LEVEL_PENDING_FOR_GENERATOR,
                                    SaveDataToJson(BoardFrom("G")));
    Frames();
    EXPECT_EQ(ShownBoard(), Cells("G"));
    EXPECT_EQ(Lines(), "");
    EXPECT_FALSE(Shows("SelectionDialog"));
    // The key is removed once the level is taken, or the same level would replace later work
    // again.
    EXPECT_FALSE(KeyValueStore::Shared().HasKey(BubbleToolsUtil::LEVEL_PENDING_FOR_GENERATOR));
}

TEST_F(GeneratorWindow, KeepsItsPanelsInANarrowWindow)
{
    // Narrow enough that the panel could end up outside the window. Clicking a phase shows that it
    // is still within reach.
    Screen::Resize(900, 1000);
    Frames(2);
    EXPECT_LT(MiddleOf(Part("PhasePanel")).x, 900);
    ClickPhase("Line");
    EXPECT_EQ(Lines(), "0. Line Vertical x1");
    Picture("tool-narrow");
}

TEST_F(GeneratorWindow, MayCloseWhileAFieldIsBeingEdited)
{
    Given("R B", {"InvertPhase"});
    // One field belongs to a phase line, the other to the parameters. No Return follows the
    // typing, so each is still being edited when its scene closes.
    for (const char* field : {"Line 0/Quantity", "MaxHeight/Input"}) {
        Click(field);
        Type("5");
        Open(BubbleToolsUtil::GENERATOR_SCENE_PATH);
        EXPECT_EQ(ShownBoard(), Cells("R B")) << field;
    }
}

TEST_F(GeneratorWindow, ALevelIsPlayedHereOrUploaded)
{
    Click("Play");
    EXPECT_THAT(TextOf("Status"), HasSubstr("no coloured bubble"));
    Given("R B");
    Click("Play");
    // One start after two clicks on Play also proves that the empty board started nothing. The
    // level's path follows "--level".
    ASSERT_EQ(startedPrograms.size(), 1u);
    EXPECT_EQ(startedPrograms[0].at(1), "--level");
    EXPECT_EQ(Cells(Saved(startedPrograms[0].at(2)).board), Cells("R B"));

    WebPeer peer;
    Settings::Shared().Set("tools.levelSheet.appUrl", peer.Url("/sheet"));
    peer.Answer("/sheet", WebPeer::Reply{});
    UntilAnalysed();
    // Zeroed so that a change by the upload can be seen: the refused one leaves 0, the accepted
    // one sets 50.
    generator().gameBoard.totalBulletsAllowed = 0;
    Click("Upload");
    EXPECT_THAT(TextOf("Status"), HasSubstr("number of a bucket"));
    EXPECT_EQ(generator().gameBoard.totalBulletsAllowed, 0);
    Fill("Bucket", "4");
    Click("Upload");
    // Waits for any end of the upload, not for success, so that a failure shows its own message in
    // the next check.
    Until([this] { return TextOf("Status") != "Uploading..."; });
    EXPECT_EQ(TextOf("Status"), "The level is in bucket 4.");
    EXPECT_EQ(generator().gameBoard.totalBulletsAllowed, 50);
}

} // namespace
} // namespace vorpex

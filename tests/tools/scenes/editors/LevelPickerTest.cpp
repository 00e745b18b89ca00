/*
 * Checks the level picker on a fresh collection of three candidates, red, blue and green. A
 * verdict moves the level on show to another group; the tests read the result through Place() and
 * Board(), and many leave or reopen the tool to see what was kept. Verdicts go to the collection's
 * own file, or to a numbered one beside it when the contents were changed outside or hold
 * something this program doesn't know. If they can't be saved at all, leaving the tool must ask
 * first.
 */
#include "PaintingStage.h"
#include "tools/library/CollectionFiles.h"

namespace vorpex
{
namespace
{

struct LevelPicker : testing::Test, PaintingStage {
    LevelPicker() { OpenNewCollection(); }
    void OpenNewCollection()
    {
        BubbleLevelCollection collection;
        for (const char* picture : {"R R", "B B", "G G"})
            collection.candidateLevels.push_back(SaveDataToJson(BoardFrom(picture)));
        std::string problem;
        EXPECT_TRUE(CollectionFiles::SaveLevelCollection(file, collection, problem));
        BubbleToolsUtil::HandCollectionToLevelPicker(file);
        Open(BubbleToolsUtil::LEVEL_PICKER_SCENE_PATH);
    }
    /// The position, then the sizes of the three groups.
    std::string Place() const
    {
        // "1 of 2: 210" thus means the first of two in the group on show, with two candidates, one
        // accepted and none rejected.
        return TextOf("Position") + ": " + TextOf("NumCandidates") + TextOf("NumAccepted") +
               TextOf("NumRejected");
    }

    const Path file = designRoot.FileIn(DesignFolder::Collections, "three");
};

TEST_F(LevelPicker, KeysWalkAndSortTheCollection)
{
    const struct {
        const char* key;
        const char* place;
        const char* board;
    } steps[] = {
        {"Left", "3 of 3: 300", "G G"}, {"S", "1 of 3: 300", "R R"},   {"B", "3 of 3: 300", "G G"},
        {"A", "1 of 2: 210", "R R"},    {"Up", "1 of 1: 120", "B B"},  {"Tab", "1 of 2: 120", "G G"},
        {"A", "1 of 2: 120", "G G"},    {"R", "1 of 1: 111", "R R"},   {"Down", "0 of 0: 102", ""},
        {"R", "0 of 0: 102", ""},       {"Tab", "1 of 2: 102", "G G"}, {"Tab", "1 of 1: 102", "B B"},
    };
    // Each step starts where the last one ended, hence ASSERT. Walking wraps at both ends, and a
    // verdict changes nothing if the level is already in that group or the group on show is empty.
    // Tab goes from candidates to accepted to rejected and round again.
    for (const auto& step : steps) {
        Key(step.key);
        ASSERT_EQ(Place(), step.place);
        ASSERT_EQ(Board(), Tidy(step.board)) << step.place;
    }
}

TEST_F(LevelPicker, EveryKeyOfASlowFrameIsAVerdictInItsTurn)
{
    for (const char* key : {"R", "A", "A"}) {
        Input::PostKey(key, true);
        Input::PostKey(key, false);
    }
    // All six events fall into one frame. Each verdict must act on the level that the one before
    // brought up: red is rejected, then blue and green are accepted.
    Frames();
    EXPECT_EQ(Place(), "0 of 0: 021");
    Click("Rejected");
    EXPECT_EQ(Board(), Tidy("R R"));
}

TEST_F(LevelPicker, OnlyPlainKeysAreVerdicts)
{
    for (const char* modifier : {"Left Ctrl", "Right Alt", "Left GUI"}) {
        Input::PostKey(modifier, true);
        Frames();
        Input::PostKey("A", true);
        Frames();
        // A is still down when the modifier goes up, and this mustn't turn it into a plain key.
        Input::PostKey(modifier, false); // first, as it happens in a hurry
        Frames();
        Input::PostKey("A", false);
        Frames();

        for (const bool isDown : {true, false}) { // within a slow frame
            Input::PostKey(modifier, isDown);
            Input::PostKey("A", isDown);
        }
        Frames();
    }
    EXPECT_EQ(Place(), "1 of 3: 300");
}

TEST_F(LevelPicker, ADoubleClickJudgesOneLevel)
{
    DoubleClick("Accept");
    EXPECT_EQ(Place(), "1 of 2: 210");
}

TEST_F(LevelPicker, TakesAClickRightAfterAKeysVerdict)
{
    Seconds(1); // the tool has just opened
    Key("A");
    // Comes without a pause after the key and must count for blue, the level that the key has just
    // brought up.
    Stage::Tap(Part("Reject"));
    Frames();
    EXPECT_EQ(Place(), "1 of 1: 111");
}

TEST_F(LevelPicker, ChangesAndThePlaceOutliveTheTool)
{
    Fill("Shots", "9");
    Click("Accept");
    Fill("Shots", "14");
    // Twenty-five back from the first of two wraps round to the second, green, which gets the 40;
    // Skip then wraps forward to blue with its 14.
    Click("Back25");
    Fill("ForcedLevel", "40");
    Open(BubbleToolsUtil::LEVEL_PICKER_SCENE_PATH);
    EXPECT_EQ(Place(), "2 of 2: 210");
    EXPECT_EQ(TextOf("ForcedLevel"), "40");
    Click("Skip");
    EXPECT_EQ(TextOf("Shots"), "14");
    Click("Accepted");
    EXPECT_EQ(TextOf("Shots"), "9");

    Click("Export");
    Click("FileDialog/Apply");
    EXPECT_TRUE(std::filesystem::exists(designRoot.FileIn(DesignFolder::GameCollections, "three")));
}

TEST_F(LevelPicker, AnAnalysisStaysWithItsLevelAndFillsInMissingShots)
{
    EXPECT_EQ(TextOf("AnalysisText"), "");
    Click("Analyze");
    UntilAnalysed();
    EXPECT_EQ(tool().gameBoard.totalBulletsAllowed, 1);
    const std::string figures = TextOf("AnalysisText");

    Click("Skip");
    Click("Analyze");
    // The result belongs to blue, which has left the screen; its shots are filled in there, and
    // green gets neither figures nor a waiting panel.
    Click("Skip"); // at once, while the bots are playing
    Click("Back");
    EXPECT_EQ(TextOf("Shots"), "1");
    Click("Skip");
    EXPECT_EQ(TextOf("AnalysisText"), "");
    EXPECT_FALSE(Get<AnalysisPanel>("AnalysisPanel").IsWaiting());
    Fill("Shots", "20");
    Click("AutoRun");
    Click("Skip");
    EXPECT_EQ(TextOf("AnalysisText"), figures);
    Click("Back");
    UntilAnalysed();
    EXPECT_TRUE(tool().gameBoard.cachedAnalysis);
    EXPECT_EQ(tool().gameBoard.totalBulletsAllowed, 20);
}

TEST_F(LevelPicker, SingleLevelsGoToFilesAndComeFromThem)
{
    Click("SaveLevel");
    AnswerFileDialog("red");
    Click("Skip");
    // The replaced blue level goes to the rejected ones, so the candidates stay three and the
    // rejected count rises to one.
    Click("ReplaceLevel");
    AnswerFileDialog("red");
    Open(BubbleToolsUtil::LEVEL_PICKER_SCENE_PATH);
    EXPECT_EQ(Place(), "2 of 3: 301");
    EXPECT_EQ(Board(), Tidy("R R"));
    Click("Rejected");
    EXPECT_EQ(Board(), Tidy("B B")) << "the file may have been the wrong one";
}

TEST_F(LevelPicker, VerdictsThatCantBeSavedAreNotLeftBehind)
{
    std::filesystem::remove_all(designRoot / "design");
    // A plain file in the folder's place makes saving fail until it is removed below.
    ASSERT_TRUE(WriteFileAtomically(designRoot / "design", "a file where the folder belongs"));
    Key("A");
    for (const std::string wayOut : {"LevelEditorTab", "EditLevel", "the window's button"}) {
        Shows(wayOut) ? Click(wayOut) : CloseWindow();
        EXPECT_TRUE(Shows("DiscardDialog")) << wayOut;
        Key("Return");
        EXPECT_EQ(Place(), "1 of 2: 210");
    }

    std::filesystem::remove(designRoot / "design");
    Click("LevelEditorTab");
    Click("LevelPickerTab");
    EXPECT_EQ(Place(), "1 of 2: 210");
}

TEST_F(LevelPicker, VerdictsAwaitAProjectThatWasRenamed)
{
    const Path project = designRoot;
    const Path renamed = project.string() + "-renamed";
    std::filesystem::rename(project, renamed);
    Key("A");
    EXPECT_THAT(TextOf("Status"), testing::HasSubstr("the project's folder is gone"));
    Click("LevelEditorTab");
    EXPECT_TRUE(Shows("DiscardDialog"));
    Key("Return");
    // Saving mustn't create the folder anew under the old name, or renaming the project back would
    // meet it there.
    EXPECT_FALSE(std::filesystem::exists(project));

    std::filesystem::rename(renamed, project);
    Key("R");
    Open(BubbleToolsUtil::LEVEL_PICKER_SCENE_PATH);
    EXPECT_EQ(Place(), "1 of 1: 111");
    EXPECT_EQ(TextOf("LoadedFile"), "three");
}

TEST_F(LevelPicker, VerdictsOnACollectionThatWasChangedOutsideGoToAFileOfTheirOwn)
{
    Key("A");
    designRoot.Put(DesignFolder::Collections, "three", "changed outside");
    // With three-2 taken, the verdicts have to go on to the next free name, three-3.
    designRoot.Put(DesignFolder::Collections, "three-2", "another one");
    Key("A");
    Key("R");
    Open(BubbleToolsUtil::LEVEL_PICKER_SCENE_PATH);
    EXPECT_EQ(Place(), "0 of 0: 021");
    EXPECT_EQ(TextOf("LoadedFile"), "three-3");
    EXPECT_EQ(ReadFile(file), "changed outside");
}

TEST_F(LevelPicker, VerdictsOnACollectionOfANewerVersionGoToAFileOfTheirOwn)
{
    // Levels are stored as strings inside the collection's JSON, so their quotes appear with a
    // backslash. The replacement adds a member this program doesn't know.
    const std::string newer =
        ReplaceAll(ReadFile(file).value(), R"({\"numCols)", R"({\"memberOfTomorrow\":1,\"numCols)");
    designRoot.Put(DesignFolder::Collections, "newer", newer);
    Click("Load");
    AnswerFileDialog("newer");
    EXPECT_THAT(TextOf("Status"), testing::HasSubstr("memberOfTomorrow"));
    Key("A");
    Key("A");
    EXPECT_EQ(TextOf("LoadedFile"), "newer-2");
    EXPECT_EQ(ReadFile(designRoot.FileIn(DesignFolder::Collections, "newer")), newer);
}

TEST_F(LevelPicker, VerdictsOutliveTheirFile)
{
    const Path folder = file.parent_path();
    for (const bool isReverted : {true, false}) {
        for (const std::string wayOut : {"LevelEditorTab", "Load", "the window's button"}) {
            SCOPED_TRACE(wayOut + (isReverted ? ", reverted" : ", deleted"));
            std::filesystem::remove_all(folder);
            OpenNewCollection();
            const std::string before = ReadFile(file).value();
            Key("A");
            Key("R");
            std::filesystem::remove_all(folder);
            designRoot.Put(DesignFolder::Collections, "other", before);
            if (isReverted)
                designRoot.Put(DesignFolder::Collections, "three", before);
            Shows(wayOut) ? Click(wayOut) : CloseWindow();
            if (wayOut == "Load")
                AnswerFileDialog("other");

            std::string problem;
            // A reverted file occupies its name with other contents, so the verdicts go to
            // three-2; a deleted one leaves the name free. Both verdicts were given before the
            // folder went, so the tool must still hold them and write them on the way out.
            const auto kept = CollectionFiles::LoadLevelCollection(
                designRoot.FileIn(DesignFolder::Collections, isReverted ? "three-2" : "three"), problem);
            ASSERT_TRUE(kept) << problem;
            EXPECT_EQ(kept->acceptedLevels.size() + kept->rejectedLevels.size(), 2u);
        }
    }
}

TEST_F(LevelPicker, ACollectionThatWasOnlyLookedAtIsNotWritten)
{
    Key("S");
    // Nothing was judged, so leaving has nothing to save and the missing file must stay missing.
    std::filesystem::remove(file);
    Click("LevelEditorTab");
    EXPECT_FALSE(std::filesystem::exists(file));
}

TEST_F(LevelPicker, DamagedFilesAndStalePlacesHarmNothing)
{
    designRoot.Put(DesignFolder::Collections, "cut", "{");
    Click("Load");
    AnswerFileDialog("cut");
    EXPECT_THAT(TextOf("Status"), testing::HasSubstr("cut.json"));
    EXPECT_EQ(Board(), Tidy("R R"));

    Click("LevelEditorTab");
    // Index 7 counts from zero and shows as place 8 of 3. No level lies there for A to judge, and
    // S goes to the first.
    KeyValueStore::Shared().SetInt("LEVEL_PICKER_CURR_LEVEL_INDEX", 7);
    Click("LevelPickerTab");
    Key("A");
    EXPECT_EQ(Place(), "8 of 3: 300");
    Key("S");
    EXPECT_EQ(Board(), Tidy("R R"));

    Click("LevelEditorTab");
    std::filesystem::remove(file);
    Click("LevelPickerTab");
    Key("A");
    Key("S");
    EXPECT_EQ(Place(), "0/0: ------");
}

} // namespace
} // namespace vorpex

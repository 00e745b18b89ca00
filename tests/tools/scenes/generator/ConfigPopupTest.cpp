// Generating a collection.
#include "GeneratorStage.h"
#include "platform/device/KeyValueStore.h"
#include "platform/ui/controls/InputField.h"
#include "tools/library/CollectionFiles.h"
#include "tools/scenes/generator/GeneratorConfigPopup.h"

namespace vorpex
{
namespace
{

// Starts each test with a recipe of two phases and the collection popup already open, its limits
// loosened so that small levels pass. A test types how many levels it wants, applies, and waits
// either for the popup to close by itself or for the count to leave zero. Results are then read
// back from the file on disk, so what counts is what was really written.
struct CollectionPopup : GeneratorStage {
    /// Small levels of one colour, and ranges that let them through.
    CollectionPopup()
    {
        Given("", {"CreateVerticalLinePhase", "CreateVerticalSymmetryPhase"});
        Fill("MinHeight/Input", "4");
        Click("Generate");
        // AvgGroupSize is left out and keeps its minimum of 1.5, which TabLeadsThroughTheRanges
        // relies on.
        for (const std::string range : {"NumBubbles", "LevelHeight", "NumColors", "SolutionLength",
                                        "SolutionLengthRatio", "PopDropRatio"})
            Fill(range + "/Min", "-1");
    }
    // Returns while the run is still going. The count is text so that a test can also enter
    // something that is no number.
    void Generate(const char* numLevels)
    {
        Fill("LevelsWanted", numLevels);
        Click("ConfigPopup/Apply");
    }
    void UntilClosed()
    {
        Until([this] { return !Shows("ConfigPopup"); });
    }
    // Gives 0 for a file that can't be loaded as well as for an empty collection, so tests that
    // mean "no file" check for its existence instead.
    std::size_t NumCandidates() const
    {
        std::string problem;
        const auto collection = CollectionFiles::LoadLevelCollection(file, problem);
        return collection ? collection->candidateLevels.size() : 0;
    }

    const Path file = designRoot / "design/collections/LevelCollection.json";
};

TEST_F(CollectionPopup, SavesTheWantedLevelsForThePickerAndAsksBeforeReplacingThem)
{
    Generate("3");
    UntilClosed();
    EXPECT_EQ(NumCandidates(), 3u);
    EXPECT_EQ(KeyValueStore::Shared().GetText(BubbleToolsUtil::LEVEL_COLLECTION_PENDING_FOR_LEVEL_PICKER_KEY),
              "design/collections/LevelCollection.json");

    // The first collection now holds the default name, so the popup offers the next free one.
    // Typing the taken name back is what brings up the question.
    Click("Generate");
    EXPECT_EQ(TextOf("SaveLocation"), "LevelCollection-2");
    Fill("SaveLocation", "LevelCollection");
    Fill("LevelsWanted", "2");
    // The second click of the pair must not answer the question the first one raised: no run has
    // begun yet.
    DoubleClick("ConfigPopup/Apply");
    EXPECT_FALSE(Shows("Progress"));
    Click("DiscardDialog/Apply");
    UntilClosed();
    // 2 and not 5, as the new levels replace the three old ones.
    EXPECT_EQ(NumCandidates(), 2u);
}

TEST_F(CollectionPopup, CancellingKeepsWhatWasFound)
{
    // So many levels that the run can't finish before Cancel is clicked.
    Generate("1000000");
    Until([this] { return TextOf("Progress/Count") != "0/1000000"; });
    Frames(60, 1);
    EXPECT_GT(NumCandidates(), 0u); // should the program die
    Click("ConfigPopup/Cancel");
    EXPECT_FALSE(Shows("ConfigPopup"));
    EXPECT_GT(NumCandidates(), 0u);
}

TEST_F(CollectionPopup, TwoGeneratorsWithTheSameFreeNameKeepTheirLevelsApart)
{
    Generate("1000000");
    Until([this] { return TextOf("Progress/Count") != "0/1000000"; });
    // The name was free when the run began and is taken during it. The run has to move to "-2" and
    // stay there: a "-3" would mean that it took its own file for a stranger's.
    designRoot.Put(DesignFolder::Collections, "LevelCollection", "by the other one");
    Frames(60, 1);
    Click("ConfigPopup/Cancel");
    EXPECT_EQ(ReadFile(file), "by the other one");
    EXPECT_TRUE(std::filesystem::exists(designRoot.FileIn(DesignFolder::Collections, "LevelCollection-2")));
    EXPECT_FALSE(std::filesystem::exists(designRoot.FileIn(DesignFolder::Collections, "LevelCollection-3")));
}

TEST_F(CollectionPopup, ARunThatFindsNothingTellsWhyAndWritesNothing)
{
    Fill("NumBubbles/Min", "400");
    Generate("1");
    // The popup stays open with the reason, here the range of 400 to 500 bubbles that the small
    // levels miss.
    Until([this] { return TextOf("ConfigPopup/Notice").find("[400,500]") != std::string::npos; });
    Picture("tool-generator-collection");
    Key("Escape");
    EXPECT_FALSE(std::filesystem::exists(file));

    Click("Generate");
    Generate("none");
    UntilClosed();
    EXPECT_FALSE(std::filesystem::exists(file));
}

TEST_F(CollectionPopup, LevelsOutliveASaveThatFails)
{
    // A plain file named "design" keeps the folder below it from being created, so saving fails
    // until the file is removed.
    ASSERT_TRUE(WriteFileAtomically(designRoot / "design", "a file where the folder belongs"));
    Generate("1000000");
    Until([this] { return TextOf("Progress/Count") != "0/1000000"; });
    Frames(60, 1);
    EXPECT_THAT(TextOf("Status"), testing::HasSubstr("LevelCollection")) << "told while it runs";
    Click("ConfigPopup/Cancel");
    // With unsaved levels the first Cancel just stops the run, and Apply turns into "Save". The
    // second Cancel and closing the window both ask first, and Return at that question keeps the
    // levels.
    Until([this] { return TextOf("ConfigPopup/Apply") == "Save"; });
    Click("ConfigPopup/Cancel");
    EXPECT_TRUE(Shows("DiscardDialog"));
    Key("Return");
    CloseWindow();
    EXPECT_TRUE(Shows("DiscardDialog"));
    Key("Return");
    std::filesystem::remove(designRoot / "design");
    Click("ConfigPopup/Apply");
    EXPECT_GT(NumCandidates(), 0u);
}

TEST_F(CollectionPopup, ReturnCountsWithWhatWasTypedInTheSameFrame)
{
    Click("LevelsWanted");
    // Posted without running a frame, so the text and the Return arrive together. The text has to
    // be taken in first, or the run would use the old count.
    Input::PostText("2");
    Key("Return");
    UntilClosed();
    EXPECT_EQ(NumCandidates(), 2u);
}

TEST_F(CollectionPopup, TabLeadsThroughTheRanges)
{
    Click("AvgGroupSize/Min");
    Key("Tab");
    Type("7,5");
    Key("Tab");
    Type("few");
    // With Shift held, Tab goes back from SolutionLength/Min to AvgGroupSize/Max. Leaving the
    // field also ends its edit, which turns "few" into 0 instead of restoring the -1 set by the
    // fixture.
    Input::PostKey("Left Shift", true);
    Key("Tab");
    EXPECT_TRUE(Get<InputField>("AvgGroupSize/Max").IsEditing());

    const GeneratorExportParams ranges = Get<GeneratorConfigPopup>("ConfigPopup").GetExportParams();
    EXPECT_EQ(TextOf("AvgGroupSize/Max"), "7.5");
    EXPECT_EQ(TextOf("SolutionLength/Min"), "0") << "a word is no number, and that shows";
    EXPECT_EQ(ranges.minAvgGroupSize, 1.5f);
    EXPECT_EQ(ranges.maxAvgGroupSize, 7.5f);
    EXPECT_EQ(ranges.minSolutionLength, 0);
    EXPECT_EQ(ranges.maxSolutionLength, 35);
}

TEST_F(CollectionPopup, RangesOutliveALookAtThePicker)
{
    Fill("NumColors/Max", "5");
    Click("ConfigPopup/Cancel");
    Click("LevelPickerTab");
    Click("GeneratorTab");
    Click("Generate");
    // The typed 5, the fixture's -1 and the untouched 100 all have to survive the change of tabs.
    const GeneratorExportParams ranges = Get<GeneratorConfigPopup>("ConfigPopup").GetExportParams();
    EXPECT_EQ(ranges.maxNumColors, 5);
    EXPECT_EQ(ranges.minNumColors, -1);
    EXPECT_EQ(ranges.maxLevelHeight, 100);
}

} // namespace
} // namespace vorpex

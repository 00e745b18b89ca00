/*
 * Saves, loads and exports a collection of levels in a temporary design root and compares what
 * comes back. The fixture builds a collection with levels in all three groups, and each test sends
 * it through CollectionFiles, which answers with success or a text in problem. The last test
 * leaves the collection aside and checks how the settings choose the folder that collections lie
 * in.
 */
#include "tools/library/CollectionFiles.h"
#include "engine/level/BoardPicture.h"
#include "engine/solver/BubbleBoardAnalysis.h"
#include "platform/device/Settings.h"
#include "platform/scene/AssetText.h"
#include "support/Folders.h"
#include "support/Restored.h"
#include "support/TemporaryDesignRoot.h"
#include "tools/library/DesignRootSetting.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::HasSubstr;

// The second accepted level is marked as a challenge and carries an analysis, which the tests for
// loading and exporting look for. The list of challenge levels is left unset on purpose of neither
// group.
struct CollectionFile : testing::Test {
    CollectionFile()
    {
        BubbleBoard challenge = BoardFrom("G I");
        challenge.isChallengeLevel = true;
        challenge.cachedAnalysis = std::make_shared<BubbleBoardAnalysis>();
        collection.candidateLevels = {SaveDataToJson(BoardFrom("R"))};
        collection.acceptedLevels = {SaveDataToJson(BoardFrom("B")), SaveDataToJson(challenge)};
        collection.rejectedLevels = {SaveDataToJson(BoardFrom("Y"))};
    }

    TemporaryDesignRoot root;
    const Path file = root.FileIn(DesignFolder::Collections, "batch");
    BubbleLevelCollection collection;
    std::string problem;
};

TEST_F(CollectionFile, KeepTheirThreeGroups)
{
    ASSERT_TRUE(CollectionFiles::SaveLevelCollection(file, collection, problem));
    const auto read = CollectionFiles::LoadLevelCollection(file, problem);
    ASSERT_TRUE(read) << problem;
    EXPECT_EQ(read->candidateLevels, collection.candidateLevels);
    EXPECT_EQ(read->acceptedLevels, collection.acceptedLevels);
    EXPECT_EQ(read->rejectedLevels, collection.rejectedLevels);
    // The index in the accepted levels, counted from 0. The fixture marks only the board itself,
    // so loading has to find this from the levels.
    EXPECT_THAT(read->challengeLevels, testing::ElementsAre(1));
}

TEST_F(CollectionFile, LoadWholeOrNotAtAll)
{
    // Saving takes the broken text as it is; only loading looks into the levels. The message
    // counts from 1, so this second rejected level is level 2.
    collection.rejectedLevels.push_back("{");
    ASSERT_TRUE(CollectionFiles::SaveLevelCollection(file, collection, problem));
    EXPECT_FALSE(CollectionFiles::LoadLevelCollection(file, problem));
    EXPECT_THAT(problem, HasSubstr("batch.json: level 2 of rejectedLevels is damaged"));
    // A file of another type, and one whose accepted levels are a number instead of a list.
    for (const char* text : {R"({"type": "BubbleLevelMiniCollection"})",
                             R"({"type": "BubbleLevelCollection", "acceptedLevels": 3})"})
        EXPECT_FALSE(
            CollectionFiles::LoadLevelCollection(root.Put(DesignFolder::Collections, "bad", text), problem));
}

TEST_F(CollectionFile, ExportTheAcceptedLevelsForTheGame)
{
    const Path exported = root.FileIn(DesignFolder::GameCollections, "new");
    ASSERT_TRUE(CollectionFiles::ExportAcceptedLevels(exported, collection, problem)) << problem;
    const auto inGame = std::dynamic_pointer_cast<BubbleLevelMiniCollection>(
        DataAssetTypes::Read(Json::Parse(ReadFile(exported).value()), "new", &ReportAssetProblem));
    ASSERT_EQ(inGame->levels.size(), 2u);
    BubbleBoard level;
    ASSERT_TRUE(LoadDataFromJson(level, inGame->levels[1]));
    EXPECT_EQ(PictureOf(level), "G I");
    // The analysis that the fixture attached must not reach the game's file.
    EXPECT_FALSE(level.cachedAnalysis);

    // Without accepted levels the export fails, and it must do so before touching the file: the
    // levels exported earlier are still there.
    EXPECT_FALSE(CollectionFiles::ExportAcceptedLevels(exported, {}, problem));
    EXPECT_THAT(ReadFile(exported).value(), HasSubstr("bubbleGrid"));
}

TEST_F(CollectionFile, LieBelowTheRootOfTheSettings)
{
    const ChangeableDevice device;
    UseDesignRootFromSettings();
    // With no root in the settings, the assets of the source folder are used.
    EXPECT_EQ(DesignFolders::Root(), std::filesystem::canonical(SourceFolder() / "assets"));
    Settings::Shared().Set("tools.root", "/elsewhere");
    // Called again so that the changed setting takes effect; the folder need not exist for that.
    UseDesignRootFromSettings();
    EXPECT_EQ(DesignFolders::PathOf(DesignFolder::Collections), "/elsewhere/design/collections");
}

} // namespace
} // namespace vorpex

/*
 * Checks what the design tools save and load: levels, placement definitions and logic tests, along
 * with the names and folders they lie in. Most tests use the DesignFile fixture, which brings a
 * temporary design root and a string that the calls fill with the reason when they fail. The tests
 * damage sound files in small ways, take away rights or a whole drive, and look at both the answer
 * and what is left on disk. The last two open the files of the checkout itself.
 */
#include "tools/files/DesignFiles.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BoardPicture.h"
#include "engine/solver/BubbleBoardAnalysis.h"
#include "platform/base/Text.h"
#include "support/TemporaryDesignRoot.h"
#include "support/TemporaryDrive.h"
#include "tools/generator/GeneratorParams.h"

#include <gmock/gmock.h>

#include <sys/stat.h>
#include <unistd.h>

namespace vorpex
{
namespace
{

using testing::HasSubstr;

// Made anew for each test, so neither files nor an old problem pass from one test to the next.
struct DesignFile : testing::Test {
    TemporaryDesignRoot root;
    std::string problem;
};

TEST_F(DesignFile, ALevelIsSavedAsTheGameReadsIt)
{
    BubbleBoard board = BoardFrom("R . Ga\n. I");
    board.totalBulletsAllowed = 12;
    board.startingBullets = {std::make_shared<BulletBubbleBasic>(2)};
    board.cachedAnalysis = std::make_shared<BubbleBoardAnalysis>();
    const Path file = root.FileIn(DesignFolder::Levels, "new");
    ASSERT_TRUE(DesignFiles::SaveLevel(file, board, R"({"MIN_HEIGHT":3})", problem)) << problem;

    BubbleBoard inGame;
    // Reads the file twice, with the general JSON loader and with the tools' LoadLevel, and both
    // must give the board that was saved.
    ASSERT_TRUE(LoadDataFromJson(inGame, ReadFile(file).value()));
    EXPECT_TRUE(inGame.Equals(board));
    const auto level = DesignFiles::LoadLevel(file, problem);
    ASSERT_TRUE(level) << problem;
    EXPECT_TRUE(level->board.Equals(board));
    EXPECT_EQ(level->generatorData, R"({"MIN_HEIGHT":3})");
    // Each row stands on a line of its own. A cell takes two characters here, so 11 cells make 22;
    // the armoured G appears under its key AB.
    EXPECT_THAT(ReadFile(file).value(), HasSubstr("\n    \"r . AB. . . . . . . . \",\n"));
}

TEST_F(DesignFile, ADamagedLevelGivesOneProblemAndNoErrorInTheLog)
{
    const std::string sound = SaveDataToJson(BoardFrom("Ga"));
    // Each text is a sound level with one thing broken. If a replacement found nothing, the level
    // would stay sound and load, and the check below would fail. In the last, a free cell is a
    // single blank: ten of them put AA into column 10 of row 1, which has just ten cells, 0 to 9.
    const std::pair<std::string, const char*> examples[] = {
        {sound.substr(0, 50), "line 1"},
        {"[]", "no JSON object"},
        {R"({"patterns": []})", "holds no level"},
        {R"({"generatorParams": 3})", "parameters are no object"},
        {ReplaceAll(sound, "bubbleDictionary", "x"), "dictionary is missing"},
        {ReplaceAll(sound, "BubbleBasic", "BubbleBall"), "unknown type: BubbleBall"},
        {ReplaceAll(sound, R"(color\":2)", R"(color\":8)"), "no colour 8"},
        {ReplaceAll(sound, "\"numCols\":11", "\"numCols\":0"), "no columns"},
        {ReplaceAll(sound, "[\"AA ", "[\"\", \"          AA\", \""), "[1,10] lies outside"},
    };
    for (const auto& [text, reason] : examples) {
        EXPECT_FALSE(DesignFiles::LoadLevel(root.Put(DesignFolder::Levels, "bad", text), problem)) << text;
        EXPECT_THAT(problem, testing::AllOf(HasSubstr("bad.json is damaged: "), HasSubstr(reason)));
    }
    EXPECT_FALSE(DesignFiles::LoadLevel(root / "gone.json", problem));
    EXPECT_THAT(problem, testing::StartsWith("File does not exist: "));
    // Text that comes from no file is named in the message by the words passed in.
    EXPECT_TRUE(DesignFiles::ReadLevelText(sound, "The download", problem));
    EXPECT_FALSE(DesignFiles::ReadLevelText("3", "The download", problem));
    EXPECT_EQ(problem, "The download is damaged: it holds no level");
}

TEST_F(DesignFile, WhatTheGameWouldLeaveOutIsAProblemInEveryFile)
{
    const std::string sound = SaveDataToJson(BoardFrom("R G"));
    // These texts are still valid JSON and still hold a level, but a part of it can't be
    // understood: a cell whose key isn't in the dictionary, a key cut in half, an entry without a
    // type, a bullet that is no bubble. The reason has to name the place.
    const std::pair<std::string, const char*> examples[] = {
        {ReplaceAll(sound, "[\"AAAB  ", "[\"AAABk "), "\"k \" at [0,2]"},
        {ReplaceAll(sound, "[\"AAAB         ", "[\"AAABA"), "\"A\" at [0,2]"}, // the row's last blank is gone
        {ReplaceAll(sound, "\"AB\":\"{\\\"type\\\"", "\"AB\":\"{\\\"kind\\\""), "\"AB\" at [0,1]"},
        {ReplaceAll(sound, "\"startingBullets\":[", "\"startingBullets\":[{\"color\":1}"), "startingBullets"},
    };
    for (const auto& [board, reason] : examples) {
        // A pattern holds its board as a string of JSON within the JSON, so the damage sits one
        // level deeper than in the other two files. In the logic test just the board after the
        // move is damaged.
        const Json pattern = JsonObject{{"serializedBoardData", board}};
        const std::string test = R"({"before": )" + sound + R"(, "after": )" + board + "}";
        const std::string definition = Json(JsonObject{{"patterns", JsonArray{pattern}}}).Write();
        EXPECT_FALSE(DesignFiles::LoadLevel(root.Put(DesignFolder::Levels, "a", board), problem));
        // Empties the string as it reads it. Otherwise the next load could fail without a reason
        // and pass on this one.
        EXPECT_THAT(std::exchange(problem, ""), HasSubstr(reason));
        EXPECT_FALSE(DesignFiles::LoadLogicTest(root.Put(DesignFolder::LogicTests, "a", test), problem));
        EXPECT_THAT(std::exchange(problem, ""), HasSubstr(reason));
        EXPECT_FALSE(DesignFiles::LoadPlacementDefinition(
            root.Put(DesignFolder::PlacementDefinitions, "a", definition), problem));
        EXPECT_THAT(std::exchange(problem, ""), HasSubstr(reason));
    }
    // Nothing is lost where only free cells are cut off.
    EXPECT_TRUE(DesignFiles::ReadLevelText(ReplaceAll(sound, "AAAB         ", "AAAB. ."), "It", problem));
}

TEST_F(DesignFile, AFailedSaveKeepsTheOldFile)
{
    const Path file = root.Put(DesignFolder::Levels, "old", "old");
    // The generator data "{" is no complete JSON, so the save has to fail before it touches the
    // file.
    EXPECT_FALSE(DesignFiles::SaveLevel(file, {}, "{", problem));
    EXPECT_EQ(ReadFile(file), "old");
    // Uses a plain file as if it were a folder, which no user can write into, not even root.
    EXPECT_FALSE(DesignFiles::SaveLevel(file / "below a file.json", {}, "", problem));
    EXPECT_THAT(problem, HasSubstr("below a file.json"));
}

TEST_F(DesignFile, ASaveKeepsWhoMayReadAndWriteIt)
{
    const Path file = root.Put(DesignFolder::Levels, "ours", "old");
    // A save that puts a new file in place of the old one would give it the writer's own group and
    // default rights unless it carries these over. As root, a foreign group makes such a loss
    // visible.
    const gid_t designers = ::geteuid() == 0 ? 12345 : ::getegid(); // only root may choose any group
    // An owner of -1 leaves the owner as it is.
    ASSERT_EQ(::chown(file.c_str(), static_cast<uid_t>(-1), designers), 0);
    for (const auto rights : {std::filesystem::perms(0664), std::filesystem::perms(0600)}) {
        std::filesystem::permissions(file, rights);
        EXPECT_TRUE(DesignFiles::SaveLevel(file, BoardFrom("R R"), "", problem));
        EXPECT_EQ(std::filesystem::status(file).permissions(), rights);
        struct stat facts;
        EXPECT_EQ(::stat(file.c_str(), &facts), 0);
        EXPECT_EQ(facts.st_gid, designers);
    }
}

TEST_F(DesignFile, ALinkStaysOneAndAProtectedFileStaysAsItIs)
{
    const Path file = root.Put(DesignFolder::Levels, "mine", "old");
    const Path link = root.FileIn(DesignFolder::Levels, "link");
    // The target is relative, so it is looked up in the link's own folder, where mine.json lies.
    std::filesystem::create_symlink("mine.json", link);
    EXPECT_TRUE(DesignFiles::SaveLevel(link, BoardFrom("R R"), "", problem));
    EXPECT_TRUE(std::filesystem::is_symlink(link));
    // Loads by the real name, which shows that the save went through the link and into its target.
    EXPECT_EQ(DesignFiles::LoadLevel(file, problem).value().board.GetNumBubbles(), 2);

    const auto saved = ReadFile(file);
    std::filesystem::permissions(file, std::filesystem::perms::owner_read);
    const bool isRoot = ::geteuid() == 0; // who may write everything
    constexpr uid_t DESIGNER = 12345;
    // Root may write in spite of the file's rights, so the test goes on as an ordinary user. That
    // user first gets the folders and the file, so that nothing but the file's missing write
    // permission stands in the way.
    if (isRoot) {
        for (const Path& owned : {Path(root), file.parent_path(), file})
            ASSERT_EQ(::chown(owned.c_str(), DESIGNER, DESIGNER), 0);
        ASSERT_EQ(::seteuid(DESIGNER), 0);
    }
    // EXPECT and not ASSERT from here on: an ASSERT would leave the test before the user is
    // changed back.
    EXPECT_FALSE(DesignFiles::SaveLevel(file, BoardFrom("G G G"), "", problem));
    EXPECT_THAT(problem, HasSubstr("mine.json"));
    EXPECT_EQ(ReadFile(file), saved);
    if (isRoot) {
        // Possible because only the effective user was changed. The clean-up and the tests that
        // follow in this process need root's rights again.
        ASSERT_EQ(::seteuid(0), 0);
    }
}

TEST_F(DesignFile, PlacementDefinitionsAndLogicTestsComeBackAsTheyWere)
{
    BubblePlacementDefinition definition;
    // The first pattern stays empty and the second holds one bubble, so both cases make the trip
    // through the file.
    definition.patterns.resize(2);
    definition.patterns[1].board.SetBubble(std::make_shared<BubblePlacementInfo>(RowCol(1, 2)));
    const Path definitionFile = root.FileIn(DesignFolder::PlacementDefinitions, "pair");
    ASSERT_TRUE(DesignFiles::SavePlacementDefinition(definitionFile, definition, problem));
    // Compares the JSON that both would be saved as, which covers each field that gets saved.
    EXPECT_EQ(SaveDataToJson(DesignFiles::LoadPlacementDefinition(definitionFile, problem).value()),
              SaveDataToJson(definition));

    BoardLogicValidator test;
    test.boardBefore = BoardFrom(". R");
    test.action = std::make_shared<BoardActionBubbleLaunch>(std::make_shared<BulletBubbleLaser>(), -91.5f);
    test.comments = "why";
    const Path testFile = root.FileIn(DesignFolder::LogicTests, "laser");
    ASSERT_TRUE(DesignFiles::SaveLogicTest(testFile, test, problem));
    EXPECT_EQ(SaveDataToJson(DesignFiles::LoadLogicTest(testFile, problem).value()), SaveDataToJson(test));

    // A file of one kind must not load as another, although both are valid JSON.
    EXPECT_FALSE(DesignFiles::LoadLogicTest(definitionFile, problem));
    EXPECT_FALSE(DesignFiles::LoadPlacementDefinition(testFile, problem));
    // The outer JSON is whole, and only the board inside its string is cut off. The message about
    // it has to stay on one line.
    const Path cutOff = root.Put(DesignFolder::PlacementDefinitions, "cut",
                                 R"({"patterns": [{"serializedBoardData": "{\"numCols\":"}]})");
    EXPECT_FALSE(DesignFiles::LoadPlacementDefinition(cutOff, problem));
    EXPECT_THAT(problem, testing::Not(HasSubstr("\n")));
}

TEST_F(DesignFile, ATypedNameIsAPlainFileName)
{
    // The ending is added just where it is missing, so both names lead to the same file.
    for (const char* name : {"my level", "my level.json"})
        EXPECT_EQ(DesignFolders::FileFor(DesignFolder::Segments, name, problem),
                  root / "design/segments/my level.json");
    // Names that would lead out of the folder, are empty apart from the ending, or hold a
    // separator, a line break, # or @ are all refused.
    for (const char* name : {"", "..", "../x", "/etc/x", "a/b", "a\\b", ".json", "a#b", "a@", "a\nb"})
        EXPECT_FALSE(DesignFolders::FileFor(DesignFolder::Segments, name, problem)) << name;
    // With ".json" this name has 255 characters, and it is refused too.
    EXPECT_FALSE(DesignFolders::FileFor(DesignFolder::Segments, std::string(250, 'x'), problem));
    EXPECT_LT(problem.find("shorter"), problem.find("xxx")) << "a line ends before the name does";

    EXPECT_TRUE(DesignFolders::NamesIn(DesignFolder::Segments).empty());
    // The list is sorted, leaves out hidden files and those without the .json ending, and takes
    // off just that ending: "a.1" keeps its dot.
    for (const char* name : {"b", "a.1", ".hidden"})
        root.Put(DesignFolder::Segments, name, "");
    WriteFileAtomically(root / "design/segments/notes.txt", "");
    EXPECT_THAT(DesignFolders::NamesIn(DesignFolder::Segments), testing::ElementsAre("a.1", "b"));
}

TEST_F(DesignFile, IsNeverSavedInThePlaceOfADriveThatDroppedOut)
{
    TemporaryDrive drive;
    if (!drive.IsConnected())
        GTEST_SKIP() << "Only root can try this.";
    // Moves the design root to the drive. FileIn below follows the root that is set, so the new
    // level belongs on the drive.
    DesignFolders::SetRoot(drive);
    const Path file = root.FileIn(DesignFolder::Levels, "new");
    const auto save = [&] { return DesignFiles::SaveLevel(file, BoardFrom("R"), {}, problem); };
    EXPECT_TRUE(save());
    drive.Disconnect();
    // Sets the root anew while only the empty folder is there, so the save can't rely on the root
    // having been checked when the drive was still connected.
    DesignFolders::SetRoot(drive); // by the next tool
    EXPECT_FALSE(save());
    // A file written now would lie in the folder beneath the drive and be hidden as soon as the
    // drive is back.
    EXPECT_TRUE(std::filesystem::is_empty(drive));
    drive.Connect();
    EXPECT_TRUE(save());
}

// The files of the checkout.

std::vector<Path> CheckedInFiles(DesignFolder folder)
{
    std::vector<Path> files;
    for (const std::string& name : DesignFolders::NamesIn(folder))
        files.push_back(TemporaryDesignRoot::FileIn(folder, name));
    // Without this, a wrong folder would give an empty list, and the loops over it would pass
    // without having tested a file.
    EXPECT_FALSE(files.empty());
    return files;
}

TEST_F(DesignFile, AFreeNameIsTakenOnlyOnce)
{
    const Path file = root.FileIn(DesignFolder::Collections, "new");
    // The call itself takes the name, and so the second call with the same path moves on.
    EXPECT_EQ(DesignFolders::TakeFirstFree(file), file);
    // A link to nowhere doesn't count as existing when it is followed, yet its name is taken.
    // Hence the next free one is new-3, not new-2.
    std::filesystem::create_symlink("nowhere", root.FileIn(DesignFolder::Collections, "new-2"));
    EXPECT_EQ(DesignFolders::TakeFirstFree(file), root.FileIn(DesignFolder::Collections, "new-3"));
}

// Uses no fixture, as its temporary root would stand in front of the checkout's files.
TEST(CheckedInDesignFiles, OpenInTheTools)
{
    std::string problem;
    for (const DesignFolder folder : {DesignFolder::Levels, DesignFolder::Segments}) {
        for (const Path& file : CheckedInFiles(folder)) {
            const auto level = DesignFiles::LoadLevel(file, problem);
            ASSERT_TRUE(level) << problem;
            GeneratorParams recipe; // an unknown phase logs an error
            EXPECT_TRUE(level->generatorData.empty() || LoadDataFromJson(recipe, level->generatorData))
                << file;
            const Json source = Json::Parse(ReadFile(file).value(), Json::Comments::Allowed);
            // Compares the file with what the loaded level and recipe would be saved as, and so
            // finds entries that loading dropped without an error.
            const auto lost =
                DesignFiles::FindLoss(source, JsonArray{SaveData(level->board), SaveData(recipe)});
            // The message is put together only when the check fails, so *lost is read only when
            // there is a loss.
            EXPECT_FALSE(lost) << file << ": " << *lost;
        }
    }
    for (const Path& file : CheckedInFiles(DesignFolder::PlacementDefinitions))
        EXPECT_TRUE(DesignFiles::LoadPlacementDefinition(file, problem)) << problem;
    EXPECT_TRUE(DesignFiles::LoadScoringValues(problem)) << problem;
}

TEST(CheckedInDesignFiles, LogicTestsPass)
{
    std::string problem;
    for (const Path& file : CheckedInFiles(DesignFolder::LogicTests)) {
        const auto test = DesignFiles::LoadLogicTest(file, problem);
        ASSERT_TRUE(test) << problem;
        // Validate plays the test's action on the board before and compares the result with the
        // stored one; on failure the message shows the result that came out instead.
        EXPECT_TRUE(test->Validate())
            << file << ": " << test->comments << test->GenerateResultFromBoardBefore().ToDetailedString();
    }
}

} // namespace
} // namespace vorpex

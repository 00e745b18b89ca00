/*
 * Checks that LibraryFiles updates a library on disk without losing what designers wrote there by
 * hand. Each test puts hand-edited files into a temporary design root, saves lists or made levels
 * over them and reads the result back. What the maker plans, such as shots and star scores, has to
 * be replaced, while added collections, marks and comments have to stay.
 */
#include "engine/level/BoardPicture.h"
#include "support/TemporaryDesignRoot.h"
#include "tools/files/DesignFiles.h"
#include "tools/maker/LibraryFiles.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

TEST(LibraryList, KeepsTheCollectionsThatADesignerHasAddedWithTheirMarks)
{
    const TemporaryDesignRoot root;
    std::string problem;
    ASSERT_TRUE(DesignFiles::SaveLevel(LibraryFiles::LevelPath(1), BoardFrom("R R"), {}, problem));
    // The middle collection is the maker's own and claims two levels, but only one is saved. The
    // other two are a designer's, one on each side, to show that the order is kept as well.
    const Path library = root.Put(DesignFolder::GameCollections, "Library", R"({
        "type": "BubbleLevelCollectionLibrary",
        "levelCollections": [
            { "pathToLevelCollection": "levels/better", "startLevelIndex": 0, "endLevelIndex": 0 },
            { "pathToLevelCollection": "levels/Levels001To002", "startLevelIndex": 0, "endLevelIndex": 1 },
            { "pathToLevelCollection": "levels/mine", "startLevelIndex": 1, "endLevelIndex": 2 } ],
        "challengeLevels": [0, 2],
        "bubbleTypeUnlockLevels": { "ObstacleIron": 0, "ObstacleSponge": 2 } })");
    // With one level the maker's entry becomes Levels001To001. The marks stay as they are, even
    // those with the index 2, beyond that single level.
    ASSERT_TRUE(LibraryFiles::SaveLists(1, problem)) << problem;

    const Json saved = Json::Parse(ReadFile(library).value(), Json::Comments::Allowed);
    std::vector<std::string> paths;
    for (const Json& item : *saved["levelCollections"].AsArray())
        paths.push_back(item["pathToLevelCollection"].TextOr(""));
    EXPECT_THAT(paths, testing::ElementsAre("levels/better", "levels/Levels001To001", "levels/mine"));
    EXPECT_EQ(saved["challengeLevels"].Write(), "[0,2]");
    EXPECT_EQ(saved["bubbleTypeUnlockLevels"].Write(), R"({"ObstacleIron":0,"ObstacleSponge":2})");
}

TEST(LibraryList, LeavesAHandMadeLevelTheDesignersChallengeMark)
{
    const TemporaryDesignRoot root;
    std::string problem;
    // The level on disk always has the opposite of the planned mark, so both a set and a missing
    // mark must win over the plan.
    for (const bool isPlanned : {false, true}) {
        BubbleBoard level = BoardFrom("R R");
        level.isChallengeLevel = !isPlanned;
        ASSERT_TRUE(DesignFiles::SaveLevel(LibraryFiles::LevelPath(1), level, {}, problem));
        std::vector<MadeLevel> made(1);
        made[0].order = {.number = 1, .isChallenge = isPlanned};
        ASSERT_TRUE(LibraryFiles::SaveLevels(made, 1, problem)) << problem;
        const auto saved = DesignFiles::LoadLevel(LibraryFiles::LevelPath(1), problem);
        EXPECT_EQ(saved.value().board.isChallengeLevel, !isPlanned);
    }
}

TEST(LibraryList, ALevelKeepsItsComments)
{
    const TemporaryDesignRoot root;
    std::string problem;
    ASSERT_TRUE(DesignFiles::SaveLevel(LibraryFiles::LevelPath(1), BoardFrom("R R"), {}, problem));
    std::string level = ReadFile(LibraryFiles::LevelPath(1)).value();
    // Must match the saved text exactly. If it isn't found, replace throws and the test fails, so
    // it can't go on with an unedited level.
    const std::string shots = "\"numBullets\": -1,";
    // Odd spacing, braces in a comment and a number behind the value: only the 12 may change, to
    // 14.
    level.replace(level.find(shots), shots.size(), "\"numBullets\" :12 /* {few} */, // 9, was too hard");
    // Goes before the last closing brace, so the value has no comma after it and is followed by a
    // comment that contains one.
    level.insert(level.rfind("\n}"), ",\n  \"star1Override\": 5 // easy, at first");
    // The comment on top holds a key that looks real and a quote that is never closed. A plain
    // search for the key or for pairs of quotes would go astray here.
    root.Put(DesignFolder::Levels, "level-001", "// {\"star2Override\": 7} is \"missing\n" + level);

    std::vector<MadeLevel> made(1);
    made[0].order.number = 1;
    made[0].balance.shotsDealt = 14;
    made[0].balance.stars = {100, 200, 300};
    ASSERT_TRUE(LibraryFiles::SaveLevels(made, 1, problem)) << problem;
    const std::string saved = ReadFile(LibraryFiles::LevelPath(1)).value();
    for (const char* line :
         {"// {\"star2Override\": 7} is \"missing\n{", "\"numBullets\" :14 /* {few} */, // 9, was too hard\n",
          "\"star1Override\": 100 // easy, at first\n}"})
        EXPECT_THAT(saved, testing::HasSubstr(line));
    // The score went into the level itself, while the 7 in the comment on top is unchanged.
    EXPECT_EQ(DesignFiles::LoadLevel(LibraryFiles::LevelPath(1), problem).value().board.starScore2Override,
              200);

    // Not readable as a level, because the comment never ends. Saving must still succeed and carry
    // the designer's words over.
    root.Put(DesignFolder::Levels, "level-001", "{ /* half typed");
    ASSERT_TRUE(LibraryFiles::SaveLevels(made, 1, problem)) << problem;
    EXPECT_THAT(ReadFile(LibraryFiles::LevelPath(1)).value(), testing::HasSubstr(" /* half typed"));
}

} // namespace
} // namespace vorpex

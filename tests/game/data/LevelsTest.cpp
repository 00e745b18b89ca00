/*
 * Serves level texts by index from collections that a library file maps to ranges of levels, and
 * checks what comes back when a range, a file or a single text is broken. The first test writes
 * its own small library and collections, reads them through the manager and then works out the
 * challenge levels from them. The second loads the game's real library and checks that its stored
 * data is consistent and loads without a word in the log.
 */
#include "game/data/BubbleLevelsManager.h"
#include "platform/base/Log.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "support/AssetFolder.h"
#include "support/ExpectedErrors.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(Levels, AreServedFromTheirCollections)
{
    AssetFolder assets;
    World world;
    LogCapture log;
    // The data below is broken on purpose in three places, and the errors it causes are announced
    // before anything is loaded.
    ExpectError("levels/c");
    ExpectError("no bubble type and level in \"Zebra\"");
    ExpectError("deserializing json string: torn");
    // A level may be stored as an object or as a string holding its JSON. Both come back as the
    // same compact text, while "torn" is a string that doesn't parse.
    assets.Write("data/levels/a.json", R"({ "type": "BubbleLevelMiniCollection",
        "levels": [{ "name": "one" }, "{\"name\":\"two\",\"isChallengeLevel\":true}", "torn"] })");
    assets.Write(
        "data/levels/b.json",
        R"({ "type": "BubbleLevelMiniCollection", "levels": [{ "name": "four", "isChallengeLevel": true }] })");
    // The collections are listed out of level order, so a lookup has to go by the ranges. The
    // range of levels/b promises levels 3 and 4 but its file holds one, and levels/c has no file
    // at all.
    assets.Write("data/levels/library.json", R"({ "type": "BubbleLevelCollectionLibrary",
        "bubbleTypeUnlockLevels": { "SpecialRadius": 12, "Zebra": 1 },
        "levelCollections": [
            { "pathToLevelCollection": "levels/b", "startLevelIndex": 3, "endLevelIndex": 4 },
            { "pathToLevelCollection": "levels/a", "startLevelIndex": 0, "endLevelIndex": 2 },
            { "pathToLevelCollection": "levels/c", "startLevelIndex": 5, "endLevelIndex": 9 } ] })");
    assets.Write("templates/Levels.json",
                 R"({ "BubbleLevelsManager": { "levelCollectionLibrary": "levels/library" } })");
    auto& levels =
        *AssetLibrary::Shared().Load<Template>("Levels")->Instantiate().GetComponent<BubbleLevelsManager>();
    // The highest endLevelIndex is 9 and indexes start at 0, which makes 10, even though some of
    // those levels can't be served.
    EXPECT_EQ(levels.GetNumLevels(), 10);

    const struct {
        int index;
        const char* text;
        const char* message;
    } examples[] = {
        {0, R"({"name":"one"})", ""},
        {3, R"({"name":"four","isChallengeLevel":true})", ""},
        {1, R"({"name":"two","isChallengeLevel":true})", ""},
        {2, "", "There is no level 2: its text is damaged"},
        {4, "", "There is no level 4: its collection is too short"},
        {5, "", "There is no level 5: its collection can't be loaded"},
        {10, "", "There is no level 10: no collection covers it"},
        {-1, "", "There is no level -1"},
    };
    for (const auto& example : examples) {
        // Cleared for each row, so that a message left by an earlier one can't satisfy the check,
        // and a good level has to leave the log empty.
        log.Clear();
        EXPECT_EQ(levels.GetLevelDataForLevelIndex(example.index), example.text);
        EXPECT_TRUE(*example.message ? log.Contains(example.message) : log.Text().empty()) << log.Text();
    }

    // A collection is released once its texts are taken, so coming back to it reads the file anew.
    assets.Write("data/levels/a.json", R"({ "type": "BubbleLevelMiniCollection",
        "levels": [{ "name": "new" }, { "isChallengeLevel": true }, "torn"] })");
    EXPECT_EQ(levels.GetLevelDataForLevelIndex(0), R"({"name":"new"})");

    BubbleLevelCollectionLibrary& library = *levels.LevelCollectionLibrary();
    EXPECT_EQ(library.GetUnlockLevelForBubbleType(BubbleType::SpecialRadius), 12);
    EXPECT_EQ(library.GetUnlockLevelForBubbleType(BubbleType::SpecialUpward), -1);
    // The new text of level 1 is a challenge level, but the library's list is still empty until it
    // is recalculated.
    EXPECT_FALSE(library.IsChallengeLevel(1));
    EXPECT_TRUE(log.Contains("Attempting to read challenge levels but it is empty"));
    library.RecalculateChallengeAndUnlockLevels();
    // The order is that of the library's entries, not of the levels: levels/b comes first and
    // gives 3 + 0, then levels/a gives 0 + 1.
    EXPECT_EQ(library.challengeLevels, (std::vector<int>{3, 1}));
    EXPECT_TRUE(library.IsChallengeLevel(1));
}

TEST(Levels, OfTheGameAreAllThere)
{
    World world;
    LogCapture log;
    const auto library = AssetLibrary::Shared().Load<BubbleLevelCollectionLibrary>("levels/Library");
    ASSERT_TRUE(library) << log.Text();
    // Copied before the recalculation overwrites the list, so that the stored list can be compared
    // with what the levels themselves say.
    const std::vector<int> challenges = library->challengeLevels;
    library->RecalculateChallengeAndUnlockLevels();
    EXPECT_EQ(library->challengeLevels, challenges);
    EXPECT_EQ(library->GetUnlockLevelForBubbleType(BubbleType::SpecialRadius), 15);
    EXPECT_EQ(log.Text(), "");
}

} // namespace
} // namespace vorpex

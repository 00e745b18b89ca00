/*
 * Breaks one piece of game data at a time and checks that the start fails with a single helpful
 * message while the player's saves stay byte for byte the same. A sound game first earns some
 * coins, then each example puts a damaged copy in front of the real asset and starts twice. At the
 * end the undamaged game must load the old save with its coins. A last test starts the real
 * program without a setting it can't do without.
 */
#include "game/economy/BubbleInventoryManager.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "play/RunningGame.h"
#include "support/AssetFolder.h"
#include "support/ProgramRun.h"

#include <gmock/gmock.h>

#include <map>

namespace vorpex
{
namespace
{

// Maps each save file's path to its contents, so that comparing two maps finds changed, new and
// missing files alike.
std::map<Path, std::string> SaveFilesBelow(const Path& folder)
{
    std::map<Path, std::string> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().filename().string().starts_with("KESPlayerPrefs"))
            files[entry.path()] = ReadFile(entry.path()).value();
    return files;
}

TEST(FaultyGameData, StopsTheStartWithOneMessageAndLeavesTheSavesAlone)
{
    const TemporaryFolder saves;
    {
        // Lives in a scope of its own, so the game has ended before its files are read.
        const RunningGame game(saves);
        BubbleInventoryManager::instance->AddCoins(77);
    }
    const auto savedFiles = SaveFilesBelow(saves);
    ASSERT_FALSE(savedFiles.empty());

    const struct {
        const char* file;
        const char* part; // empty for the whole text
        const char* replacement;
        const char* message;
    } examples[] = {
        {"data/game/Items.json", "", "{ torn", "data/game/Items.json"},
        {"data/game/Items.json", "\"itemID\": 4", "\"itemID\": 0", "which another item has"},
        {"data/game/Items.json", "powerUpInfos", "powerUpInfo", "has no field \"powerUpInfo\""},
        {"templates/game/LevelSession.json", "game/Items", "game/Gone", "no file data/game/Gone.json"},
        {"data/game/Bubbles.json", "", "{ torn", "data/game/Bubbles.json"},
        {"data/game/Bubbles.json", "", R"({ "type": "BubbleDefinitions" })", "bubblePrefab"},
        {"templates/game/LevelSession.json", "game/Items", "", "inventoryItemDefinitions"},
        {"templates/game/shooter/Shooter.json", "game/shooter/GuideDot", "", "guideDotPrefab"},
        {"templates/game/shooter/Shooter.json", "", "{ torn", "shooter/Shooter.json"},
        {"data/levels/Levels001To030.json", "", "{ torn", "Levels001To030.json"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.message);
        // Read before the damaged copy exists, or the replacement would start from the wrong text.
        const std::string sound = ReadFile(FindAssetFile(example.file).value()).value();
        // Made anew for each example, so the damage of one is gone before the next.
        AssetFolder assets(AssetFolder::Others::Visible);
        assets.Write(example.file, *example.part ? ReplaceAll(sound, example.part, example.replacement)
                                                 : example.replacement);
        // Assets cached by an earlier start would hide the damaged file.
        AssetLibrary::Shared().DropUnused();
        for (int start = 0; start < 2; ++start) { // the second must not be fooled by cached assets
            const LogCapture log;
            EXPECT_THROW(RunningGame{saves}, std::runtime_error);
            EXPECT_THAT(log.Text(), testing::HasSubstr(example.message));
            // One line break means one message: follow-up errors would bury the cause.
            EXPECT_EQ(std::ranges::count(log.Text(), '\n'), 1) << log.Text();
        }
        EXPECT_TRUE(SaveFilesBelow(saves) == savedFiles);
    }
    const RunningGame game(saves);
    // The 77 coins from above on top of the 200 of a new save.
    EXPECT_EQ(BubbleInventoryManager::instance->GetCurrentCoinCount(), 277);
}

TEST(FaultyGameData, SettingsWithoutTheKeyOfTheSavesStopTheProgram)
{
    // Needs a process of its own, as the exit code and log of the program are tested here.
    ProgramRun run({"--play", "1", "--set", "save.key="});
    EXPECT_EQ(run.WaitForExit(), 1);
    EXPECT_THAT(run.Log(), testing::HasSubstr("can't start without the setting save.key"));
}

} // namespace
} // namespace vorpex

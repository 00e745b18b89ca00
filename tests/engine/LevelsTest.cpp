// The levels of the game.
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BubbleEffector.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/level/BubbleBoard.h"
#include "support/Folders.h"

#include <gmock/gmock.h>
#include <utility>

namespace vorpex
{
namespace
{

// An asset that can't be read is parsed as empty text, and comments are accepted in those that
// can.
Json ReadAsset(const std::string& name)
{
    const auto text = ReadFile(SourceFolder() / "assets" / name);
    return Json::Parse(text.value_or(""), Json::Comments::Allowed);
}

// Levels come back in the order in which the library lists its collections and each collection its
// files, so the index is the level's number less one.
std::vector<BubbleBoard> LoadLevels()
{
    std::vector<BubbleBoard> levels;
    const Json library = ReadAsset("data/levels/Library.json");
    for (const Json& item : *library["levelCollections"].AsArray()) {
        // The library names a collection without folder and extension, while a collection names
        // its files by their whole path below the assets.
        const Json collection = ReadAsset("data/" + item["pathToLevelCollection"].TextOr("") + ".json");
        for (const Json& file : *collection["files"].AsArray()) {
            const auto text = ReadFile(SourceFolder() / "assets" / file.TextOr(""));
            // The level is appended before it is loaded, so one that fails keeps its place and the
            // later indices stay right.
            EXPECT_TRUE(LoadDataFromJson(levels.emplace_back(), text.value_or(""))) << file.TextOr("");
        }
    }
    return levels;
}

} // namespace

TEST(Levels, AreSoundAndListedInTheLibrary)
{
    const std::vector<BubbleBoard> levels = LoadLevels();
    ASSERT_EQ(levels.size(), 600u);
    const Json library = ReadAsset("data/levels/Library.json");
    const Json unlocks = library["bubbleTypeUnlockLevels"];
    JsonArray challenges;
    // Starting from 0 puts the first new type at an index from 6 to 9.
    int lastIntroduction = 0;
    std::set<BubbleType> known = {BubbleType::Basic};
    for (int index = 0; index < std::ssize(levels); ++index) {
        SCOPED_TRACE("level " + std::to_string(index + 1));
        const BubbleBoard& level = levels[index];
        EXPECT_THAT(level.bubbleGrid.GetAllDisconnectedEntries(), testing::IsEmpty());
        level.ForEachBubble([&](const BubblePtr& bubble) { EXPECT_TRUE(level.IsValid(bubble->position)); });
        EXPECT_GE(level.totalBulletsAllowed, 7);
        EXPECT_LT(level.starScore1Override, level.starScore2Override);
        // This is integer arithmetic that rounds down: a third score of 1001 allows a second of at
        // most 750.
        EXPECT_LE(level.starScore2Override, level.starScore3Override * 3 / 4);
        if (level.isChallengeLevel)
            challenges.emplace_back(index);
        for (const BubbleType type : level.GetContainingBubbleTypes()) {
            // The insertion succeeds only for a type not met before, so these checks run once per
            // type, at its first level.
            if (known.insert(type).second) {
                EXPECT_EQ(unlocks[NameOf(type)].IntOr(-1), index) << NameOf(type) << " is new here";
                EXPECT_TRUE(NameOf(type).ends_with(NameOf(level.instructionPopupType)))
                    << NameOf(type) << " is new here, so the level needs its instruction popup, not "
                    << NameOf(level.instructionPopupType);
                // The exchange yields the previous introduction and stores this one. A second new
                // type in the same level is at distance 0 and fails.
                EXPECT_THAT(index - std::exchange(lastIntroduction, index),
                            testing::AllOf(testing::Ge(6), testing::Le(9)));
            }
        }
    }
    EXPECT_EQ(library["challengeLevels"], Json(challenges));
    // Basic is known from the start and has no unlock entry, hence the one less.
    EXPECT_EQ(unlocks.AsObject()->size(), known.size() - 1);
}

TEST(Levels, TheFourthTeachesToBounce)
{
    // Its bell hides all that can pop from a straight shot.
    const BubbleBoard level = std::move(LoadLevels()[3]);
    int numHits = 0;
    for (int color = 0; color < 2; ++color) {
        for (int angle = -165; angle <= -15; ++angle) {
            const auto shot = std::make_shared<BulletBubbleBasic>(color);
            // Firing changes the board, so each shot gets its own clone.
            const BoardActionList actions = level.Clone().ExecuteBoardAction(
                std::make_shared<BoardActionBubbleLaunch>(shot, static_cast<float>(angle)), MoveMode::Fire);
            if (!actions.ContainsType<BoardActionBubblePop>())
                continue;
            ++numHits;
            EXPECT_GT(
                actions.FindFirstOfType<BoardActionBulletBubblePath>()->GetNumberOfBounces().numWallBounces,
                0)
                << angle;
        }
    }
    // Without this the test would also pass if no shot popped anything.
    EXPECT_GT(numHits, 20);
}

} // namespace vorpex

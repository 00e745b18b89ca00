// Saves that decipher, but hold wrong values. bench/WrongSaveValues.cpp tries every value by itself.
#include "play/PlayedSave.h"

#include <ranges>

namespace vorpex
{
namespace
{

const Damage& DamageCalled(std::string_view name)
{
    return *std::ranges::find(DAMAGES, name, &Damage::name);
}

TEST(WrongSaveValue, CostsTheAttemptAtMost)
{
    const PlayedSave played(PlayedSave::Moment::BeforeTheWinningShot);
    const struct {
        const char* place;
        const char* damage;
    } examples[] = {
        {"CurrLevelStartState", "Dropped"},
        {"CurrLevelStartState/bubbleGrid", "Dropped"},
        {"NumBullets", "Million"},
        {"BoardModel", "Zero"},
        {"BoardModel/numCols", "Zero"},
        {"BoardModel/shooterToBottomRowDist", "Largest"},
        {"BoardModel/bubbleDictionary/AA/color", "MinusOne"},
    };
    for (const auto& [place, damage] : examples) {
        SaveContents save = played.Contents();
        save.Apply(DamageCalled(damage), Split(place, '/'));
        EXPECT_EQ(played.FaultsWith(save, place), "") << place << ": " << damage;
    }
}

TEST(WrongSaveValue, LeavesThePlayerHisLevelAndHisBoosters)
{
    const PlayedSave played(PlayedSave::Moment::AmongObstacles);
    const struct {
        const char* key;
        const char* damage;
    } examples[] = {
        {"HighestLevelIndex", "Largest"},
        {"HighestLevelIndex", "Dropped"},
        {"LevelIndex", "Largest"},
        {"BubbleLevelSagaData", "MinusOne"},
    };
    for (const auto& [key, damage] : examples) {
        SaveContents save = played.Contents();
        save.Apply(DamageCalled(damage), {key});
        EXPECT_EQ(played.FaultsWith(save, key), "") << key << ": " << damage;
    }
}

class WrongSaveValues : public testing::TestWithParam<Damage>
{
};

/// The short form of the walk: every value at once, but for the few whose loss would end the attempt and so
/// hide what the others do to it. The sanitizers notice the counters that overflow.
TEST_P(WrongSaveValues, AllAtOnceLeaveAGameThatCanBePlayed)
{
    const auto endsTheAttempt = [](const SaveContents::Place& place) {
        const std::string& key = place.path.front();
        return key == "BoardModel" || key == "GameInProgress" || key == "LevelIndex" || key == "NumBullets";
    };
    const PlayedSave played(PlayedSave::Moment::BeforeTheWinningShot);
    const std::vector<SaveContents::Place> places = played.Contents().Places();
    SaveContents save = played.Contents();
    for (const SaveContents::Place& place : places | std::views::reverse) // dropping moves later indices
        if (!place.holdsOthers && !endsTheAttempt(place))
            save.Apply(GetParam(), place.path);
    EXPECT_EQ(played.FaultsWith(save, std::nullopt), "");
}

INSTANTIATE_TEST_SUITE_P(, WrongSaveValues, testing::ValuesIn(DAMAGES),
                         [](const auto& info) { return info.param.name; });

} // namespace
} // namespace vorpex

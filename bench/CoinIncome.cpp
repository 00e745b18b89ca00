// How often players who never watch a video can afford a continue, by the game's own data:
//     CoinIncome [levels]
//
// They win each level once, open every prize box, claim the daily bonus on the days they play, and buy
// nothing else. The coins that they begin with aren't counted. The aim is a continue every ten levels or so.
#include "game/economy/BubbleDailyBonusDefinition.h"
#include "game/session/SessionFixture.h"
#include "platform/device/Settings.h"
#include "support/RemoteValues.h"
#include "support/TemporaryDataFolder.h"

#include <cstdio>
#include <cstdlib>

using namespace vorpex;

namespace
{

struct Habit {
    const char* name;
    int levelsPerDay;
    int playedDaysInTen;
};
constexpr Habit HABITS[] = {
    {"5 levels every day", 5, 10},     {"5 levels on half the days", 5, 5}, {"10 levels every day", 10, 10},
    {"10 levels on most days", 10, 8}, {"30 levels every day", 30, 10},     {"all in one day", 100'000, 10},
};

struct Income {
    int fromWins = 0;
    int fromBoxes = 0;
    int fromBonus = 0;
    int longestWait = 0; // levels from one affordable continue to the next
    int Total() const { return fromWins + fromBoxes + fromBonus; }
};

int CoinsInBoxAt(int levelIndex)
{
    const auto box = BubbleGameLogic::instance->GetPrizeBoxDataAtLevelIndex(levelIndex);
    const auto* coins = box ? (*box)[BubbleInventoryManager::instance->CoinItemId()] : nullptr;
    return coins ? coins->count : 0;
}

Income Play(const Habit& habit, int levels, const BubbleDailyBonusDefinition& week)
{
    const BubbleEconomyParameters& economy = BubbleInventoryManager::instance->EconomyParameters();
    Income income;
    int bonusDay = 0;
    int continues = 0;
    int lastContinueAt = 0;
    for (int level = 1; level <= levels; ++level) {
        income.fromWins += economy.softCurrencyEarnedOnGameWon;
        income.fromBoxes += CoinsInBoxAt(level);
        if (level % habit.levelsPerDay == 0) {
            const bool missedADay = Random::Shared().Range(0, 10) >= habit.playedDaysInTen;
            bonusDay = missedADay ? 0 : bonusDay % BubbleDailyBonusDefinition::DAYS_IN_CYCLE;
            const auto* coins =
                week.rowDefinitions[bonusDay++].GetPrizeOfCategoryIfAny(DailyBonusItemCategory::Coins);
            income.fromBonus += coins ? coins->itemCount : 0;
        }
        if (income.Total() / economy.softCurrencyCostToContinueGame > continues) {
            ++continues;
            income.longestWait = std::max(income.longestWait, level - std::exchange(lastContinueAt, level));
        }
    }
    return income;
}

} // namespace

int main(int numArguments, char** arguments)
{
    const int levels = numArguments > 1 ? std::max(std::atoi(arguments[1]), 1) : 500;
    const TemporaryDataFolder saves;
    const GivenRemoteValues shipped(*Settings::Shared()["services"]["remoteConfiguration"].AsObject());
    SessionFixture game;
    game.session().PrizeBoxSchedule().LoadRemoteConfigDataForSagaMapShown();
    const auto week = AssetLibrary::Shared().Load<BubbleDailyBonusDefinition>("game/DailyBonus");
    const int price = game.inventory().EconomyParameters().softCurrencyCostToContinueGame;

    std::printf("%-28s %6s %6s %6s %22s %13s\n", "coins from", "wins", "boxes", "bonus",
                "levels for a continue", "longest wait");
    for (const Habit& habit : HABITS) {
        Random::Shared().Seed(1);
        const Income income = Play(habit, levels, *week);
        std::printf("%-28s %6d %6d %6d %22.1f %13d\n", habit.name, income.fromWins, income.fromBoxes,
                    income.fromBonus, 1.0 * levels * price / income.Total(), income.longestWait);
    }
}

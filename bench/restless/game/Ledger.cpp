/*
 * Keeps books of the player's coins, items, levels and gifts from the analytics events alone, and
 * compares them with what the game holds. Observe books each event as it is logged; Check then
 * settles the frame, throws when the two disagree, and clears the frame's lists. "possible" has
 * the states that the game may be in now: several after a start, until Check strikes out those
 * that don't fit. "unsaved" has earlier states that the next start may still find, and States
 * joins both for it.
 */
#include "Ledger.h"

#include "core/save/KESStorageManager.h"
#include "core/time/KESDateTime.h"
#include "game/data/BubblePowerUpDefinitionData.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/base/Format.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "services/analytics/KESIAnalyticsEvent.h"

namespace vorpex
{
namespace
{

using State = std::map<std::string, int>;

// A state has these, each item's count under its name, and under "gift NAME" whether its first gift was
// given.
constexpr const char* COINS = "coins";
constexpr const char* LEVEL = "highest level";
constexpr const char* BOX = "last prize box";
constexpr const char* BONUS_DAY = "day of the last bonus"; // only the ledger has it; 0 once that day was left

BubbleInventoryManager& Inventory()
{
    return *BubbleInventoryManager::instance;
}

int Today()
{
    return static_cast<int>(KESDateTime::Today().Ticks() / TimeSpan::TICKS_PER_DAY);
}

/// A power-up or a booster.
struct Item {
    std::string name;
    int itemID;
    std::string claimKey; // of its count in analytics events
    int most;
    int gift;
    bool wasGiftGiven;
};

// Built anew for each call, because the entries are copies: wasGiftGiven would go stale as soon as
// the game gives a gift.
std::vector<Item> Items()
{
    std::vector<Item> items;
    Inventory().ForEachPowerUpType([&](BulletBubbleType type) {
        const BubblePowerUpItemData& powerUp = *Inventory().GetPowerUpDataForType(type);
        const BubblePowerUpDefinitionData& definition = *powerUp.powerUpDefinitionData();
        const std::string name(NameOf(type));
        items.push_back({name, powerUp.itemID, ToLowerAscii(name), definition.maxAmountOfCharges(),
                         definition.unlockRewardAmt(), powerUp.hasReceivedFreePowerup});
    });
    Inventory().ForEachPreLevelBooster([&](const BubblePreLevelBoosterItemData& booster) {
        using enum BubblePreLevelBoosterType;
        // These keys don't all follow from the names of the types. at() throws for a type without
        // an entry, so a new booster needs one here.
        static const std::map<BubblePreLevelBoosterType, std::string> claimKeys = {
            {ThirdBubbleSwap, "third_bubble_swap"},
            {ExtraShots, "extra_shots"},
            {PopulateBombs, "populate_bomb"},
            {FireFlies, "populate_fireflies"}};
        const BubblePreLevelBoosterType type = booster.boosterType;
        items.push_back({std::string(NameOf(type)), booster.itemID, claimKeys.at(type),
                         BubblePreLevelBoosterItemData::MAX_BOOSTER_COUNT,
                         Inventory().GetPreLevelBoosterDefinitionDataForType(type)->unlockedAmount,
                         booster.hasSeenFTUE});
    });
    return items;
}

// The limit caps what is added but doesn't take away what is there already. With a limit of 10, 9
// and 3 more make 10, while 12 stay 12.
void Add(State& state, const Item& item, int amount)
{
    int& count = state[item.name];
    count = std::max(count, std::min(count + amount, item.most));
}

State ActualState()
{
    // A negative index becomes 0, to match the books, where a missing entry reads as 0.
    State state{{COINS, Inventory().GetCurrentCoinCount()},
                {LEVEL, BubbleGameLogic::instance->HighestUnlockedLevelIndex()},
                {BOX, std::max(BubbleScreenController::instance()->HighestPrizeBoxAwardedLevelIndex(), 0)}};
    for (const Item& item : Items()) {
        state[item.name] = Inventory().GetCountForItemID(item.itemID);
        state["gift " + item.name] = item.wasGiftGiven;
    }
    return state;
}

// Works on a copy, as reading a missing name with [] inserts it as 0. Only the names in the actual
// state are compared, so the day of the bonus, which the game doesn't have, makes no difference.
std::string Differences(State booked, const State& actual)
{
    std::string text;
    for (const auto& [name, value] : actual)
        if (booked[name] != value)
            text += Format("{0} is {1}, not {2}; ", name, value, booked[name]);
    return text;
}

} // namespace

Ledger::Ledger(const Json& earlierStates)
{
    // Without earlier states there is one empty state, in which everything counts as 0. Otherwise
    // each of them is a candidate for what the game has loaded.
    for (const Json& state : earlierStates.IsNull() ? JsonArray{JsonObject()} : *earlierStates.AsArray()) {
        possible.emplace_back();
        for (const auto& [name, value] : *state.AsObject())
            possible.back()[name] = value.IntOr(0);
    }
    unsaved = possible;
    unsavedBeforeFrame = unsaved.size();
    previousObserver = SetAnalyticsObserver([this](const KESIAnalyticsEvent& event) {
        Observe(event);
        previousObserver(event);
    });
}

Ledger::~Ledger()
{
    SetAnalyticsObserver(previousObserver);
}

Json Ledger::States() const
{
    // The set removes duplicates, and with them the order in time: the next start can't tell from
    // this which state is the latest.
    std::set<State> all(unsaved.begin(), unsaved.end());
    all.insert(possible.begin(), possible.end());
    JsonArray states;
    for (const State& state : all) {
        JsonObject values;
        for (const auto& [name, value] : state)
            values[name] = value;
        states.emplace_back(values);
    }
    return states;
}

void Ledger::ExpectSaved()
{
    unsaved.clear();
    unsavedBeforeClaim = 0;
}

// Drops the states from before the last claim, once nothing is being written in the background.
// While something is, the mark stays, and a later call does it. The exchange sets the mark to 0,
// so a second call removes nothing.
void Ledger::ExpectClaimSaved()
{
    if (!KESStorageManager::IsWritingInBackground())
        unsaved.erase(unsaved.begin(), unsaved.begin() + std::exchange(unsavedBeforeClaim, 0));
}

void Ledger::BeginFirstUpdate()
{
    // The first call keeps the states, and each further call goes back to them. Without this, what
    // an update booked before it failed would be booked twice when it runs again.
    if (beforeFirstUpdate.empty())
        beforeFirstUpdate = possible;
    possible = beforeFirstUpdate;
    eventNames.clear();
    dailyRewards.clear();
    boxReports.clear();
}

// Bookings.

void Ledger::Change(const std::function<void(State&)>& change)
{
    for (State& state : possible) {
        unsaved.push_back(state);
        change(state);
    }
}

void Ledger::AddCoins(int amount)
{
    Change([amount](State& state) { state[COINS] += amount; });
}

void Ledger::SkipToLevel(int levelIndex)
{
    Change([levelIndex](State& state) { state[LEVEL] = levelIndex; });
}

int Ledger::HighestLevel() const
{
    int highest = 0;
    // While several states are possible this is the highest of them all; a state without a level
    // counts as 0.
    for (const State& state : possible)
        if (const auto level = state.find(LEVEL); level != state.end())
            highest = std::max(highest, level->second);
    return highest;
}

void Ledger::Observe(const KESIAnalyticsEvent& event)
{
    const auto* reported = dynamic_cast<const KESIFlurryEvent*>(&event);
    if (!reported)
        return;
    const std::string name = eventNames.emplace_back(BreadcrumbNameOf(event));
    EventParameters parameters;
    reported->FillFlurryParameters(parameters);
    const auto text = [&](const std::string& key) { return parameters["parameter_" + key]; };
    const auto number = [&](const std::string& key) { return ParseInt(text(key)).value_or(0); };
    // The kinds of events name their source under different keys. Joined, they give one text,
    // provided that an event fills only one of them.
    const std::string source = text("currency_location_earned") + text("powerup_claimed_source") +
                               text("booster_claimed_source") + text("unlimited_booster_claimed_source");

    if (source.ends_with("SagaMap")) {
        // One box may report several kinds of goods, each by an event of its own name. The same
        // name twice before the next Check means a second box.
        if (!boxReports.insert(name).second)
            faults.push_back("a prize box was given twice");
        hasClaimed = true;
    }
    if (name == "LevelWon") {
        BookWin();
    } else if (name == "LevelStart") {
        BookDeal();
    } else if (name == "DailyBonusClaimed") {
        BookDailyBonus(text("daily_bonus_collected"));
    } else if (name == "CurrencyEarned" && source != "CompletedLevel") {
        // Coins for a completed level are left out above, because BookWin books them with the win.
        AddCoins(number("num_currency_earned"));
    } else if (name == "CurrencySpent") {
        AddCoins(-number("num_currency_spent"));
        hasClaimed = true;
        if (text("currency_location_spent") == "ContinueLevel" && BubbleGameLogic::instance->HasAmmo())
            faults.push_back("a level that has shots left was continued");
    } else if (name == "PowerUpUsed") {
        const auto type = EnumFromName<BulletBubbleType>(text("powerup_type")).value();
        // A power-up that is infinite in this level costs nothing, so the count stays.
        if (!Inventory().GetPowerUpDataForType(type)->isInfiniteForCurrentLevel())
            Change([&](State& state) { --state[text("powerup_type")]; });
    } else if (name == "PowerUpClaimed" || name == "BoosterClaimed") {
        for (const Item& item : Items()) {
            const int amount = number(item.claimKey + "_claimed");
            // Add would cut off the surplus without a word, so a purchase is checked before it is
            // booked: with 9 of at most 10 held, paying for 3 more is a fault.
            if (amount > 0 && source == "CurrencySpent" && possible.front()[item.name] + amount > item.most)
                faults.push_back("paid for more " + item.name + " than a player can hold");
            if (amount > 0) // charging reports the new count
                Change([&](State& state) { Add(state, item, source == "FreeCharging" ? 1 : amount); });
        }
    }
}

void Ledger::BookWin()
{
    const int next = BubbleGameLogic::instance->LevelIndex() + 1;
    Change([next](State& state) {
        // With 7 as the highest level, winning level 6 gives 7 as the next and changes nothing;
        // winning level 7 gives 8, which raises the level and pays the coins.
        if (next <= state[LEVEL])
            return; // only the first win pays
        ++state[LEVEL];
        state[COINS] += Inventory().EconomyParameters().softCurrencyEarnedOnGameWon;
    });
}

void Ledger::BookDeal()
{
    const std::set<BubblePreLevelBoosterType> unlimited = Inventory().GetCurrentInfinitePreLevelBoosters();
    Inventory().ForEachPreLevelBoosterType([&](BubblePreLevelBoosterType type) {
        // Each active booster costs one when the level starts, except those that are unlimited
        // just then.
        if (Inventory().IsPreLevelBoosterActive(type) && !unlimited.contains(type))
            Change([type](State& state) { --state[std::string(NameOf(type))]; });
    });
}

void Ledger::BookDailyBonus(const std::string& reward)
{
    const bool isNewClaim = dailyRewards.empty();
    // One claim may bring several rewards, each with its own event. Only the first of them is
    // checked against the day; the others would find today already booked by the first. The check
    // must therefore come before the booking below.
    if (!dailyRewards.insert(reward).second || (isNewClaim && possible.front()[BONUS_DAY] == Today()))
        faults.push_back("the daily bonus was given twice");
    Change([](State& state) { state[BONUS_DAY] = Today(); });
    hasClaimed = true;
}

/// The game marks these as given; the goods must come in the same frame.
void Ledger::BookGifts(const State& actual)
{
    const bool isBoxMarked = actual.at(BOX) > possible.back()[BOX];
    // The mark and the report must come together; one without the other is a fault. While several
    // states are possible, nobody knows which box was the last, so this isn't judged.
    if (possible.size() == 1 && isBoxMarked != !boxReports.empty())
        faults.push_back(isBoxMarked ? "a prize box was lost" : "a prize box was given again");
    Change([&](State& state) {
        if (!boxReports.empty())
            state[BOX] = actual.at(BOX);
        for (const Item& item : Items())
            if (item.wasGiftGiven && !std::exchange(state["gift " + item.name], 1))
                Add(state, item, item.gift);
    });
}

void Ledger::Check()
{
    if (!BubbleGameLogic::IsInitialized())
        return;
    const State actual = ActualState();
    const auto differs = [&actual](const State& state) { return !Differences(state, actual).empty(); };
    // A new gift or box shows as a difference at first, so those are booked before judging. It is
    // a fault only if no candidate fits even then.
    if (std::ranges::any_of(possible, differs) || !boxReports.empty()) {
        BookGifts(actual);
        if (std::ranges::all_of(possible, differs))
            faults.push_back(Differences(possible.back(), actual) + "events: " + Join(eventNames, ", "));
        std::erase_if(possible, differs);
    }
    if (!faults.empty())
        throw std::runtime_error(Join(faults, "; "));

    // At least one state is left here, for otherwise a fault was thrown above. Those left agree in
    // all that the game holds, so one will do.
    possible.resize(1);
    if (possible.front()[BONUS_DAY] != Today())
        possible.front()[BONUS_DAY] = 0;
    if (std::exchange(hasClaimed, false)) {
        // Of this frame's states only the first may be found again; the others are halves of the claim.
        unsaved.resize(std::min(unsaved.size(), unsavedBeforeFrame + 1));
        unsavedBeforeClaim = unsaved.size();
    }
    ExpectClaimSaved();
    // Counted after ExpectClaimSaved, which may have shortened the list.
    unsavedBeforeFrame = unsaved.size();
    eventNames.clear();
    dailyRewards.clear();
    boxReports.clear();
}

} // namespace vorpex

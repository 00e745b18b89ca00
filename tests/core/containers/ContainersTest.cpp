/*
 * Tests the containers one by one: pool, weighted list, enum dictionary, tuple, ordered and sorted
 * collections, one-to-one map, grid and the helpers for lists and dictionaries. The tests share no
 * state. Much of what they pin down is how a container answers at its edges: whether it throws,
 * returns a default or ignores the call. Random choices use a fixed seed or are checked by
 * properties that hold for any order.
 */
#include "core/containers/ArrayExtensions.h"
#include "core/containers/DictionaryExtensions.h"
#include "core/containers/KES2DArray.h"
#include "core/containers/KESDynamicKeyValuePair.h"
#include "core/containers/KESEnumDictionary.h"
#include "core/containers/KESOneToOneMap.h"
#include "core/containers/KESOrderedSet.h"
#include "core/containers/KESPool.h"
#include "core/containers/KESSortedList.h"
#include "core/containers/KESTuple.h"
#include "core/containers/KESWeightedList.h"
#include "core/containers/ListExtensions.h"
#include "platform/base/Json.h"
#include "platform/base/Referable.h"

#include <gmock/gmock.h>

#include <memory>
#include <set>

namespace vorpex
{

// Four values are few enough to fill a dictionary completely, which the row without a free key
// needs.
enum class Letter { A, B, C, D };
VORPEX_ENUM_NAMES(Letter, A, B, C, D);

namespace
{

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

TEST(Pool, HandsOutWhatCameBackLast)
{
    std::string calls;
    int made = 0;
    using Item = std::shared_ptr<int>;
    // The first function makes an item, the others note what happens to it: d when it is
    // destroyed, f when fetched and r when returned.
    KESPool<Item> pool([&] { return std::make_shared<int>(++made); },
                       [&](const Item& item) { calls += "d" + std::to_string(*item); },
                       [&](const Item& item) { calls += "f" + std::to_string(*item); },
                       [&](const Item& item) { calls += "r" + std::to_string(*item); });
    pool.Prepopulate(3);
    // Prepopulating made 1, 2 and 3, and the last one comes out first. Returning it puts it on top
    // again, while returning null is ignored and leaves no trace in `calls`.
    const Item third = pool.Fetch();
    const Item second = pool.Fetch();
    pool.Return(third);
    pool.Return(nullptr);
    EXPECT_EQ(pool.Fetch(), third);
    EXPECT_EQ(calls, "f3f2r3f3");

    calls.clear();
    pool.Return(second);
    pool.Clear();
    // Clear destroys what lies in the pool, the latest first. Item 3 is on loan and gets no call.
    EXPECT_EQ(calls, "r2d2d1");
    EXPECT_EQ(*pool.Fetch(), 4); // made anew
    EXPECT_EQ(*third, 3);        // what is on loan survives
}

TEST(Pool, ReplacesAnItemWhoseObjectIsGone)
{
    struct Thing : Referable {
    };
    std::vector<std::unique_ptr<Thing>> things;
    KESPool<vorpex::Ref<Thing>> pool(
        [&] { return vorpex::Ref<Thing>(*things.emplace_back(std::make_unique<Thing>())); });
    pool.Prepopulate(1);
    // Destroys the object while the pool still holds a reference to it. Fetch must notice this and
    // make a new one.
    things.clear();
    EXPECT_TRUE(pool.Fetch());
}

// KESWeightedList asks weight() for the share of an entry, and the comparison lets it recognise
// excluded items.
struct Weighted {
    int number = 0;
    int load = 0;
    int weight() const { return load; }
    bool operator==(const Weighted&) const = default;
};

TEST(WeightedList, DrawsInProportionToTheWeights)
{
    const KESWeightedList<Weighted> list{{1, 1}, {2, 0}, {3, 3}};
    Random random(1);
    int drawn[4] = {};
    for (int i = 0; i < 4000; ++i)
        ++drawn[list.GetRandomItem(random).number];
    EXPECT_EQ(drawn[2], 0);
    // The weights add up to 4, so number 1 is due in a quarter of the 4000 draws. A weight of 0 is
    // never drawn.
    EXPECT_NEAR(drawn[1], 1000, 150);
}

TEST(WeightedList, LeavesOutWhatIsExcludedOnceForEachEntry)
{
    const Weighted a{1, 1};
    const Weighted b{2, 1};
    const KESWeightedList<Weighted> twoOfA{a, a};
    // Each excluded item removes one equal entry: of two a's one is left, and with both excluded
    // the result is a default item.
    EXPECT_EQ(twoOfA.GetRandomItem(a), a);
    EXPECT_EQ(twoOfA.GetRandomItem({a, a}), Weighted{});
    const KESWeightedList<Weighted> list{a, b};
    EXPECT_EQ(list.GetRandomItem(a), b);
    // If all weights are 0, the first entry is returned. A negative weight throws instead.
    EXPECT_EQ((KESWeightedList<Weighted>{{5, 0}, {6, 0}}).GetRandomItem(), (Weighted{5, 0}));
    EXPECT_THROW((KESWeightedList<Weighted>{{5, -1}}).GetRandomItem(), std::out_of_range);
}

using LetterWords = KESEnumDictionary<Letter, std::string>;

// OnBeforeSerialize gives a repeated key a free one. A repeated last row searches onwards from its
// own key, so a second C becomes D and a second D wraps round to A. A repeated row further up
// takes the first free key, so a second A becomes B. When all four keys are taken, the surplus row
// is dropped.
TEST(EnumDictionary, GivesRepeatedRowsAFreeKey)
{
    const struct {
        const char* why;
        std::vector<LetterWords::Pair> stored;
        const char* repaired;
    } examples[] = {
        {"a copied last row takes the next free key",
         {{Letter::A, "x"}, {Letter::C, "y"}, {Letter::C, "y"}},
         "AxCyDy"},
        {"the search wraps round", {{Letter::D, "y"}, {Letter::D, "y"}}, "DyAy"},
        {"rows in the middle take the first free key",
         {{Letter::A, "x"}, {Letter::A, "x"}, {Letter::D, "y"}},
         "AxBxDy"},
        {"a row without free key goes",
         {{Letter::A, "1"}, {Letter::B, "2"}, {Letter::C, "3"}, {Letter::D, "4"}, {Letter::B, "5"}},
         "A1B2C3D4"},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        LetterWords words(example.stored);
        words.OnBeforeSerialize();
        std::string text;
        // Writes each row as key and value, so one string shows the keys, the values and the
        // order.
        for (const auto& pair : words.serializedKeyValuePairList)
            text += std::string(NameOf(pair.item1)) + pair.item2;
        EXPECT_EQ(text, example.repaired);
    }
}

TEST(EnumDictionary, IsBuiltFromItsRowsOnce)
{
    LetterWords words({{Letter::B, "x"}});
    EXPECT_EQ(words[Letter::B], "x");
    EXPECT_THROW(words[Letter::C], std::out_of_range);
    EXPECT_THROW(words.Add(Letter::B, "y"), std::invalid_argument);
    // The rows were read when the dictionary was built, so a row added later doesn't show up in
    // it.
    words.serializedKeyValuePairList.push_back({Letter::C, "late"});
    EXPECT_FALSE(words.ContainsKey(Letter::C));
    // Repeated keys are not repaired on this way: building the dictionary from them throws.
    EXPECT_THROW(LetterWords({{Letter::B, "x"}, {Letter::B, "y"}}).Count(), std::invalid_argument);
}

TEST(Tuple, ComparesByValueAndShowsItsItems)
{
    const KESTuple<int, Letter> tuple(3, Letter::B);
    EXPECT_EQ(tuple.ToString(), "[<3, B>");
    EXPECT_EQ(KESIntTuple(1, 2), KESIntTuple(1, 2));
    EXPECT_NE(KESIntTuple(1, 2), KESIntTuple(2, 1));
    // NaN is unequal to itself under ==, yet tuples that hold it count as equal.
    const float nan = std::nanf("");
    EXPECT_EQ((KESTuple<float, int>(nan, 1)), (KESTuple<float, int>(nan, 1)));
}

TEST(OrderedSet, KeepsTheOrderOfInsertion)
{
    // A repeated value keeps its first place. Removing and adding it again moves it to the end.
    KESOrderedSet<std::string> set(std::vector<std::string>{"b", "a", "c", "a"});
    EXPECT_THAT(set, ElementsAre("b", "a", "c"));
    EXPECT_TRUE(set.Remove("a"));
    EXPECT_FALSE(set.Remove("a"));
    EXPECT_TRUE(set.Add("a"));
    EXPECT_THAT(set, ElementsAre("b", "c", "a"));
    EXPECT_EQ(set.GetFirstItem(), "b");
}

TEST(SortedList, StaysInOrder)
{
    KESSortedList<int> list;
    KESSortedSet<int> set;
    for (const int number : {5, 1, 3, 3}) {
        list.Add(number);
        set.Add(number);
    }
    EXPECT_THAT(list, ElementsAre(1, 3, 3, 5));
    EXPECT_THAT(set, ElementsAre(1, 3, 5));
    EXPECT_EQ(list.NumContained(3), 2);
    // Removes one of the two 3s, which leaves three items, so index 3 is out of range.
    EXPECT_TRUE(list.Remove(3));
    EXPECT_THROW(list[3], std::out_of_range);
}

TEST(OneToOneMap, PairsEachValueOnce)
{
    KESOneToOneMap<int, std::string> map;
    EXPECT_TRUE(map.Add(1, "x"));
    // A pair is refused if either side is taken: here the 1, below the "x". A refusal leaves
    // nothing behind, so 2 and "y" can still be paired afterwards.
    EXPECT_FALSE(map.Add(1, "y"));
    EXPECT_FALSE(map.Add(2, "x"));
    EXPECT_TRUE(map.Add(2, "y"));
    EXPECT_EQ(map.GetFirst("y"), 2);
    // Looking up an unknown value gives a default, whereas removing one throws.
    EXPECT_EQ(map.GetSecond(7), "");
    map.RemoveSecond("x");
    EXPECT_FALSE(map.ContainsFirst(1));
    EXPECT_THROW(map.RemoveFirst(1), std::out_of_range);
    std::vector<std::string> seconds;
    map.FillWithSeconds(seconds);
    EXPECT_THAT(seconds, ElementsAre("y"));
}

TEST(DynamicPair, ReadsItsValueAnew)
{
    int count = 0;
    // The function runs at each read, so the first value is 1 and the read through the untyped
    // interface gives 2.
    const KESDynamicKeyValuePair<std::string, int> pair("count", [&] { return ++count; });
    EXPECT_EQ(pair.value(), 1);
    const KESIKeyValuePair& untyped = pair;
    EXPECT_EQ(ToText(untyped.Key()) + ToText(untyped.Value()), "count2");
}

TEST(Grid, ReadsStrictlyOrWithADefault)
{
    KES2DIntArray grid(3, 2);
    grid(2, 1) = 7;
    // The data lies row by row: column 2 of row 1 in a grid 3 wide is 1 * 3 + 2 = 5.
    EXPECT_EQ(grid.GetData()[5], 7);
    // Column 3 doesn't exist, although 3 would be a valid index into the data. Each coordinate is
    // checked by itself.
    EXPECT_THROW(grid(3, 0), std::out_of_range);
    EXPECT_EQ(grid.SafeGetOrDefault(0, 2, 9), 9);
    // Shorter data overwrites the front and leaves the rest, so the 7 at index 5 stays.
    grid.SetData({1, 2, 3});
    EXPECT_EQ(grid(2, 1), 7);
    KES2DBoolArray flags(4, 4);
    flags.FillArrayWithValue(true);
    EXPECT_EQ(flags.GetValueCount(true), 16);
}

TEST(ListExtensions, ReadRangesForgivingly)
{
    using namespace ListExtensions;
    const std::vector<std::string> letters{"a", "b", "c", "d"};
    // Start 1 and count 5 reach beyond the end and are cut to what is there. A start beyond the
    // end gives an empty list.
    EXPECT_THAT(GetSubRange(letters, 1, 5), ElementsAre("b", "c", "d"));
    EXPECT_THAT(GetSubRange(letters, 9, 1), IsEmpty());
    std::vector<std::string> list{"x"};
    AddRange(list, 1, 2, letters);
    EXPECT_THAT(list, ElementsAre("x", "b", "c"));
    // Removes both "x" and "b", and naming "b" twice does no harm. The "c" that remains is popped
    // next, after which the list is empty for the checks below.
    RemoveAll(list, std::vector<std::string>{"b", "b", "x"});
    EXPECT_EQ(Pop(list), "c");
    EXPECT_THROW(Pop(list), std::logic_error);
    EXPECT_EQ(GetLastOrDefault(list, std::string("none")), "none");
    EXPECT_EQ(GetIndexOrDefault(letters, -1), "");
    EXPECT_THROW(SelectRandom(list), std::out_of_range);
}

TEST(ListExtensions, ShuffleAlikeForTheSameSeed)
{
    std::vector<int> first{1, 2, 3, 4, 5, 6, 7, 8};
    std::vector<int> second = first;
    ListExtensions::Shuffle(first, 1);
    ListExtensions::Shuffle(second, 1);
    // 41 % 8 = 1, 18467 % 7 = 1, 6334 % 6 = 4, ...: the sequence of the seeded generator.
    EXPECT_EQ(first, second);
    // Step i swaps entry i with the one that many places further on: 0 with 1, 1 with 2, 2 with 6.
    // From 1 to 8 this puts 2, 3 and 7 in front.
    EXPECT_THAT(std::vector<int>(first.begin(), first.begin() + 3), ElementsAre(2, 3, 7));
    ListExtensions::SortShuffle(first, 5);
    EXPECT_THAT(first, UnorderedElementsAre(1, 2, 3, 4, 5, 6, 7, 8));
}

TEST(ShuffleBag, ShowsEachElementOnceInARound)
{
    const std::vector<int> numbers{1, 2, 3, 4};
    ShuffleBag bag;
    // 0 isn't among the numbers, so the first draw is free. Later the variable carries over, so a
    // number can't end one round and begin the next.
    int last = 0;
    for (int round = 0; round < 50; ++round) {
        std::set<int> seen;
        for (int i = 0; i < 4; ++i) {
            const int number = bag.GetNextRandomElement(numbers);
            EXPECT_NE(number, last);
            seen.insert(last = number);
        }
        EXPECT_EQ(seen.size(), 4u);
    }
    ListCycler cycler;
    // The cycler gives 1 and then 2, and the sum doesn't depend on which call is evaluated first.
    EXPECT_EQ(cycler.GetNextElement(numbers) + cycler.GetNextElement(numbers), 3);
    cycler.ResetGetNextElement();
    EXPECT_EQ(cycler.GetNextElement(numbers), 1);
}

TEST(DictionaryExtensions, ReplaceAndDescribe)
{
    using namespace DictionaryExtensions;
    OrderedMap<std::string, Json> facts;
    SafeAdd(facts, "a", 1);
    SafeAdd(facts, "b", nullptr);
    // An existing key gets the new value and keeps its place, so a still stands before b.
    SafeAdd(facts, "a", "two");
    EXPECT_EQ(ToDetailedString(facts), "dictionary: (a=two) (b=null)");
    RemoveNullValues(facts);
    EXPECT_EQ(ToDetailedString(facts), "dictionary: (a=two)");
    EXPECT_EQ(HashSetExtensions::GetRandomElement(std::set<int>{4}), 4);
    EXPECT_THROW(HashSetExtensions::GetRandomElement(std::set<int>{}), std::out_of_range);
}

} // namespace
} // namespace vorpex

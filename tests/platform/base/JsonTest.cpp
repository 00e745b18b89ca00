/*
 * Checks writing, reading, editing and converting of JSON values, as well as the errors for texts
 * that aren't valid. Objects keep the order of their keys, and whole numbers stay apart from real
 * ones, so a text can be read and written again unchanged. Reading a value as another kind gives
 * the caller's fallback, whereas malformed text makes Parse throw and TryParse return nothing.
 */
#include "platform/base/Json.h"

#include <gtest/gtest.h>

#include <ctime>

namespace vorpex
{
namespace
{

TEST(Json, WritesNumbersInTheirShortestExactForm)
{
    // A float is written with the digits a float needs, so 0.1f gives 0.1. Once widened to a
    // double, the same value needs 0.10000000149011612 to be exact.
    const struct {
        Json value;
        const char* text;
    } examples[] = {
        {6.0, "6"},
        {0.1f, "0.1"},
        {0.1, "0.1"},
        {double(0.1f), "0.10000000149011612"},
        {-2.5f, "-2.5"},
        {123456792.0f, "123456792"},
        {1e20, "1e+20"},
        {std::int64_t(9007199254740993), "9007199254740993"},
        {true, "true"},
        {nullptr, "null"},
        {"a \"b\"\\\n\x01 é", "\"a \\\"b\\\"\\\\\\n\\u0001 é\""},
    };
    for (const auto& example : examples)
        EXPECT_EQ(example.value.Write(), example.text);
}

TEST(Json, CanReadWhatItWroteOfDamagedTexts)
{
    // Neither text is valid UTF-8. Each damaged byte is replaced by one U+FFFD, so the two bytes
    // of the cut-off character become two, and the key has to be looked up in its repaired form.
    const Json written(JsonObject{{"name\xFF", "cut off \xE2\x82"}, {"coins", 7}});
    const std::optional<Json> read = Json::TryParse(written.Write());
    ASSERT_TRUE(read);
    EXPECT_EQ((*read)["coins"].IntOr(0), 7);
    EXPECT_EQ((*read)["name\uFFFD"].TextOr(""), "cut off \uFFFD\uFFFD");
}

TEST(Json, KeepsKeysInOrderAndNumberKindsApart)
{
    const std::string text = R"({"z":1,"a":[1,1.5,"x",null,true],"m":{}})";
    Json json = Json::Parse(text);
    EXPECT_EQ(json.Write(), text);
    EXPECT_EQ(json["z"].GetKind(), Json::Kind::Integer);
    EXPECT_EQ(Json::Parse("1.0").GetKind(), Json::Kind::Real);
    // A repeated key keeps its first place but takes its last value.
    EXPECT_EQ(Json::Parse(R"({"a":1,"b":2,"a":3})").Write(), R"({"a":3,"b":2})");

    JsonObject& object = *json.AsObject();
    object["z"] = 2;
    // Assigning to an existing key leaves it in place, but one that was erased and added again
    // goes to the end.
    object.erase("a");
    object["a"] = 3;
    EXPECT_EQ(json.Write(), R"({"z":2,"m":{},"a":3})");
    EXPECT_EQ(json.WriteIndented(), "{\n  \"z\": 2,\n  \"m\": {},\n  \"a\": 3\n}\n");
}

TEST(Json, AnObjectWithManyKeysIsReadAtOnceEvenIfOneIsRepeated)
{
    // The key "0" comes twice, so 100,001 pairs give 100,000 keys and the later 0 replaces true.
    // Searching all earlier keys for each new one would take about five billion comparisons.
    std::string text = "{\"0\":true";
    for (int i = 0; i < 100'000; ++i)
        text += ",\"" + std::to_string(i) + "\":" + std::to_string(i);
    // This clock counts processor time, so waiting for other programs doesn't use up the limit.
    const std::clock_t start = std::clock();
    const Json json = Json::Parse(text + "}");
    EXPECT_LT((std::clock() - start) / CLOCKS_PER_SEC, 8);
    EXPECT_EQ(json.AsObject()->size(), 100'000u);
    EXPECT_EQ(json["0"].IntOr(-1), 0);
}

TEST(Json, ConvertsNumbersAndAnswersOtherKindsWithTheFallback)
{
    EXPECT_EQ(Json(2.9).IntOr(-1), 2);
    // 2^40 doesn't fit into an int, so the fallback is returned and not a truncated number.
    EXPECT_EQ(Json(std::int64_t(1) << 40).IntOr(-1), -1);
    EXPECT_EQ(Json(1e300).LongOr(-1), -1);
    EXPECT_EQ(Json(3).FloatOr(-1), 3.0f);
    EXPECT_EQ(Json("3").IntOr(-1), -1);
    EXPECT_EQ(Json(1).BoolOr(false), false);
    // A missing key gives null, and null can be asked for a key again, so chains need no checks in
    // between.
    EXPECT_TRUE(Json::Parse("{}")["a"]["b"].IsNull());
}

TEST(Json, NamesThePlaceOfAnError)
{
    const struct {
        std::string text;
        const char* place;
    } examples[] = {
        {"{\n  \"a\": 1,\n  \"b\" 2\n}", "line 3, column 7"},
        {"", "line 1, column 1"},
        {"[1] x", "line 1, column 5"},
        {"// note\n[1]", "line 1, column 1"},
        {std::string(100'000, '['), "nested too deeply"},
    };
    for (const auto& example : examples) {
        EXPECT_FALSE(Json::TryParse(example.text));
        try {
            Json::Parse(example.text);
            ADD_FAILURE() << "accepted " << example.text.substr(0, 40);
        } catch (const JsonError& error) {
            EXPECT_NE(std::string(error.what()).find(example.place), std::string::npos) << error.what();
        }
    }
    EXPECT_EQ(Json::Parse("// note\n[1]", Json::Comments::Allowed).Write(), "[1]");
}

} // namespace
} // namespace vorpex

/*
 * Checks the XML reader and the typed access to JSON dictionaries. Good input is read back value
 * by value, while bad input must throw with an exact message or, for JSON, give the caller's
 * default. Which of the two happens is chosen at each read by Throw or UseDefault.
 */
#include "core/formats/KESUtilJson.h"
#include "core/formats/KESUtilXml.h"

#include <gmock/gmock.h>

#include <functional>

namespace vorpex
{
namespace
{

using testing::ElementsAre;

TEST(Xml, IsRefusedWhenItDeclaresEntities)
{
    const KESUtil::XmlElement root = KESUtil::LoadDocumentFromXmlString("<a x='1'><b>t&amp;</b><c/></a>");
    EXPECT_EQ(*root.FindAttribute("x"), "1");
    EXPECT_EQ(root.FindChild("b")->text, "t&");
    // Built-in entities such as &amp; are read, but a document that declares its own is refused.
    EXPECT_THROW(KESUtil::LoadDocumentFromXmlString("<!DOCTYPE a [<!ENTITY e 'x'>]><a>&e;</a>"),
                 KESUtil::XmlError);
    try {
        KESUtil::LoadDocumentFromXmlString("<a>\n</b>");
        ADD_FAILURE();
    } catch (const KESUtil::XmlError& error) {
        EXPECT_STREQ(error.what(), "Broken XML: line 2: mismatched tag");
    }
}

TEST(JsonDictionary, ReadsTypedValuesOrTheDefault)
{
    using enum KESUtil::OnProblem;
    EXPECT_FALSE(KESUtil::DeserializeJSonStringToDictionary("[1]"));
    const auto facts = *KESUtil::DeserializeJSonStringToDictionary(
        R"({"n":4294967301,"r":1.5,"t":null,"list":[1,2],"mixed":[1,"x"],"none":[],"day":"12/31/2020","in":{"b":true}})");
    // Larger numbers keep their low 32 bits: 4294967301 is 2^32 + 5, so 5 is left.
    EXPECT_EQ(facts.TryGetInt("n", Throw, 0), 5);
    EXPECT_EQ(facts.TryGetInt("r", UseDefault, 7), 7);
    EXPECT_EQ(facts.TryGetString("t", UseDefault, "x"), "x");
    EXPECT_THAT(facts.TryGetListOfInt("list", Throw, {}), ElementsAre(1, 2));
    // One element of the wrong type gives up the whole list for the default.
    EXPECT_THAT(facts.TryGetListOfInt("mixed", UseDefault, {9}), ElementsAre(9));
    EXPECT_TRUE(facts.TryGetObjectDictionary("in", Throw).TryGetBool("b", Throw, false));
    EXPECT_EQ(facts.TryGetDate("day", Throw, {}), DateTime(2020, 12, 31));
    // The time of day is cut off the default as well, so 7 o'clock becomes midnight.
    EXPECT_EQ(facts.TryGetDate("missing", UseDefault, DateTime(2021, 5, 6, 7)), DateTime(2021, 5, 6));
    const std::pair<std::string, std::function<void()>> problems[] = {
        {"Key 'x' is not in dictionary", [&] { facts.TryGetBool("x", Throw, false); }},
        {"List for 'none' is empty or null", [&] { facts.TryGetListOfInt("none", Throw, {}); }},
        {"Dictionary value for 'r' is of type 'real', not of type 'integer'",
         [&] { facts.TryGetInt("r", Throw, 0); }},
    };
    for (const auto& [message, read] : problems) {
        try {
            read();
            // Reached when nothing was thrown, which would otherwise pass unnoticed.
            ADD_FAILURE() << message;
        } catch (const JsonError& error) {
            EXPECT_EQ(error.what(), message);
        }
    }
}

} // namespace
} // namespace vorpex

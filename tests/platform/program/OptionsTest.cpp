/*
 * Checks how command lines become options, and how a program's abilities limit them. Good
 * arguments must give a value, bad ones none and a logged reason. The second test compares two
 * programs that differ in their hooks, first by their help text and then by running the poorer
 * one.
 */
#include "platform/program/Options.h"

#include "platform/base/Log.h"
#include "platform/program/Program.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

TEST(ProgramOptions, AreReadOrRefusedWithAReason)
{
    const struct {
        std::vector<const char*> arguments;
        const char* message; // empty: fine
    } examples[] = {
        {{"--size", "1536x2048", "--set", "device.country=DE", "--shot", "a.png"}, ""},
        {{"--size", "1536"}, "--size needs a value as --help tells, not \"1536\""},
        {{"--size", "0x9"}, "--size needs"},
        {{"--set", "nothing"}, "--set needs"},
        {{"--shot"}, "--shot needs"},
        {{"--fast"}, "no option \"--fast\""},
    };
    for (const auto& example : examples) {
        LogCapture log;
        std::vector<const char*> arguments = example.arguments;
        // Parse gets a full argv, so a program name has to stand before the arguments under test.
        arguments.insert(arguments.begin(), "vorpex");
        const auto options = Options::Parse(static_cast<int>(arguments.size()), arguments.data());
        EXPECT_EQ(options.has_value(), *example.message == '\0');
        EXPECT_TRUE(log.Contains(example.message)) << log.Text();
    }
}

TEST(ProgramOptions, ThatAProgramLacksAreNeitherListedNorTaken)
{
    const Program plain{.title = "Plain"};
    // Both hooks are set here and missing in "plain"; the help must list the two options for this
    // program alone.
    const Program full{.loadTrialLevel = [](const std::string&) { return true; },
                       .playByItself = [](World&, const Options&) { return true; }};
    for (const char* option : {"--play", "--level"}) {
        SCOPED_TRACE(option);
        EXPECT_NE(Options::Help(full).find(option), std::string::npos);
        EXPECT_EQ(Options::Help(plain).find(option), std::string::npos);
        LogCapture log;
        const char* const arguments[] = {"plain", option, "1"};
        // The value "1" is given, so the refusal with exit code 2 can't be blamed on a missing
        // value.
        EXPECT_EQ(plain.Run(3, arguments), 2);
        EXPECT_TRUE(log.Contains("Plain ")) << log.Text();
    }
}

} // namespace
} // namespace vorpex

#include "platform/program/Options.h"

#include "platform/base/Log.h"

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
        arguments.insert(arguments.begin(), "vorpex");
        const auto options = Options::Parse(static_cast<int>(arguments.size()), arguments.data());
        EXPECT_EQ(options.has_value(), *example.message == '\0');
        EXPECT_TRUE(log.Contains(example.message)) << log.Text();
    }
}

} // namespace
} // namespace vorpex

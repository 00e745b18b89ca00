#pragma once

#include <optional>
#include <string>
#include <vector>

namespace vorpex
{

struct Program;

/// What the program was told on its command line.
struct Options {
    std::string scene; // in place of the program's first one
    std::string link;  // that opens the game
    std::string show;  // a template to look at in place of the game
    std::string level; // a level file to try out
    std::string shot;  // a picture to write before ending at once
    float shotSeconds = 0.5f;
    int levelsToPlay = 0;      // by itself, then end
    std::string pictureFolder; // for pictures of that
    struct Size {
        int width;
        int height;
    };
    std::optional<Size> size;
    std::string dataFolder;
    std::vector<std::string> settings; // "device.country=DE"
    bool wantsHelp = false;

    /// Nothing, and a message, for arguments that make no sense.
    static std::optional<Options> Parse(int count, const char* const* arguments);
    /// Lists the options that this program has.
    static std::string Help(const Program& program);
};

} // namespace vorpex

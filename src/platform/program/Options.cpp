/*
 * Turns the command line into an Options value and writes the help text for it. Parse looks each
 * name up in a table of setters, which store the value and return whether it is acceptable; the
 * first unknown name or refused value ends the parsing with a message. Help depends on what the
 * program offers, while Parse knows one set of options for all programs.
 */
#include "platform/program/Options.h"

#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/device/Screen.h"
#include "platform/program/Program.h"

#include <functional>
#include <map>

namespace vorpex
{

std::string Options::Help(const Program& program)
{
    std::string text = R"(Options:
  --show TEMPLATE   show a template of assets/templates instead of the game
  --shot FILE.png   write a picture and end
  --after SECONDS   let so much time pass before the picture (0.5)
  --size WxH        the screen's size in pixels, as 1080x2160
  --scene NAME      start with another scene of assets/scenes
)";
    if (!program.otherScenes.empty())
        text += "                    " + program.otherScenes + "\n";
    if (program.playByItself)
        text += R"(  --play LEVELS     win so many levels by itself, faster than life, and end
  --pictures FOLDER keep pictures of that
)";
    if (program.loadTrialLevel)
        text += "  --level FILE      try out a level: a new player gets it at once, as the first\n";
    // This ends without a full line, so that the options below can extend its last sentence, up to
    // "--show, --play, --level".
    text += R"(  --link ADDRESS    start as if by this link: vorpex://launch?...
  --set KEY=VALUE   change a setting, as device.country=DE; may be given several times
  --data FOLDER     keep saved games there; without it, none are kept with --show)";
    if (program.playByItself)
        text += ", --play";
    if (program.loadTrialLevel)
        text += ", --level";
    return text + "\n  --help            print this\n";
}

std::optional<Options> Options::Parse(int count, const char* const* arguments)
{
    Options options;
    // The setters refer to fields of the local `options`, so the table must not outlive this call.
    // Any text is accepted, and a repeated option replaces the earlier value.
    const auto keepIn = [](std::string& field) {
        return [&field](const std::string& value) {
            field = value;
            return true;
        };
    };
    const std::map<std::string, std::function<bool(const std::string&)>> withValue = {
        {"--show", keepIn(options.show)},
        {"--shot", keepIn(options.shot)},
        {"--scene", keepIn(options.scene)},
        {"--level",
         [&](const std::string& value) {
             options.level = value;
             // This and --scene write the same field, so whichever comes later on the command line
             // decides the scene.
             options.scene = "Main";
             return true;
         }},
        {"--link", keepIn(options.link)},
        {"--data", keepIn(options.dataFolder)},
        {"--pictures", keepIn(options.pictureFolder)},
        {"--play",
         [&](const std::string& value) {
             // Text that isn't a number becomes 0 and is refused together with zero and negative
             // counts.
             options.levelsToPlay = ParseInt(value).value_or(0);
             return options.levelsToPlay > 0;
         }},
        {"--set",
         [&](const std::string& value) {
             options.settings.push_back(value);
             return value.find('=') != value.npos;
         }},
        {"--after",
         [&](const std::string& value) {
             const auto seconds = ParseReal(value);
             options.shotSeconds = static_cast<float>(seconds.value_or(0));
             return seconds && *seconds >= 0;
         }},
        {"--size",
         [&](const std::string& value) {
             const std::size_t cross = value.find('x');
             const auto width = ParseInt(value.substr(0, cross));
             // Without an "x", `cross + 1` would wrap around to 0 and read the width's text again:
             // "900" would pass for 900x900.
             const auto height = ParseInt(cross == value.npos ? "" : value.substr(cross + 1));
             if (!width || !height || !Screen::IsPossibleSize(*width, *height))
                 return false;
             options.size = {*width, *height};
             return true;
         }},
    };
    for (int i = 1; i < count; ++i) {
        const std::string name = arguments[i];
        if (name == "--help") {
            // Parsing goes on, so a mistake in a later argument still gives a message and no
            // options.
            options.wantsHelp = true;
            continue;
        }
        const auto option = withValue.find(name);
        if (option == withValue.end()) {
            LogError("There is no option \"" + name + "\"; --help lists them.");
            return std::nullopt;
        }
        // The next argument is taken as the value whatever it looks like: "--show --help" asks for
        // a template named "--help". When nothing follows, `i` equals `count`, and the message
        // leaves out the value.
        if (++i == count || !option->second(arguments[i])) {
            LogError(name + " needs a value as --help tells" +
                     (i < count ? ", not \"" + std::string(arguments[i]) + "\"." : "."));
            return std::nullopt;
        }
    }
    return options;
}

} // namespace vorpex

// Makes the game's sounds from their recipes when the project is built:
//     soundmaker SOURCE TARGET          all sounds of SOURCE/*.json to TARGET/FILE/NAME.wav
//     soundmaker --music SOURCE TARGET  one piece, with the instruments beside its folder
//     soundmaker --list SOURCE          length, peak and loudness of each sound
#include "soundmaker/Recipes.h"

#include "platform/base/Files.h"

#include <algorithm>
#include <cstdio>
#include <exception>
#include <string>
#include <vector>

using namespace vorpex;

namespace
{

// Puts the file's path before the parser's message, because main prints nothing but the message of
// an exception.
Json ReadRecipes(const Path& file)
{
    const std::string text = ReadFileOrThrow(file);
    try {
        return Json::Parse(text, Json::Comments::Allowed);
    } catch (const JsonError& error) {
        throw std::runtime_error(file.string() + ": " + error.what());
    }
}

Instruments InstrumentsIn(const Path& folder)
{
    return ReadInstruments(ReadRecipes(folder / "instruments.json"), "instruments.json");
}

// Creates the folders first, since a sound's name may hold one. A failed write comes back as a
// value and is thrown here, so that main ends with 1.
void Write(const Path& file, const Track& track)
{
    std::filesystem::create_directories(file.parent_path());
    if (const FileResult result = WriteFileAtomically(file, track.ToWav(), Readers::Everyone); !result)
        throw std::runtime_error(result.message);
}

// Hands over sounds as they are made instead of gathering them. A mistake in a later recipe
// therefore ends the run after earlier sounds have been visited, and when writing, those files
// stay.
template <class Visit> void MakeSounds(const Path& source, const Visit& visit)
{
    const Instruments instruments = InstrumentsIn(source);
    std::vector<Path> files;
    // The instruments lie in the same folder but are no sounds, so their file is passed over.
    for (const auto& entry : std::filesystem::directory_iterator(source))
        if (entry.path().extension() == ".json" && entry.path().stem() != "instruments")
            files.push_back(entry.path());
    // A directory lists its entries in no set order; sorting keeps the order of the output the
    // same from run to run.
    std::sort(files.begin(), files.end());
    for (const Path& file : files) {
        const Json recipes = ReadRecipes(file);
        if (!recipes.AsObject())
            throw std::runtime_error(file.string() + " must hold sounds by name.");
        // The recipe "pop" in ui.json is made under the name "ui/pop".
        for (const auto& [name, recipe] : *recipes.AsObject())
            for (const FinishedSound& sound :
                 MakeSound(file.stem().string() + "/" + name, recipe, instruments))
                visit(sound);
    }
}

// A silent track shows a peak of -180 dB and a loudness of about -120.7, the lower bounds of the
// two measures.
void PrintFacts(const FinishedSound& sound)
{
    std::printf("%-40s %6.2f s  peak %5.1f dB  loudness %5.1f\n", sound.name.c_str(), sound.track.Seconds(),
                ToDecibels(sound.track.Peak()), sound.track.Loudness());
}

} // namespace

// Returns 0 on success, 1 after an exception and 2 for arguments that fit no form.
int main(int count, char** values)
{
    const std::vector<std::string> arguments(values + 1, values + count);
    try {
        if (arguments.size() == 3 && arguments[0] == "--music") {
            const Path score = arguments[1];
            // For game/music/theme.json the instruments come from game/instruments.json, and the
            // piece is named "theme".
            const Instruments instruments = InstrumentsIn(score.parent_path().parent_path());
            Write(arguments[2], MakeMusic(score.stem().string(), ReadRecipes(score), instruments));
        } else if (arguments.size() == 2 && arguments[0] == "--list") {
            // Has to be asked before the plain form, which also takes two arguments and would read
            // "--list" as a folder.
            MakeSounds(arguments[1], &PrintFacts);
        } else if (arguments.size() == 2) {
            MakeSounds(arguments[0], [&](const FinishedSound& sound) {
                Write(Path(arguments[1]) / (sound.name + ".wav"), sound.track);
            });
        } else {
            std::fputs("soundmaker SOURCE TARGET | --music SOURCE TARGET | --list SOURCE\n", stderr);
            return 2;
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    return 0;
}

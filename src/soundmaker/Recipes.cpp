/*
 * Builds finished tracks from JSON: short sounds from written notes, and music from parts made of
 * bars. Both look up their instruments by name, add the notes to a Track and pass it to Finish for
 * the effects, the end and the loudness. Seeds come from names and texts, so an unchanged recipe
 * draws the same random numbers again. Mistakes that are found throw std::runtime_error with the
 * place, and no track is returned.
 */
#include "soundmaker/Recipes.h"

#include "platform/base/Numbers.h"
#include "platform/base/Random.h"
#include "platform/base/Ranges.h"
#include "platform/base/Text.h"

#include <algorithm>
#include <stdexcept>

namespace vorpex
{
namespace
{

constexpr float HIGHEST_PEAK = -1.5f; // decibels; conversions may add a little
constexpr std::size_t BARS_PER_SECTION = 8;

/// The same for the same text in each build.
std::uint64_t SeedOf(const std::string& text)
{
    std::uint64_t seed = 14'695'981'039'346'656'037u;
    for (const unsigned char letter : text)
        seed = (seed ^ letter) * 1'099'511'628'211u;
    return seed;
}

const Instrument& Find(const Instruments& instruments, const std::string& name, const std::string& place)
{
    const auto found = instruments.find(name);
    if (found == instruments.end())
        throw std::runtime_error(place + ": there is no instrument \"" + name + "\".");
    return found->second;
}

std::vector<std::string> Words(const std::string& text)
{
    std::vector<std::string> words = Split(text, ' ');
    // Several spaces in a row would otherwise leave empty words, which would count as slots in a
    // bar.
    std::erase(words, "");
    return words;
}

// Refusing unknown names turns a misspelt member into an error instead of a silently used default.
void CheckMembers(const Json& json, std::initializer_list<std::string_view> known, const std::string& place)
{
    const JsonObject* members = json.AsObject();
    if (!members)
        throw std::runtime_error(place + " must be an object.");
    for (const auto& [name, value] : *members)
        if (!Contains(known, name))
            throw std::runtime_error(place + ": unknown member \"" + name + "\".");
}

// Never returns an empty list, so callers may use front, back and the remainder by its size.
const JsonArray& List(const Json& json, const std::string& place)
{
    const JsonArray* list = json.AsArray();
    if (!list || list->empty())
        throw std::runtime_error(place + " must be a list.");
    return *list;
}

// Reads "0.25 bell C5 0.4s -6": an optional start in seconds, the instrument, the pitch, then a
// length ending in s and a volume in decibels, in either order and both optional.
void PlayWrittenNote(const std::string& text, float lead, float steps, const Instruments& instruments,
                     const std::string& place, Track& track)
{
    std::vector<std::string> words = Words(text);
    Note note;
    note.start = lead;
    if (!words.empty()) {
        if (const auto start = ParseReal(words.front())) {
            note.start += static_cast<float>(*start);
            words.erase(words.begin());
        }
    }
    // A start may be negative as far as the lead allows: with a lead of 0.1, "-0.05" begins at
    // 0.05.
    if (note.start < 0)
        throw std::runtime_error(place + ": \"" + text + "\" starts before the lead.");
    if (words.size() < 2)
        throw std::runtime_error(place + ": \"" + text + "\" lacks an instrument or a pitch.");
    note.pitch = PitchOf(words[1], place) + steps;
    for (std::size_t i = 2; i < words.size(); ++i) {
        const bool isLength = words[i].ends_with('s');
        const auto number = ParseReal(std::string_view(words[i]).substr(0, words[i].size() - isLength));
        if (!number)
            throw std::runtime_error(place + ": can't read \"" + words[i] + "\" in \"" + text + "\".");
        (isLength ? note.length : note.volume) = static_cast<float>(*number);
    }
    // The seed leaves out the steps, so all sounds of a series draw the same random numbers for
    // this note.
    Find(instruments, words[0], place).Play(note, SeedOf(place + text), track);
}

// The order matters: the effects and the cut change the loudness, so it is measured after them,
// and the peak is checked last because the loudness step moves it.
void Finish(Track& track, const Json& recipe, const std::string& place)
{
    if (!recipe["drive"].IsNull())
        track.Drive(recipe["drive"].FloatOr(0));
    if (!recipe["echo"].IsNull()) {
        const JsonArray& echo = List(recipe["echo"], place + ".echo");
        // A list of one number serves as both front and back.
        track.AddEcho(echo.front().FloatOr(0.2f), std::clamp(echo.back().FloatOr(0.3f), 0.0f, 0.8f));
    }
    if (!recipe["room"].IsNull()) {
        const JsonArray& room = List(recipe["room"], place + ".room");
        track.AddRoom(std::clamp(room.front().FloatOr(0.5f), 0.0f, 1.0f), room.back().FloatOr(0.3f));
    }
    if (const float loop = recipe["loop"].FloatOr(0); loop > 0)
        track.Wrap(loop);
    else
        track.Trim();
    track.Amplify(recipe["loudness"].FloatOr(-22) - track.Loudness());
    // Only ever lowers: a peak of 0.5 decibels is taken down by 2, while one of -6 stays. A sound
    // with high peaks may thus end up quieter than its loudness asks.
    track.Amplify(std::min(HIGHEST_PEAK - ToDecibels(track.Peak()), 0.0f));
}

} // namespace

Instruments ReadInstruments(const Json& file, const std::string& place)
{
    const JsonObject* members = file.AsObject();
    if (!members)
        throw std::runtime_error(place + " must hold instruments by name.");
    Instruments instruments;
    for (const auto& [name, layers] : *members)
        instruments.emplace(name, Instrument::FromJson(layers, place + ": " + name));
    return instruments;
}

std::vector<FinishedSound> MakeSound(const std::string& name, const Json& recipe,
                                     const Instruments& instruments)
{
    CheckMembers(recipe, {"notes", "lead", "steps", "loudness", "drive", "room", "echo", "loop"}, name);
    const JsonArray single{0};
    // Without "steps" the one sound keeps its plain name. With "steps": [0, 2], "click" becomes
    // "click1" and "click2", the second two semitones higher.
    const bool isSeries = !recipe["steps"].IsNull();
    const JsonArray& steps = isSeries ? List(recipe["steps"], name + ".steps") : single;

    std::vector<FinishedSound> sounds;
    for (const Json& step : steps) {
        Track track;
        for (const Json& note : List(recipe["notes"], name + ".notes"))
            PlayWrittenNote(note.TextOr(""), recipe["lead"].FloatOr(0), step.FloatOr(0), instruments, name,
                            track);
        Finish(track, recipe, name);
        sounds.push_back({name + (isSeries ? std::to_string(sounds.size() + 1) : ""), std::move(track)});
    }
    return sounds;
}

Track MakeMusic(const std::string& name, const Json& score, const Instruments& instruments)
{
    CheckMembers(score, {"beatsPerMinute", "beatsPerBar", "parts", "loudness", "drive", "room", "echo"},
                 name);
    // At 80 beats per minute and 4 beats per bar, 60 / 80 * 4 = 3 seconds.
    const float barSeconds = 60 / score["beatsPerMinute"].FloatOr(80) * score["beatsPerBar"].FloatOr(4);
    const JsonArray& parts = List(score["parts"], name + ".parts");
    std::size_t numBars = 0;
    // The longest part sets the length, and shorter ones repeat. "A.A" in sections asks for 3 * 8
    // = 24 bars. List also makes sure here that each part has bars, on which the loop below
    // relies.
    for (const Json& part : parts)
        numBars = std::max({numBars, List(part["bars"], name + ".parts.bars").size(),
                            part["sections"].TextOr("").size() * BARS_PER_SECTION});

    Track track;
    // One generator serves all parts in turn, so a change in one part also shifts the chance
    // values of those after it.
    Random random(SeedOf(name));
    for (const Json& part : parts) {
        CheckMembers(part, {"instrument", "volume", "pan", "sections", "bars"}, name + ".parts");
        const Instrument& instrument = Find(instruments, part["instrument"].TextOr(""), name);
        const JsonArray& bars = *part["bars"].AsArray();
        const std::string sections = part["sections"].TextOr("");
        // Notes wait here until the next note or rest, because a "-" can still lengthen them and
        // Play needs the final length.
        std::vector<Note> ringing; // may still be held
        const auto playRinging = [&] {
            for (const Note& note : ringing)
                instrument.Play(note, random.Next(), track);
            ringing.clear();
        };
        for (std::size_t bar = 0; bar < numBars; ++bar) {
            const bool isHeard =
                sections.empty() || sections[bar / BARS_PER_SECTION % sections.size()] != '.';
            // The bar counts from the start of the music, so a silent section doesn't shift the
            // pattern. Its "." is a rest, which also ends held notes.
            const std::vector<std::string> slots = Words(isHeard ? bars[bar % bars.size()].TextOr("") : ".");
            for (std::size_t slot = 0; slot < slots.size(); ++slot) {
                // The words of a bar share it evenly. In 3 seconds, "C4 - E4 ." gives slots of
                // 0.75, so C4 lasts 1.5 and E4 0.75.
                const float slotSeconds = barSeconds / float(slots.size());
                if (slots[slot] == "-") {
                    for (Note& note : ringing)
                        note.length += slotSeconds;
                    continue;
                }
                playRinging();
                if (slots[slot] == ".")
                    continue;
                // Up to 12 ms late, as a person plays.
                const float start =
                    float(bar) * barSeconds + float(slot) * slotSeconds + random.Range(0.0f, 0.012f);
                const float accent = slot == 0 ? 1.0f : random.Range(-2.5f, 0.0f);
                // Start and accent are drawn once per slot, so the notes of a chord such as
                // "C4+E4" begin together.
                for (const std::string& pitch : Split(slots[slot], '+'))
                    ringing.push_back({PitchOf(pitch, name), start, slotSeconds,
                                       part["volume"].FloatOr(0) + accent, part["pan"].FloatOr(0)});
            }
        }
        // Plays what the last bar still holds.
        playRinging();
    }
    // A copy, since the score is const. Its loop of exactly numBars bars makes Finish wrap the
    // track instead of trimming it.
    JsonObject finish = *score.AsObject();
    finish["loop"] = float(numBars) * barSeconds;
    Finish(track, finish, name);
    return track;
}

} // namespace vorpex

// Sounds and music written as text.
#pragma once

#include "soundmaker/Instrument.h"

#include <map>
#include <string>
#include <vector>

namespace vorpex
{

using Instruments = std::map<std::string, Instrument>;

/// `{ "glass": [layers…], … }`. All readers throw std::runtime_error that names the place of a mistake.
Instruments ReadInstruments(const Json& file, const std::string& place);

struct FinishedSound {
    std::string name;
    Track track;
};

/// One sound, or several that differ in pitch and are numbered from 1:
///     "pop": { "notes": ["bubble C5", "0.05 glass E5 -6"], "steps": [0, 2, 4], "loudness": -24 }
/// A note is START INSTRUMENT PITCH VOLUME LENGTH, of which START (seconds), VOLUME (decibels) and LENGTH
/// ("0.5s") may be absent. `steps` are semitones. `room` and `echo` are [size, volume] and [seconds, volume].
/// `lead` (seconds) puts off all notes, for a bubble that swells before it bursts; some may START before 0
/// then. `drive` (decibels, 3 to 12) makes a sound fuller. `loop` is the length in seconds of a sound that
/// repeats.
std::vector<FinishedSound> MakeSound(const std::string& name, const Json& recipe,
                                     const Instruments& instruments);

/// A piece of music that repeats without a seam. Each part has an instrument and bars; the notes of a bar
/// share its time evenly: "C4 E4 . G4" with "." for a rest, "-" to hold the note before, "C4+E4" for a chord.
/// Shorter parts start over until the longest ends. `sections` tells which eights of bars a part takes part
/// in: "x.x" rests in the second.
Track MakeMusic(const std::string& name, const Json& score, const Instruments& instruments);

} // namespace vorpex

// How one note sounds.
#pragma once

#include "platform/base/Json.h"
#include "soundmaker/Track.h"

#include <cstdint>
#include <string>
#include <vector>

namespace vorpex
{

/// A value that moves from one to another and stays there.
struct Slide {
    float from = 0;
    float to = 0;
    float seconds = 0;
    float At(float time) const;
};

/// One wave with its envelope and filter. Instruments are a few of them on top of each other.
struct Layer {
    enum class Wave { Sine, Triangle, Saw, Noise };
    Wave wave = Wave::Sine;
    float pitch = 0;   // semitones above the note
    Slide bend;        // semitones on top, moving
    float vibrato = 0; // semitones, five times a second
    float volume = 0;  // decibels
    float delay = 0;   // seconds after the note's start
    float attack = 0.002f;
    float decay = 0; // seconds until it is gone by itself; 0 holds it as long as the note
    float release = 0.05f;
    float shineRatio = 0; // a second wave of this ratio bends the first, which makes bells
    float shine = 0;      // how much at the start
    float shineDecay = 0.2f;
    Slide lowpass;       // hertz; 0 for none
    Slide band;          // keeps what lies around these hertz; 0 for none
    float bandWidth = 1; // octaves
    float highpass = 0;
    int voices = 1;   // slightly detuned copies, spread from left to right
    float detune = 8; // cents between the outermost
    float pan = 0;    // -1 left, 1 right
};

struct Note {
    float pitch = 69; // 69 is A4, one for each semitone
    float start = 0;  // seconds
    float length = 0.2f;
    float volume = 0; // decibels
    float pan = 0;
};

class Instrument
{
public:
    /// Throws std::runtime_error that names the place of a mistake.
    static Instrument FromJson(const Json& json, const std::string& place);

    /// Adds the note to the track. Noise is drawn from the seed, so each build makes the same sound.
    void Play(const Note& note, std::uint64_t seed, Track& track) const;

private:
    std::vector<Layer> layers;
};

/// "C4", "F#5", "Bb2"; throws std::runtime_error for anything else.
float PitchOf(const std::string& name, const std::string& place);

} // namespace vorpex

#pragma once

#include <string_view>
#include <vector>

namespace Tools::Sounds {

// The number of a note in half steps. 69 is the A with 440 Hz.
using Pitch = int;

float Frequency(Pitch pitch);

// Reads notes such as "F#5" or "Bb3". Throws std::runtime_error if the text is not a note.
Pitch ReadPitch(std::string_view text);

// A chord such as "Dm7", "Bbmaj7" or "C/E".
struct Chord {
    // Half steps above C, from 0 to 11.
    int bass = 0;
    int root = 0;
    // Half steps above the root.
    std::vector<int> tones;

    static Chord Read(std::string_view text);

    // A tone of the chord. 1 is the root, and higher numbers are the tones above it, in the next octaves too. 0 is the
    // bass. Root and bass lie between the G below the octave's C and the F# above it, so that all chords have a similar
    // pitch.
    Pitch Tone(int number, int octave) const;

    // Like Tone, but moved into one fixed octave, so that the pitch changes little from chord to chord.
    Pitch CloseTone(int number, int octave) const;
};

}

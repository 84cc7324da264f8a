#pragma once

#include <string_view>
#include <vector>

namespace Tools::Sounds {

// Notes are counted in half steps; 69 is the A of 440 Hz.
using Pitch = int;

float Frequency(Pitch pitch);

// "F#5", "Bb3". Throws std::runtime_error when it is none.
Pitch ReadPitch(std::string_view text);

// What sounds together: "Dm7", "Bbmaj7", "C/E".
struct Chord {
    // Half steps above C, from 0 to 11.
    int bass = 0;
    int root = 0;
    // Half steps above the root.
    std::vector<int> tones;

    static Chord Read(std::string_view text);

    // The tones from the root upwards, counted from 1; after the last they go on an octave higher. 0 is the bass. Roots
    // lie around the C of the octave, from the G below it, so that no chord stands out.
    Pitch Tone(int number, int octave) const;

    // The same, but all within one octave: tones played together move little from chord to chord.
    Pitch CloseTone(int number, int octave) const;
};

}

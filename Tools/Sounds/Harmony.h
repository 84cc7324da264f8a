#pragma once

#include <string_view>
#include <vector>

namespace Tools::Sounds {

// The MIDI number of a note, which grows by 1 with each half step. 69 is the A with 440 Hz.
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

    // Tone 0 is the bass, tone 1 the root. The next numbers are the other tones of the chord. After the last one, the
    // chord repeats an octave higher. The bass and the root are at most half an octave from the C of `octave`, so that
    // all chords have a similar pitch.
    Pitch Tone(int number, int octave) const;

    // Like Tone, but moved into the octave that begins at the G below the C of `octave`. So the pitch changes little
    // from chord to chord.
    Pitch CloseTone(int number, int octave) const;
};

}

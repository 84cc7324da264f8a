#pragma once

#include <string>
#include <vector>

// This tool makes all sounds of the game from recipes; see Assets/Sounds/README.md.
namespace Tools::Sounds {

constexpr int sampleRate = 48000;

// Samples from -1 to 1, one channel.
using Samples = std::vector<float>;

// How a note sounds: a sum of sine waves and bands of noise, each with its own decay.
struct Instrument {
    struct Part {
        bool isNoise = false;
        // Frequency of the part, relative to the note's.
        float ratio = 1;
        float loudness = 1;
        // Seconds until the part is inaudible.
        float decay = 0.5f;
        // Width of a band of noise, as a fraction of its frequency.
        float width = 1;
    };

    // Seconds from the start of the note to its full loudness.
    float attack = 0.002f;
    // Seconds from the end of the note to silence. 0: the end of the note is ignored, and the sound fades by `decay`
    // alone, like a drum or a plucked string.
    float release = 0;
    std::vector<Part> parts;
};

struct Note {
    // In seconds. `start` is counted from the first sample.
    float start = 0;
    float length = 0;
    // In hertz. The note slides from the first frequency to the second within `length`. Without a length, it keeps the
    // first.
    float frequency = 440;
    float lastFrequency = 440;
    float loudness = 1;
};

// Adds a note to the samples. A note that reaches the end of the samples continues at their start, as a loop needs it.
void Play(const Instrument& instrument, const Note& note, Samples& samples);

// A loop is played again and again, so the echo of its end is added to its beginning.
enum class Ending { Silence, Loop };

// Adds the echo of a room. `amount` is from 0 to 1, and the echo lasts `seconds`.
void AddReverb(Samples& samples, float amount, float seconds, Ending ending);

// How loud the loudest 1/20 second seems to a listener, who hears low and very high notes less.
float Loudness(const Samples& samples);

}

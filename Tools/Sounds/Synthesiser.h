#pragma once

#include <string>
#include <vector>

// Makes every sound of the game from recipes: see Assets/Sounds/README.md.
namespace Tools::Sounds {

constexpr int sampleRate = 48000;

// Samples from -1 to 1, one channel.
using Samples = std::vector<float>;

// What rings when a note is played: sines and bands of noise, each dying away in its own time.
struct Instrument {
    struct Part {
        bool isNoise = false;
        // Times the frequency of the note.
        float ratio = 1;
        float loudness = 1;
        // Seconds until it can't be heard any more.
        float decay = 0.5f;
        // How wide a band of noise is, as a part of its frequency.
        float width = 1;
    };

    // Seconds until it has come up.
    float attack = 0.002f;
    // Seconds to fall silent after the end of the note; 0 for what is struck or plucked and rings as long as it likes.
    float release = 0;
    std::vector<Part> parts;
};

struct Note {
    // Seconds.
    float start = 0;
    float length = 0;
    // Hertz; slides from the first to the second during its length.
    float frequency = 440;
    float lastFrequency = 440;
    float loudness = 1;
};

// Adds the note. What lasts beyond the end of the samples begins again at their start, as it must in a loop.
void Play(const Instrument& instrument, const Note& note, Samples& samples);

// The echo of a room, `amount` from 0 to 1, which is gone after `seconds`. A loop hears its own end at the beginning.
enum class Ending { Silence, Loop };
void AddRoom(Samples& samples, float amount, float seconds, Ending ending);

// How loud the loudest twentieth of a second seems to an ear, which hears low and very high notes less.
float Loudness(const Samples& samples);

}

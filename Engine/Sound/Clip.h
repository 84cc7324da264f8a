#pragma once

#include <cstdint>
#include <filesystem>
#include <vector>

namespace Engine::Sound {

// All clips and speakers have this sample rate and one channel.
constexpr int samplesPerSecond = 48000;

// A sound or a piece of music in memory.
struct Clip {
    std::vector<std::int16_t> samples;

    // Reads a WAV file of any kind. Throws std::runtime_error, naming the file, when that fails.
    static Clip Read(const std::filesystem::path& file);
};

}

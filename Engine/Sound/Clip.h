#pragma once

#include <cstdint>
#include <filesystem>
#include <span>
#include <vector>

#include "Engine/Sound/Adpcm.h"

namespace Engine::Sound {

// All clips and speakers have this sample rate and one channel.
constexpr int samplesPerSecond = 48000;

struct Clip {
    std::vector<std::int16_t> samples;

    // Music that the build has packed stays packed in memory, which takes a quarter of the space. `samples` is then
    // empty.
    std::vector<Adpcm::Block> packed;
    std::size_t packedLength = 0;  // number of samples in `packed`

    // Reads a WAV file of any kind. Throws std::runtime_error, naming the file, when that fails.
    static Clip Read(const std::filesystem::path& file);

    std::size_t Length() const { return packed.empty() ? samples.size() : packedLength; }
    // Returns the samples from `position` on. For a packed clip, unpacks one block into `room` and returns the samples
    // up to the end of that block.
    std::span<const std::int16_t> From(std::size_t position, Adpcm::Samples& room) const;
};

}

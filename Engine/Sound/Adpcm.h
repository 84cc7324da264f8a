#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstdint>
#include <cstdlib>

namespace Engine::Sound {

// IMA ADPCM stores a sample in 4 bits: its difference from the previous sample, in steps that are larger while the
// signal changes fast.
class Adpcm {
public:
    // Each block stores its first sample in full, so it can be unpacked without the blocks before it.
    static constexpr std::size_t samplesInBlock = 2041, bytesInBlock = 1024;
    using Samples = std::array<std::int16_t, samplesInBlock>;
    using Block = std::array<std::uint8_t, bytesInBlock>;

    Block Pack(const Samples& samples) {
        m_value = samples[0];
        Block block{static_cast<std::uint8_t>(m_value), static_cast<std::uint8_t>(m_value >> 8),
                    static_cast<std::uint8_t>(m_step)};
        for (std::size_t i = 1; i < samplesInBlock; i += 2) {
            const int low = Pack(samples[i]);
            block[4 + i / 2] = static_cast<std::uint8_t>(low | Pack(samples[i + 1]) << 4);
        }
        return block;
    }

    void Unpack(const Block& block, Samples& samples) {
        samples[0] = static_cast<std::int16_t>(block[0] | block[1] << 8);
        m_value = samples[0];
        m_step = std::min<int>(block[2], std::size(steps) - 1);
        for (std::size_t i = 1; i < samplesInBlock; i += 2) {
            samples[i] = Unpack(block[4 + i / 2] & 15);
            samples[i + 1] = Unpack(block[4 + i / 2] >> 4);
        }
    }

private:
    static constexpr int steps[] = {7,     8,     9,     10,    11,    12,    13,    14,    16,    17,    19,   21,    23,
                                    25,    28,    31,    34,    37,    41,    45,    50,    55,    60,    66,   73,    80,
                                    88,    97,    107,   118,   130,   143,   157,   173,   190,   209,   230,  253,   279,
                                    307,   337,   371,   408,   449,   494,   544,   598,   658,   724,   796,  876,   963,
                                    1060,  1166,  1282,  1411,  1552,  1707,  1878,  2066,  2272,  2499,  2749, 3024,  3327,
                                    3660,  4026,  4428,  4871,  5358,  5894,  6484,  7132,  7845,  8630,  9493, 10442, 11487,
                                    12635, 13899, 15289, 16818, 18500, 20350, 22385, 24623, 27086, 29794, 32767};

    int Pack(int sample) {
        const int way = sample - m_value;
        const int bits = std::min(7, std::abs(way) * 4 / steps[m_step]) | (way < 0 ? 8 : 0);
        // Sets `m_value` to the value that the decoder will have, so that rounding errors do not add up.
        Unpack(bits);
        return bits;
    }

    std::int16_t Unpack(int bits) {
        static constexpr int changes[] = {-1, -1, -1, -1, 2, 4, 6, 8};
        const int step = steps[m_step];
        const int way = (step >> 3) + (bits & 4 ? step : 0) + (bits & 2 ? step >> 1 : 0) + (bits & 1 ? step >> 2 : 0);
        m_value = std::clamp(bits & 8 ? m_value - way : m_value + way, -32768, 32767);
        m_step = std::clamp(m_step + changes[bits & 7], 0, 88);
        return static_cast<std::int16_t>(m_value);
    }

    int m_value = 0;
    int m_step = 0;
};

struct AdpcmHeader {
    std::array<char, 4> riff{'R', 'I', 'F', 'F'};
    std::uint32_t fileSize = 0;  // without `riff` and `fileSize`
    std::array<char, 8> wave{'W', 'A', 'V', 'E', 'f', 'm', 't', ' '};
    std::uint32_t formatSize = 20;
    std::uint16_t format = 0x11, channels = 1;
    std::uint32_t samplesPerSecond = 0, bytesPerSecond = 0;
    std::uint16_t bytesInBlock = Adpcm::bytesInBlock, bitsInSample = 4, extraSize = 2,
                  samplesInBlock = Adpcm::samplesInBlock;
    std::array<char, 4> fact{'f', 'a', 'c', 't'};
    std::uint32_t factSize = 4, samples = 0;
    std::array<char, 4> data{'d', 'a', 't', 'a'};
    std::uint32_t dataSize = 0;

    AdpcmHeader() = default;
    AdpcmHeader(std::uint32_t rate, std::uint32_t length)
        : samplesPerSecond(rate), bytesPerSecond(rate * Adpcm::bytesInBlock / Adpcm::samplesInBlock), samples(length),
          dataSize((length + Adpcm::samplesInBlock - 1) / Adpcm::samplesInBlock * Adpcm::bytesInBlock) {
        fileSize = dataSize + sizeof(AdpcmHeader) - 8;
    }
    bool operator==(const AdpcmHeader&) const = default;
};
static_assert(sizeof(AdpcmHeader) == 60);

}

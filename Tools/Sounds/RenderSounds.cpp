// render-sounds INSTRUMENTS RECIPE FOLDER: renders a file of effects or a piece of music, and writes a WAV file for each
// sound into FOLDER.

#include "Tools/Sounds/Recipes.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <exception>
#include <fstream>
#include <stdexcept>
#include <string>
#include <vector>

namespace {

using Tools::Sounds::Sound;

template <class Number>
void Put(std::ostream& file, Number number) {
    file.write(reinterpret_cast<const char*>(&number), sizeof number);
}

// Encodes 16-bit samples as IMA ADPCM, with 4 bits a sample. The noise that this adds is 40 dB below the music.
class Packer {
public:
    static constexpr std::uint16_t samplesInBlock = 2041, bytesInBlock = 1024;

    std::string Pack(const std::vector<std::int16_t>& samples) {
        std::string packed;
        for (std::size_t first = 0; first < samples.size(); first += samplesInBlock) {
            const auto at = [&](std::size_t i) { return samples[std::min(first + i, samples.size() - 1)]; };
            m_value = at(0);
            packed += {static_cast<char>(m_value), static_cast<char>(m_value >> 8), static_cast<char>(m_step), 0};
            for (std::size_t i = 1; i < samplesInBlock; i += 2) {
                const int low = PackSample(at(i));
                packed += static_cast<char>(low | PackSample(at(i + 1)) << 4);
            }
        }
        return packed;
    }

private:
    int PackSample(int sample) {
        static constexpr int steps[] = {
            7,    8,     9,     10,    11,    12,    13,    14,    16,    17,    19,    21,    23,    25,   28,
            31,   34,    37,    41,    45,    50,    55,    60,    66,    73,    80,    88,    97,    107,  118,
            130,  143,   157,   173,   190,   209,   230,   253,   279,   307,   337,   371,   408,   449,  494,
            544,  598,   658,   724,   796,   876,   963,   1060,  1166,  1282,  1411,  1552,  1707,  1878, 2066,
            2272, 2499,  2749,  3024,  3327,  3660,  4026,  4428,  4871,  5358,  5894,  6484,  7132,  7845, 8630,
            9493, 10442, 11487, 12635, 13899, 15289, 16818, 18500, 20350, 22385, 24623, 27086, 29794, 32767};
        static constexpr int changes[] = {-1, -1, -1, -1, 2, 4, 6, 8};
        const int step = steps[m_step], way = sample - m_value;
        const int size = std::min(7, std::abs(way) * 4 / step);
        // Continues with the value that the decoder will have, so that rounding errors do not add up.
        const int length = (step >> 3) + (size & 4 ? step : 0) + (size & 2 ? step >> 1 : 0) + (size & 1 ? step >> 2 : 0);
        m_value = std::clamp(way < 0 ? m_value - length : m_value + length, -32768, 32767);
        m_step = std::clamp(m_step + changes[size], 0, 88);
        return way < 0 ? size | 8 : size;
    }

    int m_value = 0;
    int m_step = 0;
};

void WriteWav(const Sound& sound, const std::filesystem::path& path, bool isPacked) {
    std::vector<std::int16_t> samples;
    for (const float sample : sound.samples) samples.push_back(static_cast<std::int16_t>(std::lround(sample * 32767)));
    const std::string data =
        isPacked ? Packer().Pack(samples) : std::string(reinterpret_cast<const char*>(samples.data()), samples.size() * 2);
    constexpr std::uint32_t rate = Tools::Sounds::sampleRate;
    std::ofstream file(path, std::ios::binary);
    file << "RIFF";
    Put(file, static_cast<std::uint32_t>(data.size() + (isPacked ? 52 : 36)));
    file << "WAVEfmt ";
    Put(file, std::uint32_t{isPacked ? 20u : 16u});
    Put(file, std::uint16_t{isPacked ? std::uint16_t{0x11} : std::uint16_t{1}});
    Put(file, std::uint16_t{1});
    Put(file, rate);
    Put(file, isPacked ? rate * Packer::bytesInBlock / Packer::samplesInBlock : rate * 2);
    Put(file, isPacked ? Packer::bytesInBlock : std::uint16_t{2});
    Put(file, isPacked ? std::uint16_t{4} : std::uint16_t{16});
    if (isPacked) {
        Put(file, std::uint16_t{2});
        Put(file, Packer::samplesInBlock);
        file << "fact";
        Put(file, std::uint32_t{4});
        Put(file, static_cast<std::uint32_t>(samples.size()));
    }
    file << "data";
    Put(file, static_cast<std::uint32_t>(data.size()));
    file << data;
    if (!file.flush()) throw std::runtime_error(path.string() + ": could not be written");
}

}

int main(int count, char** arguments) {
    if (count != 4) {
        std::fputs("Usage: render-sounds INSTRUMENTS RECIPE FOLDER\n", stderr);
        return 2;
    }
    try {
        const Tools::Sounds::Recipes recipes(arguments[1]);
        const std::filesystem::path recipe = arguments[2], folder = arguments[3];
        if (recipe.parent_path().filename() == "Music") {
            const Sound music = recipes.PlayMusic(recipe);
            WriteWav(music, folder / (music.name + ".wav"), true);
        } else {
            for (const Sound& sound : recipes.PlayEffects(recipe)) WriteWav(sound, folder / (sound.name + ".wav"), false);
        }
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}

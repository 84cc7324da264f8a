// render-sounds INSTRUMENTS RECIPE FOLDER: renders the sounds that the file RECIPE describes, with the instruments from
// the file INSTRUMENTS. Writes each sound into FOLDER as a WAV file. A recipe in a folder "Music" is a piece of music.

#include "Engine/Sound/Adpcm.h"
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

std::string Pack(const std::vector<std::int16_t>& samples) {
    using Engine::Sound::Adpcm;
    Adpcm coder;
    std::string packed;
    for (std::size_t first = 0; first < samples.size(); first += Adpcm::samplesInBlock) {
        Adpcm::Samples block;
        for (std::size_t i = 0; i < block.size(); ++i) block[i] = samples[std::min(first + i, samples.size() - 1)];
        const auto bytes = coder.Pack(block);
        packed.append(bytes.begin(), bytes.end());
    }
    return packed;
}

void WriteWav(const Sound& sound, const std::filesystem::path& path, bool isPacked) {
    std::vector<std::int16_t> samples;
    for (const float sample : sound.samples) samples.push_back(static_cast<std::int16_t>(std::lround(sample * 32767)));
    constexpr std::uint32_t rate = Tools::Sounds::sampleRate;
    std::ofstream file(path, std::ios::binary);
    if (isPacked) {
        Put(file, Engine::Sound::AdpcmHeader(rate, static_cast<std::uint32_t>(samples.size())));
        file << Pack(samples);
    } else {
        const auto size = static_cast<std::uint32_t>(samples.size() * 2);
        file << "RIFF";
        Put(file, size + 36);
        file << "WAVEfmt ";
        Put(file, std::uint32_t{16});
        Put(file, std::uint16_t{1});
        Put(file, std::uint16_t{1});
        Put(file, rate);
        Put(file, rate * 2);
        Put(file, std::uint16_t{2});
        Put(file, std::uint16_t{16});
        file << "data";
        Put(file, size);
        file.write(reinterpret_cast<const char*>(samples.data()), size);
    }
    if (!file.flush()) throw std::runtime_error(path.string() + ": can't be written");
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

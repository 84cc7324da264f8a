// render-sounds INSTRUMENTS RECIPE FOLDER: plays a table of effects or a score and writes what is heard into
// FOLDER, a WAV file each.

#include "Tools/Sounds/Recipes.h"

#include <cmath>
#include <cstdint>
#include <cstdio>
#include <exception>
#include <fstream>
#include <stdexcept>

namespace {

using Tools::Sounds::Sound;

template <class Number>
void Put(std::ostream& file, Number number) {
    file.write(reinterpret_cast<const char*>(&number), sizeof number);
}

void WriteWav(const Sound& sound, const std::filesystem::path& path) {
    std::ofstream file(path, std::ios::binary);
    const auto bytes = static_cast<std::uint32_t>(sound.samples.size() * 2);
    file << "RIFF";
    Put(file, bytes + 36);
    file << "WAVEfmt ";
    Put(file, std::uint32_t{16});
    Put(file, std::uint16_t{1});
    Put(file, std::uint16_t{1});
    Put(file, std::uint32_t{Tools::Sounds::sampleRate});
    Put(file, std::uint32_t{Tools::Sounds::sampleRate * 2});
    Put(file, std::uint16_t{2});
    Put(file, std::uint16_t{16});
    file << "data";
    Put(file, bytes);
    for (const float sample : sound.samples) Put(file, static_cast<std::int16_t>(std::lround(sample * 32767)));
    if (!file.flush()) throw std::runtime_error(path.string() + ": can't be written");
}

}

int main(int count, char** arguments) {
    if (count != 4) {
        std::fputs("render-sounds INSTRUMENTS RECIPE FOLDER\n", stderr);
        return 2;
    }
    try {
        const Tools::Sounds::Recipes recipes(arguments[1]);
        const std::filesystem::path recipe = arguments[2], folder = arguments[3];
        if (recipe.parent_path().filename() == "Music") {
            const Sound music = recipes.PlayMusic(recipe);
            WriteWav(music, folder / (music.name + ".wav"));
        } else {
            for (const Sound& sound : recipes.PlayEffects(recipe)) WriteWav(sound, folder / (sound.name + ".wav"));
        }
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}

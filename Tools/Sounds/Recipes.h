#pragma once

#include "Tools/Sounds/Synthesiser.h"

#include <filesystem>
#include <map>
#include <string>
#include <vector>

namespace Tools::Sounds {

struct Sound {
    // The file it will be: "CardMoveClip", and "CardMoveClip.2" for another way it may sound.
    std::string name;
    Samples samples;
};

// Reads recipes and plays them. Assets/Sounds/README.md tells how they are written. All throw std::runtime_error with
// the line that is wrong.
class Recipes {
public:
    explicit Recipes(const std::filesystem::path& instruments);

    // A table of short sounds.
    std::vector<Sound> PlayEffects(const std::filesystem::path& table) const;

    // A piece of music that can be played around and around. It has the name of its file.
    Sound PlayMusic(const std::filesystem::path& score) const;

private:
    const Instrument& Find(const std::string& name) const;

    std::map<std::string, Instrument> m_instruments;
};

}

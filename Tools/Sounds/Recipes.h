#pragma once

#include "Tools/Sounds/Synthesiser.h"

#include <filesystem>
#include <map>
#include <string>
#include <vector>

namespace Tools::Sounds {

struct Sound {
    // Name of the sound's file without its extension: "CardMoveClip", or "CardMoveClip.2" for a variation.
    std::string name;
    Samples samples;
};

// Reads recipes for sounds and renders them. Assets/Sounds/README.md describes their format. All functions throw an
// exception if a recipe has a mistake.
class Recipes {
public:
    explicit Recipes(const std::filesystem::path& instruments);

    // Renders the short sounds that the file describes.
    std::vector<Sound> PlayEffects(const std::filesystem::path& table) const;

    // Renders a piece of music that can be played in a loop. The sound has the name of the file.
    Sound PlayMusic(const std::filesystem::path& score) const;

private:
    const Instrument& Find(const std::string& name) const;

    std::map<std::string, Instrument> m_instruments;
};

}

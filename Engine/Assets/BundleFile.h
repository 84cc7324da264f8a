#pragma once

#include "Engine/Assets/AtlasFile.h"

#include <map>
#include <string>

namespace Engine::Assets {

// Texts and pictures that belong together, each under its name, as one file: what a level brings with it.
struct BundleFile {
    std::map<std::string, std::string, std::less<>> texts;
    AtlasFile pictures;

    std::vector<std::byte> Write() const;

    // A file that was cut or changed gives nothing and a word in `problem`.
    static std::optional<BundleFile> Read(std::span<const std::byte> file, std::string& problem);
};

}

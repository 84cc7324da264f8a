#pragma once

#include "Engine/Assets/AtlasFile.h"

#include <map>
#include <string>

namespace Engine::Assets {

// One file with texts and pictures that belong together, such as those of a level.
struct BundleFile {
    std::map<std::string, std::string, std::less<>> texts;
    AtlasFile pictures;

    std::vector<std::byte> Write() const;

    static std::optional<BundleFile> Read(std::span<const std::byte> file, std::string& problem);
};

}

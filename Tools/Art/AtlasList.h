#pragma once

#include "Tools/Art/Picture.h"

#include <filesystem>
#include <vector>

namespace Tools::Art {

// The pictures of an atlas, read from a list such as Assets/Art/Atlases/board.txt.
struct AtlasList {
    std::vector<Picture> pictures;
    std::vector<std::filesystem::path> dependencies;

    // Assets/Art/README.md describes the format of lists. Throws std::runtime_error if a file cannot be read or a line
    // is invalid.
    static AtlasList Read(const std::filesystem::path& list, const std::filesystem::path& artFolder,
                          const std::filesystem::path& emojiFolder);
};

}

#pragma once

#include "Tools/Art/Picture.h"

#include <filesystem>
#include <vector>

namespace Tools::Art {

// The pictures of an atlas, read from its list in Assets/Art/Atlases.
struct AtlasList {
    std::vector<Picture> pictures;
    // All files that were read. The build packs the atlas again when one of them changes.
    std::vector<std::filesystem::path> files;

    // `art` is the folder with the drawings. Assets/Art/README.md describes the format of lists. Throws
    // std::runtime_error if a file cannot be read or a line is invalid.
    static AtlasList Read(const std::filesystem::path& list, const std::filesystem::path& art,
                          const std::filesystem::path& emojiFolder);
};

}

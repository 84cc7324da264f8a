#pragma once

#include "Tools/Art/Picture.h"

#include <filesystem>
#include <vector>

namespace Tools::Art {

// The pictures that one of the lists in Assets/Art/Atlases asks for.
struct AtlasList {
    std::vector<Picture> pictures;
    // Every file that was read, for the build to know when to pack again.
    std::vector<std::filesystem::path> files;

    // `art` is the folder of the drawings. Assets/Art/README.md tells how lists are written. Throws std::runtime_error with the
    // line that is wrong.
    static AtlasList Read(const std::filesystem::path& list, const std::filesystem::path& art,
                          const std::filesystem::path& emojiFolder);
};

}

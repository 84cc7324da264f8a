#pragma once

#include "Tools/Art/Picture.h"

#include <filesystem>
#include <string>
#include <vector>

namespace Tools::Art {

// One picture that a list asks for, read and ready to pack.
struct ListedPicture {
    std::string name;
    Drawing drawing;
    float pixelsPerUnit = 1;
};

struct AtlasList {
    std::vector<ListedPicture> pictures;
    // Every file that was read, for the build to know when to do this again.
    std::vector<std::filesystem::path> files;
};

// Reads a list of Assets/Art/Atlases and every picture it names. The lists say in their heads how they are written.
// Throws std::runtime_error with the file and line of what is wrong.
AtlasList ReadAtlasList(const std::filesystem::path& list, const std::filesystem::path& emojiFolder);

}

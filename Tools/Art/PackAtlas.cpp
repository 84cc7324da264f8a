// pack-atlas LIST EMOJI-FOLDER ATLAS: packs the pictures of a list in Assets/Art/Atlases into the file ATLAS. Also
// writes ATLAS.d, a dependency file for the build.

#include "Tools/Art/AtlasList.h"
#include "Tools/Art/AtlasPacker.h"

#include <cstdio>
#include <exception>
#include <fstream>

int main(int count, char** arguments) {
    if (count != 4) {
        std::fputs("Usage: pack-atlas LIST EMOJI-FOLDER ATLAS\n", stderr);
        return 2;
    }
    try {
        const std::filesystem::path file = arguments[1];
        const auto list = Tools::Art::AtlasList::Read(file, file.parent_path().parent_path(), arguments[2]);
        const auto atlas = Tools::Art::PackAtlas(list.pictures).Write();
        std::ofstream output(arguments[3], std::ios::binary);
        output.write(reinterpret_cast<const char*>(atlas.data()), static_cast<std::streamsize>(atlas.size()));
        std::ofstream needs(std::string(arguments[3]) + ".d");
        needs << arguments[3] << ":";
        for (const auto& needed : list.dependencies) needs << " \\\n  " << needed.string();
        needs << "\n";
        if (output.flush() && needs.flush()) return 0;
        std::fprintf(stderr, "%s: could not be written\n", arguments[3]);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
    }
    return 1;
}

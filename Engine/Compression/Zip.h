#pragma once

#include <span>
#include <string>

namespace Engine::Compression {

struct ZipEntry {
    std::string name;
    std::string content;
};

// Each file, and the whole archive, may have at most 4 GB.
std::string Zip(std::span<const ZipEntry> entries);

}

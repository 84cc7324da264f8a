#pragma once

#include <span>
#include <string>

namespace Engine::Compression {

struct ZipEntry {
    std::string name;
    std::string content;
};

// An archive with these files in it, as every computer opens it. Each may have 4 GB at most.
std::string Zip(std::span<const ZipEntry> entries);

}

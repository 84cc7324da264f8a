#pragma once

#include <cstddef>
#include <filesystem>
#include <span>

namespace Engine::Files {

// The bytes of a file, each of which is read from the disk when somebody looks at it. The file may be replaced or deleted
// meanwhile, but not written to.
class MappedFile {
public:
    // Throws std::filesystem::filesystem_error.
    explicit MappedFile(const std::filesystem::path& path);
    MappedFile(const MappedFile&) = delete;
    ~MappedFile();

    std::span<const std::byte> Bytes() const { return m_bytes; }

private:
    std::span<const std::byte> m_bytes;
};

}

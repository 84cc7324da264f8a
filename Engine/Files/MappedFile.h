#pragma once

#include <cstddef>
#include <filesystem>
#include <span>

namespace Engine::Files {

// The bytes of a file, mapped into memory. Each part is read from the disk when it is first accessed. The file may be
// replaced or deleted while it is mapped, but must not be written to.
class MappedFile {
public:
    // Throws a std::filesystem::filesystem_error if the file can't be read.
    explicit MappedFile(const std::filesystem::path& path);
    MappedFile(const MappedFile&) = delete;
    ~MappedFile();

    std::span<const std::byte> Bytes() const { return m_bytes; }

private:
    std::span<const std::byte> m_bytes;
};

}

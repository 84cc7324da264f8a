#pragma once

#include <cstddef>
#include <filesystem>
#include <span>

namespace Engine::Files {

// The file may be replaced or deleted while it is mapped, but must not be written to.
class MappedFile {
public:
    explicit MappedFile(const std::filesystem::path& path);
    MappedFile(const MappedFile&) = delete;
    ~MappedFile();

    std::span<const std::byte> Bytes() const { return m_bytes; }

private:
    std::span<const std::byte> m_bytes;
};

}

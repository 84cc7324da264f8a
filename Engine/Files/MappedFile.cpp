#include "Engine/Files/MappedFile.h"

#include <cerrno>

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

namespace Engine::Files {

MappedFile::MappedFile(const std::filesystem::path& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    struct stat about{};
    bool isRead = file >= 0 && fstat(file, &about) == 0;
    // Empty files cannot be mapped.
    if (isRead && about.st_size > 0) {
        const auto size = static_cast<std::size_t>(about.st_size);
        void* const start = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0);
        isRead = start != MAP_FAILED;
        if (isRead) m_bytes = {static_cast<const std::byte*>(start), size};
    }
    const int error = errno;
    if (file >= 0) close(file);
    if (!isRead)
        throw std::filesystem::filesystem_error("cannot read", path, std::error_code(error, std::generic_category()));
}

MappedFile::~MappedFile() {
    if (!m_bytes.empty()) munmap(const_cast<std::byte*>(m_bytes.data()), m_bytes.size());
}

}

#include "Engine/Files/Files.h"

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <stdexcept>
#include <thread>

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

namespace Engine::Files {

namespace {

[[noreturn]] void Fail(const char* what, const std::filesystem::path& path) {
    throw std::filesystem::filesystem_error(what, path, std::error_code(errno, std::generic_category()));
}

class Descriptor {
public:
    Descriptor(const std::filesystem::path& path, int flags) : m_number(open(path.c_str(), flags | O_CLOEXEC, 0600)) {}
    Descriptor(const Descriptor&) = delete;
    ~Descriptor() {
        if (m_number >= 0) close(m_number);
    }
    int Number() const { return m_number; }
    bool IsOpen() const { return m_number >= 0; }

private:
    int m_number;
};

void WriteAll(const Descriptor& file, std::string_view bytes, const std::filesystem::path& path) {
    while (!bytes.empty()) {
        const ssize_t written = write(file.Number(), bytes.data(), bytes.size());
        if (written < 0 && errno != EINTR) Fail("cannot write", path);
        if (written > 0) bytes.remove_prefix(static_cast<size_t>(written));
    }
}

enum class WaitForDisk : uint8_t { No, Yes };

void WriteNew(const std::filesystem::path& path, std::initializer_list<std::string_view> parts, WaitForDisk waits) {
    const Descriptor file(path, O_WRONLY | O_CREAT | O_TRUNC);
    if (!file.IsOpen()) Fail("cannot write", path);
    try {
        for (const std::string_view part : parts) WriteAll(file, part, path);
        if (waits == WaitForDisk::Yes && fsync(file.Number()) != 0) Fail("cannot write", path);
    } catch (...) {
        unlink(path.c_str());
        throw;
    }
}

// A new or renamed file survives a power cut only after its folder was flushed.
void FlushFolder(const std::filesystem::path& folder) {
    const Descriptor descriptor(folder.empty() ? "." : folder, O_RDONLY | O_DIRECTORY);
    if (!descriptor.IsOpen() || (fsync(descriptor.Number()) != 0 && errno != EINVAL)) Fail("cannot write folder", folder);
}

}

std::optional<std::string> Read(const std::filesystem::path& path) {
    const Descriptor file(path, O_RDONLY);
    if (!file.IsOpen() && errno == ENOENT) return std::nullopt;
    struct stat status{};
    if (!file.IsOpen() || fstat(file.Number(), &status) != 0) Fail("cannot read", path);
    // Without the extra byte, the loop would double the full buffer before `read` reports the end of the file.
    std::string bytes(static_cast<size_t>(status.st_size) + 1, '\0');
    size_t size = 0;
    while (true) {
        const ssize_t count = read(file.Number(), bytes.data() + size, bytes.size() - size);
        if (count < 0 && errno != EINTR) Fail("cannot read", path);
        if (count == 0) break;
        if (count > 0) size += static_cast<size_t>(count);
        if (size == bytes.size()) bytes.resize(size * 2);
    }
    bytes.resize(size);
    return bytes;
}

std::optional<std::string> ReadWithRetries(const std::filesystem::path& path) {
    for (const int wait : {50, 150, 300}) {
        try {
            return Read(path);
        } catch (const std::filesystem::filesystem_error&) {
            std::this_thread::sleep_for(std::chrono::milliseconds(wait));
        }
    }
    return Read(path);
}

// Errors that are not in `Damages` don't mean that the file is damaged: a locked phone, for example, refuses access to
// files.
static bool IsDamage(const std::error_code& error) {
    using enum std::errc;
    constexpr std::errc Damages[] = {io_error, bad_message, is_a_directory, too_many_symbolic_link_levels};
    return std::ranges::any_of(Damages, [&](std::errc damage) { return error == damage; });
}

std::optional<std::string> ReadOrQuarantine(const std::filesystem::path& path) {
    // The first error creates an empty file with this name, as a mark. If the mark still exists at the next error, the
    // damaged file is renamed to this name.
    const std::filesystem::path refused = path.string() + ".refused";
    try {
        auto bytes = ReadWithRetries(path);
        if (std::filesystem::exists(refused)) std::filesystem::remove_all(refused);
        return bytes;
    } catch (const std::filesystem::filesystem_error& error) {
        if (!IsDamage(error.code())) throw;
        if (!std::filesystem::exists(refused)) {
            const Descriptor mark(refused, O_WRONLY | O_CREAT);
            throw;
        }
    }
    std::filesystem::remove_all(refused);
    std::filesystem::rename(path, refused);
    return std::nullopt;
}

void WriteAndSync(const std::filesystem::path& path, std::initializer_list<std::string_view> parts) {
    const std::filesystem::path folder = path.parent_path();
    if (!folder.empty() && std::filesystem::create_directories(folder)) FlushFolder(folder.parent_path());
    WriteNew(path, parts, WaitForDisk::Yes);
}

void WriteBackup(const std::filesystem::path& path, std::string_view bytes) { WriteNew(path, {bytes}, WaitForDisk::No); }

void Replace(const std::filesystem::path& path, const std::filesystem::path& by) {
    std::filesystem::rename(by, path);
    FlushFolder(path.parent_path());
}

void KeepPreviousVersion(const std::filesystem::path& path) {
    if (!std::filesystem::exists(path)) return;
    const std::filesystem::path last = path.string() + ".last";
    std::error_code ignored;
    std::filesystem::remove(last, ignored);
    std::filesystem::create_hard_link(path, last, ignored);
}

void Write(const std::filesystem::path& path, std::string_view bytes) {
    const std::filesystem::path beside = path.string() + ".tmp";
    WriteAndSync(beside, {bytes});
    Replace(path, beside);
}

bool IsInsideFolder(const std::filesystem::path& name) {
    return !name.empty() && !name.is_absolute() && std::ranges::find(name, "..") == name.end();
}

void Delete(const std::filesystem::path& path) { std::filesystem::remove(path); }

FolderLock::FolderLock(const std::filesystem::path& folder) {
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    // The folder stays unlocked if it is read-only, or if its disk does not support locks.
    m_file = open((folder / "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (m_file < 0 || flock(m_file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
    close(m_file);
    throw std::runtime_error("The game is running already: another program is using " + folder.string() + ".");
}

FolderLock::~FolderLock() {
    if (m_file >= 0) close(m_file);
}

}

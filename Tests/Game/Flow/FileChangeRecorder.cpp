#include "Tests/Game/Flow/FileChangeRecorder.h"

#include <dlfcn.h>
#include <fcntl.h>
#include <unistd.h>

#include <atomic>
#include <cstdarg>
#include <cstdio>
#include <mutex>

#include "Tests/Engine/Files/TemporaryFolder.h"

namespace Game {

namespace fs = std::filesystem;

struct DiskWatch {
    void Note(const fs::path& path) {
        if (!path.string().starts_with(folder)) return;
        const std::string name = path.string().substr(folder.size());
        if (std::ifstream file(path, std::ios::binary); file && !fs::is_directory(path)) {
            std::ostringstream bytes;
            bytes << file.rdbuf();
            files[name] = std::make_shared<const std::string>(std::move(bytes).str());
        } else {
            files.erase(name);
        }
    }

    std::string folder;
    std::function<size_t()> place;
    std::map<std::string, std::shared_ptr<const std::string>> files;
    std::vector<FileChangeRecorder::Moment> moments;
};

static std::mutex watching;
static std::atomic<DiskWatch*> current = nullptr;

static void Tell(std::initializer_list<fs::path> changed) {
    if (!current) return;
    static thread_local bool isTelling = false;
    if (std::exchange(isTelling, true)) return;
    {
        const std::scoped_lock lock(watching);
        if (DiskWatch* watch = current) {
            const auto before = watch->files;
            for (const fs::path& path : changed) watch->Note(path);
            if (watch->files != before) watch->moments.push_back({watch->files, watch->place()});
        }
    }
    isTelling = false;
}

void FileChangeRecorder::Moment::CopyTo(const fs::path& folder) const {
    for (const auto& [name, bytes] : files) {
        fs::create_directories((folder / name).parent_path());
        std::ofstream(folder / name, std::ios::binary) << *bytes;
    }
}

FileChangeRecorder::FileChangeRecorder(const fs::path& folder, std::function<size_t()> place)
    : m_watch(new DiskWatch{.folder = folder.string() + "/", .place = std::move(place)},
              [](DiskWatch* watch) { delete watch; }) {
    const std::scoped_lock lock(watching);
    for (const auto& entry : fs::recursive_directory_iterator(folder)) m_watch->Note(entry.path());
    current = m_watch.get();
}

std::vector<FileChangeRecorder::Moment> FileChangeRecorder::Take() {
    const std::scoped_lock lock(watching);
    current = nullptr;
    return std::exchange(m_watch->moments, {});
}

// Returns the C library's own version of a function that this file replaces.
template <class Function>
static Function* Real(Function*, const char* name) {
    return reinterpret_cast<Function*>(dlsym(RTLD_NEXT, name));
}

}

// These functions replace those of the C library in the whole test program.
extern "C" {

int rename(const char* from, const char* to) noexcept {
    static const auto real = Game::Real(&rename, "rename");
    const int result = real(from, to);
    if (result == 0) Game::Tell({from, to});
    return result;
}

int link(const char* from, const char* to) noexcept {
    static const auto real = Game::Real(&link, "link");
    const int result = real(from, to);
    if (result == 0) Game::Tell({to});
    return result;
}

int unlink(const char* path) noexcept {
    static const auto real = Game::Real(&unlink, "unlink");
    const int result = real(path);
    if (result == 0) Game::Tell({path});
    return result;
}

int remove(const char* path) noexcept {
    static const auto real = Game::Real(&remove, "remove");
    const int result = real(path);
    if (result == 0) Game::Tell({path});
    return result;
}

int open(const char* path, int flags, ...) {
    static const auto real = Game::Real(&open, "open");
    va_list rest;
    va_start(rest, flags);
    const int mode = flags & (O_CREAT | O_TMPFILE) ? va_arg(rest, int) : 0;
    va_end(rest);
    const int result = real(path, flags, mode);
    if (result >= 0 && flags & (O_CREAT | O_TRUNC)) Game::Tell({path});
    return result;
}

ssize_t write(int file, const void* bytes, size_t size) {
    static const auto real = Game::Real(&write, "write");
    const ssize_t result = real(file, bytes, size);
    if (result > 0 && Game::current) {
        std::error_code none;
        Game::Tell({Game::fs::read_symlink("/proc/self/fd/" + std::to_string(file), none)});
    }
    return result;
}
}

#pragma once

#include <filesystem>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

// A full disk, a crash or a power cut during `Write` leaves the old file intact. Disk errors throw a
// std::filesystem::filesystem_error that names the file.
namespace Engine::Files {

// Returns the contents of a file, or nothing if it does not exist.
std::optional<std::string> Read(const std::filesystem::path& path);

// Like `Read`, but retries for half a second after a disk error.
std::optional<std::string> ReadWithRetries(const std::filesystem::path& path);

// Like `ReadWithRetries`, for a file that has a copy or that the program can do without. If the disk reports that the
// file is damaged, the first call throws, because the error may be temporary. If a later call, usually at the next
// start of the program, finds the damage again, it renames the file to "NAME.refused" and returns nothing. The next
// call without an error deletes "NAME.refused".
std::optional<std::string> ReadOrQuarantine(const std::filesystem::path& path);

// Creates missing folders.
void Write(const std::filesystem::path& path, std::string_view bytes);

// The two halves of `Write`.
void WriteAndSync(const std::filesystem::path& path, std::initializer_list<std::string_view> parts);
void Replace(const std::filesystem::path& path, const std::filesystem::path& by);

// Writes a copy of data that is already on the disk, without waiting for the disk.
void WriteBackup(const std::filesystem::path& path, std::string_view bytes);

// Keeps the current version of a file as "NAME.last". Must be called before the file is replaced. On disks without hard
// links, no version is kept.
void KeepPreviousVersion(const std::filesystem::path& path);

// Whether a relative path stays inside its folder. Must be checked for names that come from a server or from downloaded
// files.
bool IsInsideFolder(const std::filesystem::path& name);

// Deletes a file if it exists.
void Delete(const std::filesystem::path& path);

// Locks a folder for this program, because two programs would overwrite each other's files.
class FolderLock {
public:
    // Throws a std::runtime_error with a message for the player if another program has locked the folder.
    explicit FolderLock(const std::filesystem::path& folder);
    FolderLock(const FolderLock&) = delete;
    ~FolderLock();

private:
    int m_file;
};

}

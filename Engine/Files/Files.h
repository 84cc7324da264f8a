#pragma once

#include <filesystem>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

// Whole files that survive whatever happens while they are written: a full disk, a killed application, a power cut. What
// the disk refuses is thrown as a std::filesystem::filesystem_error that names the file.
namespace Engine::Files {

// The bytes of a file, or none if there is no such file.
std::optional<std::string> Read(const std::filesystem::path& path);

// The same for what must not be taken for lost: a disk that refuses is asked again for half a second.
std::optional<std::string> ReadPatiently(const std::filesystem::path& path);

// The same for a file that has a copy, or that the program can do without. If the disk reports it as damaged at two starts
// in a row, the file is renamed to "NAME.refused", and there is none.
std::optional<std::string> ReadUnlessLost(const std::filesystem::path& path);

// Gives a file new content in one step: whoever looks finds the old or the new one, never a part. Folders are made.
void Write(const std::filesystem::path& path, std::string_view bytes);

// The two halves of that. The first writes a file of these parts and returns when the disk has them; a write that fails
// leaves no file behind. The second puts it in the place of another.
void WriteThrough(const std::filesystem::path& path, std::initializer_list<std::string_view> parts);
void Replace(const std::filesystem::path& path, const std::filesystem::path& by);

// Writes a second copy of what is safe already, and doesn't wait for the disk. A write that fails leaves no file behind.
void WriteSpare(const std::filesystem::path& path, std::string_view bytes);

// Keeps a file that is about to be replaced under its name with ".last" as well. Disks that know no second names go without.
void KeepLast(const std::filesystem::path& path);

// Whether a file of that name lies below the folder that it is looked for in, wherever the name comes from.
bool StaysBelow(const std::filesystem::path& name);

// Deletes a file, if there is one.
void Delete(const std::filesystem::path& path);

// Keeps a folder for one running program: two that write the same files would undo each other's work. It is free again when
// this object goes, or the program, however it ends.
class FolderLock {
public:
    // Throws a std::runtime_error that tells the player when another program has the folder.
    explicit FolderLock(const std::filesystem::path& folder);
    FolderLock(const FolderLock&) = delete;
    ~FolderLock();

private:
    int m_file;
};

}

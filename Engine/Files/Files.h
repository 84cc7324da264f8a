#pragma once

#include <filesystem>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Whole files that survive whatever happens while they are written: a full disk, a killed application, a power cut. What
// the disk refuses is thrown as a std::filesystem::filesystem_error that names the file.
namespace Engine::Files {

// The bytes of a file, or none if there is no such file.
std::optional<std::string> Read(const std::filesystem::path& path);

// Gives a file new content in one step: whoever looks finds the old or the new one, never a part. Folders are made.
void Write(const std::filesystem::path& path, std::string_view bytes);

// The two halves of that. The first writes a file of these parts and returns when the disk has them; a write that fails
// leaves no file behind. The second puts it in the place of another.
void WriteThrough(const std::filesystem::path& path, std::initializer_list<std::string_view> parts);
void Replace(const std::filesystem::path& path, const std::filesystem::path& by);

// The same for several files at once, so that next to nothing can happen in between.
struct Replacement {
    std::filesystem::path path;
    std::filesystem::path by;
};
void ReplaceAll(const std::vector<Replacement>& files);

// Whether a file of that name lies below the folder that it is looked for in, wherever the name comes from.
bool StaysBelow(const std::filesystem::path& name);

// Deletes a file, if there is one.
void Delete(const std::filesystem::path& path);

}

#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

// An option and its value are two words, such as "--size 1080x1920".
class Arguments {
public:
    Arguments(int count, char** values) : m_words(values + 1, values + count), m_folder(std::filesystem::current_path()) {}

    const std::vector<std::string>& Words() const { return m_words; }
    bool Has(std::string_view option) const;
    std::string Value(std::string_view option, std::string_view otherwise = "") const;
    double Number(std::string_view option, double otherwise) const;
    // The path after an option. A relative path starts at the folder in which the program was started, even if the
    // working directory has changed since. Empty if the option is missing or has no value.
    std::filesystem::path File(std::string_view option) const;
    const std::filesystem::path& Folder() const { return m_folder; }

private:
    std::vector<std::string> m_words;
    std::filesystem::path m_folder;
};

}

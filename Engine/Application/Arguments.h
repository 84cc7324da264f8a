#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

// What was typed behind the program's name: options such as "--size 1080x1920", and what else stands between them.
class Arguments {
public:
    Arguments(int count, char** values) : m_words(values + 1, values + count), m_folder(std::filesystem::current_path()) {}

    const std::vector<std::string>& Words() const { return m_words; }
    bool Has(std::string_view option) const;
    // The word behind an option, or `otherwise` when the option is not there or the last word.
    std::string Value(std::string_view option, std::string_view otherwise = "") const;
    double Number(std::string_view option, double otherwise) const;
    // A file, as seen from where the program was started; empty without the option.
    std::filesystem::path File(std::string_view option) const;
    const std::filesystem::path& Folder() const { return m_folder; }

private:
    std::vector<std::string> m_words;
    std::filesystem::path m_folder;
};

}

#pragma once

#include <filesystem>
#include <memory>
#include <pugixml.hpp>
#include <string>
#include <string_view>

namespace Engine {

// An XML file in a folder of data files. Its address is its path in that folder without ".xml".
class XmlFile {
public:
    // Throws TemplateError if the file is missing, cannot be parsed, or its outermost element is not named `kind`.
    XmlFile(const std::filesystem::path& folder, std::string_view address, std::string_view kind);
    XmlFile(std::string text, std::string_view address, std::string_view kind);

    static std::filesystem::path PathOf(const std::filesystem::path& folder, std::string_view address);

    pugi::xml_node Top() const { return m_document.document_element(); }

    // The text of the first comment, in one line.
    std::string About() const;

    bool IsOnDisk() const { return !m_path.empty(); }
    // True if the file has not changed on the disk since it was read.
    bool IsCurrent() const;

    // Throws a TemplateError that names the file and the line of `node`.
    [[noreturn]] void Fail(pugi::xml_node node, const std::string& message) const { Fail(node.offset_debug(), message); }

private:
    void Parse(std::string_view kind);
    [[noreturn]] void Fail(std::ptrdiff_t offset, const std::string& message) const;

    std::filesystem::path m_path;
    std::string m_address;
    std::string m_text;
    std::filesystem::file_time_type m_changed;
    pugi::xml_document m_document;
};

}

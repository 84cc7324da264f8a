#pragma once

#include <filesystem>
#include <memory>
#include <pugixml.hpp>
#include <string>
#include <string_view>

namespace Engine {

// A file of a folder of data: its address is the path there without ".xml". It knows the line of everything in it.
class XmlFile {
public:
    // Reads a file whose outermost element has the name `kind`. Throws TemplateError when it is missing or wrong.
    XmlFile(const std::filesystem::path& folder, std::string_view address, std::string_view kind);
    // The same for a text that is no file here.
    XmlFile(std::string text, std::string_view address, std::string_view kind);

    static std::filesystem::path PathOf(const std::filesystem::path& folder, std::string_view address);

    pugi::xml_node Top() const { return m_document.document_element(); }

    // What the first comment says, in one line.
    std::string About() const;

    bool IsOnDisk() const { return !m_path.empty(); }
    // Whether it is still the same on the disk.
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

#include "Engine/Objects/XmlFile.h"

#include <algorithm>
#include <fstream>
#include <sstream>

#include "Engine/Objects/Templates.h"

namespace Engine {

XmlFile::XmlFile(const std::filesystem::path& folder, std::string_view address, std::string_view kind)
    : m_path(PathOf(folder, address)), m_address(address) {
    std::ifstream stream(m_path, std::ios::binary);
    if (!stream) throw TemplateError("there is no " + std::string(kind) + " '" + m_address + "'");
    m_text = std::string(std::istreambuf_iterator(stream), {});
    m_changed = std::filesystem::last_write_time(m_path);
    Parse(kind);
}

XmlFile::XmlFile(std::string text, std::string_view address, std::string_view kind)
    : m_address(address), m_text(std::move(text)) {
    Parse(kind);
}

void XmlFile::Parse(std::string_view kind) {
    const auto result = m_document.load_buffer(m_text.data(), m_text.size());
    if (!result) Fail(result.offset, result.description());
    if (Top().name() != kind) Fail(0, "the outermost element is not '" + std::string(kind) + "'");
}

std::filesystem::path XmlFile::PathOf(const std::filesystem::path& folder, std::string_view address) {
    return folder / (std::string(address) + ".xml");
}

std::string XmlFile::About() const {
    const size_t start = m_text.find("<!--");
    if (start == std::string::npos) return {};
    std::istringstream words(m_text.substr(start + 4, m_text.find("-->", start) - start - 4));
    std::string about, word;
    while (words >> word) about += (about.empty() ? "" : " ") + word;
    return about;
}

bool XmlFile::IsCurrent() const {
    if (!IsOnDisk()) return true;
    std::error_code error;
    return std::filesystem::last_write_time(m_path, error) == m_changed && !error;
}

void XmlFile::Fail(std::ptrdiff_t offset, const std::string& message) const {
    const auto end = m_text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(m_text));
    const auto line = 1 + std::count(m_text.begin(), end, '\n');
    throw TemplateError(m_address + ".xml:" + std::to_string(line) + ": " + message);
}

}

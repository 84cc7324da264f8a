#include "Platform/CrashReports/CrashReporter.h"

#include <fstream>

namespace Platform {

// The messages of an exception and of those nested in it, beginning with the outermost.
static std::string TextOf(const std::exception& exception) {
    const std::string text = exception.what();
    try {
        std::rethrow_if_nested(exception);
        return text;
    } catch (const std::exception& inner) {
        return text + ": " + TextOf(inner);
    } catch (...) {
        return text;
    }
}

void CrashReporter::Log(std::string_view message) {
    m_lines.emplace_back(message);
    if (m_lines.size() > LinesKept) m_lines.pop_front();
}

void CrashReporter::LogException(const std::exception& exception, std::string_view context) {
    if (!context.empty()) Log(context);
    std::string failure = "error: " + TextOf(exception) + "\nuser: " + m_userId + "\n";
    for (const auto& [key, value] : m_customKeys) failure += key + ": " + value + "\n";
    if (!m_written.insert(failure).second) return;

    // Errors are ignored here, because a report that cannot be written must not cause further problems.
    std::error_code ignored;
    const auto size = std::filesystem::file_size(m_file, ignored);
    if (!ignored && size > MaximumSize) std::filesystem::rename(m_file, m_file.string() + ".full", ignored);
    std::ofstream report(m_file, std::ios::app);
    report << failure;
    for (const std::string& line : m_lines) report << "- " << line << '\n';
    report << '\n';
}

}

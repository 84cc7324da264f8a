#pragma once

#include <deque>
#include <exception>
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <string_view>

namespace Platform {

// Reports errors to the developers. This version writes the reports to a file. A full file is renamed to "NAME.full",
// and a new one is begun.
class CrashReporter {
public:
    explicit CrashReporter(std::filesystem::path file) : m_file(std::move(file)) {}

    // Values that are added to every later report: the player's id, and others such as the level.
    void SetUserId(std::string userId) { m_userId = std::move(userId); }
    void SetCustomKey(std::string_view key, std::string_view value) {
        m_customKeys.insert_or_assign(std::string(key), value);
    }

    // Adds a log line. Each report contains the latest lines.
    void Log(std::string_view message);

    // Reports an error that the game has handled, with all exceptions nested in it. The same error is only reported
    // again in this run if the player's id or a custom key has changed.
    void LogException(const std::exception& exception, std::string_view context = {});

private:
    static constexpr size_t LinesKept = 64;
    static constexpr uintmax_t MaximumSize = 1 << 20;

    std::filesystem::path m_file;
    std::string m_userId;
    std::map<std::string, std::string> m_customKeys;
    std::deque<std::string> m_lines;
    std::set<std::string> m_written;
};

}

#pragma once

#include <deque>
#include <exception>
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <string_view>

namespace Platform {

// Tells the makers of the game what has gone wrong at a player's place. Here the reports go to a file, which begins anew when
// it is full; the full one is kept beside it.
class CrashReporter {
public:
    explicit CrashReporter(std::filesystem::path file) : m_file(std::move(file)) {}

    // What every later report says: who played, and whatever else helps, such as the level.
    void SetUserId(std::string userId) { m_userId = std::move(userId); }
    void SetCustomKey(std::string_view key, std::string_view value) {
        m_customKeys.insert_or_assign(std::string(key), value);
    }

    // Adds a line; a report has the last of them.
    void Log(std::string_view message);

    // Reports an error that the player has been spared, with everything that was nested in it. One that comes again in the same
    // run, with the same custom keys, is not written again: it may come with every frame.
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

#pragma once

#include <filesystem>
#include <set>
#include <string>
#include <string_view>

namespace Platform::Backend {

// A log file of the analytics events that the game has sent, with one line for each event. If the game does not receive
// the answer, it sends an event again. Such an event is recognised by its id and not added to the same file twice.
class EventLog {
public:
    // If `file` is empty, nothing is written, and only the ids are remembered.
    explicit EventLog(std::filesystem::path file);

    // Returns false if the event is already in the log.
    bool Add(const std::string& uuid, std::string_view json);

private:
    // Maximum file size in bytes. A larger file is renamed to "NAME.last" and replaces the previous one of that name.
    static constexpr size_t LongestFile = 1'000'000;

    std::filesystem::path m_file;
    std::set<std::string> m_known;
};

}

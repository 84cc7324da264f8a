#pragma once

#include <filesystem>
#include <set>
#include <string>
#include <string_view>

namespace Platform::Backend {

// What games have told of themselves, a line for each event, for whoever wants to read it. One that comes again, because the
// game never heard the answer, is the same by its id.
class EventLog {
public:
    explicit EventLog(std::filesystem::path file);

    // False if it is known already.
    bool Add(const std::string& uuid, std::string_view json);

private:
    // Then a new file begins, and only the one before it is kept.
    static constexpr size_t LongestFile = 1'000'000;

    std::filesystem::path m_file;
    std::set<std::string> m_known;
};

}

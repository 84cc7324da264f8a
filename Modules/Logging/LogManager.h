#pragma once

#include <filesystem>
#include <memory>
#include <string_view>

#include "Modules/Logging/ILogger.h"

namespace Velmora::Logging {

enum class InTerminal : uint8_t { No, Yes };

// Keeps the log of the application: the terminal, and the file "Current.log" in the folder of the player's data, to which
// every run adds and which others may read meanwhile. Entries below Information go nowhere. Whoever owns the application
// makes this first and lets it go last.
class LogManager {
public:
    explicit LogManager(const std::filesystem::path& dataFolder, InTerminal inTerminal = InTerminal::Yes);
    LogManager(const LogManager&) = delete;
    ~LogManager();

    const std::filesystem::path& PathToLogs() const { return m_path; }

    // The logger of a category, the same one at every call. It lives as long as this object.
    ILogger& GetLogger(std::string_view category);

    // The logger of those who have no category of their own.
    ILogger& Logger() { return GetLogger("Global"); }

private:
    class Sinks;

    std::filesystem::path m_path;
    std::unique_ptr<Sinks> m_sinks;
};

}

#pragma once

#include <filesystem>
#include <memory>
#include <string_view>

#include "Modules/Logging/ILogger.h"

namespace Velmora::Logging {

enum class InTerminal : uint8_t { No, Yes };

// Writes the log of the application to the terminal and to the file "Current.log" in the player's data folder. Entries
// below Information are dropped. Create this object before all others, and destroy it last.
class LogManager {
public:
    explicit LogManager(const std::filesystem::path& dataFolder, InTerminal inTerminal = InTerminal::Yes);
    LogManager(const LogManager&) = delete;
    ~LogManager();

    const std::filesystem::path& PathToLogs() const { return m_path; }

    ILogger& GetLogger(std::string_view category);
    ILogger& Logger() { return GetLogger("Global"); }

private:
    class Sinks;

    std::filesystem::path m_path;
    std::unique_ptr<Sinks> m_sinks;
};

}

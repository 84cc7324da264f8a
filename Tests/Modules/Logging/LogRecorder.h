#pragma once

#include <string>
#include <vector>

#include "Modules/Logging/ILogger.h"

namespace Velmora::Logging {

// A logger for tests. It keeps each message as a line such as "Warning: no file for key 'a'".
class LogRecorder : public IGlobalLogger {
public:
    std::vector<std::string> lines;

    bool IsEnabled(LogLevel) const override { return true; }
    void Write(const LogEntry& entry) override {
        static constexpr const char* Levels[] = {"Trace", "Debug", "Information", "Warning", "Error", "Critical"};
        lines.push_back(std::string(Levels[static_cast<size_t>(entry.level)]) + ": " + entry.Message());
    }

    bool Has(std::string_view part) const {
        for (const std::string& line : lines) {
            if (line.find(part) != std::string::npos) return true;
        }
        return false;
    }
};

}

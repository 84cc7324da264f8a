/*
 * Writes log entries through spdlog, with one logger for each category and the same sinks for all
 * of them. LogManager creates Sinks, which opens the outputs first and then creates loggers on
 * demand in Get. A logger takes over the list of sinks when it is created, so a sink added later
 * wouldn't reach it.
 */
#include "Modules/Logging/LogManager.h"

#include <map>
#include <mutex>

#include <spdlog/logger.h>
#include <spdlog/sinks/basic_file_sink.h>
#include <spdlog/sinks/stdout_color_sinks.h>

namespace Velmora::Logging {

namespace {

// The cast works because both enums list the levels in the same order, from trace = 0 to critical
// = 5. Keep it that way when changing LogLevel.
spdlog::level::level_enum LevelOf(LogLevel level) { return static_cast<spdlog::level::level_enum>(level); }

class SinkLogger : public ILogger {
public:
    SinkLogger(std::string category, const std::vector<spdlog::sink_ptr>& sinks)
        : m_logger(std::move(category), sinks.begin(), sinks.end()) {
        m_logger.set_level(spdlog::level::info);
        // Flush every line, because the last lines before a crash are the most important ones.
        m_logger.flush_on(spdlog::level::info);
    }

    bool IsEnabled(LogLevel level) const override { return m_logger.should_log(LevelOf(level)); }
    void Write(const LogEntry& entry) override {
        if (IsEnabled(entry.level)) m_logger.log(LevelOf(entry.level), entry.Message());
    }

private:
    spdlog::logger m_logger;
};

}

class LogManager::Sinks {
public:
    Sinks(const std::filesystem::path& file, InTerminal inTerminal) {
        // The terminal comes first, so that a failure to open the file can still be reported
        // there.
        if (inTerminal == InTerminal::Yes) Add(std::make_shared<spdlog::sinks::stderr_color_sink_mt>());
        try {
            Add(std::make_shared<spdlog::sinks::basic_file_sink_mt>(file.string()));
        } catch (const spdlog::spdlog_ex& error) {
            Get("Global").Error(error, "Could not open the log file");
        }
    }

    ILogger& Get(std::string_view category) {
        std::scoped_lock lock(m_mutex);
        auto found = m_loggers.find(category);
        if (found == m_loggers.end()) {
            std::string name(category);
            // Callers keep the returned reference. It stays valid when more categories are added,
            // because a std::map doesn't move its elements.
            found = m_loggers.try_emplace(name, name, m_sinks).first;
        }
        return found->second;
    }

private:
    void Add(spdlog::sink_ptr sink) {
        sink->set_pattern("%Y-%m-%d %H:%M:%S.%e [%l] [%n] %v");
        m_sinks.push_back(std::move(sink));
    }

    std::vector<spdlog::sink_ptr> m_sinks;
    std::mutex m_mutex;
    std::map<std::string, SinkLogger, std::less<>> m_loggers;
};

LogManager::LogManager(const std::filesystem::path& dataFolder, InTerminal inTerminal)
    : m_path(dataFolder / "Current.log"), m_sinks(std::make_unique<Sinks>(m_path, inTerminal)) {}

// Defined here because unique_ptr needs the complete type Sinks to delete it.
LogManager::~LogManager() = default;

ILogger& LogManager::GetLogger(std::string_view category) { return m_sinks->Get(category); }

}

#pragma once

#include <concepts>
#include <cstdint>
#include <exception>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <variant>

#include "Engine/Records/Record.h"

namespace Velmora::Logging {

enum class LogLevel : uint8_t { Trace, Debug, Information, Warning, Error, Critical };

// A value in a log message. It refers to texts without copying them, so it must not outlive the call.
class LogValue {
public:
    LogValue(std::string_view text) : m_value(text) {}
    LogValue(const std::string& text) : m_value(std::string_view(text)) {}
    LogValue(const char* text) : m_value(std::string_view(text)) {}
    LogValue(bool value) : m_value(std::string_view(value ? "true" : "false")) {}
    template <std::integral Integer>
    LogValue(Integer value) : m_value(static_cast<int64_t>(value)) {}
    LogValue(float value) : m_value(value) {}
    LogValue(double value) : m_value(value) {}

    template <class Enum>
        requires std::is_enum_v<Enum>
    LogValue(Enum value) : m_value(static_cast<int64_t>(value)) {
        for (const Engine::EnumName& entry : Engine::ValueTypeOf<Enum>.names) {
            if (entry.value == static_cast<int64_t>(value)) m_value = entry.name;
        }
    }

    void AppendTo(std::string& text) const;

private:
    std::variant<std::string_view, int64_t, float, double> m_value;
};

class LoggedError {
public:
    LoggedError() = default;
    LoggedError(const std::exception& error) : m_text(error.what()) {}
    LoggedError(const std::exception_ptr& error);

    const std::string& Text() const { return m_text; }

private:
    std::string m_text;
};

// `text` with {0}, {1} and so on replaced by the values with these indices.
std::string Fill(std::string_view text, std::span<const LogValue> values);

struct LogEntry {
    LogLevel level;
    std::string_view text;
    std::span<const LogValue> values;
    const LoggedError& error;

    std::string Message() const;
};

// Writes messages to the log:
//
//     logger.Warning("{0} no file for key '{1}'", Tag, key);
//     logger.Error(error, "{0} could not save '{1}'", Tag, key);
//
// Thread-safe. Messages are formatted only if they are written.
class ILogger {
public:
    virtual ~ILogger() = default;

    virtual bool IsEnabled(LogLevel level) const = 0;
    virtual void Write(const LogEntry& entry) = 0;

    // Begins a group of messages with the name `state`. Our loggers ignore groups.
    virtual std::shared_ptr<void> BeginScope(std::string_view state) { return std::make_shared<std::string>(state); }

    template <class... Values>
    void Log(LogLevel level, const LoggedError& error, std::string_view text, const Values&... values) {
        if constexpr (sizeof...(Values) == 0) {
            Write({level, text, {}, error});
        } else {
            const LogValue all[] = {LogValue(values)...};
            Write({level, text, all, error});
        }
    }

    template <class... Values>
    void Debug(std::string_view text, const Values&... values) {
        Log(LogLevel::Debug, {}, text, values...);
    }
    template <class... Values>
    void Information(std::string_view text, const Values&... values) {
        Log(LogLevel::Information, {}, text, values...);
    }
    template <class... Values>
    void Warning(std::string_view text, const Values&... values) {
        Log(LogLevel::Warning, {}, text, values...);
    }
    template <class... Values>
    void Warning(const LoggedError& error, std::string_view text, const Values&... values) {
        Log(LogLevel::Warning, error, text, values...);
    }
    template <class... Values>
    void Error(std::string_view text, const Values&... values) {
        Log(LogLevel::Error, {}, text, values...);
    }
    template <class... Values>
    void Error(const LoggedError& error, std::string_view text, const Values&... values) {
        Log(LogLevel::Error, error, text, values...);
    }
};

// Two shared loggers. Assets/Settings/Logging.json switches each of them on or off. Almost all code uses IGlobalLogger.
class IGlobalLogger : public ILogger {};
class IGameLogger : public ILogger {};

}

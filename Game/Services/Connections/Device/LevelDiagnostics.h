#pragma once

#include "Game/Core/Diagnostics/ICrashReporter.h"
#include "Game/Core/Diagnostics/Log.h"
#include "Modules/Logging/ILogger.h"
#include "Platform/CrashReports/CrashReporter.h"

namespace Game::Services::Device {

// Passes the messages of the level logic to the log, and its exceptions to the crash reporter. Connect both when you
// create a level:
//
//     context.log = &diagnostics.log;
//     CoreGameplayController(context, &board, &diagnostics)
class LevelDiagnostics : public Core::ICrashReporter {
public:
    LevelDiagnostics(Velmora::Logging::ILogger& logger, Platform::CrashReporter& reporter)
        : log([&logger](Core::LogLevel level, std::string_view text) {
              // Core::LogLevel has no Trace, so its values are one lower than those of Logging::LogLevel.
              logger.Log(static_cast<Velmora::Logging::LogLevel>(static_cast<int>(level) + 1), {}, "{0}", text);
          }),
          m_reporter(reporter) {}

    const Core::Log log;

    void SetCustomKey(std::string_view key, std::string_view value) override { m_reporter.SetCustomKey(key, value); }
    void LogException(const std::exception& exception, std::string_view text) override {
        m_reporter.LogException(exception, text);
    }

private:
    Platform::CrashReporter& m_reporter;
};

}

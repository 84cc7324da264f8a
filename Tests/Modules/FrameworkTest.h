#pragma once

#include <gtest/gtest.h>

#include "Engine/Drawing/WindowEvent.h"
#include "Engine/Files/Preferences.h"
#include "Modules/Framework.h"
#include "Modules/Logging/ModuleLoggers.h"
#include "Tests/Engine/Files/TemporaryFolder.h"
#include "Tests/Modules/Logging/LogRecorder.h"

namespace Velmora {

// An application that contains only the basic services of Modules (InstallFramework).
struct FrameworkTest : testing::Test {
    Logging::LogRecorder logger;
    Engine::ManualClock clock;
    std::vector<std::string> errors;
    Engine::ErrorReporter reporter{
        [this](std::exception_ptr error) { errors.push_back(Logging::LoggedError(error).Text()); }};
    Engine::Frame frame{clock, reporter};
    Engine::TemporaryFolder folder;
    Engine::Files::Preferences preferences{folder / "preferences", reporter};
    Engine::Signal<const Engine::Drawing::WindowEvent&> windowEvent;

private:
    std::unique_ptr<Engine::Container> m_container = std::make_unique<Engine::Container>();

public:
    Engine::Container& container = *m_container;

    FrameworkTest() {
        container.Instance(frame);
        container.Instance(preferences);
        container.Instance(windowEvent);
        container.Instance(logger).As<Logging::IGlobalLogger, Logging::ILogger>();
        container.Single<Logging::LogManager>([this](Engine::Container&) {
            return std::make_unique<Logging::LogManager>(folder.Path(), Logging::InTerminal::No);
        });
        Logging::InstallModuleLoggers(container);
        InstallFramework(container);
    }

    // Services of the application may use members of the test, so the services are destroyed first.
    void TearDown() override { m_container.reset(); }

    // Runs frames of 1/64 second, which add up without rounding errors.
    void Run(double seconds) {
        constexpr double Frame = 1.0 / 64;
        for (double time = 0; time < seconds; time += Frame) {
            clock.Advance(Frame);
            frame.Run(Frame);
        }
    }

    std::string Log() const {
        std::string text;
        for (const std::string& line : logger.lines) text += line + "\n";
        return text;
    }
};

}

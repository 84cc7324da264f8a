#include "Modules/Watchdog/AnrWatchdog.h"

#include "Tests/Modules/FrameworkTest.h"

namespace Velmora::Watchdog {
namespace {

struct AnrWatchdogTest : FrameworkTest {
    AnrWatchdog watchdog{frame, windowEvent, logger};
    AnrWatchdogSettings settings{.timeoutSeconds = 0.02, .resumeGraceSeconds = 0};
};

TEST_F(AnrWatchdogTest, EachHangIsReported) {
    ASSERT_TRUE(watchdog.Start(settings));
    watchdog.TriggerAnrTest();
    watchdog.TriggerAnrTest();
    watchdog.Stop();
    const std::string line = "Error: The application has not responded for 0.02 seconds\n";
    EXPECT_EQ(Log(), line + line);
}

TEST_F(AnrWatchdogTest, APausedApplicationIsNotReportedAsHanging) {
    windowEvent.Fire(Engine::Drawing::PauseEvent{true});
    ASSERT_TRUE(watchdog.Start(settings));
    std::this_thread::sleep_for(std::chrono::milliseconds(70));
    watchdog.Stop();
    EXPECT_EQ(Log(), "");
}

TEST_F(AnrWatchdogTest, AnInvalidTimeoutAndASimulatedHangBeforeTheStartAreLogged) {
    watchdog.TriggerAnrTest();
    EXPECT_FALSE(watchdog.Start({.timeoutSeconds = 0}));
    watchdog.Stop();
    EXPECT_EQ(Log(), "Error: AnrWatchdog is not started.\nError: Failed to start with lifecycle\n");
}

}
}

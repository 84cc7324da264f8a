#include "Game/Services/Connections/Device/AnrWatchdogService.h"

#include "Tests/Modules/FrameworkTest.h"

namespace Game::Services::Device {
namespace {

struct AnrWatchdogServiceTest : Velmora::FrameworkTest {
    // With a timeout of 0, the watchdog logs an error each time it is started. The tests count these errors.
    Configuration::AnrWatchdogConfig config{.enabled = true, .timeoutSeconds = 0};
    Velmora::Watchdog::AnrWatchdog watchdog{frame, windowEvent, logger};
    Storage::PlayerPrefsStorage storage{preferences};

    // Returns how often the watchdog was started with the settings of the last session, and how often with the new
    // ones.
    std::pair<int, int> Start() {
        AnrWatchdogService service(config, watchdog, storage, logger);
        service.TryEarlyStartFromCache();
        const int before = CountStarts();
        service.TryStartRemote();
        return {before, CountStarts()};
    }
    int CountStarts() {
        const auto starts = std::ranges::count(logger.lines, "Error: Failed to start with lifecycle");
        logger.lines.clear();
        return static_cast<int>(starts);
    }
};

TEST_F(AnrWatchdogServiceTest, TheSettingsOfTheLastSessionApplyUntilNewOnesArrive) {
    EXPECT_EQ(Start(), std::pair(0, 1));
    EXPECT_EQ(Start(), std::pair(1, 0)) << "the settings have not changed";
    config.crashOnAnr = true;
    EXPECT_EQ(Start(), std::pair(1, 1));
    config.enabled = false;
    EXPECT_EQ(Start(), std::pair(1, 0));
    EXPECT_EQ(Start(), std::pair(0, 0));
}

}
}

#include "Game/Services/Connections/Device/ClientVersionProvider.h"
#include "Game/Services/Connections/Device/LevelDiagnostics.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Game::Services::Device {
namespace {

struct SupportTest : Velmora::FrameworkTest {
    Platform::Device device{.applicationVersion = "1.2"};
};

TEST_F(SupportTest, MessagesOfALevelAreLoggedAndExceptionsAreReported) {
    Platform::CrashReporter reporter(folder / "reports");
    LevelDiagnostics diagnostics(logger, reporter);
    diagnostics.log.Error("broken {0}");
    diagnostics.log.Write(Core::LogLevel::Debug, "fine");
    EXPECT_EQ(Log(), "Error: broken {0}\nDebug: fine\n");
    Core::ICrashReporter& crashes = diagnostics;
    crashes.SetCustomKey("last_failed_system", "UndoSystem");
    crashes.LogException(std::runtime_error("broken"), "in a level");
    EXPECT_EQ(folder.Read("reports"), "error: broken\nuser: \nlast_failed_system: UndoSystem\n- in a level\n\n");
}

TEST_F(SupportTest, VersionsAreParsedAndCanBeCompared) {
    const ClientVersionProvider versions(device, logger);
    const std::pair<const char*, std::optional<ClientVersion>> cases[] = {
        {"2.15", {{2, 15, 0}}},
        {"2.15.3.7", {{2, 15, 3}}},
        {"2.15.3 a build", {{2, 15, 3}}},
        {"1.2.3-beta", {{1, 2, 3}}},
        {"", {}},
        {"2", {}},
        {"-2.15", {}},
        {"2.-1", {}},
        {"2.15.", {}},
        {"1.2.3.4.5", {}},
        {"1.99999999999", {}},
    };
    for (const auto& [raw, version] : cases) EXPECT_EQ(versions.TryParseVersion(raw), version) << raw;
    EXPECT_LT(versions.TryGetClientVersion(), versions.TryParseVersion("1.10"));
}

}
}

#include <gtest/gtest.h>

#include "Modules/Logging/LoggingInstaller.h"
#include "Modules/Logging/ModuleLoggers.h"
#include "Tests/Engine/Files/TemporaryFolder.h"

namespace Velmora::Logging {
namespace {

struct LoggingTest : testing::Test {
    Engine::TemporaryFolder folder;
    std::string Written() const { return folder.Read("Current.log"); }
};

TEST_F(LoggingTest, PlaceholdersAreReplacedByTheirValues) {
    LoggingSettings settings{{true}, {true}};
    LogManager manager(folder.Path(), InTerminal::No);
    ModuleLoggers loggers(manager, settings);
    loggers.Global().Warning("[Store] {1} of {0}: {2}, {3} {4} {9}", "a{1}", 7, 0.5f, LogLevel::Error, true);
    loggers.Game().Error(std::runtime_error("disk full"), "could not save");
    EXPECT_NE(Written().find("[warning] [ModulesGlobal] [Store] 7 of a{1}: 0.5, 4 true {9}\n"), std::string::npos)
        << Written();
    EXPECT_NE(Written().find("[error] [GameGlobal] could not save: disk full\n"), std::string::npos) << Written();
}

TEST_F(LoggingTest, TheLogFileKeepsEarlierRunsButNoDebugMessages) {
    for (const char* run : {"first", "second"}) {
        LogManager manager(folder.Path(), InTerminal::No);
        manager.Logger().Information("{0} run", run);
        manager.Logger().Debug("a detail");
        EXPECT_FALSE(manager.Logger().IsEnabled(LogLevel::Debug));
    }
    EXPECT_NE(Written().find("first run"), std::string::npos);
    EXPECT_NE(Written().find("second run"), std::string::npos);
    EXPECT_EQ(Written().find("a detail"), std::string::npos);
}

TEST_F(LoggingTest, ALoggerCanBeTurnedOnWhileItIsInUse) {
    LoggingSettings settings;
    LogManager manager(folder.Path(), InTerminal::No);
    ModuleLoggers loggers(manager, settings);
    loggers.Global().Error("one");
    // IsEnabled only checks the level, so it is also true for a logger that is turned off.
    EXPECT_TRUE(loggers.Global().IsEnabled(LogLevel::Error));
    settings.globalLogger.isLogging = true;
    loggers.Global().Error("two");
    EXPECT_EQ(Written().find("one"), std::string::npos);
    EXPECT_NE(Written().find("two"), std::string::npos);
}

TEST_F(LoggingTest, ModuleLoggersAreOffUnlessTheirSwitchIsOn) {
    Engine::Container container;
    InstallLogging(container, folder.Path(), InTerminal::No);
    auto& login = container.Get<LoginLogger>();
    login.Error(std::runtime_error("token"), "refused");
    EXPECT_TRUE(login.IsEnabled(LogLevel::Error));
    EXPECT_FALSE(login.IsEnabled(LogLevel::Debug));
    EXPECT_EQ(&container.Get<IAdsLogger>(), &container.Get<AdsLogger>());

    bool isDebugging = false;
    AppsflyerLogger attribution(container.Get<LogManager>(), isDebugging);
    attribution.Information("one");
    isDebugging = true;
    attribution.Information("two {0}", 2);
    EXPECT_EQ(Written().find("refused"), std::string::npos);
    EXPECT_EQ(Written().find("one"), std::string::npos);
    EXPECT_NE(Written().find("[info] [com.velmora.modules.appsflyer_service.AppsflyerLogger] two 2"), std::string::npos)
        << Written();
}

TEST_F(LoggingTest, TheSettingsFileTurnsOnEachSharedLoggerSeparately) {
    folder.Write("Logging.json", R"({"globalLogger": {"isLogging": true}})");
    Engine::Container container;
    InstallLogging(container, folder.Path(), InTerminal::No, folder / "Logging.json");
    container.Get<IGlobalLogger>().Error("one");
    container.Get<IGameLogger>().Error("two");
    const auto scope = container.Get<IGlobalLogger>().BeginScope("three");
    EXPECT_NE(Written().find("one"), std::string::npos);
    EXPECT_EQ(Written().find("two"), std::string::npos);
}

TEST_F(LoggingTest, LoggingWithoutALogFileDoesNotFail) {
    folder.Write("data", "a file where the folder should be");
    LogManager manager(folder / "data", InTerminal::No);
    manager.Logger().Information("still here");
}

}
}

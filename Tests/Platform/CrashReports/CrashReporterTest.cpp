#include "Platform/CrashReports/CrashReporter.h"

#include <gtest/gtest.h>

#include "Tests/Engine/Files/TemporaryFolder.h"

namespace Platform {
namespace {

TEST(CrashReporterTest, AReportContainsTheUserTheErrorAndTheLog) {
    Engine::TemporaryFolder folder;
    CrashReporter reporter(folder / "reports");
    reporter.SetUserId("7");
    reporter.SetCustomKey("level_id", "11");
    reporter.SetCustomKey("level_id", "12");
    for (int i = 0; i < 100; ++i) reporter.Log("line " + std::to_string(i));
    try {
        try {
            throw std::runtime_error("disk full");
        } catch (const std::exception&) {
            std::throw_with_nested(std::runtime_error("could not save"));
        }
    } catch (const std::exception& error) {
        reporter.LogException(error, "on pause");
    }
    const std::string report = folder.Read("reports");
    EXPECT_TRUE(report.starts_with("error: could not save: disk full\nuser: 7\nlevel_id: 12\n- line 37\n")) << report;
    EXPECT_TRUE(report.ends_with("- line 99\n- on pause\n\n")) << report;
}

TEST(CrashReporterTest, AnErrorInEveryFrameDoesNotFillTheDisk) {
    Engine::TemporaryFolder folder;
    CrashReporter reporter(folder / "reports");
    const auto fail = [&](const std::string& error) { reporter.LogException(std::runtime_error(error)); };
    fail("broken");
    const std::string report = folder.Read("reports");
    for (int frame = 0; frame < 100; ++frame) fail("broken");
    EXPECT_EQ(folder.Read("reports"), report);

    folder.Write("reports", std::string(2 << 20, ' '));
    fail("torn");
    EXPECT_LT(folder.Read("reports").size(), 1000u);
    EXPECT_GT(folder.Read("reports.full").size(), 1000u);
}

}
}

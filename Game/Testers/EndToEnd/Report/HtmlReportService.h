#pragma once

#include <filesystem>

#include "Engine/Frame/Worker.h"
#include "Game/Testers/EndToEnd/Report/Issues.h"
#include "Game/Testers/EndToEnd/TestFolder.h"

namespace Engine {
class Application;
}

namespace Game::Testers::EndToEnd::Report {

// How a test has gone.
struct TestResult {
    std::string name;
    int32_t duration = 0;  // in milliseconds
    int32_t warningsCount = 0;
    int32_t errorsCount = 0;
    std::vector<std::string> blackListEvents;  // that need not be as they were, and were not looked at

    void AddNewIssue(IssueType type);
    bool IsSuccessful() const { return warningsCount == 0 && errorsCount == 0; }
    std::string ToString() const;
};

// What happened in a test, and where its picture is if there is one.
struct HtmlReporterStepData {
    std::string name;
    EndToEndLogStatusType messageStatus = EndToEndLogStatusType::Normal;
    std::string message;
    std::string screenshotName = {};
};

// The page that says how tests went: what is wrong on top, with a picture of the moment. It is written anew after each of
// them, and has all that one program has played.
class HtmlReportService {
public:
    explicit HtmlReportService(std::filesystem::path folder) : m_folder(std::move(folder)) {}

    std::filesystem::path Page() const { return m_folder / "index.html"; }

    void StartTest(const std::string& testName, const ReporterData& reporter);
    void Log(HtmlReporterStepData step) { m_steps.push_back(std::move(step)); }
    void FinishTest(const TestResult& result);
    const std::vector<HtmlReporterStepData>& Steps() const { return m_steps; }

    // A picture of the game as it is now, written beside it. Gives the name of the file, without its ending.
    std::string TryCaptureTestScreenshot(Engine::Application& application, Engine::Worker& worker, Engine::TaskScope& work);

private:
    struct HtmlReporterResultData {
        TestResult result;
        ReporterData reporter;
        std::vector<HtmlReporterStepData> steps;
    };

    std::string Render() const;

    const std::filesystem::path m_folder;
    std::vector<HtmlReporterResultData> m_testResults;
    std::string m_currentTestName;
    ReporterData m_reporter;
    std::vector<HtmlReporterStepData> m_steps;
    int m_screenshotIndex = 0;
};

}

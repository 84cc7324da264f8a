#pragma once

#include <filesystem>

#include "Engine/Frame/Worker.h"
#include "Game/Testers/EndToEnd/Report/Issues.h"
#include "Game/Testers/EndToEnd/TestFolder.h"

namespace Engine {
class Application;
}

namespace Game::Testers::EndToEnd::Report {

struct TestResult {
    std::string name;
    int32_t duration = 0;  // in milliseconds
    int32_t warningsCount = 0;
    int32_t errorsCount = 0;
    std::vector<std::string> blackListEvents;  // events that were ignored or only partly compared

    void AddNewIssue(IssueType type);
    bool IsSuccessful() const { return warningsCount == 0 && errorsCount == 0; }
    std::string ToString() const;
};

struct HtmlReporterStepData {
    std::string name;
    EndToEndLogStatusType messageStatus = EndToEndLogStatusType::Normal;
    std::string message;
    std::string screenshotName = {};
};

// Writes an HTML page with the results of all tests since the program was started.
class HtmlReportService {
public:
    explicit HtmlReportService(std::filesystem::path folder) : m_folder(std::move(folder)) {}

    std::filesystem::path Page() const { return m_folder / "index.html"; }

    void StartTest(const std::string& testName, const ReporterData& reporter);
    void Log(HtmlReporterStepData step) { m_steps.push_back(std::move(step)); }
    void FinishTest(const TestResult& result);
    const std::vector<HtmlReporterStepData>& Steps() const { return m_steps; }

    // Saves a screenshot of the game next to the page. Returns the file's name without its extension, or an empty text
    // if no test has started.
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

/*
 * Gathers the steps and results of tests and renders them as one HTML page. StartTest opens a
 * test, and FinishTest stores a copy of its steps and writes the whole page again, so the file
 * covers the tests finished so far. Screenshots are saved in the background, and the page refers
 * to them by the name that TryCaptureTestScreenshot returns. Colour tags in messages become spans
 * whose classes are defined in the style sheet.
 */
#include "Game/Testers/EndToEnd/Report/HtmlReportService.h"

#include "Engine/Application/Application.h"
#include "Engine/Files/Files.h"

namespace Game::Testers::EndToEnd::Report {

void TestResult::AddNewIssue(IssueType type) {
    if (type == IssueType::Unknown) throw std::out_of_range("issueType");
    // The conditional yields the counter itself, not a copy, so the increment reaches the member.
    // Types other than Warning count as errors.
    ++(type == IssueType::Warning ? warningsCount : errorsCount);
}

std::string TestResult::ToString() const {
    if (IsSuccessful()) return "<color=green>Test finished with result: PASSED</color>\n";
    const auto part = [](const char* color, const char* kind, int32_t count) {
        if (count == 0) return std::string();
        return std::string("<color=") + color + "> [" + kind + ": " + std::to_string(count) + "]</color>";
    };
    // Warnings alone do not fail a test: 0 errors and 2 warnings give "Passed" with "[Warnings:
    // 2]", and the part for errors stays empty.
    const std::string verdict = errorsCount > 0 ? "<color=red>Failed</color>" : "<color=green>Passed</color>";
    return "<color=white>Test finished with result: " + verdict + ", " + part("red", "Errors", errorsCount) + " " +
           part("yellow", "Warnings", warningsCount) + "</color>\n";
}

void HtmlReportService::StartTest(const std::string& testName, const ReporterData& reporter) {
    m_currentTestName = testName;
    m_reporter = reporter;
    // Cleared before the first Log of the new test, so that no steps of the previous test carry
    // over. Finished tests keep their own copies.
    m_steps.clear();
    Log({"Test: " + testName, EndToEndLogStatusType::Normal, "Test started"});
}

void HtmlReportService::FinishTest(const TestResult& result) {
    Log({"Test: " + result.name, EndToEndLogStatusType::Normal, "Test finished"});
    m_testResults.push_back({result, m_reporter, m_steps});
    Engine::Files::Write(Page(), Render());
}

std::string HtmlReportService::TryCaptureTestScreenshot(Engine::Application& application, Engine::Worker& worker,
                                                        Engine::TaskScope& work) {
    // Without a test there is no folder to save to. Render leaves out the picture of a step whose
    // screenshot name is empty.
    if (m_currentTestName.empty()) return {};
    char number[16];
    // StartTest does not reset the index, so numbers run on across tests. Index 7 in the test Shop
    // gives Shop_0007.
    std::snprintf(number, sizeof(number), "_%04d", m_screenshotIndex++);
    const std::string name = m_currentTestName + number;
    const auto file = m_folder / "Screenshots" / m_currentTestName / (name + ".png");
    // The picture is drawn in the capture, before the worker gets the job, so it shows the present
    // moment. Only creating the folder and writing the PNG are left to the worker, and the name is
    // returned without waiting for them.
    work.Run(worker.Run([file, image = application.DrawToImage()] {
        std::filesystem::create_directories(file.parent_path());
        image.WritePng(file);
    }));
    return name;
}

// ---- The page

static std::string WithColors(std::string text) {
    for (size_t at = 0; (at = text.find("<color=", at)) != std::string::npos;) {
        const size_t end = text.find('>', at);
        if (end == std::string::npos) break;
        // The tag's opening part has 7 characters. For a red tag at 0 the closing bracket is at
        // 10, so 11 characters are replaced and the class is the 3 characters from 7. A tag
        // without a closing bracket ends the loop and stays as it is.
        text.replace(at, end - at + 1, "<span class=\"" + text.substr(at + 7, end - at - 7) + "\">");
    }
    for (size_t at = 0; (at = text.find("</color>", at)) != std::string::npos;) text.replace(at, 8, "</span>");
    return text;
}

static constexpr const char* Head = R"(<!doctype html>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>Tests</title>
<style>
body { font: 16px/1.45 system-ui, sans-serif; margin: 0 auto; max-width: 70em; padding: 1em; background: #14202b; color: #e8edf2 }
h2 { margin: 1.6em 0 .2em } pre { white-space: pre-wrap; margin: 0; font: 14px/1.4 ui-monospace, monospace }
.step { display: flex; gap: 1.2em; padding: .8em 1em; margin: .6em 0; border-radius: 10px; background: #1d2e3d; border-left: 6px solid #44586a }
.Error { border-color: #ff6b6b } .Warning { border-color: #ffc933 } .Success { border-color: #58c878 }
.step img { width: 250px; height: auto; border-radius: 8px; align-self: flex-start }
.red { color: #ff8a8a } .yellow { color: #ffd75e } .green { color: #6fdc8c } summary { cursor: pointer; margin: .8em 0; color: #9fb3c4 }
</style>
)";

std::string HtmlReportService::Render() const {
    std::string page = Head;
    for (const auto& [result, reporter, steps] : m_testResults) {
        const auto add = [&page, &test = result.name](const HtmlReporterStepData& step) {
            // The name of the status serves as a CSS class, so renaming a status also means
            // changing the style sheet in Head.
            page += "<div class=\"step " + std::string(Engine::NameOf(step.messageStatus)) + "\">";
            if (!step.screenshotName.empty()) {
                // Repeats the path that TryCaptureTestScreenshot builds below its folder, so both
                // must change together. It also needs the result to carry the name that was given
                // to StartTest.
                const std::string file = "Screenshots/" + test + "/" + step.screenshotName + ".png";
                page += "<a href=\"" + file + "\"><img src=\"" + file + "\"></a>";
            }
            page += "<div><b>" + step.name + "</b><pre>" + WithColors(step.message) + "</pre></div></div>\n";
        };
        // The duration is in milliseconds, and adding 500 rounds it to the nearest second: 1499
        // gives 1 and 1500 gives 2.
        page += "<h2>" + result.name + "</h2>" + WithColors(result.ToString()) + "<small> in " +
                std::to_string((result.duration + 500) / 1000) + " s. " + reporter.reporterFirstName + " " +
                reporter.reporterLastName + " " + reporter.reporterEmail + "</small>\n";
        // Errors come first, then warnings, each in the order of the steps. The full list below
        // shows them again among the other steps.
        for (const auto status : {EndToEndLogStatusType::Error, EndToEndLogStatusType::Warning}) {
            for (const HtmlReporterStepData& step : steps) {
                if (step.messageStatus == status) add(step);
            }
        }
        page += "<details><summary>All " + std::to_string(steps.size()) + " steps</summary>\n";
        std::ranges::for_each(steps, add);
        page += "</details>\n";
    }
    return page;
}

}

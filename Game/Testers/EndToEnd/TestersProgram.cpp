/*
 * Runs the game once for each queued state and turns the results into the exit code. QueueRuns()
 * fills the queue from the arguments, and the loop makes one state current before each run. The
 * game gets the shared TestRuns object through its container, and the number of results shows
 * afterwards whether a played test has ended. Tell() prints the results after the last run.
 */
#include "Game/Testers/EndToEnd/TestersProgram.h"

#include "Engine/Application/Arguments.h"
#include "Game/Flow/GameProgram.h"
#include "Game/Testers/EndToEnd/RecorderContainer.h"
#include "Game/Testers/TestersInstaller.h"
#include "Platform/Device/Device.h"

namespace Game::Testers::EndToEnd {

// If both --record and --play are given, --record wins.
static void QueueRuns(const Engine::Arguments& arguments, TestRuns& runs) {
    if (arguments.Has("--record")) {
        const std::string name = arguments.Value("--record");
        if (name.empty()) throw std::runtime_error("--record needs a name for the test.");
        // A new test starts with the save of a new player.
        if (!runs.tests.Load(name).playerData) runs.tests.WritePlayerData(name, "{}");
        runs.next.push_back({InEditorState::Recording, name});
    } else if (arguments.Has("--play")) {
        const std::string name = arguments.Value("--play");
        for (const std::string& each : runs.tests.Names()) {
            // Without a name, all tests are queued in sorted order. With one, just the exact match
            // is, so an unknown name leaves the queue empty and leads to the error below.
            if (name.empty() || name == each) runs.next.push_back({InEditorState::Playing, each});
        }
        if (runs.next.empty()) {
            throw std::runtime_error("There is no test " + name + (name.empty() ? "" : " ") + "in " +
                                     runs.tests.Path().string() + ". Record one with ./run --record NAME.");
        }
    } else {
        // One default state makes the loop run the game once without a queued test.
        runs.next.emplace_back();
    }
}

static void Tell(const TestRuns& runs) {
    for (const Report::TestResult& result : runs.results) {
        std::printf("%s: %s, %d errors, %d warnings\n", result.name.c_str(), result.IsSuccessful() ? "passed" : "failed",
                    result.errorsCount, result.warningsCount);
    }
    if (!runs.results.empty()) std::printf("%s\n", runs.report.Page().c_str());
}

int RunForTesters(const Engine::Arguments& arguments) {
    const auto folder = arguments.File("--data");
    TestRuns runs((folder.empty() ? Platform::DataFolder() : folder) / "EndToEnd");
    QueueRuns(arguments, runs);
    while (!runs.next.empty()) {
        runs.state = runs.next.front();
        runs.next.pop_front();
        const bool isTest = runs.state.currentState != InEditorState::None;
        // Removes what an earlier run left in the player folder, so that one test cannot influence
        // the next. A folder that does not exist is no error.
        if (isTest) std::filesystem::remove_all(runs.PlayerFolder());
        const auto install = [&runs](Engine::Container& container) {
            container.Instance(runs);
            InstallTesters(container);
        };
        // Remembered before the run: if the count is the same afterwards, the test added no result
        // of its own.
        const size_t finished = runs.results.size();
        const int fault = Flow::RunGame(arguments, install, isTest ? runs.PlayerFolder() : std::filesystem::path());
        // A fault of the game ends everything at once: the remaining runs are dropped and no
        // summary is printed.
        if (fault != 0) return fault;
        if (runs.IsPlaying() && runs.results.size() == finished) {
            const std::string& name = runs.state.selectedRecording;
            std::fprintf(stderr, "%s: the game was closed before the test had ended\n", name.c_str());
            // The one error makes the test count as failed, and the loop goes on with the next
            // run.
            runs.results.push_back({.name = name, .errorsCount = 1});
        }
    }
    Tell(runs);
    // An empty list counts as success, so a run that yields no results returns 0.
    return std::ranges::all_of(runs.results, &Report::TestResult::IsSuccessful) ? 0 : 1;
}

}

#pragma once

#include <deque>

#include "Game/Testers/EndToEnd/Player.h"
#include "Game/Testers/EndToEnd/Recorder.h"

namespace Game::Testers::EndToEnd {

enum class InEditorState : int32_t { Recording, Playing, None };

struct ETEStateData {
    InEditorState currentState = InEditorState::None;
    std::string selectedRecording = {};
};

// The runs of the game that the testers' program starts one after another. Tests keep their save in `PlayerFolder`, so
// they never change the tester's own save. `PlayerFolder` is deleted before each test.
struct TestRuns {
    explicit TestRuns(const std::filesystem::path& folder) : tests(folder), report(folder / "HTMLReport") {}

    TestFolder tests;
    Report::HtmlReportService report;
    ETEStateData state;  // of the current run
    std::deque<ETEStateData> next;
    std::vector<Report::TestResult> results;

    bool IsPlaying() const { return state.currentState == InEditorState::Playing; }
    std::filesystem::path PlayerFolder() const { return tests.Path() / "Player"; }
};

// Prepares a run of the game for its test: replaces the save and the configuration by those of the test, then starts
// the Recorder or the Player.
class RecorderContainer : public Engine::Activity, Engine::ServiceUser {
public:
    explicit RecorderContainer(Engine::Container& services) : ServiceUser(services) {}

    // Must run before the game reads the player's data.
    Engine::Task<> Initialize();
    // Saves the recording, unless it has no touches.
    void Stop() override;

private:
    Engine::Task<> ApplySnapshot(const std::string& playerData);
    void Substitute(const std::string& configs);
    void Finish(const Report::TestResult& result);

    TestRuns& m_runs = Get();
    std::optional<ComponentsContainer> m_components;
    std::optional<Recorder> m_recorder;
    std::optional<Player> m_player;
    Engine::Subscription m_completed;
};

}

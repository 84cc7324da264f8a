#pragma once

#include <deque>

#include "Game/Testers/EndToEnd/Player.h"
#include "Game/Testers/EndToEnd/Recorder.h"

namespace Game::Testers::EndToEnd {

enum class InEditorState : int32_t { Recording, Playing, None };

// What a game is for: a test, or just to be played.
struct ETEStateData {
    InEditorState currentState = InEditorState::None;
    std::string selectedRecording = {};
};

// The games that a tester's program runs, one after the other. A test has a player of its own, who is forgotten before the next
// one, so that nobody's game is touched.
struct TestRuns {
    explicit TestRuns(const std::filesystem::path& folder) : tests(folder), report(folder / "HTMLReport") {}

    TestFolder tests;
    Report::HtmlReportService report;
    ETEStateData state;  // of the game that runs
    std::deque<ETEStateData> next;
    std::vector<Report::TestResult> results;

    bool IsPlaying() const { return state.currentState == InEditorState::Playing; }
    std::filesystem::path PlayerFolder() const { return tests.Path() / "Player"; }
};

// Makes a game into the one in which a test begins, and has it recorded or played.
class RecorderContainer : public Engine::Activity, Engine::ServiceUser {
public:
    explicit RecorderContainer(Engine::Container& services) : ServiceUser(services) {}

    // To be called before the game has read anything of its player. Nothing happens in a game that is no test.
    Engine::Task<> Initialize();
    // What was recorded is kept, unless nothing was touched.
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

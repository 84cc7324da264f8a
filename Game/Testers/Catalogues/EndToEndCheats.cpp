#include "Engine/Application/Application.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Testers/Catalogues/Catalogues.h"
#include "Game/Testers/ConsoleVariables.h"
#include "Game/Testers/EndToEnd/PlayerSnapshot.h"
#include "Game/Testers/EndToEnd/RecorderContainer.h"
#include "Modules/Logging/LogManager.h"
#include "Modules/Segmentation/SegmentationCache.h"

namespace Game::Testers {

using namespace EndToEnd;

namespace {

const std::string& TestName(Tester& t) { return t.Get<EndToEndVariables>().TestName.Value(); }

// Quits this game. The program then starts a game for the test, with the test's own save. After that, it starts the
// game with the tester's save again.
void Start(Tester& t, InEditorState state) {
    t.Get<TestRuns>().next = {{state, TestName(t)}, {}};
    t.Get<Engine::Application>().Quit();
}

void Record(Tester& t) {
    if (TestName(t).empty()) throw std::runtime_error("the test has no name");
    const auto& tests = t.Get<TestRuns>().tests;
    tests.WritePlayerData(TestName(t), PlayerSnapshot::Take(t.Get<Services::Saves::UserDataService>().Data()));
    const auto folder = t.Get<Velmora::Logging::LogManager>().PathToLogs().parent_path();
    const std::string configs = Velmora::Segmentation::SegmentationCache(folder / "remote_config_data.config",
                                                                         t.Get<Velmora::Logging::IGlobalLogger>())
                                    .Load();
    if (!configs.empty()) tests.WriteConfigs(TestName(t), configs);
    Start(t, InEditorState::Recording);
}

void FinishRecording(Tester& t) {
    if (t.Get<TestRuns>().state.currentState != InEditorState::Recording)
        throw std::runtime_error("no recording is running");
    t.Get<Engine::Application>().Quit();
}

void Play(Tester& t) {
    const auto names = t.Get<TestRuns>().tests.Names();
    if (std::ranges::find(names, TestName(t)) == names.end()) throw std::runtime_error("there is no test " + TestName(t));
    Start(t, InEditorState::Playing);
}

template <void (*Run)(Tester&)>
void InProgram(Tester& t) {
    t.Services().Try<TestRuns>() ? Run(t) : t.Log("[EndToEnd] To record and play tests, start the game with ./run --cheats");
}

constexpr Cheat Tests[] = {
    {"Record Test", InProgram<Record>}, {"Finish Recording", InProgram<FinishRecording>}, {"Play Test", InProgram<Play>}};

}

CheatCatalog EndToEndCheats() { return {CheatGroup::Test, Tests}; }

}

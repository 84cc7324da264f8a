/*
 * Takes one test from its stored files to a result or a new recording. Initialize replaces the
 * save and the configuration first, then creates the components, and last the recorder or the
 * player that works on them. An exception on the way becomes a fault that is logged after the try
 * block. Stop writes the recording and takes the objects down in the opposite order.
 */
#include "Game/Testers/EndToEnd/RecorderContainer.h"

#include "Engine/Application/Application.h"
#include "Game/Services/Foundation/Saves/UserDataLoader.h"
#include "Game/Testers/EndToEnd/PlayerSnapshot.h"
#include "Modules/Logging/LogManager.h"
#include "Modules/Segmentation/SegmentationCache.h"

namespace Game::Testers::EndToEnd {

using Services::Storage::FormatType;
using Velmora::Logging::IGlobalLogger;

Engine::Task<> RecorderContainer::Initialize() {
    // This is a copy of the state, so the name stays the same across the co_await below.
    const auto [state, name] = m_runs.state;
    if (state == InEditorState::None) co_return;
    std::string fault;
    try {
        const RecordingData test = m_runs.tests.Load(name);
        if (!test.playerData) throw std::runtime_error("Player data is empty, unable to play test");
        // A test that is about to be recorded needs only the player's data; a recording is
        // required just for playing.
        if (state == InEditorState::Playing && !test.record) {
            throw std::runtime_error("Raw recording data is empty, nothing to play");
        }
        co_await ApplySnapshot(*test.playerData);
        if (test.configs) {
            Substitute(*test.configs);
        } else {
            Get<IGlobalLogger>().Warning("Configs subs is empty for the next recording:{0}", name);
        }
        m_components.emplace(Services());
        Get<Velmora::Analytics::AnalyticsCoreSettings>().invokedEventInfo = true;
        auto& events = Get<Velmora::Analytics::IAnalyticsEventInfoInvoker>();
        if (state == InEditorState::Recording) {
            m_recorder.emplace(Services(), *m_components, m_runs.tests.LoadBlackList()).SubscribeToAnalytics(events);
        } else {
            m_player.emplace(Services(), *m_components, m_runs.report).SubscribeToAnalytics(events);
            // Subscribed before Play, so that a completion during that call is not missed.
            m_completed = m_player->PlayingCompleted.Subscribe([this](const Report::TestResult& result) { Finish(result); });
            m_player->Play(test);
        }
    } catch (const std::exception& error) {
        fault = error.what();
    }
    if (fault.empty()) co_return;
    Get<IGlobalLogger>().Error("[EndToEnd] {0}: {1}", name, fault);
    std::fprintf(stderr, "%s: %s\n", name.c_str(), fault.c_str());
    if (m_runs.results.empty() || m_runs.results.back().name != name) Finish({.name = name, .errorsCount = 1});
}

Engine::Task<> RecorderContainer::ApplySnapshot(const std::string& playerData) {
    const auto save = PlayerSnapshot::Map(playerData, Engine::ToLocal(Get<Engine::Frame>().Clock().UtcNow()));
    const auto written = co_await Get<Services::Storage::IStorageService>().WriteAsync(
        Services::Saves::UserDataLoader::StorageKey, save, FormatType::EncryptedJson);
    // The exception ends in the catch block of Initialize, so the test does not start on a save
    // that was not written.
    if (!written.isSuccess) throw std::runtime_error("could not write the player's save");
}

// Saves the configuration as if it came from the last session, so that the game starts with it.
void RecorderContainer::Substitute(const std::string& configs) {
    // The file goes beside the log folder, not into it: logs in Data/Logs give
    // Data/remote_config_data.config.
    const auto folder = Get<Velmora::Logging::LogManager>().PathToLogs().parent_path();
    Velmora::Segmentation::SegmentationCache(folder / "remote_config_data.config", Get<IGlobalLogger>()).Save(configs);
}

void RecorderContainer::Finish(const Report::TestResult& result) {
    m_runs.results.push_back(result);
    Get<Engine::Application>().Quit();
}

void RecorderContainer::Stop() {
    // There is no recorder in a run that plays a test or that failed before creating one, and then
    // the stored recording is left alone.
    if (m_recorder && m_recorder->HasTouched()) {
        m_runs.tests.WriteRecord(m_runs.state.selectedRecording, m_recorder->Finish().ToJson());
    }
    // The recorder and the player were created with the components, so they must go before them.
    m_player.reset();
    m_recorder.reset();
    m_components.reset();
}

}

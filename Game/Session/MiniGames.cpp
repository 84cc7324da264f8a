#include "Game/Session/MiniGames.h"

#include "Game/Services/Interface/LoadingScreen/LoadingScreenService.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Session {

using Engine::Task;
using Services::LoadingScreen::LoadingScreenService;

RECORD_MEMBERS(MiniGameControllerBehaviour, "MiniGameControllerBehaviour")

void MiniGameService::LaunchMiniGame(std::string miniGameId) {
    PrepareMiniGame(miniGameId);
    Get<Velmora::Layers::LayerCommunicatorService>().Send(Services::Levels::MiniGameStateEvent{std::move(miniGameId)});
}

void MiniGameService::ExitMiniGame(std::string_view miniGameId) {
    if (m_context.activeMiniGameId == miniGameId && m_context.exitAwaiter) m_context.exitAwaiter->SetValue();
}

bool MiniGameService::TryResume() {
    for (IMiniGameResumeSource* source : Services().All<IMiniGameResumeSource>()) {
        if (!source->HasPending()) continue;
        PrepareMiniGame(source->MiniGameId());
        source->OnResume();
        return true;
    }
    return false;
}

MiniGameController::MiniGameController(Engine::Container& services)
    : ServiceUser(services), m_context(Get<MiniGameService>().Context()), m_showing(Get<Engine::Frame>().Errors()) {}

Task<> MiniGameController::Load() {
    Get<Velmora::Logging::IGlobalLogger>().Debug("Initializing MiniGames Controller with MiniGame: {0}",
                                                 m_context.activeMiniGameId);
    for (IMiniGameLauncher* launcher : Services().All<IMiniGameLauncher>()) {
        if (launcher->MiniGameId() == m_context.activeMiniGameId) {
            m_game = launcher->CreateLogicController();
            break;
        }
    }
    if (!m_game) throw std::runtime_error("there is no mini-game " + m_context.activeMiniGameId);
    m_context.container = &Behaviour().Owner();
    co_await m_game->Initialize(m_context);
    co_await BaseLogicController::Load();
}

void MiniGameController::Process() { m_showing.Run(ShowAsync()); }

Task<> MiniGameController::ShowAsync() {
    co_await Get<Engine::Frame>().Next();
    Engine::TaskSource<> gone;
    Get<LoadingScreenService>().Release(gone);
    co_await gone.Wait();
    m_game->OnReadyToShow();
}

Task<> MiniGameController::Hide() {
    m_showing.EndAll();
    Get<LoadingScreenService>().Acquire();
    if (m_game) co_await m_game->DeInitialize();
    m_game.reset();
    m_context = {};
    co_await BaseLogicController::Hide();
}

}

#pragma once

#include "Game/Level/BoosterClickHandler.h"
#include "Game/Level/GameplayStartupFlowOrchestrator.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::Services::Configuration {
struct AdsConfigs;
struct SoftCurrencyConfig;
}

namespace Game::Level {

// The screen around the board, for as long as the player stays in the levels. It answers the buttons, keeps the boosters up
// to date, plays the music that fits the moves which are left, and leads on when a level has ended.
class GameplayWindowPresenter : public Presenter<IGameWindowView> {
public:
    explicit GameplayWindowPresenter(Engine::Container& services) : Presenter(services) {}

private:
    // Between the end of what the board shows of a loss and the window that follows.
    static constexpr double RevivePopupShowDelay = 0.5;

    void Initialize() override;
    void Dispose() override { CancelToken(); }

    void AnswerButtons();
    void FollowBoosters();
    void FollowLevel();
    template <class Event>
    void Hear(std::function<void(const Event&)> answer) {
        KeepWhileOpen(m_layers.Subscribe<Event>(std::move(answer)));
    }

    // What a press or an event begins gives up what the last one had begun.
    Engine::CancellationToken RenewToken();
    void CancelToken() { m_running.Cancel(); }

    void OnPausePressed();
    void OnTutorialShow(GameplayStartupStep step);
    Task<> ShowTutorialAsync(GameplayStartupStep step);
    void OnStepsUpdated(int32_t steps);
    void OnUiState(Services::Levels::GameplayState state);

    void SetBoosterPrices();
    void UpdateBoosterStates(bool isUndoActive);
    void UpdateWildJokerState();
    void ResetSelectedStarterBoosters();
    void TryPlayBackgroundMusic();

    // Until the board has shown all of the level's end. No touch counts meanwhile.
    Task<> WaitForBoard();
    Task<> OnWinEventAsync(int32_t movesLeft);
    Task<> OnLoseEventAsync(Services::LayerCommunication::GameplayControllerLoseEvent lost);

    Velmora::Layers::LayerCommunicatorService& m_layers = Get();
    Services::Audio::AudioSourceManager& m_audio = Get();
    Services::Saves::UserDataService& m_userData = Get();
    Services::Boosters::BoosterService& m_boosters = Get();
    const Services::Configuration::SoftCurrencyConfig& m_softCurrencyConfig = Get();
    const Services::Configuration::AdsConfigs& m_adsConfig = Get();

    std::optional<BoosterClickHandler> m_clicks;
    std::optional<GameplayStartupFlowOrchestrator> m_startup;
    const LevelTutorials m_tutorials{Services()};
    Engine::CancellationSource m_running;
    int32_t m_currentSteps = 0;  // below 0 they don't count
};

}

#pragma once

#include <set>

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

// Runs the window around the board.
class GameplayWindowPresenter : public Presenter<IGameWindowView> {
public:
    explicit GameplayWindowPresenter(Engine::Container& services) : Presenter(services) {}

private:
    static constexpr double RevivePopupShowDelay = 0.5;

    void Initialize() override;
    void Dispose() override { CancelToken(); }

    void SubscribeToButtons();
    void SubscribeToBoosterChanges();
    void SubscribeToLevelEvents();
    template <class Event>
    void SubscribeTo(std::function<void(const Event&)> answer) {
        KeepWhileOpen(m_layers.Subscribe<Event>(std::move(answer)));
    }

    // Cancels the work that the previous press or event has started, and returns a token for the next work.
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

    Task<> WaitForBoard();
    // The last move can uncover a card that opens a tutorial.
    Task<> WaitForTutorials();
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
    std::set<GameplayStartupStep> m_openTutorials;  // without those that m_startup shows
    Engine::CancellationSource m_running;
    int32_t m_currentSteps = 0;  // moves left; negative: unlimited
};

}
